/*
 * Turns the events of a ride into sounds, while Step, called once for each time step, decides when
 * setting off is heard.
 */
using BRIO.Menu.Cycling;

namespace BRIO.AprilFool;

/// <summary>The sounds of a ride.</summary>
internal sealed class PlayerSound
{
    private const float SameVoiceRate = 0.2f;

    private static readonly CyclingVoice[] JumpVoices = [CyclingVoice.April2020_3, CyclingVoice.April2020_6];

    private int jumpVoice;
    private float idle;
    private bool hasSetOff;

    private static CyclingGameSceneSoundManager Sound => CyclingGameSceneSoundManager.Instance;

    /// <summary>
    /// Call it once for each ride, or its events will play their sounds twice.
    /// </summary>
    public void Follow(CyclingRun ride)
    {
        (jumpVoice, idle, hasSetOff) = (0, 0, false);
        ride.Jumped += static () => Sound.PlaySe(CyclingSe.cycling_002);
        ride.Landed += static _ => Sound.PlaySe(CyclingSe.cycling_002);
        ride.Crashed += static () => Sound.PlaySe(CyclingSe.cycling_003);
        ride.Scored += info =>
        {
            Sound.PlaySe(info.Line.GetSE());
            if (info.Line.IsVoice)
                Call();
        };
    }

    private void Call()
    {
        Sound.PlayVoice(JumpVoices[jumpVoice]);
        // A draw of 0.2 or less keeps the voice for the next call; otherwise the next in the list
        // follows, and after the last the first.
        if (Run.Random.Value() > SameVoiceRate)
            jumpVoice = (jumpVoice + 1) % JumpVoices.Length;
    }

    /// <summary>She is heard to set off, and again when she pedals after a rest.</summary>
    public void Step(CyclingRun ride, GameSoundConfig config, bool isHeld)
    {
        // Takes the rest before the next line clears it; otherwise a press would always find 0.
        var (speed, rested) = (ride.Character.PathMoveSpeed, idle);
        // Counted before the return below, so time in the air without the button is rest too.
        idle = isHeld ? 0 : idle + CyclingRun.StepTime;
        if (ride.Phase != EGamePhase.InGame || ride.Character.Phase != EPlayerPhase.Path)
            return;
        // The first time speed alone decides, even without the button. Later it takes a press
        // after a long enough rest, while she is still slow.
        var setsOff = hasSetOff
            ? isHeld && rested > config.MoveStartSe_NoTapTime && speed < config.MoveStartSe_MoveSpeedThreshold
            : speed > config.MoveStartSe_FirstMoveSpeedThreshold;
        if (!setsOff)
            return;
        hasSetOff = true;
        Sound.PlaySe(CyclingSe.cycling_001);
    }
}
