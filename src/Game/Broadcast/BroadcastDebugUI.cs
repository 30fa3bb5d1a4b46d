using BRIO.Sound;

namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>Settings that developers have changed for the next broadcast. When it ends, all is again as players have it.</summary>
public sealed class BroadcastDebug
{
    private static readonly RunLocal<BroadcastDebug> Current = new(static () => new BroadcastDebug());

    public static BroadcastDebug Instance => Current.Value;

    /// <summary>So many others like it. Without it, those who really did.</summary>
    public int? OthersLogCount { get; set; }

    /// <summary>Whether anything lies over it that players use.</summary>
    public bool ShowMainUI { get; set; } = true;
    public bool ShowDebugUI { get; set; } = true;

    public static void Reset() => Current.Value = new BroadcastDebug();
}

/// <summary>Tells developers what a broadcast does just now, and lets them try the music and how heads sway.</summary>
public sealed class BroadcastDebugUI : Component
{
    private const float BgmFadeTime = 1;

    private readonly Live2DCharaController.FaceWavingInfo wave = new() { Duration = 1 };
    [Authored] private Label voiceTimeText;
    [Authored] private Label rmsText;
    [Authored] private Label goodText;
    [Authored] private Button waveFaceButton;

    /// <summary>Change the sway of the heads (how much, its seconds, how wide, how high), and then the volume of the music.</summary>
    [Authored] private Slider[] sliders = [];
    [Authored] private Label[] sliderTexts = [];
    private bool isWaving;

    internal void Init(BroadcastScenarioModel model, BroadcastScenarioResource resource, BroadcastScenarioSceneSoundManager sound)
    {
        this.Watch(TellTime, text => voiceTimeText.Text = text);
        this.Watch(static () => CriSoundManager.Instance.GetRms<BroadcastScenarioSceneSoundManager>(), level => rmsText.Text = $"{level:f2}");
        this.Watch(TellLikes, text => goodText.Text = text);
        this.Watch(() => isWaving, isOn => waveFaceButton.Text = $"顔ゆらぎ{(isOn ? "ON" : "OFF")}");
        this.OnTap(waveFaceButton, () => WaveFaces(resource.Heroines.LoadedHeroineList.Values.Select(static heroine => heroine.Controller)));
        Action<float>[] changes =
        [
            value => wave.Intensity = value, value => wave.Duration = value, value => wave.XRadiusRate = value, value => wave.YRadiusRate = value,
            static value => CriSoundManager.BgmManager.Fade(value, BgmFadeTime, null),
        ];
        string[] texts = ["強さ：{0:F2}", "時間：{0:F2}", "横揺れ幅：{0:F2}", "縦揺れ幅：{0:F2}", "BGM音量：{0:F1}"];
        for (var i = 0; i < sliders.Length; i++)
        {
            var (label, text) = (sliderTexts[i], texts[i]);
            sliders[i].Values.Subscribe(value => label.Text = string.Format(text, value)).AddTo(this);
            sliders[i].Values.Skip(1).Subscribe(changes[i]).AddTo(this);
        }

        string TellTime() => sound.Exists() ? $"{sound.MainVoiceTime:f2}/{resource.Parts[model.CurrentPart - 1].Length:f2}" : "";

        string TellLikes() =>
            $"使用Stamp(Type,Id,Used,Combo)：{string.Join(' ', model.UsedItemArray)}  声優別(Id,Pt)：{string.Join(' ', model.HeroinePointArray)}";
    }

    private void WaveFaces(IEnumerable<Live2DCharaController> heroines)
    {
        isWaving = !isWaving;
        foreach (var heroine in heroines)
        {
            heroine.SetFaceWaveInfo(wave);
            if (isWaving)
                heroine.StartFaceWaving();
            else
                heroine.StopFaceWaving();
        }
    }
}
