using System.Security.Cryptography;
using BRIO;

namespace Quill.Example;

/// <summary>A record that goes into a few bytes and comes back out of them.</summary>
public sealed class AssetCacheData : PackerObject<AssetCacheData>
{
    public sealed class CacheData
    {
        public string AssetName { get; set; } = "";
        public string Hash { get; set; } = "";
    }

    public CacheData[] AssetDatas { get; set; } = [];

    public override void Update(AssetCacheData data) => AssetDatas = data.AssetDatas;
}

/// <summary>Packs, enciphers and reads it again, two seconds after it appears, and tells the log.</summary>
public sealed class Demo : Component
{
    private const int BlockSize = 128;

    [Authored] private Label result;

    protected override void Started() => this.After(2, () =>
    {
        var (key, iv) = (RandomNumberGenerator.GetHexString(32), Encrypter.GetIV(BlockSize));
        var data = new AssetCacheData { AssetDatas = [.. "ABC".Select(Sample)] };
        var enciphered = Encrypter.Encrypt(data.Data, key, iv, BlockSize);
        var again = new AssetCacheData { Data = Encrypter.Decrypt(enciphered, key, iv, BlockSize) };
        result.Text = $"testA: {Array.Find(again.AssetDatas, static one => one.AssetName == "testA")!.Hash}\nSpec: {PerformanceChecker.GetSpec()}";
        Run.Log.Info(result.Text);
    });

    private static AssetCacheData.CacheData Sample(char letter) => new() { AssetName = $"test{letter}", Hash = $"{letter}-0123" };
}
