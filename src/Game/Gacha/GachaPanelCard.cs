namespace BRIO.Menu.Gacha;

/// <summary>A card below a board of panels.</summary>
public sealed class GachaPanelCard : Component
{
    [Authored] private SceneObject iconRoot;
    [Authored] private GachaPanelListItem panel;
    [Authored] private Image cardImage;

    public GachaPanelListItem[] ItemList { get; private set; } = [];

    /// <summary>Calls back with the card's picture; whoever gets it releases it.</summary>
    public static void Load(GachaPanelModel panel, Action<ResourceCommand<Sprite>, Sprite?> onCompleted)
    {
        var (touches, command) = (UIManager.Instance.Block(PopupManager.Instance), panel.CardResourceCmd!);
        command.Load(picture => Finish(picture), _ => Finish(null));

        void Finish(Sprite? picture)
        {
            touches.Dispose();
            onCompleted(command, picture);
        }
    }

    /// <param name="model">The board.</param>
    /// <param name="cardSprite">What lies below it.</param>
    /// <param name="isAnime">Panels are about to open: nobody asks what they hide.</param>
    public void Init(GachaPanelModel model, Sprite? cardSprite, bool isAnime)
    {
        foreach (var old in ItemList)
            old.Object.Destroy();
        (cardImage.Sprite, cardImage.Enabled) = (cardSprite, cardSprite is not null);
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
        Object.MoveLast();
        anime.PlayAsObservable("Main").Subscribe(static _ => { }, _ => onCompleted()).AddTo(this);
    }

    // For the animation
    public void OnOpened() => Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.ItemGet);
}
