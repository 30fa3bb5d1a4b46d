/*
 * Opens the story menu and the albums and leaves them to be drawn. Story looks go through Open,
 * album looks through OpenAlbum; both start an account at the title, enter the game, wait for the
 * scene and let some frames pass. Buttons are tapped in the order given, each on the screen that
 * the one before it led to, so a deeper look repeats the path of a shallower one and adds to it.
 */
using BRIO;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>The menus in which stories are chosen.</summary>
public static class Stories
{
    [Look("Story")] public static void Chapters(Run run) => Open(run, SampleAccount.Weeks);
    [Look("Story/New")] public static void New(Run run) => Open(run, SampleAccount.New);
    [Look("Story/Main")] public static void Chapter(Run run) => Open(run, SampleAccount.Weeks, "かべ町三丁目のオーディション");
    [Look("Story/Cards")] public static void Cards(Run run) => Open(run, SampleAccount.Weeks, "キャラ");
    [Look("Story/Card")] public static void Card(Run run) => Open(run, SampleAccount.Weeks, "キャラ", "heroineStands/button");
    /// <summary>
    /// Goes the way of Card and one tap further; if a button on that shared way changes, both lists
    /// have to follow.
    /// </summary>
    [Look("Story/Rarity")] public static void Rarity(Run run) => Open(run, SampleAccount.Weeks, "キャラ", "heroineStands/button", "sortTypeButton");
    [Look("Story/Lessons")] public static void Lessons(Run run) => Open(run, SampleAccount.Weeks, "レッスン");
    [Look("Story/Lesson")] public static void Lesson(Run run) => Open(run, SampleAccount.Weeks, "レッスン", "heroineStands/button");
    [Look("Story/Links")] public static void Links(Run run) => Open(run, SampleAccount.Weeks, "リンク");
    [Look("Story/Heroines")] public static void Heroines(Run run) => Open(run, SampleAccount.Weeks, "リンク", "sortTypeButton");
    [Look("Story/Events")] public static void Events(Run run) => Open(run, SampleAccount.Weeks, "イベント");
    [Look("Story/Event")] public static void Event(Run run) => Open(run, SampleAccount.Weeks, "イベント", "早口ことば選手権");
    [Look("Story/Key")] public static void Key(Run run) => Open(run, SampleAccount.Weeks, "イベント", "早口ことば選手権", "ScrollItem0");
    [Look("Story/Shows")] public static void Shows(Run run) => Open(run, SampleAccount.Everything, "放送");
    [Look("Story/Evenings")] public static void Evenings(Run run) => Open(run, SampleAccount.Everything, "放送", "くつ下ラジオ、生でどうぞ");
    /// <summary>
    /// The list that Links shows, but with a new account and an entry tapped.
    /// </summary>
    [Look("Story/Closed")] public static void Closed(Run run) => Open(run, SampleAccount.New, "リンク", "ScrollItem0");

    [Look("Story/Costume")]
    public static void Costume(Run run)
    {
        Open(run, SampleAccount.Weeks);
        // The popup is opened directly, with an item made up for it, so no story has to be
        // finished first. Looks.Cards is written out because Cards alone would mean the method
        // above.
        Looks.Cards.Open<BRIO.Menu.Story.StoryGetRewardCostumePopup>("Story/Menu/CostumePopup").Init(new ItemModel(ItemType.Costume, 102, 1), static () => { });
        run.Frames(30);
    }

    [Look("CardAlbum")] public static void Album(Run run) => OpenAlbum(run, SampleAccount.Weeks);
    [Look("CardAlbum/New")] public static void NewAlbum(Run run) => OpenAlbum(run, SampleAccount.New);

    /// <summary>
    /// The button and the scene belong together: the scene is what the last tap has to lead to, or
    /// the wait is for one that does not come.
    /// </summary>
    [Look("StillAlbum")] public static void Stills(Run run) => OpenAlbum(run, SampleAccount.Weeks, "スチル", SceneType.StillAlbum);

    [Look("StillAlbum/Still")]
    public static void Still(Run run)
    {
        Stills(run);
        Playing.Tap(run, "名刺を一枚ずつ");
        run.Frames(40);
    }

    private static void OpenAlbum(Run run, SampleAccount account, string button = "カード", SceneType scene = SceneType.CardAlbum)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        Playing.Tap(run, "メニュー", "アルバム", button);
        Playing.Await(run, scene);
        run.Frames(30);
    }

    /// <summary>The menu, and on by these buttons.</summary>
    internal static void Open(Run run, SampleAccount account, params ReadOnlySpan<string> buttons)
    {
        // Without buttons the look ends at the menu itself, as in Chapters.
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        BRIO.Menu.Story.Story.Open();
        // The buttons belong to this scene, so they are tapped only once it is there.
        Playing.Await(run, SceneType.Story);
        Playing.Tap(run, buttons);
        run.Frames(20);
    }
}
