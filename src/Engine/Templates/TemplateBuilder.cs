/*
 * Builds a tree of objects and components from markup, or fills a data asset or a plain record
 * from it. MakeObject works from the top down: components, styles, the element's own attributes,
 * then children. What refers to something else is queued in links, and what must go through a
 * finished part in shortcuts. Build then runs its phases in a fixed order: links, Bind, shortcuts,
 * the check for empty fields. Report collects mistakes and lets the work go on, while an unknown
 * data asset class throws.
 */
namespace Engine;

/// <summary>Makes the objects of a template out of its markup, and collects every mistake on the way.</summary>
internal sealed partial class TemplateBuilder(Assets assets, List<Mistake> mistakes)
{
    private readonly List<(Markup Element, SceneObject Object)> built = [];
    /// <summary>
    /// The markup that each object came from. Apply replaces an entry to add the reach of a style,
    /// so FindOwner must ask here and not in built.
    /// </summary>
    private readonly Dictionary<SceneObject, Markup> origins = [];
    /// <summary>
    /// The source is part of the key, so two uses of one template can hold the same id side by
    /// side.
    /// </summary>
    private readonly Dictionary<(string Source, string Id), SceneObject> ids = [];
    /// <summary>
    /// Lookups of ids, assets and methods, which may point to objects that are made later than the
    /// element naming them.
    /// </summary>
    private readonly List<Action> links = [];
    /// <summary>
    /// Writes and checks that need the links and fields in place. Links may still add to them.
    /// </summary>
    private readonly List<Action> shortcuts = [];

    /// <param name="file">The markup of the objects.</param>
    /// <param name="made">Called once all objects are there, before they refer to anything: templates may name each other.</param>
    public SceneObject Build(Markup file, Action<SceneObject>? made = null)
    {
        var root = MakeObject(new Expansion(assets.FindMarkup, mistakes).Expand(file), null);
        made?.Invoke(root);
        // A link may add to shortcuts but not to links, since a List that grows during its own
        // foreach throws.
        foreach (var link in links)
            link();
        // After the links, so a field attribute overwrites, or for a list extends, what a link has
        // set.
        foreach (var (element, item) in built)
            Bind(element, item);
        foreach (var shortcut in shortcuts)
            shortcut();
        // Last, because links, Bind and shortcuts may all still fill a required field.
        foreach (var (element, item) in built)
            foreach (var component in item.ComponentList)
                CheckFilled(element, component);
        return root;
    }

    /// <summary>Fills a data asset, whose element names its class, and then with what the installation sets of its own.</summary>
    public DataAsset BuildData(Markup file, Markup? own = null)
    {
        if (file["class"] is not { } name || TypeNames.Find(name) is not { } type || !typeof(DataAsset).IsAssignableFrom(type))
            throw new MarkupException([new Mistake(file.File, file.Line, $"no data asset class '{file["class"]}'")]);
        var asset = (DataAsset)Activator.CreateInstance(type, nonPublic: true)!;
        FillRecord(file, asset, null);
        // Written second, so its attributes win; a list that it names replaces the whole list
        // instead of adding to it.
        if (own is not null)
            FillRecord(own, asset, null);
        foreach (var link in links)
            link();
        return asset;
    }

    /// <summary>Fills the public properties of a plain record.</summary>
    public void FillPlain(Markup element, object record)
    {
        FillRecord(element, record, null);
        foreach (var link in links)
            link();
        // Without this, filling another record with the same builder would run the old links
        // again.
        links.Clear();
    }

