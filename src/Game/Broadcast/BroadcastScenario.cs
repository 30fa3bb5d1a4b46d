using BRIO.Menu.Scenario;
using BRIO.Sound;
using Quill.Network;

namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>On air: the player listens, likes, and sees at the end what came of it.</summary>
public sealed class BroadcastScenario : Screen<BroadcastScenario.To>
{
    /// <param name="Play">The broadcast that is heard.</param>
    /// <param name="Back">The screen that the player came from.</param>
    public sealed record To(BroadcastScenarioModel Play, Destination Back) : Destination(SceneType.BroadcastScenario);

    private const float HideTime = 0.5f;

    [Authored] private BroadcastScenarioManager manager;
    [Authored] private BroadcastScenarioUI ui;
    [Authored] private BroadcastScenarioResultUI result;

    private readonly BroadcastScenarioResource resource = new();
    private To to = null!;
    private bool isOver, isReleased;

    private BroadcastScenarioModel Model => to.Play;

    public override bool IsPlayBgm => false;

    protected override async Task Prepare(To to)
    {
        this.to = to;
        (UIManager.Instance.IsBackButtonEnable, Run.Screen.KeepAwake) = (false, true);
        var sound = CriSoundManager.Instance.CreateSceneSoundManager<BroadcastScenarioSceneSoundManager>(this);
        await resource.Load(Model, sound, this);
        manager.Initialize(Model, resource, sound);
        manager.PartStarted += ui.StartOthersLog;
        ui.Object.Active = BroadcastDebug.Instance.ShowMainUI;
        if (BroadcastDebug.Instance.ShowDebugUI)
            DebugButton.Lay<BroadcastDebugUI>("Debug/BroadcastDebug", ui.Object.Parent!, debug => debug.Init(Model, resource, sound));
        ui.Initialize(Model, resource, sound, () =>
        {
            manager.Stop();
            this.Perform(End, isWithPlayer: true);
        });
    }

    /// <summary>The heroines sit there already when the curtain rises.</summary>
    protected override void ChangeBackground()
    {
        CriSoundManager.BgmManager.Stop(HideTime);
        manager.Prepare();
    }

    protected override void OnStart() => this.Perform(Play, isWithPlayer: true);

    private async Task Play()
    {
        try
        {
            await manager.Play();
            if (!Model.IsWholePlay)
                await ScreenStep.Await(this, done => PopupManager.Instance.OpenOK("デバッグ", "ここで終了です", done));
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // The likes count all the same.
            Run.Log.Exception(e);
        }
        await End();
    }

    /// <summary>Comes once, whether the player has heard it all or not.</summary>
    private async Task End()
    {
        if (isOver || isReleased)
            return;
        isOver = true;
        try
        {
            PopupManager.Instance.CloseAll(null);
            if (Model.Past is { } past)
                await Read(past);
            else if (!Model.IsDebug)
                await ShowResult();
            AppNotificationModel.Present();
            ScreenStep.Leave(this, to.Back, static () => { });
        }
        catch (NetworkException error)
        {
            Fail(error);
        }
    }

    private async Task ShowResult()
    {
        // A like from now on would not count.
        ui.Object.Parent!.Active = false;
        var answer = await Model.SendLikes(isForceRetry: true);
        manager.Heroine.HideAll(HideTime);
        await result.Play(Model.GetHighestGoodHeroine(), Model.TotalGoodPoint, answer);
    }

    /// <summary>Heard to its end for the first time, it counts as read.</summary>
    private static Task Read(Story.StoryBroadcastScenarioModel past) => past.IsUnread ? ScenarioModel.Instance.ReportEvent() : Task.CompletedTask;

    private void Fail(NetworkException error)
    {
        // Likes that the server has refused, it would refuse again.
        if (error.ErrorLevel == ErrorLevel.Others && Model.Past is null)
            BroadcastSaveData.Delete(0);
        PopupManager.Instance.Error(error, () =>
        {
            if (error.ResultCode == NetworkResultCode.EventBroadcastNotOpen)
                Go.To(SceneType.Home);
            else
                GameManager.Instance.Restart();
        });
    }

    protected override void OnRelease() => Release();

    protected override void Destroyed()
    {
        base.Destroyed();
        // The scene may go before it has been seen, or without being closed.
        Release();
    }

    private void Release()
    {
        if (isReleased || to is null)
            return;
        isReleased = true;
        BroadcastDebug.Reset();
        Model.SaveChoice();
        resource.Release();
        Run.Screen.KeepAwake = false;
        if (UIManager.IsValid)
            UIManager.Instance.IsBackButtonEnable = true;
    }
}
