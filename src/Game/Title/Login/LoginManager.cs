using Quill;

namespace BRIO;

/// <summary>Opens the session with the game server and logs this device's account in, once until the next restart.</summary>
public sealed class LoginManager : SingletonClass<LoginManager>
{
    private const string FirstPlayerName = "新任マネージャー";

    public bool IsLogin { get; set; }

    public void Initialize(Action succeededEvent, Api.ErrorDelegate errorEvent)
    {
        Api.NetworkManager.CreateInstance();
        Api.NetworkManager.Instance.Initialize();
        GateOpen(succeededEvent, errorEvent);
    }

    /// <summary>Learns where the servers are. A device without an account gets one.</summary>
    public void GateOpen(Action succeededEvent, Api.ErrorDelegate errorEvent)
    {
        QuillDebug.Log("GateOpen");
        var gate = new Api.GateOpen();
        gate.Play(() =>
        {
            GameModel.SetServerData(gate.ResponseData);
            if (Api.NetworkManager.IsEntry)
                succeededEvent();
            else
                Entry(succeededEvent, errorEvent);
        }, errorEvent);
    }

    /// <summary>Makes an account. Where the device is refused, neither callback comes: it takes a new name, and the game starts again.</summary>
    public void Entry(Action succeededEvent, Api.ErrorDelegate errorEvent) => new Api.UserEntry().Play(() => succeededEvent(), error =>
    {
        if (error.ErrorId != (int)Api.NetworkResultCode.UserExist)
        {
            errorEvent(error);
            return;
        }
        PopupManager.Instance.Error(error, static () =>
        {
            Api.NetworkManager.Instance.RefreshSaveData();
            GameManager.Instance.Restart();
        });
    });

    public void Login(Action succeededEvent, Api.ErrorDelegate errorEvent)
    {
        QuillDebug.Log("Login");
        if (IsLogin)
        {
            succeededEvent();
            return;
        }
        var login = new Api.UserLogin();
        login.Play(() =>
        {
            var data = login.ResponseData;
            IsLogin = true;
            (GameModel.IsTutorialEnd, GameModel.PolicyVersion) = (data.is_tutorial_end, data.policy_version);
            UserModelManager.Instance.SetUserData(data.user_code, data.user_name, data.transfer_code);
            if (Api.NetworkManager.SaveData.UserId is { Length: > 0 } id)
                Run.Platform.Statistics.UserId = id;
            succeededEvent();
        }, errorEvent);
    }

    /// <summary>Ends the tutorial at once, under a name that the player can change later.</summary>
    public void TutorialEnd(Action succeededEvent, Api.ErrorDelegate errorEvent)
    {
        if (GameModel.IsTutorialEnd)
        {
            succeededEvent();
            return;
        }
        new Api.TutorialEnd(FirstPlayerName).Play(() =>
        {
            GameModel.IsTutorialEnd = true;
            succeededEvent();
        }, errorEvent);
    }

    /// <summary>Fetches everything about the player.</summary>
    public void GetPlayerInfo(Action succeededEvent, Api.ErrorDelegate errorEvent) =>
        UserModelManager.Instance.RequestPlayer(succeededEvent, errorEvent);

    public void Logout()
    {
        IsLogin = false;
        UserModelManager.Instance.Release();
        Api.NetworkManager.Instance.LogOut();
    }
}
