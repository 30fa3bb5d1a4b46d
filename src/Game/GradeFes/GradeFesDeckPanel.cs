namespace BRIO.Menu.GradeFes;

/// <summary>Beside the decks of the festival: what there is to beat.</summary>
public sealed class GradeFesDeckPanel : Component
{
    [Authored] private SpriteList gradeIcons;
    [Authored] private Image gradeIcon;
    [Authored] private Label scoreText;
    [Authored] private Label rankText;

    /// <param name="stage">None for other recordings.</param>
    public void Init(GradeFesStageModel? stage)
    {
        Object.Active = stage is not null;
        if (stage is not { Player: var player })
            return;
        gradeIcon.Sprite = gradeIcons.Get(player.Grade);
        (scoreText.Text, rankText.Text) = (player.Score > 0 ? $"{player.Score:#,0}" : "--", player.Score > 0 ? $"{player.Ranking:#,0}位" : "");
    }
}
