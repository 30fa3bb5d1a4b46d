using System.Globalization;

namespace BRIO.Menu.Housing;

public enum AreaType
{
    Invalid, Out, Cafe, LessonRoom, ChangingRoom, Office, PresidentRoom, StrageRoom, RoofTop,
    RouteOutToEntrance = 1000, RouteEntranceToOut,
    RouteEntranceToCafe = 2000, RouteOutToCafe, RouteCafeToEntrance, RouteCafeToOut,

    /// <summary>The mirror of the changing room, past which all go who have a lesson.</summary>
    Mirror = 3000,
}

/// <summary>The actions of heroines in the building. Up to <see cref="Dance"/> the numbers are those of the motions.</summary>
public enum ActionType
{
    None, Wait, WaitSpeak,
    Jump = 5, Agree, Disagree, Suprise, Down, Motivated, Happy, Angry, Sad, Fun, Yawn,
    Vocal = 18, Sing, VoiceOver, DeepBreath, PoseA, Dance,
    ChangeCostume = 1001,
    Custom001 = 2001, Sleep, Knead, Fish,
}

/// <summary>Special things about a day.</summary>
[Flags]
public enum Occasion { Rain = 1, Feast = 2 }

/// <summary>When something is done that isn't always done.</summary>
/// <param name="Times">At which times of day; nothing stands for all.</param>
/// <param name="Occasions">On which occasions; nothing stands for any day.</param>
public readonly record struct Moment(TimeType Times, Occasion Occasions)
{
    /// <summary>Reads "Night Rain".</summary>
    public static Moment Of(IEnumerable<string> words)
    {
        var moment = new Moment();
        foreach (var word in words)
            moment = Enum.TryParse<TimeType>(word, out var time) ? moment with { Times = moment.Times | time }
                : moment with { Occasions = moment.Occasions | Enum.Parse<Occasion>(word) };
        return moment;
    }

    /// <summary>Whether it is done now.</summary>
    public bool Fits(Moment now) => (Times == 0 || (Times & now.Times) != 0) && (Occasions == 0 || (Occasions & now.Occasions) != 0);
}

/// <summary>Where everybody is at which time, and what they do there.</summary>
public sealed class HousingActionMasterAssets : DataAsset
{
    [Authored] private HousingHeroineActionMaster[] heroineActionList = [];

    /// <summary>The actions of all who have nothing of their own to do in a place.</summary>
    [Authored] private HousingHeroineActionInfo[] everyone = [];

    public HousingHeroineActionMaster[] HeroineActionlist => heroineActionList;

    public HousingHeroineActionMaster? GetHeroineAction(int heroineId)
    {
        var found = Array.Find(heroineActionList, master => master.HeroineId == heroineId);
        found?.Action.Join(everyone);
        return found;
    }
}

public sealed class HousingHeroineActionMaster
{
    public int HeroineId { get; set; }
    public HousingHeroineScheduleData Schedule { get; set; } = new();
    public HousingHeroineActionData Action { get; set; } = new();
    public HousingHeroineRouteData Route { get; set; } = new();
}

/// <summary>A timetable for each day of the cycle.</summary>
public sealed class HousingHeroineScheduleData
{
    public DayScheduleData[] dataList = [];

    public ScheduleData GetData(int day, int minutes)
    {
        var entries = dataList[day].DataList;
        return Array.FindLast(entries, entry => entry.Minutes <= minutes) ?? entries[0];
    }
}

public sealed class DayScheduleData
{
    public ScheduleData[] DataList { get; private set; } = [];

    /// <summary>Written as "0 Out, 385 RoofTop": from which minute on she belongs where.</summary>
    public string Hours
    {
        get => string.Join(", ", DataList.Select(static entry => $"{entry.Minutes} {entry.AreaType}"));
        set => DataList = Words.Pairs(value, static (minutes, area) => new ScheduleData(Words.Number(minutes), Enum.Parse<AreaType>(area)));
    }
}

