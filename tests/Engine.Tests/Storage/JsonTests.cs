/*
 * Pins down the text that Json makes of records and what it accepts back. The nested classes cover
 * the cases: inherited, private, skipped and generated fields, a type without an empty
 * constructor, and types that hold themselves. Write fills in whatever is unset, Read and ReadInto
 * are strict about kinds but leave absent fields alone, and ReadSaved skips what does not fit.
 */
using System.Text;
using System.Text.Json;
using Xunit;

namespace Engine.Tests.Storage;

public sealed class JsonTests
{
    private enum Kind { Plain, Rare }

    private class Base
    {
        public int first = 1;
        [Stored] private bool hidden;
        /// <summary>
        /// Private and not marked as stored, so it must not turn up in the text.
        /// </summary>
        private int never = 5;
        public bool Hidden { get => hidden && never == 5; set => hidden = value; }
    }

    private sealed class Stamp
    {
        public static int Made;
        /// <summary>
        /// Counts the instances made, which lets a test see when Json creates a Stamp by itself.
        /// </summary>
        public int number = ++Made;
        public string? note = null;
    }

    /// <summary>
    /// It has no constructor without parameters, so a piece read without a size has 0.
    /// </summary>
    private sealed class Piece(int size)
    {
        public int size = size;
        public string? label;
    }

    private sealed class Whole : Base
    {
        public string? text;
        /// <summary>
        /// Both ways of marking a property store its backing field, and the text carries that
        /// field's generated name.
        /// </summary>
        [Stored] public string Name { get; private set; } = "";
        [field: Stored] public long Fixed { get; } = 1L << 60;
        public Kind kind = Kind.Rare;
        public Color colour = new(1, 0.5f, 0.1f);
        public int[]? numbers;
        public List<Piece>? pieces;
        public Stamp? stamp;
        [NonSerialized] public Action? Changed = null;

        public void Rename(string name) => Name = name;
    }

    [Fact]
    public void Every_field_is_written_in_its_order_and_nothing_is_unset()
    {
        // The numbers in the expected texts depend on this. Each write makes a new Stamp for the
        // unset field, 1 and then 2, so the made one is not kept in the record.
        Stamp.Made = 0;
        var record = new Whole { Hidden = true };
        record.Rename("声\"優");
        // Fields of the base class come first, an enum is written as its number, and characters
        // outside ASCII stay as they are.
        const string Start = """{"first":1,"hidden":true,"text":"","<Name>k__BackingField":"声\"優","<Fixed>k__BackingField":"""
            + """1152921504606846976,"kind":1,"colour":{"r":1,"g":0.5,"b":0.1,"a":1}""";
        Assert.Equal(Start + ""","numbers":[],"pieces":[],"stamp":{"number":1,"note":""}}""", Json.Write(record));
        record.numbers = [3, -4];
        // A null entry is written like an empty piece.
        record.pieces = [new Piece(2) { label = "<b>" }, null!];
        Assert.Equal(Start + ""","numbers":[3,-4],"pieces":[{"size":2,"label":"<b>"},{"size":0,"label":""}],"stamp":{"number":2,"note":""}}""",
            Encoding.UTF8.GetString(Json.WriteBytes(record)));
    }

