/*
 * Lets developers compare little figures by giving each place on the stage its own panel.
 * SpineDemoDefine builds the shared list of motions, whose index is what the motion pickers pass
 * around. SpineDemo sets up the panels and then only writes to their properties, so a choice for
 * all runs through the same subscriptions as a choice in one panel. A panel goes from heroine to
 * costume to ReloadSpine, which swaps the figure once its prefab has loaded.
 */
namespace BRIO.Menu.SpineDemo;

/// <summary>Motions of the little figures, facing left, front and back.</summary>
public static class SpineDemoDefine
{
    /// <summary>
    /// Static fields are set in the order in which they are written, so this and Descriptions have
    /// to stand above MotionNames, which reads both.
    /// </summary>
    private static readonly SpineMotionType[] Motions = Array.FindAll(Enum.GetValues<SpineMotionType>(), static type =>
        type is > SpineMotionType.Invalid and <= SpineMotionType.Dance and not SpineMotionType.PoseA2);

    /// <summary>
    /// Looked up by the number of the motion type, with an empty text at 0. A text put in or left
    /// out shifts the meaning of all that follow.
    /// </summary>
    private static readonly string[] Descriptions =
    [
        "", "待機", "待機(しゃべり)", "徒歩", "走る", "ジャンプ", "うなづく(うんうん)", "首を振る(反対)", "驚く", "落ち込む", "やる気を出す", "幸せ", "怒る", "悲しい",
        "笑う", "あくび", "つかまれてる", "つかまれた後の着地", "ボイトレ中", "歌う", "ナレーション練習", "深呼吸", "決めポーズ A", "決めポーズ B", "踊りの練習",
    ];

    /// <summary>Each by its name and what it shows.</summary>
    public static readonly (string Name, string Description)[] MotionNames =
    [
        .. Motions.Select(static type => Of(type, isLeft: true)), .. Motions.Select(static type => Of(type)),
        Of(SpineMotionType.Wait, isBack: true), Of(SpineMotionType.Walk, isBack: true),
    ];

    /// <summary>
    /// With neither flag set the name is that of the front view.
    /// </summary>
    private static (string, string) Of(SpineMotionType type, bool isLeft = false, bool isBack = false) =>
        (SpineMotionName.Get(type, isLeft, isBack), Descriptions[(int)type]);
}

/// <summary>A scene for developers: four little figures side by side, each with a panel of its own, and one panel for all.</summary>
public sealed class SpineDemo : Component
{
    [Authored] private SpineDemoCharacterUI[] characterUIs;
    [Authored] private SceneObject[] spineBases;
    [Authored] private Dropdown allHeroines;
    [Authored] private Dropdown allCostumes;
    [Authored] private DemoPicker allMotions;
    [Authored] private Toggle allLoopToggle;
    [Authored] private Button allPlayButton;

    protected override void Started()
    {
        // The panels come first, because the subscriptions below write to them. There has to be a
        // base for each panel.
        for (var i = 0; i < characterUIs.Length; i++)
            characterUIs[i].Initialize($"Spine {i + 1}", i, spineBases[i]);
        // The first 16 of the cast in groups as large as the number of panels: four panels give
        // 1-4, 5-8, 9-12 and 13-16. The number has to divide 16, as ForAll takes one heroine from
        // the group for each panel.
        var sets = DemoCatalogue.Cast[..16].Chunk(characterUIs.Length).ToArray();
        allHeroines.Options = Array.ConvertAll(sets, static set => string.Join('-', set));
        // The first value is skipped here and below, so that the panels keep their own start until
        // something is chosen for all.
        allHeroines.Values.Skip(1).Subscribe(set => ForAll((panel, i) => panel.Heroine = sets[set][i])).AddTo(this);
        // Listed from the first heroine's costumes. The panels get the position in the list, not
        // the costume number.
        allCostumes.Options = Array.ConvertAll(DemoCatalogue.Costumes(ResourceType.CommonSpine, DemoCatalogue.Cast[0]), static costume => $"{costume:00}");
        allCostumes.Values.Skip(1).Subscribe(costume => ForAll((panel, _) => panel.Costume = costume)).AddTo(this);
        allLoopToggle.Values.Skip(1).Subscribe(isOn => ForAll((panel, _) => panel.IsLoop = isOn)).AddTo(this);
        allMotions.Offer(SpineDemoDefine.MotionNames.Select(static motion => motion.Name));
        allMotions.Indexes.Skip(1).Subscribe(motion => ForAll((panel, _) => panel.Motion = motion)).AddTo(this);
        this.OnTap(allPlayButton, () => ForAll(static (panel, _) => panel.Play()));
    }