public sealed record ScheduleData(int Minutes, AreaType AreaType);

/// <summary>The place of a heroine in each area.</summary>
public sealed class HousingHeroineRouteData
{
    public HousingHeroineRouteInfo[] infoList = [];

    /// <param name="areaType">The area.</param>
    /// <param name="day">From 1.</param>
    public int GetRouteId(AreaType areaType, int day) =>
        Array.Find(infoList, info => info.Area == areaType) is { } found && day >= 1 && day <= found.Ids.Length ? found.Ids[day - 1] : 1;
}

public sealed class HousingHeroineRouteInfo
{
    public AreaType Area { get; set; }
    public int[] Ids { get; private set; } = [];

    /// <summary>The numbers of her places, one for each day of the cycle.</summary>
    public string Days
    {
        get => string.Join(' ', Ids);
        set => Ids = Array.ConvertAll(value.Split(' '), Words.Number);
    }
}

/// <summary>The actions of a heroine, by area.</summary>
public sealed class HousingHeroineActionData
{
    public HousingHeroineActionInfo[] infoList = [];
    private bool isJoined;

    public HousingHeroineActionInfo? GetActionInfo(AreaType areaType) => Array.Find(infoList, info => info.areaType == areaType);

    /// <summary>Adds what all do to what is her own.</summary>
    internal void Join(HousingHeroineActionInfo[] everyone)
    {
        if (isJoined)
            return;
        isJoined = true;
        infoList =
        [
            .. everyone.Select(Join),
            .. infoList.Where(own => !Array.Exists(everyone, all => all.areaType == own.areaType)),
        ];

        HousingHeroineActionInfo Join(HousingHeroineActionInfo all) =>
            new() { areaType = all.areaType, actionLotInfo = [.. GetActionInfo(all.areaType)?.actionLotInfo ?? [], .. all.actionLotInfo] };
    }
}

/// <summary>The actions that can be done in an area, of which chance chooses.</summary>
public sealed class HousingHeroineActionInfo
{
    public sealed record LotInfo(int Weight, ActionType Action, bool IsLoop, Moment When);

    public AreaType areaType;
    public LotInfo[] actionLotInfo = [];
    private LotInfo? info;

    public ActionType Action => info?.Action ?? ActionType.Wait;
    public bool IsLoop => info?.IsLoop ?? true;

    /// <summary>Written as "WaitSpeak 3, Sing 5 Night, Down 4 Rain": what, how likely, and when if not at any time. "once" ends by itself.</summary>
    public string Actions
    {
        get => string.Join(", ", actionLotInfo.Select(static lot => $"{lot.Action} {lot.Weight}"));
        set => actionLotInfo = Array.ConvertAll(value.Split(','), static text =>
        {
            var words = text.Trim().Split(' ');
            var (action, weight) = (Enum.Parse<ActionType>(words[0]), Words.Number(words[1]));
            return new LotInfo(weight, action, !words.Contains("once"), Moment.Of(words[2..].Where(static word => word != "once")));
        });
    }

    public void Lot(Moment now) => Lot(Array.FindAll(actionLotInfo, lot => lot.When.Fits(now)));

    private void Lot(LotInfo[] infoList)
    {
        var left = Run.Random.Range(0, infoList.Sum(static lot => lot.Weight));
        info = null;
        foreach (var lot in infoList)
        {
            if (left < lot.Weight)
            {
                info = lot;
                return;
            }
            left -= lot.Weight;
        }
    }
}

/// <summary>Reads the short texts of timetables. What is wrong in them is told when the content is built.</summary>
internal static class Words
{
    public static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    public static T[] Pairs<T>(string text, Func<string, string, T> read) => Array.ConvertAll(text.Split(','), pair =>
        pair.Trim().Split(' ') is [var first, var second] ? read(first, second) : throw new FormatException($"\"{pair}\" should be two words"));
}
