using BRIO;
using BRIO.Menu.Recording;

namespace LocalServer;

/// <summary>Tells which skills of a deck can't help in a stage, and why.</summary>
internal sealed class RecordingSkillInfo() : Handler("recording/skill_info")
{
    public override bool OnlyLooks => true;

    public override Api.RecordingSkillInfo.Answer Answer(Call call)
    {
        var isFestival = call["recording_type"].GetInt32() == (int)RecordingType.GradeFes;
        var stage = isFestival ? Season.Now(call.World).Stage(call.World.Master) : Studio.Stage(call, call["recording_id"].GetInt32(), call["event_id"].GetInt32(), call["chapter_id"].GetInt32(), call["level"].GetInt32());
        var (cast, supporters) = isFestival && GradeFesDecks.Of(call, GradeFesDecks.Find(call, call["deck_id"].GetInt64())) is var festival
            ? (festival.main_card_ids, festival.sub_card_ids)
            : RecordingDecks.Of(call, RecordingDecks.Find(call)) is var deck ? (deck.main_card_ids, deck.sub_card_ids) : default;
        var box = call.Account.Get<CardBox>();
        var main = Rows(cast);
        if (call["guest_user_code"].GetString() is { Length: > 0 } && Colleagues.Guest(call, stage).Lend(call, stage) is { } lent)
            main = main.Append(lent.master_id);
        return new() { main_heroine_list = [.. main.Select(Tell)], sub_heroine_list = [.. Rows(supporters).Select(Tell)] };

        IEnumerable<int> Rows(long[] ids) => ids.Where(static id => id != 0).Select(id => box.cards.Find(card => card.id == id)!.master_id);

        CommonRecording.DeckSkillInfoData Tell(int card) => new()
        {
            card_id = card,
            recording_skill_list = Array.ConvertAll(call.World.Master.Card(card).RecordingSkillidList,
                id => new CommonRecording.DeckSkillInfoData.RecordingSkillData { skill_id = id, error_message = Reason(call.World.Master.RecordingSkill(id)) }),
        };

        string Reason(RecordingSkillMasterModel skill)
        {
            if (Array.Exists(skill.EffectList, effect => Array.Exists(stage.TurnAttributeTypes, cut => RecordingTake.Helps(effect, cut))))
                return "";
            return $"この収録には{Names[(int)RecordingTake.AttributeOf(skill.EffectList[0].EffectType) - 1]}のカットがありません";
        }
    }

    private static readonly string[] Names = ["ボイス", "テクニック", "メンタル", "カリスマ"];
}
