using BRIO;
using Engine;

namespace Looks;

/// <summary>The places that screens stand on. A single one, such as Backgrounds/Background006_2, opens by its path.</summary>
public static class Backgrounds
{
    [Look("Backgrounds/Blurred")]
    public static void Blurred(Run run)
    {
        Framework.Home(run);
        BackgroundManager.Instance.ChangeBackgroundBlur(true, true);
    }

    /// <summary>Half way from the agency to the archive.</summary>
    [Look("Backgrounds/Change")]
    public static void Change(Run run)
    {
        Framework.Home(run);
        var isThere = false;
        BackgroundManager.Instance.ChangeType(BackgroundType.Collection, false, false, 3, () => isThere = true, null);
        run.Until(() => isThere);
    }
}
