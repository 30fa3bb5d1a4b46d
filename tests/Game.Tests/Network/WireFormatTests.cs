/*
 * Describes the wire format by reflection and compares it with a written copy, so that a renamed
 * field or path is noticed. Commands and SharedRecords choose the types, Lines turns each into
 * text, and Fields and NameOf write the members and types in it. Two more tests use the same list
 * of commands: one looks for commands without a handler on the server, the other for fields that
 * are null in a new request or answer.
 */
using System.Reflection;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Network;

/// <summary>
/// The server knows commands by their paths and values by their names, and no compiler would notice if one changed here
/// alone. So <c>wire.txt</c> says it all a second time: each command as path(request): answer, the records of a class
/// below it, a type only where it changes.
/// </summary>
public class WireFormatTests
{
    private static readonly Type[] Types = typeof(CommandBase).Assembly.GetTypes();

    /// <summary>
    /// Takes direct subclasses only. They are sorted by path with ordinal comparison, so the order
    /// does not depend on the culture, and both wire.txt and the list of unsent commands have to
    /// follow it.
    /// </summary>
    private static readonly Type[] Commands =
        [.. Types.Where(type => type.BaseType == typeof(CommandBase)).OrderBy(PathOf, StringComparer.Ordinal)];

    /// <summary>
    /// These come after the commands in wire.txt, sorted by name instead of path.
    /// </summary>
    private static readonly Type[] SharedRecords =
        [.. Types.Where(type => type.IsSealed && type.IsDefined(typeof(WireAttribute), inherit: false))
            .OrderBy(type => type.Name, StringComparer.Ordinal)];

    private static readonly Dictionary<Type, string> Keywords = new()
    {
        [typeof(int)] = "int", [typeof(long)] = "long", [typeof(bool)] = "bool", [typeof(string)] = "string",
    };

    [Fact]
    public void Commands_and_records_are_what_the_server_expects()
    {
        var expected = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Network", "wire.txt"));
        var actual = Commands.Concat(SharedRecords).SelectMany(Lines).ToArray();
        // Runs to the end of the longer list. Past the end of the shorter one the line is null, so
        // a missing or surplus line fails too and is shown as "nothing more". The first difference
        // stops the test.
        for (var i = 0; i < Math.Max(expected.Length, actual.Length); i++)
        {
            var (line, found) = (expected.ElementAtOrDefault(i), actual.ElementAtOrDefault(i));
            Assert.True(line == found, $"""
                tests/Game.Tests/Network/wire.txt:{i + 1} says
                {line ?? "nothing more"}
                but the commands say
                {found ?? "nothing more"}
                If that is meant, change the line. Saved games and the server must still understand it.
                """);
        }
    }

    /// <summary>Without its handler, a player who taps reads that the command is still being built.</summary>
    [Fact]
    public void The_server_answers_every_command_that_the_game_sends()
    {
        // Compared as a whole and in order: a command that gets its handler has to leave this
        // list, and a new one without a handler fails the test.
        string[] neverSent =
        [
            "album", "card/info", "card/lock", "card/panel_release", "card/tree_release", "exchange/item_list", "portal/reward_get", "resume",
            "shop/special_product_list",
        ];
        // Handlers are created only to read their paths, so each needs a constructor without
        // parameters.
        var answered = typeof(Handler).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(Handler)) && !type.IsAbstract)
            .Select(static type => ((Handler)Activator.CreateInstance(type)!).Path);
        Assert.Equal(neverSent, Commands.Select(PathOf).Except(answered));
    }

    /// <summary>So no caller has to test for it, even on an answer that was made by hand.</summary>
    [Fact]
    public void Nothing_in_a_new_request_or_answer_is_null()
    {
        foreach (var command in Commands)
        {
            CheckFilled(((CommandBase)Activator.CreateInstance(command)!).Request);
            CheckFilled(Activator.CreateInstance(command.GetNestedType("ResponseBody")!)!);
        }

        // Walks down into nested records and stops at plain values and arrays. An array has to
        // exist, but its elements are not looked at.
        static void CheckFilled(object record)
        {
            foreach (var field in record.GetType().GetFields())
            {
                var value = field.GetValue(record);
                Assert.True(value is not null, $"{field.DeclaringType}.{field.Name}");
                if (value is not (int or long or bool or string or Array))
                    CheckFilled(value);
            }
        }
    }

    /// <summary>
    /// The path is an instance property, so a command must be creatable without arguments.
    /// </summary>
    private static string PathOf(Type command) => ((CommandBase)Activator.CreateInstance(command)!).ApiName;

    /// <summary>
    /// A type with a ResponseBody is a command and gets path, request and answer; any other gives
    /// just its name. Their nested records follow, indented. TrimEnd removes the space that an
    /// answer without fields would leave after the colon.
    /// </summary>
    private static IEnumerable<string> Lines(Type type)
    {
        yield return type.GetNestedType("ResponseBody") is { } response
            ? $"{PathOf(type)}({Fields(type.GetNestedType("RequestBody")!, type)}): {Fields(response.GetNestedType("BasicData")!, type)}".TrimEnd()
            : type.Name;
        foreach (var record in Inside(type).Where(record => !IsBody(record)).OrderBy(record => NameOf(record, type), StringComparer.Ordinal))
            yield return $"    {NameOf(record, type)}: {Fields(record, type)}";
    }

    /// <summary>
    /// Lists nested public types at any depth, each before those inside it.
    /// </summary>
    private static IEnumerable<Type> Inside(Type type) => type.GetNestedTypes().SelectMany(inner => Inside(inner).Prepend(inner));

    /// <summary>
    /// These classes only wrap a request or an answer, so they get no line and do not appear in the
    /// names of others.
    /// </summary>
    private static bool IsBody(Type record) => record.Name is "RequestBody" or "ResponseBody" or "BasicData" or "Answer";

    /// <summary>In the order of the wire, the base class first, without what all commands share.</summary>
    private static string Fields(Type record, Type home)
    {
        var levels = new Stack<Type>();
        // Climbs from the record to its bases and stops before object or a base that CommandBase
        // itself declares. The stack then hands the levels back with the base first.
        for (var level = record; level != typeof(object) && level.DeclaringType != typeof(CommandBase); level = level.BaseType!)
            levels.Push(level);
        // DeclaredOnly keeps a field from being listed again at each level that inherits it.
        var fields = levels.SelectMany(level => level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)).ToArray();
        // Two ints and a string come out as "int a, b, string c": a type is written only if the
        // field before has another.
        return string.Join(", ", fields.Select((field, i) =>
            i > 0 && fields[i - 1].FieldType == field.FieldType ? field.Name : $"{NameOf(field.FieldType, home)} {field.Name}"));
    }

    private static string NameOf(Type type, Type home)
    {
        if (type.IsArray)
            return NameOf(type.GetElementType()!, home) + "[]";
        if (Keywords.TryGetValue(type, out var keyword))
            return keyword;
        var outer = type.DeclaringType!;
        // A record directly in the command or in one of its bodies goes by its bare name. One that
        // lies deeper carries the names of its holders, as a Skill inside HeroineData becomes
        // HeroineData.Skill.
        return outer == home || IsBody(outer) ? type.Name : $"{(outer.DeclaringType is null ? outer.Name : NameOf(outer, home))}.{type.Name}";
    }
}
