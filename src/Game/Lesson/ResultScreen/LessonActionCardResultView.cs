namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>What a lesson has taught the deck's cards, with a last word from the teacher.</summary>
public sealed class LessonActionCardResultView : Component
{
    [Authored] private Button touchButton;
    private Action? completeEvent;

    /// <param name="lastPlayModel">The last turn.</param>
    /// <param name="cardList">The cards as they were, with what they gained.</param>
    /// <param name="live2dChara">The teacher, if she could come.</param>
    /// <param name="completeEvent">Called when all cards have grown.</param>
    public void Init(LessonActionPlayModel lastPlayModel, LessonActionCardModel[] cardList, Live2DCharaController? live2dChara, Action completeEvent)
    {
        this.completeEvent = completeEvent;
        touchButton.Object.Active = false;
    }

    public void View() => completeEvent?.Invoke();

    /// <summary>From now on it can be touched away; while lessons repeat, it goes by itself.</summary>
    public void TouchButtonActive(Action touchEvent, bool isRetry)
    {
        touchButton.Object.Active = true;
        touchButton.Clicks.Take(1).Subscribe(_ => touchEvent()).AddTo(this);
    }

    public void Close(Action completeEvent)
    {
        Object.Destroy();
        completeEvent();
    }
}
