/*
 * Shows a board of reward panels with the picture of the card beneath it. Load fetches that
 * picture first, and Init then builds one view per reward. The views lie in ItemList in the order
 * of the board's RewardList, so an index into one fits the other. Init may run again on the same
 * object for a changed board.
 */
namespace BRIO.Menu.Gacha;

/// <summary>A card below a board of panels.</summary>
public sealed class GachaPanelCard : Component
{
    [Authored] private SceneObject iconRoot;
    [Authored] private GachaPanelListItem panel;
    [Authored] private Image cardImage;

    public GachaPanelListItem[] ItemList { get; private set; } = [];

    /// <summary>Calls back when the card's picture can be shown at once, or can't be had.</summary>
    public static void Load(GachaPanelModel panel, Action onCompleted)
    {
        var (touches, command) = (UIManager.Instance.Block(PopupManager.Instance), panel.CardResourceCmd!);
        // Success and failure end the same way, so a missing picture holds nobody up. The board
        // needs a chosen card, or there is no command to load.
        command.Load(_ => Finish(), _ => Finish());

        void Finish()
        {
            touches.Dispose();
            onCompleted();
            // Released only after the callback, which may show the picture while this load still
            // holds it.
            command.Release();
        }
    }

    /// <param name="model">The board.</param>
    /// <param name="isAnime">Panels are about to open: nobody asks what they hide.</param>
    public void Init(GachaPanelModel model, bool isAnime)
    {
        foreach (var old in ItemList)
            old.Object.Destroy();
        cardImage.Show(model.CardResourceCmd!, isFadeIn: false);
        ItemList = Array.ConvertAll(model.RewardList, reward =>
        {
            var view = panel.Copy(iconRoot);
            view.Init(reward, isAnime);
            return view;
        });
    }
}

public sealed class GachaPanelListItem : Component
{
    [Authored] private Animator anime;
    [Authored] private ItemIcon item;
    [Authored] private Label quantity;
    [Authored] private SceneObject lockedObject;

    public void Init(GachaPanelRewardModel model, bool isAnime)
    {
        item.Init(model.Item, isAnime ? ShowDetailType.None : ShowDetailType.LongPress, false, false);
        quantity.Text = $"×{model.Item.Quantity:#,0}";
        lockedObject.Active = !model.IsUnlocked;
    }

    public void PlayAnime(Action onCompleted)
    {
        // Changes only the place among its siblings; ItemList keeps its order, so later indices
        // still find the right panel.
        Object.MoveLast();
        anime.PlayAsObservable("Main").Subscribe(static _ => { }, _ => onCompleted()).AddTo(this);
    }

    // For the animation
    public void OnOpened() => Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.ItemGet);
}
