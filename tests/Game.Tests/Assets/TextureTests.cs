/*
 * Tests how pictures are downloaded, kept in a folder, recorded in DownloadData and thrown away
 * when unused. Ask sends a request and notes the picture's width or the error type in heard, and
 * Await waits for a number of such answers. The picture a.png is three pixels wide, so "3" means
 * that it arrived whole.
 */
using BRIO;
using BRIO.Load;
using Engine;
using Xunit;

namespace Game.Tests.Assets;

public sealed class TextureTests : DeliveryTest
{
    private readonly List<string> heard = [];

    public TextureTests()
    {
        GameManager.CreateInstance();
        Server.AddFile("a.png", Picture(3));
        Server.AddFile("text.png", "no picture"u8.ToArray());
    }

    private static Folder Kept => TextureLoaderFromWebRequest.Folder;
    private static DownloadData Record => GameManager.Instance.DownloadData;

    private static byte[] Picture(int width) => Texture.FromPixels(width, 1, new Pixel[width]).ToPng();

    private TextureRequestCommand Ask(string name, Action<Texture>? loaded = null)
    {
        var command = new TextureRequestCommand($"{Server.Address}image/banner/{name}", name, texture =>
        {
            heard.Add($"{texture.Width}");
            loaded?.Invoke(texture);
        }, error => heard.Add($"{error.ErrorType}"));
        command.Request();
        return command;
    }

    private void Await(int answers)
    {
        Run.Until(() => heard.Count >= answers);
        // Five further frames give a surplus answer time to show up, which the exact count then
        // catches.
        Run.Frames(5);
        Assert.Equal(answers, heard.Count);
    }

    [Fact]
    public void A_picture_is_fetched_once_for_all_who_ask_at_any_time()
    {
        // Four requests, but three answers: one asks again from within its callback, and the last
        // is released before anything arrives.
        Ask("a.png", _ => Ask("a.png"));
        Ask("a.png");
        Ask("a.png").Release();
        Await(3);
        Assert.Equal([Kept.PathOf("a.png")], Record.TexturePathList);

        // Downloads fail from here on, so the fourth answer can come only from what is kept.
        Run.Web.Trouble = static _ => new WebTrouble { Status = 0 };
        Ask("a.png");
        // A picture that is here already is no download that the player is told of.
        Assert.False(LoadManager.Instance.IsDownloading);
        Await(4);
        Assert.Equal(["3", "3", "3", "3"], heard);
        Assert.Single(Server.Requests);
    }

    [Fact]
    public void A_damaged_copy_is_replaced()
    {
        // The first 40 bytes of a PNG are too few to read it, so the file has to be fetched and
        // written anew.
        Kept.Write("a.png", Picture(3).AsSpan(0, 40));
        Ask("a.png");
        Await(1);
        Assert.Equal("3", heard[0]);
        Assert.Equal(Picture(3), Kept.Read("a.png"));
    }

    [Fact]
    public void Screens_go_on_without_a_picture_that_can_not_be_had()
    {
        Ask("missing.png");
        Ask("text.png");
        Ask("../../a.png");
        Ask("a.png");
        Await(4);
        // An unknown file, an answer that is no picture and a path out of the folder each have
        // their own error, and none holds up the good picture behind them.
        Assert.Equal(["NotFound", "Null", "Other", "3"], heard);
        Assert.Empty(Dialogs);
        Assert.Equal(["a.png"], Kept.List());
    }

    [Fact]
    public void Pictures_that_nobody_looked_at_for_a_week_are_deleted()
    {
        foreach (var (name, days) in new[] { ("old.png", 7.1), ("new.png", 6.9), ("gone.png", 0) })
        {
            Kept.Write(name, Picture(1));
            Record.SetTexturePath(Kept.PathOf(name));
            // Age is measured on the game's clock, so 7.1 days is just too old and 6.9 is not.
            // Entries whose file is gone or lies elsewhere are dropped from the record as well.
            File.SetLastAccessTimeUtc(Kept.PathOf(name), Run.Clock.UtcNow.AddDays(-days));
        }
        Kept.Delete("gone.png");
        Record.SetTexturePath("/another/device/x.png");
        TextureCacheChecker.Check(Record);
        Assert.Equal(["new.png"], Kept.List());
        Assert.Equal([Kept.PathOf("new.png")], Record.TexturePathList);
    }
}
