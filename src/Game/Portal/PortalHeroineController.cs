/*
 * Draws a Live2D heroine into a texture and drives her voice, motion, text and place. Init comes
 * first: it ties loads and motions to this component, sets up the watches and loads the asset from
 * which her lines are picked. LoadLive2D then swaps the character behind a fade. A tap, a chosen
 * voice or a gift each pick a situation set and end in Play, which loads the voice and then starts
 * sound, motion and text together. Requests to speak are ignored while no character is loaded.
 */
using System.Numerics;
using BRIO.Sound;

namespace BRIO.Menu.Portal;

/// <summary>How large the texture is into which a heroine is drawn.</summary>
public enum HeroineSizeType
{
    Default,

    /// <summary>For looking closely.</summary>
    Preview,
}

/// <summary>A heroine in her room: she greets, thanks for gifts, says what is asked of her, and looks to the finger.</summary>
public sealed class PortalHeroineController : Component
{
    private const float Drift = 30, LongPressTime = 1;
    private const int TapFrames = 30;

    [Authored] private SceneObject live2DRoot;
    [Authored] private TextureImage live2DImage;
    [Authored] private Group canvasGroup;
    [Authored] private Button? motionButton;
    [Authored] private HeroineSerifController? serif;
    [Authored] private HeroineLookTargetController? heroineLookTargetController;

    [Authored] private Vector2 defaultSize = new(1000, 750);
    [Authored] private Vector2 previewSize = new(1334, 1500);
    [Authored] private float moveTime = 0.4f;
    [Authored] private float fadeTime = 0.2f;
    [Authored] private float defaultScale = 1;
    [Authored] private bool isRevisionHeight = true;
    [Authored] private Curve live2dAnimeCurve = Curve.Smooth;

    /// <summary>
    /// Assigning to either of these two disposes what it held before, so a newer load or motion
    /// list takes the place of the older one.
    /// </summary>
    private readonly SerialDisposable load = new();
    private readonly SerialDisposable motions = new();
    private PortalHeroineModel? model;
    /// <summary>
    /// The costume last asked for, kept apart from the model because the model's own CostumeId
    /// changes when she is dressed anew. The difference tells LoadLive2D to load again.
    /// </summary>
    private int costumeId;
    private bool isFirstTime;
    private bool isInitialized;
    private Live2DCharaController? live2D;
    private Tween? fade;
    private Tween? move;

    /// <summary>
    /// May be called again: later calls only hide her and report back at once, so the subscriptions
    /// are not doubled.
    /// </summary>
    public void Init(Action onCompleted)
    {
        (canvasGroup.Alpha, canvasGroup.CatchesTouches) = (0, false);
        if (isInitialized)
        {
            onCompleted();
            return;
        }
        isInitialized = true;
        load.AddTo(this);
        motions.AddTo(this);
        if (motionButton.Exists())
            motionButton.OnNoDragClickAsObservable(Drift, TapFrames, true, LongPressTime).Subscribe(_ => SetMotionSet(DirectionType.None)).AddTo(this);
        // A heroine who speaks does not look around.
        this.Watch(static () => PortalSceneSoundManager.Instance is var sound && sound.Exists() && sound.IsVoicePlaying, isPlaying =>
        {
            if (heroineLookTargetController.Exists())
                heroineLookTargetController.SetEnabled(!isPlaying);
        });
        // The text goes when the voice ends, not after a fixed time.
        this.Watch(static () => PortalSceneSoundManager.Instance is var sound && sound.Exists() && sound.IsVoicePlayEnd, hasEnded =>
        {
            if (hasEnded && serif.Exists())
                serif.Show(false, true);
        });
        // She stands in the light of the background.
        this.Watch(static () => BackgroundManager.Instance.CurrentBackgroundName, _ =>
        {
            if (BackgroundManager.Instance.CurrentBackground is var background && background.Exists())
                live2DImage.Material = background.GetTempLive2dMaterial();
        });
        // Lines are looked up in this asset, so onCompleted waits for the load.
        Live2DManager.Instance.LoadSituationAsset(onCompleted);
    }

