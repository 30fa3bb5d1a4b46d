/*
 * Holds the current parameters of one effect and turns them into what drawing needs: a filter, a
 * shader or a veil. The effect's declarations fix which names exist; Set changes a value and
 * raises the version, and Refresh also raises it when a moving effect looks different, so that
 * whoever kept an older version can tell. Phase is advanced in Refresh alone, from the scaled
 * clock. Read builds a material from markup and collects mistakes instead of throwing.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// An effect on the graphics that it is put on, with named parameters. Many may share one; <see cref="Graphic.OwnMaterial"/>
/// is a copy for one alone. Names are found whatever their case, with or without a leading underscore.
/// </summary>
public sealed class Material : Asset, IChanging
{
    private readonly Effect effect;
    /// <summary>
    /// The arrays may be shared with the effect's defaults and with copies, so a change puts in a
    /// new array and never writes into an old one.
    /// </summary>
    private readonly Dictionary<string, float[]> numbers = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Color> colors = new(StringComparer.OrdinalIgnoreCase);
    /// <summary>
    /// A name with null is a parameter without a texture; a missing name is no parameter at all.
    /// </summary>
    private readonly Dictionary<string, Texture?> textures = new(StringComparer.OrdinalIgnoreCase);
    /// <summary>
    /// Built when first asked for and dropped by Set.
    /// </summary>
    private SKColorFilter? filter;
    /// <summary>
    /// Starts at 0, so the first Refresh of a moving material counts all the time since the clock's
    /// start.
    /// </summary>
    private double lastTime;
    private float motion;
    private int version;

    public Material(string effect) : this(Effect.Find(effect) ?? throw new ArgumentException($"No effect '{effect}'")) { }

    private Material(Effect effect)
    {
        this.effect = effect;
        foreach (var (name, value) in effect.Numbers)
            numbers[name] = value;
        foreach (var (name, value) in effect.Colors)
            colors[name] = value;
        foreach (var name in effect.Textures)
            textures[name] = null;
    }

    /// <summary>Seconds that its moving parts have run, by its own clock.</summary>
    internal double Phase { get; private set; }

    /// <summary>
    /// Takes Phase and lastTime along, so that a moving copy goes on from the same place instead of
    /// jumping. Version and filter start afresh.
    /// </summary>
    public Material Copy()
    {
        var copy = new Material(effect) { Name = Name, Phase = Phase, lastTime = lastTime };
        foreach (var (name, value) in numbers)
            copy.numbers[name] = value;
        foreach (var (name, value) in colors)
            copy.colors[name] = value;
        foreach (var (name, value) in textures)
            copy.textures[name] = value;
        return copy;
    }

    /// <summary>
    /// A name that the effect lacks gives 0 here, and the default colour or null below, without a
    /// warning.
    /// </summary>
    public float GetNumber(string name) => numbers.TryGetValue(Key(name), out var value) ? value[0] : 0;
    public Color GetColor(string name) => colors.GetValueOrDefault(Key(name));
    public Texture? GetTexture(string name) => textures.GetValueOrDefault(Key(name));

    public void Set(string name, float value) => Set(numbers, name, [value]);
    public void Set(string name, Color value) => Set(colors, name, value);
    public void Set(string name, Texture? value) => Set(textures, name, value);

    private void Set<T>(Dictionary<string, T> values, string name, T value)
    {
        name = Key(name);
        if (!values.TryGetValue(name, out var old))
        {
            Run.Log.Warning($"{this} has no {name}");
            return;
        }
        // Arrays are compared by content, since each call of Set wraps its number in a new one and
        // equality by reference would never hold.
        if (value is float[] number ? number.AsSpan().SequenceEqual((float[])(object)old!) : EqualityComparer<T>.Default.Equals(old, value))
            return;
        // Time up to now must be counted at the old timeScale. If it goes from 1 to 3 two seconds
        // after the last refresh, Phase grows by 2; changed first, it would grow by 6.
        Refresh();
        values[name] = value;
        filter = null;
        version++;
    }

    private static string Key(string name) => name.TrimStart('_');

    // Drawing

    internal float[] GetNumbers(string name) => numbers[name];

    /// <summary>The filter of the material, which changes every colour.</summary>
    internal SKColorFilter? Filter => filter ??= effect.Filter?.Invoke(this);

    /// <summary>How a graphic without a picture of its own changes what lies below it.</summary>
    internal (SKBlendMode Mode, Color Tone)? Below =>
        effect.Below is { } below ? below with { Tone = below.Tone.WithAlpha(GetNumber("strength")) } : null;

    /// <summary>The picture as the effect shows it, or null where its colours are all that changes.</summary>
    internal SKShader? Shade(in Paper paper) => effect.Shade?.Invoke(this, paper);

    /// <summary>
    /// The colour's alpha moves into the veil's own: 0.5 in a surrounding alpha of 0.5 gives an
    /// opaque colour and a veil of 0.25.
    /// </summary>
    internal Veil? Veil(Vector2 size, Color color, float alpha) =>
        effect.IsVeil ? new Veil(size, GetNumber("blur"), color.WithAlpha(1).ToSkia(), color.A * alpha) : null;

    /// <summary>Changes by itself.</summary>
    internal bool IsMoving => effect.Motion is not null;

    internal int Refresh()
    {
        if (effect.Motion is null)
            return version;
        var time = Run.Clock.Scaled.TotalSeconds;
        // Further calls at the same clock time change nothing, so all who ask within it get the
        // same version.
        if (time != lastTime)
        {
            Phase += (time - lastTime) * GetNumber("timeScale");
            lastTime = time;
            var now = effect.Motion(this);
            // While the clock stands or a shine rests at 1, the motion stays equal and so does the
            // version.
            if (now != motion)
                version++;
            motion = now;
        }
        return version;
    }

    int IChanging.Refresh() => Refresh();

    // Markup

    /// <summary>Reads <c>&lt;material effect="hsv" hue="30"/&gt;</c>.</summary>
    internal static Material Read(Markup element, string name, Assets assets, List<Mistake> mistakes)
    {
        var effect = Effect.Find(element["effect"] ?? "");
        if (effect is null)
            Report($"no effect '{element["effect"]}': there are {string.Join(", ", Effect.Names)}");
        // An unknown effect still yields a material, one without parameters. Its attributes are
        // passed over below, so that a single mistake is reported rather than one for each.
        var material = new Material(effect ?? Effect.None) { Name = name };
        foreach (var (key, text) in element.Attributes)
        {
            if (effect is null || key is "effect" or "bundle")
                continue;
            if (material.numbers.TryGetValue(key, out var old))
            {
                // The default's length decides: "rows" needs 20 numbers, "hue" one. On a mismatch
                // the default stays.
                if (ValueText.Numbers(text) is var read && read.Length == old.Length)
                    material.numbers[key] = read;
                else
                    Report($"{key}=\"{text}\" should be {(old.Length == 1 ? "a number" : $"{old.Length} numbers")}");
            }
            else if (material.colors.ContainsKey(key))
            {
                if (Color.TryParse(text, out var color))
                    material.colors[key] = color;
                else
                    Report($"{key}=\"{text}\" should be {ValueText.Describe(typeof(Color))}");
            }
            else if (material.textures.ContainsKey(key))
            {
                material.textures[key] = assets.Find<Texture>(text);
                if (material.textures[key] is null)
                    Report($"no texture '{text}'");
            }
            else
            {
                Report($"{element["effect"]} has no '{key}'");
            }
        }
        return material;

        void Report(string text) => mistakes.Add(new Mistake(element.File, element.Line, text));
    }
}
