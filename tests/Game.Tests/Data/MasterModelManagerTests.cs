/*
 * Checks how MasterModelManager looks things up in its tables, and when a miss is logged, passed
 * over or thrown. Most tests use the small tables written out below, which the constructor sets up
 * directly; the last packs the same text into a bundle and loads it from a folder. The log is part
 * of the results, so several tests count its lines.
 */
using BRIO;
using BRIO.Menu.Recording;
using ContentBuilder;
using ContentBuilder.Master;
using Engine;
using Game.Tests.Framework;
using Quill;
using Xunit;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace Game.Tests.Data;

public sealed class MasterModelManagerTests : FrameworkTest
{
    /// <summary>
    /// Both stages share id, chapter and level, so only the table they come from tells them apart.
    /// A dash stands for an empty value.
    /// </summary>
    private const string Tables = """
        [Product]
        id
        1

        [RecordingStage]
        id  chapterId  level   subName
        7   3          Expert  ordinary

        [EventRecordingStage]
        recordingType: Event
        id  chapterId  level   stageEventType  subName
        7   3          Expert  Add             of an event

        [RecordingVoice]
        charaId  turn  voiceId
        5        1     9
        5        2     -

        [BroadcastOthersLogEffect]
        effect    threshold
        VeryHigh  200
        High      50
        """;

    private readonly List<string> log;
    private readonly MasterModelManager master;

    public MasterModelManagerTests()
    {
        // Debug mode is set before the manager is used, since the tests read what it logs.
        Configure("isDebugMode='true'");
        log = QuillDebug.BasicLogObject.Logs;
        master = MasterModelManager.Instance;
        master.Setup(MasterTables.Read(Tables).Assets);
        // Drops what the setup logged, so that the tests count only their own lines.
        log.Clear();
    }

    [Fact]
    public void A_stage_is_found_in_the_table_of_its_kind()
    {
        Assert.Equal("ordinary", Find(RecordingType.Normal)?.SubName);
        Assert.Equal("of an event", Find(RecordingType.Event)?.SubName);
        // Extra stages are sought in the event table as well, while a kind without a stage here
        // gives null and no log line.
        Assert.Equal("of an event", Find(RecordingType.Extra)?.SubName);
        Assert.Null(Find(RecordingType.GradeFes));
        Assert.Empty(log);

        RecordingStageMasterModel? Find(RecordingType type) => master.GetRecordingStage(
            new RecordingProductModel(1, new() { id = 7 }, type, EventRecordingType.Add), 3, LevelType.Expert);
    }

    [Fact]
    public void What_is_not_there_is_told_in_the_log()
    {
        Assert.Null(master.GetCard(70001));
        Assert.Empty(master.GetItemList(ItemType.Gem));
        // The id is logged in decimal and in hex: 70001 is 0x11171. The colour tags around each
        // line are cut off before comparing.
        Assert.Equal(
            ["Master is not found. \nType = BRIO.CardMasterModel, id = 70001(0x11171)", "Master is not found. \nType = BRIO.ItemMasterModel, id = 2(0x2)"],
            log.Select(static line => line["<color=red>".Length..^"</color>".Length]));

        // The row exists but its voice is empty: the answer is null, and the log stays at the two
        // lines from above.
        Assert.Null(master.GetRecordingVoice(5, 2));
        Assert.Equal(9, master.GetRecordingVoice(5, 1)!.VoiceId);
        Assert.Equal(2, log.Count);
        // This lookup throws for a missing entry instead of logging it.
        Assert.Throws<KeyNotFoundException>(() => master.GetLessonLog(LessonLogType.Join, 1));
    }

    /// <summary>
    /// A threshold counts from its own value on: 49 reaches neither, 50 reaches High, and 999
    /// passes both and takes the higher one.
    /// </summary>
    [Theory]
    [InlineData(49, BroadcastOthersLogEffectMasterModel.EffectType.Normal)]
    [InlineData(50, BroadcastOthersLogEffectMasterModel.EffectType.High)]
    [InlineData(999, BroadcastOthersLogEffectMasterModel.EffectType.VeryHigh)]
    public void The_highest_threshold_that_is_reached_counts(int point, BroadcastOthersLogEffectMasterModel.EffectType effect) =>
        Assert.Equal(effect, master.GetBroadcastOthersLogEffectType(point));

    [Fact]
    public void Who_knows_an_event_learns_when_it_comes_again()
    {
        // While no event is known, a miss is not logged. After events have been set, the miss for
        // id 3 below is.
        Assert.Null(master.GetEventInfo(1));
        Assert.Empty(log);

        var first = master.AddEventMaster(new() { id = 1, end_at = 100 });
        // The event already known is updated in place, so whoever holds the first model sees the
        // new end. The entry without an id is left out, and the list comes out in order of id.
        master.SetEventMaster([new() { id = 2 }, new() { id = 1, end_at = 999 }, new()]);

        Assert.Same(first, master.GetEventInfo(1));
        Assert.Equal(TimeManager.GetDateTimeFromUnixTime(999), first!.EndAt);
        Assert.Equal([1, 2], master.EventInfoList.Select(info => info.Id));
        Assert.Null(master.GetEventInfo(3));
        Assert.Single(log);
    }

    [Fact]
    public void The_tables_come_from_their_bundle()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        try
        {
            var tables = Packer.Pack(MasterTables.AssetName, MasterTables.AssetClass, MasterTables.Read(Tables).Packed);
            File.WriteAllBytes(Path.Combine(folder, "masterassets.bundle"), tables);
            using var run = new Run(new RunOptions { ContentFolder = folder });
            Run.Log.Printer = static _ => { };
            var isReady = false;
            MasterModelManager.Instance.Load(() => isReady = true);

            // Loading ends while frames pass, so the run has to be moved on until the callback is
            // heard.
            run.Until(() => isReady);

            Assert.True(MasterModelManager.Instance.IsAssetValid);
            Assert.Equal(9, MasterModelManager.Instance.GetRecordingVoice(5, 1)!.VoiceId);
        }
        finally
        {
            // The run is disposed at the end of the try block, before its folder is deleted.
            Directory.Delete(folder, recursive: true);
        }
    }
}
