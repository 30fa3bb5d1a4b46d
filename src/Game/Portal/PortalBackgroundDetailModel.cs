namespace BRIO.Menu.Portal;

/// <summary>A background that the player has chosen, with its look at each time of day.</summary>
public sealed class PortalBackgroundDetailModel
{
    /// <summary>None is chosen.</summary>
    public PortalBackgroundDetailModel() { }

    public PortalBackgroundDetailModel(Api.CommonPortal.BackgroundDetailData data)
    {
        if (data.manager_id == 0)
            return;
        (ManagerId, BackgroundId) = (data.manager_id, data.background_id);
        (NoonSubTypeId, EveningSubTypeId, NightSubTypeId) = (data.noon_subtype_id, data.evening_subtype_id, data.night_subtype_id);
    }

    public int ManagerId { get; set; }
    public int BackgroundId { get; set; }
    public int NoonSubTypeId { get; set; }
    public int EveningSubTypeId { get; set; }
    public int NightSubTypeId { get; set; }

    public bool IsValid => BackgroundId > 0;

    /// <summary>The picture for the hour that it is in Japan.</summary>
    public int NowSubTypeId => TimeManager.Instance.GetCurrentDateTime().Hour switch
    {
        < 6 or >= 18 => NightSubTypeId,
        >= 16 => EveningSubTypeId,
        _ => NoonSubTypeId,
    };
}
