using BRIO.Sound;

namespace BRIO;

/// <summary>Gives the button beside it a sound. The last one counts: styles bring one, and a screen may say otherwise.</summary>
[Needs(typeof(Button))]
public sealed class SoundButton : Component
{
    public enum TriggerType { Press, Click }

    public enum SoundType { Decision = 1, Cancel, Select, Toggle }

    [Authored] private TriggerType triggerType = TriggerType.Click;
    [Authored] private SoundType soundType = SoundType.Decision;

    /// <summary>Seconds in which further taps are silent.</summary>
    [Authored] private float intervalTime;

    protected override void Started()
    {
        if (Object.GetAllBelow<SoundButton>().FindLast(other => other.Object == Object) != this)
            return;
        var button = Get<Button>()!;
        var taps = triggerType == TriggerType.Press ? button.OnPressAsObservableWithTime(intervalTime) : button.OnClickAsObservableWithTime(intervalTime);
        taps.Subscribe(_ => PlaySE(soundType)).AddTo(this);
    }

    public static void PlaySE(SoundType soundType) => CriSoundManager.CommonSeManager?.Play(soundType switch
    {
        SoundType.Decision => CommonSeType.Decide,
        SoundType.Cancel => CommonSeType.Cancel,
        SoundType.Toggle => CommonSeType.Toggle,
        _ => CommonSeType.Select,
    });
}
