using System.Numerics;

namespace BRIO;

/// <summary>Gets a heroine whose model has come.</summary>
public delegate void Live2DLoadDelegate(Live2DCharaController chara);

/// <summary>Brings heroines to the stage, and knows what they say and do in each situation.</summary>
public sealed class Live2DManager : SingletonComponent<Live2DManager>
{
    public const string SituationAssetName = "Common/SituationAsset";

    [Authored] private Live2DCharaController live2DPrefab = null!;

    private AssetRequestCommand<SituationAsset>? situationCommand;
    private int index;

    /// <summary>None until <see cref="LoadSituationAsset"/> has called back.</summary>
    public SituationAsset SituationAsset { get; set; } = null!;

    /// <summary>Puts a heroine under a parent in the scene.</summary>
    /// <returns>Ends the load, if she has not come yet.</returns>
    public IDisposable Instantiate(int heroineId, int costumeId, SceneObject parent, Live2DLoadDelegate callback, bool isVisible = true) =>
        Load(heroineId, costumeId, (holder, chara, come) => holder.Initialize(chara, () =>
        {
            if (!parent.Exists())
            {
                holder.Release();
                return;
            }
            index++;
            holder.Object.Parent = parent;
            holder.Place.Position = new Vector3(0, 0, 10 * index);
            come();
        }, isVisible), callback);

    /// <summary>Lets a heroine be drawn into a texture of her own, for a screen to show.</summary>
    /// <returns>Ends the load, if she has not come yet.</returns>
    public IDisposable LoadTexture(int heroineId, int costumeId, Vector2 size, Live2DLoadDelegate callback, bool isActive = true)
    {
        var z = 10 * ++index;
        return Load(heroineId, costumeId, (holder, chara, come) =>
        {
            holder.Place.Position = new Vector3(0, 0, z);
            holder.InitializeTexture(chara, size, isActive);
            come();
        }, callback);
    }

    private IDisposable Load(int heroineId, int costumeId, Action<Live2DCharaController, Live2DChara, Action> initialize, Live2DLoadDelegate callback)
    {
        var holder = live2DPrefab.Copy(Object);
        var isHere = false;
        holder.Load(heroineId, costumeId, template => initialize(holder, template.Exists() ? template.Copy(Object) : Live2DChara.CreateEmpty(), () =>
        {
            isHere = true;
            callback(holder);
        }));
        return Disposable.Create(() =>
        {
            if (!isHere)
                holder.Release();
        });
    }

    /// <summary>The callback comes in any case: without the table heroines have nothing to say.</summary>
    public void LoadSituationAsset(Action? completed)
    {
        if (SituationAsset.Exists())
        {
            completed?.Invoke();
            return;
        }
        this.Once(() => SituationAsset.Exists(), () => completed?.Invoke());
        if (situationCommand is not null)
            return;
        situationCommand = new AssetRequestCommand<SituationAsset>(SituationAssetName);
        situationCommand.RequestAsObservable().Subscribe(asset => SituationAsset = asset, end =>
        {
            if (!end.IsFailure)
                return;
            Run.Log.Exception(end.Exception);
            SituationAsset = new SituationAsset();
        }).AddTo(this);
    }

    protected override void Destroyed()
    {
        situationCommand?.Release(true);
        base.Destroyed();
    }
}
