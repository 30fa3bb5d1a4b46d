/*
 * Turns a kind of resource and its numbers into the path of its bundle, and recognises such paths
 * again. ResourceCommand gets its path from Of, which looks up the format at the kind's position
 * and fills in the numbers. The other way round, one pattern built from the same formats lets
 * IsOne tell whether a name could have come from here. The bundle requests ask IsSpare to decide
 * whether they are optional, and it also accepts what Run.Bundles calls spare. Kinds and formats
 * are tied by position alone, so both lists must keep the same order and length.
 */
using System.Text.RegularExpressions;

namespace BRIO;

/// <summary>The kinds of pictures, texts and templates that features show.</summary>
public enum ResourceType
{
    /// <summary>
    /// A member's value is its index in ResourcePaths.Formats: CommonSpine is 0 and takes the first
    /// format, CardA is 4 and takes the fifth. Adding, removing or moving a kind without doing the
    /// same there gives every later kind its neighbour's path, and no error tells of it.
    /// </summary>
    CommonSpine, LessonSpine, Live2D, ItemIcon, CardA, CardB, CardC, CardD, CardE, CardGachaText, CardName, LessonSkill,
    /// <summary>
    /// DegreeGrowth takes one number and writes it twice: 7 becomes Degree/Achievement_007_007.
    /// </summary>
    RecordingSkill, Degree, DegreeGrowth, StillA, StillB, Story, HousingInterior, HousingPoster, HousingMusicJacket, ProductPoster,
    ProductLogo, AnimLogoB, AnimCharaImage, AnimCharaIcon, AnimBG, AnimBGChapter, ShopIcon, PurchasePassTitle, ShowingAnimChara,
    /// <summary>
    /// How many numbers a kind needs depends on its format: ScenarioLink takes one, ScenarioEvent
    /// two, ScenarioMain and ScenarioCard three.
    /// </summary>
    ShowingCredit, Loading, ScenarioMain, ScenarioCard, ScenarioLesson, ScenarioLink, ScenarioEvent, ScenarioLoginBonus,
    ScenarioRealEvent, ScenarioBroadcast, EventBg, EventLogo, EventStory, EventGachaBg, EventSelectBg, EventHomeButton,
    EventScoutButton, Background, LessonTurnAsset, BroadcastThumbnail, BroadcastScenarioStamp, BroadcastTopHeroineIcon,
    /// <summary>
    /// StoryHeroineSpriteList has an empty format. It keeps the place so that the kinds after it
    /// stay in step, and its path is empty whatever the numbers are.
    /// </summary>
    ExchangeCostumeLive2dBg, ExchangeCostumeSpineBg, UpperBody, LessonUpperBody, StoryHeroineSpriteList, StoryCardHeroineSprite,
    StoryLessonHeroineSprite, BackgroundThumbnail, BroadcastTable, HeroineLight,
}

