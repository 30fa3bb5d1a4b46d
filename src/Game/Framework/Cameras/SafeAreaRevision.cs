using System.Numerics;

namespace BRIO;

public enum SafeAreaRevisionType { Scale, Anchor }

/// <summary>
/// Keeps a rectangle clear of notches. On a screen narrower than the design it is letterboxed, on a very wide one it keeps its
/// sides together.
/// </summary>
public sealed class SafeAreaRevision : Component
{
    [Authored] private SafeAreaRevisionType revisionType = SafeAreaRevisionType.Scale;
    [Authored] private bool isRevisionX = true;
    [Authored] private bool isFit;
    [Authored] private bool isLetterBox = true;

    private static readonly Vector2 Middle = new(0.5f);

    /// <summary>The place that the template gives it, from which each window is fitted anew.</summary>
    private (Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Size, Vector2 Offset, Vector3 Scale) own;

    protected override void Created()
    {
        own = (Place.AnchorMin, Place.AnchorMax, Place.Pivot, Place.SizeDelta, Place.Offset, Place.Scale);
        Revision(0);
        ScreenManager.ChangeAspectEvent += Revision;
    }

    protected override void Destroyed() => ScreenManager.ChangeAspectEvent -= Revision;

    /// <summary>Reads the screen as it is now.</summary>
    public void Revision(float aspect)
    {
        var (screen, safe) = (Run.Screen, Run.Screen.SafeArea);
        Hold(own.AnchorMin, own.AnchorMax, own.Pivot, own.Size);
        (Place.Offset, Place.Scale) = (own.Offset, own.Scale);
        if (screen.Aspect < GameModel.IdealAspectRate && isLetterBox)
        {
            RevisionLetterBox(safe);
            return;
        }
        if (isRevisionX && (safe.Width != screen.Width || safe.Height != screen.Height))
        {
            if (revisionType == SafeAreaRevisionType.Anchor)
                RevisionAnchor(safe);
            else
                RevisionScale(safe);
        }
        if (screen.Aspect > GameModel.MaxAspectRate)
            RevisionMaxAspectOver();
    }

    /// <summary>A band of the design's height across the middle.</summary>
    public void RevisionLetterBox(Rectangle safeArea) => Hold(new(0, 0.5f), new(1, 0.5f), Middle, new(0, GameModel.IdealScreenSize.Y));

    /// <summary>As high as the safe area, with the same margin on both sides.</summary>
    public void RevisionScale(Rectangle safeArea)
    {
        float width = Run.Screen.Width, height = Run.Screen.Height;
        var scale = safeArea.Height / height;
        if (isFit)
        {
            var design = GameModel.IdealScreenSize.Y;
            Hold(new(0.5f, 1), new(0.5f, 1), new(0.5f, 1), new Vector2(design / height * width, design) / scale);
        }
        else
        {
            var margin = (scale - safeArea.Width / width) * 0.5f;
            (Place.AnchorMin, Place.AnchorMax, Place.Pivot) = (new(margin, 0), new(1 - margin, 1), new(0.5f, 1));
        }
        Place.Scale = new Vector3(scale);
    }

    public void RevisionAnchor(Rectangle safeArea)
    {
        var display = Run.Screen.Display;
        (Place.AnchorMin, Place.AnchorMax) = (safeArea.Min / display, (safeArea.Min + safeArea.Size) / display);
    }

    public void RevisionMaxAspectOver() => Hold(Middle, Middle, Middle, GameModel.MaxScreenSize);

    private void Hold(Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot, Vector2 size)
    {
        (Place.AnchorMin, Place.AnchorMax, Place.Pivot) = (anchorMin, anchorMax, pivot);
        (Place.Offset, Place.SizeDelta) = (Vector2.Zero, size);
    }
}
