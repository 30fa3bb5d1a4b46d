using BRIO.Sound;

namespace BRIO.Menu.Scenario;

public enum ScenarioType { None, Main, Card, LessonTalk, LinkSkill, Event, LoginBonus, RealEvent, Broadcast = 101 }

/// <summary>Which story it is: names its script, its voices and their cues.</summary>
/// <param name="Type">The kind of the story, which says which of the other numbers count.</param>
/// <param name="PartId">Of the main story, or of an evening on air.</param>
/// <param name="ChapterId">By type: the chapter, the heroine, the link or the event.</param>
/// <param name="StoryId">The story's number there; of a broadcast, the evening.</param>
/// <param name="CardMasterId">The card that it belongs to.</param>
/// <param name="CardStoryId">The intimacy that opens the card's story.</param>
public readonly record struct ScenarioAddress(ScenarioType Type, int PartId, int ChapterId, int StoryId, int CardMasterId = 0, int CardStoryId = 0)
{
    public string AssetPath => GetResourceCommand().AssetPath;

    public ResourceCommand<ScenarioAsset> GetResourceCommand() => Type switch
    {
        ScenarioType.Card => new(ResourceType.ScenarioCard, ChapterId, CardMasterId, CardStoryId),
        ScenarioType.LessonTalk => new(ResourceType.ScenarioLesson, LessonNumbers),
        ScenarioType.LinkSkill => new(ResourceType.ScenarioLink, ChapterId),
        ScenarioType.Event => new(ResourceType.ScenarioEvent, ChapterId, StoryId),
        ScenarioType.LoginBonus => new(ResourceType.ScenarioLoginBonus, StoryId),
        ScenarioType.RealEvent => new(ResourceType.ScenarioRealEvent, ChapterId, StoryId),
        ScenarioType.Broadcast => new(ResourceType.ScenarioBroadcast, ChapterId, StoryId, PartId),
        _ => new(ResourceType.ScenarioMain, PartId, ChapterId, StoryId),
    };

    /// <summary>None for a kind that has no voices.</summary>
    public CueSheetCommand? GetCueSheetCommand() => Type switch
    {
        ScenarioType.Main => new(CueSheetType.ScenarioMain, PartId, ChapterId, StoryId),
        ScenarioType.Card => new(CueSheetType.ScenarioCard, ChapterId, CardMasterId, CardStoryId),
        ScenarioType.LessonTalk => new(CueSheetType.ScenarioLesson, LessonNumbers),
        ScenarioType.LinkSkill => new(CueSheetType.ScenarioLink, ChapterId),
        ScenarioType.Event => new(CueSheetType.ScenarioEvent, ChapterId, StoryId),
        ScenarioType.LoginBonus => new(CueSheetType.ScenarioLoginBonus, StoryId),
        ScenarioType.RealEvent => new(CueSheetType.ScenarioRealEvent, ChapterId, StoryId),
        ScenarioType.Broadcast => new(CueSheetType.BroadCast, ChapterId, StoryId),
        _ => null,
    };

    /// <summary>A line's voice is known by its number, unless it has a name of its own. A broadcast has one voice from its beginning to its end.</summary>
    public string GetCueName(int id, string cueName)
    {
        var line = cueName.Length > 0 ? cueName : $"{id:D3}";
        return Type switch
        {
            ScenarioType.Main => $"main_{PartId:D2}_{ChapterId:D2}_{StoryId:D2}_{line}",
            ScenarioType.Card => $"card_{CardMasterId:D7}_{CardStoryId:D1}_{line}",
            ScenarioType.LessonTalk => $"lesson_{StoryId:D5}_{line}",
            ScenarioType.LinkSkill => $"link_{ChapterId:D3}_{line}",
            ScenarioType.Event => $"event_{ChapterId:D3}_{StoryId:D2}_{line}",
            ScenarioType.LoginBonus => $"login_{StoryId:D5}_{line}",
            ScenarioType.RealEvent => $"real_{ChapterId:D3}_{StoryId:D2}_{line}",
            ScenarioType.Broadcast => $"broadcast_{ChapterId:D4}_{StoryId:D2}_{PartId:D2}",
            _ => "",
        };
    }

    /// <summary>The work, the heroine and the whole.</summary>
    private int[] LessonNumbers => [StoryId / 10000, StoryId % 10000 / 100, StoryId];
}
