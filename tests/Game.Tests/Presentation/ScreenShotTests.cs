/*
 * Photographs a card of two colours with ScreenShotController and follows the picture into the
 * folder, also when writing fails or permission is denied. The constructor opens the scene, gives
 * the stage its size through Init and puts the card on it, so each test starts with a stage ready
 * to shoot. Saving ends in a popup, for which the tests wait before they tap OK.
 */
using System.Numerics;
using BRIO;
using Engine;
using Game.Tests.Framework;
using Looks;
using Xunit;

namespace Game.Tests.Presentation;

public sealed class ScreenShotTests : ScreenTest
{
    private static readonly Pixel Red = new(255, 0, 0), Blue = new(0, 0, 255);

    private readonly ScreenShotController stage;

    /// <summary>A red half on the left and a blue one on the right, whatever the window shows.</summary>
    public ScreenShotTests()
    {
        Look.Open(Run, "Common/ScreenShot");
        stage = Run.Scenes.FindObject("Shots")!.Get<ScreenShotController>()!;
        stage.Init(new Vector2(40, 20), false);
        var card = new SceneObject("Card");
        card.Place.Size = new Vector2(40, 20);
        // Each half is 20 wide and its centre lies 10 from the middle, so the two fill the 40
        // exactly.
        foreach (var (x, pixel) in new[] { (-10, Red), (10, Blue) })
        {
            var half = new SceneObject("Half") { Parent = card }.Add<TextureImage>();
            (half.Place.Size, half.Place.Offset, half.Texture) = (new Vector2(20, 20), new Vector2(x, 0), Texture.FromPixels(1, 1, [pixel]));
        }
        stage.Instantiate(card);
        // The stage works with its own copy, which is the "Card" looked for after Release.
        card.Destroy();
    }

    [Theory]
    [InlineData(ScreenShotRotateType.None, 40, 20, 0, 10)]
    [InlineData(ScreenShotRotateType.Right, 20, 40, 10, 39)]
    [InlineData(ScreenShotRotateType.Left, 20, 40, 10, 0)]
    public void A_picture_has_its_own_size_and_is_turned_as_asked(ScreenShotRotateType rotate, int width, int height, int redX, int redY)
    {
        var picture = stage.DoScreenShot(rotate);
        var pixels = picture.ReadPixels();
        Assert.Equal((width, height), (picture.Width, picture.Height));
        // Blue is looked for at the point opposite red through the centre: for 40 by 20, red at
        // (0, 10) is index 400 and blue at (39, 9) is 399.
        Assert.Equal((Red, Blue), (pixels[redY * width + redX], pixels[(height - 1 - redY) * width + width - 1 - redX]));
        stage.Release();
        Run.Frames(1);
        Assert.Null(stage.ObjectRoot.Child("Card"));
    }

    [Fact]
    public void A_saved_picture_lies_in_the_folder_before_the_player_is_told()
    {
        var (steps, name) = ("", "");
        stage.SaveImage("BRIO_{0}.png", () => steps += "end", () => steps += "before ", (_, save) =>
        {
            steps += "after ";
            Run.Frames(2);
            // Touches stay blocked until save is called, however many frames the callback takes.
            Assert.False(UI.IsTouchEnabled);
            save();
        });
        Run.Until(() => Popups.IsOpenPopup);
        name = Assert.Single(Run.Files.Pictures.List());
        Assert.Matches(@"BRIO_\d{14}\.png$", name);
        // A PNG keeps its width in bytes 16 to 19 and its height in 20 to 23, highest byte first,
        // so below 256 the last byte of each is enough.
        Assert.Equal((40, 20), Run.Files.Pictures.Read(Path.GetFileName(name)) is { } png ? (png[19], png[23]) : default);
        Hand.Tap("OK");
        Run.Frames(20);
        Assert.Equal("before after end", steps);
    }

    [Fact]
    public void A_picture_that_can_not_be_written_is_not_called_saved()
    {
        var isSaved = false;
        // A file name can't contain the character \0, so writing is bound to fail.
        stage.SaveImage("nowhere\0{0}.png", Texture.FromPixels(1, 1, [Red]), () => isSaved = true);
        Run.Until(() => Popups.IsOpenPopup);
        Assert.Contains("保存に失敗しました", string.Concat(Popups.Object.GetAllBelow<Label>().Select(static label => label.Text)));
        Hand.Tap("OK");
        Run.Frames(20);
        Assert.Equal((false, 0), (isSaved, UI.BlockCount));
    }

    [Fact]
    public void Who_may_not_save_is_asked_and_shown_the_settings()
    {
        var answer = PermissionAnswer.DeniedForGood;
        Run.Platform.Permission = _ => answer;
        stage.SaveImage("BRIO_{0}.png", null);
        // OK closes the first popup. As the answer is a denial for good, a question with yes and
        // no follows, and nothing is written.
        Hand.Tap("OK");
        Run.Until(() => Popups.Object.GetBelow<YesNoPopup>().Exists());
        Assert.Empty(Run.Files.Pictures.List());
    }
}
