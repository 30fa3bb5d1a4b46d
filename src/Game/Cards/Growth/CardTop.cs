/*
 * Sets up the card menu, whose buttons lead to enhancing, the card list, the portal and the deck,
 * and ranks the heroines once the tutorial is over. CardTop creates the sound manager and then
 * runs CardTopPresenter.Init, which builds a CardTopSceneModel and wires the view. The chosen
 * ranking lives in the save data as an index into infoTypeList; a tap advances it and redraws the
 * icons from the model's sorted list. One of the leading heroines speaks when the voice assets
 * have loaded.
 */
using BRIO.Menu.Event;
using BRIO.Sound;
using Quill.AssetBundle;

namespace BRIO.Menu.Card;

/// <summary>The way to all that is done with cards, with the heroines who lead for now.</summary>
public sealed class CardTop : Screen<Destination>
{
    [Authored] private CardTopPresenter presenter;

    protected override Task Prepare(Destination to)
    {
        // Created before the presenter starts, because PlayVoice looks this manager up and stays
        // silent without it.
        CriSoundManager.Instance.CreateSceneSoundManager<CardTopSceneSoundManager>(this);
        return ScreenStep.Await(this, presenter.Init);
    }
}

/// <summary>
/// Gives the screen's voices a manager of their own type, by which Instance finds it. Instance can
/// be null, so callers test it first.
/// </summary>
public sealed class CardTopSceneSoundManager : SceneSoundManagerBase
{
    public static CardTopSceneSoundManager? Instance => CriSoundManager.Find<CardTopSceneSoundManager>();
}

/// <summary>Ranks the heroines, lets one of them say a word, and opens lists and scenes.</summary>
public sealed class CardTopPresenter : Component
{
    private const int Greeters = 3;

    [Authored] private CardTopView view;
    [Authored] private CardListPopup cardListPopup;
    [Authored] private CardSelectPopup cardSelectPopup;
    [Authored] private Button deckButton;

    /// <summary>The rankings, in the order in which the player goes through them.</summary>
    [Authored] private CardTopInfoType[] infoTypeList = [];
    /// <summary>
    /// Set at the start of Init, and needed by UpdateHeroineInfo and the greeting.
    /// </summary>
    private CardTopSceneModel model = null!;

    public void Init(Action onCompleted)
    {
        var saveData = GameManager.Instance.SaveData;
        model = new CardTopSceneModel();
        view.EnhanceAsObservable.Subscribe(_ =>
        {
            var popup = PopupManager.Instance.Open(cardSelectPopup);
            popup.Init(CardSelectPopupType.Enhance, card => CardEnhanceModel.Instance.Open(card, go =>
            {
                // The popup stays open until Open hands over go, so a card that is not opened
                // leaves the player at the selection.
                go();
                popup.Close();
            }));
        }).AddTo(this);
        view.CardListAsObservable.Subscribe(_ => PopupManager.Instance.Open(cardListPopup).Init()).AddTo(this);
        view.PortalAsObservable.Subscribe(static _ => Go.To(SceneType.Portal)).AddTo(this);
        this.OnTap(deckButton, static () => Go.To(SceneType.Edit));

        view.ShowHeroine(GameModel.IsTutorialEnd);
        view.SetCampaign(CardTopSceneModel.IsCampaign);
        if (GameModel.IsTutorialEnd)
        {
            view.InfoChangeAsObservable.Subscribe(_ =>
            {
                // Steps through the list and wraps around: with 7 entries, index 6 gives 7 % 7 =
                // 0. The list must not be empty.
                saveData.SetCardTopInfoIndex((saveData.CardTopInfoIndex + 1) % infoTypeList.Length);
                UpdateHeroineInfo(saveData);
            }).AddTo(this);
            UpdateHeroineInfo(saveData);
            // Init does not wait for this load but calls back at once. The ranking is therefore
            // read in the callback, and follows a change made by the player meanwhile.
            Live2DManager.Instance.LoadSituationAsset(() =>
            {
                // The screen may be gone by the time the assets arrive. With only two heroines, a
                // drawn index of 2 yields null and nobody speaks.
                if (this.Exists() && model.OrderBy(GetInfoType(saveData)).ElementAtOrDefault(Run.Random.Range(0, Greeters)) is { } greeter)
                    PlayVoice(greeter.Id);
            });
        }
        onCompleted();
    }

    /// <summary>
    /// The modulo also covers a saved index beyond the list: 6 with four entries gives entry 2.
    /// </summary>
    public CardTopInfoType GetInfoType(UserSaveData saveData) => infoTypeList[saveData.CardTopInfoIndex % infoTypeList.Length];

    public void UpdateHeroineInfo(UserSaveData saveData)
    {
        var type = GetInfoType(saveData);
        // Bonds are ranked by experience though the level is shown, so of two heroines at level 5
        // the one with more experience leads. Equal values keep the order of HeroineList.
        view.SetHeroineInfo(model.OrderBy(type), type);
    }

    public void PlayVoice(int heroineId)
    {
        var voice = new VoiceModel(heroineId, Live2DManager.Instance.SituationAsset.Get(heroineId, [SituationType.CardTop]));
        if (CardTopSceneSoundManager.Instance is var sound && sound.Exists())
            sound.LoadSituationVoice(voice, () => sound.PlaySituationVoice(voice));
    }
}

/// <summary>The values by which heroines are ranked.</summary>
public enum CardTopInfoType { Total, BondsLevel, Level, Voice, Technic, Mental, Charisma }

/// <summary>The player's heroines with what all their cards come to at this moment.</summary>
public sealed class CardTopSceneModel
{
    /// <summary>
    /// HeroineList is already set here, as initializers run before the constructor's body. The
    /// update must precede any ranking, since ValueOf reads Status without a null check.
    /// </summary>
    public CardTopSceneModel() => Array.ForEach(HeroineList, static heroine => heroine.UpdateHeroineStatus());

    public HeroineModel[] HeroineList { get; } = UserModelManager.Instance.HeroineList;

    /// <summary>Whether growing is easier today.</summary>
    public static bool IsCampaign => GameModel.IsTutorialEnd && UserModelManager.Instance.Campaign is var campaign
        && (campaign.CheckActive(CampaignContentsType.Training) || campaign.CheckActive(CampaignContentsType.Skill));

    /// <summary>The best first.</summary>
    public HeroineModel[] OrderBy(CardTopInfoType type) => [.. HeroineList.OrderByDescending(heroine => type switch
    {
        CardTopInfoType.BondsLevel => heroine.BondsExp,
        _ => ValueOf(heroine, type),
    })];

    /// <summary>The number that is shown for a heroine.</summary>
    public static int ValueOf(HeroineModel heroine, CardTopInfoType type) => type switch
    {
        CardTopInfoType.Total => heroine.Status!.TotalPower,
        CardTopInfoType.BondsLevel => heroine.BondsLevel,
        CardTopInfoType.Level => heroine.Status!.TotalLevel,
        _ => heroine.Status!.TotalParam.GetAttributeParam(AttributeOf(type)),
    };

    /// <summary>
    /// Total, BondsLevel and Level have no attribute and end in Unknown. ValueOf sends types it
    /// does not name through here, so a new attribute ranking needs its own case.
    /// </summary>
    public static AttributeType AttributeOf(CardTopInfoType type) => type switch
    {
        CardTopInfoType.Voice => AttributeType.Voice,
        CardTopInfoType.Technic => AttributeType.Technic,
        CardTopInfoType.Mental => AttributeType.Mental,
        CardTopInfoType.Charisma => AttributeType.Charisma,
        _ => AttributeType.Unknown,
    };
}
