using System.Numerics;
using BRIO.Sound;
using Quill.AssetBundle;
using Quill.Network;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// The lesson on screen. All its turns are computed before the first is seen; then they are played, the result is sent and
/// shown, and the lesson is repeated or closed. One that was broken off plays the same turns again.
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

    /// <summary>What surrounds the stage while turns are played.</summary>
    [Authored] private Group[] inGameUI = [];

    private readonly LessonActionSceneModel model = new();
    private readonly Dictionary<int, Live2DCharaController> heroines = [];
    private readonly Dictionary<int, Live2DCharaController> teachers = [];
    private LessonActionCutinManager activeCutinManager = null!;
    private bool isReleased;

    /// <summary>How fast turns are played.</summary>
    public static float PlaybackSpeed => Session.IsHighSpeedLesson ? HighSpeed : GameManager.Instance.SaveData.LessonActionOption.LessonSpeed;

    /// <summary>Of the first turn and of the result.</summary>
    private static float FirstSpeed => Session.IsHighSpeedLesson ? HighSpeed : 1;

    private static LessonModel Session => LessonModel.Instance;

    // Coming

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        UIManager.Instance.IsBackButtonEnable = false;
        if (Session.IsAutoLessonResume)
        {
            InitializeAutoLesson(completedEvent);
            return;
        }
        var isNew = !LessonSaveData.IsExist(0);
        var record = LessonSaveData.Load(0);
        if (isNew)
            record.SetLessonData(Session);
        else
            TakeUp(record);
        // A beginner begins anew.
        if (GameModel.IsTutorialEnd)
            record.Save(0);
        LoadCharas(() => GameLogicCal(isNew && Session.IsThousandLessonStart ? ThousandTurns : 0, () =>
        {
            completedEvent();
            if (isNew && model.LessonStageModel.StateType != LessonActionConfig.StateType.NonePartner)
                LessonActionSceneSoundManager.Instance.PlayPartVoice(model.HeroineId, FirstVoice);
        }));
    }

    /// <summary>Everybody who takes part, with their voices.</summary>
    private void LoadCharas(Action completeEvent)
    {
        var cards = Array.ConvertAll(Session.FindDeck().CardList, static card => card!);
        var sound = CriSoundManager.Instance.CreateSceneSoundManager<LessonActionSceneSoundManager>();
        sound.Load([Session.HeroineId, .. cards.Select(static card => card.HeroineMaster.Id)], LessonModel.Teachers,
            () => Session.LoadSpine(this, () => LoadLive2D(cards, completeEvent)));
    }

    /// <summary>Goes back to where the game ended.</summary>
    private static void TakeUp(LessonSaveData record)
    {
        Session.SetLessonSaveData(record);
        LessonSelectSceneModel.Choose(record.LessonType, record.ProductId, record.HeroineId);
        Session.FindLinkBonuses();
    }

    /// <summary>The heroines and teachers of the result: her whose lesson it is, if she takes part, else all.</summary>
    private void LoadLive2D(CardModel[] cards, Action completeEvent)
    {
        var pending = new Pending(this);
        if (Array.Find(cards, static card => card.HeroineMaster.Id == Session.HeroineId) is { } partner)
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

    /// <summary>Computes the lesson in one go, as soon as its stage stands.</summary>
    /// <param name="turnCount">0 for as many as the chapter has.</param>
    /// <param name="completedEvent">Called when all turns are known.</param>
    private void GameLogicCal(int turnCount, Action completedEvent)
    {
        model.Init(Session);
        inGame.Init(model, () =>
        {
            inGame.Logic.Execute(turnCount > 0 ? turnCount : model.StageModel.TurnMax);
            LessonActionSceneSoundManager.Instance.Prepare(inGame.Logic.LessonPlayModelList.Select(static turn => turn.BgmType));
            completedEvent();
        });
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
        var record = LessonSaveData.Load(0);
        if (record.IsLesson || !GameModel.IsTutorialEnd)
        {
            StartInGame(0);
            return;
        }
        // The game ended between the answer and the player's last look at it.
        Session.SetResultModel(record);
        Session.NowFeverCount = model.NowFeverCount;
        StartResult();
    }

    /// <param name="playTurnIndex">The first turn that is seen.</param>
    private void StartInGame(int playTurnIndex)
    {
        // Nobody touches the screen for a while.
        Run.Screen.KeepAwake = true;
        activeCutinManager.SetLessonSpeed(FirstSpeed);
        inGame.StartInGame(RequestLessonResult, playTurnIndex);
    }

    // Going

    /// <summary>The player has had enough. What was computed stays in the record, so that the lesson can be taken up again.</summary>
    public static void Leave()
    {
        Session.IsLessonCancel = true;
        Leave(Session.LessonData!.BackSceneType);
    }

    private static void Leave(SceneType scene)
    {
        // Nothing would move on the way if the lesson was paused.
        LessonActionCutinManager.Instance.GoOn(1);
        UIManager.Instance.IsBackButtonEnable = true;
        // Nobody goes back to a lesson that is over.
        SequenceManager.Instance.Release(SceneType.LessonAction);
        ScreenStep.Leave(LessonActionCutinManager.Instance, new(scene), static () => { });
    }

    protected override void OnRelease() => Release();

    protected override void Destroyed()
    {
        base.Destroyed();
        // It may go before it has been seen, or without being closed.
        if (!isReleased)
            Release();
    }

    private void Release()
    {
        isReleased = true;
        // And with them all that still waits for its moment in a turn.
        foreach (var part in Object.Children)
            part.Destroy();
        foreach (var chara in heroines.Values.Concat(teachers.Values))
            chara.Release();
        heroines.Clear();
        teachers.Clear();
        Session.ReleaseSpineAll();
        if (CriSoundManager.IsValid)
            CriSoundManager.Instance.ReleaseSceneSoundManager<LessonActionSceneSoundManager>();
        (Run.Clock.Scale, Run.Screen.KeepAwake) = (1, false);
        if (UIManager.IsValid)
            UIManager.Instance.IsBackButtonEnable = true;
    }
}
