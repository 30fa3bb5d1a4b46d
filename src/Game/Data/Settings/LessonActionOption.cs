namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The player's settings for the playback of lessons.</summary>
public sealed class LessonActionOption
{
    private static readonly float[] SpeedList = [1, 2, 3];

    public enum LessonSpeedSettings { Normal, DoubleSpeed, TripleSpeed }

    [Stored] private LessonSpeedSettings speedSettings = LessonSpeedSettings.DoubleSpeed;
    [Stored] private bool isAutoStop = true;

    public LessonSpeedSettings SpeedSettings => speedSettings;

    /// <summary>Lessons that go on by themselves end with the chapter that they learn.</summary>
    public bool IsAutoStop { get => isAutoStop; set => isAutoStop = value; }

    /// <summary>The scale of time.</summary>
    public float LessonSpeed => SpeedList[(int)speedSettings];

    public void SetLessonSpeedSettings(LessonSpeedSettings speed) => speedSettings = speed;
    public void SetDefault() => speedSettings = LessonSpeedSettings.DoubleSpeed;
}
