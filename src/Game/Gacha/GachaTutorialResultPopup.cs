namespace BRIO.Menu.Gacha;

/// <summary>The heroine who was drawn in the tutorial. The player goes to meet her, or draws somebody else as often as they like.</summary>
public sealed class GachaTutorialResultPopup : BasePopup
{
    [Authored] private SceneObject iconRoot;
    [Authored] private GachaResultCardIcon icon;
    [Authored] private Button okButton;
    [Authored] private Button retryButton;

    public void Init(GachaResultModel model, Action onOk)
    {
        foreach (var card in model.GetCardList)
            icon.Copy(iconRoot).Init(card, withName: true);
        this.OnTap(okButton, () => PopupManager.Instance.OpenYesNo("確認", "こちらの内容で確定します。\n引き直せなくなりますがよろしいですか？", () =>
        {
            TutorialModel.Instance.SetTempGachaCardListToUser();
            Close(_ => onOk());
        }, null, isClosePushOutSide: false));
        this.OnTap(retryButton, async () =>
        {
            await GachaModel.Instance.RequestPlay(model.Gacha!, model.Package);
            Close(static _ => GachaPresenter.GoToAnime());
        });
    }
}
