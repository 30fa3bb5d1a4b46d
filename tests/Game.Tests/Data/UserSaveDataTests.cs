/*
 * Checks the settings kept on the device: their first values, their written form, the volume
 * arithmetic, and what happens when saving or reading fails. Each test begins with Start, which
 * configures the key and obtains the settings. Calling UserSaveData.Obtain again reads the stored
 * record anew, so it plays the part of the next start of the game. Changes must therefore be saved
 * before that second call, or be written straight into Run.Preferences.
 */
using BRIO;
using BRIO.Sound;
using Engine;
using Game.Tests.Framework;
using Quill.Network;
using Xunit;

namespace Game.Tests.Data;

public sealed class UserSaveDataTests : FrameworkTest
{
    /// <summary>
    /// The key has to be configured before Obtain, because a first start already saves. Passing a
    /// key such as "short" makes saving fail.
    /// </summary>
    private static UserSaveData Start(string key = Key)
    {
        Configure($"encryptHashKey='{key}'");
        return UserSaveData.Obtain();
    }

    [Fact]
    public void A_first_start_saves_what_suits_the_device()
    {
        var settings = Start();
        // Obtain has written the record for slot 0 by itself, so nothing is left to save.
        Assert.True(UserSaveData.IsExist(0));
        Assert.False(settings.IsDirty);
        Assert.Equal([50, 70, 70, 70], settings.SoundVolumes);
        Assert.Equal((true, 0.05f, -1, 2f), (settings.PowerSaving, settings.TextSpeed, settings.UserPolicyVersion, settings.LessonActionOption.LessonSpeed));
        Assert.DoesNotContain(false, settings.PushSettings);
    }

    /// <summary>Whatever these keys become, the settings of everybody who plays already would be lost.</summary>
    [Fact]
    public void The_record_looks_as_it_always_did()
    {
        var settings = Start();
        // News, a banner and a sort entry are added so that their lists are not empty and the
        // names inside them are compared as well.
        settings.UpdateNews(new() { id = 3, ver = 2 });
        settings.UpdateAppealBannerInfo([8]);
        settings.SetCardListSortData("cards", new CardListSortData("cards", SortControllerType.Sell));
        // The text is compared whole, so a renamed, moved or added key fails here. It is wrapped
        // for reading, and removing the line endings joins it into the single line that Json.Write
        // gives.
        Assert.Equal(
            """
            {"resourceVersion":"","pushSettings":[true,true,true,true,true],"soundVolumes":[50,70,70,70],"powerSaving":true,"textSpeedId":0,
            "isAutoMode":false,"spec":0,"userPolicyVersion":-1,"isTitleBgmPlay":false,"appealBannerInfoList":[{"id":8}],
            "newsReadInfo":[{"id":3,"version":2}],"cardSortDataList":[{"Key":"cards","Version":6,
            "SortDataList":[{"SortType":2,"SortOrder":0},{"SortType":7,"SortOrder":1}],"FilterList":[-1,-1,-1,-1,-1,-1,-1,-1,-1,-1],"IsReverse":false}],
            "giftExpOverWarningIgnoreLevel":0,"lessonActionOption":{"speedSettings":1,"isAutoStop":true},"eventIsTutorialList":[],"homeHeroineType":0,
            "recordingTimeScaleIndex":0,"isStoryRefines":[false,false,false,false,false,false],"cardTopInfoIndex":0,"showingCast":[]}
            """.ReplaceLineEndings(""), Json.Write(settings));
    }

    [Fact]
    public void The_master_volume_lowers_all_others()
    {
        var settings = Start();
        // The master volume of 50 scales the music volume of 70: 0.5 * 0.7 = 0.35.
        Assert.Equal(0.35f, settings.BgmVolumeValue01);
        // Values are brought into 0 to 100 and the value really kept is returned, so 130 gives 100
        // and -5 gives 0. With the master at 100 the voices then come out at their own 0.7.
        Assert.Equal((100, 0), (settings.SetSoundVolume(SoundVolumeType.Master, 130), settings.SetSoundVolume(SoundVolumeType.Se, -5)));
        Assert.Equal((0.7f, 0f), (settings.VoiceVolumeValue01, settings.SeVolumeValue01));
        settings.SetSoundVolume(SoundVolumeType.Master, 0);
        Assert.Equal(0, settings.VoiceVolumeValue01);
    }

