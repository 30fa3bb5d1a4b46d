namespace BRIO.Sound;

/// <summary>The catalogue of all cue sheets. The builder of the content writes it.</summary>
public sealed class CriSoundManifest : DataAsset
{
    private CriSoundModel[] soundModelList = [];

    public IReadOnlyList<CriSoundModel> ModelList => soundModelList;

    public CriSoundModel? Find(string name) => Array.Find(soundModelList, model => model.Name == name);

    /// <summary>Bytes of all these sheets, each counted once.</summary>
    public long GetFileSize(IReadOnlyCollection<string> names)
    {
        foreach (var name in names)
            if (Find(name) is null)
                Run.Log.Warning("音楽マニフェストにいないファイル名 : " + name);
        return soundModelList.Where(model => names.Contains(model.Name)).Sum(static model => model.Files.Sum(static file => file.FileSize));
    }

    protected override void Read(byte[] packed) => soundModelList = Json.Read<CriSoundModel[]>(packed);
}
