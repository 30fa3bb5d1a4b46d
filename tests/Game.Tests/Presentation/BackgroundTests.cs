/*
 * Checks how BackgroundManager loads, exchanges, fades, blurs and deletes backgrounds, and that it
 * gives back what it held. Changes are started through Show or the manager itself, and their
 * callbacks write into told; Await runs frames until told has the wanted number of entries. Then
 * Standing, the backgrounds in the scene, and Held, the cached ones with their reference counts,
 * are compared with what should be left. Entries in told add up during a test unless it clears the
 * list, so the numbers given to Await go on from step to step.
 */
using BRIO;
using BRIO.BG;
using Engine;
using Game.Tests.Framework;
using Xunit;

namespace Game.Tests.Presentation;

public sealed class BackgroundTests : ScreenTest
{
    private readonly List<string> told = [];

    private static BackgroundManager Manager => BackgroundManager.Instance;

    /// <summary>All backgrounds that exist, whether they show or not.</summary>
    private static IEnumerable<string> Standing => Manager.Object.GetAllBelow<Background>(inactiveToo: true).Select(static item => item.BackgroundName);

    /// <summary>
    /// The prefix "Backgrounds/" has twelve characters, so the cut leaves the bare name; one
    /// background in use gives "Background003_1 1".
    /// </summary>
    private static IEnumerable<string> Held =>
        ResourceManager.Instance.CachedResourceList.Where(static item => item.ResourceName.StartsWith("Backgrounds/"))
            .Select(static item => $"{item.ResourceName[12..]} {item.ReferenceCount}");

    /// <summary>
    /// Success and failure both add one entry, so a change counts as answered either way: "1_1" or
    /// "999_1 failed".
    /// </summary>
    private void Show(int id, int subId = 1, float fade = 0.25f) =>
        Manager.Change(id, subId, false, false, fade, () => told.Add($"{id}_{subId}"), error => told.Add($"{id}_{subId} failed"));

    /// <summary>
    /// Asks for the exact number. Once told has grown past it, the condition can't come true until
    /// the list is cleared.
    /// </summary>
    private void Await(int count) => Run.Until(() => told.Count == count);