    [Fact]
    public void What_a_text_leaves_out_keeps_what_the_constructor_gave()
    {
        // Unknown names are skipped, names differ by case, null leaves the value alone, and zero
        // bytes after the text are allowed.
        var read = Json.Read<Whole>("""
            {
              "stamp":{"note":"x","unknown":[1,{"a":2}]},"Text":"other case","pieces":[{"label":"a"},{"size":7}],"colour":{"a":0},"kind":null,
              "<Fixed>k__BackingField":2
            }
            """ + "\0\0\0");
        Assert.Equal(("", "", 1, Kind.Rare, 2L), (read.text, read.Name, read.first, read.kind, read.Fixed));
        Assert.Equal("x", read.stamp!.note);
        // The exact number depends on which tests ran before.
        Assert.True(read.stamp.number > 0);
        Assert.Equal([(0, "a"), (7, "")], read.pieces!.Select(piece => (piece.size, piece.label!)));
        Assert.Equal(new Color(1, 0.5f, 0.1f, 0), read.colour);
        Assert.Empty(read.numbers!);

        read.numbers = [1];
        // The Stamp already there is filled and not replaced, so its note survives.
        Json.ReadInto(read, """{"text":"new","stamp":{"number":9}}""");
        Assert.Equal(("new", 9, "x", 1), (read.text, read.stamp.number, read.stamp.note, read.numbers.Length));
    }

    [Fact]
    public void A_record_reads_back_as_it_was()
    {
        var record = new Whole { first = int.MinValue, text = "a\u3000b\n😀", numbers = [1, 2], stamp = new Stamp { number = 3 } };
        // The texts are compared because the classes have no equality by value.
        Assert.Equal(Json.Write(record), Json.Write(Json.Read<Whole>(Json.Write(record))));
    }

    /// <summary>
    /// A wrong kind of value, a number beyond int, a cut text and a second value after the record
    /// must all throw. In the row with the hint "Base" the message is searched for "first".
    /// </summary>
    [Theory]
    [InlineData("""{"first":"1"}""", "Base")]
    [InlineData("""{"first":99999999999}""", "first")]
    [InlineData("""{"stamp":[]}""", "Stamp")]
    [InlineData("""{"numbers":{}}""", "list")]
    [InlineData("""{"first":1""", "")]
    [InlineData("""{"first":1} {}""", "")]
    [InlineData("[]", "Whole")]
    [InlineData("", "")]
    [InlineData("\u0002ȩ\u0001", "")]
    public void A_text_that_is_not_the_record_fails(string text, string hint) =>
        Assert.Contains(hint == "Base" ? "first" : hint, Assert.ThrowsAny<JsonException>(() => Json.Read<Whole>(text)).Message);

    /// <summary>What a player saved once is not lost because one field of it has changed.</summary>
    [Fact]
    public void Of_what_an_earlier_version_saved_everything_that_fits_is_kept()
    {
        const string saved = """
            {"first":"1","text":{"a":[1,2]},"gone":[{}],"colour":{"r":"red"},"numbers":[1,"2"],
            "pieces":[{"size":"2","label":"a"},{"size":3}],"stamp":[[]],"kind":0}
            """;
        var record = Json.ReadSaved<Whole>(Encoding.UTF8.GetBytes(saved));
        // One entry of the wrong kind empties the whole list of numbers, whereas a piece loses
        // only the field that does not fit.
        Assert.Equal((1, "", 1, 0, Kind.Plain), (record.first, record.text, record.colour.R, record.numbers!.Length, record.kind));
        Assert.Equal([(0, "a"), (3, "")], record.pieces!.Select(static piece => (piece.size, piece.label)));
        // Without its last nine characters the text has no closing brace; broken JSON fails even
        // here.
        Assert.ThrowsAny<JsonException>(static () => Json.ReadSaved<Whole>(Encoding.UTF8.GetBytes(saved[..^9])));
    }

    /// <summary>
    /// Unset objects are written as new ones, so this type would never come to an end, even with
    /// next being null. Tree can be written because an unset list becomes an empty one.
    /// </summary>
    private sealed class Endless { public Endless? next = null; }
    private sealed class Tree { public Tree[]? branches; public int leaves; }

    [Fact]
    public void A_record_may_hold_a_list_of_its_kind_but_not_itself()
    {
        Assert.Equal("""{"branches":[{"branches":[],"leaves":2}],"leaves":0}""", Json.Write(new Tree { branches = [new Tree { leaves = 2 }] }));
        Assert.Throws<NotSupportedException>(() => Json.Write(new Endless()));
    }
}
