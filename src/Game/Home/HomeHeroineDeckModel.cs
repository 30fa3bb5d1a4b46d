namespace BRIO;

/// <summary>How far away the heroines of the home screen stand.</summary>
public enum HomeHeroineDistance { Near = 1, Middle, Far }

/// <summary>One to four heroines who can stand on the home screen together.</summary>
public sealed class HomeHeroineDeckModel
{
    public HomeHeroineDeckModel(Api.Common.HomeHeroineDeckData data)
    {
        HeroineList = Array.ConvertAll(data.heroine_list, static heroine => new HomeHeroineModel(heroine));
        SetData(data);
    }

    /// <summary>As it is before the player has ever changed it.</summary>
    public HomeHeroineDeckModel(long id)
    {
        (Id, IsMain, Distance) = (id, id == 1, HomeHeroineDistance.Far);
        int[] heroines = id switch
        {
            1 => [1],
            2 => [10, 7],
            3 => [10, 1, 7],
            4 => [1, 2, 3, 4],
            _ => [],
        };
        HeroineList = Array.ConvertAll(heroines, static heroine => new HomeHeroineModel(heroine));
    }

    public long Id { get; private set; }

    /// <summary>The heroines from left to right. Their number never changes.</summary>
    public HomeHeroineModel[] HeroineList { get; }

    /// <summary>The home screen shows this one.</summary>
    public bool IsMain { get; private set; }
    public HomeHeroineDistance Distance { get; private set; }

    public int[] HeroineIdList => Array.ConvertAll(HeroineList, static heroine => heroine.Id);
    public int HeroineCount => HeroineList.Length;

    /// <summary>Keeps its heroines, which screens hold, and changes what they are.</summary>
    public void SetData(Api.Common.HomeHeroineDeckData data)
    {
        (Id, IsMain) = (data.id, data.is_main);
        for (var i = 0; i < Math.Min(HeroineList.Length, data.heroine_list.Length); i++)
            HeroineList[i].SetData(data.heroine_list[i]);
        Distance = (HomeHeroineDistance)data.distance;
    }

    public void SetIsMain(bool isMain) => IsMain = isMain;

    public int GetHeroineIndex(int heroineId) => GetHeroineIndex(HeroineIdList, heroineId);
    public static int GetHeroineIndex(int[] heroineIdList, int heroineId) => Array.IndexOf(heroineIdList, heroineId);

    public bool IsMatch(int[] heroineIdList) => heroineIdList.Length <= HeroineCount && HeroineIdList.AsSpan().StartsWith(heroineIdList);

    /// <summary>The group as it would be with a heroine in this place. If she stands in it already, the two change places.</summary>
    public int[] GetEditPreview(int index, int heroineId)
    {
        var ids = HeroineIdList;
        var place = GetHeroineIndex(ids, heroineId);
        if (place >= 0)
            ids[place] = ids[index];
        ids[index] = heroineId;
        return ids;
    }

    public HomeHeroineModel GetRandom() => HeroineList[Run.Random.Range(0, HeroineCount)];

    /// <summary>The more they are, the further away they have to stand.</summary>
    public bool IsEnableDistance(HomeHeroineDistance distance) => HeroineCount switch
    {
        1 => true,
        2 => distance is HomeHeroineDistance.Middle or HomeHeroineDistance.Far,
        3 or 4 => distance == HomeHeroineDistance.Far,
        _ => false,
    };

    // Requests. Nothing changes before the answer.

    public async Task RequestUpdate(int[] heroineIdList) => SetData((await new Api.DeckHomeHeroineUpdate(Id, heroineIdList).Send()).home_heroine_deck);

    public async Task RequestDistanceUpdate(HomeHeroineDistance distance)
    {
        await new Api.DeckHomeHeroineDistanceUpdate(Id, (int)distance).Send();
        Distance = distance;
    }

    public async Task RequestMain()
    {
        await new Api.DeckHomeHeroineMain(Id).Send();
        foreach (var deck in UserModelManager.Instance.HomeHeroineDeckList)
            deck.SetIsMain(deck.Id == Id);
    }
}
