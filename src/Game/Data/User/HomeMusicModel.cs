using BRIO.Sound;

namespace BRIO.Menu.Home;

/// <summary>A place of the agency's music player, or a song that the player owns.</summary>
public sealed class HomeMusicModel
{
    public HomeMusicModel(Api.Player.Answer.MusicData data)
    {
        (SlotId, Id) = (data.slot_id, data.music_id);
        Refresh();
    }

    public HomeMusicModel(Api.HousingMusicList.Answer.MusicData data)
    {
        (Id, IsNew, ExternalLocation) = (data.id, data.is_new, data.external_location);
        Refresh();
    }

    /// <summary>The place; 0 for a song by itself.</summary>
    public int SlotId { get; }

    /// <summary>The song; 0 for an empty place.</summary>
    public int Id { get; private set; }

    /// <summary>Where the song is sold; empty if nowhere.</summary>
    public string ExternalLocation { get; } = "";
    public bool IsNew { get; private set; }

    public ItemModel? Item { get; private set; }
    public HousingMusicMasterModel? Master { get; private set; }
    public CueSheetCommand CueSheetCommand => new(CueSheetType.Bgm, Id);

    public ItemType Type => ItemType.Music;
    public bool IsEmpty => Id == 0;
    public bool IsPlaying => CriSoundManager.IsInitialized && CueSheetCommand.CueSheetName == CriSoundManager.BgmManager.GetPlayingCueSheetName();
    public bool IsPurchasable => ExternalLocation != "";

    public void Refresh()
    {
        Item = IsEmpty ? null : new ItemModel(ItemType.Music, Id, 0);
        Master = IsEmpty ? null : MasterModelManager.Instance.GetHousingMusic(Id);
    }

    public void SetData(HomeMusicModel? model)
    {
        (Id, IsNew) = (model?.Id ?? 0, false);
        Refresh();
    }

    public void Play() => CriSoundManager.BgmManager.Load(CueSheetCommand,
        static sheet => CriSoundManager.BgmManager.Play(sheet, cueName: null, volumeRate: 1, fadeTime: 1, isLoop: true));

    /// <summary>Puts a song into this place; 0 empties it.</summary>
    public async Task RequestUpdate(int id)
    {
        await new Api.HousingMusicUpdate(SlotId, id).Send();
        Id = id;
        Refresh();
    }
}
