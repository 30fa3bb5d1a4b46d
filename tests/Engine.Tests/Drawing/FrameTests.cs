/*
 * Checks when a frame is drawn again, what render textures and blurring veils show, and that
 * drawing shared among workers gives the same result as drawing alone. Tests change a scene and
 * then either read colours through the studio, which runs a frame first, or run a frame themselves
 * and call Draw, whose answer tells whether anything was drawn.
 */
using System.Numerics;
using Xunit;
using static Engine.Tests.Drawing.Studio;

namespace Engine.Tests.Drawing;

public sealed class FrameTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so each gets a run of its own, which
    /// Dispose ends.
    /// </summary>
    private readonly Studio studio = new();

    public void Dispose() => studio.Dispose();

    [Fact]
    public void Only_a_change_is_drawn_and_a_quiet_frame_allocates_nothing()
    {
        var canvas = Canvas();
        var image = Add<Image>(canvas.Object, Vector2.Zero, new Vector2(20, 20));
        var piece = Piece(Green, 10);
        var texture = new RenderTexture(10, 10);
        Add<TextureImage>(canvas.Object, new Vector2(30, 0), new Vector2(10, 10)).Texture = texture;
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Target, camera.Sees) = (texture, LayerMask.Of("Local"));
        var inside = Piece(Red);
        inside.Object.SetLayer(Layers.Of("Local"));
        // The window's camera does not see the layer Local, so the red piece can reach the window
        // only by way of the texture.
        new SceneObject(Cameras.UI).Add<Camera>().Sees = LayerMask.Of("Default");

        using var frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(Width, Height));
        // Each change is made once, between a Draw that must find nothing to do and one that must
        // draw. The fifth colours something inside the texture, so a change there has to reach the
        // frame that shows it.
        Action[] changes =
        [
            () => image.Color = Blue, () => image.Place.OffsetX = 3, () => piece.Place.OffsetX = 3, () => image.Object.Active = false,
            () => inside.Object.Children[0].Get<Image>()!.Color = Blue, () => texture.Dispose(),
        ];
        Assert.True(frame.Draw(null));
        foreach (var change in changes)
        {
            Assert.False(frame.Draw(null));
            change();
            Assert.True(frame.Draw(null));
        }
        // A first round lets whatever is set up once allocate its memory before the counter is
        // read.
        Quiet();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Quiet();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Quiet()
        {
            for (var i = 0; i < 10; i++)
            {
                Run.Current.Frames(1);
                frame.Draw(null);
            }
        }
    }

    [Fact]
    public void A_texture_shows_what_its_cameras_see_on_all_images()
    {
        new SceneObject(Cameras.UI).Add<Camera>().Sees = LayerMask.Of("Default");
        var texture = new RenderTexture(20, 20);
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Target, camera.Sees) = (texture, LayerMask.Of("Local"));
        var figure = Piece(Red, 10);
        figure.Object.SetLayer(Layers.Of("Local"));
        var canvas = Canvas();
        Cover(canvas.Object, Blue);
        foreach (var x in new[] { -30, 30 })
            Add<TextureImage>(canvas.Object, new Vector2(x, 0), new Vector2(20, 20)).Texture = texture;
        // The texture is transparent around the figure.
        Assert.Equal("rrbb", studio.At((-30, 0), (30, 0), (-22, 0), (0, 0)));
        figure.Place.Offset = new Vector2(100, 0);
        Assert.Equal("bb", studio.At((-30, 0), (30, 0)));
        figure.Place.Offset = Vector2.Zero;
        Assert.Equal("rr", studio.At((-30, 0), (30, 0)));
        // The right half of it, twice as wide and recoloured: half of the figure on the left, nothing on the right.
        var half = Add<TextureImage>(canvas.Object, new Vector2(0, 25), new Vector2(20, 20));
        (half.Texture, half.Source, half.Material) = (texture, new Rectangle(0.5f, 0, 0.5f, 1), new Material("silhouette"));
        // The figure covers 5 to 15 of the texture's 20 units, so the right half holds 5 units of
        // it, drawn 10 wide from -10 to 0. That gives black at -8 and -2 and blue at 3 and 8; 33
        // lies above the figure.
        Assert.Equal("kkbbb", studio.At((-8, 25), (-2, 25), (3, 25), (8, 25), (-8, 33)));
        half.Object.Active = false;
        // Without its camera it keeps the last picture, until somebody asks for one more.
        camera.Object.Active = false;
        figure.Place.Offset = new Vector2(100, 0);
        Assert.Equal("rr", studio.At((-30, 0), (30, 0)));
        camera.Draw();
        Assert.Equal("bb", studio.At((-30, 0), (30, 0)));
    }

    [Fact]
    public void A_veil_blurs_what_was_drawn_before_it_and_follows_it()
    {
        var below = Canvas();
        Cover(below.Object, Red);
        var dot = Add<Image>(below.Object, new Vector2(-40, 0), new Vector2(2, 30));
        dot.Color = Green;
        var veil = Cover(Canvas(order: 1).Object, Color.White);
        veil.Material = new Material("blur");
        veil.Material.Set("blur", 40f);
        var above = Add<Image>(veil.Object, Vector2.Zero, new Vector2(2, 30));
        above.Color = Blue;
        // The question mark stands for a colour that is none of the plain ones, here the green dot
        // smeared into the red. The blue bar is a child of the veil and stays sharp.
        Assert.Equal("?br", studio.At((-40, 0), (0, 0), (50, 30)));
        dot.Place.OffsetX = 40;
        Assert.Equal("rb?", studio.At((-50, 0), (0, 0), (40, 0)));
        // A second veil crosses over the first.
        var second = Cover(Canvas(order: 2).Object, Color.White);
        (second.Material, second.Alpha, veil.Alpha) = (veil.Material, 0.5f, 0.5f);
        Assert.Equal("r?", studio.At((-50, 0), (40, 0)));
        (second.Material, second.Color) = (null, new Color(0, 0, 0, 1));
        // Black with an alpha of 1 covers everything, although the veil was half transparent a
        // moment before.
        Assert.Equal("k", studio.At((-50, 0)));
    }

    [Fact]
    public void Behind_a_full_blur_what_moves_without_end_rests_and_the_rest_is_followed()
    {
        Run.Assets.Add("Drift", Markup.Read("""
            <animation>
              <state name="Drift" loop="true" length="10"><animate move="0 0 0, 10 100 0 linear"/></state>
              <state name="Arrive" length="0.2"><animate move="0 0 0, 0.2 30 0 linear"/></state>
            </animation>
            """, "Drift.xml"));
        var below = Canvas();
        Cover(below.Object, Red);
        var cloud = Add<Image>(below.Object, Vector2.Zero, new Vector2(20, 20));
        var animator = cloud.Object.Add<Animator>();
        animator.Animation = Run.Assets.Find<Animation>("Drift");
        var dust = Add<Engine.Particles>(below.Object, Vector2.Zero, new Vector2(50, 50));
        (dust.Loop, dust.Rate, dust.Speed) = (true, 20, 10);
        var veil = Cover(Canvas(order: 1).Object, Color.White);
        veil.Material = new Material("blur");
        animator.Play("Drift");
        using var frame = Run.Drawing.NewFrame(Run.Drawing.NewSurface(Width, Height));

        veil.Alpha = 0.9f;
        Assert.Equal(10, Drawn(10));
        veil.Alpha = 1;
        // These two frames take up the change of alpha itself, so the count below starts from
        // rest.
        Drawn(2);
        var rested = cloud.Place.OffsetX;
        Assert.Equal(0, Drawn(100));
        // Something happens there, and somebody waits for it.
        cloud.Color = Blue;
        Assert.Equal(1, Drawn(10));
        animator.Play("Arrive");
        // Unlike the drift this clip ends, after 0.2 seconds, so it is drawn to its end even
        // behind the full blur and then no more.
        Assert.InRange(Drawn(10), 5, 7);
        Assert.Equal(30, cloud.Place.OffsetX);

        // The drift covers 100 units, so the position divided by 100 is the part of the clip
        // already played; 12 units would be 0.12.
        animator.Play("Drift", at: rested / 100);
        Drawn(20);
        veil.Alpha = 0.9f;
        Assert.Equal(10, Drawn(10));
        // The drift makes 10 units a second. Only the ten visible frames count towards these 2 to
        // 5 units; the twenty hidden ones are not caught up with.
        Assert.InRange(cloud.Place.OffsetX, rested + 2, rested + 5);

        // Gives the number of frames that were drawn, not of those that were run.
        int Drawn(int frames)
        {
            var count = 0;
            for (var i = 0; i < frames; i++)
            {
                Run.Current.Frames(1);
                count += frame.Draw(null) ? 1 : 0;
            }
            return count;
        }
    }

    [Fact]
    public void The_same_script_gives_the_same_bytes_in_bands_and_in_one_piece()
    {
        static byte[] Play()
        {
            using var run = new Run(new RunOptions { Width = 400, Height = 300 });
            var canvas = new SceneObject("Canvas").Add<Canvas>();
            var dots = new Sprite(Texture("rg", "bw"));
            for (var i = 0; i < 40; i++)
            {
                // Spreads large, turned, half transparent pictures so that they overlap and their
                // edges cross any seam between bands. For i = 25 the x is 725 % 700 - 350 = -325.
                var image = Add<Image>(canvas.Object, new Vector2(i * 29 % 700 - 350, i * 17 % 600 - 300), new Vector2(170.3f, 120.7f));
                (image.Sprite, image.Place.Angle, image.Alpha) = (dots, i * 7, 0.7f);
            }
            run.Frames(3);
            return run.Picture();
        }
        var first = Play();
        byte[]? alone = null;
        // Whoever finds the workers busy draws alone.
        Workers.Share(2, i =>
        {
            if (i == 1)
                alone = Play();
        });
        Assert.Equal(first, alone);
    }

    [Fact]
    public void A_band_that_fails_fails_for_whoever_draws_and_not_for_the_program()
    {
        // Each of the eight shares fails once, so it does not matter which thread takes it.
        // Assert.Throws wants exactly this type; an exception wrapped in another would not pass.
        for (var bad = 0; bad < 8; bad++)
            Assert.Throws<InvalidDataException>(() => Workers.Share(8, i =>
            {
                Thread.Sleep(1);
                if (i == bad)
                    throw new InvalidDataException();
            }));
        // After eight failures a new round must still run every share. The count is interlocked
        // because shares may run at the same time.
        var done = 0;
        Workers.Share(8, _ => Interlocked.Increment(ref done));
        Assert.Equal(8, done);
    }
}
