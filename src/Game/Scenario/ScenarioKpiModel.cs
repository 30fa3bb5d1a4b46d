namespace BRIO.Menu.Scenario;

/// <summary>How the player reads a story. It is told to the server with the end of the story.</summary>
public sealed class ScenarioKpiModel
{
    private DateTime startStoryDateTime;

    public ScenarioKpiModel() => Init();

    /// <summary>1 if the rest was skipped.</summary>
    public int SkipParam { get; set; }

    /// <summary>1 if it went on by itself at any time.</summary>
    public int AutoParam { get; set; }

    /// <summary>How often the log was opened, and the text hidden.</summary>
    public int LogParam { get; set; }
    public int HideParam { get; set; }

    public int VoiceParam => ScenarioModel.Instance.IsVoice ? 1 : 0;

    /// <summary>Whole seconds.</summary>
    public long StoryTimeParam => (long)(TimeManager.Instance.GetCurrentDateTime() - startStoryDateTime).TotalSeconds;

    /// <summary>A story begins.</summary>
    public void Init()
    {
        (SkipParam, LogParam, HideParam) = (0, 0, 0);
        AutoParam = GameManager.Instance.SaveData.IsAutoMode ? 1 : 0;
        startStoryDateTime = TimeManager.Instance.GetCurrentDateTime();
    }

    public void CountUpHideParam() => HideParam++;

    public void KpiLog()
    {
        var rule = new string('-', 51);
        Run.Log.Info($"""
            {rule}
            シナリオKPI
            {rule}
            SkipParam::{SkipParam}
            VoiceParam::{VoiceParam}
            AutoParam::{AutoParam}
            StoryTimeParam::{StoryTimeParam}
            LogParam::{LogParam}
            HideParam::{HideParam}
            {rule}
            """);
    }
}
