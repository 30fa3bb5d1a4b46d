namespace BRIO.Sound;

/// <summary>What a sound source is for.</summary>
public enum SoundSourceType { CommonSe, Se, Voice, Bgm, Other }