    private SceneObject MakeObject(Markup element, SceneObject? parent)
    {
        var item = new SceneObject(element["name"] ?? element["id"] ?? element["field"]?.Split(' ')[0] ?? element.Tag, null);
        // Parent and origin must be set before the children are made: a list child already climbs
        // through both in FindOwner.
        parent?.AdoptSilently(item);
        built.Add((element, item));
        origins[item] = element;
        // The first object keeps the id; the second is built all the same, but can't be found by
        // it.
        if (element["id"] is { } id && !ids.TryAdd((element.Source, id), item))
            Report(element, $"id '{id}' stands twice");

        var names = (element["component"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var main = AddMain(element, item, names);
        // The last named component that could be added becomes the main one, which is asked first
        // for attributes and text.
        foreach (var name in names)
            main = AddNamed(element, item, name) ?? main;

        // From the general to the particular, as later writes win: the tag's common style, the
        // named styles in their written order, then the element's own attributes. Margins add up
        // instead.
        if (assets.FindStyle(element.Tag, "") is { } common)
            Apply(common, item, main);
        foreach (var style in (element["style"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (assets.FindStyle(element.Tag, style) is { } found)
                Apply(found, item, main);
            else
                Report(element, $"no style '{style}' for {element.Tag}");
        Fill(element, item, main);
        foreach (var child in element.Children)
            MakeChild(child, item);
        return item;
    }

    /// <summary>The parts that a style brings belong to this one widget: their names reach up to it and no further.</summary>
    private void Apply(Markup style, SceneObject item, Component? main)
    {
        // The count tells widgets apart, since it has grown by the time the next one is made: the
        // seventh object gets a reach ending in "on 7", the eighth one in "on 8".
        var reach = $"{style.Source} on {built.Count}";
        style = style.Within(reach);
        // Lets FindOwner accept this widget as the owner for parts of the style, and stop there.
        origins[item] = origins[item].With(builtOn: [.. origins[item].BuiltOn, reach]);
        Fill(style, item, main);
        foreach (var child in style.Children)
            MakeChild(child, item);
    }

    private void MakeChild(Markup child, SceneObject item)
    {
        switch (child.Tag)
        {
            // Expansion leaves slots in place for further templates; here they make no object.
            case "slot":
                break;
            case "with":
                if (child["class"] is not { } name)
                    Report(child, "with needs a class");
                else if (AddNamed(child, item, name) is { } component)
                    FillRecord(child, component, item);
                break;
            case "list":
                // Inside of a popup's frame it reaches the popup, as a field does.
                var list = child["of"] ?? "";
                // The object's own components are asked first, because FindOwner begins at the
                // parent.
                var own = item.ComponentList.Find(component => Members.Of(component.GetType()).Find(list) is not null);
                if ((own ?? FindOwner(child, item, list)) is { } owner)
                    FillList(child, owner, item);
                break;
            case "template":
                BindTemplate(child, item);
                break;
            default:
                MakeObject(child, item);
                break;
        }
    }

    private Component? AddMain(Markup element, SceneObject item, string[] others)
    {
        // These make a bare object. Without a main component, attributes go to the last added
        // component that has the member.
        if (element.Tag is "object" or "scene" or "popup")
            return null;
        if (TypeNames.Find(element.Tag) is { } type && typeof(Component).IsAssignableFrom(type))
            // A component of a class derived from the widget's takes its place.
            return others.Any(name => TypeNames.Find(name)?.IsSubclassOf(type) == true) ? null : AddType(item, type);
        Report(element, $"no widget '{element.Tag}'");
        return null;
    }

    private Component? AddNamed(Markup element, SceneObject item, string name)
    {
        // An abstract class can't be created, so it is reported like an unknown one.
        if (TypeNames.Find(name) is { IsAbstract: false } type && typeof(Component).IsAssignableFrom(type))
            return AddType(item, type);
        Report(element, $"no component class '{name}'");
        return null;
    }

    /// <summary>
    /// Attaches what the component needs before the component itself, and the needs of those before
    /// them. A component of a derived class meets a need too. Needs must not run in a circle, since
    /// a component isn't in the list until its own needs are.
    /// </summary>
    private static Component AddType(SceneObject item, Type type)
    {
        var component = (Component)Activator.CreateInstance(type, nonPublic: true)!;
        foreach (var needed in ComponentType.Of(component).Needs)
            if (!item.ComponentList.Exists(needed.IsInstanceOfType))
                AddType(item, needed);
        item.AttachSilently(component);
        return component;
    }

    /// <summary>Attributes go to the object, else to its own component, else to those that came along with it.</summary>
    private void Fill(Markup element, SceneObject item, Component? main)
    {
        // The sort is stable: "size" and "width" share a rank and apply as written, while "margin"
        // comes after both.
        foreach (var (name, value) in element.Attributes.OrderBy(static attribute => PlacementText.Order(attribute.Name)))
        {
            // These describe the style and not the widget; "for" would otherwise be reported as an
            // unknown attribute.
            if (element.Tag == "style" && name is "name" or "for")
                continue;
            if (PlacementText.Apply(item, name, value, out var expected))
            {
                if (expected is not null)
                    Report(element, $"{name}=\"{value}\" should be {expected}");
                continue;
            }
            var first = name.Split('.')[0];
            // Only the first name of a path picks the owner: "param.bgmId" goes to the component
            // that has "param". The main one wins over the others, and among those the one added
            // last.
            var owner = main is not null && Members.Of(main.GetType()).Find(first) is not null ? main
                : item.ComponentList.LastOrDefault(component => Members.Of(component.GetType()).Find(first) is not null);
            if (owner is null)
                Report(element, $"no attribute '{name}' on {main?.GetType().FullName ?? element.Tag}");
            else
                SetPath(element, owner, name, value, item);
        }
        if (element.Text.Length > 0)
        {
            // The text is stored without being parsed, so the member must be able to hold a
            // string. A written backslash and n become a line break.
            if (main is not null && Members.Of(main.GetType()).Find("text") is { } text)
                Put(element, text, main, element.Text.Replace("\\n", "\n"));
            else
                Report(element, "text has no place here");
        }
    }

    private void FillRecord(Markup element, object target, SceneObject? item)
    {
        // "class" and "of" choose the type or the list and aren't members of the record.
        foreach (var (name, value) in element.Attributes)
            if (name is not ("class" or "of"))
                SetPath(element, target, name, value, item);
        foreach (var child in element.Children)
            if (child.Tag == "list")
                FillList(child, target, item);
            else
                Report(child, $"expected a list here, not '{child.Tag}'");
    }

    private void FillList(Markup element, object target, SceneObject? item) => FillList(element, element["of"] ?? "", target, item);

    private void FillList(Markup element, string name, object target, SceneObject? item)
    {
        // "schedule.dataList": a list of a record that is there already.
        if (name.IndexOf('.') is > 0 and var dot && Members.Of(target.GetType()).Find(name[..dot])?.Get(target) is { } inner)
        {
            FillList(element, name[(dot + 1)..], inner, item);
            return;
        }
        // A dotted name whose record is null ends here too: no member bears the whole path, so it
        // is reported.
        if (Members.Of(target.GetType()).Find(name) is not { } member || Lists.ElementOf(member.Type) is not { } type)
        {
            Report(element, $"no list '{name}' on {target.GetType().FullName}");
            return;
        }
        var children = element.Children;
        // The list is stored at full length first, with null where an element has a "value", and
        // these places are filled by index. A lookup may run much later, and so can't hold up the
        // rest: with a reference in the middle, the list is [a, null, c] until the links run.
        member.Set(target, Lists.Make(member.Type, type, [.. children.Select(child => child["value"] is null ? MakeRecord(child, type, item) : null)]));
        for (var i = 0; i < children.Count; i++)
            if (children[i]["value"] is { } text)
            {
                // The loop shares one i among its rounds; a link run later would see it at
                // children.Count.
                var index = i;
                SetValue(children[i], type, text, item, value => Lists.Put(target, member, index, value));
            }
    }

    private object MakeRecord(Markup element, Type type, SceneObject? item)
    {
        var record = Activator.CreateInstance(type, nonPublic: true)!;
        FillRecord(element, record, item);
        return record;
    }

    /// <summary>Sets <c>param.bgmId</c> as well as <c>color</c>; records on the way are made where they are missing.</summary>
    private void SetPath(Markup element, object target, string path, string value, SceneObject? item)
    {
        // For "param.bgmId" the name is "param", and the method calls itself with "bgmId" on the
        // record held there.
        var dot = path.IndexOf('.');
        var name = dot < 0 ? path : path[..dot];
        if (Members.Of(target.GetType()).Find(name) is not { } member)
        {
            Report(element, $"no attribute '{name}' on {target.GetType().FullName}");
            return;
        }
        if (dot < 0)
        {
            SetValue(element, member.Type, value, item, read => Put(element, member, target, read));
            return;
        }
        // A missing record is made, but a missing component isn't, as it would belong to no
        // object.
        var inner = member.Get(target) ?? (typeof(Component).IsAssignableFrom(member.Type) ? null : Activator.CreateInstance(member.Type, nonPublic: true));
        if (inner is null)
        {
            Report(element, $"'{name}' on {target.GetType().FullName} is empty");
            return;
        }
        SetPath(element, inner, path[(dot + 1)..], value, item);
        // Get hands out a boxed copy of a struct, so the changed copy must be written back; a
        // record made above is stored here for the first time.
        if (!typeof(Component).IsAssignableFrom(member.Type))
            member.Set(target, inner);
    }

    /// <summary>A short attribute, such as a button's text, waits for the part that it writes to.</summary>
    private void Put(Markup element, Member member, object target, object? value)
    {
        if (member.IsCopied)
            member.Set(target, value);
        else
            shortcuts.Add(() =>
            {
                // Reading the value back shows whether it arrived: a member that passes it on to a
                // missing part gives back something else.
                member.Set(target, value);
                if (!Equals(member.Get(target), value))
                    Report(element, $"{target.GetType().FullName} has no part that shows its {member.Name.ToLowerInvariant()}");
            });
    }

    /// <summary>
    /// Text that can be read on the spot is set at once; calls, ids and assets wait in links. So
    /// set may run long after this returns, and must not rely on variables that change meanwhile.
    /// </summary>
    private void SetValue(Markup element, Type type, string text, SceneObject? item, Action<object?> set)
    {
        if (ValueText.CanRead(type))
        {
            if (ValueText.Read(type, text) is { } value)
                set(value);
            else
                Report(element, $"\"{text}\" should be {ValueText.Describe(type)}");
            return;
        }
        if (Lists.ElementOf(type) is { } of && ValueText.CanRead(of))
        {
            var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part => ValueText.Read(of, part)).ToList();
            // One unreadable part rejects the whole list: "1 2 x" for numbers sets nothing.
            if (parts.Contains(null))
                Report(element, $"\"{text}\" should be a list, each {ValueText.Describe(of)}");
            else
                set(Lists.Make(type, of, parts));
            return;
        }
        if (type == typeof(Call))
        {
            links.Add(() => set(FindCall(element, text, item)));
            return;
        }
        if (text.StartsWith('#'))
        {
            links.Add(() => set(FindId(element, type, text[1..])));
            return;
        }
        links.Add(() => set(FindAsset(element, type, text)));
    }

    private object? FindAsset(Markup element, Type type, string path)
    {
        // A reference to another template can be held by one of its components.
        var wanted = typeof(Component).IsAssignableFrom(type) || type == typeof(SceneObject) ? typeof(Template) : type;
        var found = assets.Find(wanted, path);
        // When a component or object was asked for, the template found is only its holder. A field
        // of type Template gets the template itself.
        if (found is Template template && wanted != type)
        {
            if (type == typeof(SceneObject))
                return template.Root;
            if (template.Root.ComponentList.Find(type.IsInstanceOfType) is { } component)
                return component;
            Report(element, $"'{path}' carries no {type.FullName}");
            return null;
        }
        if (found is null)
            Report(element, $"no {wanted.Name.ToLowerInvariant()} '{path}'");
        // An image without a picture would be a white box.
        return found ?? (wanted == typeof(Sprite) ? Sprite.Unseen(path) : null);
    }

    private object? FindId(Markup element, Type type, string id)
    {
        // The element's own source comes first, then the templates it was built on, so an element
        // can name ids inside the template it starts from.
        if (!ids.TryGetValue((element.Source, id), out var found)
            && !element.BuiltOn.Any(source => ids.TryGetValue((source, id), out found)))
        {
            Report(element, $"no id '{id}' in this template");
            return null;
        }
        return Held(element, type, found!);
    }

    /// <summary>
    /// The type of the field decides what is handed over: the object, its placement, or its first
    /// component of that type or a derived one.
    /// </summary>
    private object? Held(Markup element, Type type, SceneObject item)
    {
        if (type == typeof(SceneObject))
            return item;
        if (type == typeof(Placement))
            return item.Place;
        if (item.ComponentList.Find(type.IsInstanceOfType) is { } component)
            return component;
        Report(element, $"{item.Name} carries no {type.FullName}");
        return null;
    }

    private Call? FindCall(Markup element, string text, SceneObject? item)
    {
        // Splits at the first space only, so the argument may contain spaces. "#panel.Select 2"
        // gives the object "panel", the method "Select" and the argument "2".
        var words = text.Split(' ', 2);
        var path = words[0].Split('.');
        var start = path.Length == 2 && path[0].StartsWith('#') ? FindId(element, typeof(SceneObject), path[0][1..]) as SceneObject : item;
        // With an id only that object is searched; otherwise the search climbs from the item
        // through its parents.
        for (var at = start; at is not null; at = path.Length == 2 ? null : at.Parent)
            foreach (var component in at.ComponentList)
                if (component.GetType().Assembly != typeof(Component).Assembly || path.Length == 2)
                    if (Call.Find(component.GetType(), path[^1]) is not null)
                    {
                        var call = new Call { Target = component, Method = path[^1], Argument = words.Length > 1 ? words[1] : null };
                        // The animation may itself be set by a link that hasn't run yet, so the
                        // state is checked among the shortcuts.
                        shortcuts.Add(() => CheckState(element, call));
                        return call;
                    }
        Report(element, $"no method '{words[0]}' around {item?.Name}");
        return null;
    }

    private void CheckState(Markup element, Call call)
    {
        // Concerns only Animator.Play with a written argument; an animator without an animation is
        // reported as well.
        if (call is { Target: Animator animator, Method: nameof(Animator.Play), Argument: { } state } && animator.Animation?.Find(state).State is null)
            Report(element, $"{animator.Object.Name} has no state '{state}'");
    }

    private void Report(Markup at, string text) => mistakes.Add(new Mistake(at.File, at.Line, text));
}
