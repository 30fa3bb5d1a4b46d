namespace BRIO.Menu.Recording;

/// <summary>What stands around the decks: the stage, what it costs, and the way into it.</summary>
public sealed class RecordingPreparationView : Component
{
    private const float TapTime = 0.5f;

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
    [Authored] private Button boostButton;

    // What belongs to an event
    [Authored] private SceneObject eventTitleObj;
    [Authored] private Button properBonusButton;
    [Authored] private SceneObject ticketObj;
    [Authored] private Event.EventConsumeItem costTicketItem;
    [Authored] private Event.EventConsumeItem ticketItem;

    [Authored] private GradeFes.GradeFesDeckPanel festival;
    [Authored] private Button startButton;

    /// <summary>Says why there is no start.</summary>
    [Authored] private SceneObject blockObject;
    [Authored] private Label blockText;

    [Authored] private Button successButton;
    [Authored] private Button skillInfoButton;
    [Authored] private Button linkSkillButton;
    [Authored] private Button renameButton;
    [Authored] private Button mainButton;
    [Authored] private Button changeViewButton;
    [Authored] private Button recommendedButton;
    [Authored] private Button multiSelectButton;

    public Observable<Unit> StartAsObservable => startButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> SuccessAsObservable => successButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> SkillInfoAsObservable => skillInfoButton.OnClickAsObservableWithTime(1);
    public Observable<Unit> LinkSkillAsObservable => linkSkillButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> ProperBonusAsObservable => properBonusButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> RenameAsObservable => renameButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> MainAsObservable => mainButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> RecommendedAsObservable => recommendedButton.OnClickAsObservableWithTime(TapTime);
    public Observable<Unit> MultiSelectAsObservable => multiSelectButton.OnClickAsObservableWithTime(TapTime);

    // Each tap counts.
    public Observable<Unit> ChangeViewAsObservable => changeViewButton.Clicks.AsUnitObservable();
    public Observable<Unit> BoostAsObservable => boostButton.Clicks.AsUnitObservable();

    public void SetView(RecordingPreparationSceneModel model)
    {
        var stage = model.Stage.Master;
        logoImage.Show(model.Product.LogoResourceCmd);
        (chapter.Text, subName.Text, difficulty.Text) = (model.Stage.Heading, $"「{stage.SubName}」", model.Stage.GetLevelString());
        for (var i = 0; i < turnIcons.Length; i++)
            turnIcons[i].Init(stage.TurnAttributeTypes[i]);
        recommendPoint.Text = $"{stage.RecommendPoint:#,0}";
        this.Watch(model.GetCost, cost => costText.Text = $"消費RP {cost}");
        boostButton.Object.Active = RecordingModel.Instance.EnableBoost;
        successButton.Object.Active = !model.IsFestival;
        festival.Init(model.Stage as GradeFes.GradeFesStageModel);
        eventTitleObj.Active = model.EventModel is not null;
        properBonusButton.Object.Active = model.EventModel is { IsProper: true };
        ticketObj.Active = model.EventModel is { Ticket: not null };
        if (ticketObj.Active)
            ticketItem.Init(model.EventModel!.Ticket!, 1);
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
        (mainButton.Text, mainButton.Interactable) = (deck.IsMain ? "メインから外す" : "メインにする", deck.IsPossible);
        linkSkillBadge.SetBadgeNum(Math.Min(model.LinkBonusList.Length, RecordingDeckModel.MaxLinkBonus));
        linkBonusText.Text = $"+{deck.GetLinkBonusRate(model.GuestCardModel, model.Stage.Master.AttributeType) * 100 - 100:0.#}%";
        skillInfoButton.Interactable = deck.IsPossible;

        var reason = model.HasSameHeroineAsGuestInMain ? "同声優が編成されています"
            : !deck.IsPossible ? "編成が不足しています"
            : model is { IsFestival: false, GuestCardModel: null } ? "ゲスト枠を編成して下さい" : "";
        (startButton.Interactable, blockObject.Active, blockText.Text) = (reason == "", reason != "", reason);
    }
}
