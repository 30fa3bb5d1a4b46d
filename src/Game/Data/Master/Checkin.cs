namespace BRIO;

// Degrees are in hundred-thousandths, as exactly as players tell where they are.

/// <summary>A place of the town where players can go.</summary>
public sealed partial record CheckinPlaceMasterModel(int Id, string Name, int Latitude, int Longitude);

/// <summary>Something to go out for: its description lets players guess where. It comes again each year.</summary>
/// <param name="HeroineId">The heroine who is there.</param>
/// <param name="Message">Her words to a player who has come.</param>
public sealed partial record CheckinMasterModel(
    int Id, int Month, int Day, int Days, int PlaceId, int HeroineId, string Name, string Description, string Message, RewardMasterModel[] Rewards);
