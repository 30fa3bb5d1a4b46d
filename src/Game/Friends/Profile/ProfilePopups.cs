using Quill.Network;

namespace BRIO.Menu.Profile;

/// <summary>Lets the player write something that others will read.</summary>
public abstract class ProfileTextPopup : BasePopup
{
    [Authored] private TextInput input;
    [Authored] private Button okButton;

    /// <param name="present">The present text.</param>
    /// <param name="max">The most UTF-16 units.</param>
    /// <param name="refusal">How the server answers to a text that it does not like.</param>
    /// <param name="request">Sends the text.</param>
    private protected void Init(Func<string> present, int max, NetworkResultCode refusal, Func<string, Task> request)
    {
        (input.Text, input.Limit) = (present(), max);
        input.Ends.Subscribe(_ => Clean()).AddTo(this);
        this.Watch(() => input.Text, text => okButton.Interactable = UserModelManager.CheckNgCharAndName(text, max).Length > 0);
        this.OnTap(okButton, async () =>
        {
            if (Clean() is not { Length: > 0 } text)
                return;
            try
            {
                await request(text);
            }
            catch (NetworkException error) when (error.ResultCode == refusal)
            {
                input.Text = present();
                throw;
            }
            Close();
        });

        string Clean() => input.Text = UserModelManager.CheckNgCharAndName(input.Text, max);
    }
}

public sealed class ProfilePlyaerRenamePopup : ProfileTextPopup
{
    public void Init(ProfileSceneModel model) => Init(static () => UserModelManager.Instance.UserName,
        UserModelManager.UserNameMax, NetworkResultCode.ProfileNameNgCheck, ProfileSceneModel.RequestRename);
}

public sealed class ProfileMessageUpdatePopup : ProfileTextPopup
{
    public void Init(ProfileSceneModel model) =>
        Init(() => model.Greeting, UserModelManager.UserMessageMax, NetworkResultCode.ProfileIntroductionNgCheck, model.RequestGreetingUpdate);
}

/// <summary>Says that the player's ID can be pasted now.</summary>
public sealed class ProfilePlayerIdCopyPopup : BasePopup
{
    [Authored] private Button closeButton;

    public void Init() => this.OnTap(closeButton, () => Close());
}
