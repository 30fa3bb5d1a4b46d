namespace BRIO;

/// <summary>A card in a list: her face in the frame of its rarity. Below it can stand what the list is sorted by.</summary>
public class CardIcon : CardIconBase
{
    [Authored] private RarityFrame frame;
    [Authored] private SortInfo sortInfo;

    /// <summary>A place for one value, as text or as pips.</summary>
    public sealed class SortInfo
    {
        public SceneObject Root = null!;
        public Label Text = null!;
        public IntimacyIcons Intimacy = null!;
        public OverlimitIcons Overlimit = null!;
        public StepIcons Step = null!;
    }

    public void Init(CardModel model, ShowDetailType detailType, bool isNeedFade)
    {
        ShowCard(model, static card => card.CardCResourceCmd, isNeedFade);
        frame.Init(model);
        SetDetail(model, detailType, isForceDisp: false);
        sortInfo.Root.Active = false;
    }

    /// <summary>Says what opens the card's page. In the tutorial nothing does, unless forced.</summary>
    public void SetDetail(CardModel model, ShowDetailType detailType, bool isForceDisp) =>
        ListenForDetail(model, GameModel.IsTutorialEnd || isForceDisp ? detailType : ShowDetailType.None);

    /// <summary>Shows a place without a card.</summary>
    public void SetBlank(Sprite? blankSprite)
    {
        ShowNone(blankSprite);
        frame.Init(null);
        sortInfo.Root.Active = false;
    }

    public void SetSortParam(CardListSortData data, CardModel model) => SetSortParam(data.GetMainSortType(), model);

    public void SetSortParam(SortType sortType, CardModel model)
    {
        sortInfo.Root.Active = true;
        sortInfo.Intimacy.Object.Active = sortType == SortType.Intimacy;
        sortInfo.Overlimit.Object.Active = sortType == SortType.Overlimit;
        sortInfo.Step.Object.Active = sortType == SortType.TreeStep;
        switch (sortType)
        {
            case SortType.Intimacy: sortInfo.Intimacy.Init(model); break;
            case SortType.Overlimit: sortInfo.Overlimit.Init(model); break;
            case SortType.TreeStep: sortInfo.Step.Init(model); break;
        }
        var text = TextOf(sortType, model);
        sortInfo.Text.Object.Active = text != "";
        sortInfo.Text.Text = text;
    }

    private static string TextOf(SortType sortType, CardModel model) => sortType switch
    {
        SortType.CardId or SortType.Rarity or SortType.Level => $"LV.{model.Level}/{model.LimitLevel}",
        SortType.Date => TimeManager.GetDateTimeFromUnixTime(model.GetAt).ToString("yyyy/MM/dd"),
        SortType.Voice => $"{model.Parameter.Voice}",
        SortType.Technic => $"{model.Parameter.Technic}",
        SortType.Mental => $"{model.Parameter.Mental}",
        SortType.Charisma => $"{model.Parameter.Charisma}",
        SortType.RecordingTotal => $"{model.RecordingCutParam?.Total ?? 0}",
        SortType.ReserveCount => $"{model.ReserveCount}",
        _ => "",
    };
}

/// <summary>The icon in another size, which templates tell apart by its class.</summary>
public sealed class CardIconC : CardIcon;
