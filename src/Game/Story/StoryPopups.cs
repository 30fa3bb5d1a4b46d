using BRIO.Sound;

namespace BRIO.Menu.Story;

/// <summary>Says what opens a story.</summary>
public sealed class StoryReleaseInfoPopup : BasePopup
{
    [Authored] private Label infoText;

    /// <summary>The player is on their way: the story before has been read.</summary>
    [Authored] private SceneObject prevInfoObj;

    public void InitRank(int rank) => infoText.Text = $"RANK{rank}達成";
    public void InitFriendShip(StoryCardMasterModel master) => infoText.Text = $"{master.GetCardName()}\n好感度{master.Friendship}達成";
    public void InitLesson(StoryLessonScenarioModel story) =>
        infoText.Text = $"{story.LessonName}\n{story.Master.HeroineMaster!.FullName}のChapter{story.LessonChapterId}\nレッスン習熟度100%";
    public void InitLinkBonus(LinkBonusMasterModel master) => infoText.Text = $"【リンクボーナス】\n{master.Name}\nLV.1達成";
    public void InitEvent(int eventPoint) => infoText.Text = eventPoint < 1 ? "イベント参加" : $"イベントポイント{eventPoint}";

    public void SetPrevInfoObject(bool isActive) => prevInfoObj.Active = isActive;
}

/// <summary>Asks whether a key shall be spent on a story.</summary>
public sealed class StoryEventUnlockConfirmPopup : BasePopup
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label messageText;
    [Authored] private Label beforeText;
    [Authored] private Label afterText;
    [Authored] private Button okButton;

    /// <param name="story">The story that is closed.</param>
    /// <param name="item">The keys that the player has.</param>
    /// <param name="unlock">Sends the wish.</param>
    public void Init(StoryScenarioModel story, ItemModel item, Func<Task> unlock)
    {
        itemIcon.Init(item, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        messageText.SetTextFormat(item.Name, story.Title);
        (beforeText.Text, afterText.Text) = ($"{item.Quantity:#,0}", $"{Math.Max(0, item.Quantity - 1):#,0}");
        okButton.Interactable = item.Quantity > 0;
        this.OnTap(okButton, async () =>
        {
            await unlock();
            Close(static _ => PopupManager.Instance.OpenOKSS("解放しました", null));
        });
    }
}

/// <summary>A story brought a costume, and the heroine waits to try it on.</summary>
public sealed class StoryGetRewardCostumePopup : BasePopup
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label messageText;
    [Authored] private Button okButton;

    public void Init(ItemModel model, Action okEvent)
    {
        CriSoundManager.CommonSeManager?.Play(CommonSeType.Decide);
        messageText.Text = $"{model.Name}を獲得しました。\n絆ルームへ移動しますか？";
        itemIcon.Init(model, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        this.OnTap(okButton, () => Close(_ => okEvent()));
    }
}

/// <summary>Lets the player choose what a list shows. The first button stands for everything.</summary>
public sealed class StoryRefineTypeSelectPopup : BasePopup
{
    [Authored] private TabButtonBase[] buttons = [];
    [Authored] private Button okButton;

    public void Init(int selectRefineType, Action<int> onSortSelectComplete)
    {
        for (var i = 0; i < buttons.Length; i++)
        {
            var type = i;
            buttons[i].ClickAsObservable.Subscribe(_ => Light(selectRefineType = type)).AddTo(this);
        }
        Light(selectRefineType);
        this.OnTap(okButton, () => Close(_ => onSortSelectComplete(selectRefineType)));
    }

    private void Light(int type)
    {
        for (var i = 0; i < buttons.Length; i++)
            buttons[i].SetOn(i == type);
    }
}
