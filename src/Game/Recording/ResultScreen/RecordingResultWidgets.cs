/*
 * Holds the small widgets that RecordingResult fills and then sets going: the row of a cast
 * member, the stamp of the rank and the icon of an item. Each gets its content before its In
 * animation starts. The sounds of the rank are calls of their own, which rely on the rank that
 * Show has stored.
 */
using BRIO.Sound;

namespace BRIO.Menu.Recording;

/// <summary>A heroine of the cast. Her row slides in.</summary>
public sealed class RecordingResultRow : Component
{
    [Authored] private RecordingSuccessCastLogCardInfo info;
    [Authored] private Animator anime;

    /// <summary>A row for nobody is hidden.</summary>
    public void Init(RecordingMainDeckCardLogModel? model, int basicPoint)
    {
        Object.Active = model is not null;
        if (model is not null)
            info.Init(model, basicPoint);
    }

    public void Show() => anime.Play("In");
}

/// <summary>The stamp of the rank.</summary>
public sealed class RecordingResultRank : Component
{
    [Authored] private Image stamp;
    [Authored] private SpriteList stamps;
    [Authored] private Animator anime;

    /// <summary>Falls for the best rank.</summary>
    [Authored] private SceneObject confetti;

    private RecordingClearRank rank;

    public void Show(RecordingClearRank clearRank)
    {
        rank = clearRank;
        stamp.Sprite = stamps.Get(clearRank);
        confetti.Active = clearRank == RecordingClearRank.S;
        anime.Play("In");
    }

    /// <summary>The stamp lands.</summary>
    public void PlayStampSound() => Play(RecordingSe.recording_006);

    /// <summary>
    /// Three groups, as for the leader's voice in RecordingResult: S, None, and one sound for the
    /// rest. Show has to come first, or the field still holds the enum's default.
    /// </summary>
    public void PlayRankSound() => Play(rank switch
    {
        RecordingClearRank.S => RecordingSe.recording_001,
        RecordingClearRank.None => RecordingSe.recording_008,
        _ => RecordingSe.recording_007,
    });

    private static void Play(RecordingSe sound) => RecordingActionSceneSoundManager.Instance.PlaySe(sound);
}

/// <summary>A box, and what was in it.</summary>
public sealed class RecordingActionItemIcon : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Animator anime;

    /// <summary>
    /// RecordingResult calls it on a fresh copy for each reward, so each item has its own animation
    /// and sound.
    /// </summary>
    public void Open(ItemModel model)
    {
        itemIcon.Init(model, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        anime.Play("In");
        RecordingActionSceneSoundManager.Instance.PlaySe(RecordingSe.recording_017);
    }
}
