namespace BRIO;

/// <summary>Stands in for every part of the game that is still being built.</summary>
public static class ComingSoon
{
    public static void Show() => PopupManager.Instance.OpenOK("準備中", "ここはいま、準備をしているところです。\nもうすこしだけお待ちください！", null);
}
