namespace BRIO.Menu.Gacha;

/// <summary>Shows one card: her shadow first, then the card that turns, then all of it with her name.</summary>
public abstract class GachaAnimeStageCard(string animeName, float animeLength, float animeSkipTime) : GachaAnimeStageBase
{
    /// <summary>How much of an animation lies behind when the next one is about to come.</summary>
    private const float FarewellTime = 0.93f;

    [Authored] private Image[] cardImageList = [];
    [Authored] private Image cardFace;
    [Authored] private Image cardName;
    [Authored] private Image[] charaList = [];
    [Authored] private Image[] colorList = [];
    [Authored] private AttributeIcon attribute;
    [Authored] private RarityIcons[] rarityList = [];
    [Authored] private RarityFrame frame;
    [Authored] private SceneObject newObject;
    [Authored] private Label message;

    private readonly Dictionary<string, Sprite> pictures = [];
    private readonly List<ResourceCommand<Sprite>> spriteResourceList = [];
    private readonly SerialDisposable end = new();

    /// <summary>The number of times that each heroine has come.</summary>
    private readonly Dictionary<int, int> visits = [];
    private string voice = "";
    private bool isPlayedVoice;
    private bool isHeardOut;

    private protected GachaResultCardModel? CurrentCard { get; private set; }

    /// <summary>How much of the animation lies behind when everything has been revealed.</summary>
    private protected float SkipNormalTime => animeSkipTime / animeLength;

    private protected abstract GachaVoice Voice { get; }

    protected override void Created() => Own(end);

    // Loading

    /// <summary>Gets the pictures of all its cards, so that none of them has to wait.</summary>
    public virtual void LoadAsset(GachaResultCardModel[] cardList, Action completeEvent)
    {
        var commands = cardList.SelectMany(PicturesOf).DistinctBy(static command => command.AssetPath).ToArray();
        var pending = commands.Length;
        foreach (var command in commands)
        {
            spriteResourceList.Add(command);
            command.Load(picture =>
            {
                pictures[command.AssetPath] = picture;
                Arrive();
            }, _ => Arrive());
        }

        void Arrive()
        {
            if (--pending == 0)
                completeEvent();
        }
    }

    private protected virtual IEnumerable<ResourceCommand<Sprite>> PicturesOf(GachaResultCardModel card) =>
        [card.CardAResourceCmd, card.CardBResourceCmd, card.CardNameResourceCmd, ShapeOf(card)];

    private static ResourceCommand<Sprite> ShapeOf(CardModel card) => new(ResourceType.UpperBody, card.HeroineMaster.Id);

    private protected Sprite? PictureOf(ResourceCommand<Sprite> command) => pictures.GetValueOrDefault(command.AssetPath);

    public virtual void Release()
    {
        foreach (var command in spriteResourceList)
            command.Release();
        spriteResourceList.Clear();
    }

    // Playing

    /// <summary>Calls back when the card can be shown.</summary>
    public virtual void Init(GachaResultCardModel card, Action completeEvent)
    {
        (CurrentCard, isPlayedVoice, IsSkipable) = (card, false, false);
        foreach (var image in cardImageList)
            image.Sprite = PictureOf(card.CardBResourceCmd);
        (cardFace.Sprite, cardName.Sprite) = (PictureOf(card.CardAResourceCmd), PictureOf(card.CardNameResourceCmd));
        foreach (var image in charaList)
            image.Sprite = PictureOf(ShapeOf(card));
        foreach (var image in colorList)
            image.Color = card.HeroineMaster.ImageColor with { A = image.Color.A };
        attribute.Init(card);
        frame.Init(card);
        foreach (var stars in rarityList)
            stars.Init(card);
        newObject.Active = card.IsNew;
        ChooseLine(card.HeroineMaster.Id);
        completeEvent();
    }

    /// <summary>The cue of her greeting: another one for a card that the player has already. Cues go by threes, one for each rarity.</summary>
    private void ChooseLine(int heroineId)
    {
        var visit = visits.GetValueOrDefault(heroineId);
        visits[heroineId] = visit + 1;
        var lines = Enum.GetValues<GachaVoice>().Length;
        var situations = Live2DManager.Instance.SituationAsset;
        var line = situations.GetReturnGift(heroineId, SituationType.Gacha, visit * lines + (int)Voice + 1);
        if (line.IsInvalid)
            line = situations.GetReturnGift(heroineId, SituationType.Gacha, (int)Voice + 1);
        message.Text = line.message ?? "";
        voice = line.IsInvalid ? $"{Voice}" : new VoiceModel(heroineId, line).CreateCueName();
    }

    /// <summary>Whether the player may hurry on at once; who comes for the first time is seen in full.</summary>
    private protected virtual bool IsFree => !CurrentCard!.IsNew;

    protected override void OnPlay() => PlayToEnd(animeName, 0, IsFree, OnEnd);

    /// <summary>Plays a state; up to the moment in which everything is revealed the player can hurry it.</summary>
    private protected void PlayToEnd(string name, float at, bool isSkipable, Action onEnd)
    {
        (IsSkipable, isHeardOut) = (isSkipable, false);
        Anime.Play(name, 0, at);
        end.Disposable = Anime.EndAsObservable(name).Subscribe(static _ => { }, _ => onEnd());
    }

    protected override void Updated()
    {
        var time = Anime.State().Time;
        if (IsSkipable && time >= SkipNormalTime)
            IsSkipable = false;
        // Before the light takes her she may finish what she says.
        Anime.Speed = time >= FarewellTime && !isHeardOut && GachaSceneSoundManager.IsSpeaking ? 0 : 1;
    }

    public override void GoOn() => isHeardOut |= Anime.State().Time >= SkipNormalTime;

    public override void Skip()
    {
        PlayToEnd(animeName, SkipNormalTime, false, OnEnd);
        PlayVoice();
    }

    // For the animation
    public void PlayVoice()
    {
        if (!isPlayedVoice && CurrentCard is { } card)
            GachaSceneSoundManager.Say(card.VoiceCmd, voice);
        isPlayedVoice = true;
    }

    public void PlaySe(GachaSe cue) => GachaSceneSoundManager.Play(cue);
}

public sealed class GachaAnimeStageRare1_2() : GachaAnimeStageCard("GachaRare1_2", 4.1f, 3)
{
    private protected override bool IsFree => true;
    private protected override GachaVoice Voice => GachaVoice.voice_gacha_001;
}

public sealed class GachaAnimeStageRare3_4() : GachaAnimeStageCard("GachaRare3_4", 6.2f, 5)
{
    private protected override GachaVoice Voice => GachaVoice.voice_gacha_002;
}
