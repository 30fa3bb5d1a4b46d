namespace BRIO.Menu.Event;

/// <summary>Shows while a campaign makes something easier here, and tells what.</summary>
public sealed class CampaignButton : Component
{
    [Authored] private Button button;
    [Authored] private CampaignDetailPopup detailPopup;

    private readonly CompositeDisposable binding = [];

    public void Init(CampaignModel model, CampaignContentsType type)
    {
        binding.Clear();
        Object.Active = model.CheckActive(type);
        if (!Object.Active)
            return;
        button.OnClickAsObservableWithTime(0.5f).Subscribe(_ => PopupManager.Instance.Open(detailPopup).Init(model, type)).AddTo(binding);
        // One that has ended does not come back.
        Watches.Watch(() => model.CheckActive(type)).Where(static isActive => !isActive).Take(1).Subscribe(_ => Object.Active = false).AddTo(binding);
    }

    protected override void Destroyed() => binding.Dispose();
}

/// <summary>What the campaigns change.</summary>
public sealed class CampaignDetailPopup : BasePopup
{
    [Authored] private SceneObject campaignInfoParent;
    [Authored] private CampaignInfo campaignInfo;

    public void Init(CampaignModel model, CampaignContentsType type)
    {
        foreach (var effect in model.GetEffects(type))
            campaignInfo.Copy(campaignInfoParent).Init(effect);
    }
}

public sealed class CampaignInfo : Component
{
    public enum IconType { None, LPIcon, RPIcon, WeekLessonOpen, CoinIcon, PieceIcon, ExpUpIcon, DropRateUpIcon, DropPlusIcon }

    [Authored] private Image icon;
    [Authored] private Label title;
    [Authored] private Label target;
    [Authored] private Label description;
    [Authored] private Label limitTime;
    [Authored] private SpriteList campaignSpriteList;

    public void Init(CampaignEffect effect)
    {
        icon.Sprite = campaignSpriteList.Get((int)effect.Icon);
        (title.Text, target.Text, description.Text) = (effect.Name, $"対象：{GetTargetStr(effect.Type)}", effect.Description);
        limitTime.Object.Active = effect.EndAt != 0;
        limitTime.Text = effect.EndAt <= TimeManager.Instance.GetCurrentTime() ? "開催終了"
            : $"あと{TimeManager.Instance.GetTimeToTargetTimeString(TimeManager.GetDateTimeFromUnixTime(effect.EndAt), TimeStringType.Days, TimeStringType.Minutes, "{0}{1}")}";
    }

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

/// <summary>One thing that a campaign changes, for a person to read.</summary>
/// <param name="EndAt">In Unix seconds; 0 for never.</param>
public sealed record CampaignEffect(CampaignInfo.IconType Icon, CampaignContentsType Type, string Name, string Description, long EndAt);
