using BRIO.Menu.Home;

namespace BRIO.Menu.Housing;

/// <summary>The music player of the agency: first its slots, then the records for one of them.</summary>
public sealed class HousingMusicPlayer : Screen<Destination>
{
    [Authored] private HousingMusicPlayerPresenter playerPresenter;
    [Authored] private HousingMusicSelectPresenter selectPresenter;
    [Authored] private Label titleText;

    /// <summary>The titles, by the numbers of the screens.</summary>
    [Authored] private string[] titles = [];

    protected override async Task Prepare(Destination to)
    {
        // A player who comes back to this screen has not asked for the list on the way.
        if (HousingMusicSceneModel.Instance.HasNoMusic)
            await HousingMusicSceneModel.Instance.RequestMusicList();
        playerPresenter.Init();
        selectPresenter.Init();
    }

    protected override void OnInitializePresenter(int presenterIndex, Action completedEvent, SequenceErrorDelegate errorEvent) =>
        base.OnInitializePresenter(presenterIndex, () =>
        {
            titleText.Text = titles[presenterIndex];
            completedEvent();
        }, errorEvent);

    protected override void Destroyed()
    {
        HousingMusicSceneModel.Instance.Clear();
        base.Destroyed();
    }
}

/// <summary>The slots, which play one after the other.</summary>
public sealed class HousingMusicPlayerPresenter : PresenterBase
{
    [Authored] private HousingMusicPlayerListItem musicItemPrefab;
    [Authored] private SceneObject musicItemHolderTr;

    public void Init()
    {
        var slots = UserModelManager.Instance.MusicList;
        for (var i = 0; i < slots.Length; i++)
        {
            var (index, slot, row) = (i, slots[i], musicItemPrefab.Copy(musicItemHolderTr));
            row.Init(index);
            row.Watch(() => slot.Id, _ => row.UpdateDisp(slot));
            row.PlayAsObservable.Subscribe(_ => slot.Play()).AddTo(row);
            row.ChangeAsObservable.Merge(row.ConfigureAsObservable).Subscribe(_ =>
            {
                HousingMusicSceneModel.Instance.SelectedSlotIndex = index;
                SequenceManager.Instance.ChangePresenter<HousingMusicSelectPresenter>();
            }).AddTo(row);
        }
    }
}

/// <summary>A slot, with the sleeve of the record that is in it.</summary>
public sealed class HousingMusicPlayerListItem : Component
{
    private const float TurnSpeed = 90; // degrees a second

    private HomeMusicModel? music;
    [Authored] private SceneObject disc;
    [Authored] private Label playerIndex;
    [Authored] private Label title;
    [Authored] private Image jacket;
    [Authored] private Sprite emptySprite;
    [Authored] private Button playButton;
    [Authored] private Button changeButton;
    [Authored] private Button configureButton;

    public Observable<Unit> PlayAsObservable => playButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> ChangeAsObservable => changeButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> ConfigureAsObservable => configureButton.OnClickAsObservableWithTime(0.5f);

    public void Init(int index) => playerIndex.Text = $"{index + 1}曲目";

    public void UpdateDisp(HomeMusicModel model)
    {
        music = model;
        title.Text = model.Master?.Title ?? "未設定";
        if (model.Master is { } master)
            jacket.Show(master.ResourceCmd);
        else
            jacket.Clear(emptySprite);
        (playButton.Object.Active, changeButton.Object.Active, configureButton.Object.Active) = (!model.IsEmpty, !model.IsEmpty, model.IsEmpty);
    }

    /// <summary>Turns the record while its music plays.</summary>
    protected override void Updated()
    {
        if (music is { IsEmpty: false, IsPlaying: true })
            disc.Place.Angle -= TurnSpeed * Run.Clock.Delta;
    }
}
