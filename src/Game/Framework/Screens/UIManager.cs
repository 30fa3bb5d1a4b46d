using Quill;

namespace BRIO;

/// <summary>Answers whether it has dealt with the back key.</summary>
public delegate bool BackButtonEvent();

/// <summary>
/// Decides whether touches reach the screen, covers it with a blur, and knows what the back key does. Blocks are counted:
/// who raises one by hand lowers it; who takes it with <see cref="Block"/> can't forget to. A block that nobody works under any
/// more gives way to a player who taps all the same.
/// </summary>
public sealed partial class UIManager : SingletonComponent<UIManager>
{
    private BackButtonEvent? backButtonEvent;
    private int blockCount;
    private int applyCount;
    private int round;
    private Silence silence = new();

    [Authored] public ColorPresetList ColorPresetList { get; private set; } = new();

    /// <summary>The source of touches.</summary>
    public Pointers EventSystem => Run.Pointers;

    /// <summary>Whether the back key leads back through the screens.</summary>
    public bool IsBackButtonEnable { get; set; } = true;

    /// <summary>Keeps the header of the main scene away.</summary>
    public bool IsHideHeader { get; set; }

    public int BlockCount => blockCount;
    public bool IsForceApply => applyCount > 0;
    public bool IsTouchEnabled => Run.Pointers.Enabled;

    protected override void Created()
    {
        base.Created();
        SequenceManager.LoadingEvent += ForceBlock;
        Api.NetworkManager.LoadingEvent += ForceBlock;
    }

    protected override void Destroyed()
    {
        SequenceManager.LoadingEvent -= ForceBlock;
        Api.NetworkManager.LoadingEvent -= ForceBlock;
        base.Destroyed();
    }

    public void Initialize()
    {
        Run.Scenes.Keep(Object);
        CurrentBlur = CreateBlurController(isMain: true);
        prevBlur = CreateBlurController(isMain: false);
    }

    // Touches

    /// <summary>Keeps touches away until what it answers is disposed, at the latest when the owner is destroyed.</summary>
    public IDisposable Block(Component owner) => new Hold(this, ForceBlock).AddTo(owner);

    /// <summary>Lets touches through, whatever blocks them, until what it answers is disposed or the owner is destroyed.</summary>
    public IDisposable Apply(Component owner) => new Hold(this, ForceApply).AddTo(owner);

    /// <summary>Raises or lowers a block. While a finger is down, it is lowered as soon as that is lifted.</summary>
    public void ForceBlock(bool isBlock)
    {
        if (isBlock)
        {
            blockCount++;
            return;
        }
        var raisedIn = round;
        if (Run.Input.Pointer.IsDown)
            this.Once(static () => !Run.Input.Pointer.IsDown, Lower);
        else
            Lower();

        void Lower()
        {
            if (raisedIn == round)
                blockCount = Math.Max(0, blockCount - 1);
        }
    }

    public void ForceApply(bool isApply) => applyCount = Math.Max(0, applyCount + (isApply ? 1 : -1));

    /// <summary>Starts over: nothing is blocked or covered, the back key belongs to nobody, and nobody lowers what was raised before.</summary>
    public void Refresh()
    {
        round++;
        (blockCount, applyCount, IsBackButtonEnable, IsHideHeader, backButtonEvent) = (0, 0, true, false, null);
        ReleaseBlurStack();
        DisableCurrentBlurObject();
    }

    /// <summary>Asks a screen first what the back key does, for as long as the screen shows.</summary>
    /// <returns>The handler until now.</returns>
    public BackButtonEvent? SetBackButtonEvent(BackButtonEvent? handler)
    {
        var before = backButtonEvent;
        backButtonEvent = handler;
        return before;
    }

    protected override void LateUpdated()
    {
        DropForgottenBlocks();
        Run.Pointers.Enabled = !InputManager.IsMultiTap && (IsForceApply || blockCount == 0);
        if (BasicConfig.Instance is { IsDebugMode: true })
        {
            QuillDebug.LogKey("BlockCount", blockCount);
            if (CameraManager.IsValid)
                QuillDebug.LogKey("Blur Depth", CameraManager.Instance.BlurCamera.Depth);
        }
        // Nobody could answer what the back key opens meanwhile.
        if (Run.Input.WentDown(Key.Back) && !HasToWait)
            GoBack();
    }

    /// <summary>Whether the player can't do as they like now: touches rest, the tutorial leads, or something loads.</summary>
    private bool HasToWait => !IsTouchEnabled || GameModel.IsInTutorial || TutorialManager.IsPlaying
        || (LoadingManager.IsValid && LoadingManager.Instance.IsLoading);

    private void DropForgottenBlocks()
    {
        if (blockCount == 0)
        {
            silence = new Silence();
            return;
        }
        silence.Listen();
        if (!silence.IsTooLong || !Run.Input.Pointer.WentDown)
            return;
        Run.Log.Error($"Nobody lowers {blockCount} blocks of touches");
        round++;
        blockCount = 0;
    }

    private void GoBack()
    {
        if (PopupManager.IsValid && PopupManager.Instance.IsOpenPopup)
            PopupManager.Instance.CloseTop(null, fromBackButton: true);
        else if (!IsDealtWithByScreen() && IsBackButtonEnable && SequenceManager.IsValid)
            SequenceManager.Instance.Back();
    }

    private bool IsDealtWithByScreen() => backButtonEvent is { Target: not Component { IsActive: false } } && backButtonEvent();

    /// <summary>A raised counter that is lowered once, whoever comes first: its holder, the holder's end, or a fresh start.</summary>
    private sealed class Hold : Subscription
    {
        private readonly UIManager manager;
        private readonly Action<bool> change;
        private readonly int round;

        public Hold(UIManager manager, Action<bool> change)
        {
            (this.manager, this.change, round) = (manager, change, manager.round);
            change(true);
        }

        public override void Dispose()
        {
            if (Ended)
                return;
            Ended = true;
            if (manager.Exists() && round == manager.round)
                change(false);
        }
    }
}
