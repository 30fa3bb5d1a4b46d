using System.Numerics;
using BRIO.Sound;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>Plays a script over whatever screen is there: somebody speaks, and points at what to tap.</summary>
public sealed class TutorialPresenter : Component
{
    private const int Costume = 1;
    private const float Scale = 1.3f;
    private static readonly Vector2 TextureSize = new(1024);

    [Authored] private TutorialView view;
    [Authored] private TutorialNameEditPopup nameEditPopup;

    private TutorialSoundManager sound = null!;
    private Live2DCharaController? heroine;
    private int heroineId;
    private bool isSkip;
    private bool isNext;

    /// <summary>The helper has said something since the last pointer.</summary>
    private bool isTold;

    /// <summary>The script alone leads on.</summary>
    public bool IsPlaying { get; private set; }

    private static TutorialModel Model => TutorialModel.Instance;

    protected override void Created()
    {
        sound = CriSoundManager.Instance.CreateSceneSoundManager<TutorialSoundManager>(this);
        view.NextAsObservable.Subscribe(_ => isNext = true).AddTo(this);
        view.SkipAsObservable.Subscribe(_ => isSkip = true).AddTo(this);
    }

    /// <param name="scenario">The script to play.</param>
    /// <param name="completedEvent">Called once at its end.</param>
    public void Play(TutorialScenarioData scenario, Action? completedEvent)
    {
        (IsPlaying, isSkip) = (true, false);
        view.Init();
        ScreenStep.Follow(() => Play(scenario.CommandList), () => completedEvent?.Invoke(), error =>
        {
            if (error is OperationCanceledException)
                return;
            // The player must not stay in the dark.
            Run.Log.Exception(error);
            End();
            if (!GameModel.IsTutorialEnd)
            {
                PopupManager.Instance.Error("つづきを、ひらけませんでした。\nタイトルから、もう一度はじめます。", static () => GameManager.Instance.Restart());
                return;
            }
            GiveUp(scenario);
            completedEvent?.Invoke();
        });
    }

    private async Task Play(TutorialCommandData[] script)
    {
        for (var place = 0; place < script.Length; place++)
        {
            await Play(script[place]);
            // The last tap leads to another screen, and an animation must not wait in the dark.
            var leadsAway = script[place].Type == TutorialCommandType.Button
                && script[place + 1].Type is not (TutorialCommandType.End or TutorialCommandType.ChangeDisp);
            if (!leadsAway || !await IsRefused())
                continue;
            if (GameModel.IsTutorialEnd)
            {
                // The guide comes again with the next visit.
                End();
                return;
            }
            place = StepBack(script, place);
        }
    }

    /// <summary>Answers the command before the latest pointer that can be followed again, but leaves what was booked; or the present one.</summary>
    private static int StepBack(TutorialCommandData[] script, int place)
    {
        for (var back = place; back >= 0 && script[back].Type is not (TutorialCommandType.Progress or TutorialCommandType.SubProgress); back--)
            if (script[back].Type == TutorialCommandType.Button && Run.Scenes.FindObjects(script[back].ButtonName).Any(CanBeTapped))
                return back - 1;
        return place;
    }

    /// <summary>Waits for what a tap brings about, and answers whether the player was told that it can't be done.</summary>
    private async Task<bool> IsRefused()
    {
        var isRefused = false;
        await this.Until(() =>
        {
            isRefused |= PopupManager.Instance.IsRefusing;
            return !PopupManager.Instance.IsRefusing && UIManager.Instance.IsTouchEnabled && !LoadingManager.Instance.IsLoading;
        });
        return isRefused;
    }

    /// <summary>A guide that can't be followed does not come again.</summary>
    private static void GiveUp(TutorialScenarioData guide)
    {
        foreach (var command in guide.CommandList)
            if (command.Type == TutorialCommandType.NavigationEnd && UserModelManager.Instance.IsNeedNavigation((NavigationId)command.CommandId))
                _ = UserModelManager.Instance.RequestNavigationCompleted((NavigationId)command.CommandId);
    }

