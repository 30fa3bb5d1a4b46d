/*
 * Runs TextureLoader against a local server whose content folder holds one real picture and one
 * text file with a picture's name. Both callbacks write to one list, the width of a sprite or the
 * text of an error, and a hook counts the requests. Together they show what was fetched, what came
 * from the cache and what failed.
 */
using Engine;
using Quill.Network;
using Xunit;

namespace Game.Tests.Network;

public sealed class TextureLoaderTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("content").FullName;
    private readonly ServerRun server;
    private readonly List<string> heard = [];
    private int requests;

    public TextureLoaderTests()
    {
        server = new ServerRun(contentFolder: folder);
        File.WriteAllBytes(Path.Combine(folder, "banner.png"), Texture.FromPixels(2, 1, [new Pixel(1, 2, 3), new Pixel(4, 5, 6)]).ToPng());
        File.WriteAllText(Path.Combine(folder, "text.png"), "no picture");
        // Called for a web request; returning null lets it go through, so this only counts.
        Run.Web.Trouble = _ =>
        {
            requests++;
            return null;
        };
    }

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Returns only when the loader is idle, so the callbacks have run by then.
    /// </summary>
    private void Load(string name, string keepAs, string hash)
    {
        TextureLoader.LoadSpriteOnCache($"{server.World.Address}res/{name}", keepAs, hash, sprite => heard.Add($"{sprite.Texture.Width}"), heard.Add);
        server.Run.Until(() => !TextureLoader.IsLoading);
    }

    [Fact]
    public void A_picture_is_fetched_again_only_under_another_hash()
    {
        Load("banner.png", "banners/1.png", "a");
        Load("banner.png", "banners/1.png", "a");
        Assert.Equal(1, requests);
        Load("banner.png", "banners/1.png", "b");
        Assert.Equal(2, requests);
        Assert.Equal(["2", "2", "2"], heard);

        // The address is no use, but file and hash match what is kept, so neither a request nor a
        // callback follows.
        TextureLoader.PreLoadTexture("nowhere", "banners/1.png", "b", () => heard.Add("never"), heard.Add);
        Assert.Equal((2, 3), (requests, heard.Count));
    }

    [Fact]
    public void What_goes_wrong_is_told_and_keeps_nobody_waiting()
    {
        Load("text.png", "1.png", "a");
        Load("missing.png", "1.png", "a");
        // The picture is fine, but the name to keep it under leads out of the data folder.
        Load("banner.png", "../1.png", "a");
        Assert.Equal("画像の読み込みに失敗しました", heard[0]);
        Assert.StartsWith("HTTP/1.1 404", heard[1]);
        Assert.Contains("outside", heard[2]);
        Assert.Equal(3, heard.Count);
        // None of the three failures may leave a file behind that a later load would take for a
        // picture.
        Assert.Empty(Run.Files.Data.List());
    }
}
