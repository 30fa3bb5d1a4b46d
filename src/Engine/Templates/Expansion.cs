namespace Engine;

/// <summary>
/// Puts together what a file builds on: <c>base="…"</c> starts from another template, whose <c>slot</c> takes the new
/// children and whose marked objects can be changed with <c>set</c>.
/// </summary>
internal sealed class Expansion(Func<string, Markup?> find, List<Mistake> mistakes)
{
    private readonly List<string> open = [];
    private int uses;

    public Markup Expand(Markup element)
    {
        if (element["base"] is not { } name)
            return element.Children.Count == 0 ? element : element.With(children: [.. element.Children.Select(Expand)]);
        if (find(name) is not { } found)
        {
            Report(element, $"no template '{name}'");
            return element.With(attributes: Without(element.Attributes, "base"));
        }
        if (open.Contains(name))
        {
            Report(element, $"'{name}' builds on itself");
            return element.With(attributes: Without(element.Attributes, "base"));
        }
        open.Add(name);
        var start = Expand(found);
        open.RemoveAt(open.Count - 1);

        var changes = element.Children.Where(static child => child.Tag == "set").ToList();
        var added = element.Children.Where(static child => child.Tag != "set").Select(Expand).ToList();
        var used = new HashSet<Markup>();
        // Each use of a template keeps its names to itself, so that the rows of a list don't get in each other's way.
        var names = $"{start.Source}#{++uses}";
        var merged = Merge(start);
        foreach (var change in changes)
            if (!used.Contains(change))
                Report(change, change["id"] is { } id ? $"no id '{id}' in '{name}'" : "set needs an id");
        // New children of a template without a slot stand after its own.
        var children = added.Count > 0 ? [.. merged.Children, .. added] : merged.Children;
        return new Markup
        {
            File = element.File, Line = element.Line, Tag = merged.Tag, Text = merged.Text, Source = element.Source,
            BuiltOn = [.. merged.BuiltOn, merged.Source],
            Attributes = Override(merged.Attributes, Without(element.Attributes, "base")), Children = children,
        };

        Markup Merge(Markup at)
        {
            var children = new List<Markup>();
            foreach (var child in at.Children)
            {
                if (child.Tag != "slot")
                {
                    children.Add(Merge(child));
                    continue;
                }
                var slot = child["name"];
                var taken = added.Where(item => item["slot"] == slot).ToList();
                children.AddRange(taken.Count > 0 ? taken : child.Children);
                added.RemoveAll(taken.Contains);
                // A slot that stays open lets the next template down the line add to it as well.
                children.Add(child);
            }
            var attributes = at.Attributes;
            if (at["id"] is { } id && (at.Source == start.Source || start.BuiltOn.Contains(at.Source)))
                foreach (var change in changes)
                    if (change["id"] == id)
                    {
                        attributes = Override(attributes, change.Attributes);
                        children.AddRange(change.Children);
                        used.Add(change);
                    }
            return at.With(attributes, children, source: at.Source == start.Source ? names : at.Source);
        }
    }

    private static List<(string, string)> Override(IReadOnlyList<(string Name, string Value)> below, IReadOnlyList<(string Name, string Value)> above)
    {
        var result = below.Where(old => !above.Any(item => item.Name == old.Name)).ToList();
        result.AddRange(above);
        return result;
    }

    private static List<(string, string)> Without(IReadOnlyList<(string Name, string Value)> attributes, string name) =>
        attributes.Where(attribute => attribute.Name != name).ToList();

    private void Report(Markup at, string text) => mistakes.Add(new Mistake(at.File, at.Line, text));
}
