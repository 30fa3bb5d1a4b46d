namespace BRIO.Menu.Edit;

/// <summary>A place in the cast of a recording deck: her card, and below it her level or what she can do.</summary>
public sealed class EditRecordingCardIcon : Component
{
    /// <summary>The whole place, which can be tapped beside the card too.</summary>
    [Authored] private Button button;
    [Authored] private CardIconD icon;
    [Authored] private SceneObject status1;
    [Authored] private SceneObject status2;
    [Authored] private Image namePlate;
    [Authored] private Label heroineName;
    [Authored] private Label level;
    [Authored] private Label total;
    [Authored] private EditRecordingSkill[] recordingSkillList = [];
    [Authored] private CardPropers propers;
    [Authored] private CardParameters parameter;

    public Observable<Unit> ClickAsObservable => icon.ClickAsObservableWithTime.Merge(button.OnClickAsObservableWithTime(0.5f));

    public void Init(CardModel? model, bool isChange)
    {
        icon.Init(model, ShowDetailType.LongPress);
        status1.Active = model is not null && !isChange;
        status2.Active = model is not null && isChange;
        if (model is null)
            return;
        namePlate.Color = model.HeroineMaster.ImageColor;
        (heroineName.Text, heroineName.Color) = (model.HeroineMaster.FullName, model.HeroineMaster.FontColor);
        total.Text = $"{model.Parameter.Total}";
        level.Text = $"<size=16>LV.</size>{model.Level}/<size=16>{model.LimitLevel}</size>";
        var skills = model.RecordingMainSkillList;
        for (var i = 0; i < recordingSkillList.Length; i++)
            recordingSkillList[i].Init(skills.ElementAtOrDefault(i));
        propers.Init(model.ProperList);
        parameter.Init(model.Parameter);
    }
}
