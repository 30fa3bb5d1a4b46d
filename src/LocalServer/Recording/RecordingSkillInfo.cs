/*
 * Tells, for each card of a deck, which of its recording skills can have no effect in a stage. A
 * festival request takes its stage from the current season and its deck from the festival decks,
 * any other from the ids in the request. Each skill gets an empty message if it can help, else a
 * reason, by the same test that RecordingTake uses before a skill fires.
 */
using BRIO;
using BRIO.Menu.Recording;

namespace LocalServer;

/// <summary>Tells which skills of a deck can't help in a stage, and why.</summary>
internal sealed class RecordingSkillInfo() : Handler<Api.RecordingSkillInfo.RequestBody>("recording/skill_info")
{
    public override bool OnlyLooks => true;

    protected override Api.RecordingSkillInfo.Answer Answer(Call call, Api.RecordingSkillInfo.RequestBody asked)
    {
        var isFestival = asked.recording_type == (int)RecordingType.GradeFes;
        var stage = isFestival ? Season.Now(call.World).Stage(call.World.Master)
            : Studio.Stage(call, asked.recording_id, asked.event_id, asked.chapter_id, asked.level);
        var deck = isFestival ? GradeFesDecks.Find(call, asked.deck_id) : RecordingDecks.Find(call, asked.deck_id);
        var box = call.Account.Get<CardBox>();
        IEnumerable<Common.CardData> main = box.In(deck.main_card_ids);
        // Guest refuses if the manager would not lend the card named in the request; without a
        // guest's code only the player's own cards are told.
        if (asked.guest_user_code is { Length: > 0 } && Colleagues.Guest(call, stage).Lend(call, stage) is { } lent)
            main = main.Append(lent);
        var supporters = box.In(RecordingDecks.Supporting(call, deck.sub_card_ids));
        return new() { main_heroine_list = [.. main.Select(Tell)], sub_heroine_list = [.. supporters.Select(Tell)] };

        CommonRecording.DeckSkillInfoData Tell(Common.CardData card) => new()
        {
            card_id = card.master_id,
            recording_skill_list = Array.ConvertAll(call.World.Master.Card(card.master_id).RecordingSkillidList,
                id => new CommonRecording.DeckSkillInfoData.RecordingSkillData { skill_id = id, error_message = Reason(call.World.Master.RecordingSkill(id)) }),
        };

        string Reason(RecordingSkillMasterModel skill)
        {
            // One effect that helps in one cut is enough, and effects bound to no attribute help
            // in every cut.
            if (Array.Exists(skill.EffectList, effect => Array.Exists(stage.TurnAttributeTypes, cut => RecordingTake.Helps(effect, cut))))
                return "";
            // Here each effect is bound to an attribute that the stage lacks, so the attribute is
            // never Unknown; the message names that of the first effect only.
            return $"この収録には{Names[(int)RecordingTake.AttributeOf(skill.EffectList[0].EffectType) - 1]}のカットがありません";
        }
    }

    /// <summary>
    /// In the order of the attribute numbers, which begin at 1.
    /// </summary>
    private static readonly string[] Names = ["ボイス", "テクニック", "メンタル", "カリスマ"];
}
