/*
 * Plays a story from typed numbers if its asset is listed. The table Kinds drives the form: each
 * entry labels its inputs, turns the numbers into a ScenarioAddress and says which toggles apply.
 * Show fits the form to the kind chosen in the dropdown; Start reads the inputs, finds the address
 * and hands it to Play of the base class.
 */
using BRIO.Menu.Scenario;
using Quill.AssetBundle;

namespace BRIO.Title;

/// <summary>A story by its numbers, also one that no menu knows.</summary>
public sealed class TitleDebugScenarioInputPresenter : TitleDebugScenarioPresenterBase
{
    /// <summary>
    /// n[i] is the number typed under the label at position i, so labels and Find must change
    /// together. For example, 7 for a link gives the address (LinkSkill, 0, 7, 1). No kind may have
    /// more labels than there are inputs, since Start reads one input for each.
    /// </summary>
    private static readonly Kind[] Kinds =
    [
        new("メイン", ["部", "章", "話"], static n => new(ScenarioType.Main, n[0], n[1], n[2]), CanBeLive: true),
        new("カード", ["声優", "話", "カードID", "親密度"], static n => new(ScenarioType.Card, 0, n[0], n[1], n[2], n[3])),
        new("レッスン", ["声優", "レッスン話ID"], static n => new(ScenarioType.LessonTalk, 0, n[0], n[1])),
        new("リンク", ["リンクボーナスID"], static n => new(ScenarioType.LinkSkill, 0, n[0], 1)),
        new("イベント", ["イベントストーリーID", "話"], static n => new(ScenarioType.Event, 0, n[0], n[1])),
        new("ログインボーナス", ["ログインボーナスID"], static n => new(ScenarioType.LoginBonus, 0, 1, n[0]), CanCount: true),
        new("リアルイベント", ["リアルイベント番号", "前編：1　後編：2"], static n => new(ScenarioType.RealEvent, 0, n[0], n[1]), CanBeLive: true, CanCount: true),
    ];

    [Authored] private Dropdown tab;
    [Authored] private Label[] captions;
    [Authored] private TextInput[] inputs;
    [Authored] private Toggle liveScenarioToggle;
    [Authored] private Toggle debugButton;
    [Authored] private Button startButton;

    /// <param name="Name">In the list of kinds.</param>
    /// <param name="Numbers">The meaning of each number.</param>
    /// <param name="Find">The story of these numbers.</param>
    /// <param name="CanBeLive">Whether it can be played before an audience.</param>
    /// <param name="CanCount">Whether it can be read as players do.</param>
    private sealed record Kind(string Name, string[] Numbers, Func<int[], ScenarioAddress> Find, bool CanBeLive = false, bool CanCount = false);

    protected override void OnInit()
    {
        // Options stand in the order of Kinds, so the dropdown's value is an index into it.
        tab.Options = Array.ConvertAll(Kinds, static kind => kind.Name);
        tab.Values.Subscribe(index => Show(Kinds[index])).AddTo(this);
        this.OnTap(startButton, () => Start(Kinds[tab.Value]));
    }

    private void Show(Kind kind)
    {
        // Goes over all inputs, not just those of the kind, so that fields left from a kind with
        // more numbers are hidden. Needs a caption for each input.
        for (var i = 0; i < inputs.Length; i++)
        {
            inputs[i].Object.Active = captions[i].Object.Active = i < kind.Numbers.Length;
            captions[i].Text = kind.Numbers.ElementAtOrDefault(i) ?? "";
        }
        (liveScenarioToggle.Object.Active, debugButton.Object.Active) = (kind.CanBeLive, kind.CanCount);
    }

    private void Start(Kind kind)
    {
        var numbers = new int[kind.Numbers.Length];
        // Zero and negative numbers pass here; whether such a story exists is left to the asset
        // check.
        for (var i = 0; i < numbers.Length; i++)
            if (!int.TryParse(inputs[i].Text, out numbers[i]))
            {
                PopupManager.Instance.Error($"「{kind.Numbers[i]}」に番号を入力してください。");
                return;
            }
        var story = kind.Find(numbers);
        // The kind is asked along with each toggle, because a hidden toggle can still be on from
        // another kind. Without CanCount, the second argument is true whatever the toggle says.
        if (AssetManager.Instance.IsListed(story.AssetPath))
            Play(story, !kind.CanCount || debugButton.On, kind.CanBeLive && liveScenarioToggle.On ? SceneType.LiveScenario : SceneType.Scenario);
        else
            PopupManager.Instance.Error($"このシナリオはありません。\n{story.AssetPath}");
    }
}
