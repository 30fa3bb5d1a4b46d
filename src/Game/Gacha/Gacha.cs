namespace BRIO.Menu.Gacha;

/// <summary>The scene for scouting. After the cards of a draw have been shown, what it brought is told here.</summary>
public sealed class Gacha : Screen<Gacha.To>
{
    /// <param name="GachaId">The gacha whose page comes first; 0 for none.</param>
    /// <param name="Notice">The notice that led the player here, if one did.</param>
    public sealed record To(int GachaId = 0, NoticeId Notice = default) : Destination(SceneType.Gacha);

    [Authored] private GachaPresenter presenter;

    protected override async Task Prepare(To to)
    {
        await Refill(to);
        UserModelManager.Instance.FollowItems(this, OnItemUpdated);
    }

    private async Task Refill(To to)
    {
        await GachaModel.Instance.RequestIndex(to);
        if (GachaModel.Instance.PreSelectGacha is not { } gacha)
            return;
        await ScreenStep.Await(this, ready => gacha.LoadResource(ready).AddTo(this));
        presenter.Init();
    }

    protected override void OnStart()
    {
        var model = GachaModel.Instance;
        var last = model.Result;
        model.ClearResult();
        if (!GameModel.IsTutorialEnd)
        {
            PlayTutorial(last);
            return;
        }
        if (last is not { } result)
        {
            ShowManual();
            return;
        }
        ShowReloadPopup(result, settled =>
        {
            AppNotificationModel.Present();
            ShowResultPopup(settled ?? result, ShowManual);
        });
    }

    protected override void Destroyed()
    {
        foreach (var gacha in GachaModel.Instance.GachaList)
            gacha.Release();
        base.Destroyed();
    }

    /// <summary>Somebody is drawn, until the player is content. Then the tutorial goes on.</summary>
    private void PlayTutorial(GachaResultModel? result)
    {
        if (result is null)
        {
            TutorialManager.Begin();
            return;
        }
        TutorialManager.Uncover();
        presenter.ShowTutorialResultPopup(result, () => ShowResultPopup(result, GoOn));

        static void GoOn() => TutorialManager.Begin(static () => TutorialManager.Instance.PlayProgress());
    }

    private static void ShowManual() => ManualPopup.Show(GachaModel.Instance.PreSelectGacha?.ManualId ?? ManualId.None, false, null);

    /// <summary>Cards that may be drawn again come back settled; others go on at once, with nothing.</summary>
    public void ShowReloadPopup(GachaResultModel model, Action<GachaResultModel?> onCompleted)
    {
        if (model.IsReloadable)
            presenter.ShowReloadPopup(model, onCompleted);
        else
            onCompleted(null);
    }

    /// <summary>The cards, then the stamp or the panels that came with them.</summary>
    public void ShowResultPopup(GachaResultModel model, Action onCompleted) => presenter.ShowResultPopup(model, () =>
    {
        if (!this.Exists())
            return;
        if (model is { Gacha.Stamp.IsCompleted: false })
            presenter.ShowStampResultPopup(model, onCompleted);
        else if (model.Panel is not { } panel)
            onCompleted();
        else
            presenter.ShowPanelResultPopup(model, () =>
            {
                if (panel.Card is null)
                {
                    onCompleted();
                    return;
                }
                GachaModel.Instance.CreatePanelCompleteResult(model);
                GachaPresenter.GoToAnime();
            });
    });

    /// <summary>A new ticket may open a new way to draw.</summary>
    public void OnItemUpdated(ItemType[] addedItemTypeList, ItemType[] updatedItemTypeList)
    {
        if (!addedItemTypeList.Any(static type => type is ItemType.GachaChoice or ItemType.GachaTicket))
            return;
        this.Perform(() => Refill(new(presenter.CurrentGachaId)));
    }
}
