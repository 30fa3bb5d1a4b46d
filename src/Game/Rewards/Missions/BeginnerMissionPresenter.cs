/*
 * Shows one mission group at a time and plays what was earned in it. Rewards run as a chain of
 * callbacks: PlayRewardAnimation stamps the icons, ShowRewardPopup lists the items, and Praise
 * lets the teacher react. For a finished group Praise also leads through PlayAllCompleteAnime and
 * ShowCompleteRewardPopup to GoOn, which opens the next group and may start the chain again there.
 * Init has to run first, since it sets the model and the current group that the rest reads.
 */
using System.Numerics;

namespace BRIO.Menu.Mission;

/// <summary>The events that the teacher reacts to.</summary>
public enum MotionType { NotClear, Clear1, PanelCleared }

/// <summary>Shows the parts, and what the player has earned since they last looked.</summary>
public sealed class BeginnerMissionPresenter : Component
{
    private const int CostumeId = 1;
    private const float StampInterval = 0.1f;

    private static readonly Vector2 TextureSize = new(768, 768);

    /// <summary>Something that she says and does.</summary>
    public sealed class Live2DMotionSet
    {
        /// <summary>
        /// ChangeMotion finds the set by this number, so it has to be one of its candidates to be
        /// used.
        /// </summary>
        public int Id;
        public BeginnerMissionVoice VoiceType = BeginnerMissionVoice.Invalid;
        public string Message = "";
        public MotionSetType MotionSet = MotionSetType.Normal;
    }

    /// <summary>
    /// Clicks on the icons of the current tab. They are cleared at each change of tab, or a tap
    /// would also open missions of tabs shown before.
    /// </summary>
    private readonly CompositeDisposable iconSubscriptions = [];
    /// <summary>
    /// The wait for the end of her current line. A new line replaces it, and the callback of the
    /// line cut short then does not come.
    /// </summary>
    private readonly SerialDisposable speaking = new();

    [Authored] private BeginnerMissionView view;
    [Authored] private BeginnerMissionIcon[] missionList = [];
    [Authored] private ItemGetPopupController itemGetPopupController;
    [Authored] private BeginnerMissionDetailPopup detailPopup;
    [Authored] private HeroineSerifController serif;
    [Authored] private Animator allCompleteAnime;
    [Authored] private Live2DMotionSet[] MotionSetList = [];
    private BeginnerMissionSceneModel model = null!;
    private BeginnerMissionGroupModel currentGroup = null!;
    private Live2DCharaController? heroine;
    /// <summary>
    /// The tab that Init opens; OnChangeTab does not play rewards on it.
    /// </summary>
    private int startTabIndex;
    private int currentTabIndex;

    protected override void Created() => allCompleteAnime.Object.Active = false;

    /// <summary>Calls back when she has come.</summary>
    public void Init(BeginnerMissionSceneModel sceneModel, Action onCompleted)
    {
        model = sceneModel;
        iconSubscriptions.AddTo(this);
        speaking.AddTo(this);
        startTabIndex = model.GetFirstGroupIndex();
        // startTabIndex has to be set before this call, or the first rewards could start while the
        // screen is still being prepared.
        OnChangeTab(startTabIndex, null);
        for (var i = 0; i < view.TabButtons.Length; i++)
        {
            // A copy for each turn of the loop; the handlers share i, which has moved past the
            // last tab by the time of a click.
            var tab = i;
            view.TabButtons[i].ClickAsObservable.Where(_ => tab != currentTabIndex).Subscribe(_ => OnChangeTab(tab, null)).AddTo(this);
        }
        view.HeroineAsObservable.Subscribe(_ => Greet()).AddTo(this);
        serif.Init(BeginnerMissionSceneModel.HeroineId);
        // She stands in the light of the background.
        this.Watch(static () => BackgroundManager.Instance.CurrentBackgroundName, _ =>
        {
            if (BackgroundManager.Instance.CurrentBackground is var background && background.Exists())
                view.SetLive2DMaterial(background.GetTempLive2dMaterial());
        });
        // Init counts as complete only in this callback, so the screen does not start before she
        // can be shown.
        Live2DManager.Instance.LoadTexture(BeginnerMissionSceneModel.HeroineId, CostumeId, TextureSize, chara =>
        {
            heroine = chara;
            chara.SetLipSync(true, 1, 1);
            view.SetLive2DTexture(chara.Texture);
            onCompleted();
        }).AddTo(this);
    }

