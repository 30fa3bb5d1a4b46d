using System.Numerics;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A card in a lesson: how it began, what the lesson adds, and how it does in the present turn.</summary>
public sealed class LessonActionCardModel
{
    public LessonActionCardModel(CardModel model)
    {
        (BaseCardModel, HeroineId, IsMine) = (model, model.HeroineMaster.Id, model.IsMine);
        (Exp, Level, Intimacy) = (model.Exp, model.Level, model.Intimacy);
    }

    private LessonActionCardModel(LessonActionCardModel model)
    {
        (BaseCardModel, HeroineId, IsMine) = (model.BaseCardModel, model.HeroineId, model.IsMine);
        (Exp, TargetExp, Level, TargetLevel) = (model.Exp, model.TargetExp, model.Level, model.TargetLevel);
        (Intimacy, TargetIntimacy, AddEndExp, AddEndIntimacy) = (model.Intimacy, model.TargetIntimacy, model.AddEndExp, model.AddEndIntimacy);
        (PrevJoin, IsSuccess, IsGreat) = (model.PrevJoin, model.IsSuccess, model.IsGreat);
        (TrackPosIndex, NowPos, TargetPos, IsCharaLeftMoving) = (model.TrackPosIndex, model.NowPos, model.TargetPos, model.IsCharaLeftMoving);
    }

    /// <summary>The player's own, which the lesson does not change.</summary>
    public CardModel BaseCardModel { get; }
    public int HeroineId { get; }

    /// <summary>Skills reach only the player's own cards.</summary>
    public bool IsMine { get; }

    // The card as the lesson found it
    public int Exp { get; }
    public int Level { get; }
    public int Intimacy { get; }

    // Gained on top
    public int TargetExp { get; private set; }
    public int TargetIntimacy { get; private set; }

    // Sums of what was added, each cut where the card could take no more
    public int AddEndExp { get; private set; }
    public int AddEndIntimacy { get; private set; }

    public int TargetLevel { get; private set; }
    public int IntimacyRank => BaseCardModel.RarityMaster.NextFavorPoint is not 0 and var next ? Intimacy / next : 0;

    /// <summary>Came to the turn before.</summary>
    public bool PrevJoin { get; private set; }

    /// <summary>Comes to this turn.</summary>
    public bool IsSuccess { get; private set; }
    public bool IsGreat { get; private set; }

    // The place that the lesson's scene has given her
    public int TrackPosIndex { get; private set; }
    public Vector3 NowPos { get; private set; }
    public Vector3 TargetPos { get; private set; }
    public bool IsCharaLeftMoving { get; private set; }

    /// <summary>A copy of the state as it is now, with the same card behind it.</summary>
    public LessonActionCardModel Copy() => new(this);

    public void SetSuccess() => IsSuccess = true;
    public void SetGreat() => IsSuccess = IsGreat = true;

    /// <summary>Each gain by itself is held against the card's limit, not their sum.</summary>
    public void AddExp(int exp)
    {
        var room = BaseCardModel.LimitLevelExp - Exp;
        (exp, TargetExp) = exp > room ? (room, room) : (exp, TargetExp + exp);
        TargetLevel = BaseCardModel.RarityMaster.GetLevelFromExp(Exp);
        AddEndExp += exp;
    }

    /// <inheritdoc cref="AddExp"/>
    public void AddIntimacy(int intimacy)
    {
        var room = BaseCardModel.RarityMaster.MaxIntimacy - Intimacy;
        (intimacy, TargetIntimacy) = intimacy > room ? (room, room) : (intimacy, TargetIntimacy + intimacy);
        AddEndIntimacy += intimacy;
    }

    public void ProceedTurn()
    {
        (NowPos, PrevJoin) = (TargetPos, IsSuccess);
        IsSuccess = IsGreat = false;
    }

    public void SetTrackPosIndex(int index) => TrackPosIndex = index;
    public void SetNowPos(Vector3 pos) => NowPos = pos;
    public void SetTargetPos(Vector3 pos) => TargetPos = pos;
    public void SetisCharaLeftMoving(bool isLeft) => IsCharaLeftMoving = isLeft;
}

/// <summary>The gains of a card in a lesson, for the server: without any limit.</summary>
public sealed class LessonActionCardResultModel(long id)
{
    public long Id => id;
    public int Exp { get; private set; }
    public int Intimacy { get; private set; }
    public int LessonSkillCount { get; private set; }

    public void AddExp(int exp) => Exp += exp;
    public void AddIntimacy(int intimacy) => Intimacy += intimacy;
    public void LessonSkillCountUp() => LessonSkillCount++;
    public void AddLessonSkillCount(int lessonSkillCount) => LessonSkillCount += lessonSkillCount;
}