    [Fact]
    public void What_was_set_is_there_after_the_next_start()
    {
        var settings = Start();
        settings.UpdateNews(new() { id = 3, ver = 2 });
        // The same news in a newer version replaces the entry for version 2. Afterwards versions 3
        // and 4 count as read and 5 does not.
        settings.UpdateNews(new() { id = 3, ver = 4 });
        settings.UpdateAppealBannerInfo([8]);
        settings.SetIsEventTutorial(5);
        settings.SetStoryRefine(UserSaveData.StoryRefineType.Link, true);
        var sort = settings.GetCardListSortData("cards", SortControllerType.CardList);
        // Sort data for a key that was never stored reports a changed version; once stored and
        // read back it no longer does.
        Assert.True(sort.IsVersionChanged);
        sort.SortDataList[0].SortType = SortType.Level;
        settings.SetCardListSortData("cards", sort);
        // Without this the second Obtain would read the record from before the changes.
        settings.SaveChanges();

        var saved = UserSaveData.Obtain();
        Assert.Equal([true, true, false], new[] { 3, 4, 5 }.Select(version => saved.IsReadNews(new() { id = 3, ver = version })));
        Assert.Equal((true, false), (saved.IsReadAppealBanner(8), saved.IsReadAppealBanner(9)));
        Assert.Equal((true, false), (saved.IsStoryRefine(UserSaveData.StoryRefineType.Link), saved.IsStoryRefine(UserSaveData.StoryRefineType.Main)));

        var again = saved.GetCardListSortData("cards", SortControllerType.Sell);
        // The sort type comes from the record, but the controller type is the one asked for now:
        // it was stored under CardList and comes back as Sell.
        Assert.Equal((SortType.Level, SortControllerType.Sell), (again.SortDataList[0].SortType, again.SortControllerType));
        Assert.Equal((10, false), (again.FilterList.Length, again.IsVersionChanged));
        // A stored key gives the same object each time, so edits to it reach the settings. An
        // unknown key gives a new object on each call, and it is lost unless it is set.
        Assert.Same(again, saved.GetCardListSortData("cards", SortControllerType.Sell));
        Assert.NotSame(saved.GetCardListSortData("new", SortControllerType.Sell), saved.GetCardListSortData("new", SortControllerType.Sell));
    }

    [Fact]
    public void What_could_not_be_saved_stays_unsaved_and_is_tried_again_after_a_while()
    {
        var settings = Start("short");
        // SaveChanges is called in 450 frames but two errors are logged, so a failed save holds
        // back the following attempts. The settings stay dirty, which keeps the later attempt
        // possible.
        for (var frame = 0; frame < 30 * 15; frame++)
        {
            settings.SaveChanges();
            Run.Frames(1);
        }
        Assert.True(settings.IsDirty);
        Assert.Equal(2, Log.Count(static line => line.StartsWith("Save Error", StringComparison.Ordinal)));
    }

    /// <summary>From before a sound, a notice or a filter was added, or from a version that allowed more.</summary>
    [Fact]
    public void Settings_of_another_version_are_completed_and_brought_into_range()
    {
        var saved = Start();
        // Values are read over valid settings and saved as they are; the repair is expected from
        // the Obtain that follows.
        Json.ReadInto(saved, """
            {"soundVolumes":[130,-3,70],"pushSettings":[false],"isStoryRefines":[true,true,true,true,true,true,true],
            "textSpeedId":5,"cardTopInfoIndex":-1,"recordingTimeScaleIndex":-1,
            "lessonActionOption":{"speedSettings":7},"cardSortDataList":[{"Key":"cards","Version":6,"SortDataList":[],"FilterList":[]}]}
            """);
        saved.Save(0);
        var settings = UserSaveData.Obtain();
        // 130 and -3 are brought to 100 and 0, and the missing fourth volume gets its first value,
        // 70. The push settings are filled up with true in the same way.
        Assert.Equal([100, 0, 70, 70], settings.SoundVolumes);
        Assert.Equal([false, true, true, true, true], settings.PushSettings);
        Assert.True(settings.IsStoryRefine(UserSaveData.StoryRefineType.Broadcast));
        // Text speed id 5 ends at 0 and not at the 0.05 of id 0, so it does not fall back to the
        // first choice. Lesson speed setting 7 gives 2, the same as the first start.
        Assert.Equal((0, 0, 0, 2), (settings.TextSpeed, settings.CardTopInfoIndex, settings.RecordingTimeScaleIndex, settings.LessonActionOption.LessonSpeed));
        Assert.Equal(SortType.Date, settings.GetCardListSortData("cards", SortControllerType.CardList).GetMainSortType());
    }

    [Fact]
    public void Settings_that_can_not_be_read_are_kept_aside_and_begin_anew()
    {
        Start().SetSoundVolume(SoundVolumeType.Bgm, 1);
        var key = UserSaveData.GetSaveDataKey(0);
        Run.Preferences.Set(key, "damaged");
        // The volume is the first value, 70, and not the 1 set before, so nothing of the old
        // settings is carried over.
        Assert.Equal(70, UserSaveData.Obtain().SoundVolumes[1]);
        // The unreadable text is kept under the key with ".unread1" behind it, while a new record
        // takes its place.
        Assert.Equal((true, "damaged"), (UserSaveData.IsExist(0), Run.Preferences.Get(key + ".unread1")));
    }
}