    protected override void Updated()
    {
        // She is null until her texture has loaded, while updates may already be running.
        if (heroine.Exists())
            heroine.LipSyncRate = Sound.CriSoundManager.Instance.GetRms<BeginnerMissionSceneSoundManager>();
    }

    protected override void Destroyed()
    {
        if (heroine.Exists())
            heroine.Release();
    }

    /// <summary>The callback comes only if there were rewards to see.</summary>
    public void OnChangeTab(int index, Action? onCompleted)
    {
        currentTabIndex = index;
        currentGroup = model.GroupList[index];
        view.SetPage(index, model);
        iconSubscriptions.Clear();
        for (var i = 0; i < missionList.Length; i++)
        {
            var icon = missionList[i];
            // Icon and mission share an index, which PlayRewardAnimation relies on too. With 3
            // missions and 5 icons, icons 3 and 4 are hidden.
            icon.Object.Active = i < currentGroup.MissionList.Length;
            if (!icon.Object.Active)
                continue;
            var mission = currentGroup.MissionList[i];
            icon.Init(mission, currentGroup.IsLocked);
            iconSubscriptions.Add(icon.ClickAsObservable.Subscribe(_ => PopupManager.Instance.Open(detailPopup).Init(mission)));
        }
        // The start tab is left out because the screen's OnStart plays its rewards itself; playing
        // them here as well would run the chain twice.
        if (currentGroup.IsGetReward && index != startTabIndex)
            PlayRewardAnimation(index, currentGroup, onCompleted);
    }

    // Rewards: stamps, items, and at the end of a part the way to the next

    public void PlayRewardAnimation(int index, BeginnerMissionGroupModel group, Action? onCompleted)
    {
        // The last reward closes the chain, so only its stamp opens the popup. If there is none
        // this is -1, the loop does not run and onCompleted is not called.
        var last = Array.FindLastIndex(group.MissionList, static mission => mission.IsGetReward);
        for (var i = 0; i <= last; i++)
        {
            if (!group.MissionList[i].IsGetReward)
                continue;
            // Each stamp holds a block of its own until its animation ends, so an early stamp does
            // not release the block of a later one.
            var (isLast, block) = (i == last, UIManager.Instance.Block(this));
            // The delay follows the place on the sheet, not the count of rewards: rewards at 0, 2
            // and 3 start after 0, 0.2 and 0.3 seconds.
            missionList[i].PlayClearAnime(i * StampInterval, () =>
            {
                block.Dispose();
                if (isLast)
                    ShowRewardPopup(group, () => Praise(index, group, onCompleted));
            });
        }
    }

    private void Praise(int index, BeginnerMissionGroupModel group, Action? onCompleted)
    {
        // With missions still open there is no complete reward, and the callback does not wait for
        // her to finish speaking.
        if (!group.IsCompleted)
        {
            ChangeMotion(MotionType.Clear1, null);
            onCompleted?.Invoke();
            return;
        }
        // SetComplete has run on the missions since the page was drawn, and the mark on the tab
        // depends on their state.
        view.SetPage(index, model);
        PlayAllCompleteAnime(group, () =>
        {
            // Holds input until she has spoken. A tap on her would start another line and drop
            // this callback, and with it the way to the complete reward.
            var block = UIManager.Instance.Block(this);
            ChangeMotion(MotionType.PanelCleared, () =>
            {
                block.Dispose();
                ShowCompleteRewardPopup(group, () => GoOn(index, group, onCompleted));
            });
        });
    }

