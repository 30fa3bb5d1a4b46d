/*
 * Builds the skill page anew each time its tab is chosen. The old rows are destroyed, then Fill
 * makes one row per skill in each of four sections. A row redraws its level when that changes, and
 * passes its taps back to the page, which opens the practice popup if the skill can still be
 * raised.
 */
namespace BRIO.Menu.Card;

/// <summary>The page with all skills of the card. A tap on one lets the player practise it.</summary>
public sealed class CardSkillPresenter : CardEnhancePagePresenterBase
{
    private readonly List<CardSkillListItem> cardSkillListItemList = [];

    [Authored] private SceneObject allContent;
    [Authored] private SceneObject heroineSkillContent;
    [Authored] private SceneObject mainSkillContent;
    [Authored] private SceneObject subSkillContent;
    [Authored] private SceneObject lessonSkillContent;
    [Authored] private CardSkillListItem listItem;
    [Authored] private CardSkillConfirmPopup confirmPopup;

    public override void OnChangeTab()
    {
        base.OnChangeTab();
        // The rows have to go before Fill runs, or the sections would show each skill twice. Their
        // tap subscriptions end with them.
        foreach (var row in cardSkillListItemList)
            row.Object.Destroy();
        cardSkillListItemList.Clear();
        var card = Enhance.Skill!.Target;
        Fill(heroineSkillContent, [card.MainSkill]);
        // The card's main skill already stands in the section above, so it is left out of this one
        // and the next.
        Fill(mainSkillContent, [.. card.SkillsOf(RecordingSkillType.Main).Where(skill => skill != card.MainSkill)]);
        Fill(subSkillContent, [.. card.SkillsOf(RecordingSkillType.Sub).Where(skill => skill != card.MainSkill)]);
        Fill(lessonSkillContent, [card.LessonSkill]);
        // Waits a frame before laying out the whole page, after the sections have queued their own
        // layout.
        this.AfterFrames(1, () => LayoutQueue.Rebuild(allContent));
    }

    private void Fill(SceneObject content, SkillModelBase[] skills)
    {
        // A section without skills is hidden altogether, for instance when the card has no sub
        // skills.
        content.Active = skills.Length > 0;
        foreach (var skill in skills)
        {
            var row = listItem.Copy(content);
            cardSkillListItemList.Add(row);
            row.Init(skill);
            row.ClickAsObservable.Subscribe(_ =>
            {
                // Checked at the tap and not when the row is made, so a skill that has reached its
                // limit since then no longer opens the popup.
                if (skill is { IsUnlock: true, IsLevelLimit: false })
                    PopupManager.Instance.Open(confirmPopup).Init(skill, Enhance.Skill!);
            }).AddTo(row);
        }
        LayoutQueue.Rebuild(content);
    }
}

/// <summary>A skill to practise, unless it is locked or at its limit.</summary>
public sealed class CardSkillListItem : CardSkill
{
    [Authored] private SkillIcon skillIcon;
    [Authored] private Button button;
    [Authored] private SceneObject lockedObject;
    [Authored] private Label lockedText;
    [Authored] private SceneObject levelLimitedObject;

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(SkillModelBase skill)
    {
        skillIcon.Init(skill, isShowDetail: false, isShowLevel: false, forceUnlock: false, SkillIcon.LevelColor.Default);
        // The lock is drawn once, here; only the level text and the limit mark follow the watch
        // below.
        lockedObject.Active = !skill.IsUnlock;
        lockedText.Text = skill.LockMessage;
        this.Watch(() => skill.Level, _ =>
        {
            // This is the inherited Init with a format, not a call back into the method above.
            Init(skill, "<size=16>LV.</size>{0}/<size=16>{1}</size>");
            levelLimitedObject.Active = skill is { IsUnlock: true, IsLevelLimit: true };
        });
    }
}
