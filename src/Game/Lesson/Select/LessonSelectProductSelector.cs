/*
 * Fits the general work strip to lessons: the base classes make and select the buttons, and Init
 * here supplies the lesson's own state.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu.Lesson;

public sealed class LessonSelectProductSelector : ProductSelector<LessonSelectProductButton, LessonProductModel>;

public sealed class LessonSelectProductButton : ProductButton<LessonProductModel>
{
    [Authored] private SceneObject eventDropIcon;
    [Authored] private SceneObject badgeIcon;

    public override void Init(LessonProductModel model, CampaignModel campaign)
    {
        Show(model, model.IsOpen, model.IsComplete, campaign.CheckActive(model));
        // A closed work gets no badge, even with untouched chapters.
        badgeIcon.Active = model.IsOpen && model.HasUntouchedChapter;
        eventDropIcon.Active = LessonModel.Instance.DropsEventItems(model);
    }
}
