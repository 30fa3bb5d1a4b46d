namespace BRIO.Menu.GradeFes;

/// <summary>Where the recording of a season is cast, with the same screen as any other.</summary>
public sealed class GradeFesPreparation : SceneBase;
