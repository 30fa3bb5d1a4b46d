using BRIO.Menu.Home;
using Quill;

namespace BRIO;

/// <summary>
/// The player's state, as the server last told it. The server owns all of it: the answers of commands write it, screens read it.
/// It begins empty with each log-in.
/// </summary>
public sealed partial class UserModelManager : SingletonClass<UserModelManager>
{
    // The longest texts that players can write
    public const int UserNameMax = 10;
    public const int UserMessageMax = 60;
    public const int BusinessCardMessageMax = 44;

    private Dictionary<long, CardModel> cardDictionary = [];
    private List<StaminaModel> staminaList = [];
    private long presentsToldAt;

    /// <summary>The code by which others find the player.</summary>
    public string UserCode { get; private set; } = "";
    public string UserName { get; private set; } = "";

    /// <summary>By which the player takes the account to another device.</summary>
    public string TransferCode { get; private set; } = "";

    public int Rank { get; private set; }
    public int Exp { get; private set; }
    public int NextExp { get; private set; }
    public float ExpRate => NextExp == 0 ? 0 : (float)Exp / NextExp;

    /// <summary>How many cards the player can store.</summary>
    public int CardLimit { get; private set; }
    public int FollowCount { get; private set; }
    public int FollowMax { get; private set; }

    /// <summary>The presents that wait.</summary>
    public int PresentCount { get; private set; }

    /// <summary>Some presents will not wait for ever.</summary>
    public bool IsPresentTimeLimit { get; private set; }

    public HeroineModel[] HeroineList { get; private set; } = [];
    public HomeDeckModel? HomeDeck { get; private set; }
    public HomeHeroineDeckModel[] HomeHeroineDeckList { get; private set; } = [];
    public LessonDeckModel[] LessonDeckList { get; private set; } = [];
    public RecordingDeckModel[] RecordingDeckList { get; private set; } = [];
    public GuestDeckModel? GuestDeck { get; private set; }
    public GradeFesDeckModel[] GradeFesDeckList { get; private set; } = [];
    public LinkBonusModel[] LinkBonusList { get; private set; } = [];

    public ManualModel[] ManualList { get; private set; } = [];

    /// <summary>The manual that the event on the screen brought along.</summary>
    public ManualModel? ExtraManual { get; private set; }
    public List<NavigationModel> NavigationList { get; private set; } = [];
    public ContentsLockModel ContentsLock { get; } = new();
    public Menu.Event.CampaignModel Campaign { get; } = new();

    /// <summary>The places of the agency's music player.</summary>
    public HomeMusicModel[] MusicList { get; private set; } = [];
    public int[] MusicIds => Array.ConvertAll(MusicList, static music => music.Id);
    public bool IsChangeMusic => Array.Exists(MusicList, static music => !music.IsEmpty);

    public CompleteTimeModel[] EquipmentCompleteTimeList { get; private set; } = [];

    /// <summary>When the day's last mission was collected.</summary>
    public long DailyMissionCompleteTime { get; set; }

    /// <summary>Tells which kinds of items are new and which have changed. Whoever granted them raises it.</summary>
    public Action<ItemType[], ItemType[]>? OnItemUpdated { get; set; }

    /// <summary>Tells the owner, as long as it is there, which kinds of item the player has got for the first time, and which have changed.</summary>
    public void FollowItems(Component owner, Action<ItemType[], ItemType[]> updated)
    {
        OnItemUpdated += updated;
        owner.Own(Disposable.Create(() => OnItemUpdated -= updated));
    }

    /// <summary>
    /// Shows how many presents wait, as long as the owner is there. With a day's first command, whatever it is, rewards that nobody
    /// took come into the box: then the server is asked.
    /// </summary>
    public void FollowPresents(Component owner, Action<int> show)
    {
        owner.Watch(() => PresentCount, show);
        owner.Watch(() => owner.Object.ActiveInScene && DayOf(presentsToldAt) != DayOf(TimeManager.Instance.ServerTime), isOld =>
        {
            if (isOld)
                ScreenStep.Show(RequestPresentCount);
        });

        static DateTime DayOf(long time) => TimeManager.GetDateTimeFromUnixTime(time).Date;
    }

