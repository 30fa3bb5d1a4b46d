using BRIO.Menu.Recording;

namespace BRIO;

/// <summary>
/// Finds the cards that earn the most together in the roles of a stage, no heroine twice. The result is the one of trying
/// all combinations, the first role's card changing fastest, and keeping the first of the best.
/// </summary>
/// <remarks>
/// Link bonuses depend only on who takes part. So it goes through the groups of heroines, and gives a group its roles only
/// as long as the best that is still possible is good enough.
/// </remarks>
internal sealed class RecordingCastSearch
{
    private readonly Candidate[] candidates;
    private readonly Cuts[] heroines; // the best that each can do in any role, the strongest first
    private readonly ulong needed;
    private readonly (ulong Heroines, float Rate)[] bonuses;
    private readonly long[] weights; // by how many combinations a role's next card is later

    private readonly int[] cast;
    private CardModel[]? best;
    private int bestScore;
    private long bestOrder;

    private readonly record struct Candidate(CardModel Card, int Heroine, Cuts[] InRole);

    /// <summary>The values of the three cuts.</summary>
    private readonly record struct Cuts(int A, int B, int C)
    {
        public Cuts(int[] values) : this(values[0], values[1], values[2]) { }

        public static Cuts operator +(Cuts a, Cuts b) => new(a.A + b.A, a.B + b.B, a.C + b.C);
        public static Cuts operator -(Cuts a, Cuts b) => new(a.A - b.A, a.B - b.B, a.C - b.C);
        public static Cuts Most(Cuts a, Cuts b) => new(Math.Max(a.A, b.A), Math.Max(a.B, b.B), Math.Max(a.C, b.C));

        public int Score(float factor) => (int)MathF.Ceiling(factor * A) + (int)MathF.Ceiling(factor * B) + (int)MathF.Ceiling(factor * C);
    }

    /// <param name="param">The stage.</param>
    /// <param name="cards">Who can play, in the order in which they are tried.</param>
    /// <param name="roles">How many roles there are.</param>
    /// <param name="guest">Plays along, and is not among the cards.</param>
    /// <param name="needed">The heroines who must all take part.</param>
    public RecordingCastSearch(RecordingParameterModel param, CardModel[] cards, int roles, CardModel? guest, int[] needed)
    {
        var values = Array.ConvertAll(cards, card =>
            Enumerable.Range(0, roles).Select(role => new Cuts(param.GetMainCutParameter(card, role).Parameters)).ToArray());
        var strongest = cards.Zip(values, static (card, inRole) => (card.HeroineMaster.Id, Most: inRole.Aggregate(Cuts.Most)))
            .GroupBy(static card => card.Id, static card => card.Most, static (id, own) => (Id: id, Most: own.Aggregate(Cuts.Most)))
            .OrderByDescending(static heroine => heroine.Most.Score(1)).ToArray();
        int[] ids = [.. strongest.Select(static heroine => heroine.Id)];
        heroines = [.. strongest.Select(static heroine => heroine.Most)];
        candidates = [.. cards.Select((card, i) => new Candidate(card, Array.IndexOf(ids, card.HeroineMaster.Id), values[i]))];

        var attribute = param.StageMaster.AttributeType;
        bonuses = [.. RecordingDeckModel.GetActiveLinkBonusList([.. ids, guest?.HeroineMaster.Id ?? 0], attribute)
            .Select(bonus => (Bits(bonus.Master.HeroineIds), bonus.GetEffectRate(attribute) / 100))];
        this.needed = Bits(needed);
        weights = [.. Enumerable.Range(0, roles).Select(role => (long)Math.Pow(cards.Length, role))];
        cast = new int[roles];

        // The guest need not be looked for.
        ulong Bits(int[] wanted) =>
            wanted.Select(id => Array.IndexOf(ids, id)).Where(static i => i >= 0).Aggregate(0UL, static (bits, i) => bits | 1UL << i);
    }

    /// <summary>The best cast; none if no combination earns anything.</summary>
    public CardModel[]? Find()
    {
        Gather(0, cast.Length, 0, default);
        return best;
    }

    /// <summary>Completes a group in all ways with so many of the heroines from this one on.</summary>
    private void Gather(int next, int missing, ulong group, Cuts most)
    {
        if (missing > 0)
        {
            for (; next <= heroines.Length - missing; next++)
                Gather(next + 1, missing - 1, group | 1UL << next, most + heroines[next]);
            return;
        }
        if ((needed & ~group) != 0)
            return;
        var factor = 1f;
        foreach (var bonus in bonuses.Where(bonus => (bonus.Heroines & ~group) == 0).Take(RecordingDeckModel.MaxLinkBonus))
            factor += bonus.Rate;
        if (most.Score(factor) >= bestScore)
            Cast(cast.Length - 1, group, default, most, factor, 0);
    }

    /// <summary>Gives the roles up to this one to the rest of a group, in all ways that can still be the best.</summary>
    private void Cast(int role, ulong rest, Cuts sum, Cuts most, float factor, long order)
    {
        for (var i = 0; i < candidates.Length; i++)
        {
            ref readonly var candidate = ref candidates[i];
            var heroine = 1UL << candidate.Heroine;
            if ((rest & heroine) == 0)
                continue;
            var (now, later) = (sum + candidate.InRole[role], most - heroines[candidate.Heroine]);
            var (score, place) = ((now + later).Score(factor), order + i * weights[role]);
            if (score < bestScore || (score == bestScore && place >= bestOrder))
                continue;
            cast[role] = i;
            if (role > 0)
                Cast(role - 1, rest & ~heroine, now, later, factor, place);
            else
                (best, bestScore, bestOrder) = (Array.ConvertAll(cast, card => candidates[card].Card), score, place);
        }
    }
}
