using System.Numerics;
using BRIO.Sound;
using Quill.AssetBundle;
using Quill.Network;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// The lesson on screen. All its turns are computed before the first is seen; then they are played, the result is sent and
/// shown, and the lesson is repeated or closed. One that was broken off goes on with the turn that the player saw last.
/// </summary>
public sealed partial class LessonAction : SceneBase
{
    private const float MusicFadeTime = 0.25f;
    private const float HighSpeed = 20;
    private const int ThousandTurns = 1000;
    private const int FirstVoice = 1;

    private static readonly Vector2 HeroineTextureSize = new(850);
    private static readonly Vector2 TeacherTextureSize = new(750);

    [Authored] private LessonActionInGame inGame;
    [Authored] private LessonActionCutinManager cutinManager;

    /// <summary>The controls around the stage while turns are played.</summary>
    [Authored] private Group[] inGameUI = [];

    private readonly LessonActionSceneModel model = new();
    private readonly Dictionary<int, Live2DCharaController> heroines = [];
    private readonly Dictionary<int, Live2DCharaController> teachers = [];
    private LessonActionCutinManager activeCutinManager = null!;
    private bool isReleased;

    /// <summary>The speed at which turns are played.</summary>
    public static float PlaybackSpeed => Session.IsHighSpeedLesson ? HighSpeed : GameManager.Instance.SaveData.LessonActionOption.LessonSpeed;

    /// <summary>The speed of the first turn and of the result.</summary>
    private static float FirstSpeed => Session.IsHighSpeedLesson ? HighSpeed : 1;

    private static LessonModel Session => LessonModel.Instance;

    // Coming

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        UIManager.Instance.IsBackButtonEnable = false;
        if (Session.IsAutoLessonResume)
        {
            ScreenStep.Follow(ResumeAutoLesson, completedEvent, OnAutoError);
            return;
        }
        ScreenStep.Follow(SetUp, completedEvent, error => errorEvent(SequenceException.Of(error)));
    }

    private async Task SetUp()
    {
        await LoadCharas();
        await ComputeTurns(Session.IsThousandLessonStart ? ThousandTurns : null);
        if (Session.Lesson is { IsLesson: true, Turn: 0, LessonStageModel.StateType: not LessonActionConfig.StateType.NonePartner } lesson)
            LessonActionSceneSoundManager.Instance.PlayPartVoice(lesson.HeroineId, FirstVoice);
    }

    /// <summary>Loads the figures and voices of all who take part.</summary>
    private async Task LoadCharas()
    {
        var cards = Array.ConvertAll(Session.FindDeck().CardList, static card => card!);
        var sound = CriSoundManager.Instance.CreateSceneSoundManager<LessonActionSceneSoundManager>(this);
        int[] speakers = [Session.Lesson.HeroineId, .. cards.Select(static card => card.HeroineMaster.Id)];
        await ScreenStep.Await(this, done => sound.Load(speakers, LessonModel.Teachers, done));
        await ScreenStep.Await(this, done => Session.LoadSpine(this, done));
        await ScreenStep.Await(this, done => LoadLive2D(cards, done));
    }

    /// <summary>The heroines and teachers of the result: her whose lesson it is, if she takes part, else all.</summary>
    private void LoadLive2D(CardModel[] cards, Action completeEvent)
    {
        var pending = new Pending(this);
        if (Array.Find(cards, static card => card.HeroineMaster.Id == Session.Lesson.HeroineId) is { } partner)
            cards = [partner];
        foreach (var card in cards.DistinctBy(static card => card.HeroineMaster.Id))
            Load(heroines, card.HeroineMaster.Id, card.CostumeId, HeroineTextureSize);
        foreach (var teacher in LessonModel.Teachers)
            Load(teachers, teacher, 1, TeacherTextureSize);
        pending.Then(completeEvent);

        void Load(Dictionary<int, Live2DCharaController> charas, int id, int costume, Vector2 size)
        {
            var ended = pending.Add();
            Live2DManager.Instance.LoadTexture(id, costume, size, chara =>
            {
                charas[id] = chara;
                ended();
            }, isActive: false).AddTo(this);
        }
    }

    private Task SetStage()
    {
        model.Init(Session);
        return ScreenStep.Await(this, done => inGame.Init(model, done));
    }

    /// <summary>Computes the lesson in one go, as soon as its stage stands.</summary>
    /// <param name="count">The number of turns; without it, as many as the chapter has.</param>
    private async Task ComputeTurns(int? count = null)
    {
        await SetStage();
        inGame.Logic.Execute(count ?? model.StageModel.TurnMax);
        LessonActionSceneSoundManager.Instance.Prepare(inGame.Logic.LessonPlayModelList.Select(static turn => turn.BgmType));
    }

    // Playing

    protected override void OnStart()
    {
        CriSoundManager.BgmManager.Stop(MusicFadeTime);
        activeCutinManager = cutinManager.Copy(Object);
        if (isAutoLesson)
        {
            AutoLessonStartInGame();
            return;
        }
        if (Session.Lesson.IsLesson)
        {
            StartInGame(Session.Lesson.Turn);
            return;
        }
        // The game ended between the answer and the player's last look at it.
        Session.RestoreResult();
        StartResult();
    }

    /// <param name="first">The first turn that is seen.</param>
    private void StartInGame(int first) => ScreenStep.Follow(() => Play(first), static () => { }, OnResultError);

    private async Task Play(int first)
    {
        // Nobody touches the screen for a while.
        Run.Screen.KeepAwake = true;
        activeCutinManager.SetLessonSpeed(FirstSpeed);
        var music = inGame.Logic.LessonPlayModelList.Take(first).LastOrDefault(static turn => turn.BgmType != LessonBgm.None)?.BgmType;
        if (music is not null and not LessonBgm.Normal)
            LessonActionSceneSoundManager.Instance.PlayBgm(music.Value);
        if (!await inGame.Play(first))
            return;
        await Session.Report(model.ResultRequestModel);
        StartResult();
    }

    // Going

    /// <summary>The player has had enough. What was computed stays in the record, so that the lesson can be taken up again.</summary>
    public static void Leave()
    {
        Session.IsLessonCancel = true;
        Leave(Session.Kind.WayBack);
    }

    private static void Leave(SceneType scene)
    {
        // Nothing would move on the way if the lesson was paused.
        LessonActionCutinManager.Instance.GoOn(1);
        UIManager.Instance.IsBackButtonEnable = true;
        // Nobody goes back to a lesson that is over.
        SequenceManager.Instance.Release(SceneType.LessonAction);
        ScreenStep.Leave(LessonActionCutinManager.Instance, SceneInfo.Of(scene).At(), static () => { });
    }

    protected override void OnRelease() => Release();

    protected override void Destroyed()
    {
        base.Destroyed();
        // The scene may go before it has been seen, or without being closed.
        if (!isReleased)
            Release();
    }

    private void Release()
    {
        isReleased = true;
        // All that still waits for its moment in a turn goes with them.
        foreach (var part in Object.Children)
            part.Destroy();
        foreach (var chara in heroines.Values.Concat(teachers.Values))
            chara.Release();
        heroines.Clear();
        teachers.Clear();
        Session.ReleaseSpineAll();
        (Run.Clock.Scale, Run.Screen.KeepAwake) = (1, false);
        if (UIManager.IsValid)
            UIManager.Instance.IsBackButtonEnable = true;
    }
}
