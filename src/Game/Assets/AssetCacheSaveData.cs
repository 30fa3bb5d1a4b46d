using Quill;

namespace BRIO;

/// <summary>Which way of packing the bundles on this device belong to.</summary>
[SavedAs("BRIO.AssetCacheSaveData")]
public sealed class AssetCacheSaveData : JsonSaveData<AssetCacheSaveData>
{
    [Stored] private int assetBundleCacheVersion;

    public int AssetBundleCacheVersion { get => assetBundleCacheVersion; set => assetBundleCacheVersion = value; }

    public bool IsRequiredCacheClear(int assetBundleConfigCacheVersion) => assetBundleCacheVersion < assetBundleConfigCacheVersion;
}
