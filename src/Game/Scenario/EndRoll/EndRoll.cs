using BRIO.Sound;
using Quill.AssetBundle;

namespace BRIO.Menu.EndRoll;

/// <summary>Tells who has made all this, to music of its own. The player may leave before its end.</summary>
public sealed class EndRoll : Screen<EndRoll.To>
{
    /// <param name="Next">Where it leads; without it, back to the screen before.</param>
    public sealed record To(SceneType Next = SceneType.None) : Destination(SceneType.EndRoll);

    private const int BgmId = 102;
    private const string Roll = "EndRoll";
    private const float MusicFadeTime = 0.25f;

    [Authored] private Animator anime;
    [Authored] private Button skipButton;

    private CueSheetCommand? bgm;
    private SceneType next;
    private bool isEnd;

    public override bool IsPlayBgm => false;

    /// <summary>Music that can't be had is handed over too, and is not heard.</summary>
    protected override Task Prepare(To to)
    {
        next = to.Next;
        return ScreenStep.Await(this, done => CriSoundManager.BgmManager.Load(BgmId, loaded =>
        {
            bgm = loaded;
            done();
        }));
    }

    protected override void OnStart()
    {
        CriSoundManager.BgmManager.Play(bgm!, null, 1, 1, false);
        UIManager.Instance.IsBackButtonEnable = false;
        Run.Screen.KeepAwake = true;
        anime.Play(Roll);
        anime.WaitForAction(Roll, End);
        this.OnTap(skipButton, () =>
        {
            if (!isEnd)
                PopupManager.Instance.OpenYesNo("スキップ確認", "エンドロールを終了しますか？", End, null, false);
        });
    }

    public void End()
    {
        if (isEnd)
            return;
        isEnd = true;
        CriSoundManager.BgmManager.Stop(MusicFadeTime);
        Run.Screen.KeepAwake = false;
        UserModelManager.Instance.ContentsLock.SetUnlockCredit(true);
        ScreenStep.Leave(this, next == SceneType.None ? null : SceneInfo.Of(next).At(), static () => { });
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        Run.Screen.KeepAwake = false;
        if (UIManager.IsValid)
            UIManager.Instance.IsBackButtonEnable = true;
    }
}
