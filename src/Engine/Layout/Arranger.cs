using System.Numerics;

namespace Engine;

/// <summary>Something with a size of its own accord: a text, a picture, a group of children.</summary>
public interface ISized
{
    /// <summary>The size it would like; the width it may take is the present one.</summary>
    Vector2 PreferredSize { get; }
}

/// <summary>A component that sets the places or sizes of others.</summary>
public abstract class Arranger : Component
{
    internal bool IsArranging { get; private set; }

    public void Arrange()
    {
        if (IsArranging || !Enabled)
            return;
        IsArranging = true;
        try
        {
            OnArrange();
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
        }
        finally
        {
            IsArranging = false;
        }
    }

    protected abstract void OnArrange();

    protected override void Activated() => LayoutQueue.Changed(Object);
}

/// <summary>
/// Gives its object the size that its text, picture or group asks for. With <see cref="Width"/> off, a text is as high as its
/// lines are in the width that it has.
/// </summary>
public sealed class Fit : Arranger
{
    [Authored] public bool Width { get; set; } = true;
    [Authored] public bool Height { get; set; } = true;

    [Authored] public float MinWidth { get; set; }

    /// <summary>The most height that the content gets, whatever it needs.</summary>
    [Authored] public float MaxHeight { get; set; } = float.MaxValue;

    protected override void OnArrange()
    {
        if (Get<ISized>() is not { } content)
            return;
        if (Width)
            Place.Width = Math.Max(MinWidth, content.PreferredSize.X);
        if (Height)
            Place.Height = Math.Min(MaxHeight, !Width && content is Label label ? label.HeightIn(Place.Width) : content.PreferredSize.Y);
    }
}
