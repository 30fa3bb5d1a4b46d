using BRIO.Sound;

namespace BRIO.Menu.Showing;

/// <summary>The part of a film that is played: a chapter with its first cast, or everything with the player's own.</summary>
public enum ShowingChapterState { AllPlay, Chapter01, Chapter02, Chapter03 }

/// <summary>The works of the theatre as the server last told them.</summary>
public sealed class ShowingModel : SingletonClass<ShowingModel>
{
    private const string NothingYet = "上映はまだ解放されていません。";

    /// <summary>The server hears of the player's cast with the next whole film. Until then this device remembers it.</summary>
    private static UserSaveData Settings => GameManager.Instance.SaveData;

    public ShowingDataModel[] ShowingDataList { get; private set; } = [];

    /// <summary>Casting sheets for any work.</summary>
    public ItemModel TicketItem { get; private set; } = new();

    /// <summary>The reward for the first viewing of the last film.</summary>
    public ItemModel? GetReward { get; private set; }

    public bool IsAllRead => ShowingDataList.All(static work => !work.IsUnlock || work.IsPlayAll);
    public bool IsAllBadge => ShowingDataList.Any(static work => work.IsBadge);

    public async Task RequestIndex()
    {
        var answer = await new Api.Showing().Send();
        TicketItem = UserModelManager.Instance.SetItemData(answer.ticket) ?? new();
        ShowingDataList = Array.ConvertAll(answer.showing_list, static work => new ShowingDataModel(work));
        if (ShowingDataList.Length == 0)
            throw new SequenceException(new InvalidOperationException(NothingYet));
        foreach (var role in ShowingDataList.SelectMany(static work => work.CharacterList))
            if (Array.Find(role.HeroineList, heroine => heroine.IsUnlock && heroine.Id == Settings.GetShowingCast(role.Id)) is { } heroine)
                role.SetHeroine(heroine);
        if (IsAllRead)
            NoticeModel.Instance.Remove(NoticeId.NewShowing);
    }

    /// <summary>The player has seen which chapters are new.</summary>
    public async Task RequestBadge(ShowingDataModel work)
    {
        if (work.IsBadge)
            await new Api.ShowingBadge(work.Id).Send();
        work.UpdateBadge(false);
        if (!IsAllBadge)
            NoticeModel.Instance.Remove(NoticeId.NewShowingChapter);
    }

    public async Task RequestStart(ShowingDataModel work, ShowingChapterState play)
    {
        var answer = await new Api.ShowingStart(work.Id, (int)play, work.HeroineIdsFor(play)).Send();
        if (play == ShowingChapterState.AllPlay)
            foreach (var role in work.CharacterList)
                Settings.SetShowingCast(role.Id, 0);
        GetReward = answer.get_reward is { id: not 0 } reward ? new ItemModel(reward) : null;
        UserModelManager.Instance.SetPresentCount(answer.present_count);
        AppNotificationModel.AddTemprary(answer.app_notification);
    }

    public void GetRewordDelete() => GetReward = null;

    public void Cast(ShowingCharacterModel role, ShowingHeroineModel heroine)
    {
        Settings.SetShowingCast(role.Id, heroine.Id);
        role.SetHeroine(heroine);
    }
}

/// <summary>A work with its chapters and roles.</summary>
public sealed class ShowingDataModel(Api.Showing.Answer.ShowingData data)
{
    private const int MusicOfWorks = 200;

    /// <summary>Works up to this one have a film in one piece, too.</summary>
    private const int LastInOnePiece = 3;

    /// <summary>The work whose last part comes out of white light.</summary>
    private const int WorkOfLight = 5;

    public int Id { get; } = data.id;
    public bool IsUnlock { get; } = data.is_unlock;
    public bool IsComplete { get; } = data.is_complete;
    public bool IsPlayAll { get; } = data.is_play_all;
    public bool IsChangeCast { get; } = data.is_change_cast;
    public ShowingChapterModel[] ChapterList { get; } = Array.ConvertAll(data.chapter_list, static chapter => new ShowingChapterModel(chapter));
    public ShowingCharacterModel[] CharacterList { get; } = Array.ConvertAll(data.character_list, role => new ShowingCharacterModel(data.id, role));
    public ItemModel TicketItem { get; } = UserModelManager.Instance.SetItemData(data.product_ticket) ?? new();
    public ShowingMasterModel? Master { get; } = MasterModelManager.Instance.GetShowing(data.id);

    public int BgmId => MusicOfWorks + Id;
    public bool IsChapterActiveAll => ChapterList.All(static chapter => chapter.IsUnlock);
    public bool IsBadge => ChapterList.Any(static chapter => chapter is { IsUnlock: true, IsBadge: true });
    public bool IsCharacterComplete => IsComplete || CharacterList.All(static role => role.IsHeroineComplete);

    public ResourceCommand<Sprite> PosterCmd => new(ResourceType.ProductPoster, Id);
    public ResourceCommand<Sprite> LogoACmd => new(ResourceType.ProductLogo, Id);
    public ResourceCommand<Sprite> LogoBCmd => new(ResourceType.AnimLogoB, Id);
    public ResourceCommand<TextAsset> CreditCmd => new(ResourceType.ShowingCredit, Id);

