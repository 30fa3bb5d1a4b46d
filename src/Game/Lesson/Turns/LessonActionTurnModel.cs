/*
 * Settles what one turn of a lesson is about: the attribute comes from the master data, the
 * category from a debug setting, the lesson's mode or the lesson's random stream. SetModel is the
 * way to get a turn, as the constructor is private, and each call takes one number from
 * LogicRandom. The properties have no setters, but the list of pieces itself can still be altered.
 */
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A turn: what it practises, and the pieces that it yields.</summary>
public sealed class LessonActionTurnModel
{
    /// <summary>
    /// Drawn from by index, so a new order or length changes which category a given seed leads to.
    /// </summary>
    private static readonly TurnCategory[] Categories =
    [
        TurnCategory.Running, TurnCategory.VoiceTraining, TurnCategory.Reading, TurnCategory.Singing,
        TurnCategory.Etude, TurnCategory.Breath, TurnCategory.Gravure, TurnCategory.Dancing,
    ];

    private LessonActionTurnModel(AttributeType attribute, TurnCategory category)
    {
        (AttributeId, Category) = ((int)attribute, category);
        // Attributes outside Voice to Charisma get an empty list, not null.
        ObtainPieceModelList = attribute is >= AttributeType.Voice and <= AttributeType.Charisma ? [new(ItemType.ActPiece, AttributeId, 0)] : [];
    }

    public int AttributeId { get; }
    public TurnCategory Category { get; }
    public List<ItemModel> ObtainPieceModelList { get; }

    /// <summary>Trainings are always running; the draw is made all the same, for those that follow it.</summary>
    public static LessonActionTurnModel SetModel(LessonAttributeMasterModel master, LessonMode mode)
    {
        var session = LessonModel.Instance;
        // Starting at 1 passes over Running at index 0: the eight entries give 1 to 7,
        // VoiceTraining to Dancing.
        var drawn = Categories[session.LogicRandom.Range(1, Categories.Length)];
        // The debug category goes before everything, even in a training.
        var category = Quill.QuillDebug.IsActiveLog && session.DebugLessonCategory != TurnCategory.None ? session.DebugLessonCategory
            : mode == LessonMode.Training ? TurnCategory.Running
            : drawn;
        return new LessonActionTurnModel(master.Attribute, category);
    }

    public string GetTurnCategoryString() => Category switch
    {
        TurnCategory.Running => "体力作り",
        TurnCategory.VoiceTraining => "発声練習",
        TurnCategory.Reading => "アフレコ練習",
        TurnCategory.Singing => "歌唱練習",
        TurnCategory.Etude => "エチュード",
        TurnCategory.Breath => "瞑想",
        TurnCategory.Gravure => "撮影",
        TurnCategory.Dancing => "ダンス",
        _ => "無し",
    };
}
