namespace BRIO.Sound;

/// <summary>The purpose of a sound source.</summary>
public enum SoundSourceType { CommonSe, Se, Voice, Bgm, Other }
