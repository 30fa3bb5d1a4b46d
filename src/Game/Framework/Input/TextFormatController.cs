using System.Globalization;

namespace Quill;

/// <summary>Keeps the text with numbered places that a label is filled from.</summary>
public sealed class TextFormatController : Component
{
    [Authored] private string format = "";

    public void SetFormat(string value) => format = value;

    public string GetString(params object?[] args) => string.Format(CultureInfo.InvariantCulture, format, args);
}
