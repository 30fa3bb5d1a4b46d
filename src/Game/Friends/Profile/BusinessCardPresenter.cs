/*
 * Ties the card's buttons to editing, saving and sharing. Init subscribes to BusinessCardView and
 * then fills it, so BusinessCardModel must be loaded first. An edited comment or layout waits in
 * the model's Temp values, while position and zoom live in the layout itself until they are saved.
 * Going back outside the preview, saving a picture and posting first compare all of these with the
 * saved card.
 */
using System.Numerics;

namespace BRIO.Menu.Profile;

/// <summary>Changes the card, saves it, makes a picture of it, and keeps the player from losing what they have not saved.</summary>
public sealed class BusinessCardPresenter : PresenterBase
{
    private const string FileName = "BRIO_{0}.png";

    /// <summary>The size of the picture that is saved, in pixels.</summary>
    private static readonly Vector2 PictureSize = new(1242, 750);

    [Authored] private BusinessCardView view;
    [Authored] private BusinessCardCommentUpdatePopup commentPopup;
    [Authored] private ScreenShotController screenShot;

    /// <summary>Goes with posts, beside the game's own.</summary>
    [Authored] private string hashtag = "";

    private static BusinessCardModel Model => BusinessCardModel.Instance;

    public void Init()
    {
        view.LayoutAsObservable.Subscribe(_ => view.ChangeLayout()).AddTo(this);
        view.CommentAsObservable.Subscribe(_ => PopupManager.Instance.Open(commentPopup).Init(() => view.SetComment(Model.TempComment))).AddTo(this);
        view.RevertAsObservable.Subscribe(_ => Ask("編集した内容を破棄し、前回保存したときの状態に戻りますがよろしいですか？", () =>
        {
            // The model goes first, because RevertView reads the side and the comment from the
            // Temp values.
            Model.SetTempData();
            view.RevertView();
        })).AddTo(this);
        view.SaveAsObservable.Subscribe(_ => SaveBusinessCard(null)).AddTo(this);
        view.ImageSaveAsObservable.Subscribe(_ =>
        {
            // Checked before SaveFirst, so that a player whose device can't save pictures isn't
            // asked to save the card for one.
            if (ImageCaptureManager.CanSaveGallery)
                SaveFirst("編集内容を保存して\n画像を保存しますか？", SaveImage);
            else
                PopupManager.Instance.OpenOK("画像保存", "お使いのデバイスでは画像保存できません", null);
        }).AddTo(this);
        view.TweetAsObservable.Subscribe(_ => SaveFirst("編集内容を保存して\nTwitterへ投稿しますか？", Tweet)).AddTo(this);
        view.DisconnectAsObservable.Subscribe(static _ => Ask("Twitter連携を解除しますか？", static () =>
        {
            TwitterManager.Instance.Logout();
            PopupManager.Instance.OpenOKSS("Twitter連携を解除しました", null);
        })).AddTo(this);
        view.BackAsObservable.Subscribe(_ => OnBack()).AddTo(this);
        view.PreviewAsObservable.Subscribe(_ => SetPreview(true)).AddTo(this);
        view.PreviewEndAsObservable.Subscribe(_ => SetPreview(false)).AddTo(this);
        view.ManualAsObservable.Subscribe(static _ =>
            ManualPopup.Show(ManualModel.GetSceneManual(SequenceManager.Instance.CurrentSceneType), true, null)).AddTo(this);
        UIManager.Instance.SetBackButtonEvent(OnBack);
        view.SetView();
        screenShot.Init(PictureSize, false);
    }

    /// <summary>Shows whether the card has changed, except while touches are kept away, as they are until it has its place.</summary>
    protected override void Updated()
    {
        if (UIManager.Instance.IsTouchEnabled)
            view.UpdateUI(IsChanged);
    }

    /// <summary>
    /// Read from the layout in use, since dragging moves only that one and the other may hold an
    /// older position.
    /// </summary>
    private Vector2 Position => new(view.GetScrollRect().HorizontalPosition, view.GetScrollRect().VerticalPosition);
    private float Scale => view.GetImage().Place.Zoom;
    /// <summary>
    /// Reading this also writes: ChangeCheck keeps its result in the model, and once true it stays
    /// so until a load, save or revert. Moves under 50 ten-thousandths don't count, so going from
    /// 0.5 to 0.504 (40) is ignored and going to 0.506 (60) is a change.
    /// </summary>
    private bool IsChanged => Model.ChangeCheck(Position.X, Position.Y, Scale);

    private static void Ask(string question, Action yes) => PopupManager.Instance.OpenYesNo("確認", question, yes, null, true);

    private void SetPreview(bool isPreview)
    {
        Model.SetPreview(isPreview);
        view.ChangePreview(isPreview);
    }

    /// <summary>
    /// Serves both the back button on the card and the one that UIManager handles. A preview is
    /// only closed, without leaving the screen.
    /// </summary>
    public bool OnBack()
    {
        if (Model.IsPreview)
            SetPreview(false);
        else if (IsChanged)
            Ask("編集した内容を保存していません、このまま画面遷移してよろしいですか？", static () => SequenceManager.Instance.Back());
        else
            SequenceManager.Instance.Back();
        return true;
    }

    /// <param name="completeEvent">Follows once the player has read that it is saved.</param>
    public void SaveBusinessCard(Action? completeEvent) => this.Perform(async () =>
    {
        // If sending fails, the exception skips the notice and completeEvent, and the model keeps
        // its old values, so the card still counts as changed.
        await Model.Save(Position, Scale);
        PopupManager.Instance.OpenOKSS("内容を保存しました", completeEvent);
    });

    private void SaveFirst(string question, Action action)
    {
        // The action waits for a yes and a successful save, so that what is shared matches what is
        // stored. An unchanged card goes straight to it.
        if (IsChanged)
            Ask(question, () => SaveBusinessCard(action));
        else
            action();
    }

    public void SaveImage() => screenShot.SaveImage(FileName, screenShot.Release, () => screenShot.Instantiate(view.GetValidCardLayoutView().Object));

    /// <summary>A picture of the card, which lasts as long as this screen.</summary>
    public Texture GetCardTexture()
    {
        // What is set up here is needed for the shot, so Release has to come after DoScreenShot.
        screenShot.Instantiate(view.GetValidCardLayoutView().Object);
        var picture = screenShot.DoScreenShot();
        screenShot.Release();
        Own(picture);
        return picture;
    }

    public void Tweet() => TwitterManager.Instance.TweetWithPostPopup(
        $"[BRIO!]\n名刺を作成しました！\nあなたもこだまボイスでマネージャーになりませんか？\n#ブリオ {hashtag}", GetCardTexture(), static () =>
        {
            // Only a finished post is reported to SnsModel; a failed one shows its error instead.
            PopupManager.Instance.OpenOKSS("投稿しました", null);
            SnsModel.Instance.RequestTwitterPost((int)SnsModel.PostType.BusinessCard);
        }, static error => PopupManager.Instance.OpenOK("エラー", error, null));
}
