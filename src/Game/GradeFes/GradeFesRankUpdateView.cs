using BRIO.Sound;
using static BRIO.Menu.GradeFes.GradeFesModel;

namespace BRIO.Menu.GradeFes;

/// <summary>The moment after a season: up, the same again, or down. A tap leads on.</summary>
public sealed class GradeFesRankUpdateView : Component
{
    [Authored] private Animator animator;
    [Authored] private SceneObject beforeObj;
    [Authored] private Image beforeImage;
    [Authored] private Image afterImage;
    [Authored] private SceneObject rankObj;
    [Authored] private Label rankText;
    [Authored] private Button tapButton;

    /// <summary>The heroines beside the result, a group for each kind of it.</summary>
    [Authored] private SceneObject[] companyList = [];
    private SeasonResultType type;

    /// <param name="type">What has become of the player.</param>
    /// <param name="ranking">Their place; 0 for who has not recorded.</param>
    /// <param name="before">The grade of the season.</param>
    /// <param name="after">The one after it.</param>
    public async Task Play(SeasonResultType type, int ranking, Sprite? before, Sprite? after)
    {
        this.type = type;
        (rankObj.Active, rankText.Text) = (ranking > 0, $"{ranking:#,0}位");
        (Object.Active, tapButton.Object.Active, beforeObj.Active) = (true, true, type != SeasonResultType.Stay);
        (beforeImage.Sprite, afterImage.Sprite) = (before, after);
        for (var i = 0; i < companyList.Length; i++)
            companyList[i].Active = i == (int)type - 1;
        var animation = ShowOf(type).Animation;
        animator.Play(animation);
        await tapButton.Clicks;
        tapButton.Object.Active = false;
        await animator.PlayAsObservable(animation + "_Out").LastOrDefaultAsync();
        if (!this.Exists())
            throw new OperationCanceledException();
        Object.Active = false;
    }

    /// <summary>Called by the animation, when the new grade lands.</summary>
    public void PlaySe() => GradeFesTopSceneSoundManager.Play(ShowOf(type).Sound);

    private static (string Animation, GradeFesSe Sound) ShowOf(SeasonResultType type) => type switch
    {
        SeasonResultType.Up => ("RankUPAnim", GradeFesSe.gradefes_001),
        SeasonResultType.Down => ("RankDownAnim", GradeFesSe.gradefes_003),
        _ => ("RankKeepAnim", GradeFesSe.gradefes_002),
    };
}
