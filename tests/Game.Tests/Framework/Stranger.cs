using BRIO;
using Engine;

namespace Game.Tests.Framework;

/// <summary>Somebody who does not know the game: taps what can be tapped, and wants home when a road is over or lost.</summary>
internal sealed class Stranger(Run run)
{
    /// <summary>The sooner, the more likely it leads home.</summary>
    private static readonly string[] WaysHome =
    [
        "okButton", "closeButton", "closeButtonList", "skipButton", "touchButton", "homeButton",
        "backButton", "yes", "returnButton", "nextButton", "proceedButton", "menuButton",
    ];

    private readonly Hand hand = new(run) { Patience = 0 };

    /// <summary>The buttons that were tapped, and the screens that did not come.</summary>
    public List<string> Diary { get; } = [];

    private static bool IsHome => SequenceManager.Instance.IsScene(SceneType.Home) && !PopupManager.Instance.IsOpenPopup
        && UIManager.Instance.IsTouchEnabled && UIManager.Instance.BlockCount == 0 && LoadingManager.Instance.LoadingCount == 0;

    /// <summary>Taps these one after the other, and whatever asks something in between. What does not come is left out.</summary>
    public void Follow(params ReadOnlySpan<string> road)
    {
        foreach (var name in road)
        {
            var tries = 0;
            for (; tries < 30 && !TryTap(name); tries++)
            {
                run.Frames(10);
                if (tries % 10 == 9 && PopupManager.Instance.IsOpenPopup)
                    TapTowardsHome([]);
            }
            Diary.Add(tries < 30 ? name : $"no {name}");
        }
    }

    /// <summary>Answers whether that was possible within a minute, with nothing but what the screen offers.</summary>
    public bool GoHome()
    {
        Diary.Add("and home:");
        var tapped = new List<string>();
        for (int passed = 0, still = 0; passed < 60 * 30; passed += 10)
        {
            run.Frames(10);
            still = IsHome ? still + 1 : 0;
            if (still == 3)
                return true;
            if (still == 0)
                TapTowardsHome(tapped);
        }
        return false;
    }

    /// <summary>Taps a button. One that has been tried goes to the end of the line.</summary>
    private void TapTowardsHome(List<string> tapped)
    {
        var buttons = Run.Scenes.All.SelectMany(static scene => scene.RootList)
            .SelectMany(static root => root.GetAllBelow<Button>()).Where(static button => button.CanClick)
            .OrderBy(button => tapped.Count(name => name == button.Object.Name) * 4 + Rank(button.Object.Name));
        foreach (var button in buttons)
        {
            var name = button.Object.Name;
            if (!TryTap(button))
                continue;
            Diary.Add(name);
            tapped.Add(name);
            return;
        }
    }

    private static int Rank(string name) => Array.IndexOf(WaysHome, name) is >= 0 and var rank ? rank : WaysHome.Length;

    private bool TryTap(Aim aim)
    {
        try
        {
            hand.Tap(aim);
            return true;
        }
        catch (HandException)
        {
            return false;
        }
    }
}
