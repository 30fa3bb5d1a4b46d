/*
 * Turns the bands of the picture into sorting orders, so that canvases in the world overlap as
 * BackToFront lists them. A canvas with this component takes the order of its authored band when
 * it is created, and GetOrder gives the same number to code that orders things itself.
 */
namespace BRIO.Menu.Housing;

/// <summary>The bands of the building's picture.</summary>
public enum RevisionType
{
    Background, BackDoor, Door, Heroine, Interior, CafeHeroine, CafeFront, HeroineOutCafe, NightMask, Curtain, Sky, SkyEffect, Default, EntranceLight,
    CafeBackChair, CafeBackHeroine, CafeBackDesk, CafeFrontChair, CafeFrontHeroine, CafeFrontDesk, CafeLight, Rooftop, OverlayEffect,
}

/// <summary>Puts a canvas of the building into its band.</summary>
[Needs(typeof(Canvas))]
public sealed class HousingCanvasRevision : Component
{
    /// <summary>How many places each band has.</summary>
    public const int HeroineOffset = 1000;

    /// <summary>
    /// This list decides what covers what, not the numbers of the enum. A new band must be entered
    /// here too: IndexOf gives -1 for a missing one, which makes its order 0, behind all the
    /// others.
    /// </summary>
    private static readonly RevisionType[] BackToFront =
    [
        RevisionType.Sky, RevisionType.SkyEffect, RevisionType.Rooftop, RevisionType.Background, RevisionType.Default, RevisionType.BackDoor,
        RevisionType.EntranceLight, RevisionType.Door, RevisionType.Heroine, RevisionType.Interior, RevisionType.Curtain, RevisionType.CafeBackChair,
        RevisionType.CafeBackHeroine, RevisionType.CafeBackDesk, RevisionType.CafeHeroine, RevisionType.CafeFrontChair, RevisionType.CafeFrontHeroine,
        RevisionType.CafeFrontDesk, RevisionType.CafeLight, RevisionType.CafeFront, RevisionType.HeroineOutCafe,
        RevisionType.NightMask, RevisionType.OverlayEffect,
    ];

    [Authored] private RevisionType type;

    /// <summary>
    /// Sky, the first, gets 1000; Heroine, the ninth, gets 9000, and Interior 10000. That leaves
    /// 9000 to 9999 for heroines among themselves.
    /// </summary>
    public static int GetOrder(RevisionType type) => (Array.IndexOf(BackToFront, type) + 1) * HeroineOffset;

    protected override void Created()
    {
        var canvas = Get<Canvas>()!;
        (canvas.Space, canvas.OwnOrder, canvas.Order) = (CanvasSpace.World, true, GetOrder(type));
    }
}
