namespace Quill.Network;

/// <summary>Tells that the player has posted something elsewhere.</summary>
partial class SnsPost(int sns_type, int post_type) : CommandBase("sns/post");
