/*
 * Puts one to four heroines on a stage and lets buttons, or the list of wishes in a look, change
 * them. Both ways lead to Do, which either acts on the heroines who are there or has Call replace
 * them all. Heroines arrive through callbacks: Call empties the list and each one is added once
 * her texture is loaded, so players.Count == count marks a full stage, and Open and Play wait for
 * that. Open also loads the situation asset first, because Speak takes its lines from there.
 */
using System.Numerics;
using BRIO;
using BRIO.Menu;
using BRIO.Sound;
using Engine;
using R3;

namespace Looks;

/// <summary>Heroines as the home screen shows them, with buttons to try out what they can do.</summary>
public sealed class Stage
{
    /// <summary>
    /// The row at count - 1 holds the offsets from left to right, so a fifth heroine would need a
    /// row of her own.
    /// </summary>
    private static readonly float[][] Places = [[0], [-230, 230], [-340, 0, 340], [-450, -150, 150, 450]];
    private static readonly float[] Scales = [1, 1.3f, 1.6f];

    private sealed class StageSoundManager : SceneSoundManagerBase;

    private sealed record Player(int Heroine, SceneObject View, Live2DCharaController Chara);

    /// <summary>
    /// Read when a Stage is made, so its scene has to be open before that.
    /// </summary>
    private readonly SceneObject room = Run.Scenes.Active.Roots[0];
    private readonly StageSoundManager voices = CriSoundManager.Instance.CreateSceneSoundManager<StageSoundManager>(GameManager.Instance);
    private readonly HeroineSerifController bubble;
    private readonly HeroineLookTargetController gaze;
    private readonly List<Player> players = [];
    /// <summary>
    /// The one whose lips follow the voice; null from each Call until somebody speaks.
    /// </summary>
    private Player? speaker;
    private IDisposable? acting;
    private VoiceModel? last;
    /// <summary>
    /// Heroines first to first + count - 1 are on stage. The costume is 1 or 2, the distance an
    /// index into Scales, and the mood is 0 until it is first changed.
    /// </summary>
    private int first = 1, count = 3, costume = 1, distance = 1, mood;

    [Look("Stage/Heroines")] public static void Heroines(Run run) => Open(run).Play("Speak");
    [Look("Stage/One")] public static void One(Run run) => Open(run).Play("Count 1", "Distance 2", "Costume");
    [Look("Stage/Four")] public static void Four(Run run) => Open(run).Play("Count 4", "Distance 0", "Next", "Speak");

    private static Stage Open(Run run)
    {
        Playing.Start(run, SceneType.Title);
        Look.OpenScene(run, "HeroineStage");
        var isKnown = false;
        Live2DManager.Instance.LoadSituationAsset(() => isKnown = true);
        run.Until(() => isKnown);
        var stage = new Stage();
        stage.Call();
        run.Until(() => stage.players.Count == stage.count);
        return stage;
    }

    private Stage()
    {
        bubble = room.GetBelow<HeroineSerifController>(inactiveToo: true)!;
        bubble.Object.Active = true;
        gaze = room.GetBelow<HeroineLookTargetController>()!;
        foreach (var button in room.GetAllBelow<Button>())
            button.Clicks.Subscribe(_ => Do(button.Object.Name));
        voices.EachUpdate().Subscribe(_ =>
        {
            if (speaker is { } one && one.Chara.Exists())
                one.Chara.LipSyncRate = CriSoundManager.Instance.GetRms<StageSoundManager>();
        });
    }

    /// <summary>Does one after another, each when all heroines are there.</summary>
    private void Play(params string[] wishes)
    {
        foreach (var wish in wishes)
        {
            Do(wish);
            Run.Current.Until(() => players.Count == count);
        }
    }

