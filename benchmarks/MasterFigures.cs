/*
 * Times the opening of the packed bundle of master tables, and then sets the reading and indexing
 * of its values against the least work that could decode the same bytes. Walk goes through the
 * finished tables by reflection and lists the kinds of value in packed order. Parse follows that
 * list over the raw bytes, so the two must agree on the format value by value; one kind too many
 * or too few shifts all reads after it.
 */
using System.Reflection;
using System.Text;
using BRIO;
using ContentBuilder;
using ContentBuilder.Master;
using Engine;

namespace Benchmarks;

internal static class MasterFigures
{
    private enum Kind : byte { Number, Text, Real, Flag }

    public static IEnumerable<Figure> Measure()
    {
        using var run = new Run();
        Run.Log.Printer = static _ => { };
        var tables = MasterTables.Build("content");
        var packed = tables.Packed;
        // A number and a text stand in the packed bytes before the first table.
        var kinds = new List<Kind> { Kind.Number, Kind.Text };
        // The order in which reflection answers the properties has to be the order in which the
        // tables were packed.
        foreach (var table in typeof(MasterAssets).GetProperties().Where(static property => property.PropertyType.IsSubclassOf(typeof(MasterAssetBase))))
            Walk(table.PropertyType.GetProperty("ModelList")!.GetValue(table.GetValue(tables.Assets))!, kinds);
        Kind[] order = [.. kinds];
        var texts = order.Count(static kind => kind == Kind.Text);

        var bundle = Packer.Pack(MasterTables.AssetName, MasterTables.AssetClass, packed);
        yield return Figure.Lasting("Opening the bundle of master tables", () => Bundle.Read(new MemoryStream(bundle)).Dispose(), 300);
        // So short a work must run for a while before all of it is compiled for speed.
        for (var i = 0; i < 1000; i++)
            Load();
        // Load and Parse read the same array, so the ratio shows what building rows and keys adds;
        // it may reach 1.5.
        yield return Figure.Against($"Reading and indexing its {order.Length:#,0} values", Load, () => Parse(packed, order, texts), 1.5);

        void Load() => MasterModelManager.Instance.Setup((MasterAssets)DataAsset.Read(MasterTables.AssetClass, packed));
    }

    /// <summary>Notes which kind of value follows which in the packed tables.</summary>
    private static void Walk(object value, List<Kind> kinds)
    {
        if (value is Array list)
        {
            kinds.Add(Kind.Number);
            foreach (var item in list)
                Walk(item, kinds);
        }
        else if (value.GetType().Name.EndsWith("Model", StringComparison.Ordinal))
            foreach (var field in value.GetType().GetConstructors().MaxBy(static made => made.GetParameters().Length)!.GetParameters())
                Walk(value.GetType().GetProperty(field.Name!, BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Instance)!.GetValue(value)!, kinds);
        else if (value is Color)
            kinds.AddRange([Kind.Real, Kind.Real, Kind.Real, Kind.Real]);
        else
            kinds.Add(value switch { string => Kind.Text, float => Kind.Real, bool => Kind.Flag, _ => Kind.Number });
    }

    /// <summary>Reads every value and puts it beside the one before: no rows, no tables, no keys.</summary>
    private static (int[], string[]) Parse(byte[] packed, Kind[] order, int textCount)
    {
        // Everything but text lands in the numbers, so the two sizes add up to the length of the
        // order.
        var (numbers, texts) = (new int[order.Length - textCount], new string[textCount]);
        var (at, number, text) = (0, 0, 0);
        foreach (var kind in order)
            switch (kind)
            {
                case Kind.Number:
                    numbers[number++] = Number();
                    break;
                case Kind.Text:
                    // The length counts bytes of UTF-8, not characters.
                    var length = Number();
                    texts[text++] = Encoding.UTF8.GetString(packed, at, length);
                    at += length;
                    break;
                case Kind.Real:
                    // The four bytes are kept as raw bits, as turning them into a float would add
                    // nothing to the comparison.
                    numbers[number++] = BitConverter.ToInt32(packed, at);
                    at += sizeof(float);
                    break;
                default:
                    numbers[number++] = packed[at++];
                    break;
            }
        return (numbers, texts);

        // Seven bits a byte, the lowest first, and a byte under 0x80 ends the number. 0xAC 0x02
        // gives 0x2C = 44, then 2 << 7 = 256, together 300.
        int Number()
        {
            var value = 0;
            for (var shift = 0; ; shift += 7)
            {
                var part = packed[at++];
                value |= (part & 0x7F) << shift;
                if (part < 0x80)
                    return value;
            }
        }
    }
}
