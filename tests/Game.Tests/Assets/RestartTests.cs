/*
 * Follows a full game through a restart after a critical error and through a change of scene. The
 * first test stops the queues with a loader that fails at once, raises the resource version,
 * confirms the dialog and watches the addresses requested on the way back to the title. The second
 * checks that the loading display appears at once and goes away again.
 */
using BRIO;
using BRIO.Load;
using Engine;
using Game.Tests.Framework;
using Looks;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.Assets;

/// <summary>What a restart of the game does to its queues, its catalogue and what was loaded.</summary>
public sealed class RestartTests : ScreenTest
{
    private sealed class Empty : LoaderBase<Bundle>
    {
        /// <summary>
        /// The error is raised within Load itself, which is why IsError can be checked right after
        /// AddRequest, without a frame in between.
        /// </summary>
        public override void Load(Action<Bundle> completedEvent, Action<LoadException> errorEvent) => errorEvent(new LoadException(LoadErrorType.Null, "x"));
    }

    [Fact]
    public void Queues_that_a_critical_error_stopped_work_again_and_the_catalogue_is_that_of_the_new_version()
    {
        var icon = new ResourceCommand<Sprite>(ResourceType.UpperBody, 1);
        Sprite? shown = null;
        icon.Load(sprite => shown = sprite);
        Run.Until(() => shown is not null);

        LoadManager.Instance.AddRequest([new LoadAssetBundleRequest("x", new Empty(), static _ => { }, null)]);
        Assert.True(LoadManager.Instance.IsError);
        // The version has to change before OK is tapped, so that the restart finds the new one.
        World.ResourceVersion = "2";
        List<string> asked = [];
        Run.Web.Trouble = address =>
        {
            asked.Add(address);
            // Null leaves the request alone; this delegate just listens.
            return null;
        };
        Hand.Tap("OK");
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
        Assert.False(LoadManager.Instance.IsError || LoadManager.Instance.IsLoading);
        Assert.Contains(asked, static address => address.Contains("/bundles/2/") && address.Contains("Manifest"));
        Assert.DoesNotContain(asked, static address => address.Contains("/bundles/1/"));

        // A handle from before has nothing to give back; its picture belongs to others now.
        var other = new ResourceCommand<Sprite>(ResourceType.UpperBody, 1);
        shown = null;
        other.Load(sprite => shown = sprite);
        Run.Until(() => shown is not null);
        icon.Release();
        Assert.True(Run.Bundles.IsOpen(icon.AssetPath));
    }

    [Fact]
    public void A_change_of_scene_shows_that_one_has_to_wait()
    {
        SequenceManager.Instance.ChangeScene(SceneType.Title, true, SceneLoadMode.Single, LoadType.Auto, null);
        // No frame has passed yet, so the change of scene must count as loading from the call
        // itself.
        Assert.True(LoadingManager.Instance.IsLoading);
        Playing.Await(Run, SceneType.Title);
        Run.Frames(60);
        Assert.Equal(0, LoadingManager.Instance.LoadingCount);
    }
}
