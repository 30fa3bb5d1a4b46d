namespace BRIO;

/// <summary>Takes pictures of what a camera sees, and saves them where the player looks for pictures.</summary>
public static class ImageCaptureManager
{
    public static bool CanSaveGallery => true;

    /// <summary>An opaque picture that belongs to the caller. The camera may be switched off.</summary>
    public static Texture CaptureTexture2D(Camera camera, int width, int height) => camera.Take(width, height, fine: true);

    /// <summary>Saves it as PNG, in place of an older one of this name, and answers with its path or with what to tell the player.</summary>
    public static void SaveImageToGallery(string fileName, Texture texture, Action<string> completedEvent, Action<string> errorEvent) =>
        Run.Platform.SavePicture(fileName, texture.ToPng(), completedEvent, error =>
        {
            Run.Log.Error($"Image Save Error : {error.Message}");
            errorEvent(error is IOException ? "空き容量が不足しているため\n画像の保存に失敗しました。" : "画像の保存に失敗しました。");
        });

    /// <summary>Goes on once pictures may be saved; asks the player for it where needed.</summary>
    public static void CheckWriteFilePermission(Action grantedEvent)
    {
        const string permission = AndroidPermissionsManager.WriteExternalStoragePermission;
        if (AndroidPermissionsManager.IsPermissionGranted(permission))
            grantedEvent();
        else
            PopupManager.Instance.OpenOK("確認", "写真を保存するため BRIO! はストレージに\nアクセスする必要があります。", () =>
                AndroidPermissionsManager.RequestPermission(permission, new AndroidPermissionCallback(_ => grantedEvent(), null, static _ =>
                    PopupManager.Instance.OpenYesNo("確認", "画像を保存するには、「設定」の「権限」から\n「ストレージ」の権限を\nオンにする必要があります。\n「設定」を開きますか？",
                        AndroidPermissionsManager.OpenSettings, null, false))));
    }
}
