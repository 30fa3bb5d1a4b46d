/*
 * Builds a small character in memory, a head box and a lock box, and checks how it is stored,
 * drawn and moved. Some tests compare raw picture bytes from Draw, which poses a figure and paints
 * it into a bitmap of its own. Others step a player, the reflexes or a spring by a fixed frame
 * time and look at the numbers after each step. The last test puts the character on a canvas in a
 * Run and compares whole window pictures.
 */
using System.Buffers.Binary;
using SkiaSharp;
using Xunit;

namespace Engine.Tests.Characters;

public class CharacterTests
{
    private const float Frame = 1 / 30f;

    /// <summary>A blue head with a lock of hair that swings beside it, and two poses.</summary>
    private static CharacterModel Model()
    {
        // The mouth form moves the last two points by 8, and the same two points carry the sway.
        // The lock has a sway of 1 and names entry 0 of the spring list; the head has a sway of 0
        // and names -1, which is no entry.
        CharacterShape Box(string name, uint color, float x, float sway, int spring) => new()
        {
            Name = name, Part = name, Bone = CharacterBone.Head, Layer = CharacterLayer.Head, Paint = new CharacterPaint(color), Verbs = "MLLLZ",
            Points = [new(x, -50, 0), new(x + 60, -50, 0), new(x + 60, 90, 0, sway), new(x, 90, 0, sway)],
            Forms = [new(CharacterChannel.MouthOpen, [default, default, new(0, 8), new(0, 8)])], Spring = spring,
        };
        var motion = new CharacterMotion("lean", Clip("in", 0.5f, false, 40), Clip("loop", 2, true, 40), null, null, null, null);
        return new CharacterModel(
            [Box("head", 0xFF0000FF, -30, 0, -1), Box("lock", 0xFFFF0000, 100, 1, 0)], [new(CharacterBone.Head, 42, 6, 0.34f)], new SKSize(1, 1),
            [null, motion], [null, Clip("smile", 0.25f, false, 0)], [new CharacterMood("Happy", 1, 1)]);
    }

    /// <summary>
    /// BodyX has the same value at both keys, so a clip holds still and whatever movement a test
    /// sees comes from the player's blending. A positive lean also sets the left hand to 3, any
    /// other to 0.
    /// </summary>
    private static CharacterClip Clip(string name, float length, bool isLoop, float lean) => new(name, length, isLoop,
        [new(CharacterParameter.BodyX, [0, length], [lean, lean]), new(CharacterParameter.LeftHand, [0], [lean > 0 ? 3 : 0])]);

    private static byte[] Draw(CharacterModel model, Action<CharacterFigure>? set = null)
    {
        using var figure = new CharacterFigure(model);
        // The caller's changes come before Evaluate, so that they are part of the pose that is
        // drawn.
        set?.Invoke(figure);
        figure.Evaluate(0);
        using var bitmap = new SKBitmap(300, 300);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Translate(100, 600);
        figure.Draw(canvas);
        return bitmap.Bytes;
    }

    [Fact]
    public void A_model_comes_back_from_its_file_as_it_was()
    {
        var model = Model();
        var file = new MemoryStream();
        CharacterFile.Write(model, file);
        // The bytes go into a new stream because the written one stands at its end.
        var copy = CharacterFile.Read(new MemoryStream(file.ToArray()));

        void Open(CharacterFigure figure) => figure[CharacterParameter.MouthOpen] = 1;
        Assert.Equal(Draw(model, Open), Draw(copy, Open));
        // Shows that the open mouth changes the picture; without this the equality above would say
        // nothing about the forms.
        Assert.NotEqual(Draw(model), Draw(copy, Open));
        Assert.Null(copy.Motions[0]);
        Assert.Equal(model.Moods, copy.Moods);
        Assert.Equal((2, "smile"), (copy.Motions[1]!.CenterLoop!.Length, copy.Expressions[1]!.Name));
    }

    /// <summary>A count of two thousand million things, in place of any of its numbers, must not take the memory for them.</summary>
    [Fact]
    public void A_damaged_file_takes_no_more_memory_than_a_whole_one()
    {
        var file = new MemoryStream();
        CharacterFile.Write(Model(), file);
        var whole = file.ToArray();
        // The position moves on by one byte, not four, so a number is hit wherever it begins.
        for (var at = 4; at < whole.Length - 4; at++)
        {
            var damaged = whole.ToArray();
            BinaryPrimitives.WriteInt32LittleEndian(damaged.AsSpan(at), int.MaxValue);
            // This counter adds up what the thread has allocated and does not fall when memory is
            // collected, so a large array shows even if it was dropped at once. Record.Exception
            // lets the reader either throw or succeed.
            var before = GC.GetAllocatedBytesForCurrentThread();
            Record.Exception(() => CharacterFile.Read(new MemoryStream(damaged)));
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
        }
    }

    [Fact]
    public void A_part_can_be_switched_off_and_on()
    {
        var whole = Draw(Model());
        Assert.NotEqual(whole, Draw(Model(), figure => figure.Show("lock", false)));
        Assert.Equal(whole, Draw(Model(), figure => { figure.Show("lock", false); figure.Show("lock", true); }));
    }