    private async Task Play(TutorialCommandData command)
    {
        switch (command.Type)
        {
            case TutorialCommandType.Wait when !isSkip: await Wait(command); break;
            case TutorialCommandType.Motion when !isSkip: Move(command); break;
            case TutorialCommandType.Message:
                await this.Until(static () => IsSeen);
                Say(command);
                break;
            case TutorialCommandType.Button: await Point(command); break;
            case TutorialCommandType.ChangeDisp: await ChangeDisp(command); break;
            case TutorialCommandType.NameEdit: await Ask(done => PopupManager.Instance.Open(nameEditPopup).Init(done)); break;
            case TutorialCommandType.Manual when Array.Find(Model.ManualLlist, manual => manual.Id == (ManualId)command.CommandId) is { } manual:
                await Ask(done => ManualPopup.Show(manual, done));
                break;
            case TutorialCommandType.Scene when command.CommandId == 1: TutorialManager.Instance.PlayProgress(); break;
            case TutorialCommandType.Scene:
                SequenceManager.Instance.ChangeScene(Enum.Parse<SceneType>(command.Message), SceneLoadMode.Additive, LoadType.Auto, null);
                break;
            case TutorialCommandType.Progress: Model.Next(); break;
            case TutorialCommandType.SubProgress: Model.NextSub(); break;
            case TutorialCommandType.NavigationEnd: await UserModelManager.Instance.RequestNavigationCompleted((NavigationId)command.CommandId); break;
            case TutorialCommandType.CompleteProcess: await Ask(static done => PopupManager.Instance.OpenOKSS("データ更新のため\nタイトルに戻ります", done)); break;
            case TutorialCommandType.End: End(); break;
        }
    }

    private void End()
    {
        IsPlaying = false;
        view.UnHighlight();
        view.SetWaiting(false);
        view.Show(false);
    }

    /// <summary>Waits for something that the player answers. Until then nothing is skipped.</summary>
    private Task Ask(Action<Action> open)
    {
        isSkip = false;
        var isDone = false;
        open(() => isDone = true);
        return this.Until(() => isDone);
    }

    private async Task Wait(TutorialCommandData command)
    {
        if (command.CommandId == 2)
        {
            using (UIManager.Instance.Block(this))
                await this.Seconds(command.Time);
            // The tapped button may lead to something that takes longer.
            await this.Until(static () => IsSeen);
            return;
        }
        isNext = false;
        view.SetWaiting(true);
        await this.Until(() => isNext || isSkip);
        view.SetWaiting(false);
    }

    // The teacher and her words

    /// <summary>The teacher speaks neither behind a popup nor while the screen changes.</summary>
    private static bool IsSeen => UIManager.Instance.IsTouchEnabled && !LoadingManager.Instance.IsLoading && !PopupManager.Instance.IsOpenPopup;

    private void Move(TutorialCommandData command)
    {
        if (!heroine.Exists())
            return;
        Look(command.DirectionId switch { 2 => 1, 3 => -1, _ => 0 });
        heroine.PlayMotion(DirectionType.Center, command.MotionId, command.FaceId);
    }

    /// <param name="side">1 is right, -1 left.</param>
    private void Look(int side)
    {
        if (!heroine.Exists())
            return;
        heroine.IsBodyFactor = true;
        heroine.SetLookAngle(new Vector2(side, 0));
    }

    private void Say(TutorialCommandData command)
    {
        isTold = true;
        view.ShowUI(true);
        view.SetMessage(command.Message);
        if (command.VoiceId > 0)
            sound.PlayVoice(command.VoiceId);
    }

    private async Task ChangeDisp(TutorialCommandData command)
    {
        if (command.HeroineId != 0 && command.HeroineId != heroineId)
            await ChangeHeroine(command.HeroineId);
        switch (command.CommandId)
        {
            case 1:
                // She comes with her words, not with those of the time before.
                await this.Until(static () => IsSeen);
                view.ShowUI(true);
                break;
            case 2: view.ShowUI(false); break;
            case 3 or 4: view.Show(command.CommandId == 3); break;
        }
    }

