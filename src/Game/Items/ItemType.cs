namespace BRIO;

/// <summary>The kinds of items. A new one takes a row in <see cref="ItemKind"/>, and one in the server's Keeping.</summary>
public enum ItemType
{
    Invalid, Currency, Gem, Card, UserExp, Stamina, StaminaRecovery, CoinGet, CardExp, Stepup, MemoryNote, Overlimit, Scenario,
    Usable, GachaTicket, Degree, Music, HousingPoster, PortalGift, Skill, ShowingTicket, HousingInterior, GachaChoice, Pass,
    ActPiece, EventGachaCoin, EventExchangePoint, EventPoint, EventRecordingTicket, Costume, SpecialExchange, FixedItemBox,
    RandomItemBox, Broadcast, BroadcastTicket, GradeFesPoint, StepupSubsusitute, Voice, ItemChoice, CostumeTicket,
    UnlockBackground = 41, GachaReloadTicket, EventFesFreeRequest,
}

/// <summary>One item among all: its type in the upper 32 bits, its id in the lower ones.</summary>
public enum ItemTypeId : long
{
    CurrencyCoin = 1L << 32 | 1,
    CurrencyFriend = 1L << 32 | 2,
    GemFree = 2L << 32 | 1,
    GemCharge = 2L << 32 | 2,
    GemTotal = 2L << 32 | 3,
    UserExp = 4L << 32 | 1,
    StaminaLP = 5L << 32 | 1,
    StaminaRP = 5L << 32 | 2,
    StaminaLP50 = 6L << 32 | 1,
    StaminaLP100 = 6L << 32 | 2,
    StaminaRP1 = 6L << 32 | 3,
    StaminaRP5 = 6L << 32 | 4,
    MemoryNote = 10L << 32 | 1,
    UsableStoryUnlock = 13L << 32 | 1,
    UsableShowingUnlock = 13L << 32 | 2,
    ActPieceVoice = 24L << 32 | 1,
    ActPieceTechnic = 24L << 32 | 2,
    ActPieceMental = 24L << 32 | 3,
    ActPieceCharisma = 24L << 32 | 4,
    BroadcastTicket = 34L << 32 | 1,
    GachaReloadTicket = 42L << 32 | 1,
}
