/*
 * Plays a whole stage inside the constructor, cut by cut, and leaves the cuts in Turns and the
 * summary in Log. For each cut, Play gives every performer an action with her own points, draws
 * supporters, repeats effects that still last, and then lets the cast and after them the
 * supporters use skills. Besides the random generator, only the list of fired skills passes from
 * one cut to the next, so cuts must be computed in order. Adding, removing or reordering random
 * draws changes the result for a given seed.
 */
using BRIO;
using Engine;
using static Quill.Network.CommonRecording;

namespace LocalServer;

/// <summary>
/// Computes a recording: in each cut everybody brings what she is worth, and skills that fire add to it. Of those who support
/// the cast a few step in, others when a skill calls them, and only who has stepped in can use a skill. What a skill does may last
/// for some cuts.
/// </summary>
internal sealed class RecordingTake
{
    /// <summary>
    /// Rates are in thousandths: a rate of 250 on 800 points adds 200.
    /// </summary>
    private const int Whole = 1000; // of rates
    private const int Self = 1, Everybody = 2; // whom an effect reaches

    private readonly Company company;
    private readonly RecordingStageMasterModel stage;
    private readonly SeededRandom random;

    /// <summary>Skills that have fired, and in which cut. Some effects go on in the cuts after it.</summary>
    private readonly List<(int Cut, Performer Member, RecordingSkillMasterModel Row, SkillData Use)> fired = [];

    public RecordingTake(Company company, RecordingStageMasterModel stage, SeededRandom random)
    {
        (this.company, this.stage, this.random) = (company, stage, random);
        // The spread runs Play at once and in order; each cut reads what earlier ones put into the
        // list of fired skills.
        Turns = [.. stage.TurnAttributeTypes.Select((attribute, cut) => Play(cut, attribute))];
        // Counts everybody, even supporters who are still waiting: they bring their plain points
        // without having stepped in.
        var total = Turns.Sum(static turn => All(turn).Sum(static member => member.total_point));
        // Needs Turns, which PointsOf reads. The rank is the number of borders reached: with
        // borders of 100, 200 and 300, a total of 250 gives 2. Whoever follows the roles in Main
        // is the guest.
        Log = new()
        {
            total_point = total, clear_rank = stage.BorderPoints.Count(border => total >= border), link_bonus_list = company.Links,
            main_deck_list = Array.ConvertAll(company.Main, member => Note(new ResultLogData.MainDeckData { turn_points = PointsOf(member) }, member)),
            sub_deck_list = Array.ConvertAll(company.Sub, static member => Note(new LogCardData(), member)),
            guest_card_point = company.Main.Skip(company.Roles.Length).Sum(member => PointsOf(member).Sum()),
            sub_card_point = company.Sub.Sum(member => PointsOf(member).Sum()),
        };
    }

    public TurnData[] Turns { get; }
    public ResultLogData Log { get; }

    private int[] PointsOf(Performer member) =>
        Array.ConvertAll(Turns, turn => All(turn).First(action => action.card_id == member.Card.id).total_point);

    /// <summary>
    /// In each cut a performer is in exactly one of these four lists, so nobody is missed or
    /// counted twice.
    /// </summary>
    private static IEnumerable<CastInfoData> All(TurnData turn) =>
        [.. turn.main_cast_list, .. turn.sub_cast_list, .. turn.add_sub_cast_list, .. turn.reserve_sub_cast_list];

    private static T Note<T>(T log, Performer member) where T : LogCardData
    {
        var card = member.Card;
        (log.card_master_id, log.level, log.is_change_image, log.is_blooming) = (card.master_id, card.level, card.is_change_image, card.is_blooming);
        return log;
    }

