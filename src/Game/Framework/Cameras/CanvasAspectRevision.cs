namespace BRIO;

/// <summary>
/// Fits a canvas to the window: it is never less than the design's 1334 × 750. A background spans the width, whatever height
/// that leaves. Figures on a stage grow with a tall window, as far as those at its sides stay in sight.
/// </summary>
[Needs(typeof(Canvas))]
public sealed class CanvasAspectRevision : Component
{
    public enum RevisionType { UI, Background, Stage }

    /// <summary>How much larger the figures of a stage get.</summary>
    private const float Growth = 1.1f;

    [Authored] private RevisionType revisionType = RevisionType.UI;

    protected override void Created()
    {
        Revision();
        ScreenManager.ChangeAspectEvent += Revision;
    }

    protected override void Destroyed() => ScreenManager.ChangeAspectEvent -= Revision;

    public void SetRevistionType(RevisionType type) => revisionType = type;

    public void Revision() => Revision(Run.Screen.Aspect);

    public void Revision(float aspect)
    {
        var canvas = Get<Canvas>();
        // The canvas may have gone in this very frame.
        if (!canvas.Exists())
            return;
        canvas.Fit = CanvasFit.Match;
        canvas.Reference = GameModel.IdealScreenSize;
        canvas.Match = revisionType switch
        {
            RevisionType.UI => aspect < GameModel.IdealAspectRate ? 0 : 1,
            RevisionType.Background => 0,
            RevisionType.Stage => aspect < GameModel.IdealAspectRate ? Math.Min(1, MathF.Log(Growth) / MathF.Log(GameModel.IdealAspectRate / aspect)) : 1,
            _ => canvas.Match,
        };
        canvas.Refit();
    }
}
