/*
 * Lists the gifts that the player owns, opens a popup to give one and plays out the result. Init
 * draws the bonds and the gifts of the current heroine, and runs again when gifts are added and
 * after a result. PlayResult takes one of two paths: with a new level the animation comes first
 * and refreshes the screen on its way, otherwise the heroine reacts at once. Both lead into
 * PlayRewardGetFlow, a chain of popups in which each step has to call its onCompleted for the next
 * to follow.
 */
namespace BRIO.Menu.Portal;

/// <summary>The page on which the player gives the heroine something, and sees what comes of it.</summary>
public sealed class PortalGiftPresenter : PortalPresenterBase
{
    private readonly ScrollAssistant<PortalGiftIcon> scroll = new();
    [Authored] private PortalGiftView view;
    [Authored] private PortalGiftIcon giftIcon;
    [Authored] private PortalGiftSelectPopup selectPopup;
    [Authored] private PortalGiftAnime anime;
    [Authored] private ItemGetPopupController itemGetPopupController;

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        Init();
        completedEvent();
    }

    public override void OnItemUpdated(ItemType[] added, ItemType[] updated)
    {
        // Only added gifts rebuild the list. For changed quantities the icons are set up with
        // observeQuantity.
        if (added.Contains(ItemType.PortalGift))
            Init();
    }

    public void Init()
    {
        var heroine = Current;
        var gifts = heroine.Gift.GiftList;
        view.SetData(heroine);
        view.SetItemNone(gifts.Length == 0);
        scroll.Init(view.ScrollRect, giftIcon);
        scroll.Load(gifts.Length, (icon, i) =>
        {
            icon.Init(heroine.Gift, gifts[i]);
            icon.ClickAsObservableWithTime.Subscribe(_ =>
                PopupManager.Instance.Open(selectPopup).Init(heroine, gifts[i], result => PlayResult(result, Init, AppNotificationModel.Present))).AddTo(icon);
        });
    }

    // The result of a gift

    /// <param name="result">The result of the gift.</param>
    /// <param name="onUpdateDisp">Brings the screen up to date, at the right moment.</param>
    /// <param name="onCompleted">The player has seen everything.</param>
    public void PlayResult(PortalGiftResultModel result, Action onUpdateDisp, Action onCompleted)
    {
        if (result.IsLevelup)
        {
            // The animation calls onUpdateDisp itself while the screen is cleared, so it must not
            // be called here again. The popups wait until the animation has ended.
            anime.Play(result, Heroine, Param.Movers, onUpdateDisp, () => PlayRewardGetFlow(0, result, onCompleted));
            return;
        }
        Heroine.OnGiftMotion(result, DirectionType.None, isSerifShow: true);
        // No animation covers the change on this path, so the screen is refreshed only after the
        // last popup, and before onCompleted.
        PlayRewardGetFlow(0, result, () =>
        {
            onUpdateDisp();
            onCompleted();
        });
    }

    /// <summary>
    /// Callers start with index 0. Each step receives Next, which calls this method with the
    /// following index, until an index without a case ends the flow. A further step needs the next
    /// free number, or the flow stops before it.
    /// </summary>
    public void PlayRewardGetFlow(int index, PortalGiftResultModel result, Action onCompleted)
    {
        switch (index)
        {
            case 0: ShowReturnGiftPopup(result, Next); break;
            case 1: ShowLevelupPopup(result, Next); break;
            case 2: ShowCoinGetPopup(result, Next); break;
            default: onCompleted(); break;
        }

        void Next() => PlayRewardGetFlow(index + 1, result, onCompleted);
    }

    /// <summary>She has her say before the player sees what she brings.</summary>
    public void ShowReturnGiftPopup(PortalGiftResultModel result, Action onCompleted)
    {
        if (result.ReturnGift is not { } thanks)
        {
            onCompleted();
            return;
        }
        // After a new level the animation is already over and has played her motion with
        // isSerifShow off, so there is no line to wait for.
        if (result.IsLevelup)
        {
            Open();
            return;
        }
        // Touches stay blocked while she speaks, so that nothing else is opened meanwhile. They
        // are released just before the popup, which needs them.
        var touches = UIManager.Instance.Block(this);
        var (silence, wasSpeaking) = (new Silence(), false);
        this.Once(HasSpoken, () =>
        {
            touches.Dispose();
            Open();
        });

        // Her voice may not come at all.
        bool HasSpoken()
        {
            silence.Listen();
            var sound = PortalSceneSoundManager.Instance;
            if (!sound.Exists())
                return true;
            // A voice that is not playing may be finished or not yet begun. wasSpeaking remembers
            // across the checks that it was heard, so a check before its start does not count as
            // the end. If it never starts, silence.IsTooLong ends the wait.
            wasSpeaking |= sound.IsVoicePlaying;
            return sound.IsVoicePlayEnd || wasSpeaking && !sound.IsVoicePlaying || silence.IsTooLong;
        }

        void Open() => itemGetPopupController.Open(thanks.ItemList, "差し入れのお礼として以下のアイテムが\nプレゼントボックスに送られました。", onCompleted);
    }

    public void ShowLevelupPopup(PortalGiftResultModel result, Action onCompleted)
    {
        if (result.IsLevelup)
            itemGetPopupController.Open(result.BondsRewardList, "累計絆レベル達成報酬を獲得しました。\nプレゼントボックスを確認してください。", onCompleted);
        else
            onCompleted();
    }

    /// <summary>
    /// Without coins the controller still gets the call, with an empty list, so the end of the flow
    /// depends on its calling onCompleted in that case too.
    /// </summary>
    public void ShowCoinGetPopup(PortalGiftResultModel result, Action onCompleted) =>
        itemGetPopupController.Open(result.GetItemModel is { } coins ? [coins] : [], "以下のアイテムを\nプレゼントボックスに送りました。", onCompleted);
}

