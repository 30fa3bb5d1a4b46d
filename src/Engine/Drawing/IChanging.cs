namespace Engine;

/// <summary>Something that recordings show and that can look different later: a texture, a material.</summary>
internal interface IChanging
{
    /// <summary>Brings it up to date; answers another number whenever it has changed.</summary>
    int Refresh();
}

/// <summary>An item and its version, as a canvas showed it when it was recorded.</summary>
internal readonly record struct Source(IChanging Item, int Version);
