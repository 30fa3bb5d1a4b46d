namespace BRIO;

/// <summary>Something new that waits for the player. The menus show a badge for it.</summary>
public enum NoticeId
{
    None, UnreadNews, Mission, MissionReword, BeginnerMission, NewFollower,
    HousingEquipment = 7, HousingNewInterior, HousingNewMusic, NewGacha, HasFreeGacha, HasGachaTicket,
    NewExchange = 15, UpdateExchange, UnreadStory, NewShowing, NewEvent, NewDegree, NewShopItem,
    NewShowingChapter = 24, CoinGet, GradeFesEnding,
}

/// <summary>All that waits for the player, the most urgent first. Whoever shows it to them takes it out.</summary>
public sealed class NoticeModel : SingletonClass<NoticeModel>
{
    public List<NoticeId> NoticeIdList { get; set; } = [];

    public bool HasNotice(NoticeId id) => NoticeIdList.Contains(id);

    /// <summary>An empty list changes nothing.</summary>
    public void SetData(int[]? noticeList)
    {
        if (noticeList is { Length: > 0 })
            Sort(noticeList.Select(static id => (NoticeId)id));
    }

    public void Add(NoticeId id)
    {
        if (!HasNotice(id))
            Sort(NoticeIdList.Append(id));
    }

    public void Remove(NoticeId id) => NoticeIdList.Remove(id);

    /// <summary>Whether it counts. Of the gacha's notices only the best does.</summary>
    public bool IsEnable(NoticeId id) => id switch
    {
        NoticeId.HasFreeGacha => !HasNotice(NoticeId.NewGacha),
        NoticeId.HasGachaTicket => !HasNotice(NoticeId.NewGacha) && !HasNotice(NoticeId.HasFreeGacha),
        NoticeId.CoinGet => false,
        _ => true,
    };

    public int Count() => NoticeIdList.Count(IsEnable);

    public static int GetDisplayOrder(NoticeId id) => (int)id + id switch
    {
        NoticeId.HasFreeGacha => 1000,
        NoticeId.NewGacha or NoticeId.NewExchange or NoticeId.GradeFesEnding => 2000,
        NoticeId.Mission or NoticeId.MissionReword or NoticeId.BeginnerMission or NoticeId.HousingEquipment or NoticeId.HasGachaTicket
            or NoticeId.UpdateExchange or NoticeId.NewEvent or NoticeId.NewDegree or NoticeId.NewShopItem => 3000,
        NoticeId.UnreadNews or NoticeId.HousingNewInterior or NoticeId.HousingNewMusic or NoticeId.UnreadStory or NoticeId.NewShowing
            or NoticeId.NewShowingChapter => 4000,
        NoticeId.NewFollower => 6000,
        _ => 9000,
    };

    private void Sort(IEnumerable<NoticeId> ids) => NoticeIdList = [.. ids.OrderBy(GetDisplayOrder)];
}
