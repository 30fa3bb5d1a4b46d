namespace Engine;

/// <summary>A typed record of the game's configuration or tables, written as markup and shared by reference.</summary>
public abstract class DataAsset : Asset;
