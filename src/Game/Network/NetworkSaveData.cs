namespace Quill.Network;

/// <summary>The account of this installation.</summary>
[SavedAs("Quill.Network.NetworkSaveData")]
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

    /// <summary>
    /// Lets the world that plays on this device say which account is its own, before the game starts: one of them may have lost its memory.
    /// Who has deleted their account is to get a new one.
    /// </summary>
    /// <param name="recognize">Gets what is known here, and answers with what holds.</param>
    public static void Reunite(Func<string, string, (string UserId, string Password)> recognize)
    {
        var own = Load(0);
        if (IsExist(0) && !own.IsEntry)
            return;
        var (id, password) = recognize(own.userId, own.password);
        if ((id, password) == (own.userId, own.password))
            return;
        (own.userId, own.password) = (id, password);
        own.Save(0);
    }
}
