/*
 * Opens the Examples demo scene, taps its load button and waits for HpUpButton, so that each test
 * begins with the example on the screen. One test then feeds a field that is bound to a number,
 * the other saves a greeting under a password, opens it and deletes it.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using Quill.Mvrp.Example;
using Xunit;

namespace Game.Tests.DevTools;

/// <summary>The framework's examples do what they show.</summary>
public sealed class ExampleTests : ScreenTest
{
    public ExampleTests()
    {
        DemoScene.Open("Examples");
        Hand.Tap("loadButton");
        Hand.See("HpUpButton");
    }

    /// <summary>
    /// Selects the old text first, so that the new one replaces it, and presses Enter at the end.
    /// </summary>
    private void Write(string field, string text)
    {
        Hand.Tap(field);
        Hand.Press(Key.SelectAll);
        Hand.Type(text);
        Hand.Press(Key.Enter);
    }

    [Fact]
    public void A_text_that_is_no_number_ends_its_binding_and_no_other()
    {
        var hp = ExampleModel.Instance.HpReadctiveProperty;
        for (var i = 0; i < 3; i++)
            Hand.Tap("HpUpButton");
        Assert.Equal(30, hp.Value);
        Write("HpTextField", "5");
        Assert.Equal(5, hp.Value);
        Write("HpTextField", "many");
        Write("HpTextField", "7");
        Hand.Tap("HpUpButton");
        // One tap adds 10, so 5 becomes 15. The 7 never arrives, because "many" ended the field's
        // binding with a single complaint, while the button still works.
        Assert.Equal((15, 1), (hp.Value, Complaints.Count));
        Hand.Tap("unloadButton");
        Run.Until(static () => Run.Scenes.Find("Mvrp") is null);
    }

    [Fact]
    public void Only_the_password_opens_what_was_saved_with_it()
    {
        Write("userNameInputField", "ひより");
        Write("passwordInputField", "sunny");
        Tap("decideButton");
        Write("passwordInputField", "rainy");
        Tap("decideButton");
        Hand.See("<color=red>パスワードが違います</color>");
        Write("passwordInputField", "sunny");
        Tap("decideButton");
        Hand.See("<color=blue>ひよりさん、こんにちは！</color>");
        Tap("deleteButton");
        Assert.False(Run.Files.Data.Has("Quill/Basic/Examples/demo_password"));
    }
}
