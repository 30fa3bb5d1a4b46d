/*
 * Logs in as a chosen test player and shows what the server says they own. Started prepares the
 * managers and loads the master data; only then does LogIn run, which clears the last player, asks
 * the server step by step and ends in ShowPlayer. From there ShowList fills the rows for the
 * current kind, and Show fills the sheet for one possession. The choices of account and kind are
 * kept in fields, so they also count when made before the data is there.
 */
namespace BRIO;

/// <summary>
/// The gallery's page about a player: the cards, heroines, decks and items that a server says they own, each with its pictures
/// and with what the game computes from it.
/// </summary>
public sealed class PlayerShowcase : Component
{
    [Authored] private ScrollView list = null!;
    [Authored] private SampleCard row = null!;
    [Authored] private Label count = null!;
    [Authored] private Label player = null!;
    [Authored] private Label title = null!;
    [Authored] private ScrollView sheet = null!;
    [Authored] private SampleCard picture = null!;
    [Authored] private SceneObject pictures = null!;
    [Authored] private Label names = null!;
    [Authored] private Label values = null!;
    [Authored] private Label notes = null!;
    [Authored] private SceneObject lesson = null!;

    private readonly ScrollAssistant<SampleCard> rows = new();
    private PossessionKind kind;
    private int account = 1;
    private bool isReady;

    /// <summary>Lets the server's next new player be the one of this number.</summary>
    public Action<int>? AccountChosen { get; set; }

    protected override void Started()
    {
        GameModel.IsTutorialEnd = true;
        PopupManager.CreateInstance();
        TimeManager.Instance.Initialize();
        Api.NetworkManager.CreateInstance();
        Api.NetworkManager.Instance.Initialize();
        rows.Init(list, row, isStopTutorial: false);
        MasterModelManager.Instance.Load(() =>
        {
            isReady = true;
            LogIn();
        });
    }

    /// <summary>
    /// Pairs with the Initialize in Started.
    /// </summary>
    protected override void Destroyed() => TimeManager.Instance.OnRelease();

    private void ChooseAccount(int number)
    {
        // Before the master data is loaded only the number is kept, and the first LogIn uses it.
        account = number;
        if (isReady)
            LogIn();
    }

    private void ChooseKind(int number)
    {
        kind = (PossessionKind)number;
        // Without cards there is nothing to list yet; ShowPlayer lists the chosen kind after the
        // login.
        if (UserModelManager.Instance.CardCount > 0)
            ShowList();
    }

    private void OpenLesson() => lesson.Active = UserModelManager.Instance.CardCount > 0;

    private void LogIn()
    {
        // The account has to be named before Ask sends UserEntry, which makes the new player.
        // Logging out and releasing the models first keeps the last player's data from mixing with
        // the new one's.
        AccountChosen?.Invoke(account);
        Api.NetworkManager.Instance.LogOut();
        UserModelManager.Instance.Release();
        ScreenStep.Follow(Ask, ShowPlayer, error => player.Text = error.Message);

        static async Task Ask()
        {
            var user = UserModelManager.Instance;
            // Each request waits for the one before it. The items come last but before ShowPlayer,
            // which reads coins and gems from them.
            await new Api.GateOpen().Send();
            await new Api.UserEntry().Send();
            var login = await new Api.UserLogin().Send();
            user.SetUserData(login.user_code, login.user_name, login.transfer_code);
            await user.RequestPlayer();
            user.SetItemData((await new Api.Item().Send()).item_list);
        }
    }

    private void ShowPlayer()
    {
        // The answer can arrive after the page has been destroyed, and its labels are gone then.
        if (!this.Exists())
            return;
        var user = UserModelManager.Instance;
        var (coins, gems) = (user.GetItem(ItemTypeId.CurrencyCoin).Quantity, user.GetItem(ItemTypeId.GemTotal).Quantity);
        // The format groups by thousands and still shows a zero: 1234567 becomes 1,234,567 and 0
        // stays 0.
        player.Text = $"{user.UserName}　ランク{user.Rank}　コイン{coins:#,0}　ジェム{gems:#,0}";
        ShowList();
    }

    private void ShowList()
    {
        var possessions = Possession.All(kind);
        count.Fill(possessions.Length);
        rows.Load(possessions.Length, (item, index) =>
        {
            var possession = possessions[index];
            item.Show(possession.Picture, possession.Name, possession.Line);
            item.Get<Button>()!.OnClickAsObservableWithTime(0.1f).Subscribe(_ => Show(possession)).AddTo(item);
        });
        // The pattern matches only an array with at least one entry, so an empty kind doesn't
        // reach for a first one.
        if (possessions is [var first, ..])
            Show(first);
    }

    private void Show(Possession possession)
    {
        title.Text = possession.Name;
        foreach (var old in pictures.Children)
            old.Destroy();
        foreach (var command in possession.Pictures())
            picture.Copy(pictures).Show(command, "");
        var numbers = possession.Numbers();
        // Names and values are two labels side by side, matched only by their rows. Both come from
        // the same numbers in the same order, and a line break inside a name or value would shift
        // the rows after it.
        names.Text = string.Join('\n', numbers.Select(static number => number.Name));
        values.Text = string.Join('\n', numbers.Select(static number => number.Value));
        notes.Text = string.Join('\n', possession.Notes());
        // Goes back to the top, as the sheet may still be scrolled down from the possession
        // before.
        sheet.Content.Place.Position = sheet.Content.Place.Position with { Y = 0 };
    }
}
