/*
 * Compares the player's festival score and place before and after a recording, and shows what has
 * improved until the player taps on. RecordingResult checks IsNeedResult before it calls Play,
 * which turns on only the half that has risen. PlayUntilTap also drives the border screen of the
 * festival's event.
 */
using BRIO.Sound;

namespace BRIO.Menu.Recording;

/// <summary>The change of the player's place at the festival by a recording.</summary>
public sealed class RecordingGradeFesResultModel(Api.GradefesStart.Answer.GradeFesResultData data)
{
    public int BeforeScore => data.before_score;
    public int AfterScore => data.after_score;
    public bool IsScoreUp => BeforeScore < AfterScore;

    /// <summary>0 for none yet.</summary>
    public int BeforeRanking => data.before_ranking;
    public int AfterRanking => data.after_ranking;
    /// <summary>
    /// A smaller number is a better place, and 0 is none: 120 to 95 and 0 to 300 are a rise, 95 to
    /// 0 is not.
    /// </summary>
    public bool IsRankingUp => AfterRanking != 0 && (BeforeRanking == 0 || AfterRanking < BeforeRanking);
    public bool IsNeedResult => IsScoreUp || IsRankingUp;
}

/// <summary>Celebrates a better score or a better place.</summary>
public sealed class RecordingGradeFesResult : Component
{
    [Authored] private Animator anime;
    [Authored] private SceneObject scoreRoot;
    [Authored] private Label beforeSocre;
    [Authored] private Label afterSocre;
    [Authored] private SceneObject rankingRoot;
    [Authored] private Label beforeRanking;
    [Authored] private Label afterRanking;
    [Authored] private Button nextButton;

    public async Task Play(RecordingGradeFesResultModel model)
    {
        (scoreRoot.Active, rankingRoot.Active) = (model.IsScoreUp, model.IsRankingUp);
        (beforeSocre.Text, afterSocre.Text) = ($"<size=50>{model.BeforeScore:#,0}</size> Pt", $"<size=75>{model.AfterScore:#,0}</size> Pt");
        var before = model.BeforeRanking == 0 ? "--" : $"{model.BeforeRanking:#,0}";
        (beforeRanking.Text, afterRanking.Text) = ($"<size=50>{before}</size> 位", $"<size=75>{model.AfterRanking:#,0}</size> 位");
        Object.Active = true;
        await PlayUntilTap(anime, nextButton);
        Object.Active = false;
    }

    /// <summary>The first tap shows all at once, the next one leads on.</summary>
    internal static async Task PlayUntilTap(Animator animator, Button next)
    {
        animator.Play("Play");
        await next.Clicks;
        // If the animation has run to its end before the first tap, that tap already leads on.
        // Otherwise the state jumps to its end and a second tap is awaited.
        if (animator.State() is not { Name: "Play", Time: < 1 })
            return;
        animator.Play("Play", at: 1);
        await next.Clicks;
    }

    public void PlaySE() => RecordingActionSceneSoundManager.Instance.PlaySe(GradeFesSe.gradefes_004);
}
