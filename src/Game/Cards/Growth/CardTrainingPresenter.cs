/*
 * Lets the player choose notes for a card, forecasts the result and carries out the training. The
 * choice lives in selectedMaterialList, which shares its order with iconList and the model's
 * MaterialList, and each change of it ends in UpdateDisp. Train sends the choice through
 * CardTrainingModel.RequestTraining and holds back the display by Enhance.IsAllowChangeStatus
 * until the result may be seen. If the level rose, an animation triggers that display; otherwise
 * it follows at once.
 */
namespace BRIO.Menu.Card;

/// <summary>The page on which notes and coins become levels.</summary>
public sealed class CardTrainingPresenter : CardEnhancePagePresenterBase
{
    [Authored] private CardTrainingView view;
    [Authored] private CardTrainingMaterialIcon materialIcon;
    [Authored] private CardTrainingItemSelectPopup itemSelectPopup;
    [Authored] private CardTrainingAnime animeTemplate;
    [Authored] private ItemGetPopupController itemGetPopupController;
    private CardTrainingMaterialIcon[] iconList = [];

    /// <summary>How many of each material are chosen, in the materials' order.</summary>
    private ItemModel[] selectedMaterialList = [];

    private static CardTrainingModel Model => Enhance.Training!;

    protected override void OnInitialize(Action onCompleted)
    {
        // One icon per material, made only once. A later training model must therefore offer at
        // least as many materials, since UpdateDisp goes by the icons.
        iconList = Array.ConvertAll(Model.MaterialList, _ => materialIcon.Copy(view.MaterialRoot));
        for (var i = 0; i < iconList.Length; i++)
        {
            var index = i;
            iconList[i].ClickAsObservable.Subscribe(_ => OpenItemSelect(index)).AddTo(this);
        }
        // Reset fills selectedMaterialList, which UpdateDisp indexes for each icon, so it has to
        // run before any other update.
        this.Watch(static () => Enhance.Training, _ => Reset());
        this.Watch(static () => (Model.Target.Level, Model.Target.LimitLevel), _ => UpdateDisp(Model, false));
        this.Watch(static () => Model.Target.IsLevelLimit && Enhance.IsAllowChangeStatus, view.SetLevelMax);
        this.Watch(static () => Enhance.Campaign, campaign => view.SetCampaignMessage(campaign.TrainingCampaign));
        view.AutoSelectAsObservble.Subscribe(_ =>
        {
            // The picks come on top of the present choice: 2 chosen and a pick of 3 make 5. Find
            // always meets a match, as both lists stem from MaterialList.
            foreach (var pick in Model.SelectMaterialFull(selectedMaterialList))
                Array.Find(selectedMaterialList, chosen => chosen.Id == pick.Id)!.AddQuantity(pick.Quantity);
            UpdateDisp(Model, false);
        }).AddTo(this);
        view.ResetAsObservable.Subscribe(_ => Reset()).AddTo(this);
        view.PlayAsObservable.Subscribe(_ => this.Perform(Train)).AddTo(this);
        onCompleted();
    }

    public override void OnChangeTab()
    {
        base.OnChangeTab();
        Reset();
    }

    /// <summary>
    /// Forced, so that new quantities appear even while IsAllowChangeStatus is false.
    /// </summary>
    public override void OnItemUpdated() => UpdateDisp(Model, true);

    private void Reset()
    {
        // New items with a count of zero, apart from those the player owns, so that choosing does
        // not alter the real quantities.
        selectedMaterialList = Array.ConvertAll(Model.MaterialList, static item => new ItemModel(item.TypeId, 0));
        UpdateDisp(Model, false);
    }

    public void UpdateDisp(CardTrainingModel model, bool isForceUpdate)
    {
        if (!isForceUpdate && !Enhance.IsAllowChangeStatus)
            return;
        for (var i = 0; i < iconList.Length; i++)
        {
            iconList[i].Init(model.MaterialList[i], model);
            iconList[i].SetCount(selectedMaterialList[i].Quantity);
        }
        view.SetMaterialData(model, selectedMaterialList);
        view.SetBeforeLevel(model.Target);
        // On the other pages the card is shown as it is.
        if (Object.ActiveInScene || !isInit)
            Enhance.TrainingAfterParam = model.Target.GetParameterFromLevel(model.GetLevel(selectedMaterialList));
    }

    private void OpenItemSelect(int index)
    {
        var (item, chosen) = (Model.MaterialList[index], selectedMaterialList[index]);
        if (item.IsEmpty)
            return;
        // The item's own count is left out, so max is its new total and not an addition. With 1000
        // experience left, 400 from the others and 250 apiece, (600 + 249) / 250 gives 3, if the
        // player has that many.
        var max = Model.GetMaxMaterialCount(item.Id, selectedMaterialList.Where(other => other != chosen));
        if (max == 0)
        {
            PopupManager.Instance.OpenOKSS("最大まで選択されています。", null);
            return;
        }
        PopupManager.Instance.Open(itemSelectPopup).Init(iconList[index].Object, item, chosen.Quantity, max, Model, count =>
        {
            chosen.SetQuantity(count);
            UpdateDisp(Model, false);
        });
    }

    private async Task Train()
    {
        // RequestTraining changes the card in place. This keeps the unforced UpdateDisp calls from
        // showing the new level before the animation does.
        Enhance.IsAllowChangeStatus = false;
        // Kept now, because the same card object carries the new level after the request.
        var before = Model.Target.Level;
        try
        {
            await Model.RequestTraining(Array.FindAll(selectedMaterialList, static item => !item.IsEmpty), Enhance.Campaign.TrainingCampaign is not null);
        }
        catch (Api.NetworkException error)
        {
            // Changes are allowed again before the error is shown. The choice is untouched on this
            // path, so the player can try again with it.
            Enhance.IsAllowChangeStatus = true;
            // Nobody knows whether the server has heard of the training.
            if (error is { ErrorLevel: Api.ErrorLevel.Warning, ClientErrorType: Api.ClientErrorType.Timeout })
                PopupManager.Instance.ErrorCritical(error);
            else
                Enhance.ShowError(error, null);
            return;
        }
        selectedMaterialList = Array.ConvertAll(Model.MaterialList, static item => new ItemModel(item.TypeId, 0));
        // Experience without a new level needs no animation, so the page is refreshed directly.
        if (Model.Target.Level == before)
        {
            Show();
            AppNotificationModel.Present();
            return;
        }
        var block = UIManager.Instance.Block(this);
        var anime = animeTemplate.Copy(view.AnimeRoot);
        // Show is called at the animation's own moment, the last callback at its end. The block is
        // lifted last, after the gifts and notices have been asked for.
        anime.Play(Model.Target, before, Show, () =>
        {
            anime.Object.Destroy();
            UpdateDisp(Model, false);
            itemGetPopupController.OpenGift(Model.GiftItemList, null);
            AppNotificationModel.Present();
            block.Dispose();
        });

        void Show()
        {
            // Comes before UpdateDisp, which returns without drawing as long as
            // IsAllowChangeStatus is false.
            onUpdateCardStatus();
            UpdateDisp(Model, false);
        }
    }
}