    [Fact]
    public void Of_quick_changes_the_last_one_stays_and_nothing_is_left_behind()
    {
        // No frame runs between these eight. Those that are overtaken must still answer, or
        // Await(8) would not end.
        foreach (var id in new[] { 1, 2, 3, 5, 2, 5, 1, 3 })
            Show(id);
        Await(8);
        Assert.Equal(["Background003_1"], Standing);
        // Again in the middle of fades, with all of them in the cache.
        for (var i = 0; i < 12; i++)
        {
            Show(i % 3 + 1);
            Run.Frames(2);
        }
        Show(5, 3);
        Run.Frames(30);
        // Eight changes, twelve in the loop and the last one make 21 answers.
        Assert.Equal(21, told.Count);
        Assert.Equal(["Background005_3"], Standing);
        Assert.Equal(["Background005_3 1"], Held);
        Assert.Null(Manager.CurrentBackground!.GetCanvas(Background.CanvasId.Canvas)!.Object.Child("CrossFadeOverlayImage"));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void One_that_is_on_screen_or_missing_keeps_nobody_waiting()
    {
        Show(1);
        Await(1);
        var shown = Manager.CurrentBackground;
        // The last image below the background stands for what is on display; it must stay active
        // when the same background is set again.
        var display = shown!.Object.GetAllBelow<Image>(inactiveToo: true)[^1].Object;
        Manager.Load(1, background =>
        {
            Manager.Change(background, 1, false, false, 0.25f, () => told.Add("same"), null);
            // Gives back what Load handed out. A forgotten release would show as a higher count in
            // Held at the end.
            background.Release();
        }, null);
        // No frame has run since Load was called, so loading from the cache and answering must
        // both happen within the call.
        Assert.Equal(("same", true), (told[^1], display.Active));
        Show(999);
        Await(3);
        Assert.Equal("999_1 failed", told[^1]);
        // Back to the one on screen while another is on its way.
        Show(2);
        Show(1);
        Run.Frames(30);
        // Three answers so far and one for each of the last two changes. The object on screen is
        // kept, not built anew, and nothing of background 2 stays in the cache.
        Assert.Equal(5, told.Count);
        Assert.Same(shown, Manager.CurrentBackground);
        Assert.Equal(["Background001_1 1"], Held);
    }

    [Fact]
    public void A_deleted_one_stays_for_its_time_unless_another_comes()
    {
        Show(1);
        Await(1);
        Manager.Delete(0.3f, false, false, () => told.Add("deleted"));
        // The answer comes at once, while the background itself stays for 0.3 seconds: it is still
        // there after six frames and gone after twelve.
        Assert.Equal("deleted", told[^1]);
        Run.Frames(6);
        Assert.Equal("Background001_1", Manager.CurrentBackgroundName);
        Run.Frames(6);
        Assert.Null(Manager.CurrentBackgroundName);
        Assert.Empty(Held);

        Show(2);
        // Comes while background 2 is still on its way, and must win over it.
        Manager.Delete(0.3f, false, false, null);
        Run.Frames(30);
        Assert.Null(Manager.CurrentBackgroundName);
        Show(2);
        // The four are 1_1, deleted, and 2_1 twice, since the change that was deleted on its way
        // answers too.
        Await(4);
        Manager.Delete(0.3f, false, false, null);
        // Asking for the same background within its last 0.3 seconds calls the deletion off.
        Show(2);
        Run.Frames(30);
        Assert.Equal(["Background002_1"], Standing);
    }

    [Fact]
    public void What_heroines_stand_behind_fades_with_its_place()
    {
        Manager.Load(8, 2, park =>
        {
            Manager.Change(park, 3, false, false, 0, () => told.Add(""), null);
            park.Release();
        }, null);
        Await(1);
        var front = Manager.CurrentBackground!.Object.GetAllBelow<Group>().Single();
        // What stands in front of the heroines is drawn by another camera than the place behind
        // them, so its own group has to fade along.
        Assert.Equal("UI", front.Get<Canvas>()!.CameraName);
        Show(1);
        Await(2);
        Run.Frames(4);
        Assert.Equal(["Background008_2", "Background001_1"], Standing);
        // Four frames end within the fade of 0.25 seconds. The wide range asks for a value on the
        // way, not for an exact step.
        Assert.InRange(front.Alpha, 0.2f, 0.9f);
        Run.Frames(20);
        Assert.Equal(["Background001_1"], Standing);
        Assert.Equal(["Background001_1 1"], Held);
    }

    [Fact]
    public void A_blur_of_the_background_lies_below_those_of_popups()
    {
        float Depth() => CameraManager.Instance.BlurCamera.Depth;

        // Switching on is not counted: five calls here and one below are ended by a single call at
        // the end.
        for (var i = 0; i < 5; i++)
            Manager.ChangeBackgroundBlur(true, true);
        Run.Frames(15);
        Assert.Equal(BlurParam.DefaultBlurCameraDepth, Depth());
        Popups.OpenOK("", "", null);
        Run.Frames(15);
        Manager.ChangeBackgroundBlur(false, true);
        Manager.ChangeBackgroundBlur(true, true);
        Run.Frames(15);
        // While the popup is open its blur decides the depth, one above the UI camera, even when
        // the background's blur goes off and on. Closing the popup brings the background's depth
        // back.
        Assert.Equal(CameraManager.Instance.UICamera.Depth + 1, Depth());
        Popups.CloseTop(null, fromBackButton: false);
        Run.Frames(30);
        Assert.Equal(BlurParam.DefaultBlurCameraDepth, Depth());
        Manager.ChangeBackgroundBlur(false, true);
        Run.Frames(15);
        Assert.Equal(-1, Depth());
    }

    /// <summary>
    /// The cases lie on both sides of the borders: 1 from 06:00, 2 from 16:00, 3 from 18:00 until
    /// 06:00. Place 3 has no night and stays at 1 even at 23:00.
    /// </summary>
    [Theory]
    [InlineData(14, "05:59", 3)]
    [InlineData(14, "06:00", 1)]
    [InlineData(4, "15:59", 1)]
    [InlineData(5, "16:00", 2)]
    [InlineData(4, "17:59", 2)]
    [InlineData(5, "18:00", 3)]
    [InlineData(3, "23:00", 1)]
    public void Places_of_every_day_follow_the_hour_in_Japan(int id, string time, int expected)
    {
        var now = TimeManager.Instance.GetCurrentDateTime();
        // Subtracting one TimeOnly from another goes round the clock and is not negative: from
        // 10:00 to 05:59 it gives 19 hours and 59 minutes. The half second added below puts the
        // clock just past the mark.
        var wait = TimeOnly.Parse(time) - TimeOnly.FromDateTime(now);
        Run.Step(wait.TotalSeconds + 0.5);
        Assert.Equal(expected, Manager.GetMenuSubType(id));
    }

    [Fact]
    public void A_picture_from_elsewhere_is_exchanged_without_a_change()
    {
        var (first, second) = (Texture.FromPixels(1, 1, [new Pixel(255, 0, 0)]), Texture.FromPixels(1, 1, [new Pixel(0, 0, 255)]));
        Manager.ChangeTextureWithSize(first, default, false, false, 0, () => told.Add("first"), null);
        Await(1);
        var shown = Manager.CurrentBackground!;
        Assert.Same(first, shown.MainTexture);
        Manager.ChangeTextureWithSize(second, default, false, false, 0.25f, null, null);
        // Checked without running a frame: the new texture goes into the background that already
        // stands, and the fade of 0.25 seconds is not waited for.
        Assert.Same(second, shown.MainTexture);
        Assert.True(shown.IsTextureBackground);
    }

    [Fact]
    public void A_story_stops_the_bus_and_fills_the_foyer()
    {
        // Fetched once and read again after the later actions, so the test also needs the same
        // background to be kept when only its action changes.
        var street = Act(22, 1).Object.GetAllBelow<Image>().Find(static image => image.Material is not null)!;
        Assert.Equal(0, street.Material!.GetNumber("scrollSpeed"));
        Act(22, 7);
        Assert.Equal(0, street.Material!.GetNumber("scrollSpeed"));
        Act(22, 0);
        Assert.Equal(0.14f, street.Material!.GetNumber("scrollSpeed"));

        // Action 1 brings three people and action 2 seven; 0 and 9 leave the foyer empty.
        Assert.Equal([0, 3, 7, 0], new[] { 0, 1, 2, 9 }.Select(action => Act(56, action).Object.GetAllBelow<BgMobCharacter>().Count));

        Background Act(int id, int action)
        {
            // Without this, the entry of the round before would be counted by Await(1).
            told.Clear();
            Manager.Load(id, 1, background => Manager.Change(background, action, false, false, 0, () => told.Add(""), null), null);
            Await(1);
            return Manager.CurrentBackground!;
        }
    }

    [Fact]
    public void The_hill_follows_the_season_outside_unless_a_story_has_its_own()
    {
        var today = TimeManager.GetSeason(TimeManager.Instance.GetCurrentDateTime());
        // Action 0 takes the season of today, while a story's action n takes season n - 1: 1 gives
        // 0 and 4 gives 3.
        Assert.Equal([today, 0, 3, today], new[] { 0, 1, 4, 0 }.Select(SeasonOn));

        int SeasonOn(int actionId)
        {
            told.Clear();
            Manager.Load(9, 1, hill => Manager.Change(hill, actionId, false, false, 0, () => told.Add(""), null), null);
            Await(1);
            // The index of the one active child is the season. The inner Single fails if a part
            // shows none or several, the outer one if the parts disagree.
            return Manager.CurrentBackground!.Object.GetAllBelow<Seasonal>()
                .Select(static part => Enumerable.Range(0, part.Object.Children.Count).Single(i => part.Object.Children[i].Active)).Distinct().Single();
        }
    }

    /// <summary>More than a minute of screens that come and go, drawn now and then.</summary>
    [Fact]
    public void Many_openings_and_closings_leave_nothing_in_memory()
    {
        // The title's heroines would take most of the time.
        foreach (var root in Run.Scenes.Active.Roots)
            root.Active = false;
        // One round first, so that whatever is made once and then kept is already part of the
        // census before.
        OpenAndClose(1);
        var before = Census();
        var gone = OpenAndClose(12);
        // Objects with a finalizer are freed only by a collection after it has run, hence the
        // second one.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Equal(before, Census());
        // The last one may still stand in a register or a list that has not been overwritten.
        Assert.InRange(gone.Count(static item => item.IsAlive), 0, 2);
        Assert.Empty(Complaints);

        (int, int) Census()
        {
            // Counts inactive components too, so that leftovers which are merely hidden are found.
            var objects = new[] { Manager.Object, UI.Object, Popups.Object, CameraManager.Instance.Object };
            return (objects.Sum(static root => root.GetAllBelow<Component>(inactiveToo: true).Count), ResourceManager.Instance.CachedResourceList.Count);
        }
    }

    /// <summary>
    /// Hands out weak references, since ordinary ones would themselves keep the backgrounds alive
    /// that are expected to go.
    /// </summary>
    private List<WeakReference> OpenAndClose(int rounds)
    {
        var gone = new List<WeakReference>();
        for (var i = 0; i < rounds; i++)
        {
            told.Clear();
            Manager.Change(i % 5 + 1, i % 2 == 0, true, 0.25f, () => told.Add(""), null);
            Await(1);
            gone.Add(new WeakReference(Manager.CurrentBackground));
            Popups.OpenOK("", "", null);
            Run.Frames(20);
            // Drawing is done in every fifth round, here 0, 5 and 10 of twelve, to take in what
            // drawing creates without its full cost.
            if (i % 5 == 0)
                Run.Picture();
            Popups.CloseTop(null, fromBackButton: false);
            Run.Frames(130);
        }
        Manager.Delete(0, false, true, null);
        Run.Frames(30);
        return gone;
    }
}
