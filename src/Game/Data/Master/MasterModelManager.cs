using Quill;

namespace BRIO;

/// <summary>
/// The tables of the game's design, read from one asset at the start, with the design values and current events that the
/// server sends. Nothing is ever written back.
/// </summary>
public sealed partial class MasterModelManager : SingletonClass<MasterModelManager>
{
    public const float SubDeckParamDivision = 10;

    private const string BundleName = "MasterAssets";

    private MasterAssets master = new();
    private MasterIndex index = new(new MasterAssets());
    private Dictionary<StaminaType, StaminaMasterModel> staminas = [];

    public bool IsAssetValid { get; private set; }

    // From the server; rates as factors
    public RecordingSubCardLimitMasterModel[] RecordingSubCardLimitMasterList { get; private set; } = [];
    public RecordingProperEffectMasterModel[] RecordingProperEffectMasterList { get; private set; } = [];
    public float RecordingLinkBonusEffectRate { get; private set; }

    /// <summary>The most cards that a player can ever store, and the gems for each step towards them.</summary>
    public int CardMax { get; private set; }
    public int CardMaxCost { get; private set; }

    /// <summary>Coins for bonds experience beyond the highest level.</summary>
    public float PortalOverExpChangeRate { get; private set; }

    /// <summary>How a card's parameters bend between its first and its highest level.</summary>
    public float TrainingCoefficient { get; private set; }

    /// <summary>Reads and indexes the tables. Nothing may be looked up before <paramref name="completedEvent"/>.</summary>
    public void Load(Action? completedEvent) => Run.Bundles.Open(BundleName, () =>
    {
        Setup(Run.Assets.Find<MasterAssets>(BundleName)!);
        completedEvent?.Invoke();
    }, static error => PopupManager.Instance.ErrorCritical(error));

    /// <summary>Indexes the tables.</summary>
    public void Setup(MasterAssets assets)
    {
        if (assets.Environment != MasterAssets.MasterAssetEnvironment.None)
            QuillDebug.Log($"マスター環境: {assets.Environment}");
        if (assets.UpdateTime != "")
            QuillDebug.Log("マスター更新日時: " + assets.UpdateTime);
        master = assets;
        index = new MasterIndex(assets);
        IsAssetValid = true;
    }

    /// <summary>Takes the design values that come with the player's state, all of them anew.</summary>
    public void SetMaster(Api.Common.MasterData data)
    {
        staminas = data.stamina_list.Select(static stamina => new StaminaMasterModel(stamina)).ToDictionary(static stamina => stamina.Type);
        RecordingSubCardLimitMasterList = Array.ConvertAll(data.recording_sub_card_limit_list, static limit => new RecordingSubCardLimitMasterModel(limit));
        RecordingProperEffectMasterList = Array.ConvertAll(data.recording_proper_effect_list, static effect => new RecordingProperEffectMasterModel(effect));
        RecordingLinkBonusEffectRate = data.recording_link_bonus_rate / 1000f;
        CardMax = data.card_max;
        CardMaxCost = data.card_max_cost;
        PortalOverExpChangeRate = data.portal_over_exp_change_rate / 1000f;
        TrainingCoefficient = data.training_coefficient / 1000f;
    }

    /// <summary>The row of a key; none, and a line in the log, if there is none.</summary>
    private static TRow? Get<TKey, TRow>(TKey key, Dictionary<TKey, TRow> rows) where TKey : notnull where TRow : class
    {
        if (rows.TryGetValue(key, out var row))
            return row;
        LogMissing<TRow>(key);
        return null;
    }

    private static void LogMissing<TRow>(object key) =>
        QuillDebug.LogError(string.Format("Master is not found. \nType = {0}, id = {1}(0x{1:x})", typeof(TRow).FullName, key));
}
