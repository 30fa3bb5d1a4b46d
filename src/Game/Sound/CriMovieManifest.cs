namespace BRIO.Movie;

/// <summary>The catalogue of all movies. The builder of the content writes it.</summary>
public sealed class CriMovieManifest : DataAsset
{
    private CriMovieModel[] movieModelList = [];

    public IReadOnlyList<CriMovieModel> ModelList => movieModelList;

    public CriMovieModel? Find(string name) => Array.Find(movieModelList, model => model.Name == name);

    /// <summary>Bytes of all these movies, each counted once.</summary>
    public long GetFileSize(IReadOnlyCollection<string> names)
    {
        foreach (var name in names)
            if (Find(name) is null)
                Run.Log.Warning("動画マニフェストにいないファイル名 : " + name);
        return movieModelList.Where(model => names.Contains(model.Name)).Sum(static model => model.FileSize);
    }

    protected override void Read(byte[] packed) => movieModelList = Json.Read<CriMovieModel[]>(packed);
}
