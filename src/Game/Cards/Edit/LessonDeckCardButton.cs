using System.Globalization;
using BRIO.Menu.Lesson;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO;

/// <summary>
/// A place of a lesson deck: the card, how far it has come, and what it can do in lessons. For the lesson of somebody it also
/// tells how often she will come to it.
/// </summary>
public sealed class LessonDeckCardButton : Component
{
    [Authored] private Button button;
    [Authored] private CardIconD icon;
    [Authored] private SceneObject statusObject;
    [Authored] private Label nowLevel;
    [Authored] private Label maxLevel;
    [Authored] private Label skillText;
    [Authored] private Label skillLevel;
    [Authored] private IntimacyIcons intimacyIcons;
    [Authored] private SceneObject? teamMateObject;
    [Authored] private SceneObject? partnerIconObject;
    [Authored] private SceneObject? joinRateObject;
    [Authored] private Label? joinRateText;
    [Authored] private Label? bondsBonusText;

    public Observable<Unit> ClickAsObservable => icon.ClickAsObservableWithTime.Merge(button.OnClickAsObservableWithTime(0.5f));

    /// <param name="model">None for an empty place.</param>
    /// <param name="partnerHeroineId">The heroine whose lesson it is, or 0.</param>
    public void Init(CardModel? model, int partnerHeroineId)
    {
        icon.Init(model, ShowDetailType.LongPress);
        statusObject.Active = model is not null;
        ShowPartnership(model is null || partnerHeroineId == 0 ? LessonAffinity.None : GetAffinity(model.HeroineMaster, partnerHeroineId));
        if (model is null)
            return;
        nowLevel.Text = $"{model.Level}";
        maxLevel.Text = $"/{model.LimitLevel}";
        skillText.Text = model.LessonSkill.Name;
        skillLevel.Text = $"LV.{model.LessonSkill.Level}";
        intimacyIcons.Init(model);
        if (joinRateObject.Exists())
            ShowJoinRate(model.HeroineMaster, partnerHeroineId);
    }

    private void ShowPartnership(LessonAffinity affinity)
    {
        if (teamMateObject.Exists())
            teamMateObject.Active = affinity == LessonAffinity.MyTeam;
        if (partnerIconObject.Exists())
            partnerIconObject.Active = affinity == LessonAffinity.Person;
    }

    private void ShowJoinRate(HeroineMasterModel heroine, int partnerHeroineId)
    {
        var session = LessonModel.Instance;
        var usual = MasterModelManager.Instance.GetLessonSuccessRate(LessonMode.Normal, GetAffinity(heroine, partnerHeroineId));
        joinRateObject!.Active = usual is not null && partnerHeroineId != 0 && session.IsHeorineBondsListValid && GameModel.IsTutorialEnd;
        if (!joinRateObject.Active)
            return;
        joinRateText!.Text = $"{PerCent(session.GetJoinRate(usual!, heroine.Id))}%";
        bondsBonusText!.Text = $"(絆ボーナス {PerCent(session.GetJoinBonus(heroine.Id))}%アップ)";

        static string PerCent(int rate) => (rate / 10f).ToString("F1", CultureInfo.InvariantCulture);
    }
}

/// <summary>The tab of a lesson deck. Those that are off are smaller.</summary>
public sealed class LessonDeckTabButton : OnOffTabButton
{
    private const float OffScale = 0.8f;

    [Authored] private SceneObject isMainObject;

    protected override void Created() => SetMain(false);

    public void SetMain(bool isMain) => isMainObject.Active = isMain;

    public override void SetOn(bool isOn)
    {
        base.SetOn(isOn);
        Place.Scale = new(isOn ? 1 : OffScale);
    }
}
