/*
 * Checks the timing, randomness and placing of particle effects built from markup. Make registers
 * the markup as a template and builds the effect under a shared canvas; time then passes either
 * through the frames of the run, 30 to the second, or by hand through Advance. Pictures are
 * compared byte by byte where the look matters, and IsPlaying, Length and Exists where the course
 * of the effect does.
 */
using System.Numerics;
using Xunit;

namespace Engine.Tests.Particles;

public sealed class ParticlesTests : IDisposable
{
    private readonly Run run = new(new RunOptions { Width = 200, Height = 200 });
    private readonly Canvas canvas = new SceneObject().Add<Canvas>();

    public void Dispose() => run.Dispose();

    /// <summary>
    /// The hash gives each markup its own asset name within the run.
    /// </summary>
    private Engine.Particles Make(string markup)
    {
        var path = $"Effect {markup.GetHashCode()}";
        Run.Assets.Add(path, Markup.Read(markup, path));
        return Run.Assets.Find<Template>(path)!.Make<Engine.Particles>(canvas.Object);
    }

    private const string Fountain = """
        <particles rate="32" lifetime="0.5 1.5" speed="100 400" spread="90" gravity="0 -500" drag="1" diameter="20 40" colors="#FF0000 #0000FF" sway="5 0.5">
          <particles burst="8" delay="0.25" lifetime="1" shape="Ring" size="40 40" outwards="true" speed="50"/>
        </particles>
        """;

    [Fact]
    public void An_effect_looks_the_same_however_long_the_frames_are()
    {
        // Draws the effect in a fresh Run after the given steps, so the pictures differ by nothing
        // but how the time was cut.
        byte[] Picture(params float[] steps)
        {
            using var own = new Run(new RunOptions { Width = 200, Height = 200 });
            var shared = Run.Random.State;
            Run.Assets.Add("Fountain", Markup.Read(Fountain, "Fountain"));
            var effect = Run.Assets.Find<Template>("Fountain")!.Make<Engine.Particles>(new SceneObject().Add<Canvas>().Object);
            foreach (var seconds in steps)
                effect.Advance(seconds);
            // The effect must leave the shared random numbers untouched, or showing one would
            // change the course of a game.
            Assert.Equal(shared, Run.Random.State);
            return own.Picture();
        }
        // 24 steps of 1/32 make 0.75 seconds. These fractions are exact in binary, so the three
        // sums agree without rounding.
        var smooth = Picture([.. Enumerable.Repeat(1 / 32f, 24)]);
        Assert.Equal(smooth, Picture(0.75f));
        Assert.Equal(smooth, Picture(0.5f, 0.25f));
        // Guards against pictures that are equal merely because they are empty.
        Assert.NotEqual(smooth, Picture(0.5f));
    }

    [Fact]
    public void It_ends_when_the_last_particle_is_gone()
    {
        var effect = Make("""
            <particles loop='true' rate='30' lifetime='0.5' DestroysWhenDone='true'>
              <particles loop='true' rate='30' lifetime='1'/>
            </particles>
            """);
        Assert.Equal(float.PositiveInfinity, effect.Length);
        run.Frames(60);
        // Stopping ends the supply, but particles live on. The inner ones last one second, or 30
        // frames: after 25 the effect still plays, after 35 it is gone and has destroyed itself.
        effect.Stop();
        run.Frames(25);
        Assert.True(effect.IsPlaying);
        run.Frames(10);
        Assert.False(effect.Exists());
    }

    [Fact]
    public void Only_who_advances_it_by_hand_moves_it()
    {
        var effect = Make("<particles burst='5' duration='0.25' lifetime='0.5'><particles burst='5' duration='0.5' lifetime='0.25 1'/></particles>");
        // The longest part decides: the inner one lasts 0.5 and its last particle up to 1 more,
        // against 0.25 + 0.5 for the outer.
        Assert.Equal(1.5f, effect.Length);
        effect.Advance(0.25f);
        // Three seconds of frames would outlast the effect, but after Advance the clock no longer
        // moves it. Play hands it back, and the remaining 1.25 seconds fit into 45 frames.
        run.Frames(90);
        Assert.True(effect.IsPlaying && effect.IsPaused);
        effect.Play();
        run.Frames(45);
        Assert.False(effect.IsPlaying);

        // Switched on again it begins anew.
        effect.Object.Active = false;
        effect.Object.Active = true;
        Assert.True(effect.IsPlaying);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Particles_in_the_world_stay_where_they_were_thrown(bool inWorld)
    {
        var leader = new SceneObject();
        var effect = Make("<particles burst='1' lifetime='9' diameter='200' colors='#FF0000' fade='0 1'/>");
        (effect.Follows, effect.InWorld) = (leader, inWorld);
        leader.Place.Offset = new Vector2(30, 0);
        run.Frames(1);
        var before = run.Picture();
        leader.Place.Offset = new Vector2(-250, 100);
        run.Frames(1);
        // The effect itself follows its leader in both cases; InWorld decides only about particles
        // already thrown.
        Assert.Equal(leader.Place.WorldPosition, effect.Place.WorldPosition);
        Assert.Equal(inWorld, before.AsSpan().SequenceEqual(run.Picture()));
    }
}
