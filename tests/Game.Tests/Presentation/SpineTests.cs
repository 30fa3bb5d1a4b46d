/*
 * Plays a skeleton motion on a scene figure and checks what its observable tells a listener, and
 * that motion names are built from kind and facing.
 */
using BRIO;
using Engine;
using R3;
using Xunit;

namespace Game.Tests.Presentation;

public sealed class SpineTests
{
    [Fact]
    public void The_end_of_a_motion_is_told_once_also_when_it_goes_on_and_never_when_it_was_replaced()
    {
        using var run = new Run();
        var file = Markup.Read("""<motions><view name="02"/><motion name="a" length="0.5"/></motions>""", "Motions.xml");
        Run.Assets.Add("Motions", file);
        var figure = new SceneObject("figure").Add<Figure>();
        figure.Motions = Run.Assets.Find<SkeletonMotions>("Motions");
        var heard = new List<string>();
        // The second call below plays on the same 0 five frames later, so this subscriber must
        // hear nothing.
        figure.PlayAsObservable(0, "02_a", false).Subscribe(_ => heard.Add("replaced"));
        run.Frames(5);
        var end = figure.PlayAsObservable(0, "02_a", true);
        run.Frames(10);
        // Ten frames make a third of a second, counted from the call and not from the
        // subscription.
        Assert.Equal(1 / 3f, figure.Playing()!.Time, 0.01f);
        end.Subscribe(_ => heard.Add("end"), _ => heard.Add("over"));
        run.Frames(40);
        // Fifty frames cover three lengths of 0.5 s, yet one end arrives and completion follows
        // it.
        Assert.Equal(["end", "over"], heard);
    }

    [Theory]
    [InlineData(SpineMotionType.Walk, true, true, "03_003_walk")]
    [InlineData(SpineMotionType.Happy, false, false, "02_011_happy")]
    [InlineData(SpineMotionType.PoseA2, true, false, "01_022_poseA2")]
    [InlineData(SpineMotionType.Invalid, true, false, "")]
    [InlineData((SpineMotionType)99, true, false, "")]
    public void Motions_are_named_by_kind_and_facing(SpineMotionType type, bool isLeft, bool isBack, string name) =>
        Assert.Equal(name, SpineMotionName.Get(type, isLeft, isBack));
}
