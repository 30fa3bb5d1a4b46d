namespace ContentBuilder.Pictures;

/// <summary>A finished picture: its file, and how its pixels are shown.</summary>
internal sealed record Picture(byte[] File, float Density, string Border);
