using BRIO.Sound;

namespace BRIO.Menu.LoginBonus;

/// <summary>Lets an animation be heard: it calls this from beside its animator.</summary>
public sealed class CommonSeController : Component
{
    public void OnPlayCommonFromType(CommonSeType type) => CriSoundManager.CommonSeManager?.Play(type);
}