public sealed class PortalGiftView : Component
{
    [Authored] private Label level;
    [Authored] private Label remainExp;
    [Authored] private Image expGauge;
    [Authored] private SceneObject itemNoneObject;
    [Authored] private ScrollView scrollRect;

    public ScrollView ScrollRect => scrollRect;

    public void SetData(PortalHeroineModel model)
    {
        var bonds = model.Bonds!;
        level.Text = $"{bonds.GetLevel()}";
        remainExp.Text = $"{bonds.GetNextExp():#,0}";
        // At the highest level no next one is left to measure against, so the gauge is shown full.
        expGauge.FillAmount = bonds.IsLevelMax ? 1 : bonds.GetNextExpRate();
    }

    public void SetItemNone(bool isNone) => itemNoneObject.Active = isNone;
}

/// <summary>A gift, with what one of it brings.</summary>
public sealed class PortalGiftIcon : Component
{
    [Authored] private BasicItemIcon icon;
    [Authored] private Label exp;
    [Authored] private Label bonusExp;
    [Authored] private SceneObject favoriteObject;

    public Observable<Unit> ClickAsObservableWithTime => icon.ClickAsObservableWithTime;

    public void Init(PortalGiftModel model, ItemModel item)
    {
        icon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: true, observeQuantity: true);
        favoriteObject.Active = model.IsFavorite(item);
        // GetExp multiplies by the quantity, so a new item with quantity 1 stands in for the
        // player's stock. With an effect value of 100 and a rate of 1.5 the label reads +150,
        // whether the player owns one or twenty.
        exp.Text = bonusExp.Text = $"+{model.GetExp(new ItemModel(item.TypeId, 1))}";
        // Exactly one of the two labels is visible, and both hold the same text. The rate decides
        // here, while the favourite mark goes by IsFavorite, so the two need not appear together.
        bonusExp.Object.Active = model.GetExpRate(item.Id) > 1;
        exp.Object.Active = !bonusExp.Object.Active;
    }
}
