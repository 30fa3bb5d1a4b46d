/*
 * Runs the board page of a card: a swipeable page per step, the popups that learn panels, and the
 * heroine's Live2D figure. Board reads Enhance.Stepup anew at each use, while page holds the step
 * in view, which may differ from the step the card is on. Confirming in a popup leads through Play
 * to the server request and then to PlayAnime. That redraws the page in place or, once Board
 * reports a step-up or completion, plays the larger animation and moves to the card's new step.
 */
using System.Numerics;

namespace BRIO.Menu.Card;

/// <summary>The page with the card's board, a step on each of its own pages, and the heroine beside it.</summary>
public sealed class CardStepupPresenter : CardEnhancePagePresenterBase
{
    private const float Size = 1.4f, FadeTime = 0.3f, SmileTime = 2;

    private static readonly Vector2 TextureSize = new(750, 750);

    [Authored] private CardStepupView view;
    [Authored] private CardStepupPanelContents panelContents;
    [Authored] private PageSwipeController swipe;
    [Authored] private CardStepupPanelPopup panelPopup;
    [Authored] private CardStepupPanelDetailPopup panelDetailPopup;
    [Authored] private CardStepupAllPanelPopup allPanelPopup;
    [Authored] private CardStepupAnime anime;
    /// <summary>
    /// Holds the load under way. Setting a new one disposes the earlier, so that a late figure of
    /// the previous card cannot replace the present one.
    /// </summary>
    private readonly SerialDisposable coming = new();
    private readonly SerialDisposable smiling = new();
    /// <summary>
    /// Zero-based index into Board.StepList. It is assigned within the arguments of swipe.Init, so
    /// that both start on the same step.
    /// </summary>
    private int page;
    private Live2DCharaController? live2D;
    private CardModel? live2DCard;

    private static CardStepupModel Board => Enhance.Stepup!;

    protected override void OnInitialize(Action onCompleted)
    {
        coming.AddTo(this);
        smiling.AddTo(this);
        swipe.Init(panelContents, page = Board.Target.CapedStep, CardModel.MaxStep, (contents, index, _) =>
        {
            contents.OnSelectPanel = OnSelectPanel;
            contents.Init(Board, Board.StepList[index], Board.Target.IsCurrentStep(index));
        }, Turn, isInstantiateMain: false);
        view.LeftAsObservable.Subscribe(_ => Turn(page - 1)).AddTo(this);
        view.RightAsObservable.Subscribe(_ => Turn(page + 1)).AddTo(this);
        this.Watch(static () => Enhance.Stepup, board =>
        {
            swipe.UpdatePage(page = board!.Target.CapedStep);
            view.UpdateStep(page, board);
        });
        view.AllReleaseAsObservable.Subscribe(_ => OpenAll(Board.GetUnlockablePanelList(Board.CurrentStep), isSubstitute: false)).AddTo(this);
        view.StepReleaseAsObservable.Subscribe(_ => OpenAll(Board.CurrentStep.LockedPanelList, isSubstitute: true)).AddTo(this);
        onCompleted();
    }

    private void Turn(int next)
    {
        if (swipe.IsChanging)
            return;
        // Clamped to 0 to MaxStep - 1: a left turn from page 0 asks for -1 and stays at 0.
        page = Math.Clamp(next, 0, CardModel.MaxStep - 1);
        swipe.DoMove(page);
        view.UpdateStep(page, Board);
    }

    protected override void Updated()
    {
        if (live2D.Exists())
            live2D.LipSyncRate = Sound.CriSoundManager.Instance.GetRms<CardEnhanceSceneSoundManager>();
    }

    public override void OnChangeTab()
    {
        base.OnChangeTab();
        swipe.UpdatePage();
        LoadSkeletonAnimation(Board.Target);
    }

    public override void OnItemUpdated()
    {
        // Comes before the redraw, because the panels and buttons ask Board what the player's
        // materials allow.
        Board.UpdateMaterialList();
        swipe.UpdatePage();
        view.UpdateStep(page, Board);
    }

