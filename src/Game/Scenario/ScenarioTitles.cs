/*
 * Shows the overlays that frame a story: its title, a band of text, the end stamp and the ribbon
 * for a continuation. Each of them fills in its texts if it has some, switches its object on and
 * then starts an animation, and exposes its animator so that the caller can wait for the end.
 * Apart from HideTelop, no overlay switches itself off again; that is left to the caller.
 * ScenarioTitle also finds its own text, from the running story in ScenarioModel and the master
 * data. ScenarioAnimationEvent carries a callback from an animation, which the end uses for its
 * sound.
 */
using BRIO.Sound;

namespace BRIO.Menu.Scenario;

/// <summary>The title of a story, before it begins.</summary>
public sealed class ScenarioTitle : Component
{
    private const string NoTitle = "タイトル未定";

    [Authored] private Label titleText;
    [Authored] private Label chapterNumText;

    /// <summary>Only the main story has chapters; the one before the first is none.</summary>
    [Authored] private SceneObject chapterObject;
    [Authored] private Label stroyNumText;
    [Authored] private Animator titleAnimator;

    public Animator TitleAnimator => titleAnimator;

    /// <summary>
    /// Chapter 0 stands for no chapter and switches chapterObject off. A null or empty title
    /// becomes NoTitle, so a story without master data still gets a text.
    /// </summary>
    public void SetStartAnimation(int chapter, int story, string? title)
    {
        (chapterNumText.Text, chapterObject.Active) = ($"{chapter}", chapter > 0);
        stroyNumText.Text = $"{story}話";
        titleText.Text = string.IsNullOrEmpty(title) ? NoTitle : title;
        Object.Active = true;
        titleAnimator.Trigger("StartOpening3");
    }

    public void SetTelop(string telopText) => SetStartAnimation(0, 1, telopText);

    public void SetOpeningTitle()
    {
        var (model, master) = (ScenarioModel.Instance, MasterModelManager.Instance);
        var (chapter, story) = (model.ChapterId, model.StoryId);
        // Only Main passes its chapter on to the screen; for Card, LinkSkill and Event the
        // ChapterId is just a key for the lookup. A lesson is looked up by its full number but
        // shows the last two digits: 10203 % 100 gives 3, so the label reads 3話.
        switch (model.Type)
        {
            case ScenarioType.Main: SetStartAnimation(chapter, story, master.GetMainStory(model.PartId, chapter, story)?.Title); break;
            case ScenarioType.Card: SetStartAnimation(0, story, master.GetCardStory(chapter, story)?.Title); break;
            // The number of a lesson's story names the work and the heroine too.
            case ScenarioType.LessonTalk: SetStartAnimation(0, story % 100, master.GetLessonStory(story)?.Title); break;
            case ScenarioType.LinkSkill: SetStartAnimation(0, story, master.GetLinkStory(chapter, story)?.Title); break;
            case ScenarioType.Event: SetStartAnimation(0, story, master.GetEventStory(chapter, story)?.Title); break;
            case ScenarioType.LoginBonus: SetStartAnimation(0, 1, model.LoginBonusTitle); break;
            default: SetStartAnimation(0, 1, "デバッグ"); break;
        }
    }
}

/// <summary>A band that says where or when it is.</summary>
public sealed class ScenarioTelop : Component
{
    [Authored] private Label teropText;
    [Authored] private Animator telopAnimator;

    public Animator TelopAnimator => telopAnimator;

    public void SetTelopAnimation(string text)
    {
        teropText.Text = text;
        Object.Active = true;
        telopAnimator.Trigger("StartTelop");
    }

    public void ShowTelop(string text, Action onCompleted)
    {
        teropText.Text = text;
        Object.Active = true;
        Play("ShowTelop", onCompleted);
    }

    /// <summary>
    /// The band is switched off before onCompleted runs, so a callback that shows the band again is
    /// not undone.
    /// </summary>
    public void HideTelop(Action onCompleted) => Play("HideTelop", () =>
    {
        Object.Active = false;
        onCompleted();
    });

    private void Play(string state, Action ended)
    {
        telopAnimator.Play(state);
        telopAnimator.WaitForAction(state, ended);
    }
}

/// <summary>The story is over.</summary>
public sealed class ScenarioEnd : Component
{
    [Authored] private Animator endAnimator;

    /// <summary>The stamp comes down.</summary>
    [Authored] private ScenarioAnimationEvent stampEvent;

    public Animator EndAnimator => endAnimator;

    public void SetStartAnimation()
    {
        Object.Active = true;
        // Set before the trigger, so that the action is in place when the animation reaches it. A
        // repeated start replaces the action and does not double the sound.
        stampEvent.SetAnimationEvent(static () => CriSoundManager.CommonSeManager?.Play(CommonSeType.Stamp));
        endAnimator.Trigger("StoryClear");
    }
}

/// <summary>The ribbon that says that the story goes on another time.</summary>
public sealed class ScenarioToBeContinued : Component
{
    [Authored] private Animator toBeContinuedAnimator;

    public Animator ToBeContinuedAnimator => toBeContinuedAnimator;

    public void SetStartAnimation()
    {
        Object.Active = true;
        toBeContinuedAnimator.Trigger("StoryClear");
    }
}

/// <summary>Lets an animation do something on its way.</summary>
public sealed class ScenarioAnimationEvent : Component
{
    /// <summary>
    /// Null until SetAnimationEvent is called; an animation event that comes before then does
    /// nothing.
    /// </summary>
    private Action? action;

    public void SetAnimationEvent(Action action) => this.action = action;
    public void OnAnimationEvent() => action?.Invoke();
}
