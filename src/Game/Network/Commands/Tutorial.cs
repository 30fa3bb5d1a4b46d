/*
 * Declares the commands that lead a new player through the tutorial. Tutorial fetches the progress
 * together with the cards, decks and master data, and the step commands send a progress number of
 * their own. Their answers reuse the gacha, lesson and recording types of the normal game, mostly
 * cut down to what a step shows. TutorialEnd sends the player's name instead of a progress.
 */
namespace Quill.Network;

/// <summary>Where the player stands in the tutorial, and all that it plays with.</summary>
partial class Tutorial() : CommandBase("tutorial")
{
    partial class Answer
    {
        public int progress;
        /// <summary>
        /// Card ids are long and card master ids are int. An int turns into a long without a cast,
        /// so the compiler does not notice a master id that is put here by mistake.
        /// </summary>
        public long target_card_id; // the card that the tutorial is about
        public Common.CardData[] card_list;
        public PlayerData player;
        public long[] home_deck_card_ids;
        public Common.LessonDeckData[] lesson_deck_list;
        public Common.RecordingDeckData[] recording_deck_list;
        public Common.LinkBonusData[] link_bonus_list;
        public Common.MasterData master;
        public Common.ManualData[] manual_list;
        public Common.ItemData[] reward_list;
        /// <summary>
        /// Master ids, unlike the long ids in home_deck_card_ids.
        /// </summary>
        public int[] gacha_card_master_id_list;

        partial class PlayerData
        {
            public Common.StaminaData[] stamina_list;
            public int rank, exp, next_exp;
        }
    }
}

partial class TutorialEnd(string player_name) : CommandBase("tutorial/end")
{
    partial class Answer { public Common.AppNotificationData app_notification; }
}

// The steps of the tutorial take the place of the commands with the same names. Each reports the step that is played.

partial class TutorialEnhanceInfo(int progress) : CommandBase("tutorial/enhance_info")
{
    partial class Answer { public Common.ItemData[] item_list; }
}

partial class TutorialGacha(int progress) : CommandBase("tutorial/gacha")
{
    partial class Answer { public CommonGacha.GachaData gacha; }
}

partial class TutorialGachaPlay(int progress) : CommandBase("tutorial/gacha_play")
{
    partial class Answer
    {
        /// <summary>
        /// Names each card by its master id and tells whether it is new, while add_card_list holds
        /// full card data.
        /// </summary>
        public GetCardData[] get_card_list;
        public Common.CardData[] add_card_list;
        public long target_card_id;

        partial class GetCardData
        {
            public int card_master_id;
            public bool is_new;
        }
    }
}

partial class TutorialGachaResult(int progress) : CommandBase("tutorial/gacha_result")
{
    partial class Answer
    {
        public CommonGacha.GachaData gacha;
        /// <summary>
        /// Repeats what TutorialGachaPlay answers, so the result can be shown from this answer
        /// alone. GetCardData is declared separately in both commands; the two types do not convert
        /// into each other, and a new field has to be added to both.
        /// </summary>
        public GetCardData[] get_card_list;
        public Common.CardData[] add_card_list;
        public long target_card_id;

        partial class GetCardData
        {
            public int card_master_id;
            public bool is_new;
        }
    }
}

partial class TutorialLesson(int progress) : CommandBase("tutorial/lesson")
{
    partial class Answer
    {
        public int lesson_mode, mode_type, tension;
        public CommonLesson.TrainingModeData training_mode;
        public CommonLesson.InfoData lesson;
    }
}

partial class TutorialLessonResult(int progress) : CommandBase("tutorial/lesson_result")
{
    partial class Answer
    {
        public int rank, exp, next_exp;
        /// <summary>
        /// Two named values here, whereas Tutorial and TutorialRecording give stamina as a list.
        /// </summary>
        public Common.StaminaData lp, rp;
        public int follow_max;
        public Common.CardData[] card_list;
        public Common.ItemData[] piece_list;
        public MissionData[] mission_list;
        public Common.ItemData stage_reward;
        /// <summary>
        /// Each drop is an ItemData with a rank added, so this array can be passed where ItemData[]
        /// is expected. Storing a plain ItemData in it through such a reference throws an
        /// ArrayTypeMismatchException.
        /// </summary>
        public DropItemData[] drop_item_list;
        public Common.ItemData[] rank_up_reward_list;
        public Common.LinkBonusData[] link_bonus_list;

        partial class MissionData : CommonLesson.MissionData
        {
            public bool just_complete;
            /// <summary>
            /// The mission's texts and function come within the answer, beside the fields inherited
            /// from CommonLesson.MissionData.
            /// </summary>
            public MissionMasterData mission_master;

            partial class MissionMasterData
            {
                public string name, description;
                public FunctionMasterData function_master;

                partial class FunctionMasterData { public int function_type, first_param, second_param; }
            }
        }

        partial class DropItemData : Common.ItemData { public int drop_rank; }
    }
}

partial class TutorialLessonStart(int progress) : CommandBase("tutorial/lesson_start")
{
    partial class Answer { public int random_seed; }
}

partial class TutorialRecording(int progress) : CommandBase("tutorial/recording")
{
    partial class Answer
    {
        /// <summary>
        /// Not the PlayerData of Tutorial: here cards and recording decks lie inside the player,
        /// there they stand beside it.
        /// </summary>
        public PlayerData player;
        /// <summary>
        /// A single product, where Recording answers with a list of them.
        /// </summary>
        public CommonRecording.ProductData product;
        public CommonRecording.GuestData[] guest_list;

        partial class PlayerData
        {
            public int rank, exp, next_exp;
            public Common.CardData[] card_list;
            public Common.StaminaData[] stamina_list;
            public Common.RecordingDeckData[] recording_deck_list;
        }
    }
}

partial class TutorialRecordingStart(int progress) : CommandBase("tutorial/recording_start")
{
    partial class Answer
    {
        /// <summary>
        /// The turns arrive together with the result, so the outcome is already settled when the
        /// recording starts to play.
        /// </summary>
        public CommonRecording.TurnData[] turn_list;
        public CommonRecording.ResultLogData result_log;
        public CommonRecording.ResultInfoData result_info;
    }
}

partial class TutorialTraining(int progress) : CommandBase("tutorial/training")
{
    partial class Answer { public Common.CardData card; }
}

/// <summary>Reports a step that has no command of its own.</summary>
partial class TutorialUpdate(int progress) : CommandBase("tutorial/update");