/// <summary>Where the bundles of what features show lie.</summary>
public static class ResourcePaths
{
    // In the order of the kinds, filled with the numbers of what is shown.
    private static readonly string[] Formats =
    [
        "Spine/Common/{0:D3}/Common_{0:D3}_{1:D3}",
        "Spine/LessonAction/{0:D3}/LessonAction_{0:D3}_{1:D3}",
        "Live2D/{0:D3}/{0:D3}_{1:D3}",
        "ItemIcon/item_{0:D2}_{1:D5}",
        "Card/{0:D7}/Card_{0:D7}_{1}_a",
        "Card/{0:D7}/Card_{0:D7}_{1}_b",
        "Card/{0:D7}/Card_{0:D7}_{1}_c",
        "Card/{0:D7}/Card_{0:D7}_{1}_d",
        "Card/{0:D7}/Card_{0:D7}_{1}_e",
        "Card/{0:D7}/Card_{0:D7}_gachatext",
        "Card/{0:D7}/Card_{0:D7}_name",
        "SkillIcon/LessonSkill/LessonSkill_{0:D5}",
        "SkillIcon/RecordingSkill/RecordingSkill_{0:D5}",
        "Degree/Achievement_{0:D3}",
        "Degree/Achievement_{0:D3}_{0:D3}",
        "Still/Still_{0:D3}_a",
        "Still/Still_{0:D3}_b",
        "Story/Story_Icon_{0:D3}",
        "Housing/Interior/interior_{0:D3}",
        "Housing/Poster/poster_{0:D3}",
        "Housing/Music/jacket_{0:D3}",
        "Product/{0:D4}/Product_{0:D4}",
        "Product/{0:D4}/Product_logo_{0:D4}",
        "Anime/{0:D4}/anime_logo_{0:D4}_b",
        "Anime/{0:D4}/animechara_{1:D5}",
        "Anime/{0:D4}/animecharaicon_{1:D5}",
        "Anime/{0:D4}/AnimeBG_{0:D4}_{1:D2}",
        "Anime/{0:D4}/AnimeBG_{0:D4}_Chapter{1:D2}_{2:D2}",
        "ShopIcon/shop_{0:D2}_{1:D3}",
        "PurchasePass/pass_title_{0:D3}",
        "Anime/{0:D4}/showing_animcasts_{1:D5}",
        "Anime/{0:D4}/showing_credit_{0:D4}",
        "Loading/Loading_{0:D3}",
        "Scenario/Main_{0:D2}/Main_{0:D2}_{1:D2}/Main_{0:D2}_{1:D2}_{2:D2}",
        "Scenario/Card/Card_{0:D2}/Card_{1:D7}_{2:D1}",
        "Scenario/Lesson/Lesson_{0:D1}/{1:D3}/Lesson_{2:D5}",
        "Scenario/Link/Link_{0:D3}",
        "Scenario/Event/Event_{0:D3}/Event_{0:D3}_{1:D2}",
        "Scenario/LoginBonus/LoginBonus_{0:D5}",
        "Scenario/RealEvent/RealEvent_{0:D3}/RealEvent_{0:D3}_{1:D2}",
        "Scenario/Broadcast/Broadcast_{0:D4}/Broadcast_{0:D4}_{1:D2}_{2:D2}",
        "Event/{0:D5}/EventTopBg_{0:D5}",
        "Event/{0:D5}/EventLogo_{0:D5}",
        "Event/{0:D5}/EventStoryIcon_{0:D5}",
        "Event/{0:D5}/ExtraBoxBg_{0:D5}",
        "Event/{0:D5}/EventSelectBg_{0:D5}",
        "Event/{0:D5}/EventHomeButton_{0:D5}",
        "Event/{0:D5}/EventScoutButton_{0:D5}",
        "Backgrounds/Background{0:D3}_{1}",
        "Lesson/LessonTurnAsset/LessonTurnAsset_{0:D3}",
        "Broadcast/{0:D5}/Thumbnail{1:D2}",
        "Broadcast/BroadcastStamp/stamp_{0:D2}_{1:D5}",
        "Broadcast/Heroine/top_heroine_{0:D2}",
        "Exchange/CostumeBg/Live2d/CostumeBg_{0:D3}",
        "Exchange/CostumeBg/Spine/CostumeBg_{0:D3}",
        "Common/Chara_Upperbody/Chara_Upperbody_{0:D2}",
        "Common/Chara_LessonUpperbody/Chara_LessonUpperbody_{0:D2}",
        "",
        "Common/HeroineStory/StoryCharaButton_{0:D2}",
        "Common/LessonStory/LessonStoryCharaButton_{0:D2}",
        "BackgroundThumbnail/Background_Thumb{0:D3}",
        "Broadcast/{0:D5}/Table{1:D2}",
        "Common/Chara_Light/Chara_Light_{0:D2}",
    ];

    /// <summary>
    /// Must stay below Formats, because static fields are set in the order of the text. The empty
    /// format is left out, or the pattern would accept an empty name. Each placeholder becomes a
    /// run of digits of any length, since D3 pads short numbers but doesn't cut long ones. Repeated
    /// numbers needn't agree, so Live2D/001/002_003 matches too, and letter case doesn't count.
    /// </summary>
    private static readonly Regex Any = new($"^({string.Join('|', Formats.Except([""]).Select(PatternOf))})$", RegexOptions.IgnoreCase);

    /// <summary>The names that a format can make, whatever its numbers are.</summary>
    private static string PatternOf(string format) => Regex.Replace(format, @"\{.*?\}", @"\d+");

    /// <summary>
    /// AnimBGChapter with 12, 3 and 4 gives Anime/0012/AnimeBG_0012_Chapter03_04. The cast to uint
    /// turns a negative kind into a huge number, so one comparison catches both ends and answers
    /// with an empty path. Spreading the numbers boxes each as an argument of its own; the int
    /// array itself would count as a single one. Too few numbers make string.Format throw, and
    /// surplus ones are ignored.
    /// </summary>
    public static string Of(ResourceType type, int[] args) =>
        (uint)type < (uint)Formats.Length ? string.Format(Formats[(int)type], [.. args]) : "";

    /// <summary>Whether a bundle is one of these.</summary>
    public static bool IsOne(string bundle) => Any.IsMatch(bundle);

    /// <summary>Whether screens do without a bundle if they have to.</summary>
    public static bool IsSpare(string bundle) => IsOne(bundle) || Run.Bundles.IsSpare(bundle);
}
