using BRIO;
using BRIO.Menu.Scenario;
using ContentBuilder.Sound;
using Moment = BRIO.BroadcastScenarioAsset.Moment;

namespace ContentBuilder.Scenario;

/// <summary>Lays a broadcast along its time, for nobody can stop it.</summary>
partial class StoryReader
{
    /// <summary>Seconds before the first word, between two lines, and after the last one.</summary>
    private const float Opening = 1, Breath = 0.4f, Tail = 0.8f;

    private const float MusicStart = 0.5f;

    /// <summary>Seconds for each letter of those who are read and not heard.</summary>
    private const float ReadingTime = 0.12f;

    /// <summary>Captions stand in two lines on the table.</summary>
    private const int LongestCaption = 36, CaptionLine = 20;

    private const string Pauses = "、。！？…";

    /// <summary>A whole sentence in the first line is worth so many letters of imbalance.</summary>
    private const int CommaRank = 10;

    /// <summary>Words that only a story can use, since it waits for its reader.</summary>
    private static readonly string[] StudioWords = ["choose", "label", "go", "telop", "window", "still", "overlay", "movie"];

    private bool IsBroadcast => address.Type == ScenarioType.Broadcast;

    public static Broadcast ReadBroadcast(string root, string file, StoryCast cast) => Open(root, file, cast).Air(file);

    private static string Caption(StoryLine line, string[] names, string text)
    {
        if (names is ["マネージャー"])
            throw line.Wrong("the player is not on the air");
        if (text.Length > LongestCaption)
            throw line.Wrong($"nobody can read {text.Length} letters while they are said; {LongestCaption} are the most");
        if (text.Length <= CaptionLine)
            return text;
        // A longer one breaks where its speaker breathes.
        var breaths = Enumerable.Range(1, text.Length - 1).Where(IsBreath).ToArray();
        return breaths.Length == 0 ? text : text.Insert(breaths.MinBy(Imbalance), "\n");

        bool IsBreath(int place) => Pauses.Contains(text[place - 1]) && !Pauses.Contains(text[place]) && text[place] is not ('」' or '』');
        int Imbalance(int place) => Math.Abs(2 * place - text.Length) + (text[place - 1] == '、' ? CommaRank : 0);
    }

    private Broadcast Air(string file)
    {
        var (time, moments, said) = (0f, new List<Moment>(), new List<(float, SpokenLine)>());
        foreach (var (command, meanwhile) in steps)
        {
            var length = 0f;
            switch (command.CommandType)
            {
                case CommandType.Start:
                    int[] place = [command.Value(0), command.Value(1), 0, command.Value(3)];
                    Add(0, new ScenarioCommandModel { CommandType = CommandType.ChangeScene, Values = place });
                    if (command.Value(2) is > 0 and var song)
                        Add(MusicStart, new ScenarioCommandModel { CommandType = CommandType.SetBgm, Id = song, IsActive = true, FadeTime = Breath });
                    break;
                case CommandType.Wait: length = command.Time; break;
                case CommandType.End or CommandType.WindowView: break;
                case CommandType.HeroineMessage or CommandType.PlayLongVoice:
                    time = Math.Max(time, Opening);
                    var line = voices[command.Value(0) - 1];
                    said.Add((time, line));
                    length = line.Length + Breath;
                    break;
                case CommandType.MobMessage:
                    length = 1 + command.Message.Length * ReadingTime;
                    Add(time, new ScenarioCommandModel { CommandType = CommandType.SubTitle, Name = command.Name, Message = command.Message, Rates = [length] });
                    break;
                default: Add(time, command); break;
            }
            foreach (var beside in meanwhile)
                Add(time, beside);
            time += length;
        }
        return new Broadcast(file, address, new BroadcastScenarioAsset.Script
        {
            mainCommands = [.. moments.OrderBy(static moment => moment.startTime)], length = time + Tail,
            heroines = Performers, backgrounds = [.. places], bgmIds = [.. music],
        }, said);

        void Add(float start, ScenarioCommandModel command) => moments.Add(new Moment(start, command));
    }
}
