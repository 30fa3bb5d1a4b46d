using Quill;

namespace BRIO;

/// <summary>Opens the session with the game server and logs this device's account in, once until the next restart.</summary>
public sealed class LoginManager : SingletonClass<LoginManager>
{
    private const string FirstPlayerName = "新任マネージャー";

    public bool IsLogin { get; set; }

    public Task Initialize()
    {
        Api.NetworkManager.CreateInstance();
        Api.NetworkManager.Instance.Initialize();
        return GateOpen();
    }

    /// <summary>Learns where the servers are. A device without an account gets one.</summary>
    public async Task GateOpen()
    {
        QuillDebug.Log("GateOpen");
        GameModel.SetServerData(await new Api.GateOpen().Send());
        if (!Api.NetworkManager.IsEntry)
            await Entry();
    }

    /// <summary>Makes an account. A device that the server refuses takes a new name, and the game starts again.</summary>
    public async Task Entry()
    {
        try
        {
            await new Api.UserEntry().Send();
        }
        catch (Api.NetworkException error) when (error.ResultCode == Api.NetworkResultCode.UserExist)
        {
            PopupManager.Instance.Error(error, static () =>
            {
                Api.NetworkManager.Instance.RefreshSaveData();
                GameManager.Instance.Restart();
            });
            throw new OperationCanceledException(error.Message, error);
        }
    }

    public async Task Login()
    {
        QuillDebug.Log("Login");
        if (IsLogin)
            return;
        var data = await new Api.UserLogin().Send();
        IsLogin = true;
        (GameModel.IsTutorialEnd, GameModel.PolicyVersion) = (data.is_tutorial_end, data.policy_version);
        UserModelManager.Instance.SetUserData(data.user_code, data.user_name, data.transfer_code);
        if (Api.NetworkManager.SaveData.UserId is { Length: > 0 } id)
            Run.Platform.Statistics.UserId = id;
    }

    /// <summary>Ends the tutorial at once, under a name that the player can change later.</summary>
    public async Task TutorialEnd()
    {
        if (GameModel.IsTutorialEnd)
            return;
        await new Api.TutorialEnd(FirstPlayerName).Send();
        GameModel.IsTutorialEnd = true;
    }

    public void Logout()
    {
        IsLogin = false;
        UserModelManager.Instance.Release();
        Api.NetworkManager.Instance.LogOut();
    }
}
