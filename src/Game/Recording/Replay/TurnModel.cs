using static Quill.Network.CommonRecording;

namespace BRIO.Menu.Recording;

partial class RecordingActionSceneModel
{
    /// <summary>A cut of the recording.</summary>
    public sealed class TurnModel
    {
        public TurnModel(int turn, TurnData data, CastModel[] casts, AttributeType attributeType)
        {
            (Turn, AttributeType) = (turn, attributeType);
            CastInfoData[] support = [.. data.sub_cast_list, .. data.add_sub_cast_list];
            CutPoint = data.main_cast_list.Concat(support).Sum(static action => action.cut_point);
            SubCastPoint = support.Concat(data.reserve_sub_cast_list).Sum(static action => action.cut_point);
            TotalPoint = data.main_cast_list.Concat(support).Concat(data.reserve_sub_cast_list).Sum(static action => action.total_point);
            (MainCastList, SubCastList, AddSubCastList, ReserveSubCastList) =
                (Actions(data.main_cast_list), Actions(data.sub_cast_list), Actions(data.add_sub_cast_list), Actions(data.reserve_sub_cast_list));
            foreach (var action in MainCastList)
                action.TurnSkillAddedCutPoint += All.SelectMany(static other => other.TurnSkillList).Sum(skill => skill.PointsFor(action.Cast));

            CastActionModel[] Actions(CastInfoData[] list) =>
            [
                .. from action in list
                   let cast = CastModel.Find(casts, action.card_id)
                   where cast is not null
                   select new CastActionModel(turn, action, cast, casts),
            ];
        }

        /// <summary>From 1.</summary>
        public int Turn { get; }
        public AttributeType AttributeType { get; }
        public CastActionModel[] MainCastList { get; }

        /// <summary>The heroines who support the cast from the beginning.</summary>
        public CastActionModel[] SubCastList { get; }

        /// <summary>The heroines whom a skill has called to support the cast.</summary>
        public CastActionModel[] AddSubCastList { get; }

        /// <summary>The heroines who only lend their points.</summary>
        public CastActionModel[] ReserveSubCastList { get; }

        public IEnumerable<CastActionModel> TotalSubCastList => SubCastList.Concat(AddSubCastList);
        public IEnumerable<CastActionModel> All => [.. MainCastList, .. TotalSubCastList, .. ReserveSubCastList];

        // Whoever can't be shown counts all the same.

        /// <summary>The points of all before any skill.</summary>
        public int CutPoint { get; }
        public int TotalPoint { get; }
        public int SubCastPoint { get; }

        /// <summary>The heroine who brought the most points; of equal ones the last.</summary>
        public CastActionModel Best => MainCastList.OrderBy(static action => action.TotalPoint).Last();
    }

    /// <summary>The action of a heroine in a turn.</summary>
    public sealed class CastActionModel(int turn, CastInfoData data, CastModel cast, CastModel[] casts)
    {
        public CastModel Cast => cast;

        /// <summary>The heroine's points before any skill.</summary>
        public int CutPoint { get; } = data.cut_point;

        /// <summary>The points with which she begins the turn: skills of earlier turns may still help her.</summary>
        public int TurnSkillAddedCutPoint { get; set; } = data.cut_point;

        /// <summary>Her points with all that helped her.</summary>
        public int TotalPoint { get; } = data.total_point;
        public SkillModel[] SkillList { get; } = SkillModel.Create(data.skill_list, casts);
        public SkillModel[] TurnSkillList { get; } = SkillModel.Create(data.turn_skill_list, casts);

        public bool HasSkillList => SkillList.Length > 0;
        public RecordingVoiceMasterModel? VoiceMaster => Cast.GetVoiceMaster(turn);

        /// <summary>Her card's own skill has a moment for itself.</summary>
        public bool IsHeroineSkill(SkillModel skill) => Cast.Type != CastType.Sub && skill.Master.Id == Cast.CardModel.MainSkill.Id;
    }

    /// <summary>A skill that fired.</summary>
    public sealed class SkillModel
    {
        private SkillModel(SkillData data, RecordingSkillMasterModel master, CastModel[] casts)
        {
            (Master, Level) = (master, data.level);
            EffectList = [.. Master.EffectList.Zip(data.effect_list, (master, effect) => new EffectInfo(effect, master, casts))];
            Description = Master.GetShortDescription([.. data.effect_list.Select(static effect => effect.effect_rate).Where(static rate => rate != 0)]);
        }

        /// <summary>The skills that the tables know.</summary>
        public static SkillModel[] Create(SkillData[] list, CastModel[] casts) =>
        [
            .. from skill in list
               let master = MasterModelManager.Instance.GetRecordingSkill(skill.id)
               where master is not null
               select new SkillModel(skill, master, casts),
        ];

        public RecordingSkillMasterModel Master { get; }
        public int Level { get; }
        public EffectInfo[] EffectList { get; }
        public string Description { get; }

        /// <summary>The heroines whom the skill calls to support the cast.</summary>
        public IEnumerable<CastModel> SubDrawCardList =>
            from effect in EffectList
            where effect.Master.EffectType == RecordingEffectType.Draw
            from card in effect.CardList
            select card.Cast;

        public int PointsFor(CastModel cast) =>
            EffectList.SelectMany(static effect => effect.CardList).Where(card => card.Cast == cast).Sum(static card => card.AddPoint);
    }

    /// <summary>The outcome of an effect of a skill, and whom it reached.</summary>
    public sealed class EffectInfo(SkillData.EffectData data, ActorSkillEffectMasterModel master, CastModel[] casts)
    {
        public ActorSkillEffectMasterModel Master { get; } = master;

        /// <summary>The attribute that the effect raised; unknown for all.</summary>
        public AttributeType PointAttribute { get; } = (AttributeType)data.point_attribute;

        public CardInfo[] CardList { get; } =
        [
            .. from card in data.card_list
               let cast = CastModel.Find(casts, card.id)
               where cast is not null
               select new CardInfo(cast, card.add_point, GetTurnPoint(master.Logic, card.turn_point)),
        ];

        /// <summary>Whether there is anything to see.</summary>
        public bool HasParamUpEffect => Array.Exists(CardList, static card => card.IsParamUp);

        private static string? GetTurnPoint(EffectLogic logic, int point) => (point, logic) switch
        {
            (0, _) => null,
            (_, EffectLogic.Addition) => $"+{point:#,0}",
            (_, EffectLogic.Subtraction) => $"-{point:#,0}",
            (_, EffectLogic.Multiplication) => $"+{point / 10f:f1}%",
            (_, EffectLogic.Division) => $"-{point / 10f:f1}%",
            _ => null,
        };
    }

    /// <summary>A heroine whom an effect reached.</summary>
    /// <param name="Cast">The heroine.</param>
    /// <param name="AddPoint">The points that she got.</param>
    /// <param name="TurnPoint">The points that she will get in turns to come, as they are shown.</param>
    public sealed record CardInfo(CastModel Cast, int AddPoint, string? TurnPoint)
    {
        public bool IsParamUp => AddPoint > 0 || TurnPoint is not null;
    }
}
