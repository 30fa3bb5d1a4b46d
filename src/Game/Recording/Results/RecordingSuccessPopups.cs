/*
 * Lists recordings and opens the details of one on a tap. RecordingSuccessCastListPopup binds each
 * row to a RecordingSuccessModel, and the row's detail button leads the same model to
 * RecordingSuccessCastDetailPopup. There RecordingSuccessCastLogCardInfo draws a main card with
 * its points by cut, and RecordingLogCardIcon draws just the card. The result screen of a
 * recording uses these two as well, so a change to them shows in both places.
 */
namespace BRIO.Menu.Recording;

/// <summary>Recordings of a stage that others were proud of.</summary>
public sealed class RecordingSuccessCastListPopup : BasePopup
{
    [Authored] private ScrollView scrollRect;
    [Authored] private RecordingSuccessCastListItem listItem;
    [Authored] private SceneObject nothingObj;
    [Authored] private RecordingSuccessCastDetailPopup detailPopup;
    private readonly ScrollAssistant<RecordingSuccessCastListItem> scroll = new();

    public void Init(RecordingSuccessModel[] list)
    {
        nothingObj.Active = list.Length == 0;
        scroll.Init(scrollRect, listItem, isStopTutorial: false);
        // The callback gets a row and its index, and takes both the row's content and the model
        // for the popup from that index. AddTo(row) ends the subscription together with the row.
        scroll.Load(list.Length, (row, i) =>
        {
            row.Init(list[i]);
            row.OnDetailAsObservable.Subscribe(_ => PopupManager.Instance.Open(detailPopup).Init(list[i])).AddTo(row);
        });
    }
}

/// <summary>A recording by its cast and its points.</summary>
public sealed class RecordingSuccessCastListItem : Component
{
    [Authored] private Label deckName;
    [Authored] private Label getPointText;
    [Authored] private RecordingRankLetter clearRank;

    /// <summary>The last one is the guest's.</summary>
    [Authored] private RecordingLogCardIcon[] mainCardIcons = [];
    [Authored] private Button detailButton;

    public Observable<Unit> OnDetailAsObservable => detailButton.OnClickAsObservableWithTime(0.5f);

    public void Init(RecordingSuccessModel model)
    {
        var log = model.ResultLog;
        (deckName.Text, getPointText.Text) = (model.DeckName, $"{log.TotalPoint:#,0}");
        clearRank.Init(log.ClearRank);
        // A place without a card passes null on, which the icon shows as empty.
        for (var i = 0; i < mainCardIcons.Length; i++)
            mainCardIcons[i].Init(log.MainDeckCardLogList.ElementAtOrDefault(i)?.LogCard);
    }
}

/// <summary>All about one recording.</summary>
public sealed class RecordingSuccessCastDetailPopup : BasePopup
{
    [Authored] private Label deckNameText;
    [Authored] private Label recordingPointText;
    [Authored] private RecordingRankLetter clearRank;
    [Authored] private Button linkBonusButton;
    [Authored] private BadgeIcon linkBonusBadge;
    [Authored] private RecordingLinkBonusPopup linkBonusPopup;
    [Authored] private RecordingSuccessCastLogCardInfo[] mainLogCardInfoList = [];
    [Authored] private RecordingLogCardIcon[] subLogCardIconList = [];
    [Authored] private Label subPointText;

    public void Init(RecordingSuccessModel model)
    {
        var log = model.ResultLog;
        (deckNameText.Text, recordingPointText.Text, subPointText.Text) = (model.DeckName, $"{log.TotalPoint:#,0}", $"{log.SubCardPoint:#,0}");
        clearRank.Init(log.ClearRank);
        this.OnTap(linkBonusButton, () => PopupManager.Instance.Open(linkBonusPopup).Init(log.LinkBonusList, model.Stage.Master.AttributeType));
        // Without link bonuses the button is gone, so the popup can't be opened from here with an
        // empty list.
        linkBonusButton.Object.Active = log.LinkBonusList.Length > 0;
        linkBonusBadge.SetBadgeNum(log.LinkBonusList.Length);
        // Indexed directly: the log must have a main card for each of these slots, or the loop
        // throws. The list of subcast cards may be shorter, and its other places stay empty.
        for (var i = 0; i < mainLogCardInfoList.Length; i++)
            mainLogCardInfoList[i].Init(log.MainDeckCardLogList[i], model.GetBasicPoint());
        for (var i = 0; i < subLogCardIconList.Length; i++)
            subLogCardIconList[i].Init(log.SubDeckCardLogList.ElementAtOrDefault(i));
    }
}

/// <summary>A card of the cast, and bars for what it brought in each cut.</summary>
public sealed class RecordingSuccessCastLogCardInfo : Component
{
    [Authored] private RecordingLogCardIcon cardIcon;
    [Authored] private Label heroineName;
    [Authored] private Label levelText;
    [Authored] private Label[] cutPointTextList = [];
    [Authored] private Label totalPointText;
    [Authored] private RecordingActionGauge gauge;

    /// <param name="model">The card.</param>
    /// <param name="basicPoint">The points of the best of the cast: her bars fill the whole length.</param>
    public void Init(RecordingMainDeckCardLogModel model, int basicPoint)
    {
        cardIcon.Init(model.LogCard);
        heroineName.Text = MasterModelManager.Instance.GetHeroine(model.LogCard.CardMaster.HeroineId)?.FullName ?? "";
        levelText.Text = $"LV.{model.LogCard.Level}";
        // The scale is set before the bars. The callers give all cards of one cast the same
        // basicPoint, so a bar of the same length means the same points for each of them.
        gauge.Initialize(basicPoint);
        for (var i = 0; i < cutPointTextList.Length; i++)
        {
            // TurnPoints starts at 0 and the gauge's cuts at 1, so entry 0 belongs to cut 1. There
            // has to be an entry for each label, or the index throws.
            cutPointTextList[i].Text = $"{model.TurnPoints[i]:#,0}";
            gauge.SetPoint(i + 1, model.TurnPoints[i]);
        }
        totalPointText.Text = $"{model.TotalPoint:#,0}";
    }
}

/// <summary>A card as it was in a recording, or an empty place.</summary>
public sealed class RecordingLogCardIcon : Component
{
    [Authored] private Image cardIcon;
    [Authored] private AttributeIcon attrIcon;

    public void Init(RecordingCardLogModel? log)
    {
        // Without a log the attribute is Unknown, and below the picture is cleared and hidden, so
        // a card from an earlier Init doesn't stay in view.
        attrIcon.Init(log?.CardMaster.Attribute ?? AttributeType.Unknown);
        if (log is null)
            cardIcon.Clear();
        else
            cardIcon.Show(log.CardResourceCmd);
        cardIcon.Object.Active = log is not null;
    }
}
