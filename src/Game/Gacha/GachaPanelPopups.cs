/*
 * Popups around a gacha's panel board: one shows it at rest, one picks the card it will bring, and
 * one plays the opening of panels. A reset runs from the detail popup through a question to the
 * card choice, then a second question, the request, and a load of the picture before the board is
 * drawn again. The opening popup is a chain of states in which the end of each step starts the
 * next, and its caller hears back once it is released.
 */
namespace BRIO.Menu.Gacha;

/// <summary>Chooses the card that all panels together will bring.</summary>
public sealed class GachaPanelCardSelectPopup : BasePopup
{
    [Authored] private ScrollView scrollRect;
    [Authored] private GachaCardListItem item;

    private readonly ScrollAssistant<GachaCardListItem> scroll = new();

    public void Init(GachaDataModel model, Action onComplete)
    {
        // Held by the rows, so an index keeps pointing at the card that was shown even if the
        // request changes model.Panel.
        var cards = model.Panel!.CardList;
        scroll.Init(scrollRect, item);
        scroll.Load(cards.Length, (row, index) => row.Init(cards[index], true, () =>
            PopupManager.Instance.OpenYesNo("", $"{cards[index].FullName}を\nパネル全解放報酬に設定します。\nよろしいですか？",
                () => this.Perform(async () =>
                {
                    // If the request throws, Close is not reached and the list stays open.
                    await model.RequestPanelReset(cards[index].CardMasterId);
                    Close(_ => onComplete());
                }), null, false)));
    }
}

/// <summary>A card to choose.</summary>
public sealed class GachaCardListItem : Component
{
    [Authored] private CardIcon cardIcon;
    [Authored] private Label cardName;
    [Authored] private CardParameters parameters;
    [Authored] private Button button;

    private readonly SerialDisposable taps = new();

    protected override void Created() => Own(taps);

    public void Init(CardModel model, bool canChoose, Action onChoice)
    {
        cardIcon.Init(model, ShowDetailType.LongPress, true);
        cardName.Text = model.FullName;
        parameters.Init(model.Parameter);
        button.Interactable = canChoose;
        // A row can be set up again for another card; the SerialDisposable drops the earlier
        // subscription, so one tap does not choose two cards.
        taps.Disposable = button.OnClickAsObservableWithTime(0.5f).Subscribe(_ => onChoice());
    }
}

/// <summary>The board at rest: what the panels bring, how many a draw opens, and a way to begin anew.</summary>
public sealed class GachaPanelDetailPopup : BasePopup
{
    [Authored] private GachaPanelCard card;
    [Authored] private SceneObject lotteryRoot;
    [Authored] private GachaPanelLotteryListItem lotteryItem;
    [Authored] private Button resetButton;
    [Authored] private Button cardDetailButton;
    [Authored] private GachaPanelCardSelectPopup cardSelectPopup;
    [Authored] private CardDetailPopup cardDetailPopup;

    public void Init(GachaDataModel model, Action? onClose)
    {
        card.Init(model.Panel!, isAnime: false);
        foreach (var entry in model.Panel!.LotteryList)
            lotteryItem.Copy(lotteryRoot).Init(entry);
        this.OnTap(cardDetailButton, () => PopupManager.Instance.Open(cardDetailPopup).Init(model.Panel!.SelectedCard!, CardDetailType.Normal));
        // The last callback reads model.Panel after the reset, not before it, so picture and board
        // come from what the model holds by then.
        this.OnTap(resetButton, () => PopupManager.Instance.OpenYesNo("", "リセットを行うと解放済みのパネルも初期化されます。\n本当によろしいですか？",
            () => PopupManager.Instance.Open(cardSelectPopup).Init(model, () => GachaPanelCard.Load(model.Panel!, () => ShowAgain(model))), null, false));
        AddReleasedEvent(_ => onClose?.Invoke());
    }

    private void ShowAgain(GachaDataModel model)
    {
        // The picture takes time to load, and this popup may be gone by then.
        if (this.Exists())
            card.Init(model.Panel!, isAnime: false);
    }
}

public sealed class GachaPanelLotteryListItem : Component
{
    [Authored] private Label panelCount;
    [Authored] private Label rate;

    /// <summary>
    /// An entry with PanelCount 3 and Rate 125 reads 3枚 and 12.5%.
    /// </summary>
    public void Init(GachaPanelLotteryModel model) => (panelCount.Text, rate.Text) = ($"{model.PanelCount}枚", $"{model.RateString}%");
}

/// <summary>Opens the panels that a draw has brought, one by one.</summary>
public sealed class GachaPanelAnimePopup : BasePopup
{
    private const float Pause = 0.5f;

    [Authored] private Animator anime;
    [Authored] private GachaPanelCard card;
    [Authored] private ItemGetPopupController itemGetPopupController;

    private int currentRewardIndex;
    private GachaPanelResultModel model = null!;

    public enum State { Wait, Lot, Next, Reward, End }

    public void Init(GachaPanelResultModel result, Action onCompleted)
    {
        model = result;
        card.Init(result.Panel, isAnime: true);
        AddReleasedEvent(_ => onCompleted());
        Play(State.Wait);
    }

    /// <summary>
    /// Moves the opening along; the callback of each state but End calls this again. For the
    /// indices [4, 7] it goes Wait, Lot opens 4, Next, Lot opens 7, Reward, End. With no indices it
    /// goes from Wait straight to End, so no empty reward list is shown.
    /// </summary>
    public void Play(State state)
    {
        switch (state)
        {
            case State.Wait:
                this.After(Pause, () => Play(model.UnlockPanelIndexList.Length == 0 ? State.End : State.Lot));
                break;
            case State.Lot:
                var panel = card.ItemList[model.UnlockPanelIndexList[currentRewardIndex++]];
                // The index was raised when the panel was picked, so here it counts the panels
                // opened: 1 of 2 leads to Next, 2 of 2 to Reward.
                panel.PlayAnime(() => Play(currentRewardIndex == model.UnlockPanelIndexList.Length ? State.Reward : State.Next));
                break;
            case State.Next:
                anime.PlayAsObservable("Next").Subscribe(static _ => { }, _ => Play(State.Lot)).AddTo(this);
                break;
            case State.Reward:
                itemGetPopupController.Open(model.RewardList, "パネル解放報酬をプレゼントに送りました。", () => Play(State.End));
                break;
            case State.End:
                this.After(Pause, () => Close());
                break;
        }
    }
}
