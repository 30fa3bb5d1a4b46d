namespace BRIO.Menu.Gacha;

/// <summary>A part of the show. It ends once, by itself or hurried by the player.</summary>
public abstract class GachaAnimeStageBase : Component
{
    private Action? animCompleteEvent;

    private protected Animator Anime => Get<Animator>()!;

    /// <summary>The player can hurry it.</summary>
    public bool IsSkipable { get; private protected set; }

    public void Play(Action onCompleted)
    {
        animCompleteEvent = onCompleted;
        OnPlay();
    }

    protected abstract void OnPlay();
    public abstract void Skip();

    /// <summary>The player has heard enough.</summary>
    public virtual void GoOn() { }

    protected virtual void OnEnd()
    {
        IsSkipable = false;
        var completed = animCompleteEvent;
        animCompleteEvent = null;
        completed?.Invoke();
    }
}

/// <summary>A knock. The light behind the door tells whether somebody rare is among them.</summary>
public sealed class GachaAnimeStageEntry : GachaAnimeStageBase
{
    /// <summary>How much lies behind when the door opens.</summary>
    private const float OpeningTime = 0.67f;

    [Authored] private SpriteList colors;
    [Authored] private Image[] lightList = [];
    [Authored] private Material rainbow;
    [Authored] private SceneObject sparkles;

    /// <summary>Whether the stages of all cards are loaded, so that the door may open.</summary>
    public bool IsReady { get; set; }

    public void Init(int rarity)
    {
        foreach (var light in lightList)
            (light.Color, light.Material) = (colors.GetColor(rarity), rarity >= 4 ? rainbow : null);
        sparkles.Active = rarity >= 4;
    }

    protected override void OnPlay()
    {
        IsSkipable = true;
        Anime.PlayAsObservable("GachaEntry").Subscribe(static _ => { }, _ => OnEnd()).AddTo(this);
    }

    /// <summary>To the moment in which the door opens.</summary>
    public override void Skip()
    {
        IsSkipable = false;
        Anime.Play("GachaEntry", 0, OpeningTime);
    }

    protected override void Updated() => Anime.Speed = IsReady || Anime.State().Time < OpeningTime ? 1 : 0;

    // For the animation
    public void Knock() => GachaSceneSoundManager.Play(GachaSe.gacha_012);
    public void Open() => GachaSceneSoundManager.Play(GachaSe.gacha_010);
}
