/*
 * Sends the three requests of the grade festival; the classes hand their path to CommandBase, take
 * the request values as constructor parameters and describe the reply in a nested Answer. Gradefes
 * needs no parameters and brings the state: seasons, grade, stage, rewards and rank borders.
 * GradefesRanking and GradefesStart want a season_id, so the caller must know the season first.
 * The reply of GradefesStart holds both the data to start a recording and the scores, rankings and
 * event points before and after it.
 */
namespace Quill.Network;

/// <summary>The grade festival: a season of recordings that decides whether the player moves up or down.</summary>
partial class Gradefes() : CommandBase("gradefes")
{
    partial class Answer
    {
        public CommonGradefes.SeasonData season;
        public int open_status; // 1 open, 2 being counted, 3 closed
        public PlayerData player;
        public GradefesStageData gradefes_stage;
        public int exchange_id;
        public ResultData result;
        public SeasonRewardData[] season_reward_list;
        public SeasonGradeUpRewardData[] season_grade_up_reward_list;
        public BorderData border;
        public Common.CampaignData campaign;
        public CommonEvent.InfoData event_info;
        public int present_count;
        /// <summary>
        /// These share their type with season, so the compiler won't notice if one of the three is
        /// used in place of another.
        /// </summary>
        public CommonGradefes.SeasonData prev_season, next_season;
        public CommonEvent.EventfesInfoData eventfes_info;

        partial class PlayerData
        {
            public int grade, score, ranking;
            public Common.ItemData fes_point;
            public int season_result_type; // the last season: 1 up, 2 stayed, 3 down
        }

        partial class GradefesStageData
        {
            public int id, product_id, chapter_id, clear_rank;
            public Common.ItemData srank_reward;
            public int cost;
            public long end_at;
            public int min_currency, max_currency;
            public bool is_campaign;
        }

        /// <summary>How the last season ended. Nothing to tell if the grade after it is 0.</summary>
        partial class ResultData
        {
            /// <summary>
            /// Read after_grade before the rest: at 0 the ranking, the earlier grade and the reward
            /// lists have no result to show.
            /// </summary>
            public int ranking, before_grade, after_grade;
            public Common.ItemData[] grade_reward_list, grade_up_reward_list;
        }

        partial class SeasonRewardData
        {
            public int grade;
            public Common.ItemData[] reward_list;
        }

        partial class SeasonGradeUpRewardData
        {
            public int grade;
            public Common.ItemData[] reward_list;
        }

        partial class BorderData
        {
            public int my_rank_percentage;
            /// <summary>
            /// Divide by 10 to show them: 125 is 12.5 percent, and 1000 is the whole field.
            /// </summary>
            public int demotion_rank_percentage, promotion_rank_percentage; // tenths of a percent
            public int worst_rank;
        }
    }
}

partial class GradefesRanking(int season_id, int fes_grade, int rank_type) : CommandBase("gradefes/ranking")
{
    partial class Answer { public Common.RankingData ranking; }
}

partial class GradefesStart(int season_id, long deck_id) : CommandBase("gradefes/start")
{
    partial class Answer
    {
        public CommonRecording.StartData start;
        public GradeFesResultData grade_fes_result;
        public GradeFesEventResultData grade_fes_event_result;

        partial class GradeFesResultData { public int before_score, after_score, before_ranking, after_ranking; }

        /// <summary>The gains of the recording in the festival's event. None runs if the level before it is 0.</summary>
        partial class GradeFesEventResultData
        {
            /// <summary>
            /// Check before_level first. The pairs from before and after let the gain be shown
            /// without the state of an earlier reply.
            /// </summary>
            public int level_up_count, before_level, before_point, after_level, after_point;
            /// <summary>
            /// Binds to the BorderData nested below, a level with its border. The one in
            /// Gradefes.Answer, with the rank percentages, is an unrelated type.
            /// </summary>
            public BorderData[] border_list;
            public Common.ItemData[] reward_list;
            public CommonEvent.EventfesRequestData[] applied_request_list, achieved_request_list;
            public CommonEvent.EventfesBorderData[] achieved_border_list;
            public int eventfes_current_border, request_bonus_score, total_border_score;

            partial class BorderData { public int level, border; }
        }
    }
}
