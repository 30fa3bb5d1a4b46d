namespace BRIO;

/// <summary>Has something else to show in each season.</summary>
public sealed class Seasonal : Component
{
    /// <summary>From spring to winter.</summary>
    [Authored] private SceneObject[] seasons = [];

    protected override void Created() => ShowToday();

    public void ShowToday() => Show(TimeManager.GetSeason(TimeManager.Instance.GetCurrentDateTime()));

    public void Show(int season)
    {
        for (var i = 0; i < seasons.Length; i++)
            seasons[i].Active = i == season;
    }
}
