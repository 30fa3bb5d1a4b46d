namespace BRIO;

/// <summary>The songs that the player has put into the agency's music player, one after the other.</summary>
partial class BGMManager
{
    /// <summary>In a list of songs: no list any more.</summary>
    public const int BGMDeleteId = -1;

    private int[] playListIds = [];

    /// <summary>The songs that can be played; the list holds their sheets as long as it lasts.</summary>
    private CueSheetCommand[] playListCommands = [];

    private Action? readyEvent;
    private int nowPlayListIndex;
    private int[] slots = [];
    private bool hasEnded;

    /// <summary>The list is loaded, and goes on by itself when a piece ends.</summary>
    public bool IsReadyPlayList { get; private set; }

    /// <summary>Takes a new list; 0 is an empty place, and nothing but those leaves the list as it is.</summary>
    /// <param name="bgmIds">In the order of playing.</param>
    /// <param name="completedEvent">Called when the list is ready, or at once if it is already.</param>
    public void SetPlayList(int[] bgmIds, Action? completedEvent)
    {
        var songs = Array.FindAll(bgmIds, static id => id != 0);
        if (songs.Length == 0)
            return;
        if (songs.Contains(BGMDeleteId))
        {
            Stop(ShortFadeTime);
            Replace([], []);
            (IsReadyPlayList, readyEvent) = (false, null);
            return;
        }
        readyEvent += completedEvent;
        if (songs.AsSpan().SequenceEqual(playListIds))
        {
            if (IsReadyPlayList)
                Ready();
            return;
        }
        (IsReadyPlayList, nowPlayListIndex, playListIds) = (false, 0, songs);
        Load(songs, loaded =>
        {
            // Meanwhile there may be another list.
            if (playListIds != songs)
            {
                Array.ForEach(loaded, static command => command.Release());
                return;
            }
            Replace(songs, Array.FindAll(loaded, static command => command.IsLoaded));
            Ready();
        });
    }

    private void Replace(int[] ids, CueSheetCommand[] songs)
    {
        var old = playListCommands;
        (playListIds, playListCommands) = (ids, songs);
        Array.ForEach(old, static command => command.Release());
    }

    private void Ready()
    {
        IsReadyPlayList = true;
        var callbacks = readyEvent;
        readyEvent = null;
        callbacks?.Invoke();
    }

    /// <summary>Plays the present song of the list, if there is any.</summary>
    public void PlayFromPlayList()
    {
        if (playListCommands.Length == 0)
            return;
        // The music takes a hold of its own, for the list may change while it plays.
        var song = playListCommands[nowPlayListIndex];
        Load(new CueSheetCommand(song.CueSheetType, song.CueSheetName), own => Play(own, null, 1, UsualFadeTime, playListCommands.Length == 1));
    }

    private void Update()
    {
        FollowSlots();
        var wasEnded = hasEnded;
        hasEnded = CriAtomSourceExtensions.IsPlayEnd(ActiveSoundSource);
        if (!hasEnded || wasEnded || !IsReadyPlayList || playListCommands.Length == 0)
            return;
        nowPlayListIndex = (nowPlayListIndex + 1) % playListCommands.Length;
        PlayFromPlayList();
    }

    /// <summary>Takes over what the player changes in the music player.</summary>
    private void FollowSlots()
    {
        var music = UserModelManager.Instance.MusicList;
        var isSame = music.Length == slots.Length;
        for (var i = 0; isSame && i < slots.Length; i++)
            isSame = music[i].Id == slots[i];
        if (isSame)
            return;
        slots = UserModelManager.Instance.MusicIds;
        SetPlayList(slots, null);
    }

    public void Release()
    {
        Replace([], []);
        for (var i = 0; i < commands.Length; i++)
            Hold(i, null);
    }
}
