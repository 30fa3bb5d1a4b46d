/*
 * Gives the tests of lessons a small world to play in. The constructor fills the managers with
 * master data read from a text and with a player who owns eight cards and two decks. A test then
 * makes the answer that begins a lesson with Start, choosing the random seed and one rate for
 * everything, and hands it to Begin, which looks up stage and deck and returns the session.
 * StateOf turns a session into the model of the action scene. Begin reads the managers through
 * their static instances and not through fields of this class, so it works only once the
 * constructor has filled them.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using ContentBuilder.Master;
using Engine;
using Game.Tests.Framework;
using Quill.Network;

namespace Game.Tests.Lesson;

/// <summary>A deck of four in a small world of lessons, which no change of the game's balance touches.</summary>
public abstract class LessonTest : FrameworkTest
{
    /// <summary>
    /// The tables hang together by their ids, so a changed id has to be followed through all of
    /// them. A card has the number of its heroine, and so has its skill: card 3 belongs to heroine
    /// 3 and has skill 3. Two heroines in a row share a unit, as 1 + floor((id - 1) / 2) gives 1
    /// for heroines 1 and 2, 2 for 3 and 4, and 4 for 7 and 8. Heroine 101 has a stage but no card.
    /// Stages are there only for characters 1 and 101 in chapter 1, so Begin finds none for another
    /// heroine.
    /// </summary>
    private const string Tables = """
        [Heroine]
        firstName: 声野
        lastName: 第{id}
        unitId: =1 + floor((id - 1) / 2)
        fontColor: #ffffff
        imageColor: #ffffff
        id
        1..8
        101

        [CardRarity]
        id  maxIntimacyRank  nextFavorPoint  normalSellModel  eventSellModel  overlimitMasterList  totalExpList
        1   5                100             - - - 300        MemoryNote 1 2 500  0 50 - 1             =1..50: 100 * (i - 1)

        [CardProper]
        id    name
        1..3  Aptitude

        [Card]
        id: =heroineId
        alias: 0
        rarity: 1
        attribute: Voice
        initialParameter: 100 100 100 100
        finalParameter: 1000 1000 1000 1000
        lessonSkillId: =heroineId
        recordingSkillidList: 1
        stepId: 1
        initialProperIdList: 1
        additionalProperIdList: 2 3
        costumeIdList: 1 2
        sellType: Normal
        heroineId
        1..8

        [SkillLevel]
        id  nextExpList
        1   10 20 30 40

        [LessonSkill]
        expTableId: 1
        description: {0}%
        id    name      functionType   functionParam  initialTriggerRate  effectList
        1     tension   None           -              300                 GetTension All - 200 - Multiplication 3, GetCardExp Self - 5 - Addition 2
        2     pieces    LessonMode     1              500                 GetPiece All - 2 - Addition 1, AddPiece All 3 4 - Addition 1
        3     presents  HeroineId      1              200                 AddPresentBox All - 2 - Addition 2
        4     fever     FeverContinue  -              400                 FeverContinue All - 1 - Addition 1, LinkBonusExpUp All - 500 - Multiplication 5
        5..8  great     None           -              300                 GreatSuccessRate UnitId 3 100 - Addition 2, PlusFeverGame All - 1 - Addition 1

        [RecordingSkill]
        id  name  skillType  initialTriggerRate  growthTriggerRate  effectList                              expTableId  description
        1   main  Main       400                 -                  Voice 1 - 200 20 500 Multiplication 1   1           {0}% {1}% {2}%

        [LinkBonus]
        description: {0}
        expTableId: 1
        id  attribute  heroineIds
        1   Voice      1 2
        2   Technic    3 4
        3   Mental     1 2 3
        4   Mental     5 6 7 8

        [LinkBonusExp]
        id  needExpList
        1   10 60 200

        [Item]
        type      id    name
        ActPiece  1..4  かけら{id}

        [Product]
        id  type    name
        1   Normal  Work

        [Lesson]
        id  productId
        1   1

        [LessonStage]
        lessonId  characterId  chapterId  stamina  clearProgress  attributeGroupId  length  cardExp  favor
        1         1|101        1          10       30             1                 10      50       2

        [LessonMission]
        id  productId  heroineId  chapterId  missionId  functionMaster    name
        1   1          1          1          1          TrainingMode 1 -  mission 1

        [LessonAttribute]
        id: =row
        attributeGroupId  lessonMode             attribute                      weight
        1                 Normal|Training|Fever  Voice|Technic|Mental|Charisma  =10 * attribute

        [LessonState]
        id: =row
        nowState         nextState        rate
        Low|Middle|High  Low|Middle|High  =10 * nextState

        [LessonSuccessRate]
        id: =row
        mode                   affinity                 joinRate              joinPoint  successRate  successPoint
        Normal|Training|Fever  Person|MyTeam|OtherTeam  =900 - 100 * affinity  50         300          120

        [LessonFever]
        id    level  threshold  fever0  fever1  fever2  fever3
        1..3  1      0          20      30      20      10
        1..3  2      900        -       30      20      10

        [LessonFeverGame]
        id: =row
        state                 continueType  rate
        FeverA|FeverB|FeverC  1..3          =10 * continueType

        [LessonFeverContinueEffect]
        id  game
        1   5
        2   10
        3   50

        [LessonFeverContinue]
        state                 rate
        FeverA|FeverB|FeverC  400

        [LessonLinkBonusExp]
        id: =row
        successCount  exp
        0..4          =10 + 5 * successCount

        [LessonProduction]
        id: =row
        order: =row
        productionNoneWeight: 10
        productionAWeight: 10
        productionBWeight: 10
        productionCWeight: 10
        productionCutInWeight: 10
        mode                   triggerType
        Normal|Training|Fever  LinkGrateSuccess|RareItemDrop|ModeDemotion|LessonSuccess

        [LessonLog]
        id: =row
        str3: 0
        str4: 0
        type           typeNum  str1                                  str2
        Join           1        全員                                  そろった
        Join           2        {0}「{1}」                            {0}は{1}
        Join           3        {0}「{1}」{2}「{3}」                  0
        Join           4        {0}だけ                               0
        GrateSuccess   1..4     絶好調{typeNum}                       やった{typeNum}
        Message        1..4     ことば{typeNum}                       0
        LinkBonus      1..9     きずな{typeNum}                       0
        DropItem       1..3     ひろう{typeNum}                       0
        ModeChange     1..7     うつる{typeNum}                       うごく{typeNum}
        PieceDrop      1        {0}が{1}こ                            0
        ManagerMessage  1       おつかれ                              またね

        [LessonAbsenceLog]
        absenceRate1: 10
        absenceRate2: 10
        absenceRate3: 10
        absenceRate4: 10
        absenceStr1: 風邪
        absenceStr2: 寝坊
        absenceStr3: 試験
        absenceStr4: 迷子
        id
        1..8
        """;

    /// <summary>
    /// The text is read when the first test asks for it, and the result serves all later ones,
    /// whichever derived class they are in. A test must therefore leave the assets as they are. If
    /// the text can't be read, the lazy value keeps the exception and throws it again for each
    /// test, so one broken table fails them all.
    /// </summary>
    private static readonly Lazy<MasterAssets> Master = new(static () => MasterTables.Read(Tables).Assets);

    /// <summary>
    /// Runs before each test, since xUnit makes a new object for each. The master data go in before
    /// the player's, whose cards and link bonuses name their rows by id.
    /// </summary>
    protected LessonTest()
    {
        Configure("isDebugMode='false' encryptHashKey='0123456789abcdef'");
        GameManager.CreateInstance();
        MasterModelManager.Instance.Setup(Master.Value);
        // The player's card ids are the master ids plus 1000, so deck 7 holds heroines 1, 2, 3 and
        // 5, and deck 8 holds 5 to 8. That decides which link bonuses are complete: in deck 7
        // these are bonus 1 (heroines 1 and 2) and bonus 3 (1, 2 and 3), while bonus 2 lacks
        // heroine 4. Deck 8 completes only bonus 4. Bonus 3 is given without level and experience,
        // the others begin at level 1 with 10, so deck 7 has one of each kind. Another card in a
        // deck changes what the tests of bonuses see.
        UserModelManager.Instance.SetPlayerData(new Player.Answer
        {
            card_list = [.. Enumerable.Range(1, 8).Select(static id => new Common.CardData
            {
                id = 1000 + id, master_id = id, level = 1, tree_step = 1, lesson_actor_skill = new() { level = 1, limit = 5 },
            })],
            link_bonus_list =
            [
                new() { id = 1, level = 1, exp = 10 }, new() { id = 2, level = 1, exp = 10 }, new() { id = 3 }, new() { id = 4, level = 1, exp = 10 },
            ],
            lesson_deck_list = [new() { id = 7, card_ids = [1001, 1002, 1003, 1005] }, new() { id = 8, card_ids = [1005, 1006, 1007, 1008] }],
        });
    }

    protected static LessonModel Session => LessonModel.Instance;

    /// <summary>Rates are all the same, of the chances in thousandths.</summary>
    protected static CommonLesson.StartData Start(int seed, int rate = 300) => new()
    {
        min_piece_quantity = 2, max_piece_quantity = 5, card_exp = 50, favor = 2, reward_lottery_count = 2, random_seed = seed,
        reward_rate = rate, training_reward_rate = rate, extra_reward_rate = rate,
        event_reward_rate = rate, event_training_reward_rate = rate, event_extra_reward_rate = rate,
        request_rate = rate, training_request_rate = rate, extra_request_rate = rate,
        drop_reward_list = Rewards(1), training_drop_reward_list = Rewards(11), extra_drop_reward_list = Rewards(21),
        event_drop_reward_list = Rewards(31), event_training_drop_reward_list = Rewards(41), event_extra_drop_reward_list = [],
        drop_request_list = Requests(1, 2), training_drop_request_list = Requests(2, 3), extra_drop_request_list = Requests(3),
    };

    /// <summary>
    /// Makes four rewards with falling weights and rising ranks: Rewards(11) gives ids 11 to 14
    /// with weights 40, 30, 20 and 10 and ranks 1 to 4. Start spaces its lists ten ids apart, so
    /// the id of a dropped reward tells which list it came from. A fifth entry would have weight 0.
    /// </summary>
    private static CommonLesson.DropRewardData[] Rewards(int first) =>
        [.. Enumerable.Range(0, 4).Select(i => new CommonLesson.DropRewardData { id = first + i, weight = 40 - 10 * i, drop_rank = 1 + i })];

    /// <summary>
    /// All requests of a list weigh the same, and the rank repeats the id. Unlike the rewards, the
    /// lists in Start overlap: request 2 is in the normal and the training list, request 3 in the
    /// training and the extra one, so an id alone does not always tell the list.
    /// </summary>
    private static CommonLesson.DropRequestData[] Requests(params int[] ids) =>
        Array.ConvertAll(ids, static id => new CommonLesson.DropRequestData { id = id, event_id = 6001, weight = 10, drop_rank = id });

    /// <summary>The session at the beginning of a lesson of heroine 1.</summary>
    protected static LessonModel Begin(CommonLesson.StartData start, long deckId = 7, int heroineId = 1) => SampleLesson.Begin(
        MasterModelManager.Instance.GetLessonStage(1, heroineId, 1)!,
        Array.Find(UserModelManager.Instance.LessonDeckList, deck => deck.Id == deckId)!, new LessonLogicParameterModel(start));

    /// <summary>
    /// Makes a new model on each call and fills it from the session, so a test that has moved the
    /// session on can ask for another without touching the one it holds.
    /// </summary>
    protected static LessonActionSceneModel StateOf(LessonModel session)
    {
        var state = new LessonActionSceneModel();
        state.Init(session);
        return state;
    }
}