    public void LoadSkeletonAnimation(CardModel card)
    {
        if (card == live2DCard)
            return;
        // Noted before the load has ended, so that a second call for the same card meanwhile
        // starts no second load.
        live2DCard = card;
        Release();
        view.Live2D.Alpha = 0;
        coming.Disposable = Live2DManager.Instance.LoadTexture(card.HeroineMaster.Id, card.CostumeId, TextureSize, chara =>
        {
            live2D = chara;
            chara.SetLipSync(true, 1, 1);
            chara.SetScale(Size, isRevisionHeight: true, isResetPosition: false);
            view.Live2D.Texture = chara.Texture;
            view.Live2D.FadeTo(1, FadeTime).AddTo(this);
            chara.PlayMotion(DirectionType.Center, MotionSetType.Normal, 0);
        });
    }

    private void Release()
    {
        if (live2D.Exists())
            live2D.Release();
        // With null here, Updated and PlayMotion do nothing until the next figure has arrived.
        live2D = null;
    }

    protected override void Destroyed() => Release();

    // Learning

    public void OnSelectPanel(int index)
    {
        var panel = Board.StepList[page].PanelList[index];
        if (panel.IsUnlock)
        {
            PopupManager.Instance.Open(panelDetailPopup).Init(Board, panel);
            return;
        }
        var popup = PopupManager.Instance.Open(panelPopup);
        // StepId is compared with the one-based number of the page: with StepId 2, page 1 gives 2
        // < 2 and is open, while page 2 gives 2 < 3 and is locked.
        popup.Init(Board, panel, isLockStep: Board.Target.StepId < page + 1, () => Play([panel], isSubstitute: false, () => popup.Close()));
    }

    private void OpenAll(CardStepupPanelModel[] panels, bool isSubstitute)
    {
        var popup = PopupManager.Instance.Open(allPanelPopup);
        popup.Init(Board, Board.CurrentStep, panels, isSubstitute, () => Play(panels, isSubstitute, () => popup.Close()));
    }

    public void Play(CardStepupPanelModel[] panelList, bool isSubstitute, Action onCompleted) => Grow(async () =>
    {
        await Board.RequestStepPanel(panelList, isSubstitute);
        // Taken only after the request has succeeded, so a failed one leaves no block behind. The
        // callback of PlayAnime lifts it, while onCompleted closes the popup without waiting for a
        // long animation.
        var block = UIManager.Instance.Block(this);
        PlayAnime(panelList, () =>
        {
            block.Dispose();
            AppNotificationModel.Present();
        });
        onCompleted();
    });

    public void PlayAnime(CardStepupPanelModel[] panelList, Action onCompleted)
    {
        // The panels that are learnt lie on the present step, which the player may have left.
        var main = swipe.GetMainPage<CardStepupPanelContents>()!;
        if (!Board.IsStepup && !Board.IsCompleted)
        {
            onUpdateCardStatus();
            main.PlayUnlockAnime(panelList, static () => { });
            PlayMotion(MotionSetType.Smile1);
            // Learning again within SmileTime replaces this timer, so the new smile lasts its full
            // time.
            smiling.Disposable = this.After(SmileTime, () => PlayMotion(MotionSetType.Normal));
            swipe.UpdatePage();
            view.UpdateStep(page, Board);
            onCompleted();
            return;
        }
        swipe.UpdatePage(page);
        main.PlayUnlockAnime(panelList, () =>
        {
            view.ShowLive2D(false);
            view.MarkStep(Board);
            // The new status and step are shown only by the first callback, so the finished step
            // stays in view until the animation asks for the change.
            anime.Play(Board.IsCompleted, Board, live2D, () =>
            {
                onUpdateCardStatus();
                swipe.UpdatePage(page = Board.Target.CapedStep);
                view.UpdateStep(page, Board);
            }, () => view.ShowLive2D(true), () =>
            {
                view.ShowLive2D(true);
                PlayMotion(MotionSetType.Normal);
                onCompleted();
            });
        });
    }

    private void PlayMotion(MotionSetType motion)
    {
        if (live2D.Exists())
            live2D.PlayMotion(DirectionType.Center, motion, 0);
    }
}
