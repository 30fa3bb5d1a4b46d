/*
 * Dresses a draw button for a package and reports its taps; the draw itself is left to whoever
 * subscribes to ClickAsObservable. Init takes the look from the package and the state from the
 * display type, and finds the balloons by type in authored lists.
 */
using System.Numerics;

namespace BRIO.Menu.Gacha;

public enum GachaButtonDispType { Enable, Disable, Hide }

/// <summary>Draws in one of a gacha's ways.</summary>
public sealed class GachaPlayButton : Component
{
    [Authored] private Option normalOption = new();
    [Authored] private Option highlightOption = new();
    [Authored] private Image image;
    [Authored] private Label buttonName;
    [Authored] private Button button;
    [Authored] private Image costItemIcon;
    [Authored] private Label costQuantity;
    [Authored] private Image infoBalloon;
    [Authored] private InfoBalloonSetting[] infoBalloonSettings = [];
    [Authored] private Image limitBalloon;
    [Authored] private LimitBalloonSetting[] limitBalloonSettings = [];

    /// <summary>The looks of the button.</summary>
    public sealed class Option
    {
        public Sprite? Sprite;
        public Vector2 Size;
        public Color TextColor = Color.White;
    }

    public sealed class InfoBalloonSetting
    {
        public GachaBalloonType Type;
        public Sprite? Sprite;
    }

    public sealed class LimitBalloonSetting
    {
        public GachaLimitType Type;
        public Sprite? Sprite;
    }

    public Observable<Unit> ClickAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(GachaPackageModel package, GachaButtonDispType type)
    {
        // A hidden button keeps its old look, as nothing else is set; a later Init with another
        // type turns the object on again.
        Object.Active = type != GachaButtonDispType.Hide;
        if (type == GachaButtonDispType.Hide)
            return;
        var option = package.IsHightLight ? highlightOption : normalOption;
        (image.Sprite, image.Place.Size, buttonName.Color) = (option.Sprite, option.Size, option.TextColor);
        buttonName.Text = package.ButtonName;
        // No entry for the type, or one without a sprite, gives null and hides the balloon.
        SetBalloon(infoBalloon, Array.Find(infoBalloonSettings, setting => setting.Type == package.BalloonType)?.Sprite);
        // A free offer whose draws are no longer counted is shown as unlimited: Free with
        // LimitCount -1 looks up NoLimit, while Free with 1 or 0 still looks up Free.
        var limit = package.IsEndFreeGacha ? GachaLimitType.NoLimit : package.LimitType;
        SetBalloon(limitBalloon, Array.Find(limitBalloonSettings, setting => setting.Type == limit)?.Sprite);
        costQuantity.Text = package.CostItem.Quantity.ToString("#,0");
        // Disable still shows the button and its price, but it takes no taps.
        button.Interactable = type == GachaButtonDispType.Enable;
        costItemIcon.Show(package.CostItem.IconResourceCmd);
    }

    private static void SetBalloon(Image balloon, Sprite? sprite) => (balloon.Object.Active, balloon.Sprite) = (sprite is not null, sprite);
}
