namespace BRIO.Menu.Portal;

/// <summary>The state that the screens of the heroines' rooms share, and the choice of backgrounds for home.</summary>
public sealed class PortalSceneModel
{
    private const int DefaultBackgroundId = 4;

    private static readonly RunLocal<int> Visited = new(static () => 1);

    /// <summary>The place that a background is chosen for.</summary>
    public enum BackgroundType { Home = 1, Portal }

    /// <summary>The heroine who was visited last. The rooms open with her.</summary>
    public static int VisitedHeroineId { get => Visited.Value; set => Visited.Value = value; }

    /// <summary>The heroines by their units, which come in the order in which the list names them.</summary>
    public PortalUnitModel[] UnitList { get; private set; } = [];
    public PortalHeroineModel[] HeroineList { get; private set; } = [];
    public PortalHeroineModel? CurrentHeroine { get; private set; }

    // The player's own items, so that their quantities are up to date
    public ItemModel[] GiftItemList { get; private set; } = [];
    public ItemModel? SkillResetItem { get; private set; }

    public PortalFavoriteGiftMasterModel[] FavoriteGiftMasterList { get; private set; } = [];
    public bool HasNewBackground { get; private set; }

    /// <summary>The backgrounds, as the server last told them.</summary>
    public PortalBackgroundModel[] BackgroundList { get; private set; } = [];
    public PortalBackgroundModel[] UnlockedBackgroundList => Array.FindAll(BackgroundList, static background => background.IsUnlocked);
    public PortalBackgroundModel? DefaultBackground => Array.Find(BackgroundList, static background => background.BackgroundId == DefaultBackgroundId);

    /// <summary>Asks for the heroines, and chooses one of them.</summary>
    public async Task RequestIndex() => SetData(await new Api.Portal().Send());

    private void SetData(Api.Portal.Answer data)
    {
        var user = UserModelManager.Instance;
        SkillResetItem = user.SetItemData(data.skill_reset_item);
        GiftItemList = [.. user.SetItemData(data.gift_item_list).OfType<ItemModel>()];
        FavoriteGiftMasterList = Array.ConvertAll(data.favorite_master_list, static row => new PortalFavoriteGiftMasterModel(row));
        HasNewBackground = data.has_new_background;
        if (HeroineList.Length == 0)
        {
            HeroineList = Array.ConvertAll(data.heroine_list, heroine => new PortalHeroineModel(heroine, FavoriteGiftMasterList));
            UnitList = [.. HeroineList.GroupBy(static heroine => heroine.Master.UnitId).Select(static unit => new PortalUnitModel(unit.Key, [.. unit]))];
        }
        else
            foreach (var heroine in data.heroine_list)
                Array.Find(HeroineList, known => known.Id == heroine.heroine_id)?.SetData(heroine, FavoriteGiftMasterList);
        if ((Array.Find(HeroineList, static heroine => heroine.Id == VisitedHeroineId) ?? HeroineList.FirstOrDefault()) is { } chosen)
            SelectHeroine(chosen);
    }

    public void SelectHeroine(PortalHeroineModel heroine)
    {
        VisitedHeroineId = heroine.Id;
        CurrentHeroine = heroine;
        heroine.Gift.SetGift(GiftItemList);
    }

    public async Task RequestBackgroundList(BackgroundType backgroundType)
    {
        var data = await new Api.PortalBackgroundList((int)backgroundType).Send();
        BackgroundList = Array.ConvertAll(data.background_list, static background => new PortalBackgroundModel(background));
        HasNewBackground = false;
    }

    public static async Task RequestBackgroundUnlock(int managerId) =>
        UserModelManager.Instance.SetItemData((await new Api.PortalBackgroundUnlock(managerId).Send()).unlock_item);
}

/// <summary>Heroines who belong together.</summary>
public sealed record PortalUnitModel(int Id, PortalHeroineModel[] HeroineList);
