using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Shows nothing and catches touches over its whole rectangle.</summary>
public class TouchArea : Graphic
{
    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha) { }
}
