/*
 * Shows the deck editor and the popups that open from it. Open starts the game with a given
 * account and lays the Edit scene over the home screen; Tap does so for a player of some weeks and
 * then presses the named buttons in order. The longer looks are thus the shorter ones with more
 * buttons. Two popups are opened directly by their template's path.
 */
using BRIO;
using BRIO.Menu.Edit;
using Engine;
using LocalServer;
using Quill.AssetBundle;

namespace Looks;

/// <summary>Decks, and all that helps to choose their cards.</summary>
public static class DeckEditing
{
    [Look("Edit")] public static void Lesson(Run run) => Tap(run);
    [Look("Edit/New")] public static void New(Run run)
    {
        // The new account is met by a popup, which must be closed before the button for the next
        // deck can be reached.
        Open(run, SampleAccount.New);
        new Hand(run).Tap("とじる");
        run.Frames(30);
        new Hand(run).Tap("nextDeckButton");
        run.Frames(30);
    }

    [Look("Edit/Place")] public static void Place(Run run) => Tap(run, "cardList");
    [Look("Edit/All")] public static void All(Run run) => Tap(run, "まとめて編成");
    [Look("Edit/Hole")] public static void Hole(Run run) => Tap(run, "まとめて編成", "selectedCardList");
    [Look("Edit/Sort")] public static void Sort(Run run) => Tap(run, "まとめて編成", "sortButton");
    [Look("Edit/Filter")] public static void Filter(Run run) => Tap(run, "まとめて編成", "sortButton", "絞り込み");
    [Look("Edit/Recommend")] public static void Recommend(Run run) => Tap(run, "おすすめ編成");
    [Look("Edit/LinkBonuses")] public static void LinkBonuses(Run run) => Tap(run, "リンクボーナス");
    /// <summary>
    /// The buttons build on each other: the recommendation opens first, then its link bonuses, then
    /// the third row if rows count from 0.
    /// </summary>
    [Look("Edit/ChooseLinks")] public static void ChooseLinks(Run run) => Tap(run, "おすすめ編成", "リンクボーナス", "ScrollItem2");
    [Look("Edit/RecommendLinks")] public static void RecommendLinks(Run run) => Tap(run, "おすすめ編成", "リンクボーナス", "ScrollItem2", "ScrollItem3", "決定");
    [Look("Edit/Rename")] public static void Rename(Run run) => Tap(run, "名前");

    [Look("Edit/AlbumFilter")]
    public static void AlbumFilter(Run run)
    {
        Tap(run);
        // Opened without the button that leads there, so the look makes its own sort data and
        // ignores the choice.
        Cards.Open<CardAlbumFilterPopup>("Cards/Edit/AlbumFilterPopup").Init(new CardListSortData("", SortControllerType.CardAlbum), static _ => { });
        run.Frames(30);
    }

    [Look("Edit/RecommendRecording")]
    public static void RecommendRecording(Run run)
    {
        Tap(run);
        // The callback ignores the result, so nothing in the deck changes.
        Cards.Open<EditRecordingRecommendPopup>("Cards/Edit/RecordingRecommendPopup")
            .Init(4, AttributeType.Technic, AttributeType.Unknown, static (_, _, _) => { });
        run.Frames(30);
    }

    internal static void Open(Run run, SampleAccount account)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        // Additive keeps the scenes that are already open below the editor.
        SequenceManager.Instance.ChangeScene(SceneType.Edit, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(run, SceneType.Edit);
        run.Frames(20);
    }

    /// <summary>
    /// With no buttons this just opens the editor, as Lesson does.
    /// </summary>
    private static void Tap(Run run, params ReadOnlySpan<string> buttons)
    {
        Open(run, SampleAccount.Weeks);
        new Hand(run).Tap(run, buttons);
    }
}
