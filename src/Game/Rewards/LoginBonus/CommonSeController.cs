using BRIO.Sound;

namespace BRIO.Menu.LoginBonus;

/// <summary>Lets an animation be heard: it calls this from beside its animator.</summary>
public sealed class CommonSeController : Component
{
    public void OnPlayCommonFromCueName(string cueName) => CriSoundManager.CommonSeManager?.Play(cueName);
    public void OnPlayCommonFromIndex(int index) => CriSoundManager.CommonSeManager?.Play(index);
    public void OnPlayCommonFromType(CommonSeType type) => CriSoundManager.CommonSeManager?.Play(type);
}
