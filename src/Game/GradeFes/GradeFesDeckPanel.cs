/*
 * Fills the panel beside the decks in two steps. Init takes the stage and shows either the
 * player's standing or the button for the audience's requests, depending on whether the event has
 * border data. SetDeck then works out which requests the chosen deck fulfils and keeps them in a
 * field, which the button's popup reads.
 */
using BRIO.Menu.Recording;

namespace BRIO.Menu.GradeFes;

/// <summary>Beside the decks of the festival: what there is to beat, and in an event what the audience asks for.</summary>
public sealed class GradeFesDeckPanel : Component
{
    [Authored] private SpriteList gradeIcons;
    [Authored] private SceneObject standingObj;
    [Authored] private Image gradeIcon;
    [Authored] private Label scoreText;
    [Authored] private Label rankText;
    [Authored] private Button requestButton;
    [Authored] private Label borderText;
    [Authored] private Label requestBonusText;
    [Authored] private BadgeIcon requestBadge;
    private EventFesRequestModel[] applied = [];

    /// <param name="stage">None for other recordings.</param>
    public void Init(GradeFesStageModel? stage)
    {
        Object.Active = stage is not null;
        if (stage is not { Festival: var festival })
            return;
        var (player, wishes) = (festival.Player, festival.EventFesInfo);
        (standingObj.Active, requestButton.Object.Active) = (!wishes.HasEventFesBorderInfo, wishes.HasEventFesBorderInfo);
        gradeIcon.Sprite = gradeIcons.Get(player.Grade);
        (scoreText.Text, rankText.Text) = (player.Score > 0 ? $"{player.Score:#,0}" : "--", player.Score > 0 ? $"{player.Ranking:#,0}位" : "");
        borderText.Text = wishes.GetCurrentBorderText(18);
        // The field is read at the tap, so the popup gets the matches last found by SetDeck, or an
        // empty list before that.
        this.OnTap(requestButton, () => EventFesAppliedRequestListPopup.Create(wishes, applied));
    }

    /// <summary>Looks which requests the chosen deck fulfils.</summary>
    public void SetDeck(RecordingPreparationSceneModel model)
    {
        // For another kind of stage or deck, the bonus, badge and matches stay as they were.
        if (model is not { Stage: GradeFesStageModel { Festival: var festival }, CurrentDeckModel: GradeFesDeckModel deck })
            return;
        var (links, cast) = (UserModelManager.Instance.LinkBonusList, model.Parameter.CastList);
        applied = Array.FindAll(festival.EventFesInfo.EventFesRequestModelList, request => request.IsRequestApplied(deck, links, cast));
        // Effects add up: 10 and 15 show +25%, no match shows +0%.
        requestBonusText.Text = $"+{applied.Sum(static request => request.EffectValue)}%";
        requestBadge.SetBadgeNum(applied.Length);
    }
}
