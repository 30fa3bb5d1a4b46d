/*
 * Checks how written stories and broadcasts become scripts of commands, and how mistakes in them
 * are reported. Short texts are put into a temporary file whose name matters, since the address of
 * a story, and with it the names of its voices, comes from the file name. The reader then works
 * against the real content folder and one cast shared by all tests. Other tests check the names on
 * their own, or go through all the real stories.
 */
using BRIO.Menu.Scenario;
using ContentBuilder.Master;
using ContentBuilder.Scenario;
using Engine;
using Xunit;

namespace ContentBuilder.Tests;

public sealed class StoryReaderTests
{
    private static readonly string Root = Path.Combine(AppContext.BaseDirectory, "../../../../../content");
    /// <summary>
    /// Read once and shared, so the tests rely on the reader leaving the cast as it is.
    /// </summary>
    private static readonly StoryCast Cast = new(Root);

    private static Story Read(string text, string name = "Main_01_02_03") => Read(text, name, StoryReader.Read);

    private static Broadcast Air(string text) => Read("start roof evening music 31\n" + text + "\nend", "Broadcast_003_02_01", StoryReader.ReadBroadcast);

    /// <summary>
    /// The reader takes a path, so the text needs a real file. The folder goes in the finally
    /// block, because many tests expect the reader to throw, and the exception must still reach
    /// them.
    /// </summary>
    private static T Read<T>(string text, string name, Func<string, string, StoryCast, T> read)
    {
        var folder = Directory.CreateTempSubdirectory("story-").FullName;
        try
        {
            var file = Path.Combine(folder, name + Story.Ending);
            File.WriteAllText(file, text);
            return read(Root, file, Cast);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void A_story_becomes_its_script_with_all_that_it_needs()
    {
        var story = Read("""
            # nobody reads this
            start park evening music 6
              enter ひより left
            wears 澪 2
            ひより Happy2: おはよう！
              sound knock after 1
            澪: 今日は、いい日ね。
              > きょ'うは、い'い ひ'ね。
            ひより: 漢字だけ
            : だれも いない。
            choose
              - はい > yes
            label yes
            end
            """);
        var steps = story.Script.mainCommands;
        // Eight steps come from a longer text: entering, costumes and sounds make no step of their
        // own. The label does, as a None command, so that a choice has something to lead to.
        Assert.Equal(
            [
                CommandType.Start, CommandType.HeroineMessage, CommandType.HeroineMessage, CommandType.HeroineMessage, CommandType.MobMessage,
                CommandType.Select, CommandType.None, CommandType.End,
            ],
            steps.Select(static step => step.CommandType));
        // The first two values are the place and its variant, the pair found again in the
        // backgrounds below, and the third is the music.
        Assert.Equal([8, 2, 6, 0], steps[0].Values);
        Assert.Equal([CommandType.CharaMotion, CommandType.SetSe], steps[1].SubCommands.Select(static command => command.CommandType));
        // Voiced lines are numbered from 1. The line in kanji with no reading beneath it gets 0,
        // and the one without a speaker -1, so only two cues are listed below.
        Assert.Equal([1, 2, 0, -1], steps[1..5].Select(static step => step.Values[0]));
        Assert.Equal(["main_01_02_03_001", "main_01_02_03_002"], story.Lines.Select(static line => line.Cue[(line.Cue.LastIndexOf('/') + 1)..]));
        Assert.Equal(steps[6].Index, steps[5].SelectParams[0].index);
        // 澪 has costume 2 from "wears"; ひより has no such line and gets 1.
        Assert.Equal([(1, 1), (2, 2)], story.Script.heroines.Select(static heroine => (heroine.heroineId, heroine.costumeId)).Order());
        Assert.Equal([(8, 2)], story.Script.backgrounds.Select(static place => (place.id, place.subId)));
        Assert.Equal([6], story.Script.bgmIds);
    }

    /// <summary>A jump to the command right behind an end would end the story.</summary>
    [Fact]
    public void Where_a_jump_leads_no_end_stands_right_before()
    {
        var steps = Read("start office\ngo on\nend\nlabel on\n: いち\nend").Script.mainCommands;
        // Step 1 is the "go", whose Id holds the Index of the step it leads to. In the text the
        // label directly follows "end", so the reader has to put something other than that end
        // before the target.
        var target = Array.FindIndex(steps, step => step.Index == steps[1].Id);
        Assert.NotEqual(CommandType.End, steps[target - 1].CommandType);
    }

    [Theory]
    [InlineData(": いち\nend", 1, "begins with")]
    [InlineData("start office\n: いち", 1, "no end")]
    [InlineData("start moon\nend", 1, "these places")]
    [InlineData("start booth evening\nend", 1, "not there by evening")]
    [InlineData("start office\nenter だれか left\nend", 2, "nobody knows")]
    [InlineData("start office\nひより Hungry: いち\nend", 2, "no mood")]
    [InlineData("start office\nひより: 一\n  > 一\nend", 3, "cannot be said")]
    [InlineData("start office\nひより: 一\n  > mumble いち\nend", 3, "mumble")]
    [InlineData("start office\ngo nowhere\nend", 2, "no label")]
    [InlineData("start office\n: いち\n  : に\nend", 3, "nobody speaks")]
    [InlineData("start office\ndance\nend", 2, "nobody knows how")]
    [InlineData("start office\nwait 1 2\nend", 2, "nobody understands")]
    [InlineData("start office\nひより+つばさ: さきに！まって！\nend", 2, "a line for each")]
    [InlineData("start office\nchoose\nend", 2, "one to three")]
    [InlineData("start office\nenter ひより left\nscene park\nひより Happy2: いち\nend", 4, "not entered")]
    [InlineData("start office\nlook ひより 90\nend", 2, "not entered")]
    [InlineData("start office\nenter ひより left\nenter ひより right\nend", 3, "there already")]
    [InlineData("start office\neffect white on\nscene park\n: いち\nend", 5, "still on")]
    public void What_nobody_understands_is_told_with_its_line(string text, int line, string part)
    {
        var mistake = Assert.Single(Assert.Throws<MarkupException>(() => Read(text)).Mistakes);
        Assert.Equal(line, mistake.Line);
        Assert.Contains(part, mistake.Text);
    }

    [Fact]
    public void Whoever_is_there_can_stay_while_the_place_changes()
    {
        // Without "stay" the mood on the last line would be refused, as in the "scene park" case
        // above. That this text is read at all is half of the test; the other half is that no
        // command hides everyone.
        var steps = Read("start street\nenter ひより left\nscene street as 1 by plain stay\nひより Happy2: いち\nend").Script.mainCommands;
        Assert.DoesNotContain(steps.SelectMany(static step => step.SubCommands), static beside => beside.CommandType == CommandType.CharaHideAll);
    }

    [Fact]
    public void Who_left_on_one_way_is_still_there_on_the_other()
    {
        // Who is present has to be followed along each path, not down the page. ひより leaves only
        // under "one"; whoever chooses "two" comes straight from the choice, where she is still
        // there, so her mood there must become a motion.
        var story = Read("""
            start office
            enter ひより left
            choose
              - いち > one
              - に > two
            label one
            leave ひより
            go on
            label two
            ひより Happy2: に
            label on
            end
            """);
        Assert.Contains(story.Script.mainCommands.SelectMany(static step => step.SubCommands), static beside => beside.CommandType == CommandType.CharaMotion);
    }

    [Fact]
    public void Whoever_a_story_belongs_to_is_in_it()
    {
        // A link story carries the number of a link, not of a heroine, so its owners have to be
        // looked up in this table.
        var links = MasterTables.Build(Root).Assets.LinkBonusMasterAsset.ModelList.ToDictionary(static link => link.Id, static link => link.HeroineIds);
        Assert.All(Directory.GetFiles(Path.Combine(Root, "Scenario/Stories")), file =>
        {
            var address = Story.AddressOf(file);
            // For cards and lesson talks the chapter is the heroine herself. Other types have no
            // owners here and pass with an empty list, though they are still read and so must be
            // free of mistakes.
            int[] owners = address.Type switch
            {
                ScenarioType.Card or ScenarioType.LessonTalk => [address.ChapterId],
                ScenarioType.LinkSkill => links[address.ChapterId],
                _ => [],
            };
            Assert.Empty(owners.Except(StoryReader.Read(Root, file, Cast).Script.heroines.Select(static heroine => heroine.heroineId)));
        });
    }

    /// <summary>
    /// Scripts and voices differ in padding and prefixes, so neither path can be made from the
    /// other: Lesson_10203 lies under Lesson_1 as a script but under Lesson_01 as a voice, and the
    /// cues of a RealEvent begin with "real". The last three digits of each cue are the number 7
    /// passed in below.
    /// </summary>
    [Theory]
    [InlineData("Card_0001401_2", "Scenario/Card/Card_14/Card_0001401_2", "voice/scenario/Card/Card_14/Card_0001401_2", "card_0001401_2_007")]
    [InlineData("Lesson_10203", "Scenario/Lesson/Lesson_1/002/Lesson_10203", "voice/scenario/Lesson/Lesson_01/002/Lesson_10203", "lesson_10203_007")]
    [InlineData("Link_207", "Scenario/Link/Link_207", "voice/scenario/Link/Link_207", "link_207_007")]
    [InlineData("Event_002_03", "Scenario/Event/Event_002/Event_002_03", "voice/scenario/Event/Event_002/Event_002_03", "event_002_03_007")]
    [InlineData("RealEvent_001_02", "Scenario/RealEvent/RealEvent_001/RealEvent_001_02", "voice/scenario/RealEvent/001/RealEvent_001_02", "real_001_02_007")]
    public void Names_lead_to_scripts_and_voices(string name, string asset, string voices, string cue)
    {
        var address = Story.AddressOf(name + Story.Ending);
        Assert.Equal((asset, voices, cue), (address.GetResourceCommand().AssetPath, address.GetCueSheetCommand()!.CueSheetName, address.GetCueName(7, "")));
    }

    [Fact]
    public void On_the_air_each_line_begins_when_the_one_before_has_been_said()
    {
        var part = Air("""
            enter ひより left
            ひより Happy2: こんばんは！
              sound knock after 1
            wait 2
            たまき: はい。
            wait -0.5
            ひより+たまき: えっ。
            カラス: カー。
            """);
        var (first, second, third) = (part.Lines[0], part.Lines[1], part.Lines[2]);
        // A pause of 0.4 seconds follows each line by itself, and a written wait is added to it:
        // 0.4 + 2 = 2.4 here, and 0.4 - 0.5 = -0.1 for the next pair, so the third line begins
        // before the second has ended.
        Assert.Equal(first.Start + first.Said.Length + 2.4f, second.Start, 0.01f);
        Assert.Equal(second.Start + second.Said.Length - 0.1f, third.Start, 0.01f);
        var moments = part.Script.mainCommands;
        // Moments must already stand in order of time; equal times are allowed, as for a line and
        // what goes with it.
        Assert.Equal(moments.Select(static moment => moment.startTime).Order(), moments.Select(static moment => moment.startTime));
        // Motions and sounds beside a line begin with it.
        var beside = moments.Where(static moment => moment.command.CommandType is CommandType.CharaMotion or CommandType.SetSe);
        // The knock is written "after 1", yet its moment has the start of the line, so that second
        // does not show in startTime.
        Assert.All(beside, moment => Assert.Equal(first.Start, moment.startTime));
        var captions = moments.Where(static moment => moment.command.CommandType == CommandType.SubTitle).ToArray();
        Assert.Equal(["こんばんは！", "はい。", "えっ。", "カー。"], captions.Select(static moment => moment.command.Message));
        // A caption lasts Rates[0] from its start, and the broadcast must outlast the final one.
        Assert.True(part.Script.length > captions[^1].startTime + captions[^1].command.Rates[0]);
        Assert.Equal("voice/broadcast/0003/BroadCast_0003_02/broadcast_0003_02_01", part.Cue);
    }

    /// <summary>
    /// Each case fails on its own first line, which is 2 behind the opening. A line in kanji
    /// without a reading is merely unvoiced in a story, but on the air it is a mistake.
    /// </summary>
    [Theory]
    [InlineData("choose\n  - はい > yes\nlabel yes")]
    [InlineData("マネージャー: こんばんは。")]
    [InlineData("ひより: 今夜は漢字だけ")]
    [InlineData("ひより: ながいながいながいながいながいながいながいながいながいながいながいながいはなし。")]
    public void What_nobody_could_hear_answer_or_read_in_time_stays_off_the_air(string text) =>
        Assert.Equal(2, Assert.Throws<MarkupException>(() => Air(text)).Mistakes[0].Line);
}