    private void ForAll(Action<SpineDemoCharacterUI, int> change)
    {
        for (var i = 0; i < characterUIs.Length; i++)
            change(characterUIs[i], i);
    }
}

/// <summary>Chooses who stands in a place, what she wears and what she does there.</summary>
public sealed class SpineDemoCharacterUI : Component
{
    [Authored] private Label titleText;
    [Authored] private Label descriptionText;
    [Authored] private DemoPicker heroines;
    [Authored] private Dropdown costumeIdDropdown;
    [Authored] private DemoPicker motions;
    [Authored] private Toggle motionLoopToggle;
    [Authored] private Button motionPlayButton;

    private SceneObject home = null!;
    private Figure? figure;
    private int[] costumes = [];
    /// <summary>
    /// The request whose prefab the present figure was copied from. It is released when that figure
    /// is replaced or the panel is destroyed.
    /// </summary>
    private ResourceCommand<Figure>? command;
    private IDisposable? loading;

    /// <summary>
    /// Takes a heroine's id and finds her place in the cast: 5 becomes index 4, and 101 becomes 16.
    /// </summary>
    public int Heroine { set => heroines.Index = Array.IndexOf(DemoCatalogue.Cast, value); }
    public int Costume { set => costumeIdDropdown.Value = value; }
    public int Motion { set => motions.Index = value; }
    public bool IsLoop { set => motionLoopToggle.On = value; }

    /// <param name="title">Names the place.</param>
    /// <param name="heroine">The heroine who stands there first, in the order of the cast.</param>
    /// <param name="home">The place where she stands.</param>
    public void Initialize(string title, int heroine, SceneObject home)
    {
        (titleText.Text, this.home) = (title, home);
        heroines.Offer(DemoCatalogue.Cast.Select(static id => $"{id:00}-{MasterModelManager.Instance.GetHeroine(id)?.LastName}"));
        // Set before the subscription below, whose first value then loads this heroine and not the
        // one at 0.
        heroines.Index = heroine;
        motions.Offer(SpineDemoDefine.MotionNames.Select(static motion => motion.Name));
        heroines.Indexes.Subscribe(_ => ChooseCostume()).AddTo(this);
        costumeIdDropdown.Values.Skip(1).Subscribe(_ => ReloadSpine()).AddTo(this);
        // A new motion only changes the text and halts the figure; it starts with the play button.
        motions.Indexes.Subscribe(motion =>
        {
            descriptionText.Text = SpineDemoDefine.MotionNames[motion].Description;
            Stop();
        }).AddTo(this);
        motionLoopToggle.Values.Subscribe(_ => Stop()).AddTo(this);
        this.OnTap(motionPlayButton, Play);
    }

    public void Play()
    {
        if (!figure.Exists())
            return;
        // Stop halts a figure by setting its speed to 0, so the speed has to be restored before a
        // motion can be seen.
        figure.Speed = 1;
        figure.Play(SpineDemoDefine.MotionNames[motions.Index].Name, motionLoopToggle.On);
    }

    protected override void Destroyed() => command?.ReleasePrefab();

    private void Stop()
    {
        if (figure.Exists())
            figure.Speed = 0;
    }

    private void ChooseCostume()
    {
        costumes = DemoCatalogue.Costumes(ResourceType.CommonSpine, DemoCatalogue.Cast[heroines.Index]);
        costumeIdDropdown.Options = Array.ConvertAll(costumes, static costume => $"{costume:00}");
        // Going back to 0 from another costume reloads through the subscription in Initialize. At
        // 0 there is no change, so the reload is called here.
        if (costumeIdDropdown.Value > 0)
            costumeIdDropdown.Value = 0;
        else
            ReloadSpine();
    }

    /// <summary>The one before stays until the new one is there.</summary>
    private void ReloadSpine()
    {
        loading?.Dispose();
        // An empty list gives costume 0 instead of an exception.
        var costume = costumes.ElementAtOrDefault(costumeIdDropdown.Value);
        var next = new ResourceCommand<Figure>(ResourceType.CommonSpine, DemoCatalogue.Cast[heroines.Index], costume);
        loading = next.LoadPrefab(Object, template =>
        {
            // The old figure goes before the prefab it was copied from is released, and only then
            // does the new request take its place in command. If the load fails, none of this runs
            // and the old figure stays.
            if (figure.Exists())
                figure.Object.Destroy();
            command?.ReleasePrefab();
            command = next;
            figure = template.Copy(home);
        }, static error => PopupManager.Instance.OpenOK("Error", error.Message, null));
    }
}
