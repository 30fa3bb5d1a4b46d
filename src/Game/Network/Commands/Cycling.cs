/*
 * Carries one score game of an event between client and server, from its top page through start
 * and result to the ranking. Nothing is kept between the requests, so each names the event again
 * by its event_id.
 */
namespace Quill.Network;

/// <summary>The mini-game of the first of April.</summary>
partial class Cycling(int event_id) : CommandBase("cycling")
{
    partial class Answer
    {
        public CommonEvent.InfoData event_info;
        public int best_score, rank, best_height;
        public Common.ManualData manual;
    }
}

partial class CyclingRanking(int event_id, int rank_type) : CommandBase("cycling/ranking")
{
    partial class Answer { public Common.RankingData ranking; }
}

partial class CyclingResult(int event_id, int score, int height) : CommandBase("cycling/result")
{
    partial class Answer
    {
        public GetItemData[] get_item_list;
        /// <summary>
        /// Score and height are judged apart, so one answer can report a record for either, both or
        /// neither.
        /// </summary>
        public bool is_score_new_record, is_height_new_record;
        public int before_ranking, after_ranking;

        partial class GetItemData : Common.ItemData { public int score_threshold; }
    }
}

partial class CyclingStart(int event_id) : CommandBase("cycling/start")
{
    partial class Answer { public int best_score, best_height; }
}
