namespace BRIO.Menu.Recording;

/// <summary>Where a recording is cast.</summary>
public sealed class RecordingPreparation : SceneBase;
