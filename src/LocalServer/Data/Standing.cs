using Engine;
using BRIO;

namespace LocalServer;

/// <summary>The progress of a player.</summary>
[SavedAs("Standing")]
public sealed class Standing
{
    public string name = "マネージャー";
    public int rank = 1, exp;
    public bool is_tutorial_end = true;
    public Api.Player.Answer.ContentsUnlockData unlocked = new();
    public List<Api.Player.Answer.HeroineData> heroines = [];
    public List<int> manuals_read = [];
    public List<int> navigations = []; // guided first visits still to come

    /// <summary>The experience that the next rank takes.</summary>
    public int NextExp(MasterAssets master) => master.RankRule().Exp + master.RankRule().MoreExp * (rank - 1);
}
