/*
 * Declares the requests about the album and the shape of their answers: flags and an unread count
 * for the album itself, and lists of cards and stills whose entries tell by master id what has
 * been acquired.
 */
namespace Quill.Network;

partial class Album() : CommandBase("album")
{
    partial class Answer
    {
        public bool is_unlock_showing, is_new_showing;
        public int unread_transmission_count;
    }
}

partial class AlbumCardList() : CommandBase("album/card_list")
{
    partial class Answer
    {
        public CardData[] card_list;

        partial class CardData
        {
            public int card_master_id;
            public bool is_acquisition, is_blooming;
        }
    }
}

partial class AlbumStillList() : CommandBase("album/still_list")
{
    partial class Answer
    {
        public StillData[] still_list;

        partial class StillData
        {
            public int still_master_id;
            public bool is_acquisition;
        }
    }
}
