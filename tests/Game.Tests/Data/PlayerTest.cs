/*
 * Sets up the client's managers with small tables and fixed server values, so that derived tests
 * can play through player actions without a network. A test sets off an action, looks at the
 * waiting command with Sent, and answers it with Succeed or Fail, which run the handlers at once.
 * The managers are singletons that the constructor prepares before each test, while the tables are
 * read once and shared. Card and ServerValues build new data at each use, so a test may change
 * what it gets.
 */
using System.Runtime.CompilerServices;
using BRIO;
using ContentBuilder.Master;
using Engine;
using Game.Tests.Framework;
using Quill.Network;
using Xunit;

namespace Game.Tests.Data;

/// <summary>A player of a small agency, with the test in the place of the server.</summary>
public abstract class PlayerTest : FrameworkTest
{
    // Card 203 is heroine 2's card of rarity 3.
    private const string Tables = """
        [Heroine]
        firstName: 声野
        lastName: {id}
        unitId: =1 + floor((id - 1) / 4)
        fontColor: #ffffff
        imageColor: #ffffff
        id
        1..16

        [NotificationTalk]
        id  lpMaxStr  rpMaxStr  equipmentStr  daylyStr  lunchBonusStr  dinnerBonusStr
        3   lp        rp        housing       goal      lunch          dinner

        [CardRarity]
        id    maxIntimacyRank  nextFavorPoint  normalSellModel  eventSellModel  overlimitMasterList                               totalExpList
        1..3  =id              100             - - - 300        MemoryNote 1 2 500  0 10 - 1, 1 20 - 1, 2 30 - 1, 3 40 - 1, 4 50 - -  =1..50: 10 * (i - 1)

        [CardProper]
        id    name
        1..9  Aptitude

        [Card]
        id: =100 * heroineId + rarity
        alias: 0
        attribute: Voice
        initialParameter: 100 100 100 100
        finalParameter: 1000 1000 1000 1000
        lessonSkillId: 1
        recordingSkillidList: 1 1 2 2
        stepId: 1
        initialProperIdList: 1
        additionalProperIdList: 2 3
        costumeIdList: 1 2
        heroineId  rarity  sellType
        1..16      1..2    Normal
        1..16      3       Event

        [Stepup]
        id  stepList
        1   1 1 2 3 4, 2 1 2 3 4, 3 1 2 3 4, 4 1 2 3 4, 5 1 2 3 4

        [StepPanel]
        stepupId  stepNumber  positionNumber  effectId
        1         1           1..3            =positionNumber
        2         1           1               1

        [StepPanelEffect]
        id  panelType  attributeParam
        1   Param2     10
        2   ParamAll   5
        3   Skill      1

        [SkillLevel]
        id  nextExpList
        1   10 20 30 40

        [LessonSkill]
        id  name  initialTriggerRate  growthTriggerRate  effectList                                                       expTableId  description
        1   one   300                 50                 GetTension All - 150 15 Multiplication 3, GetPiece All - 2 - Addition 1  1   {0}% {1}% +{2}

        [RecordingSkill]
        id  name  skillType  initialTriggerRate  growthTriggerRate  effectList                              expTableId  description
        1   main  Main       400                 -                  Voice 1 - 200 20 500 Multiplication 1   1           {0}% {1}% {2}%
        2   sub   Sub        1000                50                 SubVoice 1 - 200 - 500 Multiplication 1  1          {0}% {1}% {2}%

        [HeroineBondsSkill]
        skillCostId: 1
        description: {0}+{1}
        id  effectId  initialEffectRate  maxLevel
        1   1         20                 5
        2   100       3                  5

        [HeroineBondsSkillCost]
        id  level  costPoint
        1   1      4
        1   2      7
        1   3..5   1

        [HeroineBondsLevel]
        level  nextExp               voiceRank             lessonJoinBonus
        1..5   =100 * (level - 1)    =1 + floor(level / 3)  =5 * floor(level / 3)

        [LinkBonus]
        description: {0}
        expTableId: 1
        initialEffectRate: 50
        growthEffectRate: 25
        id  attribute  heroineIds
        1   Voice      1 2
        2   Technic    3 4 5
        3   Mental     1 3

        [LinkBonusExp]
        id  needExpList
        1   10 30 60

        [Item]
        type             id    name         effectType  effectValue  expireAt
        Currency         1..2  Coin         -           -            -
        Gem              1..2  Gem          -           -            -
        MemoryNote       1     Note         -           -            -
        CardExp          1     Book         -           50           -
        CardExp          2     Thin book    -           36           -
        CardExp          3     Thick book   -           360          -
        Skill            1     Hint         -           6            -
        Skill            2     Hint         -           9            -
        Skill            3     Hint         -           5            -
        Skill            4|6   Hint         -           10           -
        Skill            5     Hint         -           4            -
        Skill            7     Hint         -           2            -
        Skill            8     Hint         -           3            -
        Stamina          1..2  Stamina      -           -            -
        StaminaRecovery  1     Drink        1           20           -
        StaminaRecovery  2     Tea          2           3            -
        GachaTicket      1     Ticket       -           7            -
        RandomItemBox    1     Box          -           1            -
        RandomItemBox    2     Plain box    -           -            -
        Music            1     Song         -           -            -
        PortalGift       1..4  Gift         -           100          -

        [HousingMusic]
        id  title
        1   Song
        """;

