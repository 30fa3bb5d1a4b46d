namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The links that worked in a lesson.</summary>
public sealed class LessonActionResultLinkBonusPopup : BasePopup
{
    /// <param name="lessonActionResultModel">The result.</param>
    /// <param name="okEvent">Called once, when it closes.</param>
    /// <param name="isRetry">While lessons repeat, it closes by itself.</param>
    public void Init(LessonActionResultModel lessonActionResultModel, Action okEvent, bool isRetry) => AddCloseEvent(_ => okEvent());
}

/// <summary>A link that a lesson has opened.</summary>
public sealed class LessonActionUnlockLinkBonusPopup : BasePopup
{
    /// <inheritdoc cref="LessonActionResultLinkBonusPopup.Init"/>
    public void Init(LinkBonusModel linkBonus, Action releaseEvent, bool isRetry) => AddCloseEvent(_ => releaseEvent());
}
