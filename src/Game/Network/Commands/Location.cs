namespace Quill.Network;

/// <summary>Events that reward being at a place.</summary>
partial class Location() : CommandBase("location")
{
    partial class Answer
    {
        public LocationEventData[] location_event_list;

        partial class LocationEventData
        {
            public int id;
            public Common.BannerData banner;
            public string name, description;
            public int status; // the rewards: 1 to be had, 2 received
            public long display_start_at, display_end_at, location_start_at, location_end_at;
        }
    }
}

/// <summary>Receives the rewards of a place. The degrees are written with five decimals.</summary>
partial class LocationGet(int event_id, string latitude, string longitude) : CommandBase("location/get")
{
    partial class Answer
    {
        public string message;
        public Common.BannerData banner;
        public Common.ItemData[] get_item_list;
    }
}
