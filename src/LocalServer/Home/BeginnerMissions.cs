using BRIO;

namespace LocalServer;

/// <summary>The first things to try in the agency. They can be seen in the player's state, so nobody has to count them.</summary>
internal static class BeginnerMissions
{
    /// <summary>Who has come this far is no beginner.</summary>
    private const int LastRank = 10;

    private static readonly Func<Account, bool>[] Missions =
    [
        static player => player.Get<Standing>().manuals_read.Contains((int)ManualId.TutorialEnd),
        static player => player.Get<Wardrobe>().worn.Count > 0,
        static player => player.Get<Places>().home != new Places().home,
        static player => player.Get<CardBox>().cards.Exists(static card => card.level > 1),
        static player => player.Get<Standing>().rank > 1,
    ];

    public static Api.Home.Answer.BeginnerMissionData For(Account player)
    {
        if (player.Get<Standing>().rank >= LastRank)
            return new();
        var cleared = Missions.Count(mission => mission(player));
        return new()
        {
            part = 1, clear_count = cleared, mission_count = Missions.Length, is_reward = cleared == Missions.Length,
            complete_reward = new() { type = (int)ItemType.GachaTicket, id = 1, quantity = 1 },
        };
    }
}
