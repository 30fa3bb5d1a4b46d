/*
 * Plays films one after another and compares what the game holds before and after: cached
 * resources, asset bundles, graphics in the scenes and managed memory. Watch takes the player
 * through a film and back to the foyer, and Count measures there, so both counts are taken in the
 * same place.
 */
using BRIO;
using BRIO.Menu.Showing;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Showing;

/// <summary>Runs alone, for the memory that it looks at belongs to all tests.</summary>
[CollectionDefinition(nameof(TheatreMemoryTests), DisableParallelization = true)]
[Collection(nameof(TheatreMemoryTests))]
public sealed class TheatreMemoryTests() : ScreenTest(SampleAccount.Everything)
{
    [Fact]
    public void Ten_films_leave_nothing_behind()
    {
        const long Leeway = 15 << 20; // a film with its sound takes 20 MB
        Playing.Enter(Run);
        Showings.Enter(Run);
        // Three films first, so that whatever is loaded once and kept is already part of the first
        // count.
        Watch(3);
        var before = Count();
        Watch(10);
        var after = Count();
        Assert.Equal((before.Resources, before.Bundles, before.Objects), (after.Resources, after.Bundles, after.Objects));
        // The leeway of 15 MB is less than one film, so even one of the ten that stayed in memory
        // would break the bound.
        Assert.InRange(after.Memory, 0, before.Memory + Leeway);

        void Watch(int films)
        {
            for (var i = 0; i < films; i++)
            {
                Go.To(new ShowingAction.To(ShowingModel.Instance.ShowingDataList[0], ShowingChapterState.Chapter01));
                Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.ShowingAction), seconds: 60);
                // Pictures are drawn along the way, so that what drawing creates is counted as
                // well.
                for (var second = 0; second < 4; second++)
                {
                    Run.Frames(30);
                    Run.Picture();
                }
                Hand.Press(Key.Back);
                Hand.Tap("スキップ");
                Playing.Await(Run, SceneType.ShowingPreparation);
                Run.Frames(30);
                // The reward comes only with the first viewing, so later rounds find no popup to
                // close.
                if (PopupManager.Instance.IsOpenPopup)
                    Hand.Tap("closeButtonList"); // the reward
                Run.Frames(30);
            }
        }

        // Resources and objects that are held, whatever else the process has touched.
        static (int Resources, int Bundles, int Objects, long Memory) Count()
        {
            var objects = Run.Scenes.All.SelectMany(static scene => scene.RootList).Sum(static root => root.GetAllBelow<Graphic>().Count);
            // The full collection comes first, or garbage not yet collected would count as held.
            var memory = GC.GetTotalMemory(forceFullCollection: true);
            return (ResourceManager.Instance.CachedResourceList.Count, AssetManager.Instance.CachedAssetBundleList.Count, objects, memory);
        }
    }
}
