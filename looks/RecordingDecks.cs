/*
 * Shows the recording decks' page and its dialogs. Each look goes through Tap, which opens deck
 * editing for an account and chooses the recording tab before any other button. Role and OnStage
 * then open a dialog directly, with a deck of the user and the model that Stage builds, while
 * Compare reaches its dialog by a button. The game has to be started by Tap before Deck,
 * FestivalDeck or Stage is read, because they draw on its managers.
 */
using BRIO;
using BRIO.Menu.Edit;
using BRIO.Menu.Recording;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>Decks for recordings: a cast, and those who support it.</summary>
public static class RecordingDecks
{
    [Look("Edit/Recording")] public static void Page(Run run) => Tap(run);
    [Look("Edit/Recording/Skills")] public static void Skills(Run run) => Tap(run, "表示を切りかえ");
    [Look("Edit/Recording/Place")] public static void Place(Run run) => Tap(run, "cardList");
    [Look("Edit/Recording/Cast")] public static void Cast(Run run) => Tap(run, "まとめて編成");
    [Look("Edit/Recording/Sub")] public static void Sub(Run run) => Tap(run, "えらぶ");
    [Look("Edit/Recording/Guests")] public static void Guests(Run run) => Tap(run, "ゲスト用カード");
    [Look("Edit/Recording/Links")] public static void Links(Run run) => Tap(run, "リンクボーナス");
    [Look("Edit/Recording/Recommend")] public static void Recommend(Run run) => Tap(run, "おすすめ編成");

    [Look("Edit/Recording/Compare")]
    public static void Compare(Run run)
    {
        // Leaves the dialog open that ChooseFree looks through.
        Place(run);
        ChooseFree(run);
    }

    [Look("Edit/Recording/Role")]
    public static void Role(Run run)
    {
        Tap(run);
        // Deck and Stage() are evaluated here, after Tap, when the managers have their data.
        Cards.Open<EditRecordingDeckSingleSelectPopup>("Cards/Edit/Recording/SelectPopup").Init(Deck, 1, "look", Stage(), new RecordingEventModel(1), null);
        run.Frames(30);
        ChooseFree(run);
    }

    /// <summary>
    /// The deck comes as a function because a plain argument would be read before OnStage has
    /// started the game.
    /// </summary>
    [Look("Edit/Recording/Stage")] public static void StageCast(Run run) => OnStage(run, RecordingDeckEditType.Main, static () => Deck);
    [Look("Edit/Recording/StageSub")] public static void StageSub(Run run) => OnStage(run, RecordingDeckEditType.Sub, static () => Deck);
    [Look("Edit/Recording/Festival")] public static void Festival(Run run) => OnStage(run, RecordingDeckEditType.Main, static () => FestivalDeck);

    /// <summary>
    /// Read anew at each use, and needs an account with at least one such deck.
    /// </summary>
    private static RecordingDeckModel Deck => UserModelManager.Instance.RecordingDeckList[0];

    private static RecordingDeckModel FestivalDeck => UserModelManager.Instance.GradeFesDeckList[0];

    private static void OnStage(Run run, RecordingDeckEditType type, Func<RecordingDeckModel> deck)
    {
        Tap(run);
        Cards.Open<EditRecordingDeckMultiSelectPopup>("Cards/Edit/Recording/CastPopup").Init(deck(), type, "look", Stage(), null, null);
        run.Frames(30);
        // Without one of them there is less.
        new Hand(run).Tap(PopupManager.Instance.Object.GetAllBelow<EditCardIcon>()[1].Icon);
        run.Frames(30);
    }

    /// <summary>The last chapter of a work, with its four roles.</summary>
    private static RecordingParameterModel Stage()
    {
        var master = MasterModelManager.Instance;
        // The product is built here with nothing but its id. The stage must exist in the master
        // data, as its cast group is read next.
        var stage = master.GetRecordingStage(new RecordingProductModel(new() { id = 1 }, RecordingType.Normal), 3, LevelType.Expert)!;
        // Makes one cast model for each role in the stage's cast group.
        return new(stage, [.. master.GetRecordingCastList(stage.CastGroupId, RecordingType.Normal)!.Select(static role => new RecordingCastModel(role))]);
    }

    /// <summary>Takes a card that stands nowhere yet.</summary>
    private static void ChooseFree(Run run)
    {
        var icons = PopupManager.Instance.Object.GetAllBelow<EditCardIcon>();
        // The tenth icon in the open dialog. That it is a free card rests on the order of the
        // sample account's cards, and with fewer than ten icons the index throws.
        new Hand(run).Tap(icons[9].Icon);
        run.Frames(30);
    }

    private static void Tap(Run run, params ReadOnlySpan<string> buttons) => Tap(run, SampleAccount.Weeks, buttons);

    private static void Tap(Run run, SampleAccount account, params ReadOnlySpan<string> buttons)
    {
        DeckEditing.Open(run, account);
        // With no further buttons this stops at the tab itself, which is what Page shows.
        new Hand(run).Tap(run, ["recordingTab", .. buttons]);
    }
}
