/*
 * Explains the game in authored texts, in two steps. HelpPopup fills its scroll with one HelpCell
 * for each category of the HelpData asset, and a tap on a cell opens HelpContentsPopup with the
 * title and topics of that category. That popup then makes one HelpContentsCell for each topic.
 * Init has to be called on both popups, as nothing is filled in before it.
 */
namespace BRIO.Menu.Help;

/// <summary>All that the game explains in words, by what it is about.</summary>
public sealed class HelpData : DataAsset
{
    public sealed class Contents
    {
        public string Title = "";
        public string Text = "";
    }

    public sealed class Category
    {
        public string Title = "";
        public List<Contents> ContentsList = [];
    }

    [Authored] public List<Category> CategoryList { get; private set; } = [];
}

public sealed class HelpPopup : BasePopup
{
    private readonly ScrollAssistant<HelpCell> scroll = new();

    [Authored] private HelpData helpData;
    [Authored] private ScrollView scrollRect;
    [Authored] private HelpCell cellPrefab;
    [Authored] private HelpContentsPopup contentsPopup;

    public void Init()
    {
        scroll.Init(scrollRect, cellPrefab);
        // The index of a cell is its place in CategoryList, so the cells keep the order of the
        // asset.
        scroll.Load(helpData.CategoryList.Count, (cell, index) =>
        {
            var category = helpData.CategoryList[index];
            cell.Init(category.Title, category.ContentsList);
            // Open gets the authored popup, but Init runs on what Open returns.
            cell.ClickAsObservable.Subscribe(_ => PopupManager.Instance.Open(contentsPopup).Init(category.Title, category.ContentsList)).AddTo(this);
        });
    }
}

public sealed class HelpCell : Component
{
    [Authored] private Button button;
    [Authored] private Label titleText;

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(string title, List<HelpData.Contents> contents) => titleText.Text = title;
}

/// <summary>The answers on one subject.</summary>
public sealed class HelpContentsPopup : BasePopup
{
    [Authored] private SceneObject contentsRoot;
    [Authored] private Label titleText;
    [Authored] private HelpContentsCell cellPrefab;

    public void Init(string title, List<HelpData.Contents> contents)
    {
        titleText.Text = title;
        // Adds cells and removes none: a second Init on the same popup would list its topics
        // twice. An empty list leaves just the title.
        foreach (var topic in contents)
            cellPrefab.Copy(contentsRoot).Init(topic.Title, topic.Text);
    }
}

public sealed class HelpContentsCell : Component
{
    [Authored] private Label titleText;
    [Authored] private Label text;

    public void Init(string title, string words) => (titleText.Text, text.Text) = (title, words);
}
