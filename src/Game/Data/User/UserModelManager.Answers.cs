/*
 * Writes server answers into the player's state. The full player answer and the start of the
 * tutorial replace cards, decks and lists with newly built models, and need the master tables set
 * first. The home answer replaces a smaller share. Lesson results change cards and link bonuses in
 * place, so they build on what a fuller answer has loaded. Private setters at the end do the work
 * that the public methods share.
 */
using BRIO.Menu.Home;

namespace BRIO;

// Whole answers of the server, taken in an order in which each part finds what it refers to: design values before stamina,
// cards before decks.
partial class UserModelManager
{
    public void SetPlayerData(Api.Player.Answer data)
    {
        // The tables come first because SetCards asks them for each card's master and drops a card
        // that they lack; with stale tables, owned cards could go missing here.
        MasterModelManager.Instance.SetMaster(data.master);
        var player = data.player;
        SetRank(player.rank, player.exp, player.next_exp);
        SetItemQuantity(ItemTypeId.CurrencyCoin, player.currency);
        SetTotalGem(player.charge_gem, player.free_gem);
        UpdateStamina(player.stamina_list);
        (CardLimit, FollowCount, FollowMax) = (player.card_limit, player.follow_count, player.follow_max);

        SetCards(data.card_list);
        HeroineList = Array.ConvertAll(data.heroine_list, static heroine => new HeroineModel(heroine));
        SetLinkBonuses(data.link_bonus_list);
        SetManuals(data.manual_list);
        // An empty list leaves NavigationList as it is, whereas the lists around it are replaced
        // even by empty ones.
        if (data.navigation_id_list.Length > 0)
            NavigationList = [.. data.navigation_id_list.Select(static id => new NavigationModel((NavigationId)id))];
        MusicList = Array.ConvertAll(data.music_list, static music => new HomeMusicModel(music));

        SetHomeDecks(data.home_deck, data.home_heroine_deck_list);
        SetLessonDecks(data.lesson_deck_list);
        SetRecordingDecks(data.recording_deck_list);
        GuestDeck = new GuestDeckModel(data.guest_deck_card_ids);
        GradeFesDeckList = Array.ConvertAll(data.grade_fes_deck_list, static deck => new GradeFesDeckModel(deck));

        EquipmentCompleteTimeList = Array.ConvertAll(data.complete_time_info.housing_equipment_list, static time => new CompleteTimeModel(time));
        DailyMissionCompleteTime = data.complete_time_info.daily_mission_complete_at;
        IsPresentTimeLimit = data.is_present_time_limit;
        SetPresentCount(data.present_count);
        HomeModel.Instance.SetNewsList(data.news_list);
        ContentsLock.SetData(data.contents_unlock);
        Campaign.SetData(data.campaign);
        HomeModel.Instance.SetNoticeIdList(data.notice_id_list);
        AppNotificationModel.AddTemprary(data.app_notification);
    }

    /// <summary>Takes over the parts of the player's state that the home screen's answer repeats.</summary>
    public void SetPlayerData(Api.Home.Answer data)
    {
        var player = data.player;
        SetRank(player.rank, player.exp, player.next_exp);
        SetItemQuantity(ItemTypeId.CurrencyCoin, player.currency);
        SetItemData(player.memory_note_list);
        SetTotalGem(player.charge_gem, player.free_gem);
        // No cards are taken here, so the new home decks rest on the cards that an earlier answer
        // loaded. The deck models are built anew; a reference held from before still shows the old
        // ones.
        SetHomeDecks(data.home_deck, data.home_heroine_deck_list);
        ContentsLock.SetData(data.contents_unlock);
        UpdateStamina(player.stamina_list);
    }

    /// <summary>Takes the result of a lesson.</summary>
    /// <param name="data">The parts of the player's state that have changed.</param>
    /// <param name="deckId">The lesson deck that was there.</param>
    /// <param name="isEvent">Lessons of events open no recordings.</param>
    public void SetPlayerData(Api.CommonLesson.ResultData data, long deckId, bool isEvent)
    {
        SetLessonResult(data.rank, data.exp, data.next_exp, data.lp, data.rp, data.follow_max, deckId, data.card_list, data.piece_list, data.update_item_list);
        // Dropped cards are added apart from card_list, which only refreshes cards of the deck
        // that was played.
        AddCard(data.drop_card_list);
        UpdateLinkBonuses(data.link_bonus_list);
        SetLessonRewards(data.unlock_recording_id, isEvent, data.present_count);
    }

    /// <inheritdoc cref="SetPlayerData(Api.CommonLesson.ResultData, long, bool)"/>
    public void SetPlayerData(Api.LessonAutoResult.Answer data, long deckId, bool isEvent)
    {
        SetLessonResult(data.rank, data.exp, data.next_exp, data.lp, data.rp, data.follow_max, deckId, data.card_list, data.piece_list, data.update_item_list);
        UpdateLinkBonuses(data.link_bonus_list);
        SetLessonRewards(data.unlock_recording_id, isEvent, data.present_count);
    }

    public void SetPlayerData(Api.TutorialLessonResult.Answer data, long deckId)
    {
        // Handed on as followMax, so a lesson result in the tutorial lifts FollowMax from the 0 of
        // SetTutorialData to 10. SetLessonRewards is not called here: the recording lock and the
        // present count stay as they are.
        const int followMax = 10;
        SetLessonResult(data.rank, data.exp, data.next_exp, data.lp, data.rp, followMax, deckId, data.card_list, data.piece_list, data.drop_item_list);
        UpdateLinkBonuses(data.link_bonus_list);
    }

