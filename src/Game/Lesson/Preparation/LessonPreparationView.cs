/*
 * Shows the chapter beside the decks. Init draws what stays the same whichever deck is chosen:
 * heroine, cost, mastery, orders and the lesson mode. UpdateUnlockableLinkBonus is called again
 * for each change of deck, to light up the heroines who are in it, and UpdateRepeatButton after
 * each change of the repeat mode. The icon and look arrays have a fixed length, so their loops run
 * over the objects and switch off those without data.
 */
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonPreparation;

/// <summary>The facts about the chapter, beside the decks.</summary>
public sealed class LessonPreparationView : Component
{
    [Authored] public Button StartLessonButton { get; private set; }
    [Authored] public Button MissionButton { get; private set; }
    [Authored] public Button RepeatButton { get; private set; }

    /// <summary>The looks of the repeat button, one for each way to repeat.</summary>
    [Authored] private SceneObject[] repeatLooks = [];

    [Authored] private Image heroineImage;
    /// <summary>
    /// Serves both the chapter's heroine and the icons of the link bonus, so it needs a sprite for
    /// the heroines of either.
    /// </summary>
    [Authored] private SpriteList heroineSpriteList;
    [Authored] private Label heroineName;
    [Authored] private Label chapterText;
    [Authored] private Image actImage;
    [Authored] private SpriteList actSpriteList;
    [Authored] private Label staminaText;
    [Authored] private Image progressBar;
    [Authored] private Color progressGaugeNormalColor = Color.White;
    [Authored] private Color progressGaugeCompletedColor = Color.White;
    [Authored] private Label progressText;
    [Authored] private Image[] missionIconList = [];
    [Authored] private Color missionOnColor = Color.White;
    [Authored] private Color missionOffColor = Color.White;

    [Authored] private SceneObject tensionObject;
    [Authored] private Image tensionBar;
    [Authored] private Label tensionText;
    [Authored] private SceneObject trainingObject;
    [Authored] private Label restTrainingCountText;

    [Authored] private SceneObject unlockableLinkBonusPanel;
    [Authored] private SceneObject unlockableObject;
    [Authored] private SceneObject unlockedObject;
    [Authored] private Label unlockableLinkBonusName;
    [Authored] private Image[] unlockableLinkBonusIconList = [];

    /// <summary>The work's poster hangs there when the chapter has no link.</summary>
    [Authored] private SceneObject posterObject;
    [Authored] private Image posterImage;

    /// <summary>The colours of heroines in the deck, and of those who are missing.</summary>
    [Authored] private Color highLightColor = Color.White;
    [Authored] private Color defaultColor = Color.White;

    public void Init(LessonPreparationSceneModel model, LessonModel session)
    {
        var (lesson, stage) = (session.LessonData!, model.SelectStageData);
        heroineImage.Sprite = heroineSpriteList.Get(stage.HeroineId);
        heroineName.Text = MasterModelManager.Instance.GetHeroine(stage.HeroineId)?.FullName ?? "";
        chapterText.Text = $"{lesson.Master?.Name}\nChapter {stage.ChapterNo}";
        posterImage.Show(lesson.PosterResourceCmd);
        actImage.Sprite = actSpriteList.Get(model.Trend);
        // A chapter whose attributes balance out has the trend Unknown, and then no act is shown.
        actImage.Object.Active = model.Trend != AttributeType.Unknown;
        // Watch is given the method and not a number, so that the text can follow a cost that
        // changes while the screen is open.
        this.Watch(stage.GetStamina, cost => staminaText.Text = $"消費LP {cost}");

        progressBar.FillAmount = stage.Mastery01;
        // The completed colour is for exactly 100; at 99 the bar still has the normal one.
        progressBar.Color = stage.Mastery == 100 ? progressGaugeCompletedColor : progressGaugeNormalColor;
        progressText.Text = $"{stage.Mastery}%";
        for (var i = 0; i < missionIconList.Length; i++)
        {
            // With three icons and two orders, the third icon is hidden. The colour below repeats
            // the range check, because without it MissionList[2] would be read past the end.
            missionIconList[i].Object.Active = i < stage.MissionList.Length;
            missionIconList[i].Color = i < stage.MissionList.Length && stage.MissionList[i].IsCompleted ? missionOnColor : missionOffColor;
        }
        SetLessonModeInfo(session);
        UpdateRepeatButton(session.Lesson.RepeatMode);
    }

    /// <summary>A training that the last lesson left unfinished goes on; otherwise there is tension.</summary>
    private void SetLessonModeInfo(LessonModel session)
    {
        // Training turns left over decide which panel is seen, so exactly one of the two is
        // active. Both are filled in either case.
        var rest = session.Lesson.TrainingModeData.TurnCount;
        (trainingObject.Active, tensionObject.Active) = (rest > 0, rest <= 0);
        restTrainingCountText.Text = $"{rest}回";
        tensionBar.FillAmount = (float)session.Lesson.Tension / TensionMax;
        // Integer division drops the remainder: a tension of 455 reads 45%. The bar above divides
        // as a float and keeps it, by TensionMax instead of 10, so a new maximum would need a look
        // at this line too.
        tensionText.Text = $"{session.Lesson.Tension / 10}%";
    }

    public void UpdateUnlockableLinkBonus(LinkBonusModel? linkBonus, LessonDeckModel deck)
    {
        (unlockableLinkBonusPanel.Active, posterObject.Active) = (linkBonus is not null, linkBonus is null);
        // The name and icons keep their old contents here, which does not show since their panel
        // has just been hidden.
        if (linkBonus is null)
            return;
        (unlockableObject.Active, unlockedObject.Active) = (!linkBonus.IsUnlock, linkBonus.IsUnlock);
        unlockableLinkBonusName.Text = linkBonus.Name;
        // The first list is whom the bonus asks for, the second who is in the deck. If heroines 3
        // and 7 are wanted and only 7 is there, the first icon gets the default colour and the
        // second the highlight.
        var (wanted, there) = (linkBonus.Master.HeroineIds, deck.GetHeroineIdList(0));
        for (var i = 0; i < unlockableLinkBonusIconList.Length; i++)
        {
            var icon = unlockableLinkBonusIconList[i];
            // Icons beyond the wanted heroines are hidden and skipped, so the reads of wanted[i]
            // below stay in range.
            icon.Object.Active = i < wanted.Length;
            if (i >= wanted.Length)
                continue;
            icon.Sprite = heroineSpriteList.Get(wanted[i]);
            icon.Color = there.Contains(wanted[i]) ? highLightColor : defaultColor;
        }
    }

    public void UpdateRepeatButton(LessonModel.RepeatType repeatType)
    {
        // A look is found by the number of its RepeatType, so the order of the array must follow
        // the enum. A number without a look leaves them all switched off.
        for (var i = 0; i < repeatLooks.Length; i++)
            repeatLooks[i].Active = i == (int)repeatType;
    }
}
