namespace BRIO;

public enum DeckType { Home, Lesson, Recording, Guest, GradeFes }

/// <summary>
/// Places for the player's cards. The cards are the player's own objects, never copies; a deck changes only once the server
/// has agreed.
/// </summary>
public abstract class DeckModelBase(DeckType type, long id)
{
    public DeckType Type { get; set; } = type;
    public long Id { get; set; } = id;

    /// <summary>Place by place; nothing where no card stands.</summary>
    public CardModel?[] CardList { get; set; } = [];

    public string Name { get; set; } = "";

    /// <summary>The number of places that can be filled.</summary>
    public virtual int CardLimit => 4;

    /// <summary>Whether a heroine may stand in it only once.</summary>
    public virtual bool IsSameHeroineLimit => false;

    /// <summary>A change has failed: the server may have other cards here than the player sees.</summary>
    private bool isUncertain;

    /// <summary>Asks the server for other cards. Without any change there is nothing to ask.</summary>
    public async Task RequestUpdate(CardModel?[] cardList)
    {
        if (!isUncertain && IsSameCardList(cardList))
            return;
        isUncertain = true;
        await Update(cardList);
        isUncertain = false;
    }

    /// <summary>Whoever plays with the deck makes sure first that the server has the cards that the player sees.</summary>
    public Task Settle() => isUncertain ? RequestUpdate(CardList) : Task.CompletedTask;

    protected virtual Task Update(CardModel?[] cardList) => Task.CompletedTask;

    public virtual Task RequestRename(string name) => Task.CompletedTask;

    /// <summary>Whether it can be used as it is.</summary>
    public virtual bool IsPossible => true;

    /// <summary>Whether a card may stand in it only once, so that it moves when it is put elsewhere.</summary>
    public virtual bool IsSameCardLimit => true;

    /// <summary>Whether a heroine would stand in it twice with this card in the place of the other.</summary>
    public virtual bool CheckIsSameHeroineLimit(CardModel target, CardModel? before) => false;

    /// <summary>Puts sorted cards into the order in which this deck offers them.</summary>
    public virtual CardModel[] GetAfterSortCardList(CardModel[] list) => list;

    /// <summary>Takes the player's cards of these ids. Where the player has none, the place is empty.</summary>
    public void SetCardList(long[] cardIds) => CardList = Array.ConvertAll(cardIds, UserModelManager.Instance.GetCard);

    public void SetCardList(CardModel?[] cardList) => CardList = cardList;
    public void SetName(string name) => Name = name;

    public bool IsBelong(CardModel? card) => card is not null && IndexOf(card) >= 0;

    public bool IsSameCardList(CardModel?[] list) => CardList.SequenceEqual(list);

    /// <summary>The cards as they would be with this one in a place.</summary>
    public CardModel?[] SwitchCardPreview(int index, CardModel? card)
    {
        CardModel?[] list = [.. CardList];
        if (IsSameCardLimit && card is not null && IndexOf(card) is >= 0 and var old)
            list[old] = list[index];
        list[index] = card;
        return list;
    }

    public Task RequestUpdate(int index, CardModel? target) => RequestUpdate(SwitchCardPreview(index, target));

    /// <summary>The heroines in it, as often as they stand there, with a guest's at the end.</summary>
    public int[] GetHeroineIdList(int guestHeroineId) =>
        [.. CardList.OfType<CardModel>().Select(static card => card.HeroineMaster.Id), .. guestHeroineId != 0 ? [guestHeroineId] : Array.Empty<int>()];

    private int IndexOf(CardModel card) => Array.FindIndex(CardList, own => own?.Id == card.Id);

    /// <summary>The cards' ids as the server takes them: 0 for an empty place.</summary>
    protected static long[] IdsOf(CardModel?[] cardList) => Array.ConvertAll(cardList, static card => card?.Id ?? 0);
}
