/*
 * Follows a record from the music player's wheel into a slot and on to the music of other screens,
 * and checks that one can be listened to without being chosen. The tests walk through the scenes
 * by hand, turn the wheel with Turn, and compare the player's music list with the cue sheet that
 * the sound manager plays. Scene and Wheel look up the open music player at each use, so they work
 * only while that scene is loaded.
 */
using BRIO;
using BRIO.Menu.Housing;
using BRIO.Sound;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Housing;

/// <summary>The way from the building's music player to the music of other screens.</summary>
public sealed class MusicPlayerTests : ScreenTest
{
    private const int Kettle = 2, Pages = 6;

    public MusicPlayerTests() : base(SampleAccount.Weeks, downloads: false) => Playing.Enter(Run);

    private static SceneObject Scene => Run.Scenes.Find("HousingMusicPlayer")!.Roots[0];
    private static HousingMusicSelectUIController Wheel => Scene.GetBelow<HousingMusicSelectUIController>()!;
    private static string Song => CriSoundManager.BgmManager.GetPlayingCueSheetName();

    /// <summary>
    /// Steps the wheel one record at a time: from 2 to 5 takes three taps on "down". A negative
    /// selection means that none is settled yet, hence the waits before each comparison. The index
    /// must exist in the wheel, as a -1 from a failed search is never reached.
    /// </summary>
    private void Turn(int index)
    {
        Run.Until(static () => Wheel.CurrentSelectedIndex >= 0);
        while (Wheel.CurrentSelectedIndex != index)
        {
            Hand.Tap(Wheel.CurrentSelectedIndex < index ? "down" : "up");
            Run.Frames(5);
            Run.Until(static () => Wheel.CurrentSelectedIndex >= 0);
        }
        Run.Frames(40);
    }

    [Fact]
    public void What_is_put_into_a_slot_plays_on_other_screens()
    {
        Go.To(SceneType.Housing);
        Settle();
        Tap("musicPlayerButton", "configureButton");
        var records = HousingMusicSceneModel.Instance.OwnedMusicList;
        Turn(Array.FindIndex(records, static record => record.Id == Pages));
        Tap("セット", "はい");
        Assert.Equal(Pages, UserModelManager.Instance.MusicList[0].Id);
        Assert.Equal("音楽プレーヤー", Scene.GetAllBelow<Label>().First(static label => label.Object.Name == "titleText").Text);

        Go.To(SceneType.Home);
        Settle();
        Assert.Equal("bgm/BGM_006", Song);

        // And without it the house has its own again.
        Go.To(SceneType.HousingMusicPlayer);
        Settle();
        Tap("かえる", "はずす", "はい");
        Assert.True(UserModelManager.Instance.MusicList[0].IsEmpty);
        Go.To(SceneType.Housing);
        Settle();
        Assert.Equal("bgm/BGM_034", Song);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_record_can_be_heard_before_it_is_chosen()
    {
        Go.To(SceneType.HousingMusicPlayer);
        Settle();
        Tap("configureButton");
        // Turns to the record after Kettle, so Kettle must not be the last one owned.
        Turn(Array.FindIndex(HousingMusicSceneModel.Instance.OwnedMusicList, static record => record.Id == Kettle) + 1);
        Tap("きく");
        var heard = HousingMusicSceneModel.Instance.OwnedMusicList[Wheel.CurrentSelectedIndex];
        Assert.True(heard.IsPlaying);
        Tap("とめる");
        Run.Frames(30);
        Assert.Equal("", Song);
        // Listening must leave the slot as it was; only setting a record fills it.
        Assert.True(UserModelManager.Instance.MusicList[0].IsEmpty);
    }
}
