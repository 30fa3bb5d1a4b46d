using BRIO.Menu.Home;

namespace BRIO.Menu.Housing;

/// <summary>The records that the player has, and the slot of the music player that gets one.</summary>
public sealed class HousingMusicSceneModel : SingletonClass<HousingMusicSceneModel>
{
    /// <summary>Among the player's slots.</summary>
    public int SelectedSlotIndex { get; set; }

    /// <summary>Empty until they are asked for.</summary>
    public HomeMusicModel[] OwnedMusicList { get; private set; } = [];

    public HomeMusicModel SelectedSlotMusic => UserModelManager.Instance.MusicList[SelectedSlotIndex];
    public bool HasNoMusic => OwnedMusicList.Length == 0;

    public async Task RequestMusicList()
    {
        var data = await new Api.HousingMusicList().Send();
        OwnedMusicList = Array.ConvertAll(data.music_list, static music => new HomeMusicModel(music));
        NoticeModel.Instance.Remove(NoticeId.HousingNewMusic);
    }

    /// <summary>The next visitor asks for the records anew.</summary>
    public void Clear() => OwnedMusicList = [];
}
