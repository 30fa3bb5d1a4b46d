namespace BRIO.Menu.Portal;

/// <summary>Whether a heroine says a line on the home screen; some lines are for her room only.</summary>
public enum VoiceSettingType { Invalid = 1, On, Off }

/// <summary>A line in the list of a heroine's lines.</summary>
public sealed class PortalVoiceModel(int heroineId, Api.PortalVoiceList.Answer.VoiceData data)
{
    public VoiceModel Line { get; } = new(heroineId, data);
    public string Name => data.name;
    public bool IsUnlocked => data.is_unlocked;
    public string UnlockCondition => data.unlock_condition;
    public bool IsNew => data.is_new;
    public VoiceSettingType SettingType { get; private set; } = (VoiceSettingType)data.setting_type;

    public void SetSetting(VoiceSettingType type) => SettingType = type;
}

public sealed class PortalVoiceListModel(int heroineId, Api.PortalVoiceList.Answer data)
{
    public int HeroineId => heroineId;
    public PortalVoiceModel[] VoiceList { get; } = Array.ConvertAll(data.voice_list, voice => new PortalVoiceModel(heroineId, voice));

    public int UnlockCount => VoiceList.Count(static voice => voice.IsUnlocked);
    public int TotalCount => VoiceList.Length;

    /// <summary>Switches a line off, or on again.</summary>
    public async Task RequestSetting(PortalVoiceModel model)
    {
        var type = model.SettingType == VoiceSettingType.On ? VoiceSettingType.Off : VoiceSettingType.On;
        await new Api.PortalVoiceChange(HeroineId, model.Line.Id, (int)type).Send();
        model.SetSetting(type);
    }
}
