using BRIO.Menu.Scenario;

namespace BRIO.Menu.LoginBonus;

public enum LoginBonusType { Normal = 1, Event, Scenario, Birthday, EventScenario, Total, Comeback, Simple, CountDown, PurchaseLoginBonus }

/// <summary>Something that the player got for coming today. It lies in their present box already.</summary>
public sealed class LoginBonusModel(Api.Home.Answer.LoginBonusData data)
{
    private const int IdOfHeroine = 1000;

    public int Id => data.id;
    public string Name => data.name;
    public LoginBonusType Type => (LoginBonusType)data.type;

    /// <summary>The heroine whose birthday it is.</summary>
    public int HeroineId => Id % IdOfHeroine;
    public HeroineMasterModel? HeroineMaster => MasterModelManager.Instance.GetHeroine(HeroineId);

    /// <summary>The gift of each day of the sheet.</summary>
    public ItemModel[] BonusList { get; } = ItemModel.Create(data.bonus_list);

    /// <summary>In Unix seconds.</summary>
    public long StartAt => data.start_at;
    public long EndAt => data.end_at;
    public bool HasPeriod => StartAt != 0 && EndAt != 0;

    /// <summary>Today's gift.</summary>
    public LoginBonusGetModel GetInfo { get; } = new(data.get_info);

    /// <summary>Tomorrow's. Only the daily sheet begins anew after its last day.</summary>
    public ItemModel? NextItem => BonusList.ElementAtOrDefault(IsLastDay && Type == LoginBonusType.Normal ? 0 : GetInfo.BonusNumber);
    private bool IsLastDay => GetInfo.BonusNumber == BonusList.Length;

    public BannerModel? Banner { get; } = BannerModel.HasData(data.banner) ? new BannerModel(data.banner) : null;
    public int TotalLoginDays => data.total_login_days;
    public int EventId => data.event_id;

    /// <summary>The place that the picture leaves for the item.</summary>
    public int LayoutId => data.layout_id;

    /// <summary>The player has seen it.</summary>
    public bool IsEnd { get; private set; }

    public void End() => IsEnd = true;

    public bool IsReadScenario { get; private set; }

    /// <summary>The bonus opens with a story, which has not been told yet.</summary>
    public bool HasScenario => Type is LoginBonusType.Scenario or LoginBonusType.EventScenario && GetInfo.BonusIndex == 0 && !IsReadScenario;

    /// <summary>
    /// Loads the story of the bonus, which leads on to the bonuses. Answers whether there is a story to tell: one that can't be had is
    /// left out.
    /// </summary>
    public async Task<bool> LoadgScenario()
    {
        IsReadScenario = true;
        var story = ScenarioModel.Instance;
        story.ReturnTo = new(SceneType.LoginBonus);
        var hasStory = false;
        await ScreenStep.Await(null, (done, _) =>
        {
            if (Type == LoginBonusType.EventScenario)
                story.LoadModel(EventId, listIndex: 0, Found, done);
            else
                story.LoadModel(Id, isVoice: true, Name, Found, done);

            void Found()
            {
                hasStory = true;
                done();
            }
        });
        return hasStory;
    }
}

public sealed class LoginBonusGetModel(Api.CommonHome.GetInfoData data)
{
    /// <summary>The day of the sheet that is today, from 0.</summary>
    public int BonusIndex => BonusNumber - 1;

    /// <summary>The day for players to read, from 1.</summary>
    public int BonusNumber => data.bonus_index;
    public ItemModel BonusItem { get; } = new(data.bonus_item);
}

/// <summary>The bonuses of a day, in their order, and who hands them over.</summary>
public sealed class LoginBonusSceneModel(Api.Home.Answer.LoginBonusData[] dataList)
{
    public LoginBonusModel[] LoginBonusList { get; } = Array.ConvertAll(dataList, static data => new LoginBonusModel(data));

    /// <summary>The next one that the player has not seen; none when all is done.</summary>
    public LoginBonusModel? Current => Array.Find(LoginBonusList, static bonus => !bonus.IsEnd);

    // Of those who stand on the home screen, each may come more than once.
    public HomeHeroineModel? NormalLoginBonusHeroine { get; } = Draw();
    public HomeHeroineModel? TotalLoginBonusHeroine { get; } = DrawFor(LoginBonusType.Total, dataList);
    public HomeHeroineModel? ComebackLoginBonusHeroine { get; } = DrawFor(LoginBonusType.Comeback, dataList);

    private static HomeHeroineModel? DrawFor(LoginBonusType type, Api.Home.Answer.LoginBonusData[] dataList) =>
        Array.Exists(dataList, data => data.type == (int)type) ? Draw() : null;

    private static HomeHeroineModel? Draw() => UserModelManager.Instance.CurrentHomeHeroineDeck is { HeroineCount: > 0 } deck ? deck.GetRandom() : null;
}
