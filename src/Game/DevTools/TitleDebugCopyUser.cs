namespace BRIO.Title;

partial class TitleDebug
{
    /// <summary>Makes this device that of a new player who has all that a prepared one has.</summary>
    private sealed class CopyUser
    {
        public SceneObject root = null!;
        public Label date = null!;
        public SceneObject buttonRoot = null!;
        public Button button = null!; // copied for each player
        public Button closeButton = null!;
        private bool isInitialized;

        public async Task Show(TitleDebug panel)
        {
            if (!isInitialized)
                await Init(panel);
            root.Active = true;
        }

        private async Task Init(TitleDebug panel)
        {
            await LoginManager.Instance.Login();
            var players = await new Api.DebugCopyUserList().Send();
            isInitialized = true;
            panel.OnTap(closeButton, () => root.Active = false);
            date.Text = $"更新日 {TimeManager.GetDateTimeFromUnixTime(players.timestamp):yyyy/MM/dd HH:mm}";
            foreach (var player in players.user_list)
            {
                var entry = button.Copy(buttonRoot);
                entry.Object.Active = true;
                entry.Object.GetBelow<Label>()!.Text = player.name;
                panel.OnTap(entry, () => Copy(player.copy_id));
            }
        }

        /// <summary>If it does not come to its end, the next start goes back to the account that the device had.</summary>
        private static async Task Copy(int id)
        {
            try
            {
                Api.NetworkSaveData.SetAside();
                Api.NetworkManager.Instance.Reset();
                LoginManager.Instance.Logout();
                await LoginManager.Instance.Initialize();
                await LoginManager.Instance.Login();
                await new Api.DebugCopyUser(id).Send();
                Api.NetworkSaveData.ForgetAside();
            }
            catch (Exception error)
            {
                PopupManager.Instance.ErrorCritical(error);
                return;
            }
            GameManager.Instance.Restart();
        }
    }
}
