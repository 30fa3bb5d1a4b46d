using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using Engine;
using LocalServer;
using Quill.Network;

namespace Looks;

/// <summary>The result of a lesson, step by step. Its turns have been played before anybody looked.</summary>
public static class LessonResults
{
    [Look("LessonResult/Cards")] public static void Cards(Run run) => Open(run).Wait(50);
    [Look("LessonResult/Links")] public static void Links(Run run) => Open(run).Grow().Wait(30);
    [Look("LessonResult/Grown")] public static void Grown(Run run) => Open(run).Grow().Close().Wait(10);
    [Look("LessonResult/Result")] public static void Result(Run run) => Open(run).PassCards().Wait(12);
    [Look("LessonResult/End")] public static void End(Run run) => Open(run).PassCards().Finish();

    /// <summary>The festival's audience has asked for something.</summary>
    [Look("LessonResult/Request")]
    public static void Request(Run run) =>
        Open(run, held: 4, isWanted: static lesson => lesson.DropRequestList.Count > 0).PassCards().See<LessonResultEventFesGetRequestPopup>();

    /// <summary>In days of a campaign it tells what the LP have earned.</summary>
    [Look("LessonResult/Spent")] public static void Spent(Run run) => Open(run, held: 31).PassCards().See<StaminaCampaignResultPopup>();

    /// <summary>Lessons teach more, and cost less.</summary>
    [Look("LessonResult/Campaign")] public static void Campaign(Run run) => Open(run, held: 22).PassCards().Finish();

    [Look("LessonResult/RankUp")]
    public static void RankUp(Run run) => Open(run, static result =>
    {
        result.BeforeUserRank -= 2;
        result.BeforeLpMax -= 4;
        result.BeforeSubCastMax -= 1;
    }).PassCards().Wait(50);

    [Look("LessonResult/Stories")]
    public static void Stories(Run run)
    {
        LessonChoice.Open(run);
        Looks.Cards.Open<LessonActionUnlockStoryPopup>("Lesson/Select/UnlockStoryPopup").Init(SomeStories(), static () => { }, null);
        run.Frames(30);
    }

    /// <summary>An unlocked story of each kind.</summary>
    public static UnlockedStories SomeStories()
    {
        var stories = new UnlockedStories();
        stories.Add(new CommonLesson.ResultData
        {
            unlock_main_story_list = [new() { story_id = 1, chapter_no = 1, story_no = 3 }],
            unlock_story_scenario_list = [new() { character_id = 3, scenario_no = 2 }],
            unlock_story_link_skill_list = [new() { link_skill_id = 201, scenario_no = 1 }], unlock_story_lesson_id = 10103,
        });
        return stories;
    }

    /// <summary>Goes to the first sight of the result.</summary>
    /// <param name="run">The run of the game.</param>
    /// <param name="change">Makes something special of it.</param>
    /// <param name="held">An event that is on.</param>
    /// <param name="isWanted">Whether it was such a lesson.</param>
    public static Way Open(Run run, Action<LessonActionResultModel>? change = null, int held = 0, Predicate<LessonActionSceneModel>? isWanted = null)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        if (held != 0)
            world.GoTo(held);
        Playing.Enter(run);
        var (start, seed) = (LessonStage.Begin(run, seed: 3), 3);
        LessonActionSceneModel state;
        do
        {
            LessonStage.Choose(start, seed++);
            state = new LessonActionSceneModel();
            state.Init(LessonModel.Instance);
            LessonActionLogic.Execute(state, state.StageModel.TurnMax);
        }
        while (isWanted?.Invoke(state) == false);
        Playing.Await(run, LessonModel.Instance.Report(state.ResultRequestModel));

        LessonStage.Open(run);
        change?.Invoke(LessonModel.Instance.ResultModel!);
        run.Until(static () => Find<LessonActionCardResultView>().Exists());
        return new Way(run);
    }

    private static T? Find<T>() where T : Component => Look.Root("LessonAction").GetBelow<T>();

    /// <summary>A player's way through the result.</summary>
    public sealed class Way(Run run)
    {
        private readonly Hand hand = new(run);

        public Way Wait(int frames)
        {
            run.Frames(frames);
            return this;
        }

        /// <summary>Lets the cards grow at once.</summary>
        public Way Grow()
        {
            hand.Tap("skipButton");
            return Wait(20);
        }

        /// <summary>Closes the popups that are open, one after another.</summary>
        public Way Close()
        {
            while (PopupManager.Instance.IsOpenPopup)
            {
                hand.Tap("OK");
                Wait(30);
            }
            return this;
        }

        /// <summary>Goes on from the grown cards to everything else.</summary>
        public Way PassCards()
        {
            Grow().Close();
            hand.Tap("touchButton");
            return Wait(10);
        }

        /// <summary>Goes on until the result opens such a popup.</summary>
        public void See<T>() where T : BasePopup
        {
            hand.Tap("skipButton");
            while (PopupManager.Instance.Object.GetAllBelow<T>().Count == 0)
            {
                if (PopupManager.Instance.IsOpenPopup)
                    hand.Tap("OK");
                Wait(30);
            }
        }

        /// <summary>Goes on until the player can choose what comes next.</summary>
        public Way Finish()
        {
            hand.Tap("skipButton");
            while (Find<LessonActionResult>()!.Object.GetBelow<Mover>()!.Get<Group>()!.Alpha < 1)
                Wait(15).Close();
            return Wait(10);
        }
    }
}
