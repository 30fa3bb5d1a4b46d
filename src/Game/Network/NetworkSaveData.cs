namespace Quill.Network;

/// <summary>The account of this installation.</summary>
public sealed class NetworkSaveData : JsonSaveData<NetworkSaveData>
{
    [Stored] private string uuid = "";
    [Stored] private string userId = "";
    [Stored] private string password = "";

    /// <summary>Names the installation, account or not.</summary>
    public string UUID { get => uuid; set => uuid = value; }

    public string UserId { get => userId; set => userId = value; }
    public string Password { get => password; set => password = value; }

    /// <summary>Whether there is an account.</summary>
    public bool IsEntry => userId.Length > 0 && password.Length > 0;
}
