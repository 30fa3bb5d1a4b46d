/*
 * Takes the running game to a card screen and leaves it there for a named look. Open starts a
 * sample account, loads the CardTop scene and taps buttons. Part builds on it by going through the
 * list of copies, and Enhance by going on to the CardEnhance scene for one card. Celebrate goes
 * through Enhance too, but keeps back the last tap so that it can time what follows. Names are
 * tapped in order, so each has to be reachable from where the earlier ones lead.
 */
using BRIO;
using BRIO.Menu.Card;
using Engine;
using LocalServer;

namespace Looks;

/// <summary>Where cards grow, and where their copies go.</summary>
public static class Growth
{
    [Look("Growth")] public static void Top(Run run) => Open(run, SampleAccount.Weeks);
    [Look("Growth/New")] public static void New(Run run) => Open(run, SampleAccount.New);
    [Look("Growth/Cards")] public static void Cards(Run run) => Open(run, SampleAccount.Weeks, "カード一覧");
    [Look("Growth/Copies")] public static void Copies(Run run) => Open(run, SampleAccount.Weeks, "カード一覧", "控え");
    [Look("Growth/Select")] public static void Select(Run run) => Open(run, SampleAccount.Weeks, "育てる");

    /// <summary>
    /// Part taps カード一覧 and 控え ahead of these names, so まとめて退所 is looked for among the copies.
    /// </summary>
    [Look("Growth/Sell")] public static void Sell(Run run) => Part(run, "まとめて退所");
    [Look("Growth/Sell/Confirm")] public static void ConfirmSale(Run run) => Part(run, "まとめて退所", "退所させる");
    [Look("Growth/Sell/One")] public static void SellOne(Run run) => Part(run, "ScrollItem0", "退所させる", "plusButton");
    [Look("Growth/Sell/Thanks")] public static void Sold(Run run) => Part(run, "ScrollItem0", "退所させる", "plusButton", "okButton");

    [Look("Growth/Training")] public static void Training(Run run) => Enhance(run, "おまかせ");
    [Look("Growth/Training/Count")] public static void Count(Run run) => Enhance(run, "itemIcon");
    /// <summary>
    /// The number counts frames after the last name only: おまかせ is tapped on the way, then 自主練スタート,
    /// then 45 frames run.
    /// </summary>
    [Look("Growth/Training/Risen")] public static void Risen(Run run) => Celebrate(run, 45, "おまかせ", "自主練スタート");
    [Look("Growth/Stepup")] public static void Stepup(Run run) => Enhance(run, "ステップアップ");
    [Look("Growth/Stepup/Panel")] public static void Panel(Run run) => Enhance(run, "ステップアップ", "panelList");
    [Look("Growth/Stepup/Learnt")] public static void Learnt(Run run) => Enhance(run, "ステップアップ", "panelList", "習得する", "panelList");
    [Look("Growth/Stepup/All")] public static void All(Run run) => Enhance(run, "ステップアップ", "ブローチで全部");
    [Look("Growth/Stepup/Done")] public static void Done(Run run) => Celebrate(run, 70, "ステップアップ", "ブローチで全部", "習得する", "はい");
    [Look("Growth/Overlimit")] public static void Overlimit(Run run) => Enhance(run, "限界突破");
    [Look("Growth/Overlimit/Choice")] public static void Choice(Run run) => Enhance(run, "限界突破", "emptyButton");
    [Look("Growth/Overlimit/Broken")] public static void Broken(Run run) => Celebrate(run, 50, "限界突破", "emptyButton", "ScrollItem0", "決定", "playButton");
    [Look("Growth/Skill")] public static void Skill(Run run) => Enhance(run, "スキル強化");
    [Look("Growth/Skill/Practice")] public static void Practice(Run run) => Enhance(run, "スキル強化", "heroineSkillContent/object/button", "おまかせ");
    [Look("Growth/Skill/Risen")] public static void SkillRisen(Run run) => Celebrate(run, 40, "スキル強化", "heroineSkillContent/object/button", "おまかせ", "強化する");

    // Two summaries that no screen opens by itself

    [Look("Growth/Training/Before")]
    public static void Before(Run run)
    {
        // The pages must be open first, because the training model is read from
        // CardEnhanceModel.Instance.
        Enhance(run);
        var model = CardEnhanceModel.Instance.Training!;
        // The selection passed in is empty, and empty items are left out so that the popup gets
        // only real ones.
        ItemModel[] notes = [.. model.SelectMaterialFull([]).Where(static item => !item.IsEmpty)];
        // The callback does nothing, so it starts no training from here.
        PopupManager.Instance.OpenPopupFromResources<CardTrainingConfirmPopup>("Cards/Growth/TrainingConfirmPopup").Init(model, notes, static () => { });
        run.Frames(30);
    }

    [Look("Growth/Training/After")]
    public static void After(Run run)
    {
        // A training goes through by its buttons first, and the result popup is then given the
        // model as that training left it.
        Enhance(run, "おまかせ", "自主練スタート", "OK");
        PopupManager.Instance.OpenPopupFromResources<CardTrainingResultPopup>("Cards/Growth/TrainingResultPopup").Init(CardEnhanceModel.Instance.Training!);
        run.Frames(30);
    }

    /// <summary>The third limit break.</summary>
    [Look("Growth/Overlimit/Bloom")]
    public static void Bloom(Run run)
    {
        // Celebrate always takes card 101, so its split is repeated here for card 301: four taps
        // lead up to playButton, which is tapped apart and followed by 140 frames.
        Enhance(run, 301, "限界突破", "emptyButton", "ScrollItem0", "決定");
        new Hand(run).Tap("playButton");
        run.Frames(140);
    }

    /// <summary>The hub of the cards, and on by these buttons.</summary>
    public static void Open(Run run, SampleAccount account, params ReadOnlySpan<string> buttons)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        // CardTop is loaded additively, and the taps wait until the scene has arrived.
        SequenceManager.Instance.ChangeScene(SceneType.CardTop, SceneLoadMode.Additive, Quill.AssetBundle.LoadType.Auto, null);
        Playing.Await(run, SceneType.CardTop);
        Playing.Tap(run, buttons);
    }

    /// <summary>Lets copies go, by these buttons.</summary>
    private static void Part(Run run, params ReadOnlySpan<string> buttons) => Open(run, SampleAccount.Everything, ["カード一覧", "控え", .. buttons]);

    /// <summary>
    /// Card 101 serves the looks that name no card; an int after the run picks the other overload,
    /// as Bloom does with 301.
    /// </summary>
    private static void Enhance(Run run, params ReadOnlySpan<string> buttons) => Enhance(run, 101, buttons);

    /// <summary>The pages on which a card grows, and on by these buttons.</summary>
    public static void Enhance(Run run, int card, params ReadOnlySpan<string> buttons)
    {
        Open(run, SampleAccount.Weeks);
        // The card must belong to SampleAccount.Weeks, as a missing one is not caught here. The
        // callback runs the step it is handed at once.
        CardEnhanceModel.Instance.Open(UserModelManager.Instance.GetCardFromMasterId(card)!, static go => go());
        Playing.Await(run, SceneType.CardEnhance);
        Playing.Tap(run, buttons);
    }

    /// <summary>The middle of what the last button lets happen.</summary>
    private static void Celebrate(Run run, int frames, params ReadOnlySpan<string> buttons)
    {
        // At least one name is needed, or the slice throws. With two names the first is tapped
        // here and the second just below.
        Enhance(run, 101, buttons[..^1]);
        new Hand(run).Tap(buttons[^1]);
        run.Frames(frames);
    }
}
