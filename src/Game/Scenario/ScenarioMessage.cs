namespace BRIO.Menu.Scenario;

/// <summary>The window with what is being said. It types a line letter by letter, unless the player wants lines at once.</summary>
public sealed class ScenarioMessage : Component
{
    private const string UserNameMark = "[USER_NAME]";

    /// <summary>An invisible letter behind "&lt;", so that the text after it is no tag.</summary>
    private const string Untagged = "<\u2060";

    /// <summary>Hides the letters to come, so that those which are there already keep their places.</summary>
    private const string Unseen = "<color=#00000000>";

    private static readonly Color MobColor = new(32 / 255f, 154 / 255f, 160 / 255f);
    private static readonly Color ManagerColor = new(180 / 255f, 180 / 255f, 180 / 255f);

    [Authored] private Label[] nameTextList = [];

    /// <summary>A plate for each name; a single speaker has the first.</summary>
    [Authored] private Image[] namePanelList = [];
    [Authored] private Label messageText;

    /// <summary>The sign for a line that waits for a tap.</summary>
    [Authored] private SceneObject talkIconObj;
    [Authored] private SceneObject autoIconObj;

    private ScenarioMenu menu = null!;

    /// <summary>Seconds for each letter.</summary>
    private float textSpeed = 1;
    private string message = "";
    private int progress;

    /// <summary>A tap completes the line.</summary>
    public bool CanTextSkip { get; private set; }

    /// <summary>A tap answers the line.</summary>
    public bool CanNextPhase { get; set; }

    public bool IsBulkText => textSpeed <= 0;

    public void Initialize(ScenarioMenu menu)
    {
        this.menu = menu;
        textSpeed = GameManager.Instance.SaveData.TextSpeed;
        this.Watch(() => menu.IsAutoMode, isAuto =>
        {
            autoIconObj.Active = isAuto;
            ShowSigns();
        });
    }

    private void ShowSigns()
    {
        if (progress >= message.Length)
            talkIconObj.Active = !menu.IsAutoMode;
    }

    /// <summary>The player may be called anything, and is called just that.</summary>
    public static string WithUserName(string message) => message.Replace(UserNameMark, UserModelManager.Instance.UserName.Replace("<", Untagged));

    // A new line

    /// <param name="name">Without one, nobody's name is shown.</param>
    /// <param name="message">The words of the line.</param>
    public void SetSpeaker(string name, string message) => Set(message, (name, Color.White, MobColor));

    public void SetManagerSpeaker(string name, string message) => Set(message, (name, Color.White, ManagerColor));

    public void SetHeroine(HeroineMasterModel master, string name, string message) => Set(message, (name, master.FontColor, master.ImageColor));

    public void SetHeroine(HeroineMasterModel[] masterList, string message) =>
        Set(message, Array.ConvertAll(masterList, static master => (master.FullName, master.FontColor, master.ImageColor)));

    /// <summary>Names the speakers, as far as there are plates.</summary>
    private void Set(string message, params (string Name, Color Font, Color Plate)[] speakers)
    {
        this.message = WithUserName(message);
        for (var i = 0; i < namePanelList.Length; i++)
        {
            var speaker = speakers.ElementAtOrDefault(i);
            ScenarioNamePlate.Show(nameTextList[i], namePanelList[i], speaker.Name, speaker.Font, speaker.Plate);
        }
        Refresh();
    }

    public void Refresh()
    {
        Object.Active = true;
        if (IsBulkText)
        {
            CompleteMessage();
            return;
        }
        (progress, messageText.Text, talkIconObj.Active) = (0, "", false);
        (CanTextSkip, CanNextPhase) = (true, false);
    }

    /// <summary>Types on to the end of the line.</summary>
    public void UpdateMessage(Action completedEvent)
    {
        progress++;
        if (progress < message.Length)
        {
            messageText.Text = message[..progress] + Unseen + message[progress..];
            this.After(textSpeed, () => UpdateMessage(completedEvent));
            return;
        }
        CompleteMessage();
        completedEvent();
    }

    public void CompleteMessage()
    {
        (messageText.Text, progress) = (message, message.Length);
        (CanTextSkip, CanNextPhase) = (false, true);
        ShowSigns();
    }
}
