using Engine;
using BRIO;
using BRIO.Menu.Portal;

namespace LocalServer;

/// <summary>The backgrounds that a player can use, and the one that the home screen has.</summary>
[SavedAs("Places")]
public sealed class Places
{
    private const int Night = 3, Evening = 2, Day = 1;

    /// <summary>Where the heroines can be on the home screen. A key is the id of the item that opens the place.</summary>
    private static readonly Place[] All =
    [
        new(1, 14, "事務所", 0), new(2, 4, "応接間", 4), new(3, 5, "資料室", 5), new(4, 7, "坂の下のカフェ", 0),
        new(5, 6, "商店街", 0), new(6, 8, "観覧車の公園", 0), new(7, 9, "事務所の丘", 0),
    ];

    public int home = 1;
    public List<int> unlocked = [.. All.Where(static place => place.Key == 0).Select(static place => place.Id)];
    public List<int> noticed = []; // those that the player knows they can open

    // Heroines also receive the player in their own rooms, whose numbers come after all others.
    private const int Rooms = 100;

    private sealed record Place(int Id, int Background, string Name, int Key);

    public Api.CommonPortal.BackgroundDetailData Home => AtAllHours(home, Find(home).Background);

    /// <summary>A key has come for a place.</summary>
    public bool HasNew(Purse purse) => Array.Exists(All, place => IsNew(place, purse));

    private bool IsNew(Place place, Purse purse) =>
        !unlocked.Contains(place.Id) && !noticed.Contains(place.Id) && purse.Find(ItemType.UnlockBackground, place.Key).quantity > 0;

    /// <summary>Where a heroine receives the player: in her own room, unless they have chosen something else.</summary>
    public static Api.CommonPortal.BackgroundDetailData RoomOf(int heroine, int place) =>
        place == 0 ? AtAllHours(Rooms + heroine, Rooms + heroine) : AtAllHours(place, place > Rooms ? place : Find(place).Background);

    private static Api.CommonPortal.BackgroundDetailData AtAllHours(int place, int background) =>
        new() { manager_id = place, background_id = background, noon_subtype_id = Day, evening_subtype_id = Evening, night_subtype_id = Night };

    /// <summary>The heroines' rooms are open to each other.</summary>
    public static Api.PortalBackgroundList.Answer.BackgroundData[] RoomList(World world) =>
        [.. Heroines(world).Select(static heroine => new Api.PortalBackgroundList.Answer.BackgroundData
        {
            manager_id = Rooms + heroine.Id, background_id = Rooms + heroine.Id, name = $"{heroine.LastName}の部屋", is_unlock = true, unlock_item = new(),
        })];

    public void CheckRoom(int id, World world)
    {
        if (!unlocked.Contains(id) && !Heroines(world).Any(heroine => Rooms + heroine.Id == id))
            throw new Refusal(NetworkResultCode.PortalNotBackground, "この背景はまだ使えません");
    }

    private static IEnumerable<HeroineMasterModel> Heroines(World world) => world.Master.HeroineMasterAsset.ModelList.Where(static heroine => !heroine.IsNpc);

    public Api.PortalBackgroundList.Answer.BackgroundData[] List(Purse purse) =>
    [
        .. from place in All
           let hasKey = place.Key != 0
           select new Api.PortalBackgroundList.Answer.BackgroundData
           {
               manager_id = place.Id, background_id = place.Background, name = place.Name,
               is_unlock = unlocked.Contains(place.Id), is_new = IsNew(place, purse),
               unlock_item = hasKey ? purse.Find(ItemType.UnlockBackground, place.Key) : new(), unlock_item_count = hasKey ? 1 : 0,
           },
    ];

    public void Use(int id)
    {
        if (!unlocked.Contains(id))
            throw new Refusal(NetworkResultCode.PortalNotBackground, "この背景はまだ使えません");
        home = id;
    }

    /// <summary>Takes the key, and says how many are left.</summary>
    public Common.ItemData Unlock(int id, Purse purse)
    {
        var place = Find(id);
        if (unlocked.Contains(id))
            throw new Refusal(NetworkResultCode.PortalBackgroundUnlock, "この背景はもう解放されています");
        var left = purse.Take(ItemType.UnlockBackground, place.Key, 1);
        unlocked.Add(id);
        return left;
    }

    /// <summary>Heroines in a place that there is not any more come home, and backgrounds that need no key are open.</summary>
    internal void Fit(Bonds bonds)
    {
        unlocked = [.. All.Where(place => place.Key == 0 || unlocked.Contains(place.Id)).Select(static place => place.Id)];
        home = unlocked.Contains(home) ? home : All[0].Id;
        foreach (var heart in bonds.hearts.Where(heart => heart.place is > 0 and <= Rooms && !unlocked.Contains(heart.place)))
            heart.place = 0;
    }

    private static Place Find(int id) => Array.Find(All, place => place.Id == id) ?? throw new Refusal(NetworkResultCode.PortalNotBackground, "背景が見つかりません");
}

internal sealed class HomeBackgroundUpdate() : Handler<Api.HomeBackgroundUpdate.RequestBody>("home/background_update")
{
    protected override Api.HomeBackgroundUpdate.Answer Answer(Call call, Api.HomeBackgroundUpdate.RequestBody asked)
    {
        var places = call.Account.Get<Places>();
        places.Use(asked.manager_id);
        return new() { background_detail = places.Home };
    }
}

/// <summary>Lists the backgrounds. Those that were new have been seen then.</summary>
internal sealed class PortalBackgroundList() : Handler<Api.PortalBackgroundList.RequestBody>("portal/background_list")
{
    protected override Api.PortalBackgroundList.Answer Answer(Call call, Api.PortalBackgroundList.RequestBody asked)
    {
        var places = call.Account.Get<Places>();
        var rooms = asked.background_type == (int)PortalSceneModel.BackgroundType.Portal ? Places.RoomList(call.World) : [];
        Api.PortalBackgroundList.Answer.BackgroundData[] all = [.. places.List(call.Account.Get<Purse>()), .. rooms];
        places.noticed.AddRange(all.Where(static place => place.is_new).Select(static place => place.manager_id));
        return new() { background_list = all };
    }
}

internal sealed class PortalBackgroundUnlock() : Handler<Api.PortalBackgroundUnlock.RequestBody>("portal/background_unlock")
{
    protected override Api.PortalBackgroundUnlock.Answer Answer(Call call, Api.PortalBackgroundUnlock.RequestBody asked) =>
        new() { unlock_item = call.Account.Get<Places>().Unlock(asked.manager_id, call.Account.Get<Purse>()) };
}
