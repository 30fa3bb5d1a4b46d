namespace BRIO;

/// <summary>Permissions that the player gives the game. Each answer comes to the callback that stands for it.</summary>
public static class AndroidPermissionsManager
{
    public const string AccessFineLocationPermission = "android.permission.ACCESS_FINE_LOCATION";
    public const string AccessCoarseLocationPermission = "android.permission.ACCESS_COARSE_LOCATION";
    public const string WriteExternalStoragePermission = "android.permission.WRITE_EXTERNAL_STORAGE";

    public static bool IsPermissionGranted(string permissionName) => Run.Platform.IsPermitted(permissionName);

    public static void RequestPermission(string permissionName, AndroidPermissionCallback callback) =>
        RequestPermission([permissionName], callback);

    public static void RequestPermission(string[] permissionNames, AndroidPermissionCallback callback)
    {
        foreach (var name in permissionNames)
            callback.Answer(name, Run.Platform.Permission(name));
    }

    /// <summary>A desktop has no page for what the game may do.</summary>
    public static void OpenSettings() => Run.Log.Info("Open the settings of this application");
}
