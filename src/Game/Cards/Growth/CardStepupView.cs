/*
 * Shows a step-up board: the view around it, the panels of one step, and the look and state of a
 * single panel. The presenter calls UpdateStep whenever the page or the board changes, and
 * CardStepupPanelContents.Init fills a page's icons from the step's models by position. Taps
 * travel back from the icon through OnSelectPanel as an index, and PlayUnlockAnime finds the icons
 * to animate by the models that Init stored, so Init has to come first.
 */
namespace BRIO.Menu.Card;

/// <summary>Buttons, the row of steps and the heroine around the panels of a board.</summary>
public sealed class CardStepupView : Component
{
    [Authored] private Button allReleaseButton;
    [Authored] private Button stepReleaseButton;
    [Authored] private SceneObject completeObject;
    [Authored] private CardStepupStepIcons stepIcons;
    [Authored] private Button leftButton;
    [Authored] private Button rightButton;
    [Authored] private TextureImage live2D;

    public TextureImage Live2D => live2D;
    public Observable<Unit> LeftAsObservable => leftButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> RightAsObservable => rightButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> AllReleaseAsObservable => allReleaseButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> StepReleaseAsObservable => stepReleaseButton.OnClickAsObservableWithTime(0.5f);

    /// <summary>Marks the step that was just done in the row, until the next update.</summary>
    public void MarkStep(CardStepupModel model) => stepIcons.SetAnime(model.Target.StepId, model.IsCompleted);

    public void UpdateStep(int page, CardStepupModel model)
    {
        var step = model.StepList[page];
        // A step that is merely browsed, or already finished, has isOpen false: its release
        // buttons may stay visible but cannot be pressed. isCompleted concerns the whole board and
        // hides them.
        var (isOpen, isCompleted) = (model.Target.IsCurrentStep(page) && !step.IsCompleted, model.IsCompleted);
        stepIcons.Init(model.Target, page);
        allReleaseButton.Object.Active = !isCompleted;
        allReleaseButton.Interactable = isOpen && model.HasUnlockablePanel(step);
        stepReleaseButton.Object.Active = !isCompleted && model.HasStepReleaseItem();
        stepReleaseButton.Interactable = isOpen;
        completeObject.Active = isCompleted;
        // With a MaxStep of 5 the pages run from 0 to 4, so the left arrow is missing on 0 and the
        // right one on 4.
        leftButton.Object.Active = page > 0;
        rightButton.Object.Active = page < model.Master.MaxStep - 1;
    }

    public void ShowLive2D(bool isShow) => live2D.Object.Active = isShow;
}

/// <summary>The panels of one step.</summary>
public sealed class CardStepupPanelContents : Component
{
    private readonly CompositeDisposable subscriptions = [];

    [Authored] private CardStepupPanelIcon[] panelList = [];
    private CardStepupPanelModel[] modelList = [];

    /// <summary>Told which panel was tapped.</summary>
    public Action<int>? OnSelectPanel { get; set; }

    public void Init(CardStepupModel model, CardStepupStepModel step, bool isCurrent)
    {
        // Init runs again on the same icons at each update. Without this, old subscriptions would
        // remain and one tap would be told several times. Clear, unlike Dispose, leaves the
        // collection usable.
        subscriptions.Clear();
        modelList = step.PanelList;
        for (var i = 0; i < panelList.Length; i++)
        {
            // A copy for the lambda. The loop variable is shared, so after the loop each tap would
            // otherwise report panelList.Length.
            var index = i;
            // The step needs at least as many models as there are icons here, or the index runs
            // out of range.
            panelList[i].Init(model, modelList[i], isCurrent);
            subscriptions.Add(panelList[i].ClickAsObservable.Subscribe(_ => OnSelectPanel?.Invoke(index)));
        }
    }

    /// <summary>Calls back with the first that has ended. All take equally long.</summary>
    public void PlayUnlockAnime(CardStepupPanelModel[] unlockPanelList, Action onCompleted)
    {
        // Shared by the End calls of all icons: if three panels are animated, the first to end
        // calls back and the other two find false. If no icon matches, End is called directly, so
        // the caller is not left waiting.
        var isFirst = true;
        foreach (var (icon, panel) in panelList.Zip(modelList))
            if (unlockPanelList.Contains(panel))
                icon.PlayAnime(panel, End);
        // The player has turned to another step meanwhile.
        if (!unlockPanelList.Intersect(modelList).Any())
            End();

        void End()
        {
            if (isFirst)
            {
                isFirst = false;
                onCompleted();
            }
        }
    }

    protected override void Destroyed() => subscriptions.Dispose();
}

/// <summary>The looks of panels, by what they give.</summary>
public sealed class CardStepupPanelLooks : DataAsset
{
    [Authored] private Look[] lookList = [];

    public sealed class Look
    {
        public StepPanelType Type { get; init; }
        public Sprite? Sprite { get; init; }
        public Color Color { get; init; } = Color.White;
    }

    /// <summary>
    /// The first entry of the type wins. A type without an entry gets a look with no sprite and in
    /// white, so callers need no null check.
    /// </summary>
    public Look Get(CardStepupPanelModel panel) => Array.Find(lookList, look => look.Type == panel.EffectMaster.PanelType) ?? new Look();
}

/// <summary>A panel on the board.</summary>
public sealed class CardStepupPanelIcon : Component
{
    [Authored] private Button button;
    [Authored] private Image icon;
    [Authored] private SceneObject gettableObject;
    [Authored] private SceneObject disableObject;
    [Authored] private CardStepupPanelLooks spriteList;
    [Authored] private Animator anime;
    [Authored] private Image[] renderers = [];

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(CardStepupModel model, CardStepupPanelModel panel, bool isCurrent)
    {
        icon.Sprite = spriteList.Get(panel).Sprite;
        disableObject.Active = !panel.IsUnlock;
        // Marks a panel that can be learnt now: still locked, on the card's current step, and with
        // its materials at hand.
        gettableObject.Active = !panel.IsUnlock && isCurrent && model.HasMaterialSingle(panel);
    }

    public void PlayAnime(CardStepupPanelModel panel, Action onCompleted)
    {
        if (CardEnhanceSceneSoundManager.Instance is var sound && sound.Exists())
            sound.PlaySe(CardEnhanceSe.chara_002);
        foreach (var renderer in renderers)
            renderer.Color = spriteList.Get(panel).Color;
        // The callback hangs on the end of the animation's stream, not on its values, and the
        // subscription is tied to this icon's lifetime.
        anime.PlayAsObservable("Unlock").Subscribe(static _ => { }, _ => onCompleted()).AddTo(this);
    }
}
