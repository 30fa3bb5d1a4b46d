/*
 * Lists the stories of five master tables in a popup and plays the one that is tapped. Show opens
 * the popup, Init gives a row to each story whose asset is listed, and a tap closes the popup and
 * calls Read. Read needs no popup: it prepares ScenarioModel and then changes the scene.
 */
using BRIO.Menu.Scenario;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>All stories that have been written, to be read without meeting their conditions first.</summary>
public sealed class StoryShelf : BasePopup
{
    [Authored] private ScrollView list;
    [Authored] private StoryShelfRow row;

    private readonly ScrollAssistant<StoryShelfRow> rows = new();

    private sealed record Entry(string Kind, IStoryMaster Story);

    /// <summary>
    /// Builds the entries anew at each read, table after table. The var pattern only gives the
    /// instance a name inside the expression.
    /// </summary>
    private static IEnumerable<Entry> Stories => MasterModelManager.Instance is var master ?
    [
        .. master.StoryMainMasterList.Select(static story => new Entry($"本編 {story.ChapterId}-{story.ScenarioId}", story)),
        .. master.StoryCardMasterList.Select(static story => new Entry("カード", story)),
        .. master.StoryLinkMasterList.Select(static story => new Entry("きずな", story)),
        .. master.StoryLessonMasterList.Select(static story => new Entry("レッスン", story)),
        .. master.StoryEventMasterList.Select(static story => new Entry("イベント", story)),
    ] : [];

    /// <summary>All stories that the menus have a title for.</summary>
    public static IEnumerable<IStoryMaster> All => Stories.Select(static entry => entry.Story);

    public static void Show() => OpenFromAssetBundle<StoryShelf>("Gallery/StoryShelf", static shelf => shelf.Init());

    private void Init()
    {
        // Stories without a listed asset are left out here but remain in All. The result is kept
        // in an array so that an index means the same story when a row is filled and when it is
        // tapped.
        Entry[] written = [.. Stories.Where(static entry => AssetManager.Instance.IsListed(entry.Story.Address.AssetPath))];
        rows.Init(list, row, bIsCheck: true, isStopTutorial: false, needPositionResetWhenClear: true);
        // Read is given to Close as its callback, not called by the tap itself.
        rows.Load(written.Length, (item, index) => item.Init(written[index].Kind, written[index].Story.Title, () => Close(_ => Read(written[index].Story.Address))));
    }

    /// <summary>Opens a story, from which the player returns to the home screen.</summary>
    public static void Read(ScenarioAddress story, SceneType scene = SceneType.Scenario, bool isDebug = false)
    {
        var model = ScenarioModel.Instance;
        // The way back and the card's ids are set before SetDebug, because the callback given to
        // SetDebug is what changes the scene.
        model.SetReturnSceneParam(SceneType.Home, 0, SceneLoadMode.Additive);
        (model.CardMasterId, model.CardStoryId) = (story.CardMasterId, story.CardStoryId);
        model.SetDebug(story.Type, story.PartId, story.ChapterId, story.StoryId, isVoice: true, isDebug,
            () => SequenceManager.Instance.ChangeScene(scene, SceneLoadMode.Additive, LoadType.Auto, null));
    }
}

public sealed class StoryShelfRow : Component
{
    [Authored] private Label kind;
    [Authored] private Label title;
    [Authored] private Button read;

    public void Init(string kind, string title, Action chosen)
    {
        (this.kind.Text, this.title.Text) = (kind, title);
        this.OnTap(read, chosen);
    }
}
