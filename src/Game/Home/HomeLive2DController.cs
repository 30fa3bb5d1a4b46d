/*
 * Loads a heroine's Live2D character into a texture, shows it, and loads it again when her costume
 * changes. Init sets the model and the watches and starts the first load; the character arrives
 * later through a callback, and until then Chara is null. A distance set before that is kept and
 * applied on arrival, whereas ChangeMotion has no effect without a character. SetMode has to come
 * before SetSerifPosition, which reads the mode.
 */
using System.Numerics;

namespace BRIO.Menu.Home;

/// <summary>A heroine on the home screen, with her speech bubble and her buttons.</summary>
public sealed class HomeLive2DController : Component
{
    private const float CostumeFadeTime = 0.3f;
    private const float DistanceFadeTime = 0.25f;
    private const float TapTime = 0.5f;

    private static readonly Vector2 TextureSize = new(1000, 750);

    /// <summary>
    /// SetDistance takes the first entry with the wanted distance; without one the scale stays as
    /// it is.
    /// </summary>
    public sealed class DistanceSetting
    {
        public HomeHeroineDistance Distance = HomeHeroineDistance.Far;
        public float Scale = 1;
        public bool IsRevisionHeight;
    }

    /// <summary>Where the bubble of one among several hangs.</summary>
    public sealed class SerifPosition
    {
        public int Count = 1;
        public int Index;
        public float Position;
    }

    [Authored] private SceneObject uiRoot;
    [Authored] private TextureImage live2DImage;
    [Authored] private Group live2DCanvasGroup;
    [Authored] private BadgeIcon newCostumeBadge;
    [Authored] private Button motionChangeButton;
    [Authored] private Button editButton;
    [Authored] private Button costumeChangeButton;
    [Authored] private HeroineSerifController serif;
    [Authored] private DistanceSetting[] distanceSettings = [];
    [Authored] private SerifPosition[] serifPositionList = [];

    /// <summary>
    /// Holds the current load; putting in a new one disposes the one before, so two loads do not
    /// compete.
    /// </summary>
    private readonly SerialDisposable load = new();
    private readonly SerialDisposable motions = new();
    private HomeHeroineMode currentMode;
    private HomeHeroineDistance currentDictance = HomeHeroineDistance.Far;
    /// <summary>
    /// True while the listening motion is the last one started, so that repeated calls do not
    /// restart it.
    /// </summary>
    private bool isSetDefaultMotion;
    private bool isRipSyncEnable;

    /// <summary>Herself, once she has come.</summary>
    public Live2DCharaController? Chara { get; private set; }
    /// <summary>
    /// Null until Init or SetModel has run.
    /// </summary>
    public HomeHeroineModel Model { get; private set; } = null!;
    public HeroineSerifController Serif => serif;

    public Observable<Unit> MotionChangeAsObservable => motionChangeButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> EditAsObservable => editButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> CostumeChangeAsObservable => costumeChangeButton.OnClickAsObservableWithTime(TapTime);

    /// <param name="model">The heroine.</param>
    /// <param name="onCompleted">Called when she has come.</param>
    /// <param name="onLive2dUpdated">Called when she has changed her clothes.</param>
    public void Init(HomeHeroineModel model, Action onCompleted, Action onLive2dUpdated)
    {
        SetModel(model);
        load.AddTo(this);
        motions.AddTo(this);
        // The heroine stands in the light of the background.
        this.Watch(static () => BackgroundManager.Instance.CurrentBackgroundName, _ =>
        {
            // Without a background the image keeps the material it has.
            var background = BackgroundManager.Instance.CurrentBackground;
            if (background.Exists())
                live2DImage.Material = background.GetTempLive2dMaterial();
        });
        serif.Init(model.Id);
        // The costume last asked for. A report of the same number must not start another fade and
        // load.
        var worn = model.CostumeId;
        // Reads the property, not the parameter, so a model put in later by SetModel is watched
        // too.
        this.Watch(() => Model.CostumeId, costume =>
        {
            if (costume == worn)
                return;
            worn = costume;
            live2DCanvasGroup.FadeTo(0, CostumeFadeTime).Then(() => LoadModel(onLive2dUpdated));
        });
        this.Watch(() => Model.HasNewCostume, newCostumeBadge.SetBadge);
        LoadModel(onCompleted);
    }

