/*
 * Turns a computed recording into a plain-text report and sends it to the log. Write is the entry:
 * it asks Report for the text and passes it to the common log and to a debug channel named after
 * the time. Report only reads the model; its local functions append to one shared StringBuilder,
 * so the order of the calls is the order of the text.
 */
using System.Globalization;
using System.Text;
using Quill;
using static BRIO.Menu.Recording.RecordingActionSceneModel;

namespace BRIO.Menu.Recording;

/// <summary>Writes down, for who balances recordings, what brought the points of one.</summary>
public static class RecordingActionLog
{
    private static readonly string Line = new('-', 51);

    /// <summary>Each recording gets a channel of its own, where there is a log.</summary>
    public static void Write(RecordingActionSceneModel recording)
    {
        // Checked first, because the report walks through all turns, casts and skills and would be
        // built for nothing without a log.
        if (!QuillDebug.IsActiveLog)
            return;
        // Local time to the second names the channel: 14:05:09 gives "Recording-140509".
        var (time, report) = (Run.Clock.UtcNow.ToLocalTime().ToString("HHmmss", CultureInfo.InvariantCulture), Report(recording));
        Run.Log.Info($"Recording[{time}]{report}");
        new QuillDebug($"Recording-{time}", isShowGUI: true).AddLog(report);
    }

    public static string Report(RecordingActionSceneModel recording)
    {
        var (text, log) = (new StringBuilder(), recording.Result.ResultLog);
        Title("Deck Info");
        foreach (var cast in recording.CastList)
            text.Append($"{cast.CodeName} / <Master: {cast.CardModel.CardMasterId}> <ID: {cast.CardModel.Id}>\n");
        Title("Result Info");
        text.Append($"Total: {log.TotalPoint}pt / Rank: {log.ClearRank}\n");
        foreach (var card in log.MainDeckCardLogList)
            text.Append($"{card.Info}\n");
        text.Append($"Guest: {log.GuestCardPoint}pt / Sub: {log.SubCardPoint}pt\n");
        text.Append($"LinkBonus: {string.Join('\n', log.LinkBonusList.Select(static bonus => bonus.Name))}\n");
        foreach (var turn in recording.TurnList)
        {
            // CutPoint leaves out the reserve cast while TotalPoint counts it, so the gap between
            // the two isn't the work of skills alone.
            Title($"Turn{turn.Turn} [{turn.AttributeType} / {turn.CutPoint}pt -> {turn.TotalPoint}pt]");
            text.Append("- MainDeckInfo -\n");
            foreach (var action in turn.MainCastList)
            {
                text.Append($"  [{action.Cast.CodeName}] {action.CutPoint}pt -> {action.TotalPoint}pt\n");
                AddReceived(turn, action.Cast, static giver => giver.SkillList, "");
                AddReceived(turn, action.Cast, static giver => giver.TurnSkillList, " TurnSkill");
            }
            text.Append("\n- SkillInfo -\n");
            // HasSkillList looks at SkillList only; turn skills show up just in the received lines
            // above.
            foreach (var action in turn.All.Where(static action => action.HasSkillList))
                AddSkills(action);
        }
        return text.ToString();

        void Title(string title) => text.Append($"\n{Line}\n- {title}\n{Line}\n");

        void AddReceived(TurnModel turn, CastModel cast, Func<CastActionModel, SkillModel[]> skillsOf, string mark)
        {
            // Seen from the receiver: PointsFor sums over the effects of a skill, so two effects
            // of 300 and 200 give one line, "+500" padded to six characters. Skills that brought
            // her nothing are left out.
            foreach (var giver in turn.All)
                foreach (var skill in skillsOf(giver))
                    if (skill.PointsFor(cast) is > 0 and var points)
                        text.Append($"    {skill.Master.Name.PadRight(18, '　')} >> {$"+{points}",6}pt    from [{giver.Cast.CodeName}]{mark}\n");
        }

        void AddSkills(CastActionModel action)
        {
            text.Append($"[{action.Cast.CodeName}]\n");
            foreach (var skill in action.SkillList)
            {
                text.Append($"  {skill.Master.Name}({skill.Master.Id})\n");
                foreach (var effect in skill.EffectList)
                {
                    text.Append($"    {effect.Master.EffectType}\n");
                    // Seen from the giver: each card that was reached gets a line, even with +0.
                    foreach (var card in effect.CardList)
                        text.Append($"      [{card.Cast.CodeName}]  >>  +{card.AddPoint}pt\n");
                }
            }
        }
    }
}
