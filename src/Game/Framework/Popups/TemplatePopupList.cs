namespace BRIO;

/// <summary>The templates of the dialogs that every screen uses. They come with the program.</summary>
public sealed class TemplatePopupList : DataAsset
{
    public const string Path = "Framework/TemplatePopupList";

    [Authored] public OKPopup OkPopup { get; set; }

    /// <summary>Without a title.</summary>
    [Authored] public OKPopup OkPopupSS { get; set; }

    [Authored] public YesNoPopup YesNoPopup { get; set; }
    [Authored] public DownloadConfirmPopup DownloadConfirmPopup { get; set; }
}
