namespace Quill.Network;

[Wire]
static partial class CommonStory
{
    /// <summary>A chapter, a heroine or an event, whichever its list is made of.</summary>
    partial class ChapterData
    {
        public int id;
        public bool is_unlock;
        public int unread_count;
    }

    partial class StoryData
    {
        public int id; // counts within the story's own list
        public bool is_unlock, is_unread, is_prev_read;
    }
}
