/*
 * Shows the card in two ready layouts, of which only the one chosen by the model's TempLayoutType
 * is active, and hides the tools during a preview. Clicks go out as observables to the presenter,
 * which calls back into the methods here. Position and zoom are not kept in fields but read from
 * the layout in use. A comment is written to both layouts, so that switching sides doesn't bring
 * back an old text. The preview is a copy that is destroyed when it ends.
 */
using System.Numerics;
using static BRIO.Menu.Profile.BusinessCardModel;

namespace BRIO.Menu.Profile;

/// <summary>The card on its table, and the tools around it.</summary>
public sealed class BusinessCardView : Component
{
    /// <summary>
    /// Passed along for the buttons except layoutButton, whose clicks are taken as they come.
    /// </summary>
    private const float ClickInterval = 0.5f;

    [Authored] private BusinessCardLayoutView rightLayout;
    [Authored] private BusinessCardLayoutView leftLayout;
    [Authored] private Button layoutButton;
    [Authored] private Image layoutButtonImage;
    [Authored] private Sprite layoutRightSprite;
    [Authored] private Sprite layoutLeftSprite;
    [Authored] private Button commentButton;
    [Authored] private Button revertButton;
    [Authored] private Button saveButton;
    [Authored] private Button imageSaveButton;

    /// <summary>Says that this device can't save pictures.</summary>
    [Authored] private SceneObject imageSaveDisableObject;
    [Authored] private Button tweetButton;
    [Authored] private Button disconnectButton;
    [Authored] private Button backButton;
    [Authored] private Button previewButton;
    [Authored] private Button previewEndButton;
    [Authored] private Button manualButton;
    [Authored] private SceneObject previewContent;
    [Authored] private SceneObject previewBackground;

    /// <summary>
    /// The copy on show during a preview, and null outside one. ChangePreview makes it and destroys
    /// it.
    /// </summary>
    private SceneObject? preview;

    private static BusinessCardModel Model => BusinessCardModel.Instance;

    public Observable<Unit> LayoutAsObservable => layoutButton.Clicks.AsUnitObservable();
    public Observable<Unit> CommentAsObservable => commentButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> RevertAsObservable => revertButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> SaveAsObservable => saveButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> ImageSaveAsObservable => imageSaveButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> TweetAsObservable => tweetButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> DisconnectAsObservable => disconnectButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> BackAsObservable => backButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> PreviewAsObservable => previewButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> PreviewEndAsObservable => previewEndButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> ManualAsObservable => manualButton.OnClickAsObservableWithTime(ClickInterval);

    public void SetView()
    {
        // Both are filled, though one is hidden right after, so that the other side is ready when
        // the player switches.
        rightLayout.Init();
        leftLayout.Init();
        ShowLayout();
        imageSaveDisableObject.Active = !ImageCaptureManager.CanSaveGallery;
        ShowTools(isPreview: false);
        // Watched rather than set once, so that logging out while the screen is open disables the
        // button.
        this.Watch(static () => TwitterManager.Instance.IsLogined, isLogined => disconnectButton.Interactable = isLogined);
    }

    /// <summary>Puts the picture on the other side, with the same part of it in view.</summary>
    public void ChangeLayout()
    {
        // Must be read before the type is switched, because both getters go by TempLayoutType and
        // would then answer for the other layout. With the picture at (0.3, 0.7) and zoom 1.2,
        // both layouts end up with these values.
        var (position, scale) = (new Vector2(GetScrollRect().HorizontalPosition, GetScrollRect().VerticalPosition), GetImage().Place.Zoom);
        Model.SetTempLayoutType(Model.TempLayoutType == BusinessCardLayoutType.Right ? BusinessCardLayoutType.Left : BusinessCardLayoutType.Right);
        rightLayout.SetView(position, scale);
        leftLayout.SetView(position, scale);
        ShowLayout();
    }

    public void SetComment(string text)
    {
        rightLayout.SetComment(text);
        leftLayout.SetComment(text);
    }

    public void RevertView()
    {
        rightLayout.RevertView();
        leftLayout.RevertView();
        ShowLayout();
    }

    private void ShowLayout()
    {
        // Anything but Left counts as right, as in GetValidCardLayoutView, so the layout shown and
        // the layout read are the same.
        var isLeft = Model.TempLayoutType == BusinessCardLayoutType.Left;
        (rightLayout.Object.Active, leftLayout.Object.Active) = (!isLeft, isLeft);
        layoutButtonImage.Sprite = isLeft ? layoutLeftSprite : layoutRightSprite;
    }

    public void ChangePreview(bool isPreview)
    {
        // An earlier copy goes first, so asking for a preview twice still leaves only one.
        if (preview.Exists())
            preview.Destroy();
        preview = null;
        if (isPreview)
        {
            // The copy is taken before the original is hidden below. RemoveScaler then stops
            // scaling and scrolling, so the preview can be looked at but not edited, and the
            // original keeps the position and zoom that will be saved.
            var copy = GetValidCardLayoutView().Copy(previewContent);
            copy.RemoveScaler();
            (copy.Place.Position, copy.Place.Scale) = (Vector3.Zero, Vector3.One);
            preview = copy.Object;
        }
        GetValidCardLayoutView().Object.Active = !isPreview;
        ShowTools(isPreview);
    }

    private void ShowTools(bool isPreview)
    {
        Button[] tools =
        [
            commentButton, layoutButton, revertButton, saveButton, imageSaveButton,
            tweetButton, disconnectButton, backButton, previewButton, manualButton,
        ];
        foreach (var button in tools)
            button.Object.Active = !isPreview;
        // The reverse of the tools: the button that ends the preview shows only while the others
        // are hidden.
        previewEndButton.Object.Active = previewBackground.Active = isPreview;
    }

    public void UpdateUI(bool isChange) => revertButton.Interactable = saveButton.Interactable = isChange;

    public ScrollView GetScrollRect() => GetValidCardLayoutView().CardScrollRect;
    public Image GetImage() => GetValidCardLayoutView().CardImage;
    /// <summary>
    /// Goes by the model and not by which object is active, so it still finds the layout during a
    /// preview, when that layout is hidden.
    /// </summary>
    public BusinessCardLayoutView GetValidCardLayoutView() => Model.TempLayoutType == BusinessCardLayoutType.Left ? leftLayout : rightLayout;
}
