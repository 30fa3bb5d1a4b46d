namespace BRIO.Sound;

/// <summary>A cue sheet that can be played from, and how many hold it.</summary>
public sealed class CachedCueSheetModel(CueSheet cueSheet)
{
    public int ReferenceCount { get; private set; } = 1;
    public CueSheet CueSheet => cueSheet;

    public void IncreaseReferenceCount() => ReferenceCount++;
    public void DecreaseReferenceCount() => ReferenceCount = Math.Max(0, ReferenceCount - 1);
}
