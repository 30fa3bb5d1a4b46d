/*
 * Shows card icons, step-up rows and the card and skill popups over the home screen of a player of
 * some weeks. Each look first calls Enter, directly or through Detail or OpenTable, and then fills
 * templates with models that Preview builds from an id. Open and Make turn a template's path into
 * a component; Open loads the bundle if need be, while Make expects it to be loaded. Other looks
 * use Enter and Open too.
 */
using BRIO;
using BRIO.Menu;
using Engine;
using LocalServer;
using Quill.Network;

namespace Looks;

/// <summary>Cards as lists, decks and their own pages show them.</summary>
public static class Cards
{
    private static readonly int[] Some = [101, 102, 103, 203, 302, 403, 503, 602, 703, 803, 902, 1003, 1103, 1203, 1403, 1602];

    [Look("Cards/Icons")]
    public static void Icons(Run run)
    {
        var (list, deck) = OpenTable(run);
        foreach (var (id, i) in Some.Select(static (id, i) => (id, i)))
        {
            // Every third card from the second on is at its maximum: 102, 302, 602, 902 and 1203.
            var card = Preview(id, i % 3 == 1);
            var icon = Make<CardIcon>("Cards/CardIcon", new SceneObject("cell") { Parent = list });
            icon.Init(card, ShowDetailType.Click, isNeedFade: false);
            // Sort types run from 1 to 12 and begin again, so the last four icons repeat types 1
            // to 4.
            icon.SetSortParam((SortType)(i % 12 + 1), card);
        }
        // Id 0 stands for no card and shows the icon given null; 1303 is the one at its maximum.
        foreach (var id in (int[])[201, 702, 1303, 0])
            Make<CardIconD>("Cards/CardIconD", deck).Init(id == 0 ? null : Preview(id, id == 1303), ShowDetailType.Click);
        run.Frames(60);
    }

    [Look("Cards/Boards")]
    public static void Boards(Run run)
    {
        var table = OpenTable(run).List.Parent!;
        for (var step = 0; step <= CardModel.MaxStep; step++)
        {
            var icons = Make<CardStepupStepIcons>("Cards/StepupSteps", table);
            // Each row has an offset 90 less than the one before: 250, 160, 70 and so on.
            icons.Place.Offset = new(0, 250 - 90 * step);
            // Below stands one whose third step has just been done.
            icons.Init(Preview(103, isMax: false), step < CardModel.MaxStep ? step : 2);
            icons.SetAnime(3, isCompleted: step < CardModel.MaxStep);
        }
    }

    [Look("Cards/Status")] public static void Status(Run run) => Detail(run, 103, isMax: false);
    [Look("Cards/StatusMax")] public static void StatusMax(Run run) => Detail(run, 503, isMax: true);
    [Look("Cards/Skills")] public static void Skills(Run run) => Detail(run, 702, isMax: false, "スキル");
    [Look("Cards/Profile")] public static void Profile(Run run) => Detail(run, 1202, isMax: false, "プロフィール");

    [Look("Cards/Own")]
    public static void Own(Run run)
    {
        Enter(run);
        // Among cards of equal rarity MaxBy takes the first. The account must own at least one
        // card.
        var rarest = UserModelManager.Instance.CardList.MaxBy(static card => card.RarityMaster.Id)!;
        Open<CardDetailPopup>("Cards/CardDetailPopup").Init(rarest, CardDetailType.Normal);
        run.Frames(30);
    }

    [Look("Cards/Still")]
    public static void Still(Run run)
    {
        Detail(run, 1403, isMax: true);
        new Hand(run).Tap("大きく見る");
    }

    [Look("Cards/Skill")]
    public static void Skill(Run run)
    {
        Enter(run);
        // Index 3 is the fourth recording skill, so the chosen card must have at least four.
        Open<SkillDetailPopup>("Cards/SkillDetailPopup").Init(Preview(503, isMax: false).RecordingSkillList[3]);
    }

    /// <summary>
    /// The tab is tapped only after 30 frames, when the popup has had time to open; null leaves the
    /// popup on the page it opens with.
    /// </summary>
    private static void Detail(Run run, int id, bool isMax, string? tab = null)
    {
        Enter(run);
        Open<CardDetailPopup>("Cards/CardDetailPopup").Init(Preview(id, isMax), CardDetailType.Normal);
        run.Frames(30);
        if (tab is not null)
            new Hand(run).Tap(tab);
    }

    /// <summary>The home screen, with what a player of some weeks has.</summary>
    internal static void Enter(Run run)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        Playing.LogIn(run, world);
    }

    /// <summary>
    /// Builds the model from the id alone, so a look can show a card without searching the
    /// account's CardList.
    /// </summary>
    private static CardModel Preview(int id, bool isMax) => new(id, 0, isMax, isReserve: false);

    /// <summary>A popup as a screen opens it that holds its template.</summary>
    internal static T Open<T>(string path) where T : BasePopup
    {
        // The first part of the path names the bundle: "Cards/Edit/AlbumFilterPopup" loads
        // "Cards".
        if (Run.Assets.Find<Template>(path) is null)
            Load(path.Split('/')[0]);
        return PopupManager.Instance.Open(Run.Assets.Find<Template>(path)!.Root.Get<T>()!);
    }

    internal static T Make<T>(string path, SceneObject parent) where T : Component => Run.Assets.Find<Template>(path)!.Make<T>(parent);

    /// <summary>
    /// Runs frames until the bundle has opened, so that callers can find its templates on the next
    /// line. An error is thrown on, not logged.
    /// </summary>
    internal static void Load(string bundle)
    {
        var isOpen = false;
        Run.Bundles.Open(bundle, () => isOpen = true, static error => throw error);
        Run.Current.Until(() => isOpen);
    }

    /// <summary>White ground for a list and a row over the home screen.</summary>
    private static (SceneObject List, SceneObject Deck) OpenTable(Run run)
    {
        Enter(run);
        Load("Cards");
        Load("Gallery/CardTable");
        var table = Run.Assets.Find<Template>("Gallery/CardTable")!.Make();
        // Relies on the order of the template's children: the second is the list, the third the
        // row for the deck.
        return (table.Children[1], table.Children[2]);
    }
}
