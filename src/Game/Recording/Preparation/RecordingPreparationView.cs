/*
 * Fills in what surrounds the deck pages. The presenter calls SetView once for the stage and the
 * event, and SetDeck whenever the deck shown, its cards, its guest or its name changes. Values
 * that change without such a call, the cost and the boost rate, are watched from SetView on. The
 * buttons are only exposed here and get their handlers from the presenter, but SetDeck decides
 * whether the start is open and which reason is shown if not.
 */
namespace BRIO.Menu.Recording;

/// <summary>The parts around the decks: the stage, what it costs, and the way into it.</summary>
public sealed class RecordingPreparationView : Component
{
    [Authored] private Image logoImage;
    [Authored] private Label chapter;
    [Authored] private Label subName;
    [Authored] private Label difficulty;
    [Authored] private AttributeIcon[] turnIcons = [];
    [Authored] private Label recommendPoint;
    [Authored] private Label deckName;
    [Authored] private SceneObject mainObject;
    [Authored] private BadgeIcon linkSkillBadge;
    [Authored] private Label linkBonusText;
    [Authored] private Label costText;
    [Authored] private Label boostText;
    [Authored] public Button BoostButton { get; private set; }

    // Only for events
    [Authored] private SceneObject eventTitleObj;
    [Authored] public Button ProperBonusButton { get; private set; }
    [Authored] private SceneObject ticketObj;
    [Authored] private Event.EventConsumeItem costTicketItem;
    [Authored] private Event.EventConsumeItem ticketItem;

    [Authored] private GradeFes.GradeFesDeckPanel festival;
    [Authored] public Button StartButton { get; private set; }

    /// <summary>Says why there is no start.</summary>
    [Authored] private SceneObject blockObject;
    [Authored] private Label blockText;

    [Authored] public Button SuccessButton { get; private set; }
    [Authored] public Button SkillInfoButton { get; private set; }
    [Authored] public Button LinkSkillButton { get; private set; }
    [Authored] public Button RenameButton { get; private set; }
    [Authored] public Button MainButton { get; private set; }
    [Authored] public Button ChangeViewButton { get; private set; }
    [Authored] public Button RecommendedButton { get; private set; }
    [Authored] public Button MultiSelectButton { get; private set; }

    public void SetView(RecordingPreparationSceneModel model)
    {
        var stage = model.Stage.Master;
        logoImage.Show(model.Product.LogoResourceCmd);
        (chapter.Text, subName.Text, difficulty.Text) = (model.Stage.Heading, $"「{stage.SubName}」", model.Stage.GetLevelString());
        // The stage needs at least as many turn attributes as there are icons, or the index runs
        // out of range.
        for (var i = 0; i < turnIcons.Length; i++)
            turnIcons[i].Init(stage.TurnAttributeTypes[i]);
        recommendPoint.Text = $"{stage.RecommendPoint:#,0}";
        this.Watch(model.GetCost, cost => costText.Text = $"消費RP {cost}");
        BoostButton.Object.Active = RecordingModel.Instance.EnableBoost;
        SuccessButton.Object.Active = !model.IsFestival;
        // For an ordinary stage the cast gives null, and the panel is set up with that.
        festival.Init(model.Stage as GradeFes.GradeFesStageModel);
        eventTitleObj.Active = model.EventModel is not null;
        // The pattern fails for a missing event too, so the button is hidden outside events.
        ProperBonusButton.Object.Active = model.EventModel is { IsProper: true };
        // RecordingEventModel sets Ticket and CostTicket in the same constructor, so a Ticket that
        // isn't null vouches for CostTicket in the watch below.
        ticketObj.Active = model.EventModel is { Ticket: not null };
        if (ticketObj.Active)
            ticketItem.Init(model.EventModel!.Ticket!, 1);
        // A tap on the boost button only changes the model. This watch carries the new rate to the
        // label and, where tickets are needed, to their price.
        this.Watch(() => model.StaminaBoostRate, rate =>
        {
            boostText.Text = $"×{rate}";
            if (ticketObj.Active)
                costTicketItem.Init(model.EventModel!.CostTicket!, rate);
        });
    }

    public void SetDeck(RecordingPreparationSceneModel model)
    {
        var deck = model.CurrentDeckModel;
        (deckName.Text, mainObject.Active) = (deck.Name, deck.IsMain);
        festival.SetDeck(model);
        (MainButton.Text, MainButton.Interactable) = (deck.IsMain ? "メインから外す" : "メインにする", deck.IsPossible);
        // The deck may have more links than count, so the badge stops at the maximum.
        linkSkillBadge.SetBadgeNum(Math.Min(model.LinkBonusList.Length, RecordingDeckModel.MaxLinkBonus));
        // The rate is a factor, with 1 for no bonus: 1.125 becomes +12.5% and 1 becomes +0%.
        linkBonusText.Text = $"+{deck.GetLinkBonusRate(model.GuestCardModel, model.Stage.Master.AttributeType) * 100 - 100:0.#}%";
        SkillInfoButton.Interactable = deck.IsPossible;

        // The first reason that applies wins: a heroine who is also the guest, then an incomplete
        // deck, then a missing guest. The festival needs no guest, so the last is skipped there.
        // An empty reason opens the start, and as button, cover and text all follow from this one
        // string, they can't disagree.
        var reason = model.HasSameHeroineAsGuestInMain ? "同声優が編成されています"
            : !deck.IsPossible ? "編成が不足しています"
            : model is { IsFestival: false, GuestCardModel: null } ? "ゲスト枠を編成して下さい" : "";
        (StartButton.Interactable, blockObject.Active, blockText.Text) = (reason == "", reason != "", reason);
    }
}
