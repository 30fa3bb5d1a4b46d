namespace ContentBuilder.Pictures;

/// <summary>What a picture becomes: a file, and how its pixels are shown.</summary>
internal sealed record Picture(byte[] File, float Density, string Border);
