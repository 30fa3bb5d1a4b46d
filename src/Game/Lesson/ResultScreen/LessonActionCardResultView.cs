using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The gains of the deck's cards in a lesson, with a last word from the teacher.</summary>
[Needs(typeof(Group))]
public sealed class LessonActionCardResultView : Component
{
    private const int Motion = 11;
    private const int Facial = 2;

    [Authored] private LessonResultChara live2DImage;
    [Authored] private SceneObject talkObject;
    [Authored] private Label talkText;
    [Authored] private LessonResultDeck resultDeck;
    [Authored] private Button touchButton;
    [Authored] private Button skipButton;
    [Authored] private float fadeSecond = 0.1f;
    private LessonActionPlayModel lastPlayModel = null!;
    private bool isActionEnd;

    /// <param name="lastPlayModel">The last turn.</param>
    /// <param name="cardList">The cards as they were, with what they gained.</param>
    /// <param name="live2dChara">The teacher, if she could come.</param>
    /// <param name="completeEvent">Called when all cards have grown.</param>
    public void Init(LessonActionPlayModel lastPlayModel, LessonActionCardModel[] cardList, Live2DCharaController? live2dChara, Action completeEvent)
    {
        this.lastPlayModel = lastPlayModel;
        (touchButton.Object.Active, skipButton.Object.Active, talkObject.Active) = (false, false, false);
        live2DImage.Init(live2dChara, DirectionType.Left);
        live2DImage.Show();
        resultDeck.Init(cardList, () =>
        {
            skipButton.Object.Active = false;
            completeEvent();
        });
        this.OnTap(skipButton, () =>
        {
            skipButton.Object.Active = false;
            resultDeck.AnimationSkip();
        });
        Get<Group>()!.Alpha = 0;
    }

    public void View() => Get<Group>()!.FadeTo(1, fadeSecond).Then(() =>
    {
        resultDeck.PlayAnim();
        PlayNpcVoice(lastPlayModel);
        live2DImage.PlayMotion(Motion, Facial);
        skipButton.Object.Active = true;
    });

    /// <summary>Lets the turn's teacher say what she says at the end of a lesson.</summary>
    public void PlayNpcVoice(LessonActionPlayModel playModel)
    {
        var teacher = GetNpcId(playModel, isNext: false);
        var lines = MasterModelManager.Instance.GetLessonTalkNpc(teacher);
        if (Array.Find(lines, static line => line.TriggerType == LessonNpcTalkTriggerType.AllEnd) is not { } line)
            return;
        talkObject.Active = line.Str is not ("" or "0");
        talkText.Text = line.Str;
        LessonActionSceneSoundManager.Instance.PlayPartVoice(teacher, line.Voice);
    }

    /// <summary>Lets the player touch the view away from now on; while lessons repeat, it goes by itself.</summary>
    public void TouchButtonActive(Action touchEvent, bool isRetry)
    {
        touchButton.Object.Active = true;
        this.OnTap(touchButton, End);
        if (isRetry)
            this.After(GetRepeatModeSkipSec(GameManager.Instance.SaveData.LessonActionOption.LessonSpeed), End);

        void End()
        {
            if (isActionEnd)
                return;
            isActionEnd = true;
            touchEvent();
        }
    }

    public void Close(Action completeEvent)
    {
        live2DImage.Hide();
        Get<Group>()!.FadeTo(0, fadeSecond).Then(() =>
        {
            completeEvent();
            Object.Destroy();
        });
    }
}
