/*
 * Shows the cards to lend in a fixed row of slots and lets the player exchange them. A slot's
 * index ties everything together: it is the place in the model's CardList, and index + 1 is the
 * attribute. GuestDeckPopup fills the deck, then opens the edit popup for the slot that is
 * clicked; the callback given to that popup draws this one slot again.
 */
using BRIO.Menu.Edit;

namespace BRIO;

/// <summary>The cards that the player lends to others, one for each attribute.</summary>
public sealed class GuestDeckPopup : BasePopup
{
    [Authored] private GuestDeck deck;
    [Authored] private EditRecordingDeckSingleSelectPopup editPopup;

    /// <summary>
    /// Call it once for each popup: every call subscribes to the clicks again, and the
    /// subscriptions last as long as the popup.
    /// </summary>
    public void Init(GuestDeckModel model)
    {
        deck.Init(model.CardList);
        for (var i = 0; i < deck.GuestCardList.Length; i++)
        {
            // The loop variable is shared by the click handlers, so each needs its own copy of the
            // index.
            var (index, card) = (i, deck.GuestCardList[i]);
            card.ClickAsObservable.Subscribe(_ => PopupManager.Instance.Open(editPopup).Init(model, index, ToString(), null, null,
                () => card.Init(index, model.CardList[index]))).AddTo(this);
        }
    }
}

public sealed class GuestDeck : Component
{
    [Authored] private GuestCard[] guestList = [];

    public GuestCard[] GuestCardList => guestList;

    public void Init(CardModel?[] cardList)
    {
        // The slots set the count: a list that is too short leaves the last slots empty, and
        // further cards are ignored.
        for (var i = 0; i < guestList.Length; i++)
            guestList[i].Init(i, cardList.ElementAtOrDefault(i));
    }
}

/// <summary>A card to lend, in the colours of the attribute that it stands for.</summary>
public sealed class GuestCard : Component
{
    [Authored] private CardIconD icon;
    [Authored] private Label attributeName;
    [Authored] private AttributeIcon attributeIcon;
    [Authored] private Image attributeLine;
    [Authored] private SceneObject infoRoot;
    [Authored] private Image namePlate;
    [Authored] private Label heroineName;
    [Authored] private Label cardAlias;
    [Authored] private Label level;
    [Authored] private SkillIcon mainSkill;
    [Authored] private Label mainSkillName;
    [Authored] private EditRecordingSkill[] skillList = [];
    [Authored] private CardParameters parameters;

    public Observable<Unit> ClickAsObservable => icon.ClickAsObservableWithTime;

    public void Init(int index, CardModel? model)
    {
        var attribute = (AttributeType)(index + 1);
        attributeName.Text = $"{ParameterModel.GetAttributeString(attribute)}タイプ";
        attributeName.Color = attributeLine.Color = ParameterModel.GetAttributeColor(attribute);
        attributeIcon.Init(attribute);
        icon.Init(model, ShowDetailType.LongPress);
        // An empty slot keeps its attribute but hides the details, which may still be those of an
        // earlier card.
        infoRoot.Active = model is not null;
        if (model is null)
            return;
        namePlate.Color = model.HeroineMaster.ImageColor;
        heroineName.Text = model.HeroineMaster.FullName;
        heroineName.Color = model.HeroineMaster.FontColor;
        cardAlias.Text = model.CardMaster.HasAlias ? model.CardMaster.Alias : "";
        level.Text = $"<size=16>LV.</size>{model.Level}";
        mainSkill.Init(model.MainSkill, isShowDetail: true, isShowLevel: false, forceUnlock: false, SkillIcon.LevelColor.Default);
        mainSkillName.Text = $"{model.MainSkill.Name}\n<size=15>LV.{model.MainSkill.Level}</size>";
        // The first main skill is left out and the sub skills follow the rest: three main and two
        // sub skills give four entries, and a fifth slot would get null.
        RecordingSkillModel[] others = [.. model.RecordingMainSkillList.Skip(1), .. model.RecordingSubSkillList];
        for (var i = 0; i < skillList.Length; i++)
            skillList[i].Init(others.ElementAtOrDefault(i));
        parameters.Init(model.Parameter);
    }
}