    private void GoOn(int index, BeginnerMissionGroupModel group, Action? onCompleted)
    {
        if (!group.IsLastPart)
        {
            // This needs the groups to lie in the order of their parts, with the last part at the
            // end; otherwise index + 1 could run past the list.
            var next = model.GroupList[index + 1];
            // OnChangeTab calls back only after rewards. So onCompleted is handed on when the next
            // group has some, and is otherwise called below.
            if (next.IsGetReward)
            {
                OnChangeTab(index + 1, onCompleted);
                return;
            }
            OnChangeTab(index + 1, null);
            ChangeMotion(MotionType.NotClear, null);
        }
        onCompleted?.Invoke();
    }

    public void ShowRewardPopup(BeginnerMissionGroupModel group, Action? onCompleted)
    {
        // Gathered into an array before SetComplete, because the filter reads the state of the
        // missions that SetComplete is there to change.
        ItemModel[] rewards = [.. group.MissionList.Where(static mission => mission.IsGetReward).Select(static mission => mission.RewardItem)];
        group.SetComplete();
        itemGetPopupController.Open(rewards, "報酬として以下のアイテムが\nプレゼントボックスに送られました。", onCompleted);
    }

    public void ShowCompleteRewardPopup(BeginnerMissionGroupModel group, Action? onCompleted) =>
        itemGetPopupController.Open([group.CompleteReward], "コンプリート報酬を獲得しました。\nプレゼントボックスを確認してください", onCompleted);

    /// <summary>Only the end of the last part is celebrated.</summary>
    public void PlayAllCompleteAnime(BeginnerMissionGroupModel group, Action onCompleted)
    {
        // Other groups go straight on, so the caller's chain does not stop here.
        if (!group.IsCompleted || !group.IsLastPart)
        {
            onCompleted();
            return;
        }
        var block = UIManager.Instance.Block(this);
        allCompleteAnime.Object.Active = true;
        allCompleteAnime.PlayAsObservable("CompAnime").Subscribe(static _ => { }, _ =>
        {
            block.Dispose();
            allCompleteAnime.Object.Active = false;
            onCompleted();
        }).AddTo(this);
    }

    // The teacher's reactions

    public void Greet() => ChangeMotion(currentGroup.IsClear1 ? MotionType.Clear1 : MotionType.NotClear, null);

    /// <summary>Calls back when she has spoken.</summary>
    public void ChangeMotion(MotionType motion, Action? onCompleted)
    {
        int[] candidates = motion switch
        {
            MotionType.NotClear => [1, 3],
            MotionType.Clear1 => [1, 2, 3],
            _ => [4],
        };
        var id = candidates[Run.Random.Range(0, candidates.Length)];
        // Without a set for the drawn number she stays still, but the callback has to come or the
        // reward chain would halt.
        if (Array.Find(MotionSetList, set => set.Id == id) is not { } reaction)
        {
            onCompleted?.Invoke();
            return;
        }
        if (heroine.Exists())
            heroine.PlayMotion(DirectionType.Center, reaction.MotionSet, 0);
        // BeginnerMission creates this manager in Prepare, before the presenter; without it the
        // next line would fail.
        var sound = Sound.CriSoundManager.Instance.GetSceneSoundManager<BeginnerMissionSceneSoundManager>()!;
        sound.PlayVoice(reaction.VoiceType);
        serif.SetText(reaction.Message);
        serif.Show(true, true);
        // Also ends when the sound manager is gone, since a voice that can no longer be asked
        // would leave the text up and the callback waiting.
        speaking.Disposable = this.Once(() => !sound.Exists() || sound.IsVoicePlayEnd, () =>
        {
            serif.Show(false, true);
            onCompleted?.Invoke();
        });
    }
}
