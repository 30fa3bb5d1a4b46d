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

    public override void RequestMain(Action? onCompleted) => Send(new Api.DeckGradefesMain(Id, IsMain ? 0 : 1),
        static command => MarkMain(UserModelManager.Instance.GradeFesDeckList, command.ResponseData.main_deck_id), onCompleted, ShowError);

    public override void RequestUpdate(CardModel?[] cardList, Action? onCompleted, Api.ErrorDelegate? onError)
    {
        var (mainIds, subIds) = Split(cardList);
        if (IsSameCardList(cardList))
            onCompleted?.Invoke();
        else
            Send(new Api.DeckGradefesUpdate(Id, mainIds, subIds), command => SetData(command.ResponseData.grade_fes_deck), onCompleted, onError);
    }

    public override void RequestRename(string name, Action? onCompleted, Api.ErrorDelegate? onError) =>
        Send(new Api.DeckGradefesRename(Id, name), command => SetName(command.ResponseData.deck_name), onCompleted, onError);
}
