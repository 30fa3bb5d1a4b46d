namespace BRIO;

/// <summary>The ranks of what a card and the player have been through, and how far the next one is.</summary>
public sealed class IntimacyIcons : Component
{
    // The gauge is a heart, which has no room at its very top and bottom.
    private const float FirstFill = 0.2f, FillRange = 0.6f;

    [Authored] private Image[] imageList = [];
    [Authored] private Image[] gaugeList = [];
    [Authored] private Sprite onSprite;
    [Authored] private Sprite offSprite;

    public void Init(CardModel model)
    {
        Pips.Show(imageList, model.IntimacyRank, model.RarityMaster.MaxIntimacyRank, onSprite, offSprite);
        for (var i = 0; i < gaugeList.Length; i++)
            gaugeList[i].Object.Active = i == model.IntimacyRank;
        if (model.IntimacyRank >= gaugeList.Length)
            return;
        var progress = model.IntimacyRate - model.IntimacyRank;
        gaugeList[model.IntimacyRank].Color = Color.White.WithAlpha(0.4f);
        gaugeList[model.IntimacyRank].FillAmount = progress > 0 ? FirstFill + FillRange * progress : 0;
    }
}

/// <summary>How often a card's limit was broken, of how often it can be.</summary>
public sealed class OverlimitIcons : Component
{
    [Authored] private Image[] imageList = [];
    [Authored] private Sprite onSprite;
    [Authored] private Sprite offSprite;

    public void Init(CardModel model) => Pips.Show(imageList, model.Overlimit, model.RarityMaster.MaxOverlimit, onSprite, offSprite);
}

/// <summary>The steps done on a card's board.</summary>
public sealed class StepIcons : Component
{
    [Authored] private Image[] imageList = [];
    [Authored] private Color onColor = Color.White;
    [Authored] private Color offColor = Color.White;

    public void Init(CardModel model)
    {
        for (var i = 0; i < imageList.Length; i++)
            imageList[i].Color = i < model.Step ? onColor : offColor;
    }
}

file static class Pips
{
    public static void Show(Image[] list, int reached, int most, Sprite on, Sprite off)
    {
        for (var i = 0; i < list.Length; i++)
        {
            list[i].Object.Active = i < most;
            list[i].Sprite = i < reached ? on : off;
        }
    }
}
