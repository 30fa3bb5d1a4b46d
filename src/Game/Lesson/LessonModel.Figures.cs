namespace BRIO.Menu.Lesson;

// The little figures of the lesson's scene
partial class LessonModel
{
    public static readonly int[] Teachers = [101, 102, 103];

    private readonly List<ResourceCommand<Figure>> figureCommands = [];

    /// <summary>The figures of the deck's cards, in its order. One that could not be loaded is missing.</summary>
    public Figure?[] SpineList { get; private set; } = [];

    /// <summary>The figures of the teachers, by their ids.</summary>
    public Dictionary<int, Figure> SpineNpcDict { get; } = [];

    /// <summary>Loads the figures of all who take part. The callback comes in a later frame, also if somebody can't come.</summary>
    /// <param name="scene">The scene that waits for the figures.</param>
    /// <param name="completedEvent">Called once.</param>
    public void LoadSpine(Component scene, Action completedEvent)
    {
        ReleaseSpineAll();
        var pending = new Pending(scene);
        var cards = FindDeck().CardList;
        var figures = SpineList = new Figure?[cards.Length];
        for (var i = 0; i < cards.Length; i++)
        {
            var place = i;
            Load(cards[i]!.SpineResourceCmd, new(ResourceType.CommonSpine, cards[i]!.HeroineMaster.Id, 1), figure => figures[place] = figure, pending.Add());
        }
        foreach (var teacher in Teachers)
            Load(new(ResourceType.LessonSpine, teacher, 1), null, figure => SpineNpcDict[teacher] = figure, pending.Add());
        pending.Then(completedEvent);
    }

    public void ReleaseSpineAll()
    {
        foreach (var command in figureCommands)
            command.ReleasePrefab();
        figureCommands.Clear();
        SpineList = [];
        SpineNpcDict.Clear();
    }

    /// <param name="command">The figure to load.</param>
    /// <param name="otherwise">The figure that comes if hers can't: the same heroine in her first costume.</param>
    /// <param name="take">Gets her.</param>
    /// <param name="ended">Called in any case.</param>
    private void Load(ResourceCommand<Figure> command, ResourceCommand<Figure>? otherwise, Action<Figure> take, Action ended)
    {
        figureCommands.Add(command);
        command.LoadPrefab(figure =>
        {
            take(figure);
            ended();
        }, error =>
        {
            Run.Log.Error($"{command.AssetPath} can't take part in the lesson: {error.Message}");
            if (otherwise is null)
                ended();
            else
                Load(otherwise, null, take, ended);
        });
    }
}
