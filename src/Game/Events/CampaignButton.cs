/*
 * Shows a button while a campaign runs for a kind of lesson or recording, and lists the changes in
 * a popup. The button's Init hides it if nothing runs, and otherwise binds the tap and a watch
 * that hides it at the end. A tap opens CampaignDetailPopup, which copies one CampaignInfo row for
 * each change it finds. The texts of a row are set once, when it is made.
 */
namespace BRIO.Menu.Event;

/// <summary>Shows while a campaign makes something easier here, and tells what.</summary>
public sealed class CampaignButton : Component
{
    [Authored] private Button button;
    [Authored] private CampaignDetailPopup detailPopup;

    /// <summary>
    /// Holds the tap and the watch of the latest Init. The next Init clears it first, so that a
    /// button used again doesn't open the popup of an earlier model or vanish when that one ends.
    /// </summary>
    private readonly CompositeDisposable binding = [];

    /// <summary>Lessons of weekdays have campaigns of their own.</summary>
    public void Init(CampaignModel normalCampaignModel, CampaignModel weekCampaignModel, LessonProductModel product) =>
        Init(product.LessonType == LessonType.Week ? weekCampaignModel : normalCampaignModel, CampaignModel.GetContentsType(product));

    public void Init(CampaignModel model, Recording.RecordingProductModel product) => Init(model, CampaignModel.GetContentsType(product));

    public void Init(CampaignModel? model, CampaignContentsType type)
    {
        binding.Clear();
        // Without a model the button hides too. Nothing is bound then, so it stays hidden until
        // the next Init, even if the model gets campaigns later.
        Object.Active = model?.CheckActive(type) ?? false;
        if (model is null || !Object.Active)
            return;
        button.OnClickAsObservableWithTime(0.5f).Subscribe(_ => PopupManager.Instance.Open(detailPopup).Init(model, type)).AddTo(binding);
        // A campaign that has ended does not come back.
        Watches.Watch(() => model.CheckActive(type)).Where(static isActive => !isActive).Take(1).Subscribe(_ => Object.Active = false).AddTo(binding);
    }

    /// <summary>
    /// Unlike the Clear in Init this is final: a disposed CompositeDisposable disposes at once
    /// whatever is added later.
    /// </summary>
    protected override void Destroyed() => binding.Dispose();
}

/// <summary>The changes that the campaigns make.</summary>
public sealed class CampaignDetailPopup : BasePopup
{
    [Authored] private SceneObject campaignInfoParent;
    [Authored] private CampaignInfo campaignInfo;

    /// <summary>Lists changes of drops, stamina, opening days and experience.</summary>
    public void Init(CampaignModel model, CampaignContentsType type)
    {
        if (model.GetDrop(type) is { } drop)
        {
            // The rows come in this order, at most one for each target, and all from the one
            // campaign that GetDrop found.
            SetDrop(drop, DropCampaignEffectType.Coin);
            SetDrop(drop, DropCampaignEffectType.TypePiece);
            SetDrop(drop, DropCampaignEffectType.DropUp);
        }
        if (model.GetStaminaReduce(type) is { } reduce)
            Add().InitStaminaReduceCampaign(reduce);
        if (model.GetWeekLessonOpen() is { } open)
            Add().InitWeekLessonOpenCampaign(open);
        if (model.GetExpCampaign() is { } exp)
            Add().InitExpCampaign(exp);
    }

    /// <summary>
    /// The end is taken from the campaign, since its effects carry none of their own.
    /// </summary>
    private void SetDrop(DropCampaignModel drop, DropCampaignEffectType type)
    {
        if (drop.GetEffect(type) is { } effect)
            Add().InitDropCampaign(effect, drop.IsEnd, drop.EndAt);
    }

    private CampaignInfo Add() => campaignInfo.Copy(campaignInfoParent);
}

public sealed class CampaignInfo : Component
{
    /// <summary>
    /// The number of a member is its place in campaignSpriteList, for example 4 for CoinIcon, so
    /// members and sprites must keep the same order.
    /// </summary>
    public enum IconType { None, LPIcon, RPIcon, WeekLessonOpen, CoinIcon, PieceIcon, ExpUpIcon, DropRateUpIcon, DropPlusIcon }

    [Authored] private Image icon;
    [Authored] private Label title;
    [Authored] private Label target;
    [Authored] private Label description;
    [Authored] private Label limitTime;
    [Authored] private SpriteList campaignSpriteList;

    public void InitDropCampaign(DropCampaignEffectModel effectModel, bool isEnd, long endAt) => Show(effectModel.TargetType switch
    {
        DropCampaignEffectType.Coin => IconType.CoinIcon,
        DropCampaignEffectType.TypePiece => IconType.PieceIcon,
        _ => IconType.DropRateUpIcon,
    }, effectModel.ContentsType, effectModel.Name, effectModel.Description, isEnd, endAt);

    public void InitStaminaReduceCampaign(StaminaReduceCampaignModel model) =>
        Show(model.IsLesson ? IconType.LPIcon : IconType.RPIcon, model.Type, model.Name, model.Description, model.IsEnd, model.EndAt);
    public void InitWeekLessonOpenCampaign(WeekLessonOpenCampaignModel model) => Show(IconType.WeekLessonOpen, model);
    public void InitExpCampaign(ExpCampaignModel model) => Show(IconType.ExpUpIcon, model);

    private void Show(IconType type, ContentsCampaignModel model) => Show(type, model.Type, model.Name, model.Description, model.IsEnd, model.EndAt);

    private void Show(IconType type, CampaignContentsType contents, string name, string text, bool isEnd, long endAt)
    {
        icon.Sprite = campaignSpriteList.Get((int)type);
        (title.Text, target.Text, description.Text) = (name, $"対象：{GetTargetStr(contents)}", text);
        // An end of 0 stands for no end, as experience campaigns may have, so the label is hidden
        // and the text set below isn't seen.
        limitTime.Object.Active = endAt != 0;
        var left = TimeManager.Instance.GetTimeToTargetTimeString(
            TimeManager.GetDateTimeFromUnixTime(endAt), TimeStringType.Days, TimeStringType.Minutes, "{0}{1}");
        // The popup can still list an ended campaign for open weekdays or experience, which then
        // gets the fixed text. The time left doesn't count down while the popup is open.
        limitTime.Text = isEnd ? "開催終了" : $"あと{left}";
    }

    /// <summary>
    /// Training, Skill and Invalid have no name here and give the last text.
    /// </summary>
    public static string GetTargetStr(CampaignContentsType type) => type switch
    {
        CampaignContentsType.NormalLesson => "レッスン",
        CampaignContentsType.WeekLesson => "曜日レッスン",
        CampaignContentsType.EventLesson => "イベントレッスン",
        CampaignContentsType.NormalRecording => "収録",
        CampaignContentsType.EventRecording => "イベント収録",
        CampaignContentsType.GradefesRecording => "収録コンペ",
        _ => "未定義",
    };
}
