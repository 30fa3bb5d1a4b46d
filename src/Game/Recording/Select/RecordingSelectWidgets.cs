/*
 * Draws the small parts of the selection page: chapter button, level button and rank letter.
 * RecordingSelectContents fills the buttons by their place in the list, and null hides a button
 * that has no entry. The level button passes its rank on to RecordingRankLetter.
 */
namespace BRIO.Menu.Recording;

/// <summary>A chapter to record, or one that is still closed.</summary>
public sealed class RecordingSelectChapterButton : Component
{
    [Authored] private SceneObject activeObject;
    [Authored] private SceneObject lockObject;
    [Authored] private SceneObject clearObject;
    [Authored] private SceneObject badge;

    public Observable<Unit> ClickAsObservable => Get<Button>()!.OnClickAsObservableWithTime(0.5f);

    /// <summary>
    /// Selection and lock are independent here, so a closed chapter that is shown as the default
    /// one of a closed work can carry both signs.
    /// </summary>
    public void UpdateView(RecordingChapterModel? chapter, RecordingChapterModel selected)
    {
        Object.Active = chapter is not null;
        if (chapter is null)
            return;
        (activeObject.Active, lockObject.Active) = (chapter == selected, !chapter.IsUnlock);
        (clearObject.Active, badge.Active) = (chapter.IsClear, chapter.HasBadge);
    }
}

/// <summary>A level, with the best rank that it was recorded with.</summary>
public sealed class RecordingSelectDifficuryIcon : Component
{
    [Authored] private SceneObject lockObject;
    [Authored] private SceneObject selectObject;
    [Authored] private SceneObject completeObject;
    [Authored] private RecordingRankLetter rank;
    [Authored] private Label title;
    [Authored] private SceneObject badge;

    public Observable<Unit> ClickAsObservable => Get<Button>()!.OnClickAsObservableWithTime(0.5f);

    /// <summary>
    /// Unlike a chapter, a level is marked as selected only if it is open as well.
    /// </summary>
    public void Init(RecordingStageModel? level, RecordingStageModel selected, bool isUnlockProduct)
    {
        Object.Active = level is not null;
        if (level is null)
            return;
        (lockObject.Active, selectObject.Active, completeObject.Active) = (!level.IsUnlock, level == selected && level.IsUnlock, level.IsCompleted);
        rank.Init(level.ClearRank);
        // The letter is hidden on a closed level, so the dash for no rank appears only on open
        // ones.
        rank.Object.Active = level.IsUnlock;
        (title.Text, badge.Active) = (level.GetLevelString(), level.HasBadge);
        // This depends on the work and not on the level: a closed level of an open work must stay
        // tappable, so that the page can tell what opens it.
        Get<Button>()!.Interactable = isUnlockProduct;
    }
}

/// <summary>A rank as a letter in its colour; a dash for none.</summary>
public sealed class RecordingRankLetter : Component
{
    [Authored] private Image plate;
    [Authored] private Label letter;
    [Authored] private SpriteList colors;

    public void Init(RecordingClearRank rank)
    {
        letter.Text = rank == RecordingClearRank.None ? "–" : $"{rank}";
        plate.Color = colors.GetColor(rank);
    }
}
