namespace BRIO;

/// <summary>A deck for the grade festival. Its main cast ends with a card that plays no role.</summary>
public sealed class GradeFesDeckModel : RecordingDeckModel
{
    public GradeFesDeckModel(Api.Common.GradeFesDeckData data) : base(DeckType.GradeFes, data.id)
    {
        (AttrType, IsMain) = (AttributeOf(data.id), data.is_main);
        SetName(data.deck_name);
        SetData(data);
    }

    public CardModel? ExtraCard => MainDeck.CardList.LastOrDefault();

    /// <summary>Takes the cards; the name stays.</summary>
    public void SetData(Api.Common.GradeFesDeckData data) => SetCasts(data.main_card_ids, data.sub_card_ids);

    public override async Task RequestMain()
    {
        var data = await new Api.DeckGradefesMain(Id, IsMain ? 0 : 1).Send();
        MarkMain(UserModelManager.Instance.GradeFesDeckList, data.main_deck_id);
    }

    protected override async Task Update(CardModel?[] cardList)
    {
        var (mainIds, subIds) = Split(cardList);
        SetData((await new Api.DeckGradefesUpdate(Id, mainIds, subIds).Send()).grade_fes_deck);
    }

    public override async Task RequestRename(string name) => SetName((await new Api.DeckGradefesRename(Id, name).Send()).deck_name);
}
