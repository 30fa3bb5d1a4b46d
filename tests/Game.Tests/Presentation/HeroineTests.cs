/*
 * Puts heroines on the stage of Live2DManager and checks how they move, look, blink and speak, and
 * what the table of situations holds for them. Call loads one and runs frames until her controller
 * is there; the tests then give orders to the controller and read the outcome from her picture,
 * her LookTarget or the Reflexes of the drawn character. Run.Frames moves the time on, so the
 * number of frames between an order and a check decides whether a movement is seen halfway or
 * finished.
 */
using System.Numerics;
using BRIO;
using BRIO.Menu;
using BRIO.Sound;
using Engine;
using Game.Tests.Framework;
using Looks;
using Xunit;
using MotionSet = BRIO.Live2DCharaAsset.MotionSet;

namespace Game.Tests.Presentation;

public sealed class HeroineTests : ScreenTest
{
    /// <summary>
    /// Has no content of its own. The type is the key under which the sounds are created and their
    /// loudness is asked for, so both places must name the same one.
    /// </summary>
    private sealed class StageSounds : SceneSoundManagerBase;

    private static readonly Vector2 Size = new(1000, 750);

    private static Live2DManager Stage => Live2DManager.Instance;

    private Live2DCharaController Call(int heroine, int costume = 1)
    {
        Live2DCharaController? here = null;
        Stage.LoadTexture(heroine, costume, Size, chara => here = chara);
        // The controller arrives through the callback, perhaps frames later; until then the
        // variable is null, which Exists must accept.
        Run.Until(() => here.Exists());
        return here!;
    }

    private static CharacterReflexes ReflexesOf(Live2DCharaController chara) => chara.Chara.Drawables.Get<Character>()!.Reflexes;

    [Fact]
    public void Nobody_waits_for_what_is_missing()
    {
        var undressed = Call(4, 99);
        // Costume 99 does not exist, so she comes in her first one.
        Assert.Equal("004_001", undressed.Chara.Drawables.Get<Character>()!.Model!.Name);
        undressed.PlayMotion(DirectionType.Left, 77, 1);
        // Even an unknown heroine yields a controller that takes orders. The failure goes to the
        // log, without a popup for the player.
        var nobody = Call(98);
        nobody.PlayMotion(DirectionType.Center, MotionSetType.Happy1, 0);
        nobody.Pose(DirectionType.Left, 1, 1);
        Run.Frames(3);
        Assert.Contains(Complaints, static line => line.Contains("motion 77"));
        Assert.Contains(Complaints, static line => line.Contains("Heroine 98"));
        Assert.False(Popups.IsOpenPopup);
    }

    [Fact]
    public void She_appears_a_frame_after_the_call_unless_she_is_hidden_again()
    {
        var chara = Call(1);
        Run.Frames(1);
        Assert.True(chara.IsShow());
        chara.Hide();
        var isDone = false;
        chara.Show(() => isDone = true);
        chara.Hide();
        Run.Frames(2);
        // Show reports back although Hide has overtaken it, so nobody waits in vain, but she stays
        // hidden.
        Assert.Equal((true, false), (isDone, chara.IsShow()));
    }

    [Fact]
    public void However_near_she_comes_her_hat_stays_in_the_picture()
    {
        for (var heroine = 1; heroine <= 16; heroine++)
        {
            var chara = Call(heroine);
            chara.SetScale(1.5f, isRevisionHeight: true, isResetPosition: false);
            Run.Frames(2);
            chara.Texture!.Draw(null);
            var pixels = chara.Texture.ReadPixels();
            // An empty picture would pass the check of the upper edge below, so something must
            // have been drawn.
            Assert.Contains(pixels, static pixel => pixel.A > 0);
            // The last 1000 pixels are one row of the picture, its upper edge. A single visible
            // pixel there means that the hat is cut off.
            Assert.True(pixels.TakeLast((int)Size.X).All(static pixel => pixel.A == 0), $"heroine {heroine} is cut above");
            chara.Release();
        }
    }

