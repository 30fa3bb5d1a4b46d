/*
 * Keeps a row of select buttons and a swipe of pages on the same gacha, and opens the popups that
 * follow a draw. Both are built from GachaList in its order, so one index serves for each. A tap,
 * a scroll or a swipe ends in UpdateSelectButton, which records currentGacha and moves the other
 * parts along. Init must run first, as it makes the buttons and resets the selection.
 */
using Quill.AssetBundle;

namespace BRIO.Menu.Gacha;

/// <summary>A page for each gacha, with a row of buttons that lead to them, and the popups that follow a draw.</summary>
public sealed class GachaPresenter : Component
{
    [Authored] private SceneObject gachaSelectButtonRoot;
    [Authored] private GachaSelectButton selectButton;
    [Authored] private GachaPageContents contents;
    [Authored] private PageSwipeController swipe;
    [Authored] private HighlightScroll scroll;
    [Authored] private GachaReloadPopup reloadPopup;
    [Authored] private GachaTutorialResultPopup tutorialResultPopup;
    [Authored] private GachaStampPopup stampPopup;
    [Authored] private GachaPanelAnimePopup panelAnimePopup;
    [Authored] private GachaResultPopup resultPopup;
    [Authored] private GachaScreenShotController screenShot;

    private GachaSelectButton[] selectButtonList = [];
    private GachaDataModel? currentGacha;
    private bool isFirstSelect;

    /// <summary>
    /// It is 0 until a gacha has been selected.
    /// </summary>
    public int CurrentGachaId => currentGacha?.Id ?? 0;

    public static void GoToAnime() => SequenceManager.Instance.ChangeScene(SceneType.GachaAnime, SceneLoadMode.Additive, LoadType.Auto, null);

    public void Init()
    {
        var list = GachaModel.Instance.GachaList;
        var first = GachaModel.Instance.PreSelectGacha!;
        (isFirstSelect, currentGacha) = (true, null);
        scroll.Init(index => UpdateSelectButton(list[index]));
        selectButtonList = Array.ConvertAll(list, gacha =>
        {
            var button = selectButton.Copy(gachaSelectButtonRoot);
            scroll.Add(button);
            button.Init(gacha);
            button.ClickAsObservable.Subscribe(_ => Choose(gacha)).AddTo(button);
            return button;
        });
        swipe.Init(contents, GachaModel.Instance.GetGachaIndex(first), list.Length,
            (page, index, _) => page.Init(list[index], swipe), index => Choose(list[index]), isInstantiateMain: true);
        // The swipe already stands on this page, so the first selection has only the buttons to
        // bring in line.
        UpdateSelectButton(first);
    }

    /// <summary>
    /// For a choice by tap or swipe. The manual is requested even if the gacha is the current one,
    /// while a scroll only updates the selection.
    /// </summary>
    private void Choose(GachaDataModel gacha)
    {
        UpdateSelectButton(gacha);
        ManualPopup.Show(gacha.ManualId, false, null);
    }

    public void UpdateSelectButton(GachaDataModel gacha)
    {
        // Ends the circle: the scroll and swipe moved below may call back with the same gacha,
        // which is why currentGacha is set before they move.
        if (gacha == currentGacha)
            return;
        currentGacha = gacha;
        var index = GachaModel.Instance.GetGachaIndex(gacha);
        for (var i = 0; i < selectButtonList.Length; i++)
            selectButtonList[i].SetOn(i == index);
        if (isFirstSelect)
        {
            isFirstSelect = false;
            scroll.SelectIndexImmediate(index);
            return;
        }
        scroll.SelectIndex(index);
        // Touches stay blocked until the move ends, so no other page is picked midway.
        var touches = UIManager.Instance.Block(this);
        swipe.DoMove(index, touches.Dispose);
        // Without a way to go there is no end of it.
        if (!swipe.IsChanging)
            touches.Dispose();
    }

    // After a draw

    public void ShowResultPopup(GachaResultModel model, Action onCompleted) =>
        PopupManager.Instance.Open(resultPopup).Init(model, screenShot, false, onCompleted);

    public void ShowReloadPopup(GachaResultModel model, Action<GachaResultModel> onCompleted) =>
        PopupManager.Instance.Open(reloadPopup).Init(model, onCompleted);

    public void ShowTutorialResultPopup(GachaResultModel model, Action onCompleted) =>
        PopupManager.Instance.Open(tutorialResultPopup).Init(model, onCompleted);

    /// <summary>
    /// For a gacha with a stamp only: neither Gacha nor its Stamp may be null.
    /// </summary>
    public void ShowStampResultPopup(GachaResultModel model, Action onCompleted) =>
        PopupManager.Instance.Open(stampPopup).Init(model.Gacha!.Stamp!, model, model.Gacha.LogoBanner, onCompleted);

    /// <summary>
    /// The picture is loaded before the popup opens. The board passed is the one before the draw,
    /// so the new panels still look locked, and it must have its card chosen.
    /// </summary>
    public void ShowPanelResultPopup(GachaResultModel model, Action onCompleted) => GachaPanelCard.Load(model.Panel!.Panel, () =>
        PopupManager.Instance.Open(panelAnimePopup).Init(model.Panel, onCompleted));
}

public enum GachaPageType { Normal, Ticket }

/// <summary>A page, in the form that suits its gacha.</summary>
public sealed class GachaPageContents : Component
{
    [Authored] private PageInfo[] pageInfoList = [];

    public sealed class PageInfo
    {
        public GachaPageType Type;
        public GachaPagePresenterBase Page = null!;
    }

    public void Init(GachaDataModel model, PageSwipeController swipe)
    {
        var type = model.IsTicket ? GachaPageType.Ticket : GachaPageType.Normal;
        // Holds both forms and shows the one that fits; the page that is off gets no Init and may
        // still carry an earlier gacha.
        foreach (var info in pageInfoList)
        {
            info.Page.Object.Active = info.Type == type;
            if (info.Type == type)
                info.Page.Init(model, swipe);
        }
    }
}

public abstract class GachaPagePresenterBase : Component
{
    public abstract void Init(GachaDataModel model, PageSwipeController swipe);
}

/// <summary>The screen has no bar with a way back.</summary>
public sealed class GachaBackButton : Component
{
    /// <summary>
    /// Needs a Button on its own object.
    /// </summary>
    protected override void Created() => this.OnTap(Get<Button>()!, SequenceManager.Instance.Back);
}
