using System.Globalization;
using Quill;

namespace BRIO;

/// <summary>
/// Finds out where the player is, once for each call, after the player has allowed it. Touches are blocked meanwhile. Who
/// asks while an earlier search is under way gets its answer.
/// </summary>
public sealed class LocationManager : SingletonClass<LocationManager>
{
    /// <summary>In metres.</summary>
    private const float AccuracyThreshold = 300;
    private const int InitializationMaxTryCount = 20;
    private const int GetLocationMaxTryCount = 5;

    /// <summary>From one look to the next.</summary>
    private const int GetLocationFrame = 3;

    private const string Title = "確認";
    private const string Explanation = "位置情報を取得するため BRIO! は位置情報に\nアクセスする必要があります。";
    private const string SettingsQuestion =
        "位置情報を取得するには、「設定」の「権限」から\n「位置情報」の権限を\nオンにする必要があります。\n「設定」を開きますか？";

    private Action<BrioLocationInfo>? onSucceeded;
    private Action<string>? onError;
    private IDisposable? search;
    private IDisposable? touches;
    private int tryCount;
    private int initTryCount;

    public sealed class BrioLocationInfo(LocationFix fix)
    {
        public float Longitude => fix.Longitude;
        public float Latitude => fix.Latitude;
        public float HorizontalAccuracy => fix.HorizontalAccuracy;
        public float VerticalAccuracy => fix.VerticalAccuracy;
        public string LongitudeString => Longitude.ToString("F5", CultureInfo.InvariantCulture);
        public string LatitudeString => Latitude.ToString("F5", CultureInfo.InvariantCulture);
    }

    public void GetLocation(Action<BrioLocationInfo>? onSucceeded, Action<string>? onError)
    {
        (this.onSucceeded, this.onError) = (onSucceeded, onError);
        CheckPermission(StartGettingLocation);
    }

    /// <summary>Does the action as soon as the game may know the location. If the player refuses, nothing happens.</summary>
    public void CheckPermission(Action onGranted)
    {
        const string permission = AndroidPermissionsManager.AccessFineLocationPermission;
        if (AndroidPermissionsManager.IsPermissionGranted(permission))
            onGranted();
        else
            PopupManager.Instance.OpenOK(Title, Explanation, () => AndroidPermissionsManager.RequestPermission(
                permission, new AndroidPermissionCallback(_ => onGranted(), null, _ => ShowSettingsConfirmPopup())));
    }

    public void ShowSettingsConfirmPopup() =>
        PopupManager.Instance.OpenYesNo(Title, SettingsQuestion, AndroidPermissionsManager.OpenSettings, null, false);

    public void StartGettingLocation()
    {
        if (search is not null)
            return;
        QuillDebug.Log("　位置情報取得開始");
        if (!Run.Platform.Location.IsEnabled)
        {
            onError?.Invoke("「現在地」もしくは「位置情報」の設定がオンになっていない可能性があります。");
            return;
        }
        Run.Platform.Location.Start();
        touches = UIManager.Instance.Block(UIManager.Instance);
        (tryCount, initTryCount) = (0, 0);
        search = Observable.IntervalFrame(GetLocationFrame).Subscribe(_ => Look());
    }

    private void Look()
    {
        var location = Run.Platform.Location;
        QuillDebug.Log($"　位置情報ステータス：{location.State}");
        switch (location.State)
        {
            case LocationState.Running:
                var fix = location.Here;
                QuillDebug.Log($"　位置情報　緯度：{fix.Latitude},経度：{fix.Longitude},水平精度：{fix.HorizontalAccuracy},垂直精度：{fix.VerticalAccuracy}");
                if (fix is { HorizontalAccuracy: <= AccuracyThreshold, VerticalAccuracy: <= AccuracyThreshold } || tryCount++ >= GetLocationMaxTryCount)
                {
                    Finish("　位置情報取得終了");
                    onSucceeded?.Invoke(new BrioLocationInfo(fix));
                }
                break;
            case LocationState.Failed:
                Finish("　位置情報取得失敗");
                onError?.Invoke("位置情報取得に失敗しました");
                break;
            // A service that has not even begun to start is given the same time.
            default:
                if (initTryCount++ > InitializationMaxTryCount)
                {
                    Finish("　位置情報初期化失敗");
                    onError?.Invoke("位置情報の初期化に失敗しました");
                }
                break;
        }
    }

    /// <summary>Comes before the answer, for whoever gets that may ask again at once.</summary>
    private void Finish(string line)
    {
        Run.Platform.Location.Stop();
        search?.Dispose();
        search = null;
        touches?.Dispose();
        QuillDebug.Log(line);
    }
}
