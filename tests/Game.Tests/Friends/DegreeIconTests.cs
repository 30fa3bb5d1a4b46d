/*
 * Follows one DegreeIcon through a series of titles and checks which picture it ends with and how
 * often it reports back. The constructor opens the Friends bundle, waits for it and makes the icon
 * on a canvas; Show then starts one title, whose callback adds its id to ended.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using Xunit;

namespace Game.Tests.Friends;

public sealed class DegreeIconTests : ScreenTest
{
    private readonly DegreeIcon icon;
    private readonly Image picture;
    private string ended = "";

    public DegreeIconTests()
    {
        var isOpen = false;
        Run.Bundles.Open("Friends", () => isOpen = true, static error => throw error);
        Run.Until(() => isOpen);
        var table = new SceneObject("Table");
        table.Add<Canvas>();
        icon = Run.Assets.Find<Template>("Friends/Title")!.Make<DegreeIcon>(table);
        picture = icon.Object.GetAllBelow<Image>().Find(static image => image.Object.Name == "icon")!;
    }

    private void Show(int? title, bool isUnlock = true)
    {
        var model = title is { } id ? new DegreeModel(new() { id = id }, isUnlock) : null;
        // The id is added when the callback runs, so ended tells the order of arrival. A null
        // title adds nothing.
        icon.Init(model, isNeedFade: false, DegreeEmptyType.Empty, () => ended += title);
    }

    [Fact]
    public void Only_the_last_title_comes_and_it_is_loaded_once()
    {
        Show(1);
        Show(2);
        Run.Until(() => ended.Length > 0);
        var second = picture.Sprite;
        Show(2);
        // Title 1 was overtaken and never reports. The first 2 comes after loading, the other at
        // once and with the same sprite, which makes "22".
        Assert.Equal(("22", second), (ended, picture.Sprite));

        // Whatever stood there in between, the plate comes back.
        Show(3, isUnlock: false);
        Assert.NotSame(second, picture.Sprite);
        Show(2);
        // Four characters are "22", the locked 3 and the last 2.
        Run.Until(() => ended.Length == 4);
        Assert.Equal((second!.Name, true), (picture.Sprite!.Name, picture.Enabled));
        Show(null);
        Assert.False(picture.Object.Active);
        Assert.Equal("2232", ended);
        icon.Object.Destroy();
        Run.Frames(2);
        Assert.DoesNotContain(ResourceManager.Instance.CachedResourceList, static held => held.ResourceName.StartsWith("Degree/"));
        Assert.Empty(Complaints);
    }
}
