/*
 * Holds a card's four parameters and does arithmetic on them, either on the whole set or on the
 * one an attribute names. The operators return new values, while AddAttr and MultiAttr alter the
 * instance they are called on, both through Change. Nothing clamps a result, so subtraction can
 * leave negative parameters. The static methods at the end give an attribute's label and colour
 * for display.
 */
namespace BRIO;

public enum AttributeType
{
    Unknown, Voice, Technic, Mental, Charisma,

    /// <summary>All four at once.</summary>
    ALL = 100,
}

/// <summary>
/// The four parameters of a card. A value: whoever changes one changes only their own. Each operation rounds in its own way, in
/// single precision.
/// </summary>
public partial record struct ParameterModel(int voice, int technic, int mental, int charisma)
{
    /// <summary>
    /// Bearing the names of the positional parameters, these fields replace the public settable
    /// properties that the record struct would otherwise generate. Renaming one would bring such a
    /// property back.
    /// </summary>
    private int voice = voice, technic = technic, mental = mental, charisma = charisma;

    /// <summary>
    /// The server names three of them differently: vital becomes voice, unique technic and talent
    /// charisma.
    /// </summary>
    public ParameterModel(Api.Common.ParametersData data) : this(data.vital, data.unique, data.mental, data.talent) { }

    public readonly int Voice => voice;
    public readonly int Technic => technic;
    public readonly int Mental => mental;
    public readonly int Charisma => charisma;
    public readonly int Total => voice + technic + mental + charisma;

    public static ParameterModel operator +(ParameterModel a, ParameterModel b) =>
        new(a.voice + b.voice, a.technic + b.technic, a.mental + b.mental, a.charisma + b.charisma);

    public static ParameterModel operator -(ParameterModel a, ParameterModel b) =>
        new(a.voice - b.voice, a.technic - b.technic, a.mental - b.mental, a.charisma - b.charisma);

    /// <summary>Rounds up.</summary>
    public static ParameterModel operator *(ParameterModel a, float mul) => new(
        (int)MathF.Ceiling(a.voice * mul), (int)MathF.Ceiling(a.technic * mul),
        (int)MathF.Ceiling(a.mental * mul), (int)MathF.Ceiling(a.charisma * mul));

    /// <summary>Rounds up.</summary>
    public static ParameterModel operator /(ParameterModel a, float div) => new(
        (int)MathF.Ceiling(a.voice / div), (int)MathF.Ceiling(a.technic / div),
        (int)MathF.Ceiling(a.mental / div), (int)MathF.Ceiling(a.charisma / div));

    /// <summary>
    /// In the order of AttributeType, whose Voice is 1, so an attribute's index here is its number
    /// less one.
    /// </summary>
    public readonly int[] ToArray() => [voice, technic, mental, charisma];

    /// <summary>The voice for whatever is not one of the other three.</summary>
    public readonly int GetAttributeParam(AttributeType type) => type switch
    {
        AttributeType.Technic => technic,
        AttributeType.Mental => mental,
        AttributeType.Charisma => charisma,
        _ => voice,
    };

    /// <summary>
    /// Called on a copy, such as a struct that a property returned, this leaves the source
    /// unchanged.
    /// </summary>
    public void AddAttr(AttributeType attr, int dst) => Change(attr, value => value + dst);

    /// <summary>Rounds towards zero.</summary>
    public void MultiAttr(AttributeType attr, float dst) => Change(attr, value => (int)(value * dst));

    /// <summary>
    /// ALL passes each parameter through the function separately; Unknown changes none, though
    /// GetAttributeParam reads it as voice. With a factor of 1.5, MultiAttr turns 15 into 22, where
    /// the * operator gives 23.
    /// </summary>
    private void Change(AttributeType attr, Func<int, int> change)
    {
        if (attr is AttributeType.Voice or AttributeType.ALL)
            voice = change(voice);
        if (attr is AttributeType.Technic or AttributeType.ALL)
            technic = change(technic);
        if (attr is AttributeType.Mental or AttributeType.ALL)
            mental = change(mental);
        if (attr is AttributeType.Charisma or AttributeType.ALL)
            charisma = change(charisma);
    }

    public static string GetAttributeString(AttributeType type) => type switch
    {
        AttributeType.Voice => "ボイス",
        AttributeType.Technic => "テクニック",
        AttributeType.Mental => "メンタル",
        AttributeType.Charisma => "カリスマ",
        _ => "",
    };

    /// <summary>
    /// Unknown and ALL share the grey.
    /// </summary>
    public static Color GetAttributeColor(AttributeType type) =>
        Color.TryParse(type switch
        {
            AttributeType.Voice => "#fd3e34",
            AttributeType.Technic => "#446ef7",
            AttributeType.Mental => "#09d653",
            AttributeType.Charisma => "#ffa503",
            _ => "#626262",
        }, out var color) ? color : default;
}
