namespace BRIO.SandBox.SpineMotionCheck;

/// <summary>A bare scene for a look at one motion: its markup names the figure and what it does, and can be changed while it shows.</summary>
public sealed class SpineMotionCheck : SceneBase;
