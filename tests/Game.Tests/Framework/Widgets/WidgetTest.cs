/*
 * Turns markup into a live screen through the asset path: Open registers it as a template, makes
 * an object of it, runs a frame and returns the wanted component. Find then searches the tree that
 * Open kept in root, so Open must come first.
 */
using BRIO;
using Engine;

namespace Game.Tests.Framework.Widgets;

/// <summary>Widgets on a canvas, made of markup, and a hand to use them.</summary>
public abstract class WidgetTest : FrameworkTest
{
    private SceneObject root = null!;

    protected WidgetTest()
    {
        Hand = new Hand(Run) { Patience = 1 };
        GameModel.IsTutorialEnd = true;
    }

    protected Hand Hand { get; }

    protected T Open<T>(string elements) where T : class
    {
        // Open runs a frame below, so a later call in the same test gets another name.
        var name = $"Screen{Run.Clock.Frame}";
        Run.Assets.Add(name, Markup.Read($"<object><canvas>{elements}</canvas></object>", name));
        root = Run.Assets.Find<Template>(name)!.Make();
        Run.Frames(1);
        // Anything logged while the screen was built fails the test here.
        Xunit.Assert.Empty(Log);
        return root.GetBelow<T>(inactiveToo: true)!;
    }

    /// <summary>On what was opened last, active or not.</summary>
    protected SceneObject Find(string name) => WithAllBelow(root).First(item => item.Name == name);

    private static IEnumerable<SceneObject> WithAllBelow(SceneObject item)
    {
        yield return item;
        foreach (var child in item.Children)
            foreach (var below in WithAllBelow(child))
                yield return below;
    }
}