    [Fact]
    public void Motions_of_a_list_come_in_their_own_time_until_it_is_dropped()
    {
        var chara = Call(1);
        // Where she looks tells which one plays.
        var list = chara.PlayMotionList(DirectionType.Center, [Look(90, 0), new MotionSet(0, 0, 0, false, 0.5f), Look(180, 1), Look(270, 2)]);
        Run.Frames(15);
        Assert.Equal(new Vector2(0.7f, 0), Gaze(), Near);
        Run.Frames(20);
        Assert.Equal(new Vector2(0, -0.7f), Gaze(), Near);
        // The third look was due at two seconds. The frames below run past that, and the gaze must
        // stay where the second one left it.
        list.Dispose();
        Run.Frames(45);
        Assert.Equal(new Vector2(0, -0.7f), Gaze(), Near);
        chara.PlayMotion(DirectionType.None, MotionSetType.Smile1, 0);
        // A motion with the direction None takes the target of her gaze away.
        Assert.Null(chara.LookTarget);

        // Angles go clockwise from above, at a distance of 0.7: 90 gives (0.7, 0) and 180 gives
        // (0, -0.7). The last value is the second at which the motion starts.
        static MotionSet Look(int angle, float at) => new(0, 0, angle, false, at);
        static bool Near(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < 1e-4f;
        Vector2 Gaze() => new(chara.LookTarget!.Place.Position.X, chara.LookTarget.Place.Position.Y);
    }

    [Fact]
    public void Eyes_close_and_open_without_a_jump()
    {
        var chara = Call(1);
        var reflexes = ReflexesOf(chara);
        chara.IsEyeClose = true;
        Run.Frames(2);
        // After two frames the lids must be on their way; 0 or 1 here would be a jump.
        Assert.InRange(reflexes.Eyes, 0.2f, 0.8f);
        Run.Frames(10);
        Assert.Equal((0, false), (reflexes.Eyes, reflexes.Blinks));
        // Three switches within one frame: the last one counts, and blinking has to come back with
        // it.
        chara.IsEyeClose = false;
        chara.IsEyeClose = true;
        chara.IsEyeClose = false;
        Run.Frames(10);
        Assert.Equal((1, true), (reflexes.Eyes, reflexes.Blinks));
    }

    [Theory]
    [InlineData(70)]
    [InlineData(0)]
    public void Her_lips_move_with_her_voice_also_when_it_is_turned_down(int volume)
    {
        GameManager.Instance.SaveData.SetSoundVolume(SoundVolumeType.Voice, volume);
        var chara = Call(5);
        var reflexes = ReflexesOf(chara);
        var sounds = CriSoundManager.Instance.CreateSceneSoundManager<StageSounds>(GameManager.Instance);
        var line = new VoiceModel(5, new SituationAsset.SituationSet(SituationType.Home, 1));
        // Played from the callback, because the line has to be loaded first.
        sounds.LoadSituationVoice(line, () => sounds.PlaySituationVoice(line));
        chara.SetLipSync(true, 1, 1);
        float widest = 0, fastest = 0;
        Run.Until(() =>
        {
            // The controller is handed the loudness anew in each frame. The highest values are
            // kept, since mouth and speed change all the time and would show little at the end.
            chara.LipSyncRate = CriSoundManager.Instance.GetRms<StageSounds>();
            (widest, fastest) = (Math.Max(widest, reflexes.Mouth), Math.Max(fastest, reflexes.TalkSpeed));
            return sounds.IsVoicePlayEnd;
        }, seconds: 20);
        // With sound, the mouth follows the loudness and TalkSpeed stays 0. At volume 0 there is
        // no loudness to follow, and a TalkSpeed above 0 takes its place.
        Assert.Equal(volume > 0, widest > 0.4f);
        Assert.Equal(volume == 0, fastest > 0);
        chara.SetLipSync(false, 0, 0);
        Run.Frames(10);
        Assert.Equal((0, 0), (reflexes.Mouth, reflexes.TalkSpeed));
    }

    [Fact]
    public void She_looks_to_a_finger_that_is_dragged_and_goes_on_looking_there()
    {
        var view = new SceneObject("View") { Parent = new SceneObject("Screen").Add<Canvas>().Object };
        var chara = Call(1);
        var gaze = view.Add<HeroineLookTargetController>();
        gaze.SetLive2d(chara, view);
        Drag(25);
        // A way of 25 is too short to count as a drag, so there is no target yet.
        Assert.Null(chara.LookTarget);
        Drag(200);
        var place = chara.LookTarget!.Place.Position;
        // The way is measured in thirds of the screen's width: 200 on a screen 1200 wide would
        // give 0.5.
        Assert.Equal((200f / (Run.Screen.Width / 3), 0), (place.X, place.Y));
        gaze.SetEnabled(false);
        Drag(-200);
        Popups.OpenOK("", "", null);
        gaze.SetEnabled(true);
        Drag(-200);
        // Neither drag may have moved the target: the first came while the gaze was switched off,
        // the second under an open popup.
        Assert.Equal(place, chara.LookTarget.Place.Position);

        // Frames run after each step, so that pressing, moving and letting go are seen one after
        // the other.
        void Drag(int way)
        {
            var middle = new Vector2(Run.Screen.Width / 2, Run.Screen.Height / 2);
            Run.Input.Down(middle);
            Run.Frames(2);
            Run.Input.Move(middle + new Vector2(way, 0));
            Run.Frames(2);
            Run.Input.Up(middle + new Vector2(way, 0));
            Run.Frames(2);
        }
    }

    [Fact]
    public void Every_line_has_words_and_motions_and_each_heroine_greets_at_any_hour()
    {
        Stage.LoadSituationAsset(null);
        Run.Until(static () => Stage.SituationAsset.Exists());
        var table = Stage.SituationAsset;
        for (var heroine = 1; heroine <= 16; heroine++)
        {
            // The table alone has the words, but whether a motion or a face has a clip can only be
            // asked of her own model.
            var model = Call(heroine);
            // In the pattern "and" binds before "or": the range from LoginBonus to HomeNotice, and
            // two single types besides.
            foreach (var type in Enum.GetValues<SituationType>().Where(static type =>
                type is >= SituationType.LoginBonus and <= SituationType.HomeNotice or SituationType.HomeEvent or SituationType.CardTop))
            {
                var set = table.Get(heroine, type);
                Assert.False(set.IsInvalid, $"{heroine} has nothing for {type}");
                Assert.Equal(set, table.Get(new VoiceModel(heroine, set)));
            }
            foreach (var set in Array.Find(table.HeroineDataList, data => data.id == heroine).situationSets)
            {
                Assert.NotEmpty(set.message);
                // When she is scouted, her card is shown.
                Assert.True(set.motionSetList.Length > 0 || set.type == SituationType.Gacha, $"{heroine} does nothing while she says {set.message}");
                Assert.All(set.motionSetList, motion => Assert.NotNull(model.Chara.GetBodyClip(DirectionType.Center, motion.motionId, true)));
                Assert.All(set.motionSetList, motion => Assert.NotNull(model.Chara.GetFacialClip(motion.facialId)));
            }
            model.Release();
        }
        // An unknown heroine or an empty choice of types gives an invalid set, not an exception.
        Assert.True(table.Get(99, SituationType.Home).IsInvalid);
        Assert.True(table.Get(1, Enumerable.Empty<SituationType>()).IsInvalid);
        Assert.False(table.HasPortalSpecialGiftSituation(1, 1));
    }

    [Fact]
    public void After_a_restart_heroines_come_again()
    {
        var before = Stage;
        Call(1);
        GameManager.Instance.Restart();
        // Gives the restart time to begin; otherwise the title from before could be taken for the
        // new one.
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
        Assert.NotSame(before, Stage);
        Assert.True(Call(1).Exists());
    }
}