    public void SetUserData(string userCode, string userName, string transferCode)
    {
        (UserCode, UserName, TransferCode) = (userCode, userName, transferCode);
        QuillDebug.LogKey("UserCode", userCode);
    }

    public void SetUserName(string userName) => UserName = userName;
    public void SetExtraManual(ManualModel? manual) => ExtraManual = manual;

    /// <summary>Takes over how many presents wait, as the server tells it.</summary>
    public void SetPresentCount(int count) => (PresentCount, presentsToldAt) = (count, TimeManager.Instance.ServerTime);

    /// <summary>For an answer that tells only of the presents that it has brought itself.</summary>
    public void AddPresents(int count) => PresentCount += count;

    public void UpdateCardMax(int cardMax) => CardLimit = cardMax;
    public void UpdateFollowCount(bool isAdd) => FollowCount += isAdd ? 1 : -1;
    public bool CheckCanFollow() => FollowCount < FollowMax;

    /// <summary>Whether a guide is still to come, and its place is open. That to the theatre waits for the one to recordings.</summary>
    public bool IsNeedNavigation(NavigationId id) =>
        Find(id)?.IsNeed() == true && (id != NavigationId.Showing || Find(NavigationId.Recording) is null);

    public bool IsNeedNavigationAny() => NavigationList.Exists(navigation => IsNeedNavigation(navigation.Id));

    private NavigationModel? Find(NavigationId id) => NavigationList.Find(navigation => navigation.Id == id);

    /// <summary>A text as it may be sent: without pictographs and leading blanks, and no longer than this.</summary>
    public static string CheckNgCharAndName(string text, int max)
    {
        var clean = InputStringUtility.RemovePattern(text).TrimStart(' ', '\u3000');
        return clean[..Math.Min(clean.Length, max)];
    }

    // Cards, heroines and decks

    /// <summary>In the order in which they came.</summary>
    public CardModel[] CardList => [.. cardDictionary.Values];
    public int CardCount => cardDictionary.Count;

    public CardModel? GetCard(long id) => cardDictionary.GetValueOrDefault(id);
    public CardModel? GetCardFromMasterId(int cardMasterId) => cardDictionary.Values.FirstOrDefault(card => card.CardMasterId == cardMasterId);
    public HeroineModel? GetHeroine(int heroineId) => Array.Find(HeroineList, heroine => heroine.Id == heroineId);

    /// <summary>The player's card with what has changed. A further copy of a card goes into the one that is there.</summary>
    public CardModel AddCard(Api.Common.CardData data)
    {
        if (UpdateCard(data) is { } own)
            return own;
        return cardDictionary[data.id] = new CardModel(data, isMine: true);
    }

    public CardModel[] AddCard(Api.Common.CardData[]? list) => Array.ConvertAll(list ?? [], AddCard);

    /// <summary>Updates a card. Answers with nothing if the player has no such card.</summary>
    public CardModel? UpdateCard(Api.Common.CardData data)
    {
        var card = GetCardFromMasterId(data.master_id);
        card?.SetData(data);
        return card;
    }

    /// <summary>The heroines that the home screen shows.</summary>
    public HomeHeroineDeckModel? CurrentHomeHeroineDeck =>
        Array.Find(HomeHeroineDeckList, static deck => deck.IsMain) ?? HomeHeroineDeckList.FirstOrDefault();


    /// <summary>The link bonuses that gain experience in a lesson with this deck, one that it can unlock first.</summary>
    public LinkBonusModel[] GetLessonableLinkBonusList(LessonDeckModel deck, LinkBonusModel? unlockable)
    {
        var active = LinkBonusList.Where(static bonus => bonus.IsUnlock).Where(deck.IsLinkBonusActive).ToList();
        if (unlockable is not null && deck.IsLinkBonusActive(unlockable) && !active.Exists(bonus => bonus.Id == unlockable.Id))
            active.Add(unlockable);
        return [.. active.OrderBy(static bonus => bonus.IsUnlock)];
    }
}