    protected override void Updated()
    {
        // The mouth follows the current loudness of the portal's sound.
        if (live2D.Exists())
            live2D.LipSyncRate = CriSoundManager.Instance.GetRms<PortalSceneSoundManager>();
    }

    protected override void Destroyed()
    {
        // This controller owns the character it was handed. It releases her here, or in LoadLive2D
        // when another takes her place.
        if (live2D.Exists())
            live2D.Release();
    }

    public void Show(bool isShow)
    {
        // A fade still running is stopped first, or two would pull at the same alpha. Touches
        // switch at once, so she cannot be tapped while she fades out.
        fade?.Dispose();
        canvasGroup.CatchesTouches = isShow;
        fade = canvasGroup.FadeTo(isShow ? 1 : 0, fadeTime).Ease(Curve.Linear);
    }

    /// <summary>Lets a heroine come as she is dressed now. If she is here like that, she only shows herself.</summary>
    public void LoadLive2D(PortalHeroineModel heroine, HeroineSizeType type, Action? onCompleted = null)
    {
        // All three must hold. If costume 3 was loaded and the model now says 5, the heroine is
        // the same but she is loaded anew.
        if (model?.Id == heroine.Id && costumeId == heroine.CostumeId && live2D.Exists())
        {
            Show(true);
            onCompleted?.Invoke();
            return;
        }
        (model, costumeId) = (heroine, heroine.CostumeId);
        motions.Disposable = null;
        // Touches stay blocked through the fade and the load, until the delayed step that shows
        // the new character.
        var touches = UIManager.Instance.Block(this);
        Show(false);
        var size = type == HeroineSizeType.Preview ? previewSize : defaultSize;
        // Waits for the fade to finish, so the swap is out of sight. The old character is kept
        // until the new one has arrived.
        this.After(fadeTime, () => load.Disposable = Live2DManager.Instance.LoadTexture(heroine.Id, heroine.CostumeId, size, chara =>
        {
            if (live2D.Exists())
                live2D.Release();
            live2D = chara;
            // Needs live2D to be set already, as it does nothing without a character.
            SetScaleFromAnimation(1);
            chara.SetLipSync(true, 1, 1);
            live2DImage.Texture = chara.Texture;
            if (heroineLookTargetController.Exists())
                heroineLookTargetController.SetLive2d(chara, live2DImage.Object);
            if (serif.Exists())
                serif.Init(heroine.Master);
            this.After(0.1f, () =>
            {
                Show(true);
                touches.Dispose();
            });
            // Runs before the delayed Show, so whatever the caller does here at once happens while
            // she is still invisible.
            onCompleted?.Invoke();
        }));
    }

    // Lines

    /// <summary>The next greeting is that for a guest who has just come in.</summary>
    public void ChangeHeroine() => isFirstTime = true;

    public void SetMotionSet(DirectionType direction)
    {
        if (!live2D.Exists())
            return;
        // The flag is read first and cleared afterwards, so only one greeting is that of a first
        // visit. A tap before she is loaded returns earlier and does not use it up.
        var set = GetSituationSet(isFirstTime);
        isFirstTime = false;
        Play(set, direction, isSerifShow: true);
    }

    /// <summary>A greeting. The better she knows the player, the more there are.</summary>
    public SituationAsset.SituationSet GetSituationSet(bool isFirstTime)
    {
        // Before the room's data is loaded the rank counts as 1. Rank 2 allows PortalRank1 and
        // PortalRank2; a rank above 3 still gives just the three.
        var rank = model!.Bonds?.VoiceRank ?? 1;
        SituationType[] ranks = [SituationType.PortalRank1, SituationType.PortalRank2, SituationType.PortalRank3];
        return Live2DManager.Instance.SituationAsset.Get(model.Id, isFirstTime ? [SituationType.PortalFirst] : [.. ranks.Take(rank)]);
    }