    private TurnData Play(int cut, AttributeType attribute)
    {
        var actions = company.Main.Concat(company.Sub).ToDictionary(static member => member, member => new CastInfoData
        {
            card_id = member.Card.id, cut_point = member.Points[cut], total_point = member.Points[cut], turn_skill_list = [],
        });
        // Shuffled anew for each cut, so a supporter who stepped in before may have to wait now.
        var waiting = new Queue<Performer>(company.Sub.OrderBy(_ => random.Range(0, int.MaxValue)).ToArray());
        List<Performer> supporting = [.. Come(stage.SubDraw)], called = [];

        // A skill stays while any of its effects lasts: one of 3 turns that fired in cut 1 works
        // in cuts 1, 2 and 3. FindAll copies the list before this cut adds to it, so only earlier
        // skills are repeated.
        foreach (var (since, member, row, use) in fired.FindAll(skill => Array.Exists(skill.Row.EffectList, effect => cut < skill.Cut + effect.Turn)))
        {
            // Uses the rate from when the skill fired, so a Lucky effect is not rolled again.
            // Effects that have run out are still listed, but Reach raises nobody for them.
            var effects = row.EffectList.Zip(use.effect_list, (effect, before) => Reach(member, effect, before.effect_rate, since));
            var again = new SkillData { id = use.id, level = use.level, effect_list = [.. effects] };
            actions[member].turn_skill_list = [.. actions[member].turn_skill_list, again];
        }
        // The cast goes first, because its skills can call supporters who may then use their own
        // in this cut. A skill that calls is skipped once nobody waits, but its chance has already
        // been rolled by then.
        foreach (var member in company.Main)
            actions[member].skill_list = UseAll(member, skill => Fires(skill) && (waiting.Count > 0 || !IsCall(skill.Row)));
        // The copy is needed because a supporter's skill can add to the called list while this
        // loop runs. Whoever is called that late uses no skill in this cut.
        foreach (var member in supporting.Concat(called).ToArray())
            actions[member].skill_list = UseAll(member, Fires);

        return new()
        {
            main_cast_list = Actions(company.Main), sub_cast_list = Actions(supporting),
            add_sub_cast_list = Actions(called), reserve_sub_cast_list = Actions(waiting),
        };

        CastInfoData[] Actions(IEnumerable<Performer> members) => [.. members.Select(member => actions[member])];

        // Gives fewer when the queue runs out. It takes nobody until it is enumerated, so callers
        // spread it at once.
        IEnumerable<Performer> Come(int count)
        {
            while (count-- > 0 && waiting.TryDequeue(out var member))
                yield return member;
        }

        // A skill that can't help here makes no roll. A trigger rate of 250 fires on rolls from 0
        // to 249, a quarter of the time.
        bool Fires((RecordingSkillMasterModel Row, int Level) skill) =>
            Array.Exists(skill.Row.EffectList, effect => Helps(effect, attribute)) && random.Range(0, Whole) < skill.Row.GetTriggerRate(skill.Level);

        // Skills are tested and used one after another, so each test sees whom the skill before it
        // has called.
        SkillData[] UseAll(Performer member, Func<(RecordingSkillMasterModel Row, int Level), bool> isUsed) =>
            [.. member.Skills.Where(isUsed).Select(skill => Use(member, skill.Row, skill.Level))];

        SkillData Use(Performer member, RecordingSkillMasterModel row, int level)
        {
            var effects = Array.ConvertAll(row.EffectList, effect => Apply(member, effect, effect.GetEffectRate(level)));
            var use = new SkillData { id = row.Id, level = level, effect_list = effects };
            fired.Add((cut, member, row, use));
            return use;
        }

        SkillData.EffectData Apply(Performer member, ActorSkillEffectMasterModel effect, int rate)
        {
            // The rate of a Draw effect is a number of supporters, not thousandths.
            if (effect.EffectType == RecordingEffectType.Draw)
            {
                Performer[] coming = [.. Come(rate)];
                called.AddRange(coming);
                return new() { effect_rate = rate, card_list = Array.ConvertAll(coming, static one => new SkillData.EffectData.CardData { id = one.Card.id }) };
            }
            // Rolls from half the rate up to all of it: 301 gives 150 to 301. The result is kept
            // as the effect's rate for later cuts.
            if (effect.EffectType == RecordingEffectType.Lucky)
                rate = random.Range(rate / 2, rate + 1);
            return Reach(member, effect, rate, cut);
        }

        SkillData.EffectData Reach(Performer member, ActorSkillEffectMasterModel effect, int rate, int since)
        {
            // With 3 turns from cut 1, the effect is on in cuts 1 to 3 and goes on after 1 and 2;
            // it never goes on past the last cut.
            var (isOn, goesOn) = (cut < since + effect.Turn, cut + 1 < Math.Min(since + effect.Turn, stage.TurnAttributeTypes.Length));
            // Asked again in each cut, since a lasting effect can meet a cut of another attribute,
            // where it raises nobody but still uses up a turn.
            var reached = isOn && Helps(effect, attribute) ? Reached(member, effect, rate) : [];
            return new()
            {
                effect_rate = rate, point_attribute = (int)AttributeOf(effect.EffectType),
                card_list = [.. reached.Select(one => Raise(one.Member, one.Rate, goesOn))],
            };
        }

        SkillData.EffectData.CardData Raise(Performer member, int rate, bool goesOn)
        {
            var action = actions[member];
            // Reckoned from the plain points of the cut, so bonuses add up without compounding.
            // The product is a long, lest it overflow, and fractions are dropped: 333 points at
            // 150 give 49.
            var points = (int)((long)action.cut_point * rate / Whole);
            action.total_point += points;
            return new() { id = member.Card.id, add_point = points, turn_point = goesOn ? rate : 0 };
        }

        IEnumerable<(Performer Member, int Rate)> Reached(Performer member, ActorSkillEffectMasterModel effect, int rate)
        {
            if (effect.EffectType == RecordingEffectType.Transfer)
            {
                // The last of the cast passes to the first. A supporter is not found in Main, so
                // the index of -1 makes hers go to the first as well.
                var next = company.Main[(Array.IndexOf(company.Main, member) + 1) % company.Main.Length];
                // Her own share is a part of the rate: 400 with an option rate of 500 leaves 200.
                return [(next, rate), (member, rate * effect.OptionEffectRate / Whole)];
            }
            // Effects on supporters reach those who have stepped in so far, not those still
            // waiting.
            var everybody = IsOfSub(effect.EffectType) ? supporting.Concat(called) : company.Main;
            return effect.TargetType == Everybody ? everybody.Select(one => (one, rate)) : [(member, rate)];
        }
    }

    private static bool IsCall(RecordingSkillMasterModel skill) =>
        Array.Exists(skill.EffectList, static effect => effect.EffectType == RecordingEffectType.Draw);

    /// <summary>
    /// Relies on the order of the enum: each type from SubVoice upwards counts as one for
    /// supporters.
    /// </summary>
    private static bool IsOfSub(RecordingEffectType type) => type >= RecordingEffectType.SubVoice;

    /// <summary>The attribute that an effect raises; unknown if it raises everything.</summary>
    public static AttributeType AttributeOf(RecordingEffectType type) => type switch
    {
        >= RecordingEffectType.Voice and <= RecordingEffectType.Charisma => (AttributeType)type,
        >= RecordingEffectType.SubVoice and <= RecordingEffectType.SubCharisma => (AttributeType)(type - RecordingEffectType.SubVoice + 1),
        _ => AttributeType.Unknown,
    };

    /// <summary>Whether an effect helps in a cut: one that raises an attribute is of no use in cuts of others.</summary>
    public static bool Helps(ActorSkillEffectMasterModel effect, AttributeType cut)
    {
        var raised = AttributeOf(effect.EffectType);
        return raised == AttributeType.Unknown || raised == cut;
    }
}
