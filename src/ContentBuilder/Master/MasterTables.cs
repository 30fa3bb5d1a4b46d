/*
 * Gathers written tables, packs them into the bytes of one asset and collects what is wrong on the
 * way. Build takes its rows from a content folder and Read from a single text; both fill a
 * TableSource and hand it to the private constructor. There a TablePacker writes one table after
 * another, the bytes are read back into Assets, and MasterCheck looks at the result together with
 * Origins. Mistakes are gathered, not thrown, so a caller has to look at Mistakes before using
 * Packed.
 */
using BRIO;
using Engine;

namespace ContentBuilder.Master;

/// <summary>The tables of <c>content/Master</c>, packed into one asset, and all that is wrong with them.</summary>
internal sealed class MasterTables
{
    public const string AssetName = "MasterAssets";

    public static readonly string AssetClass = typeof(MasterAssets).FullName!;

    private MasterTables(TableSource source)
    {
        var packed = new MemoryStream();
        var output = new BinaryWriter(packed);
        output.Write7BitEncodedInt((int)MasterAssets.MasterAssetEnvironment.Develop);
        output.Write("");
        var packer = new TablePacker(source, output);
        var origins = new Dictionary<string, SourceRow[]>();
        foreach (var table in typeof(MasterAssets).GetProperties().Where(static property => property.PropertyType.IsSubclassOf(typeof(MasterAssetBase))))
        {
            // A property of type ItemMasterAsset would take its rows from the table "Item", and
            // its columns from the element type of ModelList.
            var name = table.PropertyType.Name.Replace("MasterAsset", "");
            origins[name] = packer.Pack(name, table.PropertyType.GetProperty("ModelList")!.PropertyType.GetElementType()!);
        }
        foreach (var (name, rows) in source.Tables)
            if (!origins.ContainsKey(name) && rows.Count > 0)
                source.Mistakes.Add(rows[0].Wrong($"there is no table {name}"));

        Packed = packed.ToArray();
        Origins = origins;
        // Checked as the game will read it.
        Assets = (MasterAssets)DataAsset.Read(AssetClass, Packed);
        // One written row can stand for many packed ones and fail alike in each; Distinct then
        // leaves one mistake.
        Mistakes = [.. source.Mistakes.Concat(new MasterCheck(Assets, origins).Run()).Distinct()
            .OrderBy(static mistake => mistake.File, StringComparer.Ordinal).ThenBy(static mistake => mistake.Line)];
    }

    public byte[] Packed { get; }
    public MasterAssets Assets { get; }

    /// <summary>By the name of each table, the written row behind each of its rows.</summary>
    public IReadOnlyDictionary<string, SourceRow[]> Origins { get; }

    public IReadOnlyList<Mistake> Mistakes { get; }

    /// <param name="root">The content folder.</param>
    public static MasterTables Build(string root)
    {
        // The order matters: a "[+" section in the files finds only rows that are already there.
        var source = new TableSource();
        HeroineRows.AddTo(source, Path.Combine(root, "Heroines"));
        source.ReadAll(root);
        EveningRows.Fill(source, root);
        // A title is won like an item.
        source.Tables["Item"].AddRange(source.Tables["Degree"].Select(static title => new SourceRow(title.File, title.Line, new()
        {
            ["type"] = "Degree", ["id"] = title.Cells["id"], ["$times"] = title.Cells["times"], ["assetBg"] = "3",
            ["name"] = $"称号「{title.Cells["name"]}」", ["description"] = title.Cells["description"],
        })));
        return new MasterTables(source);
    }

    public static MasterTables Read(string text)
    {
        var source = new TableSource();
        source.Read("Tables.txt", text);
        return new MasterTables(source);
    }
}
