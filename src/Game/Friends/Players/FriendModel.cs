using Quill.Network;

namespace BRIO;

/// <summary>Another player, as lists, rankings and recordings show them. Their detail comes when it is asked for.</summary>
public class FriendModel
{
    /// <summary>A follower who has been away for so long can be taken out.</summary>
    public const int FollowerRemovableDays = 7;

    public FriendModel(CommonFriend.FriendData data, bool isNew = false)
    {
        (UserCode, Name, Message, Rank) = (data.user_code, data.player_name, data.player_message, data.rank);
        Card = new CardModel(data.card_master_id, isMax: false, data.is_blooming, data.is_change_image);
        (DegreeList, LastLoginAt) = (Degrees(data.degree_list), data.last_login_at);
        (IsFollow, IsFollower, IsFollowable, IsNew) = (data.is_follow, data.is_follower, data.is_followable, isNew);
    }

    /// <summary>Somebody in a ranking, of whom less is known. Who wears no title has an empty place for it.</summary>
    public FriendModel(CommonFriend.RankingData data)
    {
        (UserCode, Name, Rank) = (data.user_code, data.player_name, data.rank);
        Card = new CardModel(data.card_master_id, isMax: false, data.is_blooming, data.is_change_image);
        DegreeList = [DegreeModel.Create(data.degree, isUnlock: true)];
    }

    /// <summary>Eleven digits, which the player can tell others.</summary>
    public string UserCode { get; set; }

    /// <summary>The card that stands for the manager.</summary>
    public CardModel Card { get; set; }
    public int Rank { get; set; }
    public string Name { get; set; }
    public string Message { get; set; } = "";

    /// <summary>The titles that they wear.</summary>
    public DegreeModel?[] DegreeList { get; set; }

    /// <summary>In Unix seconds.</summary>
    public long LastLoginAt { get; set; }

    /// <summary>Whether the player follows them.</summary>
    public bool IsFollow { get; set; }

    /// <summary>Whether they follow the player.</summary>
    public bool IsFollower { get; set; }
    public bool IsFollowable { get; set; }
    public bool IsNew { get; set; }
    public FriendDetailModel? Detail { get; set; }

    public bool IsPlayer => UserCode == UserModelManager.Instance.UserCode;
    public DegreeModel? MainDegree => GetDegree(0);
    public bool IsFollowerRemovable => IsFollower && SinceLastLogin.TotalDays >= FollowerRemovableDays;
    private TimeSpan SinceLastLogin => TimeSpan.FromSeconds(TimeManager.Instance.GetCurrentTime() - LastLoginAt);

    public DegreeModel? GetDegree(int index) => DegreeList.ElementAtOrDefault(index);

    public string GetLastLoingText() => SinceLastLogin switch
    {
        { TotalDays: >= 1 } time => $"{(int)time.TotalDays}日前",
        { TotalHours: >= 1 } time => $"{(int)time.TotalHours}時間前",
        var time => $"{(int)time.TotalMinutes}分前",
    };

    public void SetDetail(CommonFriend.FriendDetailData data)
    {
        (Detail, Message, DegreeList, LastLoginAt) = (new FriendDetailModel(data), data.player_message, Degrees(data.degree_list), data.last_login_at);
        (IsFollow, IsFollower) = (data.is_follow, data.is_follower);
    }

    public async Task RequestDetail() => SetDetail((await new FriendDetail(UserCode).Send()).friend_detail);

    /// <summary>Follows a player. The caller has asked whether there is room for one more.</summary>
    public async Task RequestFollow()
    {
        var answer = await new FriendFollow(UserCode).Send();
        SetFollow(true);
        AppNotificationModel.Add(answer.app_notification);
    }

    public async Task RequestFollowCancel()
    {
        await new FriendFollowCancel(UserCode).Send();
        SetFollow(false);
    }

    public async Task RequestFollowerRemove()
    {
        await new FriendFollowerRemove(UserCode).Send();
        IsFollower = false;
    }

    private void SetFollow(bool isFollow)
    {
        UserModelManager.Instance.UpdateFollowCount(isFollow);
        IsFollow = isFollow;
    }

    internal static DegreeModel[] Degrees(Common.DegreeData[]? list) =>
        [.. (list ?? []).Select(static data => DegreeModel.Create(data, isUnlock: true)).OfType<DegreeModel>()];
}

/// <summary>The career of a player, and the cards that they lend.</summary>
public sealed class FriendDetailModel(CommonFriend.FriendDetailData data)
{
    /// <summary>In the grade festival, from 1 for F to 7 for S.</summary>
    public int GradefesRank => data.gradefes_rank;
    public int CardCount => data.card_count;
    public int CardScenarioCount => data.card_scenario_count;
    public int LinkSkillCount => data.link_skill_count;
    public int RecordingCount => data.recording_count;
    public int ShowingCount => data.showing_count;
    public int DegreeCount => data.degree_count;
    public CardModel[] GuestCardList { get; } = Array.ConvertAll(data.guest_card_list, static card => new CardModel(card, isMine: false));
    public DegreeModel[] PossessionDegreeList { get; } = FriendModel.Degrees(data.possession_degree_list);
}
