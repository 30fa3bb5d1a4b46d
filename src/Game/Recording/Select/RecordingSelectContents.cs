/*
 * Shows one work on a page, in three nested steps: SetProduct fills in the poster and name and
 * calls SetChapter, which fills the chapter buttons and calls SetLevel, which stores the three
 * models and draws the rest. A change of level can so be drawn without touching poster or
 * chapters. Taps read the stored models and report through OnSelectChapter and OnSelectLevel. The
 * page does not move its own selection: the owner answers with SetChapter or SetLevel.
 */
namespace BRIO.Menu.Recording;

/// <summary>
/// The page of a work: its poster and chapters, the levels of the one that is chosen, and what the chosen level asks for and
/// brings. It tells what was tapped; whoever shows it makes the choice.
/// </summary>
public sealed class RecordingSelectContents : Component
{
    [Authored] private Image posterImage;
    [Authored] private Label productName;
    [Authored] private Label subName;
    [Authored] private AttributeIcon attributeIcon;
    [Authored] private AttributeIcon[] turnIcons = [];
    [Authored] private Label recommendPoint;
    [Authored] private SceneObject[] orderMarks = [];
    [Authored] private Button orderDetailButton;
    [Authored] private RecordingOrderDetailPopup orderDetailPopup;
    [Authored] private ItemIcon currencyIcon;
    [Authored] private Label currencyCount;
    [Authored] private Color usualColor = Color.Black;
    [Authored] private Color campaignColor = Color.Black;
    [Authored] private ItemIcon[] itemIconList = [];
    [Authored] private SceneObject rankReward;
    [Authored] private ItemIcon rankRewardIcon;
    [Authored] private SceneObject rankRewardClear;
    [Authored] private RecordingSelectDifficuryIcon[] difficultyList = [];
    [Authored] private RecordingSelectChapterButton[] chapterList = [];

    /// <summary>
    /// These three are null until the first SetLevel, and the tap handlers read them without a
    /// check, so the page has to be filled before it can be tapped.
    /// </summary>
    private RecordingProductModel product = null!;
    private RecordingChapterModel chapter = null!;
    private RecordingStageModel level = null!;

    public Action<RecordingChapterModel>? OnSelectChapter { get; set; }
    public Action<RecordingStageModel>? OnSelectLevel { get; set; }

    protected override void Created()
    {
        for (var i = 0; i < chapterList.Length; i++)
        {
            // The loop variable is shared by the closures, so without this copy a tap on any
            // button would pass chapterList.Length.
            var index = i;
            chapterList[i].ClickAsObservable.Subscribe(_ => TapChapter(index)).AddTo(this);
        }
        for (var i = 0; i < difficultyList.Length; i++)
        {
            var index = i;
            difficultyList[i].ClickAsObservable.Subscribe(_ => TapLevel(index)).AddTo(this);
        }
        // The lambda reads the field when it is tapped, so the popup gets the orders of the level
        // shown then, not of the one shown at creation.
        this.OnTap(orderDetailButton, () => PopupManager.Instance.Open(orderDetailPopup).Init(level.OrderList));
    }

    private void TapChapter(int index)
    {
        // UpdateView hides buttons beyond the list, so the index of a visible one is within it. A
        // closed chapter of an open work explains itself, with index 1 shown as Chapter2; in a
        // closed work the tap does nothing.
        if (product.RecordingChapterList[index] is { IsUnlock: true } open)
            OnSelectChapter?.Invoke(open);
        else if (product.IsUnlock)
            PopupManager.Instance.OpenOKSS($"{product.Master?.Name}\nChapter{index + 1}\nレッスン習熟度100％で解放", null);
    }

    private void TapLevel(int index)
    {
        if (!product.IsUnlock)
            return;
        if (chapter.LevelList[index] is { IsUnlock: true } open)
            OnSelectLevel?.Invoke(open);
        else
            PopupManager.Instance.OpenOKSS($"【{chapter.LevelList[index - 1].GetLevelString()}】clearで解放", null);
    }

    public void SetProduct(RecordingProductModel product, RecordingChapterModel chapter, RecordingStageModel level)
    {
        productName.Text = product.Master?.Name ?? "";
        posterImage.Show(product.PosterResourceCmd);
        SetChapter(product, chapter, level);
    }

    public void SetChapter(RecordingProductModel product, RecordingChapterModel chapter, RecordingStageModel level)
    {
        // ElementAtOrDefault gives null for a button that has no chapter, and UpdateView hides it
        // then.
        for (var i = 0; i < chapterList.Length; i++)
            chapterList[i].UpdateView(product.RecordingChapterList.ElementAtOrDefault(i), chapter);
        SetLevel(product, chapter, level);
    }

    public void SetLevel(RecordingProductModel product, RecordingChapterModel chapter, RecordingStageModel level)
    {
        (this.product, this.chapter, this.level) = (product, chapter, level);
        // In a closed work the reward icons are still drawn, but a long press on them opens no
        // detail.
        var detail = product.IsUnlock ? ShowDetailType.LongPress : ShowDetailType.None;
        subName.Text = $"「{level.Master.SubName}」";
        attributeIcon.Init(level.Master.AttributeType);
        // There is no check of the length here, so TurnAttributeTypes needs at least as many
        // entries as there are turnIcons.
        for (var i = 0; i < turnIcons.Length; i++)
            turnIcons[i].Init(level.Master.TurnAttributeTypes[i]);
        recommendPoint.Text = $"{level.Master.RecommendPoint:#,0}";
        // The parent is the slot and shows that an order exists; the mark itself shows that it is
        // cleared. With three marks and two orders the third slot is hidden, and its missing order
        // counts as not cleared.
        for (var i = 0; i < orderMarks.Length; i++)
            (orderMarks[i].Parent!.Active, orderMarks[i].Active) = (i < level.OrderList.Length, level.OrderList.ElementAtOrDefault(i)?.IsClear == true);

        // The quantity of 0 is not displayed: the item only supplies the icon, and the range
        // stands in the label next to it.
        currencyIcon.Init(new ItemModel(ItemTypeId.CurrencyCoin, 0), detail, showFrame: false, showQuantity: false);
        (currencyCount.Text, currencyCount.Color) = ($"{level.MinCurrency:#,0}～{level.MaxCurrency:#,0}", level.IsCampaign ? campaignColor : usualColor);
        for (var i = 0; i < itemIconList.Length; i++)
        {
            itemIconList[i].Object.Active = i < level.RewardList.Length;
            if (i < level.RewardList.Length)
                itemIconList[i].Init(level.RewardList[i], detail, showFrame: true, showQuantity: true);
        }
        rankReward.Active = level.RankRewardItem is not null;
        rankRewardClear.Active = level.ClearRank == RecordingClearRank.S;
        if (level.RankRewardItem is { } reward)
            rankRewardIcon.Init(reward, detail, showFrame: true, showQuantity: true);
        for (var i = 0; i < difficultyList.Length; i++)
            difficultyList[i].Init(chapter.LevelList.ElementAtOrDefault(i), level, product.IsUnlock);
    }
}
