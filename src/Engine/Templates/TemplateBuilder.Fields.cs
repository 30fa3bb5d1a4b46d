/*
 * Writes objects and assets into the component fields that markup names by a path. FindOwner
 * climbs from an element to a component that has the first name of the path, and BindPath follows
 * the rest and stores the value. The value comes from a callback, since what to look for depends
 * on the type of the field at the end. Build calls Bind after the links have run, and CheckFilled
 * at the very end.
 */
namespace Engine;

/// <summary>Hands what markup names to the fields of components.</summary>
internal sealed partial class TemplateBuilder
{
    /// <summary>Hands an element to the fields it names, on the nearest component around it that has them.</summary>
    private void Bind(Markup element, SceneObject item)
    {
        if (element["field"] is not { } fields)
            return;
        foreach (var field in fields.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (FindOwner(element, item, field) is { } owner)
                BindPath(element, owner, field, type => Held(element, type, item));
    }

    private void BindTemplate(Markup element, SceneObject item)
    {
        // Waits among the links, which run after Build has handed out the root, so templates that
        // name each other can be found. The search starts at item itself, as a template element
        // makes no object of its own.
        links.Add(() =>
        {
            foreach (var field in (element["field"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
                if (FindOwner(element, item, field, itself: true) is { } owner)
                    BindPath(element, owner, field, type => FindAsset(element, type, element["ref"] ?? ""));
        });
    }

    private object? FindOwner(Markup element, SceneObject item, string field, bool itself = false)
    {
        var first = field.Split('.')[0];
        for (var at = itself ? item : item.Parent; at is not null; at = at.Parent)
        {
            var markup = origins[at];
            // Objects of another source in between are passed over, so that a field name isn't
            // caught by a template nested around the element.
            if (markup.Source != element.Source && !markup.BuiltOn.Contains(element.Source))
                continue;
            var owners = at.ComponentList.FindAll(component => Members.Of(component.GetType()).Find(first) is not null);
            if (owners.Count > 1)
            {
                Report(element, $"'{field}' is a field of both {owners[0].GetType().FullName} and {owners[1].GetType().FullName}");
                return null;
            }
            if (owners.Count == 1)
                return owners[0];
            // This object is the outermost one of the element's own template, and names reach no
            // further up.
            if (markup.BuiltOn.Contains(element.Source))
                break;
        }
        var around = item.Parent?.ComponentList.LastOrDefault()?.GetType().FullName ?? item.Parent?.Name ?? "this template";
        Report(element, $"no field '{field}' on {around}");
        return null;
    }

    private void BindPath(Markup element, object owner, string path, Func<Type, object?> find)
    {
        var names = path.Split('.');
        // For "param.icon" this loop steps into "param", making the record if it is null; "icon"
        // is written below.
        foreach (var name in names[..^1])
        {
            var step = Members.Of(owner.GetType()).Find(name)!;
            var inner = step.Get(owner);
            if (inner is null)
                step.Set(owner, inner = Activator.CreateInstance(step.Type, nonPublic: true)!);
            owner = inner;
        }
        if (Members.Of(owner.GetType()).Find(names[^1]) is not { } member)
        {
            Report(element, $"no field '{names[^1]}' on {owner.GetType().FullName}");
            return;
        }
        // A list grows by one for each element that names it, and find gets the type of its
        // elements: List<Call> asks for a Call.
        if (Lists.ElementOf(member.Type) is { } type)
            Lists.Append(owner, member, type, find(type));
        else
            member.Set(owner, find(member.Type));
    }

    private void CheckFilled(Markup element, Component component)
    {
        foreach (var member in Members.Of(component.GetType()).All)
            if (member.IsRequired && member.Get(component) is null)
                Report(element, $"{component.GetType().FullName}.{member.Name} is not filled");
    }
}
