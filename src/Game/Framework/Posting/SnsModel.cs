namespace BRIO;

/// <summary>Tells the game server that the player has posted something.</summary>
public sealed class SnsModel : SingletonClass<SnsModel>
{
    public enum SnsType { Twitter = 1 }

    /// <summary>The subject of a post.</summary>
    public enum PostType { BusinessCard = 1, Scout, Portal, AprilFool2020 = 90 }

    public void RequestTwitterPost(int postType) => _ = new Api.SnsPost((int)SnsType.Twitter, postType).PlayAsync();
}
