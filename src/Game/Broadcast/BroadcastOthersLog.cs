namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>Likes of other listeners, which come one by one, spread over each part.</summary>
public sealed class BroadcastOthersLogController : Component
{
    private const float MoveTime = 0.25f;

    [Authored] private SceneObject othersLogHolder;
    [Authored] private BroadcastOthersLogUI othersLog;
    [Authored] private float itemHeight = 40;
    [Authored] private float yPosMargin = 10;

    /// <summary>The height to which a line rises before it goes.</summary>
    [Authored] private float hideYPos = 200;

    private readonly List<BroadcastOthersLogUI> lines = [];
    private BroadcastScenarioModel model = null!;
    private Action<int> onOthersGoodPosted = null!;

    public void Initialize(BroadcastScenarioModel model, Action<int> onOthersGoodPosted) => (this.model, this.onOthersGoodPosted) = (model, onOthersGoodPosted);

    /// <summary>Shows the likes of others, each at a moment by chance. All parts have equally many.</summary>
    public void StartLogDisplay(float seconds)
    {
        var count = Math.Max(1, model.OthersPointLogModels.Length / Math.Max(1, model.PartCount));
        var logs = model.OthersPointLogModels.Skip(count * (model.CurrentPart - 1)).Take(count).ToArray();
        var moments = Array.ConvertAll(logs, _ => Run.Random.Range(Math.Min(1, seconds), Math.Max(1, seconds)));
        Array.Sort(moments);
        for (var i = 0; i < logs.Length; i++)
        {
            var log = logs[i];
            this.After(moments[i], () => AddLog(log));
        }
    }

    /// <summary>A new line pushes the others up.</summary>
    private void AddLog(BroadcastSaveData.OthersPointSaveData log)
    {
        // While the result is on its way, the screen is hidden.
        if (!Object.ActiveInScene)
            return;
        var line = othersLog.Copy(othersLogHolder);
        line.Initialize(log, -(itemHeight + yPosMargin));
        lines.Insert(0, line);
        onOthersGoodPosted(log.Point);
        for (var i = 0; i < lines.Count; i++)
            lines[i].MoveTo((itemHeight + yPosMargin) * i, MoveTime);
        while ((itemHeight + yPosMargin) * (lines.Count - 1) >= hideYPos)
        {
            lines[^1].Hide();
            lines.RemoveAt(lines.Count - 1);
        }
    }
}

/// <summary>A line of the log: the gift of somebody else.</summary>
public sealed class BroadcastOthersLogUI : Component
{
    /// <summary>The look of a line that tells of many likes.</summary>
    public sealed class EffectInfo
    {
        public BroadcastOthersLogEffectMasterModel.EffectType EffectType;
        public Color BgColor, PointTextColor;
    }

    [Authored] private Image bgImage;
    [Authored] private Label messageText;
    [Authored] private Color playerNameColor = Color.White;
    [Authored] private int smallFontSize = 11;
    [Authored] private Animator animator;
    [Authored] private EffectInfo[] effectInfos = [];
    private Tween? move;

    public void Initialize(BroadcastSaveData.OthersPointSaveData log, float height)
    {
        var effect = MasterModelManager.Instance.GetBroadcastOthersLogEffectType(log.Point);
        var look = Array.Find(effectInfos, info => info.EffectType == effect)!;
        bgImage.Color = look.BgColor;
        // A name is no markup.
        var name = log.PlayerName.Replace('<', '＜').Replace('\\', '＼');
        messageText.Text = Colored(name, playerNameColor) + Small("さんが") + " " + Colored($"{log.Point:#,0}Pt ", look.PointTextColor) + "いいね" + Small("しました");
        Place.Offset = Place.Offset with { Y = height };
    }

    private static string Colored(string text, Color color) => $"<color={color.ToHtml()}>{text}</color>";
    private string Small(string text) => $"<size={smallFontSize}>{text}</size>";

    public void MoveTo(float height, float seconds)
    {
        move?.Dispose();
        move = this.Tween(Place.Offset.Y, height, seconds, y => Place.Offset = Place.Offset with { Y = y });
    }

    public void Hide()
    {
        animator.Play("Hide");
        animator.DestroyWhenFinished("Hide");
    }
}
