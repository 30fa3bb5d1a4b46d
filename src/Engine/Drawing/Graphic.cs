using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Something visible below a canvas.</summary>
public abstract class Graphic : Component
{
    private Color color = Color.White;
    private Color tint = Color.White;
    private Material? material;
    private bool ownsMaterial;

    [Authored] public Color Color
    {
        get => color;
        set
        {
            if (color == value)
                return;
            color = value;
            Object?.Touch();
        }
    }

    [Authored(Copied = false)] public float Alpha
    {
        get => color.A;
        set => Color = color with { A = value };
    }

    [Authored] public Material? Material
    {
        get => material;
        set
        {
            if (material == value)
                return;
            (material, ownsMaterial) = (value, false);
            Object?.Touch();
        }
    }

    /// <summary>
    /// The tint that the state of a widget around it lays over the colour. Its alpha is applied for all graphics alike; whoever draws
    /// in <see cref="Shown"/> follows the rest.
    /// </summary>
    internal Color Tint { get => tint; set => Show(ref tint, value); }

    /// <summary>The colour to draw in.</summary>
    private protected Color Shown => new(color.R * tint.R, color.G * tint.G, color.B * tint.B, color.A);

    /// <summary>A copy of the material for this graphic alone, made when it is first asked for.</summary>
    public Material? OwnMaterial
    {
        get
        {
            if (!ownsMaterial && material is not null)
                (Material, ownsMaterial) = (material.Copy(), true);
            return material;
        }
    }

    /// <summary>Catches touches over its whole rectangle, however faint it is drawn.</summary>
    [Authored] public bool Touchable { get; set; } = true;

    /// <summary>Draws into the rectangle from (0, 0), the upper left corner, to its size; y grows downwards.</summary>
    internal abstract void Draw(SKCanvas canvas, Vector2 size, float alpha);

    /// <summary>Draws with what its material does. For any other graphic the material's colours are laid over the finished picture.</summary>
    internal virtual bool AppliesMaterial => false;

    /// <summary>Sets a field that shows.</summary>
    protected void Show<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Object?.Touch();
    }
}
