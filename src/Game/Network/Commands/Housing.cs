/*
 * Reads and changes the agency's building. Housing brings the whole state, and the other commands
 * work on one part of it. Equipment is emptied singly or all at once, and both replies tell when
 * the next production is complete. The updates of interiors, posters and music declare no Answer
 * of their own, so the caller has to carry the change into its copy from the values it sent.
 * Interiors are listed for a place, posters without one.
 */
namespace Quill.Network;

/// <summary>The agency's building: who is there, what it produces and how it is furnished.</summary>
partial class Housing() : CommandBase("housing")
{
    partial class Answer
    {
        public int coin;
        public HeroineData[] heroine_list;
        public CommonHousing.EquipmentData[] equipment_list;
        public PosterData[] poster_list;
        public InteriorData[] interior_list;
        public bool is_music_new;

        partial class HeroineData { public int id, costume_id, total_bonds_point; }

        partial class PosterData { public int place_id, poster_id; }

        partial class InteriorData { public int place_id, interior_id; }
    }
}

partial class HousingEquipmentGet(int equipment_id) : CommandBase("housing/equipment_get")
{
    partial class Answer
    {
        public Common.StaminaData stamina;
        public Common.ItemData[] item_list;
        /// <summary>
        /// The time for the production that follows this collection; it replaces the one held
        /// before, or a timer would go on with the old end.
        /// </summary>
        public long production_complete_at;
        public bool is_overflow; // some is lost, for the player can't hold more
        public int present_count;
        public Common.AppNotificationData app_notification;
    }
}

partial class HousingEquipmentGetAll() : CommandBase("housing/equipment_get_all")
{
    partial class Answer
    {
        public Common.StaminaData[] stamina_list;
        public Common.ItemData[] item_list;
        /// <summary>
        /// Binds to the small EquipmentData below and not to CommonHousing.EquipmentData, which
        /// Housing uses. Find the equipment by id and change only its time.
        /// </summary>
        public EquipmentData[] equipment_list;
        /// <summary>
        /// One flag for the whole collection: it can't tell at which equipment something was lost.
        /// </summary>
        public bool is_overflow;
        public int present_count;
        public Common.AppNotificationData app_notification;

        partial class EquipmentData
        {
            public int id;
            public long production_complete_at;
        }
    }
}

partial class HousingEquipmentLevelup(int equipment_id) : CommandBase("housing/equipment_levelup")
{
    partial class Answer
    {
        /// <summary>
        /// The same type as in Housing's equipment_list, so it can take the place of the old entry
        /// there.
        /// </summary>
        public CommonHousing.EquipmentData equipment;
        public int coin;
        public Common.AppNotificationData app_notification;
    }
}

partial class HousingInteriorList(int place_id) : CommandBase("housing/interior_list")
{
    partial class Answer
    {
        public InteriorData[] interior_list;
        /// <summary>
        /// Concerns the badge for the interiors as a whole, while is_new below marks a single one.
        /// </summary>
        public bool is_new_completed; // the badge for new interiors can go

        partial class InteriorData
        {
            public int id;
            public bool is_new;
        }
    }
}

partial class HousingInteriorUpdate(int place_id, int interior_id) : CommandBase("housing/interior_update");

partial class HousingMusicList() : CommandBase("housing/music_list")
{
    partial class Answer
    {
        public MusicData[] music_list;

        partial class MusicData
        {
            /// <summary>
            /// Sent as music_id to HousingMusicUpdate. No song can have the id 0, since that
            /// empties the slot.
            /// </summary>
            public int id;
            public bool is_new;
            public string external_location; // where the song is sold
        }
    }
}

/// <summary>Puts a song into a slot of the player, or empties it with 0.</summary>
partial class HousingMusicUpdate(int slot_id, int music_id) : CommandBase("housing/music_update");

partial class HousingPosterList() : CommandBase("housing/poster_list")
{
    partial class Answer
    {
        public PosterData[] poster_list;

        partial class PosterData
        {
            public int id;
            public bool is_new;
        }
    }
}

partial class HousingPosterUpdate(int place_id, int poster_id) : CommandBase("housing/poster_update");