    [Fact]
    public void A_motion_flows_from_where_she_stands_and_a_pose_does_not()
    {
        var (player, lean) = (new CharacterPlayer(), Model().Motions[1]!);
        var parameters = new float[Enum.GetValues<CharacterParameter>().Length];
        // A reference into the array, so x shows the new value after each Advance.
        ref var x = ref parameters[(int)CharacterParameter.BodyX];
        player.Pose(Clip("rest", 1, true, 0), null);
        player.Advance(Frame, parameters);

        player.Play(lean.Center, lean.CenterLoop, null);
        for (var i = 0; i < 30; i++)
        {
            var before = x;
            player.Advance(Frame, parameters);
            // From 0 to 40 without stepping back and by at most 8 a frame, so a jump straight to
            // the pose fails.
            Assert.InRange(x - before, 0, 8);
            Assert.True(parameters[(int)CharacterParameter.LeftHand] is 0 or 3, "a hand is one of several, never between two");
        }
        Assert.Equal(40, x);

        player.Pose(Clip("rest", 1, true, 0), null);
        player.Advance(Frame, parameters);
        Assert.Equal(0, x);
    }

    [Fact]
    public void A_motion_may_lead_through_another_clip()
    {
        var player = new CharacterPlayer();
        var parameters = new float[Enum.GetValues<CharacterParameter>().Length];
        player.Pose(Clip("rest", 1, true, 0), null);
        player.Play(Clip("to", 0.5f, false, 40), Clip("loop", 1, true, 40), null, via: Clip("via", 0.5f, false, -30));
        var way = new List<float>();
        for (var i = 0; i < 60; i++)
        {
            player.Advance(Frame, parameters);
            way.Add(parameters[(int)CharacterParameter.BodyX]);
        }
        // The lowest value is exactly -30, so the way reaches the clip between fully before it
        // ends at 40. Those 70 units need at least five frames at 14 each.
        Assert.Equal((-30, 40), (way.Min(), way[^1]));
        Assert.All(way.Zip(way.Skip(1)), static step => Assert.InRange(step.Second - step.First, -14, 14));
    }

    [Fact]
    public void She_blinks_the_same_way_for_the_same_seed()
    {
        float[] Eyes(int seed)
        {
            var reflexes = new CharacterReflexes(seed);
            using var figure = new CharacterFigure(Model());
            return [.. Enumerable.Range(0, 600).Select(_ =>
            {
                // Both eyes are opened again before each step, so a reading holds this frame's
                // blink and not what earlier frames left. The 600 frames make 20 seconds.
                figure[CharacterParameter.EyeOpenLeft] = figure[CharacterParameter.EyeOpenRight] = 1;
                reflexes.Apply(Frame, figure);
                return figure[CharacterParameter.EyeOpenLeft];
            })];
        }
        Assert.Equal(Eyes(5), Eyes(5));
        Assert.NotEqual(Eyes(5), Eyes(6));
        Assert.InRange(Eyes(5).Count(open => open < 0.3f), 6, 60);
    }

    /// <summary>A lesson runs at twenty times the speed, and a window that was dragged gives one very long frame.</summary>
    [Theory]
    [InlineData(1 / 60f)]
    [InlineData(1 / 30f)]
    [InlineData(20 / 30f)]
    [InlineData(5f)]
    public void Hair_swings_after_the_head_and_comes_to_rest(float frame)
    {
        var spring = new CharacterSpring(CharacterBone.Head, 42, 6, 0.34f);
        var swing = new CharacterSwing();
        // The first step sets the swing down at 0; the second moves the head to 60 at once, which
        // leaves the hair at a negative offset.
        swing.Step(spring, 0, 0, frame);
        swing.Step(spring, 60, 0, frame);
        Assert.True(swing.Offset < 0, "hair stays behind");
        for (var time = 0f; time < 60; time += frame)
        {
            swing.Step(spring, 60, 0, frame);
            Assert.InRange(swing.Offset, -150, 150);
        }
        Assert.InRange(swing.Offset, -0.5f, 0.5f);
    }

    [Fact]
    public void She_stands_on_a_canvas_and_moves_while_she_is_shown()
    {
        using var run = new Run();
        var empty = run.Picture();
        var character = new SceneObject { Parent = new SceneObject().Add<Canvas>().Object }.Add<Character>();
        character.Place.OffsetY = -297.5f;
        character.Model = Model();
        run.Frames(2);
        var shown = run.Picture();
        Assert.NotEqual(empty, shown);

        // A background's light colours her and nothing beside her.
        character.Material = new Material("monochrome");
        run.Frames(1);
        Assert.NotEqual(shown, run.Picture());
        // The material goes before the motion starts, so the next difference in the picture must
        // come from the motion.
        character.Material = null;

        character.Player.Play(character.Model.Motions[1]!.Center, null, null);
        run.Frames(5);
        Assert.NotEqual(shown, run.Picture());

        character.Object.Active = false;
        run.Frames(1);
        Assert.Equal(empty, run.Picture());
    }
}