    /// <summary>The cue sheets of the film for the foyer: its music, and its roles.</summary>
    public IEnumerable<string> SoundNames =>
        [new CueSheetCommand(CueSheetType.Bgm, BgmId).CueSheetName, .. CharacterList.Select(static role => role.VoiceCueSheetCmd.CueSheetName)];

    public int[] HeroineIdsFor(ShowingChapterState play) => Array.ConvertAll(CharacterList, role => role.SpeakerFor(play));

    /// <summary>The movies that are played one after the other.</summary>
    public string[] MoviesFor(ShowingChapterState play) =>
        play == ShowingChapterState.AllPlay && Id > LastInOnePiece ? [.. ChapterList.Select((_, i) => MovieOf(Id, i + 1))] : [MovieOf(Id, (int)play)];

    /// <param name="work">The film's number.</param>
    /// <param name="chapter">From 1; 0 for the work in one piece.</param>
    public static string MovieOf(int work, int chapter) => $"showing/product_{work:D3}/showing_{work:D3}{(chapter == 0 ? "" : $"_{chapter:D2}")}";

    /// <summary>The film's music comes unless something else is wanted by the time it is there.</summary>
    public void PlayMusic(float fadeTime, Func<bool> isWanted) => CriSoundManager.BgmManager.Load(BgmId, sheet =>
    {
        if (isWanted())
            CriSoundManager.BgmManager.Play(sheet, null, 1, fadeTime, true);
        else
            sheet.Release();
    });

    /// <param name="part">From 0 on.</param>
    public bool IsWhiteBefore(ShowingChapterState play, int part) => Id == WorkOfLight && play == ShowingChapterState.AllPlay && part == ChapterList.Length - 1;

    public void UpdateBadge(bool isBadge) => Array.ForEach(ChapterList, chapter => chapter.IsBadge = isBadge);
}

public sealed class ShowingChapterModel(Api.Showing.Answer.ShowingData.ChapterData data)
{
    public int Id { get; } = data.id;
    public bool IsUnlock { get; } = data.is_unlock;
    public bool IsBadge { get; set; } = data.is_badge;
}

/// <summary>A role, and who can speak it.</summary>
public sealed class ShowingCharacterModel
{
    private bool isTried;

    public ShowingCharacterModel(int productId, Api.Showing.Answer.ShowingData.CharacterData data)
    {
        (ProductId, Id) = (productId, data.id);
        HeroineList = Array.ConvertAll(data.heroine_list, static heroine => new ShowingHeroineModel(heroine));
        Heroine = Array.Find(HeroineList, heroine => heroine.Id == data.heroine_id) ?? HeroineList[0];
        Master = MasterModelManager.Instance.GetShowingCast(data.id);
    }

    public int Id { get; }
    public int ProductId { get; }
    public ShowingHeroineModel[] HeroineList { get; }
    public ShowingHeroineModel Heroine { get; private set; }
    public ShowingCastMasterModel? Master { get; }
    public bool IsHeroineComplete => HeroineList.All(static heroine => heroine.IsUnlock);

    public ResourceCommand<Sprite> CharaCmd => new(ResourceType.AnimCharaImage, ProductId, Id);
    public ResourceCommand<Sprite> CharaStandingCmd => new(ResourceType.ShowingAnimChara, ProductId, Id);
    public CueSheetCommand VoiceCueSheetCmd => new(CueSheetType.ShowingSample, ProductId, Id);

    /// <summary>Chapters keep their first cast, unless developers hear how another one sounds.</summary>
    public int SpeakerFor(ShowingChapterState play) => play == ShowingChapterState.AllPlay || isTried ? Heroine.Id : Master?.HeroineId ?? Heroine.Id;

    public void SetHeroine(ShowingHeroineModel model) => Heroine = model;
    public void TryHeroine(ShowingHeroineModel model) => (Heroine, isTried) = (model, true);

    /// <summary>Spends a sheet, so that she can be cast from now on.</summary>
    public async Task<ItemModel[]> RequestHeroineUnlock(ShowingHeroineModel heroine, ItemModel sheet)
    {
        var answer = await new Api.ShowingHeroineUnlock(Id, heroine.Id, (int)sheet.Type, sheet.Id).Send();
        heroine.Unlock();
        var user = UserModelManager.Instance;
        user.SetItemData(answer.ticket);
        user.SetPresentCount(answer.present_count);
        AppNotificationModel.Add(answer.app_notification);
        return ItemModel.Create(answer.gift_item_list);
    }
}

public sealed class ShowingHeroineModel(Api.Showing.Answer.ShowingData.CharacterData.HeroineData data)
{
    public int Id { get; } = data.id;
    public bool IsUnlock { get; private set; } = data.is_unlock;
    public HeroineMasterModel? Master { get; } = MasterModelManager.Instance.GetHeroine(data.id);

    public void Unlock() => IsUnlock = true;
}
