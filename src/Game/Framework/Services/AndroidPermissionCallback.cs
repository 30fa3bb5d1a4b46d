namespace BRIO;

/// <summary>Callbacks for each answer to a question for a permission; all get the name of the permission.</summary>
public sealed class AndroidPermissionCallback(
    Action<string>? onGrantedCallback, Action<string>? onDeniedCallback, Action<string>? onDeniedAndDontAskAgainCallback)
{
    internal void Answer(string permissionName, PermissionAnswer answer) => (answer switch
    {
        PermissionAnswer.Granted => onGrantedCallback,
        PermissionAnswer.Denied => onDeniedCallback,
        _ => onDeniedAndDontAskAgainCallback,
    })?.Invoke(permissionName);
}
