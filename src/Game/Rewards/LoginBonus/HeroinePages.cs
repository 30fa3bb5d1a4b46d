/*
 * Login bonus pages on which a heroine speaks before the stamp comes down. The base class loads
 * her, plays her line with text and voice, and decides in Greet whether to wait for the voice; the
 * pages choose the heroine, the situation and what is stamped. OnInitialize has to come first,
 * since it loads what Speak plays. The voice goes through one sound manager that the pages share,
 * so End stops it when a page is left.
 */
using BRIO.Sound;

namespace BRIO.Menu.LoginBonus;

/// <summary>A page on which one of the heroines from the home screen greets the player.</summary>
public abstract class LoginBonusHeroinePagePresenterBase : LoginBonusPagePresenterBase
{
    /// <summary>Seconds after which the stamp comes down though she still speaks.</summary>
    private const float LongestLine = 7;

    [Authored] private TalkingHeroine heroine;
    [Authored] private HeroineSerifController serif;

    private static LoginBonusSceneSoundManager Sound => CriSoundManager.Instance.GetSceneSoundManager<LoginBonusSceneSoundManager>()!;

    /// <summary>
    /// Null means that nobody greets: she and her speech bubble are hidden, nothing is loaded for
    /// her, and Greet doesn't wait for a voice.
    /// </summary>
    protected abstract HomeHeroineModel? Heroine { get; }
    protected abstract SituationType Situation { get; }

    /// <summary>The number of her line in that situation.</summary>
    protected virtual int SituationId => 1;

    /// <summary>Whether the stamp waits until she has finished.</summary>
    protected virtual bool IsListening => true;

    private protected override void OnInitialize(Pending loading)
    {
        heroine.Object.Active = serif.Object.Active = Heroine is not null;
        // Leaves before loading.Add, so that the page doesn't wait for a heroine who never comes.
        if (Heroine is null)
            return;
        serif.Init(Heroine.Id);
        heroine.Load(Heroine.Id, Heroine.CostumeId, CriSoundManager.Instance.GetRms<LoginBonusSceneSoundManager>, loading.Add());
    }

    /// <summary>
    /// Kept apart from Greet, so that a page which replaces Greet, as the birthday page does, can
    /// let her speak at another moment.
    /// </summary>
    protected void Speak()
    {
        // Play starts her performance and returns the words for the bubble, so text and movement
        // come from the same situation and number. Without words the bubble isn't shown, but the
        // voice is still asked for.
        var line = heroine.Play(Situation, SituationId);
        serif.SetText(line);
        serif.Show(line.Length > 0, animation: true);
        Sound.PlayVoice(model);
    }

    protected override void Greet(Action onCompleted)
    {
        Speak();
        // Goes on when the voice has ended, or after LongestLine seconds at the latest, so a long
        // line can't hold up the page. A page that doesn't listen, or has no heroine, takes the
        // greeting of the base class.
        if (IsListening && Heroine is not null)
            Wait(LongestLine, onCompleted, static () => Sound.IsVoicePlayEnd);
        else
            base.Greet(onCompleted);
    }

    public override void End()
    {
        // Without this her voice would run on into the next page or the home screen.
        Sound.Stop(false);
        base.End();
    }
}

/// <summary>The sheet of every day, with what comes tomorrow.</summary>
public sealed class LoginBonusNormalPagePresenter : LoginBonusHeroinePagePresenterBase
{
    [Authored] private LoginBonusSheet sheet;
    [Authored] private LoginBonusReward today;
    [Authored] private LoginBonusReward next;
    [Authored] private Label totalDays;

    protected override HomeHeroineModel? Heroine => sceneModel.NormalLoginBonusHeroine;
    protected override SituationType Situation => SituationType.LoginBonus;
    /// <summary>
    /// The stamp of every day doesn't wait for her: she goes on speaking while it comes down.
    /// </summary>
    protected override bool IsListening => false;

    private protected override void OnInitialize(Pending loading)
    {
        base.OnInitialize(loading);
        sheet.Init(model);
        today.Init(model.GetInfo.BonusItem);
        // On a day with nothing to follow, the whole part for tomorrow is hidden, and its Init is
        // skipped as there is no item to give it.
        next.Object.Active = model.NextItem is not null;
        if (model.NextItem is { } item)
            next.Init(item);
        // A total of 0 leaves the label empty rather than telling of day 0. Other numbers are
        // grouped by thousands: 1234 becomes 1,234 where the culture uses commas.
        totalDays.Text = model.TotalLoginDays == 0 ? "" : $"通算ログイン　{model.TotalLoginDays:#,0}日目";
    }

    protected override void Stamp(Action onCompleted) => sheet.Stamp(onCompleted);
}

/// <summary>The reward for a round number of days.</summary>
public sealed class LoginBonusTotalPagePresenter : LoginBonusHeroinePagePresenterBase
{
    [Authored] private LoginBonusItemIcon todayIcon;
    [Authored] private Label todayName;
    [Authored] private Label totalDays;

    protected override HomeHeroineModel? Heroine => sceneModel.TotalLoginBonusHeroine;
    protected override SituationType Situation => SituationType.TotalLoginBonus;

    private protected override void OnInitialize(Pending loading)
    {
        base.OnInitialize(loading);
        todayIcon.Init(model.GetInfo.BonusItem);
        // The quantity is always written out, so a single item reads as its name with ×1.
        todayName.Text = $"{model.GetInfo.BonusItem.Name}×{model.GetInfo.BonusItem.Quantity}";
        totalDays.Text = $"{model.TotalLoginDays}日";
    }

    protected override void Stamp(Action onCompleted) => todayIcon.Stamp.PlayStampAnime(todayIcon.Object, onCompleted);
}

/// <summary>A sheet for who has been away for long.</summary>
public sealed class LoginBonusComebackPagePresenter : LoginBonusHeroinePagePresenterBase
{
    /// <summary>
    /// The sheet takes both the days and the stamp from the model; this page adds no reward of its
    /// own beside it.
    /// </summary>
    [Authored] private LoginBonusSheet sheet;

    protected override HomeHeroineModel? Heroine => sceneModel.ComebackLoginBonusHeroine;
    protected override SituationType Situation => SituationType.ComebackLoginBonus;
    protected override bool IsCelebrated => true;

    private protected override void OnInitialize(Pending loading)
    {
        base.OnInitialize(loading);
        sheet.Init(model);
    }

    protected override void Stamp(Action onCompleted) => sheet.Stamp(onCompleted);
}
