/*
 * Plays one recording for the festival and books what it brings. Answer first refuses what may not
 * be recorded, then RecordingStart plays the stage with the company from Assemble, and score and
 * rank go on to the Purse, the season's entry and the event, if one can be played. The old score
 * has to be read before Enter, which overwrites it.
 */
using BRIO;

namespace LocalServer;

/// <summary>Records for the festival. The best recording of a season is the player's score.</summary>
internal sealed class GradefesStart() : Handler<Api.GradefesStart.RequestBody>("gradefes/start")
{
    protected override Api.GradefesStart.Answer Answer(Call call, Api.GradefesStart.RequestBody asked)
    {
        call.Account.Get<FestivalBook>().GoOn();
        var festival = new Festival(call);
        if (asked.season_id != festival.Season.Id)
            throw GradefesRanking.IsOver;
        // In the last three hours of a season its id still matches, but recording is over.
        if (!festival.Season.IsOpen(call.World))
            throw GradefesRanking.IsCounted;
        if (!call.Account.Get<Standing>().unlocked.is_unlock_gradefes)
            throw new Refusal(NetworkResultCode.RecordingNotReleased, "演技祭はまだ解放されていません");
        var stage = festival.Season.Stage(call.World.Master);
        var company = Assemble(call, stage, GradeFesDecks.Find(call, asked.deck_id));
        var start = RecordingStart.Play(call, stage, company, times: 1);

        var (score, rank, before) = (start.result_log.total_point, start.result_log.clear_rank, festival.Entry.score);
        var medals = Some(ItemType.GradeFesPoint, 1, festival.MedalsFor(rank));
        call.Account.Get<Purse>().Add(medals);
        start.result_info.reward_list = [medals, .. start.result_info.reward_list];
        // Enter keeps the better score: after 5000, a take of 4000 leaves 5000. It is true only
        // for the season's first rank S.
        if (festival.Enter(score, rank))
            start.result_info.srank_reward = RecordingStart.RewardBest(call, stage);
        var applause = FestivalEvent.ToPlay(call)?.Record(company, score, rank) ?? new();
        // Counted after Record, whose rewards go into the present box.
        start.present_count = call.PresentCount;
        // Before the first recording the score is 0, for which PlaceOf gives place 0.
        var best = festival.Entry.score;
        return new()
        {
            start = start, grade_fes_event_result = applause, grade_fes_result = new()
            {
                before_score = before, before_ranking = festival.PlaceOf(before).Place, after_score = best, after_ranking = festival.PlaceOf(best).Place,
            },
        };
    }

    private static Company Assemble(Call call, RecordingStageMasterModel stage, Common.GradeFesDeckData deck)
    {
        // Thrown before Play, so such a deck changes neither medals nor score.
        if (!RecordingDecks.CanRecord(deck))
            throw new Refusal(NetworkResultCode.RecordingAssignMainNotEnough, "編成が不足しています");
        var box = call.Account.Get<CardBox>();
        var (cast, supporters) = (box.In(deck.main_card_ids), box.In(RecordingDecks.Supporting(call, deck.sub_card_ids)));
        return new Company(call.World.Master, stage, cast, supporters, guest: null, box.link_bonuses, call.Account.Get<Standing>());
    }
}