    /// <summary>Says a line that the player has chosen.</summary>
    public void PlaySituation(VoiceModel voice, DirectionType direction)
    {
        if (live2D.Exists())
            Play(Live2DManager.Instance.SituationAsset.Get(voice), direction, isSerifShow: true);
    }

    public void OnGiftMotion(PortalGiftResultModel result, DirectionType direction, bool isSerifShow)
    {
        if (!live2D.Exists())
            return;
        // She is silenced before the voice of thanks is loaded, so the old line does not run on
        // during the load.
        Hush();
        Play(GetGiftSet(result, Live2DManager.Instance.SituationAsset), direction, isSerifShow);
    }

    /// <summary>Breaks off what she is saying.</summary>
    public void Hush()
    {
        if (PortalSceneSoundManager.Instance is var sound && sound.Exists())
            sound.Stop(false);
        if (serif.Exists())
            serif.Show(false, true);
    }

    private SituationAsset.SituationSet GetGiftSet(PortalGiftResultModel result, SituationAsset situations)
    {
        // The first match wins: a return gift, a situation made for this item, a level-up, and
        // last the favourite or plain thanks. A favourite that raises the level therefore gets the
        // level-up line.
        var id = model!.Id;
        if (result.ReturnGift is { } thanks)
            return situations.GetReturnGift(id, SituationType.PortalSpecialGift, thanks.VoiceId);
        if (situations.HasPortalSpecialGiftSituation(id, result.UsedItemId))
            return situations.GetSpecialGift(id, result.UsedItemId, SituationType.PortalSpecialGift);
        if (result.IsLevelup)
            return situations.Get(id, SituationType.PortalGiftLevelup);
        return situations.Get(id, [result.IsFavorite ? SituationType.PortalGiftFavorite : SituationType.PortalGift]);
    }

    private void Play(SituationAsset.SituationSet set, DirectionType direction, bool isSerifShow)
    {
        var sound = PortalSceneSoundManager.Instance;
        if (set.IsInvalid || !sound.Exists())
            return;
        var voice = new VoiceModel(model!.Id, set);
        // Loading comes first so that sound, motion and text start together.
        sound.LoadSituationVoice(voice, () =>
        {
            // She may have gone while the voice was loading, so this is checked again.
            if (!live2D.Exists())
                return;
            sound.PlaySituationVoice(voice);
            motions.Disposable = live2D.PlayMotionList(direction, set.motionSetList);
            if (!isSerifShow || !serif.Exists())
                return;
            serif.SetText(set.message);
            serif.Show(true, true);
        });
    }

    // Her place on the screen

    /// <summary>Lets her step to where the target is.</summary>
    public void SetLive2dPosition(SceneObject? target)
    {
        live2DRoot.Active = true;
        // Without a target she is switched on and stops where she is. With one, only her
        // horizontal place changes.
        move?.Dispose();
        if (target.Exists())
            move = live2DRoot.MoveWorldXTo(target.Place.WorldPosition.X, moveTime).Ease(live2dAnimeCurve);
    }

    public void SetLive2dPosition(Vector3 position)
    {
        // A step still running would overwrite the place set here. The coordinates are those that
        // GetLive2dPosition returns, so a remembered place can be put back.
        move?.Dispose();
        live2DRoot.Place.Position = position;
    }

    public Vector3 GetLive2dPosition() => live2DRoot.Place.Position;

    /// <summary>
    /// The scale is a factor on defaultScale: 0.5 with a default of 1.2 gives 0.6.
    /// </summary>
    public void SetScaleFromAnimation(float scale)
    {
        if (live2D.Exists())
            live2D.SetScale(defaultScale * scale, isRevisionHeight, false);
    }
}
