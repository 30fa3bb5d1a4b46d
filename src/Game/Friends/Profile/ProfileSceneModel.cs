using Quill.Network;

namespace BRIO.Menu.Profile;

/// <summary>The places for titles.</summary>
public enum DegreeSetType { None, Main, Sub }

/// <summary>The player as others see them, and all titles.</summary>
public sealed class ProfileSceneModel
{
    public string Greeting { get; private set; } = "";

    /// <summary>The titles that the player wears: the main one, then the second. Each change makes a new list.</summary>
    public DegreeModel?[] SettingDegreeList { get; private set; } = [null, null];
    public int CardCount { get; private set; }
    public int ScenarioCount { get; private set; }
    public int LinkSkillCount { get; private set; }
    public int RecordingCount { get; private set; }
    public int ShowingCount { get; private set; }
    public int DegreeCount { get; private set; }
    public DateTime StartAt { get; private set; }
    public int PlayCount { get; private set; }

    /// <summary>All there are, earned or not, once they have been asked for.</summary>
    public DegreeModel[] PosessionDegreeList { get; private set; } = [];

    /// <summary>The player has yet to look at one of them.</summary>
    public bool HasNewDegree { get; private set; }

    public async Task RequestIndex()
    {
        var data = await new Api.Profile().Send();
        (Greeting, HasNewDegree) = (data.greeting, data.has_new_degree);
        (StartAt, PlayCount) = (TimeManager.GetDateTimeFromUnixTime(data.start_at), data.play_count);
        (CardCount, ScenarioCount, LinkSkillCount) = (data.card_count, data.card_scenario_count, data.link_skill_count);
        (RecordingCount, ShowingCount, DegreeCount) = (data.recording_count, data.showing_count, data.degree_count);
        SetDegrees(data.degree_list);
    }

    public static async Task RequestRename(string name) => UserModelManager.Instance.SetUserName((await new ProfileRename(name).Send()).player_name);

    public async Task RequestGreetingUpdate(string greeting)
    {
        var answer = await new ProfileGreetingUpdate(greeting).Send();
        Greeting = answer.greeting;
        AppNotificationModel.Add(answer.app_notification);
    }

    public async Task RequestDegreeIndex()
    {
        var answer = await new Api.Degree().Send();
        SetDegrees(answer.setting_degree_list);
        PosessionDegreeList = Array.ConvertAll(answer.degree_list, static degree => new DegreeModel(degree));
        NoticeModel.Instance.Remove(NoticeId.NewDegree);
        HasNewDegree = false;
    }

    public async Task RequestDegreeSet(DegreeSetType place, int degreeId) => SetDegrees((await new DegreeSet((int)place, degreeId).Send()).setting_degree_list);
    public async Task RequestDegreeRemove(DegreeSetType place) => SetDegrees((await new DegreeRemove((int)place).Send()).setting_degree_list);

    private void SetDegrees(Common.DegreeData[] list) =>
        SettingDegreeList = Array.ConvertAll(list, static degree => DegreeModel.Create(degree, isUnlock: true));

    public DegreeModel[] GetDegreeList(DegreeType type, bool isUnlock) =>
        Array.FindAll(PosessionDegreeList, degree => degree.Master.Type == type && (degree.IsUnlock || !isUnlock));

    /// <summary>The place in which the player wears a title, if they do.</summary>
    public DegreeSetType CheckType(DegreeModel model) => (DegreeSetType)(1 + Array.FindIndex(SettingDegreeList, degree => degree?.Id == model.Id));
}
