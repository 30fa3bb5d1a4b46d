using BRIO;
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

    [Look("Growth/Training")] public static void Training(Run run) => Enhance(run, 101, "おまかせ");
    [Look("Growth/Training/Count")] public static void Count(Run run) => Enhance(run, 101, "itemIcon");
    [Look("Growth/Training/Risen")] public static void Risen(Run run) => Enhance(run, 101, "おまかせ", "自主練スタート");
    [Look("Growth/Stepup")] public static void Stepup(Run run) => Enhance(run, 101, "ステップアップ");
    [Look("Growth/Overlimit")] public static void Overlimit(Run run) => Enhance(run, 101, "限界突破");
    [Look("Growth/Skill")] public static void Skill(Run run) => Enhance(run, 101, "スキル強化");

    /// <summary>The hub of the cards, and on by these buttons.</summary>
    public static World Open(Run run, SampleAccount account, params ReadOnlySpan<string> buttons)
    {
        var world = Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        SequenceManager.Instance.ChangeScene(SceneType.CardTop, SceneLoadMode.Additive, Quill.AssetBundle.LoadType.Auto, null);
        Playing.Await(run, SceneType.CardTop);
        HomeScreens.Go(run, buttons);
        return world;
    }

    /// <summary>The pages on which a card grows, and on by these buttons.</summary>
    public static World Enhance(Run run, int card, params ReadOnlySpan<string> buttons)
    {
        var world = Open(run, SampleAccount.Weeks);
        BRIO.Menu.Card.CardEnhanceModel.Instance.Open(UserModelManager.Instance.GetCardFromMasterId(card)!, static go => go());
        Playing.Await(run, SceneType.CardEnhance);
        HomeScreens.Go(run, buttons);
        return world;
    }
}
