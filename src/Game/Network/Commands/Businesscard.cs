namespace Quill.Network;

// Where the picture lies on the card, and how large it is, are sent in ten-thousandths.

partial class Businesscard() : CommandBase("businesscard")
{
    partial class Answer
    {
        public int card_position_x, card_position_y, card_scale;
        public string comment;
        public int layout_type;
        public Common.DegreeData[] degree_list;
        public int grade;
    }
}

partial class BusinesscardUpdate(int card_position_x, int card_position_y, int card_scale, string comment, int layout_type)
    : CommandBase("businesscard/update");
