namespace BRIO.Menu.Housing;

/// <summary>What the server knows of the building.</summary>
public sealed class HousingSceneModel
{
    public HousingHeroineModel[] HeroineList { get; private set; } = [];

    public async Task RequestIndex()
    {
        var data = await new Api.Housing().Send();
        UserModelManager.Instance.SetItemQuantity(ItemTypeId.CurrencyCoin, data.coin);
        HeroineList = Array.ConvertAll(data.heroine_list, static heroine => new HousingHeroineModel(heroine));
    }
}
