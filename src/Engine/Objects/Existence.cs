using System.Diagnostics.CodeAnalysis;

namespace Engine;

public static class Existence
{
    /// <summary>
    /// Whether the object is there. A destroyed one counts as absent at once, though it leaves the scene at the end of
    /// the frame; this is the one test for both.
    /// </summary>
    public static bool Exists([NotNullWhen(true)] this SceneObject? self) => self is { IsGone: false };

    /// <inheritdoc cref="Exists(SceneObject?)"/>
    public static bool Exists([NotNullWhen(true)] this Component? self) => self is { IsGone: false };

    /// <summary>Whether the asset is there. It goes with its bundle, whoever still holds it.</summary>
    public static bool Exists([NotNullWhen(true)] this Asset? self) => self is { IsGone: false };
}
