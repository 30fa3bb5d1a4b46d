using BRIO.Sound;

namespace BRIO.Menu.Shop;

/// <summary>The heroine behind a counter. She greets whoever comes, and has something to say when she is tapped.</summary>
public sealed class ShopClerk : Component
{
    public const int HeroineId = 102, CostumeId = 1;

    [Authored] private TalkingHeroine heroine;
    [Authored] private Button talkButton;
    [Authored] private HeroineSerifController serif;
    [Authored] private Live2dDataSet[] live2dDataSetList = [];
    private ClerkSoundManager sound = null!;
    private bool hasEndTime;

    /// <summary>The clerk's words, and her motion while she says them.</summary>
    public sealed class Live2dDataSet
    {
        public string Message = "";
        public string Voice = "";
        public MotionSetType Motion;

        /// <summary>Only for when something will soon be gone.</summary>
        public bool IsLimited;
    }

    /// <summary>The callback comes when she stands there and has her voice, or can't have it.</summary>
    public void Init<T>(bool hasEndTime, Action onCompleted) where T : ClerkSoundManager, new()
    {
        this.hasEndTime = hasEndTime;
        sound = CriSoundManager.Instance.CreateSceneSoundManager<T>(this);
        serif.Init(HeroineId);
        this.OnTap(talkButton, () => PlayVoiceMessage(isFirst: false));
        this.Watch(() => sound.Exists() && sound.IsVoicePlayEnd, hasEnded =>
        {
            if (hasEnded)
                serif.Show(false, animation: true);
        });
        heroine.Load(HeroineId, CostumeId, static () => CriSoundManager.Instance.GetRms<T>(), () => sound.Load(onCompleted));
    }

    /// <summary>Says one of her lines. The greeting speaks of what will soon be gone, if anything will.</summary>
    public void PlayVoiceMessage(bool isFirst)
    {
        var lines = Array.FindAll(live2dDataSetList, line => isFirst && hasEndTime ? line.IsLimited : hasEndTime || !line.IsLimited);
        if (lines.Length == 0)
            return;
        var line = lines[Run.Random.Range(0, lines.Length)];
        if (heroine.Chara.Exists())
            heroine.Chara.PlayMotion(DirectionType.Center, line.Motion, 0);
        sound.Say(line.Voice);
        serif.SetText(line.Message);
        serif.Show(true, animation: true);
    }
}

/// <summary>The sounds at a counter: the clerk's own lines.</summary>
public abstract class ClerkSoundManager(CueSheetType sheet) : SceneSoundManagerBase
{
    private readonly CueSheetCommand voice = new(sheet);

    public void Load(Action completedEvent) => Load(voice, completedEvent);
    public void Say(string cueName) => PlayVoice(voice, cueName);
}

public sealed class ShopSceneSoundManager() : ClerkSoundManager(CueSheetType.ShopVoice);
