/*
 * Fills a gallery page that shows several kinds of list. Started sets up the two time drums at
 * once, since their numbers are computed on the spot, and leaves the letters and the swipe cards
 * to the callback of the master data. Both of those draw on the same array of heroines, with the
 * NPCs taken out. Each list gets a callback that turns an index into what a row, card or drum
 * shows.
 */
namespace BRIO;

/// <summary>The gallery's page of lists: letters, cards to swipe, a picture to look at closely and a time to choose.</summary>
public sealed class ListSamples : Component
{
    private const int LetterCount = 100;
    private const int LettersOnPage = 20;
    private const int MinuteStep = 5;

    private readonly ScrollAssistant<SampleCard> letters = new();
    [Authored] private ScrollView letterScroll = null!;
    [Authored] private SampleCard letter = null!;
    [Authored] private Label letterNumber = null!;
    [Authored] private TabManager tabs = null!;
    [Authored] private PageSwipeController swipe = null!;
    [Authored] private SampleCard card = null!;
    [Authored] private Label cardNumber = null!;
    [Authored] private Button previous = null!;
    [Authored] private Button next = null!;
    [Authored] private DrumScrollView hours = null!;
    [Authored] private DrumScrollView minutes = null!;
    [Authored] private Label appointment = null!;

    protected override void Started()
    {
        // The gallery has no tutorial.
        GameModel.IsTutorialEnd = true;
        PopupManager.CreateInstance();
        tabs.OnStart<Component>(0);
        ShowDrums();
        MasterModelManager.Instance.Load(() =>
        {
            var heroines = Array.FindAll(MasterModelManager.Instance.HeroineMasterList, static heroine => !heroine.IsNpc);
            ShowLetters(heroines);
            ShowCards(heroines);
        });
    }

    private void ShowLetters(HeroineMasterModel[] heroines)
    {
        // Init hands over the scroll view and the row template, so it has to come before Load.
        letters.Init(letterScroll, letter);
        letters.Load(LetterCount, LettersOnPage, (item, index) =>
        {
            // The remainder keeps the row inside the array: with 12 heroines, rows 0 to 3 take the
            // heroines 0, 5, 10 and 3. It needs at least one heroine.
            var heroine = heroines[index * 5 % heroines.Length];
            item.Show(heroine.Id, heroine.FullName, Line(heroine.Id, index / heroines.Length));
            letterNumber.Fill(index + 1, LetterCount);
        });
    }

    private static string Line(int heroineId, int number)
    {
        if (MasterModelManager.Instance.GetNotificationTalk(heroineId) is not { } talk)
            return "";
        string[] lines =
            [talk.MissionStr, talk.LunchBonusStr, talk.DaylyStr, talk.EquipmentStr, talk.DinnerBonusStr, talk.RpMaxStr, talk.LpMaxStr];
        // The remainder starts over after the last line, so number 7 gives the mission line again.
        return lines[number % lines.Length];
    }

    private void ShowCards(HeroineMasterModel[] heroines)
    {
        swipe.Init(card, 0, heroines.Length, (view, index, _) =>
        {
            // The model's number is the heroine's id times 100 plus 1, 2 or 3 in turn: id 12 at
            // index 4 gives 1202.
            var model = new CardModel(heroines[index].Id * 100 + 1 + index % 3, 0, isMax: false, isReserve: false);
            view.Show(model.CardAResourceCmd, model.HeroineMaster.FullName);
        }, index => swipe.DoMove(index, ShowNumber), isInstantiateMain: true);
        // Moves pass ShowNumber along as their callback; the first page is shown without a move,
        // so its number is written here.
        ShowNumber();
        previous.OnClickAsObservableWithTime(0.5f).Subscribe(_ => swipe.DoMoveOffset(-1, ShowNumber)).AddTo(this);
        next.OnClickAsObservableWithTime(0.5f).Subscribe(_ => swipe.DoMoveOffset(1, ShowNumber)).AddTo(this);

        void ShowNumber() => cardNumber.Fill(swipe.CurrentPage + 1, heroines.Length);
    }

    private void ShowDrums()
    {
        // Both drums capture these two variables. Each changes its own and passes on the other's
        // latest value, so the sentence always has both.
        var (hour, minute) = (0, 0);
        hours.Initialize(Numbers(24, 1), index => Show(hour = index, minute), 9);
        minutes.Initialize(Numbers(60 / MinuteStep, MinuteStep), index => Show(hour, minute = index * MinuteStep), 6);

        void Show(int hour, int minute) => appointment.Text = $"あすは {hour}:{minute:00} に集合！";
    }

    /// <summary>
    /// Numbers(12, 5) gives the values 0, 5 up to 55, shown as 00, 05 up to 55.
    /// </summary>
    private static DrumScrollModel[] Numbers(int count, int step) =>
        [.. Enumerable.Range(0, count).Select(index => new DrumScrollModel { param = index * step, viewParam = $"{index * step:00}" })];
}
