namespace BRIO;

// The least of what belongs to the stage that lets sounds run. Whoever builds the real thing deletes it here.

/// <summary>What heroines react to.</summary>
public enum SituationType
{
    Invalid, LoginBonus, Home, HomeMorning, HomeNoon, HomeNight, HomeMidNight, HomeNotice, RecordingRankS, RecordingRankABC, RecordingRankD,
    PortalRank1, PortalRank2, PortalRank3, PortalGift, PortalGiftFavorite, CardTop, PortalFirst, TotalLoginBonus, ComebackLoginBonus, PortalGiftLevelup,
    HomeCard = 101, HomeEvent, PortalSpecialGift, Archive = 201,
}

public static class SituationAsset
{
    public readonly record struct SituationSet(SituationType type, int situationId);
}