    private async Task ChangeHeroine(int id)
    {
        ReleaseHeroine();
        using (UIManager.Instance.Block(this))
        {
            await ScreenStep.Await(this, done => Live2DManager.Instance.LoadTexture(id, Costume, TextureSize, chara =>
            {
                heroine = chara;
                done();
            }).AddTo(this));
            heroineId = id;
            heroine!.SetLipSync(true, 1, 1);
            heroine.SetScale(Scale, isRevisionHeight: true, isResetPosition: false);
            heroine.PoseDefault(DirectionType.Center);
            view.Character.Texture = heroine.Texture;
            view.SetCharacter(MasterModelManager.Instance.GetHeroine(id)!);
            await ScreenStep.Await(this, done => sound.Load(id, done));
        }
    }

    protected override void Updated()
    {
        if (heroine.Exists())
            heroine.LipSyncRate = CriSoundManager.Instance.GetRms<TutorialSoundManager>();
    }

    // Pointers

    /// <summary>
    /// Points at an object until it is tapped. If it comes anew meanwhile, as lists do, the pointer goes along; if it never comes, it
    /// lets go.
    /// </summary>
    private async Task Point(TutorialCommandData command)
    {
        isSkip = false;
        // Her last words were about something else, and she would hide what the player is asked.
        if (!isTold)
            view.ShowUI(false);
        isTold = false;
        for (var isTapped = false; !isTapped;)
        {
            SceneObject target;
            using (UIManager.Instance.Block(this))
                target = await Find(command.ButtonName);
            var button = target.GetBelow<Button>()!;
            using var tap = button.Clicks.Take(1).Subscribe(_ => isTapped = true);
            view.SetHighlight(target, command.MotionId == 1, command.MotionId == 3);
            Look(view.IsRight ? -1 : 1);
            await this.Until(() => isTapped || !button.Exists() || !button.Object.ActiveInScene);
            view.UnHighlight();
        }
    }

    private async Task<SceneObject> Find(string name)
    {
        SceneObject? found = null;
        await ScreenStep.Await(this, done => this.Once(() => (found = Run.Scenes.FindObjects(name).FirstOrDefault(CanBeTapped)).Exists(), done));
        return found!;
    }

    /// <summary>Not what lies behind a popup, nor on the pages beside the one on the screen, which have the same names.</summary>
    private static bool CanBeTapped(SceneObject target)
    {
        var (button, middle) = (target.GetBelow<Button>(), target.Place.ToWorld(target.Place.Rectangle.Center));
        return button.Exists() && button.CanClick && PopupManager.Instance.IsOpenPopup == target.GetAbove<BasePopup>().Exists()
            && new Rectangle(0, 0, Run.Screen.Width, Run.Screen.Height).Contains(TutorialObjectHighlight.CanvasAround(target).Camera!.ToPixels(middle))
            && IsInSight(target.Parent, middle);
    }

    /// <summary>Whether nothing around it cuts this point off.</summary>
    private static bool IsInSight(SceneObject? around, Vector2 point)
    {
        for (; around.Exists(); around = around.Parent)
            if (around.Get<Crop>().Exists() && !around.Place.Rectangle.Contains(around.Place.FromWorld(point)))
                return false;
        return true;
    }

    // Going

    private void ReleaseHeroine()
    {
        if (heroine.Exists())
            heroine.Release();
        view.Character.Texture = null;
        (heroine, heroineId) = (null, 0);
    }

    protected override void Destroyed()
    {
        if (heroine.Exists())
            heroine.Release();
    }
}

/// <summary>The lines of who speaks.</summary>
public sealed class TutorialSoundManager : SceneSoundManagerBase
{
    private CueSheetCommand? voice;

    public void Load(int heroineId, Action onCompleted) => Load(voice = new CueSheetCommand(CueSheetType.PartVoice, heroineId), onCompleted);

    public void PlayVoice(int voiceId)
    {
        if (voice is not null)
            PlayVoice(voice, $"voice_part_{voiceId:D3}");
    }
}

/// <summary>Asks a new manager for a name.</summary>
public sealed class TutorialNameEditPopup : Menu.Profile.ProfileTextPopup
{
    public void Init(Action onCompleted)
    {
        Init(static () => "", UserModelManager.UserNameMax, Api.NetworkResultCode.ProfileNameNgCheck, TutorialModel.Instance.RequestTutorialEnd);
        AddReleasedEvent(_ => onCompleted());
    }
}
