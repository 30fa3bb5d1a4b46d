/*
 * Draws one deck page and passes its taps on to callbacks. Listen sets the callbacks, UpdateView
 * fills in cards, guest and totals, and ChangeParamView switches what the roles show. The page can
 * be filled again for another deck: it holds no deck itself, and Listen drops the earlier
 * subscriptions before it adds new ones. The points come from the parameter object of the scene
 * model.
 */
using BRIO.Menu.Edit;

namespace BRIO.Menu.Recording;

/// <summary>The page of a deck: a card for each role, a guest, those who support them, and what all that should come to.</summary>
public sealed class RecordingPreparationContents : Component
{
    [Authored] private RecordingCharacterInfo[] characterList = [];

    // The guest, or whoever stands in that place
    [Authored] private CardIconD guestIcon;
    [Authored] private Label guestTitle;
    [Authored] private Label guestName;
    [Authored] private Label guestSkill;
    [Authored] private Label guestPoint;

    /// <summary>Asks for a guest.</summary>
    [Authored] private Button guestShortage;
    [Authored] private GuestHeroineSameMark guestSameMark;

    [Authored] private RecordingSubCardIcon[] subCardList = [];
    [Authored] private Button subEditButton;
    [Authored] private Label subCastCount;
    [Authored] private Label subCastTotal;
    [Authored] private Label totalPoint;

    private readonly CompositeDisposable taps = [];

    public Observable<Unit> OnSubEditAsObservable => subEditButton.OnClickAsObservableWithTime(0.5f);

    /// <param name="onCard">A role was tapped.</param>
    /// <param name="onGuest">The guest's place was tapped.</param>
    /// <param name="onSub">One of the others was tapped.</param>
    public void Listen(Action<int> onCard, Action onGuest, Action onSub)
    {
        // Clear ends the old subscriptions but leaves the collection usable, which Dispose would
        // not. Without it a page filled twice would answer each tap twice.
        taps.Clear();
        for (var i = 0; i < characterList.Length; i++)
        {
            // The lambda needs a copy of its own. It would otherwise share i with the others, and
            // with five roles each tap would report 5.
            var index = i;
            characterList[i].ChangeButtonName(i);
            taps.Add(characterList[i].OnCardAsObservable.Subscribe(_ => onCard(index)));
        }
        // The icon and the button that asks for a guest stand for the same place, so both lead to
        // the same callback.
        taps.Add(Observable.Merge(guestIcon.ClickAsObservableWithTime, guestShortage.OnClickAsObservableWithTime(0.5f)).Subscribe(_ => onGuest()));
        foreach (var sub in subCardList)
            taps.Add(sub.OnClickAsObservable.Merge(sub.OnCardClickAsObservable).Subscribe(_ => onSub()));
        taps.Add(OnSubEditAsObservable.Subscribe(_ => onSub()));
    }

    public void UpdateView(RecordingPreparationSceneModel model, int deckIndex)
    {
        var (deck, guest, parameter) = (model.GetDeckModel(deckIndex), model.GuestCardModel, model.Parameter);
        // A deck with fewer cards than there are roles gives null for the rest, which shows them
        // as empty.
        for (var i = 0; i < characterList.Length; i++)
            characterList[i].UpdateView(parameter, deck.MainDeck.CardList.ElementAtOrDefault(i), i, model.EventModel, guest);

        // Somebody without a role.
        var extra = deck is GradeFesDeckModel festival ? festival.ExtraCard : guest;
        // With nobody in the place extra is null: name and skill go blank, the points read 0, and
        // the button that asks for someone appears.
        guestIcon.Init(extra, ShowDetailType.LongPress);
        guestTitle.Text = (model.IsFestival ? "応援" : "ゲスト") + (extra is null ? "" : $"　LV.<size=16>{extra.Level}</size>");
        guestName.Text = extra?.HeroineMaster.FullName ?? "";
        guestSkill.Text = extra?.MainSkill.Name ?? "";
        guestPoint.Text = $"{(extra is null ? 0 : parameter.GetGuestParameter(extra).Total)}";
        guestShortage.Object.Active = extra is null;
        // Looks at guest and not at extra, so the festival's extra card doesn't raise the mark. An
        // empty role gives null, which equals no id.
        guestSameMark.SetActive(guest is not null && Array.Exists(deck.MainDeck.CardList, card => card?.HeroineMaster.Id == guest.HeroineMaster.Id));
        guestSameMark.SetMessage(GuestHeroineSameMark.SameType.GuestIsSameAsMain);

        var sub = deck.SubDeck;
        for (var i = 0; i < subCardList.Length; i++)
            subCardList[i].Init(sub.CardList.ElementAtOrDefault(i), i, sub.CardLimit);
        subCastCount.Text = $"{sub.CurrentCardLength}<size=20>/{sub.CardLimit}</size>";
        subCastTotal.Text = $"{parameter.GetSubParameterTotal(sub.CardList).Total}";
        // The link bonus goes in as a factor, the same one that RecordingPreparationView turns
        // into a percentage.
        totalPoint.Text = $"{parameter.GetRecordingPoint(deck, guest, deck.GetLinkBonusRate(guest, model.Stage.Master.AttributeType)):#,0}";
    }

    public void ChangeParamView(bool isSkill)
    {
        foreach (var character in characterList)
            character.ChangeParamView(isSkill);
    }

    protected override void Destroyed() => taps.Dispose();
}
