namespace Quill.Network;

/// <summary>A page of the presents that wait, counted from 1.</summary>
partial class Present(int page, int sort_order, int period_filter, int[] type_filter) : CommandBase("present")
{
    partial class Answer
    {
        public int present_count; // all that wait
        public int total_count; // all that fit the filter
        public int max_count; // the most that are listed
        public int page_count; // presents on a page
        public PresentData[] present_list;

        partial class PresentData
        {
            public long id;
            public Common.ItemData item;
            public string description;
            public long get_at, limit_at;
        }
    }
}

partial class PresentGet(long[] present_ids) : CommandBase("present/get")
{
    partial class Answer
    {
        public long[] get_present_ids;
        public Common.ItemGetResultData item_get_result;
        public int present_count;
        public bool is_limit_over; // some stay, for the player can't hold more
        public bool is_expired;
        public Common.AppNotificationData app_notification;
    }
}

partial class PresentHistory(int page, int[] type_filter) : CommandBase("present/history")
{
    partial class Answer
    {
        public int total_count, max_count;
        public int page_count; // entries on a page
        public HistoryData[] history_list;

        partial class HistoryData
        {
            public long id;
            public Common.ItemData item;
            public string description;
            public long received_at;
        }
    }
}
