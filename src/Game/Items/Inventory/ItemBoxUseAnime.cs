using BRIO.Sound;

namespace BRIO.Menu.Item;

/// <summary>Something that came out of a box, and how its opening looks. The best has rank 1.</summary>
public sealed class ItemBoxAnimeModel(Api.ItemBoxUsing.Answer.GetItemData data) : ItemModel(data)
{
    public int AnimeId => data.anime_id;
    public int AnimeRank => data.anime_rank;
}

/// <summary>The animation and the pictures of an opening, for as long as it plays.</summary>
public sealed class ItemBoxUseAnimeResource
{
    private readonly List<ResourceCommand<Sprite>> icons = [];
    private PrefabRequestCommand<ItemBoxUseAnime>? template;

    public Sprite? UseItemIcon { get; private set; }

    /// <summary>The best of what was drawn.</summary>
    public Sprite? GetItemIcon { get; private set; }

    /// <summary>None if it could not be had, or nothing was drawn.</summary>
    public ItemBoxUseAnime? Anime { get; private set; }

    /// <summary>Calls back when all has come, or is known to be missing.</summary>
    public void Load(Component owner, ItemModel useItem, ItemBoxAnimeModel[] getItemList, Action onCompleted)
    {
        var loading = new Pending(owner);
        if (getItemList.MinBy(static item => item.AnimeRank) is { } best)
        {
            LoadIcon(useItem, loading, icon => UseItemIcon = icon);
            LoadIcon(best, loading, icon => GetItemIcon = icon);
            var loaded = loading.Add();
            template = new PrefabRequestCommand<ItemBoxUseAnime>($"ItemBoxAnime/ItemBoxAnime_{best.AnimeId:D3}_{best.AnimeRank:D2}");
            template.RequestAsObservable().Subscribe(found =>
            {
                Anime = found;
                loaded();
            }, _ => loaded());
        }
        loading.Then(onCompleted);
    }

    private void LoadIcon(ItemModel item, Pending loading, Action<Sprite> take)
    {
        var (loaded, icon) = (loading.Add(), item.IconResourceCmd);
        icons.Add(icon);
        icon.Load(sprite =>
        {
            take(sprite);
            loaded();
        }, _ => loaded());
    }

    public void Release()
    {
        icons.ForEach(static icon => icon.Release());
        icons.Clear();
        // An animation that never came was never held.
        if (Anime.Exists())
            template?.Release(false);
        (template, UseItemIcon, GetItemIcon, Anime) = (null, null, null, null);
    }
}

/// <summary>A box opens.</summary>
public sealed class ItemBoxUseAnime : Component
{
    [Authored] private Animator anime;
    [Authored] private Image[] useItemList = [];
    [Authored] private Image getItem;
    private Action? end;

    /// <summary>Calls back at the end, or when the player has seen enough.</summary>
    public void Play(ItemBoxUseAnimeResource resource, Button skipButton, Action onCompleted)
    {
        end = onCompleted;
        foreach (var image in useItemList)
            image.Sprite = resource.UseItemIcon;
        (getItem.Sprite, getItem.Enabled) = (resource.GetItemIcon, resource.GetItemIcon is not null);
        this.OnTap(skipButton, Skip);
        anime.PlayAsObservable("Main").Subscribe(static _ => { }, _ => Skip()).AddTo(this);
    }

    public void Skip()
    {
        var onCompleted = end;
        end = null;
        onCompleted?.Invoke();
    }

    /// <summary>The animation calls this when the box shakes.</summary>
    public void Knock() => CriSoundManager.CommonSeManager?.Play(CommonSeType.Stamp);

    /// <summary>The animation calls this when the box springs open.</summary>
    public void Burst() => CriSoundManager.CommonSeManager?.Play(CommonSeType.ContentsUnlock);
}