    private void Do(string wish)
    {
        // Only the last character is read, so "Count 4" gives 4. Wishes without a digit leave the
        // number unused.
        var number = wish[^1] - '0';
        switch (wish.Split(' ')[0])
        {
            case "Count": (count, first) = (number, 1); break;
            // With three heroines, first goes 1, 4, 7, 10, 13 and then back to 1, because 13 + 3
            // is more than 16 - 3. So no number above 15 comes up.
            case "Next": first = first + count > 16 - count ? 1 : first + count; break;
            case "Costume": costume = 3 - costume; break;
            case "Distance":
                // Returns, as the next two wishes do, so that the heroines stay and are not loaded
                // again by the Call below.
                distance = number;
                players.ForEach(one => one.Chara.SetScale(Scales[distance], true, false));
                return;
            case "Mood":
                // Runs from 1 up to UniqueE and then starts again at 1, never at 0.
                mood = mood % (int)MotionSetType.UniqueE + 1;
                players.ForEach(one => one.Chara.PlayMotion(DirectionType.Center, (MotionSetType)mood, 0));
                return;
            case "Speak":
                Speak(players[Run.Random.Range(0, players.Count)]);
                return;
        }
        Call();
    }

    private void Call()
    {
        // The voice stops and the speaker is forgotten before the characters are released, so that
        // the lip sync in the constructor has nobody left to move.
        voices.Stop(false);
        speaker = null;
        players.ForEach(static one => one.Chara.Release());
        players.ForEach(static one => one.View.Destroy());
        players.Clear();
        bubble.Show(false, animation: false);
        for (var i = 0; i < count; i++)
        {
            var (heroine, x) = (first + i, Places[count - 1][i]);
            var view = new SceneObject($"Heroine {heroine}") { Parent = gaze.Object };
            (view.Place.Size, view.Place.Offset) = (new Vector2(1000, 930), new Vector2(x, -90));
            Live2DManager.Instance.LoadTexture(heroine, costume, view.Place.Size, chara =>
            {
                view.Add<TextureImage>().Texture = chara.Texture;
                chara.SetScale(Scales[distance], true, false);
                chara.SetLipSync(true, 1, 1);
                players.Add(new Player(heroine, view, chara));
                // The last to arrive hands over everybody. Both lists come from players, so a
                // character and her view share the same index.
                if (players.Count == count)
                    gaze.SetLive2d([.. players.Select(static one => one.Chara)], [.. players.Select(static one => one.View)]);
            });
        }
    }

    /// <summary>A heroine says something that she has not just said, and the others turn to her.</summary>
    private void Speak(Player one)
    {
        var sets = Array.Find(Live2DManager.Instance.SituationAsset.HeroineDataList, data => data.id == one.Heroine).situationSets;
        // Sets that yield no cue sheet command are left out, since their voice could not be
        // loaded.
        var lines = sets.Select(set => new VoiceModel(one.Heroine, set)).Where(static line => line.CreateCueSheetCommand() is not null);
        var line = VoiceModel.Lot([.. lines], ref last)!;
        // Bubble, gestures and voice wait for the loaded voice, so that they start together.
        voices.LoadSituationVoice(line, () =>
        {
            acting?.Dispose();
            speaker = one;
            var set = Live2DManager.Instance.SituationAsset.Get(line);
            bubble.Init(one.Heroine);
            // The bubble sits 210 to the right of her, within 500 of the middle: from -340 it goes
            // to -130, from 340 to 500 and not 550.
            bubble.Place.OffsetX = Math.Clamp(one.View.Place.OffsetX + 210, -500, 500);
            bubble.SetText(set.message);
            bubble.Show(true, animation: true);
            foreach (var other in players)
                if (other != one)
                    other.Chara.PlayMotion(other.View.Place.OffsetX < one.View.Place.OffsetX ? DirectionType.Right : DirectionType.Left, 1, 1);
            acting = one.Chara.PlayMotionList(DirectionType.Center, set.motionSetList);
            voices.PlaySituationVoice(line);
        });
    }
}
