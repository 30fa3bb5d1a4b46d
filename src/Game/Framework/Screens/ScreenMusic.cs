using BRIO.Sound;

namespace BRIO;

/// <summary>The music that a scene or one of its screens asks for.</summary>
internal static class ScreenMusic
{
    private const int Stop = -1;
    private const float StopTime = 0.25f;
    private const float FadeTime = 1;

    /// <summary>Seconds after which a screen opens without its music.</summary>
    private const float Patience = 5;

    /// <param name="screen">The screen that asks.</param>
    /// <param name="isEnablePlayList">Prefers what the player has chosen.</param>
    /// <param name="bgmId">0 leaves the music as it is, -1 stops it.</param>
    /// <param name="onCompleted">Called once, when it plays.</param>
    public static void Play(Component screen, bool isEnablePlayList, int bgmId, Action onCompleted)
    {
        var music = CriSoundManager.BgmManager;
        var isPlayList = isEnablePlayList && UserModelManager.Instance.IsChangeMusic;
        if (music is null || (!isPlayList && bgmId == 0))
        {
            onCompleted();
            return;
        }
        Action? waiting = onCompleted;
        if (isPlayList && music.IsReadyPlayList)
            PlayList();
        else if (isPlayList)
            screen.Once(() => music.IsReadyPlayList, PlayList);
        else if (bgmId == Stop)
        {
            music.Stop(StopTime);
            End();
        }
        else
        {
            music.Load(bgmId, command =>
            {
                music.Play(command, null, 1, FadeTime, true);
                End();
            });
        }
        if (waiting is not null)
            screen.AfterReal(Patience, End);

        void PlayList()
        {
            music.PlayFromPlayList();
            End();
        }

        void End()
        {
            var callback = waiting;
            waiting = null;
            callback?.Invoke();
        }
    }
}
