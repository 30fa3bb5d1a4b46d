/*
 * Declares the commands for reading stories. Story gives the chapters and counters from which a
 * player chooses; the list commands then give the stories under one heroine, event or main
 * chapter, or all link stories at once. The clear commands report a story as read and answer with
 * rewards, and two unlock commands answer with the item for unlocking. A clear command starts with
 * the ids that place the story, followed by the same six reading figures. Nearly all of these are
 * int, so swapped arguments still compile.
 */
namespace Quill.Network;

partial class Story() : CommandBase("story")
{
    partial class Answer
    {
        /// <summary>
        /// The main story has two levels, part and chapter, and StoryMainList needs the ids of
        /// both.
        /// </summary>
        public MainPartData[] main_part_list;
        public CommonStory.ChapterData[] card_list, lesson_list; // by heroine
        /// <summary>
        /// Holds just the lock and the unread count; the link stories themselves come from
        /// StoryLinkList.
        /// </summary>
        public LinkInfoData link_info;
        public Common.ItemData unlock_item;
        public CommonStory.ChapterData[] event_list;
        /// <summary>
        /// One entry for each story event, with its unread count. The story_event_id is what
        /// StoryBroadcastList takes to get the single broadcasts.
        /// </summary>
        public BroadcastData[] broadcast_list;
        public UnlockMainStoryData[] unlock_main_story_list;

        partial class MainPartData
        {
            public int part_id;
            public CommonStory.ChapterData[] chapter_list;
        }

        partial class LinkInfoData
        {
            public bool is_unlock;
            public int unread_count;
        }

        partial class BroadcastData { public int story_event_id, unread_count; }

        partial class UnlockMainStoryData : CommonLesson.ResultData.UnlockMainStoryData;
    }
}

partial class StoryBroadcastList(int story_event_id) : CommandBase("story/broadcast_list")
{
    partial class Answer
    {
        /// <summary>
        /// These entries are of another type than the BroadcastData in Story: there it sums up an
        /// event, here it describes one broadcast with its heroines and its own unread mark.
        /// </summary>
        public BroadcastData[] broadcast_list;

        partial class BroadcastData
        {
            public int day_count, part_count;
            public int[] heroine_id_list;
            public bool is_visible, is_unread;
        }
    }
}

// A story that was read to its end is reported with how it was read: skipped or not, with voices or not, automatically
// or not, for how many seconds, and how often the log was opened and the text was hidden.

partial class StoryCardClear(
    int heroine_id, int story_id, int kpi_skip, int kpi_voice, int kpi_auto, long kpi_time, int kpi_log_count, int kpi_hide_count)
    : CommandBase("story/card_clear")
{
    partial class Answer
    {
        public Common.ItemData[] get_reward_list;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

partial class StoryCardList(int heroine_id) : CommandBase("story/card_list")
{
    partial class Answer { public CommonStory.StoryData[] story_list; }
}

partial class StoryEventClear(
    int event_id, int story_id, int kpi_skip, int kpi_voice, int kpi_auto, long kpi_time, int kpi_log_count, int kpi_hide_count)
    : CommandBase("story/event_clear")
{
    partial class Answer
    {
        public Common.ItemData[] get_reward_list;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

partial class StoryEventList(int event_id) : CommandBase("story/event_list")
{
    partial class Answer
    {
        public StoryData[] story_list;

        partial class StoryData
        {
            /// <summary>
            /// The common story data is held as a member, not inherited, so its fields lie one
            /// level deeper than is_item_unlock. StoryCardList and StoryMainList give the same data
            /// without this wrapper.
            /// </summary>
            public CommonStory.StoryData story;
            public bool is_item_unlock; // an item opens it
        }
    }
}

partial class StoryEventUnlock(int event_id, int scenario_id) : CommandBase("story/event_unlock")
{
    partial class Answer { public Common.ItemData unlock_item; }
}

partial class StoryLessonClear(
    int heroine_id, int story_id, int kpi_skip, int kpi_voice, int kpi_auto, long kpi_time, int kpi_log_count, int kpi_hide_count)
    : CommandBase("story/lesson_clear")
{
    partial class Answer
    {
        /// <summary>
        /// Unlike the clear commands for card, event and main stories, this answer has no
        /// app_notification, and neither has that of StoryLinkClear. Code that treats all clears
        /// alike must allow for that.
        /// </summary>
        public Common.ItemData[] get_reward_list;
        public int present_count;
    }
}

partial class StoryLessonList(int heroine_id) : CommandBase("story/lesson_list")
{
    partial class Answer
    {
        public StoryData[] story_list;

        partial class StoryData
        {
            public CommonStory.StoryData story;
            public int lesson_id; // of the event if it is one
            public int lesson_chapter_id;
            /// <summary>
            /// Look at this before using lesson_id: if it is true, that id belongs to an event and
            /// must not be looked up among the lessons.
            /// </summary>
            public bool is_event;
            public bool is_item_unlock; // an item opens it
        }
    }
}

partial class StoryLessonUnlock(int heroine_id, int scenario_id) : CommandBase("story/lesson_unlock")
{
    partial class Answer { public Common.ItemData unlock_item; }
}

partial class StoryLinkClear(
    int link_skill_id, int story_id, int kpi_skip, int kpi_voice, int kpi_auto, long kpi_time, int kpi_log_count, int kpi_hide_count)
    : CommandBase("story/link_clear")
{
    partial class Answer
    {
        public Common.ItemData[] get_reward_list;
        public int present_count;
    }
}

partial class StoryLinkList() : CommandBase("story/link_list")
{
    partial class Answer
    {
        public StoryData[] story_list;

        partial class StoryData
        {
            /// <summary>
            /// StoryLinkList takes no parameter, so each entry has to name its link skill;
            /// StoryLinkClear needs this id beside the story's.
            /// </summary>
            public int link_skill_id;
            public CommonStory.StoryData story;
        }
    }
}

partial class StoryMainClear(
    int part_id, int chapter_id, int story_id, int kpi_skip, int kpi_voice, int kpi_auto, long kpi_time, int kpi_log_count, int kpi_hide_count)
    : CommandBase("story/main_clear")
{
    partial class Answer
    {
        public Common.ItemData[] get_reward_list;
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

partial class StoryMainList(int part_id, int chapter_id) : CommandBase("story/main_list")
{
    partial class Answer { public CommonStory.StoryData[] story_list; }
}