    /// <summary>
    /// Read at first use and then shared by the derived tests, so no test may change a row. Only
    /// Assets is taken: the small tables lack rows that the reader asks for, such as those of
    /// LessonLog, so it finds mistakes here. Numbers that tests can count on: heroine 5 is the
    /// first of unit 2, there are 48 cards for 16 heroines, and level 50 takes 10 * 49 = 490
    /// experience. Bonds level 3 is the first with voice rank 2 and a join bonus of 5.
    /// </summary>
    private static readonly Lazy<MasterAssets> Assets = new(static () => MasterTables.Read(Tables).Assets);

    /// <summary>
    /// xUnit makes a new object for each test, so this runs before every one of them. The settings
    /// come first, then the managers, and last the data that goes into them.
    /// </summary>
    protected PlayerTest()
    {
        Configure("isDebugMode='true' encryptHashKey='0123456789abcdef'");
        GameManager.CreateInstance();
        UIManager.CreateInstance();
        NetworkManager.CreateInstance();
        Master.Setup(Assets.Value);
        // The tables hold the rows, and this adds the values that come from the server, such as
        // stamina limits and recording rates.
        Master.SetMaster(ServerValues);
        // This flag is static and outlives a test, so it is set each time rather than relied on.
        GameModel.IsTutorialEnd = true;
    }

    /// <summary>
    /// Both look up the instance at each use instead of keeping it, so they follow a manager that
    /// has been created anew.
    /// </summary>
    protected static MasterModelManager Master => MasterModelManager.Instance;
    protected static UserModelManager User => UserModelManager.Instance;

    /// <summary>
    /// A new object at each call. UserModelManagerTests sends the same values again inside the
    /// answer that holds everything about the player.
    /// </summary>
    protected static Common.MasterData ServerValues => new()
    {
        stamina_list =
        [
            new()
            {
                // The limit of 200 is what the player's stamina of this type shows as RecoveryMax.
                type = 1, recovery_seconds = 300, recovery_limit = 200,
                recovery_progressive_list =
                [
                    new() { recovery_count = 1, recovery_value = 60, recovery_cost = 50 },
                    new() { recovery_count = 2, recovery_value = 60, recovery_cost = 100 },
                ],
            },
            new() { type = 2, recovery_seconds = 3600, recovery_limit = 10 },
        ],
        recording_sub_card_limit_list = [new() { user_rank = 5, support_card_limit = 4 }, new() { user_rank = 10, support_card_limit = 6 }],
        recording_proper_effect_list = [new() { match_count = 1, effect_value = 100 }, new() { match_count = 2, effect_value = 250 }],
        recording_link_bonus_rate = 1500,
        training_coefficient = 1000,
    };

    /// <summary>A card as the server sends it. Its parameters are all the same.</summary>
    protected static Common.CardData Card(long id, int masterId, int parameter = 100, int intimacy = 0, int level = 1, long at = 0) => new()
    {
        id = id, master_id = masterId, level = level, intimacy = intimacy, tree_step = 1, get_at = at,
        parameters = new() { vital = parameter, unique = parameter, mental = parameter, talent = parameter },
        lesson_actor_skill = new() { level = 1, limit = 5 },
        actor_skill_list = [new() { level = 1 }, new() { level = 1 }, new(), new()],
        proper_unlock_list = [false, false],
    };

    /// <summary>
    /// An empty place becomes 0 instead of being left out, so a test can compare a deck place by
    /// place: a card 5 followed by a gap gives 5, 0.
    /// </summary>
    protected static long[] Ids(IEnumerable<CardModel?> cards) => [.. cards.Select(static card => card?.Id ?? 0)];

    /// <summary>Commands wait here, for the client knows no server.</summary>
    protected static List<CommandBase> Waiting => CommandsOf(NetworkManager.Instance);

    /// <summary>
    /// Reaches the private field by its name, which the compiler does not check: if commandList is
    /// renamed, the call fails only when a test runs. The result is a reference to the manager's
    /// own list, so clearing it really empties the queue.
    /// </summary>
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "commandList")]
    private static extern ref List<CommandBase> CommandsOf(NetworkManager manager);

    /// <summary>The command that waits for an answer, which must be the only one.</summary>
    protected static T Sent<T>() where T : CommandBase => Assert.IsType<T>(Assert.Single(Waiting));

    /// <summary>Answers the command that waits, with the fields that the text holds.</summary>
    protected static void Succeed(string data = "{}")
    {
        // The command leaves the queue before its handler runs. A handler may send the next
        // command, which then waits alone and can be found with Sent. Clearing the queue
        // afterwards would throw that one away.
        var command = Take();
        // The body must be there before the event is raised, for handlers read the answer from the
        // command. The text becomes the value of "data", so the default {} gives {"data":{}}, an
        // answer whose fields keep their defaults.
        command.SetResponseBody(new Answer($$"""{"data":{{data}}}"""));
        // A command to which nobody listens fails here with a null reference, so a test cannot
        // answer it unnoticed.
        command.SucceededEvent!();
    }

    /// <summary>
    /// No body is set, so an error handler has only the exception to go by.
    /// </summary>
    protected static void Fail() => Take().ErrorEvent!(new NetworkException());

    private static CommandBase Take()
    {
        // Fails the test if no command waits or if there are several, since it would then be
        // unclear which one is answered.
        var command = Assert.Single(Waiting);
        Waiting.Clear();
        return command;
    }

    /// <summary>
    /// Stands in for a decoded answer. It keeps the text and reads it only when the command asks,
    /// because only the command knows the type of its answer.
    /// </summary>
    private sealed class Answer(string text) : IDecodedData
    {
        public T Get<T>() where T : new() => Json.Read<T>(text);
    }
}
