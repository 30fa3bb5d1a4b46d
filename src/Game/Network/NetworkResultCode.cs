/*
 * Names the numbers with which the server refuses a command. NetworkResponse parses the number
 * from a result header, NetworkException keeps it as ErrorId, and ResultCode casts that to this
 * enum without a check. So the numbers have to match the server's, and an id with no member here
 * still arrives, as a bare number. With the default handler the refused command gets its
 * ErrorEvent at once, and the commands waiting behind it are still sent.
 */
namespace Quill.Network;

/// <summary>Refusals of the server that screens tell apart. Other errors only show their message.</summary>
public enum NetworkResultCode
{
    /// <summary>
    /// A result of 0 from the server is a success or, with an error on the way, a client error.
    /// Client errors cast to their own small numbers, such as 1 for a timeout, which have no name
    /// here.
    /// </summary>
    None = 0,

    /// <summary>
    /// 300201 / 100000 = 3, which is ErrorLevel.Others, and the codes below share that leading 3. A
    /// code such as 400201 would give level 4, ClientUpdate, whose default handler shows the update
    /// screen and doesn't call ErrorEvent. A code is also replaced by a client error if the body
    /// fails its hash check, can't be read or names another resource version.
    /// </summary>
    CardNotHave = 300201, CardInvalidLevel = 300202, CardMaterialShort = 300203, CardCurrencyShort = 300204, CardLock = 300205,
    CardOverlimitLevel = 300206, CardOverlimitInvalidMaterial = 300207, CardStepNotFreed = 300208,
    CardStepPanelNotClear = 300209, CardStepNotClear = 300210, CardNotBlooming = 300211, CardStepNotStepRelease = 300212,
    CardAssigned = 300213, CardOverlimitItemInvalidMaterial = 300214, CardMaterialItemShortEmpty = 300215,
    CardMaterialDifferent = 300216, CardStepInvalidData = 300217, CardMaterialNotRegistered = 300218,
    CardMaterialLimitExceeded = 300219, CardNotSkillReleased = 300220, CardSkillLevelLimitExceeded = 300221,

    AssignMainNotEnough = 300501, AssignRecordCardInvalid = 300502, AssignCardHomeNotEnough = 300503,
    AssignLessonEmpty = 300504, AssignLessonNotEnough = 300505, AssignRecordingEmpty = 300506,
    AssignRecordingNotEnough = 300507, AssignRecodingSubCastOverlimit = 300508, AssignRecodingMainAndGuest = 300509,

    ItemShortEmpty = 300601, ItemShortTicket = 300602, ItemStaminaLimited = 300603, ItemInvalidTicket = 300604,
    ItemInvalidUse = 300605, ItemExpired = 300606,

    FriendStatusInvalid = 301001, FriendFollowMaxLimit = 301002, FriendFollowerMaxLimit = 301003,
    FriendIsFriendFollower = 301004, FriendNotFriendFollow = 301005, FriendSearchInvalid = 301006,
    FriendNotFriendFollower = 301007, FriendNotFollowerRemove = 301008,

    GachaTimeLimited = 301101, GachaCountLimited = 301102, GachaShortTicket = 301103, GachaShortPayment = 301104,
    GachaShortFriendPoint = 301105, GachaShortChoiceTicket = 301106, GachaChoiceCardIdEmpty = 301107,
    GachaChoiceCardInvalid = 301108, GachaPanelClearInvalid = 301109, GachaReloadTimeLimited = 301110,

    PlayerCodeLength = 301201, PlayerMaxCardShortPayment = 301202, PlayerMaxCardLimitOver = 301203,

    UserExist = 301308,

    EventNotOpen = 301801, EventNotOpenBonusRecording = 301802, EventBroadcastNotOpen = 301803,
    EventBroadcastNotHaveWatchItem = 301804, EventBroadcastNotHaveGoodItem = 301805, EventRecordingTicketShortage = 301806,
    EventCampaignMismatch = 301807,

    ProfileNameNgCheck = 301901, ProfileIntroductionNgCheck = 301902,

