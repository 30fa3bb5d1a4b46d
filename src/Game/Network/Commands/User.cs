namespace Quill.Network;

/// <summary>Makes an account, which comes with the answer's session data.</summary>
partial class UserEntry() : CommandBase("user/entry");

partial class UserLogin() : CommandBase("user/login")
{
    partial class RequestBody
    {
        public sealed class UserData : UserBase
        {
            public string uid = "", pwd = "";

            public override void SetRequired(Sender sender) => (uid, pwd) = (sender.UserId, sender.Password);
        }
    }

    partial class Answer
    {
        public bool is_tutorial_end;
        public int policy_version;
        public string user_code, user_name;
        public string transfer_code; // takes the account to another device, with a password
    }
}

/// <summary>Whether a password for the transfer is set.</summary>
partial class UserTransferInfo() : CommandBase("user/transfer_info")
{
    partial class Answer { public bool is_publish; }
}

partial class UserTransferRegister(string transfer_pwd) : CommandBase("user/transfer_register")
{
    partial class Answer { public Common.AppNotificationData app_notification; }
}

/// <summary>Shows whose account it is, before this device takes it over.</summary>
partial class UserTransferConfirm(string transfer_code, string transfer_pwd) : CommandBase("user/transfer_confirm")
{
    partial class Answer
    {
        public bool is_succeeded;
        public int rest_challenge_count;
        public PlayerData player;

        partial class PlayerData
        {
            public string name;
            public int rank, charge_gem, free_gem;
        }
    }
}

/// <summary>Takes the account over. It comes with the answer's session data.</summary>
partial class UserTransferPlay(string transfer_code, string transfer_pwd) : CommandBase("user/transfer_play");
