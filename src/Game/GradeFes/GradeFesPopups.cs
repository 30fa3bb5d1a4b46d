/*
 * Fills two popups, one with the rewards of the grades and one with the logo, term and attributes
 * of a season. The reward popup copies a row template into a frame for each grade, and the row in
 * turn copies an item template for each reward. Callers pass in finished models through Init.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu.GradeFes;

/// <summary>The rewards for belonging to a grade, and for reaching it the first time.</summary>
public sealed class GradeFesRewardPopup : BasePopup
{
    [Authored] private SceneObject seasonRewardFrame;
    [Authored] private SceneObject gradeUpRewardFrame;
    [Authored] private GradeFesRewardListItem listItem;

    public void Init(GradeFesSeasonRewardModel[] seasonRewardList, GradeFesSeasonRewardModel[] seasonGradeUpRewardList, SpriteList gradeIcons)
    {
        Fill(seasonRewardFrame, seasonRewardList);
        Fill(gradeUpRewardFrame, seasonGradeUpRewardList);

        void Fill(SceneObject frame, GradeFesSeasonRewardModel[] rewards)
        {
            frame.Active = rewards.Length > 0;
            // Rows are added from the highest grade down, whatever order the list came in.
            foreach (var reward in rewards.OrderByDescending(static reward => reward.Grade))
                listItem.Copy(frame).Init(reward, gradeIcons.Get(reward.Grade));
        }
    }
}

/// <summary>A grade. The row grows with what it brings, two things side by side.</summary>
public sealed class GradeFesRewardListItem : Component
{
    [Authored] private Image gradeIcon;
    [Authored] private SceneObject itemFrame;
    [Authored] private EventRankRewardItem item;

    public void Init(GradeFesSeasonRewardModel model, Sprite? gradeIconSprite)
    {
        gradeIcon.Sprite = gradeIconSprite;
        // The row's own height already counts one line of items, so only further lines add to it.
        // The division rounds up: 2 rewards add nothing, 3 add one item height, and an empty list
        // takes one away.
        Place.Size = new(Place.Size.X, Place.Size.Y + item.Place.Height * ((model.RewardList.Length + 1) / 2 - 1));
        foreach (var reward in model.RewardList)
            item.Copy(itemFrame).Init(reward);
    }
}

/// <summary>The work of the next season.</summary>
public sealed class GradeFesNextPopup : BasePopup
{
    [Authored] private Image logoImage;
    [Authored] private Label termText;
    [Authored] private AttributeIcon[] attributeIcons = [];

    public void Init(GradeFesSeasonModel model)
    {
        var time = TimeManager.Instance;
        termText.Text = $"{time.GetSemiLongTimeStaring(model.StartAt)}～{time.GetSemiLongTimeStaring(model.EndAt)} まで";
        var stage = model.StageMaster;
        if (stage is not null)
            logoImage.Show(new ProductModel(stage.ProductId, 0).LogoResourceCmd);
        // ElementAtOrDefault keeps an icon beyond the stage's attributes from throwing; without
        // stage data, each icon gets Unknown.
        for (var i = 0; i < attributeIcons.Length; i++)
            attributeIcons[i].Init(stage?.TurnAttributeTypes.ElementAtOrDefault(i) ?? AttributeType.Unknown);
    }
}
