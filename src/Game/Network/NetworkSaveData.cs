namespace Quill.Network;

/// <summary>The account of this installation.</summary>
[SavedAs("Quill.Network.NetworkSaveData")]
public sealed class NetworkSaveData : JsonSaveData<NetworkSaveData>
{
    private const int Aside = 1;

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
        TakeBack();
        var own = Load(0);
        if (IsExist(0) && !own.IsEntry)
            return;
        var (id, password) = recognize(own.userId, own.password);
        if ((id, password) == (own.userId, own.password))
            return;
        (own.userId, own.password) = (id, password);
        own.Save(0);
    }

    /// <summary>Keeps the account while another is tried. The next start takes it back, unless <see cref="ForgetAside"/> comes first.</summary>
    public static void SetAside()
    {
        if (!IsExist(Aside) && !Load(0).Save(Aside))
            throw new IOException("アカウントを保存できませんでした。");
    }

    public static void ForgetAside() => Delete(Aside);

    /// <summary>To be called before the connection starts.</summary>
    public static void TakeBack()
    {
        if (!IsExist(Aside))
            return;
        var old = Load(Aside);
        if (old.UUID.Length == 0 || old.Save(0))
            Delete(Aside);
    }
}
