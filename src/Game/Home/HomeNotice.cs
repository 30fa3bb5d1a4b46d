/*
 * Lists the notices that wait for the player in a panel that opens and closes by animation.
 * HomeNotice.Init makes one HomeNoticeListItem for each notice that is enabled and has an entry in
 * HomeNoticeAssets, and hides an item once its id has left the list. A tap on an item goes to its
 * target and hands Close along as the callback. Open and Close share one slot for the running
 * animation and one stored callback for the closed panel.
 */
namespace BRIO.Menu.Home;

/// <summary>Text, picture and link of each notice.</summary>
public sealed class HomeNoticeAssets : DataAsset
{
    public sealed class Data
    {
        public int id = 1;
        public Sprite icon = null!;
        public string message = "";
        public string linkType = "";
        public string linkLocation = "";

        public int Id => id;
        public Sprite Icon => icon;
        public string Message => message;

        /// <summary>A name that is no place leads nowhere.</summary>
        public LinkModel Link => new(Enum.TryParse<LinkType>(linkType, out var type) ? type : LinkType.Invalid, linkLocation);
    }

    [Authored] private Data[] dataList = [];

    /// <summary>
    /// Null when no entry has the id; Init uses that to leave the notice out.
    /// </summary>
    public Data? Get(int id) => Array.Find(dataList, data => data.id == id);
}

public sealed class HomeNoticeListItem : Component
{
    [Authored] private Image icon;
    [Authored] private Label message;
    [Authored] private Button button;

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(HomeNoticeAssets.Data asset) => (icon.Sprite, message.Text) = (asset.Icon, asset.Message);
}

/// <summary>Lists what waits for the player, each with the way there.</summary>
public sealed class HomeNotice : Component
{
    [Authored] private ScrollView scrollRect;
    [Authored] private HomeNoticeListItem itemPrefab;
    [Authored] private Animator anime;
    [Authored] private HomeNoticeAssets assets;
    [Authored] private SceneObject emptyObject;

    private readonly SerialDisposable motion = new();
    private Action? onClosed;

    public bool IsOpen { get; private set; }

    /// <param name="noticeIdList">Kept, and followed: what is taken out of it disappears here.</param>
    public void Init(List<NoticeId> noticeIdList)
    {
        motion.AddTo(this);
        // Fixed here by ToArray: an id that joins the list later gets no item. With ids 3, 5 and 7
        // and no asset for 5, shown holds 3 and 7.
        var shown = noticeIdList.Where(id => NoticeModel.Instance.IsEnable(id) && assets.Get((int)id) is not null).ToArray();
        // Asks only for the ids in shown, so an id that has no item cannot keep the empty mark
        // away.
        this.Watch(() => !Array.Exists(shown, noticeIdList.Contains), isEmpty => emptyObject.Active = isEmpty);
        foreach (var id in shown)
        {
            var asset = assets.Get((int)id)!;
            var item = itemPrefab.Copy(scrollRect.Content);
            item.Object.Active = true;
            item.Init(asset);
            item.ClickAsObservable.Subscribe(_ =>
            {
                if (asset.Link.Type == LinkType.Gacha)
                    Go.To(new Gacha.Gacha.To(Notice: id), () => Close(null));
                else
                    asset.Link.DoLink(() => Close(null));
            }).AddTo(this);
            this.Once(() => !noticeIdList.Contains(id), () => item.Object.Active = false);
        }
        itemPrefab.Object.Active = false;
    }

    public void Open(Action closed, Action onCompleted)
    {
        onClosed = closed;
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Popup);
        Play("Open", () =>
        {
            // True only after the opening animation, while Close clears it at once, so it is false
            // during both movements.
            IsOpen = true;
            onCompleted();
        });
    }

    public void Close(Action? onCompleted)
    {
        IsOpen = false;
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Cancel);
        Play("Close", () =>
        {
            // Runs before onCompleted, and is null if nothing was ever opened.
            onClosed?.Invoke();
            onCompleted?.Invoke();
        });
    }

    /// <summary>Plays a state of the list's animation. If the list still moved, the end of that is forgotten.</summary>
    private void Play(string state, Action end)
    {
        // Drops the old subscription before the new state starts. When Close interrupts the
        // opening, the end of "Open" can then no longer set IsOpen.
        motion.Disposable = null;
        motion.Disposable = anime.PlayAsObservable(state).Subscribe(static _ => { }, _ => end());
    }
}
