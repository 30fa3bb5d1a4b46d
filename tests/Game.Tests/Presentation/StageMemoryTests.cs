using System.Numerics;
using BRIO;
using Engine;
using Game.Tests.Framework;
using Xunit;

namespace Game.Tests.Presentation;

/// <summary>Runs alone, for the memory that it looks at belongs to all tests.</summary>
[CollectionDefinition(nameof(StageMemoryTests), DisableParallelization = true)]
[Collection(nameof(StageMemoryTests))]
public sealed class StageMemoryTests : ScreenTest
{
    private static readonly Vector2 Size = new(1000, 750);

    private static Live2DManager Stage => Live2DManager.Instance;

    [Fact]
    public void Opening_and_closing_screens_leaves_nothing_behind()
    {
        var canvas = new SceneObject("Screen").Add<Canvas>().Object;
        OpenAndClose(5);
        var (objects, resources, memory) = Count();
        OpenAndClose(40);
        var now = Count();
        Assert.Equal((objects, resources), (now.Objects, now.Resources));
        // The textures take 3 MB each, 120 MB if they all stayed.
        Assert.InRange(now.Memory - memory, long.MinValue, 60 << 20);

        void OpenAndClose(int times)
        {
            for (var i = 0; i < times; i++)
            {
                var (inTexture, inScene) = ((Live2DCharaController?)null, (Live2DCharaController?)null);
                var view = new SceneObject("View") { Parent = canvas };
                Stage.LoadTexture(1 + i % 16, 1 + i % 2, Size, chara =>
                {
                    inTexture = chara;
                    view.Add<TextureImage>().Texture = chara.Texture;
                });
                Stage.Instantiate(2, 1, view, chara => inScene = chara);
                // Left before she has come.
                var late = Stage.LoadTexture(3 + i % 14, 2, Size, static _ => Assert.Fail("nobody waits for her"));
                late.Dispose();
                Run.Until(() => inTexture.Exists() && inScene.Exists());
                Run.Frames(3);
                Run.Picture();
                inTexture!.Release();
                // Whoever closes a screen may forget who stands in it.
                view.Destroy();
                Run.Frames(2);
            }
        }

        static (int Objects, int Resources, long Memory) Count()
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            // Nothing is kept for later, so that only what is in use counts.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            if (OperatingSystem.IsLinux())
                ReleasedMemory.Trim(0);
            return (Stage.Object.Children.Count, ResourceManager.Instance.CachedResourceList.Count, Environment.WorkingSet);
        }
    }
}
