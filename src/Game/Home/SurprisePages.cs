using System.Numerics;
using BRIO.Sound;
using Quill;

namespace BRIO.Menu.Surprise;

/// <summary>A heroine's greeting, with her line, her presents and where she stands.</summary>
public abstract class SurprisePagePresenterBase : Component
{
    /// <summary>Seconds that a greeting without a voice takes.</summary>
    private const float SilentTime = 1.5f;
    private const float BackgroundFadeTime = 0.3f;

    private static readonly Vector2 TextureSize = new(750, 750);

    [Authored] private SceneObject[] removeObjectList = [];
    [Authored] private SceneObject bonusRoot;
    [Authored] private ItemIcon itemPrefab;
    [Authored] private TextureImage live2DImage;

    private ResourceCommand<BG.Background>? backgroundCommand;

    private Live2DCharaController? Chara;

    protected SurpriseModel model { get; private set; } = null!;

    private static SurpriseSceneSoundManager Sound => CriSoundManager.Instance.CreateSceneSoundManager<SurpriseSceneSoundManager>();

    /// <summary>She has finished, or the player is faster.</summary>
    public bool IsEnd { get; private set; }

    /// <summary>Calls back when everything has come, or is known to be missing.</summary>
    public virtual void Init(SurpriseModel greeting, Action onCompleted)
    {
        model = greeting;
        // The page is hidden until its turn comes.
        var loading = new Pending(Live2DManager.Instance);
        var placeLoaded = loading.Add();
        BackgroundManager.Instance.Load(greeting.BackgroundId, background =>
        {
            backgroundCommand = background;
            placeLoaded();
        }, _ => placeLoaded());
        itemPrefab.Object.Active = false;
        foreach (var item in greeting.BonusList)
        {
            var icon = itemPrefab.Copy(bonusRoot);
            icon.Object.Active = true;
            icon.Init(item, ShowDetailType.None, true, true);
        }
        Sound.Load(greeting, loading.Add());
        var come = loading.Add();
        Live2DManager.Instance.LoadTexture(greeting.HeroineId, greeting.CostumeId, TextureSize, chara =>
        {
            Chara = chara;
            chara.SetLipSync(true, 1, 1);
            live2DImage.Texture = chara.Texture;
            come();
        }).AddTo(this);
        Load(loading);
        loading.Then(onCompleted);
    }

    /// <summary>What only this kind of page shows.</summary>
    private protected virtual void Load(Pending loading) { }

    /// <summary>What she does while she speaks.</summary>
    protected virtual void PlayMotion(Live2DCharaController chara) => chara.PlayMotion(DirectionType.Center, model.MotionSet, 0);

    public void StartProgress()
    {
        ChangeBackground();
        if (Chara.Exists())
            PlayMotion(Chara);
        if (model.HasVoice)
            Sound.PlayVoice(model);
        var silence = Run.Clock.Time + SilentTime;
        this.Once(() => InputManager.IsBeganSingleTap || !Sound.IsVoicePlaying && Run.Clock.Time > silence, () => IsEnd = true);
    }

    public void ChangeBackground()
    {
        if (backgroundCommand is not null)
            BackgroundManager.Instance.Change(backgroundCommand, true, false, BackgroundFadeTime, null, null);
    }

    public void EndProgress()
    {
        foreach (var item in removeObjectList)
            item.Active = false;
    }

    protected override void Updated()
    {
        if (Chara.Exists())
            Chara.LipSyncRate = CriSoundManager.Instance.GetRms<SurpriseSceneSoundManager>();
    }

    protected override void Destroyed()
    {
        if (Chara.Exists())
            Chara.Release();
        backgroundCommand?.Release();
    }
}

/// <summary>The teacher on the day that has the game's name.</summary>
public sealed class SurpriseBrioPagePresenter : SurprisePagePresenterBase;

/// <summary>A heroine with chocolate.</summary>
public sealed class SurpriseValentinePagePresenter : SurprisePagePresenterBase
{
    private const int ThanksId = 3;

    [Authored] private Label message;

    private protected override void Load(Pending loading) => message.Text = model.Message;

    protected override void PlayMotion(Live2DCharaController chara) =>
        chara.PlayMotionList(DirectionType.Center, Live2DManager.Instance.SituationAsset.GetReturnGift(model.HeroineId, SituationType.PortalSpecialGift, ThanksId).motionSetList);
}

/// <summary>Any other occasion.</summary>
public sealed class SurpriseGeneralPagePresenter : SurprisePagePresenterBase
{
    [Authored] private Label message;
    [Authored] private Image banner;

    private protected override void Load(Pending loading)
    {
        message.Text = model.Message;
        banner.Object.Active = model.Banner is not null;
        if (model.Banner is null)
            return;
        var loaded = loading.Add();
        model.Banner.LoadBanner(picture =>
        {
            if (banner.Exists())
                (banner.Sprite, banner.Enabled) = (picture, picture is not null);
            loaded();
        });
    }

    protected override void Destroyed()
    {
        model?.Banner?.Release();
        base.Destroyed();
    }
}
