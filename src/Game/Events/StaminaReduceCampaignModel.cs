/*
 * Describes a campaign that lowers the stamina cost of certain lessons or recordings until EndAt,
 * and works out the lowered cost. Create turns the server's list into models, the IsActive
 * overloads tell whether one applies to a type, a lesson or a recording, and GetStamina gives the
 * cost to charge. These checks ask the clock through IsEnd on each call, so a campaign stops
 * having effect without being updated.
 */
namespace BRIO.Menu.Event;

/// <summary>Makes a lesson or a recording cost less stamina for some time.</summary>
public sealed class StaminaReduceCampaignModel
{
    /// <summary>
    /// Leaves EndAt at 0, so the model counts as ended and GetStamina returns the full cost.
    /// </summary>
    public StaminaReduceCampaignModel() { }

    /// <summary>
    /// The rate arrives in thousandths: 500 becomes 0.5, and a cost of 5 then gives 2.5, which
    /// GetStamina rounds to 2.
    /// </summary>
    public StaminaReduceCampaignModel(Api.Common.StaminaReduceCampaignData data)
    {
        (EventId, Name, Description, Type) = (data.event_id, data.name, data.description, (CampaignContentsType)data.type);
        (ContentsId, StaminaRate, EndAt) = (data.contents_id, data.stamina_rate / 1000f, data.end_at);
    }

    [Stored] public int EventId { get; private set; }
    [Stored] public string Name { get; private set; } = "";
    [Stored] public string Description { get; private set; } = "";
    [Stored] public CampaignContentsType Type { get; private set; }
    [Stored] private int ContentsId { get; set; }

    /// <summary>The share of the cost that remains.</summary>
    [Stored] private float StaminaRate { get; set; }
    [Stored] public long EndAt { get; private set; }

    /// <summary>
    /// Reads the same stored id as RecordingId; IsLesson and IsRecording tell which kind it belongs
    /// to.
    /// </summary>
    public int LessonId => ContentsId;
    public int RecordingId => ContentsId;

    /// <summary>How much of the cost remains, for players to read.</summary>
    public int StaminaPercent => (int)(StaminaRate * 100);
    public bool IsLesson => Type is CampaignContentsType.NormalLesson or CampaignContentsType.WeekLesson or CampaignContentsType.EventLesson;
    public bool IsRecording => Type is CampaignContentsType.NormalRecording or CampaignContentsType.EventRecording;
    public bool IsEvent => Type is CampaignContentsType.EventLesson or CampaignContentsType.EventRecording;
    /// <summary>
    /// The second of EndAt itself is already outside the campaign.
    /// </summary>
    public bool IsEnd => TimeManager.Instance.GetCurrentTime() >= EndAt;

    /// <summary>
    /// A missing list gives an empty array, so callers can loop without a null check.
    /// </summary>
    public static StaminaReduceCampaignModel[] Create(Api.Common.StaminaReduceCampaignData[]? list) =>
        Array.ConvertAll(list ?? [], static data => new StaminaReduceCampaignModel(data));

    public bool IsActive(CampaignContentsType type) => !IsEnd && Type == type;
    public bool IsActive(LessonProductModel product) => !IsEnd && LessonId == product.LessonId;
    public bool IsActive(Recording.RecordingProductModel? product) => !IsEnd && RecordingId == product?.RecordingId;

    /// <summary>Rounds to the nearest, halves to the even one.</summary>
    public int GetStamina(int cost) => IsEnd ? cost : (int)MathF.Round(StaminaRate * cost);
}
