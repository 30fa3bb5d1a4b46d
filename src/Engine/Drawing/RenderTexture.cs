namespace Engine;

/// <summary>A picture that a camera draws into.</summary>
public sealed class RenderTexture(int width, int height) : Texture
{
    public override int Width => width;
    public override int Height => height;
}
