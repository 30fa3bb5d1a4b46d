namespace BRIO.Menu.Portal;

/// <summary>What the screens of the heroines' rooms share, and the choice of backgrounds for home.</summary>
public sealed class PortalSceneModel
{
    private const int DefaultBackgroundId = 4;

    private static readonly RunLocal<int> CurrentHeroineId = new(static () => 1);

    /// <summary>What a background is chosen for.</summary>
    public enum BackgroundType { Home = 1, Portal }

    /// <summary>Whose room opens next; the last one that was visited, unless somebody has said otherwise.</summary>
    public static int PreSelectedHeroineId => CurrentHeroineId.Value;

    public static void SetHeroineId(int heroineId) => CurrentHeroineId.Value = heroineId;

    /// <summary>The heroines by their units, which come in the order in which the list names them.</summary>
    public PortalUnitModel[] UnitList { get; private set; } = [];
    public PortalHeroineModel[] HeroineList { get; private set; } = [];
    public PortalHeroineModel? CurrentHeroine { get; private set; }

    // The player's own items, so that their quantities are up to date
    public ItemModel[] GiftItemList { get; private set; } = [];
    public ItemModel? SkillResetItem { get; private set; }

    public PortalFavoriteGiftMasterModel[] FavoriteGiftMasterList { get; private set; } = [];
    public bool HasNewBackground { get; private set; }

    /// <summary>As the server last told it.</summary>
    public PortalBackgroundModel[] BackgroundList { get; private set; } = [];
    public PortalBackgroundModel[] UnlockedBackgroundList => Array.FindAll(BackgroundList, static background => background.IsUnlocked);
    public PortalBackgroundModel? DefaultBackground => Array.Find(BackgroundList, static background => background.BackgroundId == DefaultBackgroundId);

    /// <param name="onCompleted">All heroines are known, and one of them is chosen.</param>
    /// <param name="onError">Without it the player is told.</param>
    public void RequestIndex(Action? onCompleted, Api.ErrorDelegate? onError = null)
    {
        var command = new Api.Portal();
        command.Play(() =>
        {
            SetData(command.ResponseData);
            onCompleted?.Invoke();
        }, onError ?? Tell);
    }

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
        if ((Array.Find(HeroineList, static heroine => heroine.Id == PreSelectedHeroineId) ?? HeroineList.FirstOrDefault()) is { } chosen)
            SelectHeroine(chosen);
    }

    public void SelectHeroine(PortalHeroineModel heroine)
    {
        SetHeroineId(heroine.Id);
        CurrentHeroine = heroine;
        heroine.Gift.SetGift(GiftItemList);
    }

    public void RequestBackgroundList(BackgroundType backgroundType, Action? onCompleted, Api.ErrorDelegate? onError = null)
    {
        var command = new Api.PortalBackgroundList((int)backgroundType);
        command.Play(() =>
        {
            BackgroundList = Array.ConvertAll(command.ResponseData.background_list, static background => new PortalBackgroundModel(background));
            HasNewBackground = false;
            onCompleted?.Invoke();
        }, onError ?? Tell);
    }

    public void RequestBackgroundUnlock(int managerId, Action? onCompleted)
    {
        var command = new Api.PortalBackgroundUnlock(managerId);
        command.Play(() =>
        {
            UserModelManager.Instance.SetItemData(command.ResponseData.unlock_item);
            onCompleted?.Invoke();
        }, Tell);
    }

    internal static void Tell(Api.NetworkException error) => PopupManager.Instance.Error(error);
}

/// <summary>Heroines who belong together.</summary>
public sealed record PortalUnitModel(int Id, PortalHeroineModel[] HeroineList);
