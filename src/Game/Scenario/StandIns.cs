// The least of the story menus that lets their stories be handed over. Whoever builds the menus deletes it here.

namespace BRIO.Menu.Story;

public sealed record StoryMainScenarioModel(int PartId, int ChapterId, int ScenarioId, bool IsUnread);
public sealed record StoryCardScenarioModel(int HeroineId, int ScenarioId, bool IsUnread, StoryCardMasterModel Master);
public sealed record StoryLessonScenarioModel(int HeroineId, int ScenarioId, bool IsUnread, StoryLessonMasterModel Master);
public sealed record StoryEventScenarioModel(int StoryEventId, int ScenarioId, bool IsUnread, StoryEventMasterModel Master);
public sealed record StoryLinkScenarioModel(int LinkSkillId, int ScenarioId, bool IsUnread);
public sealed record StoryBroadcastScenarioModel(int ChapterId, int DayCount, bool IsUnread);

public sealed class StoryMainChapterModel;
public sealed class StoryCardHeroineModel;
public sealed class StoryLessonHeroineModel;
public sealed class StoryLinkSkillModel;
public sealed class StoryEventChapterModel;
public sealed class StoryBroadcastEventModel;