    ShopShortPayment = 302101, ShopNotOpen = 302102, ShopBuyOverlimit = 302103, ShopClothingNotOpen = 302104,
    ShopClothingCompletedInvalid = 302105, ShopClothingShortTicket = 302106, ShopClothingTicketCompletedInvalid = 302107,

    LessonNotLinkSkill = 302601, LessonNotReleased = 302602, LessonNotSchedule = 302603, LessonLpShortage = 302604,
    LessonDoNotStart = 302605,

    RecordingNotReleased = 302701, RecordingAssignMainNotEnough = 302702, RecordingRpShortage = 302703,

    StoryMainReceivingEnd = 302801, StoryCardReceivingEnd = 302802, StoryLessonReceivingEnd = 302803,
    StoryVoiceReceivingEnd = 302804, StoryEventReceivingEnd = 302805, StoryMainNotReleased = 302806,
    StoryCardNotReleased = 302807, StoryLessonNotReleased = 302808, StoryVoiceNotReleased = 302809,
    StoryEventNotReleased = 302810, StoryEventReleased = 302811, StoryEventNotHaveConsume = 302812,
    StoryEventShortConsumeItem = 302813, StoryEventCanNotReleased = 302814, StoryEventCanNotReleaseForPreviousRead = 302815,
    StoryBroadcastReleased = 302816,

    /// <summary>
    /// These share their hundred with the story codes: 302816 / 100 and 302881 / 100 both give
    /// 3028. The hundred alone can't tell the two groups apart, and new story codes must not run
    /// into 302881.
    /// </summary>
    ShowingNotReleased = 302881, ShowingHeroineUnlockEnd = 302882, ShowingCastingTicketShort = 302883,
    ShowingNotFullChapter = 302884, ShowingNotCastingReleased = 302885, ShowingCastingTicketInvalid = 302886,

    PortalCurrencyShort = 302901, PortalNotSkillLevelOver = 302902, PortalShortSkillPoint = 302903,
    PortalNotHavePresent = 302904, PortalNotPointReward = 302905, PortalShortSkillResetItem = 302906,
    PortalNotCostume = 302907, PortalBondsItemShort = 302908, PortalVoiceArchiveTypeHomeInvalid = 302909,
    PortalNotVoiceArchive = 302910, PortalNotBackgroundType = 302911, PortalNotBackground = 302912,
    PortalBackgroundUnlock = 302913,

    /// <summary>
    /// 303004 has no member; the explicit numbers keep those after the gap in place.
    /// </summary>
    HousingRegulationPeopleNumber = 303001, HousingCardInvalid = 303002, HousingCharaInvalid = 303003,
    HousingEquipmentNotRelease = 303005, HousingNotProduction = 303006, HousingNotHavePoster = 303007,
    HousingNotPosterExceed = 303008, HousingEquipmentLevelLimited = 303009, HousingHousingCoinShort = 303010,
    HousingLpNotReceiveMax = 303011, HousingRpNotReceiveMax = 303012, HousingNotHaveInterior = 303013,
    HousingNotInstallationLocation = 303014, HousingEquipmentNotReceiveQuantity = 303015,
    HousingEquipmentNotReceiveMax = 303016, HousingEquipmentPlayerLevelShortage = 303017, HousingNotHaveMusic = 303018,
    HousingNotMusicLocation = 303019,

    DegreeTypeInvalid = 303101, DegreeShortEmpty = 303102, DegreeIdInvalid = 303103,

    ExchangeShortPoint = 303201, ExchangePurchaseMax = 303202, ExchangeNotOpen = 303203,

    GradefesClose = 303301, GradefesAggregating = 303302,

    LocationRewardReceived = 303401, LocationOutSideRange = 303402, LocationNotOpen = 303403,

    /// <summary>
    /// A member added without a number would take the previous one plus one, here 303502, whatever
    /// the server means by it. Two members with the same number compile, but compare as equal.
    /// </summary>
    AutoLessonFailure = 303501,
}