    /// <summary>A player who is still in the tutorial owns only what it gives them.</summary>
    public void SetTutorialData(Api.Tutorial.Answer data)
    {
        MasterModelManager.Instance.SetMaster(data.master);
        Rank = data.player.rank;
        SetItemQuantity(ItemTypeId.CurrencyCoin, 0);
        SetTotalGem(0, 0);
        // Assigning a new list, where the other methods call UpdateStamina, leaves no earlier
        // entry behind.
        staminaList = [.. data.player.stamina_list.Select(static stamina => new StaminaModel(stamina))];
        (CardLimit, FollowCount, FollowMax) = (100, 0, 0);
        SetPresentCount(0);
        SetCards(data.card_list);
        HeroineList = [];
        SetLinkBonuses(data.link_bonus_list);
        (HomeDeck, HomeHeroineDeckList) = (null, []);
        SetLessonDecks(data.lesson_deck_list);
        SetRecordingDecks(data.recording_deck_list);
        MusicList = [];
        SetManuals(data.manual_list);
        Campaign.SetData(null);
        (EquipmentCompleteTimeList, DailyMissionCompleteTime) = ([], 0);
    }

    /// <summary>Takes over the cards and decks with which the tutorial's recording is played.</summary>
    public void SetTutorialData(Api.TutorialRecording.Answer data)
    {
        var player = data.player;
        SetRank(player.rank, player.exp, player.next_exp);
        SetCards(player.card_list);
        UpdateStamina(player.stamina_list);
        SetRecordingDecks(player.recording_deck_list);
        ContentsLock.Clear();
    }

    private void SetRank(int rank, int exp, int nextExp) => (Rank, Exp, NextExp) = (rank, exp, nextExp);

    /// <summary>A card that this version of the tables does not know is left out, so that all the rest can be played.</summary>
    private void SetCards(Api.Common.CardData[] list)
    {
        // Starts from an empty dictionary, so a card absent from the answer is gone afterwards.
        // The key is the id of the owned card, not master_id: ids 7 and 8 with the same master_id
        // stay two entries. Were an id to come twice, the later one would win without an
        // exception.
        cardDictionary = [];
        foreach (var card in list)
            if (MasterModelManager.Instance.GetCard(card.master_id) is not null)
                cardDictionary[card.id] = new CardModel(card, isMine: true);
    }

    private void SetLinkBonuses(Api.Common.LinkBonusData[] list) => LinkBonusList = Array.ConvertAll(list, static bonus => new LinkBonusModel(bonus));
    private void SetManuals(Api.Common.ManualData[] list) =>
        ManualList = Array.ConvertAll(list, static manual => new ManualModel(manual, isForceReading: false));
    private void SetHomeDecks(Api.Common.HomeDeckData cards, Api.Common.HomeHeroineDeckData[] heroines) =>
        (HomeDeck, HomeHeroineDeckList) = (new HomeDeckModel(cards), Array.ConvertAll(heroines, static deck => new HomeHeroineDeckModel(deck)));
    private void SetLessonDecks(Api.Common.LessonDeckData[] list) => LessonDeckList = Array.ConvertAll(list, static deck => new LessonDeckModel(deck));
    private void SetRecordingDecks(Api.Common.RecordingDeckData[] list) =>
        RecordingDeckList = Array.ConvertAll(list, static deck => new RecordingDeckModel(deck));

    private void SetLessonResult(int rank, int exp, int nextExp, Api.Common.StaminaData lp, Api.Common.StaminaData rp, int followMax,
        long deckId, Api.Common.CardData[] cards, Api.Common.ItemData[] pieces, Api.Common.ItemData[] items)
    {
        SetRank(rank, exp, nextExp);
        UpdateStamina(lp);
        UpdateStamina(rp);
        FollowMax = followMax;
        // With no deck of this id, the cards are skipped while the items below are still taken.
        // Each card is looked up by id among the deck's places; an empty place is null and matches
        // nothing. For places 5, null, 9 and an answer with cards 9 and 12, only 9 is updated in
        // place and 12 is passed over.
        if (Array.Find(LessonDeckList, deck => deck.Id == deckId) is { } deck)
            foreach (var card in cards)
                Array.Find(deck.CardList, own => own?.Id == card.id)?.SetData(card);
        SetItemData(pieces);
        SetItemData(items);
    }

    /// <summary>
    /// Changes known bonuses in place and passes over an id that LinkBonusList lacks; it adds none,
    /// as SetLinkBonuses is what builds the list.
    /// </summary>
    private void UpdateLinkBonuses(Api.Common.LinkBonusData[] list)
    {
        foreach (var data in list)
            Array.Find(LinkBonusList, bonus => bonus.Id == data.id)?.SetData(data);
    }

    /// <summary>
    /// An unlockRecordingId of 0 opens nothing. With 12 and isEvent false, recordings are unlocked;
    /// with 12 and isEvent true, or with 0, the flag stays as it was, and it is never locked here.
    /// The present count is taken in each case.
    /// </summary>
    private void SetLessonRewards(int unlockRecordingId, bool isEvent, int presentCount)
    {
        if (unlockRecordingId != 0 && !isEvent)
            ContentsLock.SetUnlockRecording(true);
        SetPresentCount(presentCount);
    }
}
