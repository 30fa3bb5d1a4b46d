namespace BRIO;

/// <summary>A reward that fell in a lesson, by its entry among the lesson's rewards.</summary>
public sealed record LessonRewardItemModel(int Id, int DropRank, int Quantity);

/// <summary>A wish for a festival's decks that fell in a lesson.</summary>
public sealed record LessonDropRequestModel(int Id, int EventId, int DropRank);
