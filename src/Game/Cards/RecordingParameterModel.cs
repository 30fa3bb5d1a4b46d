using System.Text;
using Quill;

namespace BRIO.Menu.Recording;

/// <summary>A value for each of the three cuts of a recording.</summary>
public sealed class RecordingCutParameterModel(int[] parameters)
{
    public RecordingCutParameterModel() : this(new int[3]) { }

    public int[] Parameters { get; set; } = parameters;
    public int Total => Parameters[0] + Parameters[1] + Parameters[2];

    public static RecordingCutParameterModel operator +(RecordingCutParameterModel a, RecordingCutParameterModel b) =>
        new([a.Parameters[0] + b.Parameters[0], a.Parameters[1] + b.Parameters[1], a.Parameters[2] + b.Parameters[2]]);

    public static RecordingCutParameterModel operator -(RecordingCutParameterModel a, RecordingCutParameterModel b) =>
        new([a.Parameters[0] - b.Parameters[0], a.Parameters[1] - b.Parameters[1], a.Parameters[2] - b.Parameters[2]]);
}

/// <summary>A forecast of the points that a deck earns in a stage, as far as the client can tell. The server computes the recording itself.</summary>
/// <param name="master">The stage.</param>
/// <param name="castModelList">Its roles, in the order of the main cast.</param>
public sealed class RecordingParameterModel(RecordingStageMasterModel master, RecordingCastModel[] castModelList)
{
    private static readonly string Line = new('-', 51);

    public RecordingStageMasterModel StageMaster { get; } = master;
    public RecordingCastModel[] CastList { get; } = castModelList;

    public bool HasCastIndex(int index) => index < CastList.Length;

    /// <summary>A parameter of the card. The player's bonds count only for their own cards.</summary>
    public int GetParamter(CardModel card, AttributeType type) =>
        card.Parameter.GetAttributeParam(type) + (card.IsMine ? card.GetBondsSkillAdditiveParamter().GetAttributeParam(type) : 0);

    /// <param name="card">None gives nothing.</param>
    /// <param name="index">The role; an index without one asks for no aptitudes.</param>
    public RecordingCutParameterModel GetMainCutParameter(CardModel? card, int index)
    {
        if (card is null)
            return new();
        var rate = index >= 0 && HasCastIndex(index) ? card.GetRecordingProperRate(CastList[index].Master.ProperIds) : 1;
        return Cuts(card, value => rate * value);
    }

    public RecordingCutParameterModel GetSubParameter(CardModel? card) =>
        card is null ? new() : Cuts(card, static value => value / MasterModelManager.SubDeckParamDivision);

    public RecordingCutParameterModel GetGuestParameter(CardModel? guestCard) => GetMainCutParameter(guestCard, -1);

    public RecordingCutParameterModel GetMainCutParameterTotal(CardModel?[] cardList) =>
        cardList.Select(GetMainCutParameter).Aggregate(new RecordingCutParameterModel(), static (sum, card) => sum + card);

    public RecordingCutParameterModel GetSubParameterTotal(CardModel?[] cardList) =>
        cardList.Select(GetSubParameter).Aggregate(new RecordingCutParameterModel(), static (sum, card) => sum + card);

    private RecordingCutParameterModel Cuts(CardModel card, Func<float, float> change) =>
        new([.. StageMaster.TurnAttributeTypes.Take(3).Select(type => (int)MathF.Ceiling(change(GetParamter(card, type))))]);

    /// <summary>The points to expect. Each value is rounded by itself.</summary>
    public int GetRecordingPoint(RecordingDeckModel deck, CardModel? guestCard, float linkBonusRate)
    {
        var log = QuillDebug.IsActiveLog ? new StringBuilder() : null;
        var points = 0;
        Head("メインカード");
        for (var i = 0; i < deck.MainDeck.CardList.Length; i++)
            Add($"[{i}] ", GetMainCutParameter(deck.MainDeck.CardList[i], i));
        Head("サブカード");
        for (var i = 0; i < deck.SubDeck.CardList.Length; i++)
            Add($"[{i}] ", GetSubParameter(deck.SubDeck.CardList[i]));
        Head("ゲストカード");
        if (guestCard is not null)
            Add("", GetGuestParameter(guestCard));
        log?.Append("Total:::").Append(points);
        if (log is not null)
            Run.Log.Info(log.ToString());
        return points;

        void Head(string text) => log?.AppendLine(Line).AppendLine(text).AppendLine(Line);

        void Add(string place, RecordingCutParameterModel values)
        {
            var sum = 0;
            for (var cut = 0; cut < values.Parameters.Length; cut++)
            {
                var value = (int)MathF.Ceiling(values.Parameters[cut] * linkBonusRate);
                log?.AppendLine($"{place}カット[{cut}] 基礎パラメータ:{values.Parameters[cut]} リンクボーナス乗算:{linkBonusRate}")
                    .AppendLine($"パラメータ:{value}");
                sum += value;
            }
            log?.AppendLine($"{sum}").AppendLine(Line);
            points += sum;
        }
    }
}
