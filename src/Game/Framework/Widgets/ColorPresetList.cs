namespace BRIO;

public enum ColorPresetType { Main, Addition, Substract, Warning, Special, White, AddtionBright }

/// <summary>The colours of texts by what they say: what grew, what is missing, what to take care of.</summary>
public sealed class ColorPresetList : DataAsset
{
    private static readonly TextGradient Plain = new(Color.White, Color.White, Color.White, Color.White);

    [Authored] private Data[] dataList = [];

    public sealed class Data
    {
        public ColorPresetType Type { get; init; }
        public TextGradient Asset { get; init; } = Plain;
    }

    /// <summary>White for a type that the list does not have.</summary>
    public TextGradient Get(ColorPresetType type) => Array.Find(dataList, data => data.Type == type)?.Asset ?? Plain;

    public Color GetColor(ColorPresetType type) => Get(type).TopLeft;

    /// <summary>As text markup writes it.</summary>
    public string GetHtmlRGBString(ColorPresetType type) => GetColor(type).ToHtml();

    /// <summary>Marks up a part of a text that is to have one of the colours.</summary>
    public string Paint(object text, ColorPresetType type) => $"<color={GetHtmlRGBString(type)}>{text}</color>";

    public TextGradient GetAddtion(bool isAdd, ColorPresetType defaultType) => Get(isAdd ? ColorPresetType.Addition : defaultType);
    public TextGradient GetAddtionBright(bool isAdd, ColorPresetType defaultType) => Get(isAdd ? ColorPresetType.AddtionBright : defaultType);
    public TextGradient GetSubstract(bool isSub, ColorPresetType defaultType) => Get(isSub ? ColorPresetType.Substract : defaultType);

    public TextGradient GetDiff(int diff, ColorPresetType defaultType) => Get(TypeOf(diff, ColorPresetType.Addition, defaultType));
    public TextGradient GetDiffBright(int diff, ColorPresetType defaultType) => Get(TypeOf(diff, ColorPresetType.AddtionBright, defaultType));
    public Color GetDiffColor(int diff, ColorPresetType defaultType) => GetDiff(diff, defaultType).TopLeft;

    private static ColorPresetType TypeOf(int diff, ColorPresetType more, ColorPresetType same) =>
        diff > 0 ? more : diff < 0 ? ColorPresetType.Substract : same;
}
