/*
 * Turns the campaigns of an answer into models and tells which of them count for a kind of content
 * or a product. SetData replaces everything, the other setters a single list. GetContentsType maps
 * a product to its kind, and CheckActive asks the Get methods, which search the lists for the
 * first match. Ended campaigns stay in the lists, so an answer can change with time alone, without
 * new data.
 */
using BRIO.Menu.Recording;

namespace BRIO.Menu.Event;

/// <summary>The lessons, recordings and trainings that a campaign makes easier.</summary>
public enum CampaignContentsType { Invalid, NormalLesson, WeekLesson, EventLesson, NormalRecording, EventRecording, GradefesRecording, Training, Skill }

/// <summary>The campaigns that came with an answer, in the server's order. Each ends by itself.</summary>
public sealed class CampaignModel
{
    /// <summary>
    /// Starts with empty lists, so CheckActive is false until campaigns are set.
    /// </summary>
    public CampaignModel() { }

    public CampaignModel(Api.Common.CampaignData? data) => SetData(data);

    public DropCampaignModel[] DropList { get; private set; } = [];
    public StaminaReduceCampaignModel[] StaminaReduceList { get; private set; } = [];
    public WeekLessonOpenCampaignModel[] WeekLessonOpenList { get; private set; } = [];
    public ExpCampaignModel[] ExpCampaignList { get; private set; } = [];
    public TrainingCampaignModel? TrainingCampaign { get; private set; }
    public SkillCampaignModel? SkillCampaign { get; private set; }

    /// <summary>Some missions belong to a campaign.</summary>
    public bool HasMission { get; private set; }

    /// <summary>Takes over the campaigns. Nothing stands for none.</summary>
    public void SetData(Api.Common.CampaignData? data)
    {
        // Each Create accepts null and gives an empty array or nothing, so a null answer clears
        // whatever was held before.
        DropList = DropCampaignModel.Create(data?.drop_campaign_list);
        StaminaReduceList = StaminaReduceCampaignModel.Create(data?.stamina_reduce_campaign_list);
        WeekLessonOpenList = WeekLessonOpenCampaignModel.Create(data?.week_lesson_open_campaign_list);
        ExpCampaignList = ExpCampaignModel.Create(data?.exp_campaign_list);
        TrainingCampaign = TrainingCampaignModel.Create(data?.training_campaign);
        SkillCampaign = SkillCampaignModel.Create(data?.skill_campaign);
        HasMission = data is { has_campaign_mission: true };
    }

    /// <summary>
    /// Replaces the list and doesn't add to it; a call without arguments empties it. An array that
    /// is passed in is kept itself, not copied.
    /// </summary>
    public void SetDrop(params DropCampaignModel[] list) => DropList = list;
    public void SetStaminaReduce(params StaminaReduceCampaignModel[] list) => StaminaReduceList = list;
    public void SetWeekLessonOpen(params WeekLessonOpenCampaignModel[] list) => WeekLessonOpenList = list;
    public void SetExpCampaign(params ExpCampaignModel[] list) => ExpCampaignList = list;

    // Whether any is running

    public bool CheckActive(CampaignContentsType type) => GetDrop(type) is not null || GetStaminaReduce(type) is not null || HasMore(type) || type switch
    {
        CampaignContentsType.Training => TrainingCampaign is { IsEnd: false },
        CampaignContentsType.Skill => SkillCampaign is { IsEnd: false },
        _ => false,
    };

    /// <summary>
    /// Stamina is asked by product and not by kind, so the result can depend on the single lesson.
    /// </summary>
    public bool CheckActive(LessonProductModel product)
    {
        var type = GetContentsType(product);
        return GetDrop(type) is not null || GetStaminaReduce(product) is not null || HasMore(type);
    }

    /// <summary>
    /// For recordings only drops and stamina count; open weekdays and experience aren't asked.
    /// </summary>
    public bool CheckActive(RecordingProductModel product) => GetDrop(GetContentsType(product)) is not null || GetStaminaReduce(product) is not null;

    /// <summary>
    /// IsActive uses the virtual IsEnd, which matters for experience: an EndAt of 0 would count as
    /// long past by the base rule, but ExpCampaignModel overrides it to run for ever.
    /// </summary>
    private bool HasMore(CampaignContentsType type) =>
        Array.Exists(WeekLessonOpenList, open => open.IsActive(type)) || Array.Exists(ExpCampaignList, exp => exp.IsActive(type));

    /// <summary>
    /// Invalid isn't refused later on. It is compared like any other kind, and so matches only
    /// campaigns whose type is 0.
    /// </summary>
    public static CampaignContentsType GetContentsType(LessonProductModel product) => product.LessonType switch
    {
        LessonType.Main => CampaignContentsType.NormalLesson,
        LessonType.Week => CampaignContentsType.WeekLesson,
        LessonType.Event => CampaignContentsType.EventLesson,
        _ => CampaignContentsType.Invalid,
    };

    public static CampaignContentsType GetContentsType(RecordingProductModel product) => product.RecordingType switch
    {
        RecordingType.Normal => CampaignContentsType.NormalRecording,
        RecordingType.Event => CampaignContentsType.EventRecording,
        RecordingType.GradeFes => CampaignContentsType.GradefesRecording,
        _ => CampaignContentsType.Invalid,
    };

    // The first that counts: they don't add up

    public DropCampaignModel? GetDrop(CampaignContentsType type) => Array.Find(DropList, drop => drop.IsActive(type));
    /// <summary>
    /// Of two running reductions for the same kind the earlier in the list is returned, even if the
    /// later one is greater.
    /// </summary>
    public StaminaReduceCampaignModel? GetStaminaReduce(CampaignContentsType type) => Array.Find(StaminaReduceList, reduce => reduce.IsActive(type));
    public StaminaReduceCampaignModel? GetStaminaReduce(LessonProductModel product) => Array.Find(StaminaReduceList, reduce => reduce.IsActive(product));
    public StaminaReduceCampaignModel? GetStaminaReduce(RecordingProductModel product) => Array.Find(StaminaReduceList, reduce => reduce.IsActive(product));

    /// <summary>Wherever it is, and also when it has ended.</summary>
    public WeekLessonOpenCampaignModel? GetWeekLessonOpen() => WeekLessonOpenList.FirstOrDefault();

    /// <inheritdoc cref="GetWeekLessonOpen"/>
    public ExpCampaignModel? GetExpCampaign() => ExpCampaignList.FirstOrDefault();
}