    private void LoadModel(Action onCompleted)
    {
        serif.Show(false, false);
        live2DCanvasGroup.Alpha = 0;
        load.Disposable = Live2DManager.Instance.LoadTexture(Model.Id, Model.CostumeId, TextureSize, chara =>
        {
            // The old character is kept until the new one is here, and released before its place
            // is taken.
            if (Chara.Exists())
                Chara.Release();
            Chara = chara;
            live2DImage.Texture = chara.Texture;
            chara.SetLipSync(true, 1, 1);
            // The new character has played nothing yet, so the next call without a voice must
            // start the listening motion.
            isSetDefaultMotion = false;
            // Gives the new character the scale of the distance chosen before or during the load.
            SetDistance(currentDictance);
            // Lasts five frames, about 0.17 seconds at 30 frames per second.
            this.AfterFrames(1, () => live2DCanvasGroup.FadeTo(1, 5f / GameModel.FrameRate));
            onCompleted();
        });
    }

    protected override void Updated()
    {
        // The mouth follows the loudness of the sound only while a voice is reported as playing;
        // otherwise the rate is 0.
        if (Chara.Exists())
            Chara.LipSyncRate = isRipSyncEnable ? Sound.CriSoundManager.Instance.GetRms<HomeSceneSoundManager>() : 0;
    }

    protected override void Destroyed()
    {
        if (Chara.Exists())
            Chara.Release();
        Chara = null;
    }

    /// <summary>
    /// Loads nothing itself; only a change of CostumeId, seen by the watch in Init, does.
    /// </summary>
    public void SetModel(HomeHeroineModel model) => Model = model;
    public void SetVoiceSetting(bool isPlaying) => isRipSyncEnable = isPlaying;

    // Her place on the screen

    public void SetMode(HomeHeroineMode mode)
    {
        currentMode = mode;
        uiRoot.Active = costumeChangeButton.Object.Active = mode == HomeHeroineMode.Edit;
        motionChangeButton.Object.Active = mode != HomeHeroineMode.Edit;
    }

    public void SetSerifPosition(int count, int index)
    {
        // A count and index without an entry leave the bubble where it is.
        if (Array.Find(serifPositionList, entry => entry.Count == count && entry.Index == index) is not { } entry)
            return;
        var position = currentMode == HomeHeroineMode.Top ? entry.Position : 0;
        serif.Place.Offset = serif.Place.Offset with { X = position };
        // The pointer gets the opposite of the shift: a bubble moved by 120 points to -120.
        // Outside Top both are 0.
        serif.PointTo(-position);
    }

    public void SetDistance(HomeHeroineDistance distance)
    {
        // Remembered even without a character, because LoadModel applies it later.
        currentDictance = distance;
        if (Chara.Exists() && Array.Find(distanceSettings, setting => setting.Distance == distance) is { } setting)
            Chara.SetScale(setting.Scale, setting.IsRevisionHeight, false);
    }

    /// <summary>
    /// The scale jumps between the two fades of 0.25 seconds, while she is invisible.
    /// </summary>
    public void PlayDistanceChangeAnime(HomeHeroineDistance distance, Action onCompleted) =>
        live2DCanvasGroup.FadeTo(0, DistanceFadeTime)
            .Then(() => SetDistance(distance))
            .Then(() => live2DCanvasGroup.FadeTo(1, DistanceFadeTime))
            .Then(onCompleted);

    // Motions

    /// <param name="direction">The direction in which she faces.</param>
    /// <param name="voice">The line that she speaks; without one she listens.</param>
    /// <param name="isDirectionChange">Whether a listener turns there.</param>
    public void ChangeMotion(DirectionType direction, VoiceModel? voice, bool isDirectionChange)
    {
        // Ends the running motion list first, whatever follows, so it cannot go on over the new
        // motion.
        motions.Disposable = null;
        if (!Chara.Exists())
            return;
        if (voice is not null)
        {
            var set = Live2DManager.Instance.SituationAsset.Get(voice);
            if (set.IsInvalid)
                return;
            motions.Disposable = Chara.PlayMotionList(direction, set.motionSetList);
            // Speaking replaces the listening motion, so it has to be started anew afterwards.
            isSetDefaultMotion = false;
            return;
        }
        // The first call after speaking or loading starts the motion in any case. Later ones do so
        // only if a turn is allowed and she faces elsewhere.
        if (!isSetDefaultMotion || isDirectionChange && Chara.Chara.DirectionType != direction)
        {
            isSetDefaultMotion = true;
            Chara.PlayMotion(direction, Live2DConfig.DefaultMotionId, 1);
        }
        // Done for a listener even when no motion starts: her eyes open and her gaze returns to
        // its default.
        Chara.IsEyeClose = false;
        Chara.SetDefaultLookTarget();
    }
}
