/*
 * Saves the player's line-ups for lessons, recordings, the grade fes, the home screen and guests.
 * An update sends the whole line-up, and a card's place in the array is its slot: {11, 0, 13}
 * leaves the second slot empty, while {11, 13} would move card 13 into it. Where a deck has main
 * and sub cards, the two arrays are filled by the same rule. Commands without a deck_id name no
 * deck, only its cards. Renaming and choosing the main deck are requests of their own, so an
 * update changes neither.
 */
namespace Quill.Network;

// Cards are sent slot by slot, with 0 for an empty one.

partial class DeckGradefesMain(long deck_id, int is_main) : CommandBase("deck/gradefes_main")
{
    partial class Answer { public int main_deck_id; }
}

partial class DeckGradefesRename(long deck_id, string deck_name) : CommandBase("deck/gradefes_rename")
{
    partial class Answer { public string deck_name; }
}

partial class DeckGradefesUpdate(long deck_id, long[] main_card_ids, long[] sub_card_ids) : CommandBase("deck/gradefes_update")
{
    partial class Answer { public Common.GradeFesDeckData grade_fes_deck; }
}

/// <summary>Sets the cards that others can ask as guests.</summary>
partial class DeckGuestUpdate(long[] card_ids) : CommandBase("deck/guest_update")
{
    partial class Answer { public long[] card_ids; }
}

partial class DeckHomeHeroineDistanceUpdate(long deck_id, int distance) : CommandBase("deck/home_heroine_distance_update");

partial class DeckHomeHeroineMain(long deck_id) : CommandBase("deck/home_heroine_main");

partial class DeckHomeHeroineUpdate(long deck_id, int[] heroine_id_list) : CommandBase("deck/home_heroine_update")
{
    partial class Answer { public Common.HomeHeroineDeckData home_heroine_deck; }
}

partial class DeckHomeUpdate(long[] card_ids) : CommandBase("deck/home_update")
{
    partial class Answer { public Common.HomeDeckData home_deck; }
}

partial class DeckLessonMain(long deck_id) : CommandBase("deck/lesson_main");

partial class DeckLessonRename(long deck_id, string deck_name) : CommandBase("deck/lesson_rename")
{
    partial class Answer { public string deck_name; }
}

partial class DeckLessonUpdate(long deck_id, long[] card_ids) : CommandBase("deck/lesson_update")
{
    partial class Answer
    {
        /// <summary>
        /// The request holds bare card ids, and this is the deck that results, to be shown in place
        /// of the one the player edited.
        /// </summary>
        public Common.LessonDeckData lesson_deck;
        public Common.AppNotificationData app_notification;
    }
}

partial class DeckRecordingMain(long deck_id, int is_main) : CommandBase("deck/recording_main")
{
    partial class Answer { public int main_deck_id; }
}

partial class DeckRecordingRename(long deck_id, string deck_name) : CommandBase("deck/recording_rename")
{
    partial class Answer { public string deck_name; }
}

partial class DeckRecordingUpdate(long deck_id, long[] main_card_ids, long[] sub_card_ids) : CommandBase("deck/recording_update")
{
    partial class Answer
    {
        /// <summary>
        /// Takes the place of both arrays of the request, main and sub cards together, in one
        /// object.
        /// </summary>
        public Common.RecordingDeckData recording_deck;
        public Common.AppNotificationData app_notification;
    }
}
