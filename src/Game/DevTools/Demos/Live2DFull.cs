/*
 * Requests costume 1 of each heroine at once and adds an image for each model as it arrives, so
 * the images stand in order of loading and not of id.
 */
using System.Numerics;

namespace BRIO.Menu;

/// <summary>A scene for developers: all heroines side by side, in the order in which they come.</summary>
public sealed class Live2DFull : Component
{
    private const int HeroineCount = 16;
    private static readonly Vector2 Size = new(750);

    [Authored] private SceneObject live2DTarget;
    [Authored] private TextureImage live2DImage;

    /// <summary>
    /// Collects the arrived models, so that Destroyed can release them.
    /// </summary>
    private readonly List<Live2DCharaController> charas = [];

    protected override void Started()
    {
        for (var id = 1; id <= HeroineCount; id++)
            Live2DManager.Instance.LoadTexture(id, 1, Size, chara =>
            {
                charas.Add(chara);
                chara.SetScale(1, true, false);
                live2DImage.Copy(live2DTarget).Texture = chara.Texture;
            }).AddTo(this);
    }

    protected override void Destroyed() => charas.ForEach(static chara => chara.Release());
}
