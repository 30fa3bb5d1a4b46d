/*
 * Builds single widgets from markup and checks what they show: an item icon with its quantity and
 * a speech bubble that fades. Make stores the markup as the asset Widget, finds it again as a
 * template and makes an object from it, whose component the test then drives. Elements without a
 * name are found by their field, such as frame.
 */
using BRIO;
using BRIO.Menu;
using Engine;
using Game.Tests.Data;
using Xunit;

namespace Game.Tests.Framework.Widgets;

public sealed class ItemIconTests : PlayerTest
{
    private static T Make<T>(string markup) where T : Component
    {
        Run.Assets.Add("Widget", Markup.Read(markup, "Widget"));
        return Run.Assets.Find<Template>("Widget")!.Make().Get<T>()!;
    }

    private static BasicItemIcon Icon() => Make<BasicItemIcon>("""
        <button component="BRIO.BasicItemIcon">
          <image field="frame"/><image field="icon"/><object field="quantityRoot"><label field="quantity"/></object>
        </button>
        """);

    [Fact]
    public void An_icon_follows_the_number_of_its_item()
    {
        var icon = Icon();
        var label = icon.Object.GetBelow<Label>()!;
        var item = new ItemModel(ItemType.MemoryNote, 1, 3);
        icon.Init(item, ShowDetailType.None, showFrame: false, showQuantity: true, observeQuantity: true);
        Assert.Equal(("3", 0f), (label.Text, icon.Object.Child("frame")!.Get<Image>()!.Color.A));
        item.SetQuantity(4);
        Run.Frames(1);
        Assert.Equal("4", label.Text);
        // This second Init must also end the watch that the first one began, or the label would go
        // on to 5.
        icon.Init(item, ShowDetailType.None, showFrame: true, showQuantity: true, observeQuantity: false);
        item.SetQuantity(5);
        Run.Frames(1);
        Assert.Equal("4", label.Text);
        // For id 77 the icon turns its whole object off, though frame and number are asked for.
        icon.Init(new ItemModel(ItemType.MemoryNote, 77, 1), ShowDetailType.None, true, true, true);
        Assert.False(icon.Object.Active);
    }

    [Fact]
    public void A_heroine_speaks_in_her_colours_and_falls_silent()
    {
        var bubble = Make<HeroineSerifController>("""
            <object component="BRIO.Menu.HeroineSerifController"><object field="canvasGroup"><with class="Group"/>
              <label field="text"/><image field="namePlate"/><label name="name" field="heroineName"/>
            </object></object>
            """);
        var group = bubble.Object.GetBelow<Group>()!;
        bubble.Init(3);
        Assert.Equal(("声野3", 0), (bubble.Object.Child("canvasGroup/name")!.Get<Label>()!.Text, group.Alpha));
        bubble.Show(true, animation: true);
        Run.Frames(5);
        Assert.InRange(group.Alpha, 0.1f, 0.95f);
        // The fade in may still be running; hiding without animation has to end it, or the opacity
        // would climb again.
        bubble.Show(false, animation: false);
        Run.Frames(10);
        Assert.Equal(0, group.Alpha);
    }
}
