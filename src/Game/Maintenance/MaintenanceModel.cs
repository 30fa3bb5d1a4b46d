namespace BRIO.Maintenance;

public enum MaintenanceType { Normal, Release }

/// <summary>Why the server is closed, in its own words.</summary>
public sealed class MaintenanceModel : SingletonClass<MaintenanceModel>
{
    public MaintenanceType Type { get; set; }
    public string Message { get; set; } = "";

    public void SetMessage(MaintenanceType type, string message) => (Type, Message) = (type, message);
}
