/*
 * Checks widgets that move, fade or colour others, and lists that look up colours and pictures.
 * The mover tests count callbacks in done and step frames, 30 to a second, to look at a movement
 * on its way and at its end. Animations and materials are added to Run.Assets before the markup
 * that names them is opened.
 */
using System.Numerics;
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Framework.Widgets;

public sealed class MoverTests : WidgetTest
{
    private int done;

    private (Vector2, float, bool) State(Component mover) => (mover.Place.Offset, mover.Get<Group>()!.Alpha, mover.Get<Group>()!.CatchesTouches);

    [Fact]
    public void It_comes_from_one_side_and_goes_to_another()
    {
        var mover = Open<Mover>("<object component='BRIO.Mover' inType='Left' outType='Up' fadeCurve='linear' offset='10 20'/>");
        mover.PlayIn(0.4f, () => done++);
        // Left starts 100 to the left of the mover's own offset: 10 - 100 = -90. The 0.4 seconds
        // are 12 frames, so after 6 it stands at -40 and is half opaque.
        Assert.Equal((new Vector2(-90, 20), 0, false), State(mover));
        Run.Frames(6);
        var (place, alpha, _) = State(mover);
        Assert.Equal((-40, 0.5f), (place.X, alpha));
        Run.Frames(6);
        Assert.Equal((new Vector2(10, 20), 1, true), State(mover));
        // With a time of 0 the move and its callback are over before the call returns.
        mover.PlayOut(0, () => done++);
        Assert.Equal((new Vector2(10, 120), 0, false), State(mover));
        Assert.Equal(2, done);
    }

    [Fact]
    public void Nobody_waits_for_a_mover_that_is_hidden()
    {
        var mover = Open<Mover>("<object component='BRIO.Mover'/>");
        mover.Object.Active = false;
        mover.PlayOut(0.2f, () => done++);
        Run.Assets.Add("Moves", Markup.Read("<animation><state name='In' length='0.3'/><state name='Out' length='0.3'/></animation>", "Moves"));
        var animated = Open<AnimationMover>("""
            <object id="it" component="BRIO.AnimationMover" animator="#it"><with class="Animator" animation="Moves"/></object>
            """);
        animated.PlayIn(0, () => done++);
        Run.Frames(3);
        // The hidden mover still waits out its 0.2 seconds, and the animation takes its own 0.3
        // despite the 0 passed in. Nothing has called back after 3 frames, while 12 cover both.
        Assert.Equal(0, done);
        Run.Frames(9);
        Assert.Equal(2, done);
        animated.PlayOut(0, () => done++);
        animated.Object.Active = false;
        Run.Frames(2);
        // By now hiding the object has set off the callback of PlayOut, and PlayIn on a hidden
        // object calls back at once.
        animated.PlayIn(0, () => done++);
        Assert.Equal(4, done);
    }

    [Fact]
    public void Images_and_texts_share_one_opacity_and_one_hue()
    {
        Run.Assets.Add("Turned", Markup.Read("<material effect='hsv'/>", "Turned"));
        var scaler = Open<ColorScaler>("""
            <object component="BRIO.ColorScaler BRIO.UIHSV" material="Turned">
              <image name="BlockImage"/><image name="picture" field="images" color="#FF0000"/><object active="false"><label name="text"/></object>
            </object>
            """);
        scaler.Get<UIHSV>()!.SetHue(90);
        scaler.Scale = 0.3f;
        Run.Frames(2);
        var picture = Find("picture").Get<Image>()!;
        var words = Find("text").Get<Label>()!;
        // The text is reached although its parent is inactive, while BlockImage keeps its full
        // opacity.
        Assert.Equal((0.3f, 0.3f, 1, 90), (picture.Alpha, words.Alpha, Find("BlockImage").Get<Image>()!.Alpha, picture.Material!.GetNumber("hue")));
        // The hue belongs to the widget's own material; the asset must stay at 0, or others that
        // use it would turn too.
        Assert.Equal(0, Run.Assets.Find<Material>("Turned")!.GetNumber("hue"));
    }

    [Fact]
    public void Lists_of_colours_and_pictures_answer_for_what_they_do_not_have()
    {
        Run.Assets.Add("Colours", Markup.Read("""
            <asset class="BRIO.ColorPresetList"><list of="dataList">
              <item type="Main" asset="#010203 #040506"/><item type="Addition" asset="#FF0000 #00FF00"/><item type="Substract" asset="#0000FF #00FF00"/>
            </list></asset>
            """, "Colours"));
        var colors = Run.Assets.Find<ColorPresetList>("Colours")!;
        Assert.Equal("#FF0000", colors.GetHtmlRGBString(ColorPresetType.Addition));
        // The sign of the difference picks the preset: 0 gives Main, 3 gives Addition and -1 gives
        // Substract, each with the first of its two colours.
        Assert.Equal("#010203 #FF0000 #0000FF", string.Join(' ', new[] { 0, 3, -1 }.Select(diff => colors.GetDiffColor(diff, ColorPresetType.Main).ToHtml())));
        Assert.Equal(Color.White, colors.GetColor(ColorPresetType.Warning));

        const string Ranks = "<asset class='BRIO.SpriteList' defaultColor='#00FF00'><list of='dataList'><item id='3' color='#FF0000'/></list></asset>";
        Run.Assets.Add("Ranks", Markup.Read(Ranks, "Ranks"));
        var sprites = Run.Assets.Find<SpriteList>("Ranks")!;
        Assert.Equal((new Color(1, 0, 0), new Color(0, 1, 0)), (sprites.GetColor(ColorPresetType.Warning), sprites.GetColor(99)));
        Assert.Null(sprites.Get(99));
    }
}
