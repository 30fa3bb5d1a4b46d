using BRIO.Menu.Home;
using BRIO.Sound;
using Quill;

namespace BRIO.Menu.Surprise;

/// <summary>A heroine's greeting, with her line, her presents and where she stands.</summary>
public abstract class SurprisePagePresenterBase : BeforeHomePage
{
    /// <summary>Seconds that a greeting without a voice takes.</summary>
    private const float SilentTime = 1.5f;

    [Authored] private SceneObject bonusRoot;
    [Authored] private ItemIcon itemPrefab;
    [Authored] private TalkingHeroine heroine;

    protected SurpriseModel model { get; private set; } = null!;

    private static SurpriseSceneSoundManager Sound => CriSoundManager.Instance.GetSceneSoundManager<SurpriseSceneSoundManager>()!;

    /// <summary>Calls back when everything has come, or is known to be missing.</summary>
    public virtual void Init(SurpriseModel greeting, Action onCompleted)
    {
        model = greeting;
        var loading = new Pending(this);
        LoadBackground(greeting.BackgroundId, loading.Add());
        itemPrefab.Object.Active = false;
        foreach (var item in greeting.BonusList)
        {
            var icon = itemPrefab.Copy(bonusRoot);
            icon.Object.Active = true;
            icon.Init(item, ShowDetailType.None, true, true);
        }
        Sound.Load(greeting, loading.Add());
        heroine.Load(greeting.HeroineId, greeting.CostumeId, CriSoundManager.Instance.GetRms<SurpriseSceneSoundManager>, loading.Add());
        Load(loading);
        loading.Then(onCompleted);
    }

    /// <summary>Fills the parts that only this kind of page has.</summary>
    private protected virtual void Load(Pending loading) { }

    /// <summary>The motion of the heroine while she speaks.</summary>
    protected virtual void PlayMotion(Live2DCharaController chara) => chara.PlayMotion(DirectionType.Center, model.MotionSet, 0);

    protected override void OnStartProgress()
    {
        if (heroine.Chara.Exists())
            PlayMotion(heroine.Chara);
        if (model.HasVoice)
            Sound.PlayVoice(model);
        var silence = Run.Clock.Time + SilentTime;
        this.Once(() => InputManager.IsBeganSingleTap || !Sound.IsVoicePlaying && Run.Clock.Time > silence, () => IsEnd = true);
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

    protected override void PlayMotion(Live2DCharaController chara)
    {
        var thanks = Live2DManager.Instance.SituationAsset.GetReturnGift(model.HeroineId, SituationType.PortalSpecialGift, ThanksId);
        chara.PlayMotionList(DirectionType.Center, thanks.motionSetList);
    }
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
        LoadPicture(model.Banner, banner, loading.Add());
    }
}
