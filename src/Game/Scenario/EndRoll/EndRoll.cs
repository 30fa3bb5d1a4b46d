namespace BRIO.Menu.EndRoll;

/// <summary>Who has made all this.</summary>
public sealed class EndRoll : SceneBase
{
    private static readonly RunLocal<SceneType> Return = new();

    /// <summary>Where the player goes afterwards; none for back.</summary>
    public static SceneType ReturnScene { get => Return.Value; set => Return.Value = value; }
}
