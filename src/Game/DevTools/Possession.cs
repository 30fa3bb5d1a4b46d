/*
 * Turns what a player owns into uniform records of words, numbers and pictures. All reads the
 * lists held by UserModelManager and sends each model to the Of overload for its type, which makes
 * the name, the summary line and the main picture at once. The picture list, the numbers and the
 * notes are delegates, run afresh whenever they are called. The overloads share Parameters and the
 * numeric Of for their rows of attribute values.
 */
namespace BRIO;

/// <summary>The kinds of a player's possessions that the gallery lists.</summary>
public enum PossessionKind { Cards, Heroines, Decks, Items }

/// <summary>Something that a player owns, told in pictures, numbers and sentences. Those are made when somebody looks.</summary>
public sealed record Possession(
    string Name, string Line, ResourceCommand<Sprite> Picture,
    Func<ResourceCommand<Sprite>[]> Pictures, Func<(string Name, string Value)[]> Numbers, Func<string[]> Notes)
{
    /// <summary>
    /// The order here is the order of the attribute rows that Parameters makes.
    /// </summary>
    private static readonly AttributeType[] Attributes = [AttributeType.Voice, AttributeType.Technic, AttributeType.Mental, AttributeType.Charisma];

    /// <summary>
    /// Decks come by use: home, lesson, recording, guest, then the last group. The home and guest
    /// decks must be there, since Of reads their cards straight away. A kind without a case of its
    /// own ends in the item branch, so a value added to PossessionKind lists items until it gets
    /// one.
    /// </summary>
    public static Possession[] All(PossessionKind kind)
    {
        var user = UserModelManager.Instance;
        // Cards go from the highest total to the lowest, and heroines keep the order of the
        // player's list. Items are gathered type by type and then sorted by DisplayOrder; the sort
        // is stable, so items of equal order stay grouped by type. Empty items and those without a
        // master are dropped first, because both the sort and Of read the master.
        return kind switch
        {
            PossessionKind.Cards => [.. user.CardList.OrderByDescending(static card => card.Parameter.Total).Select(Of)],
            PossessionKind.Heroines => Array.ConvertAll(user.HeroineList, Of),
            PossessionKind.Decks =>
            [
                Of(user.HomeDeck!, "ホーム"), .. user.LessonDeckList.Select(static deck => Of(deck, "レッスン")),
                .. user.RecordingDeckList.Select(static deck => Of(deck, "収録")), Of(user.GuestDeck!, "助っ人"),
                .. user.GradeFesDeckList.Select(static deck => Of(deck, "演技祭")),
            ],
            _ =>
            [
                .. Enum.GetValues<ItemType>().SelectMany(user.GetItemList).Where(static item => !item.IsEmpty && item.Master is not null)
                    .OrderBy(static item => item.Master!.DisplayOrder).Select(Of),
            ],
        };
    }

    /// <summary>
    /// The level row reads as level, present limit and the rarity's maximum: 40, 50 and 80 give "40
    /// / 50（最大 80）". The lesson skill is put before the recording skills in the pictures and in the
    /// notes, so both go in the same order. A locked skill shows its LockMessage where an unlocked
    /// one has level and description, and a locked entry of ProperList stands in brackets.
    /// </summary>
    private static Possession Of(CardModel card) => new(
        card.FullName, $"Lv.{card.Level}　{CardAttribute(card)}　能力 {card.Parameter.Total:#,0}", card.CardCResourceCmd,
        () => [card.CardCResourceCmd, card.LessonSkill.IconResourceCmd, .. card.RecordingSkillList.Select(static skill => skill.IconResourceCmd)],
        () =>
        [
            ("レベル", $"{card.Level} / {card.LimitLevel}（最大 {card.RarityMaster.MaxLevel}）"),
            ("限界突破", $"{card.Overlimit} / {card.RarityMaster.MaxOverlimit}　同じカード {card.ReserveCount}枚"),
            ("ステップアップ", $"{card.Step} / {CardModel.MaxStep}"),
            ("好感度ランク", $"{card.IntimacyRate:0.00} / {card.RarityMaster.MaxIntimacyRank}"),
            .. Parameters(card.Parameter, card.GetMaxParameter()),
            ("きずなのぶん", $"+{card.GetBondsSkillAdditiveParamter().Total}"),
            ("見送ると", card.SellMaster is { } sale ? $"コイン {sale.Currency:#,0}" : "-"),
        ],
        () =>
        [
            $"適性　{string.Join("・", card.ProperList.Select(static proper => proper.IsUnlock ? proper.Master?.Name : $"（{proper.Master?.Name}）"))}",
            .. card.RecordingSkillList.Prepend<SkillModelBase>(card.LessonSkill).Select(static skill => skill.IsUnlock
                ? $"<weight=700>{skill.Name}</weight> Lv.{skill.Level}/{skill.LimitLevel}　{skill.Description}"
                : $"<weight=700>{skill.Name}</weight>　{skill.LockMessage}"),
        ]);

    private static Possession Of(HeroineModel heroine)
    {
        // Must stay ahead of the next line, which takes Status. The delegates hold on to the
        // object taken there, while the bonds values and the card list are read again at each
        // call.
        heroine.UpdateHeroineStatus();
        var (master, status) = (heroine.Master!, heroine.Status!);
        // The skill's description serves as a format string: {0} becomes the heroine's full name
        // and {1} the effect value.
        return new(
            master.FullName, $"きずな Lv.{heroine.BondsLevel}　総合力 {status.TotalPower:#,0}", heroine.UpperBodyResourceCommand,
            () => [.. Cards(heroine).Select(static card => card.CardCResourceCmd)],
            () =>
            [
                ("きずな", $"Lv.{heroine.BondsLevel}　{heroine.BondsExp:#,0} EXP"),
                ("総合力", $"{status.TotalPower:#,0}"),
                ("カードのレベル", $"合計 {status.TotalLevel}"),
                .. Parameters(status.TotalParam, null),
            ],
            () =>
            [
                $"{master.FullNameReading}　{master.Age}　{master.BirthMonth}月{master.BirthDay}日生まれ（{master.ZodiacSign}）　{master.Height}cm",
                $"好きなもの　{master.Favorite}",
                .. from skill in heroine.BondsSkillList
                   let effect = string.Format(skill.Master.Description, master.FullName, skill.EffectValue)
                   select $"<weight=700>{skill.Master.Name}</weight> Lv.{skill.Level}/{skill.Master.MaxLevel}　{effect}",
            ]);
    }

    private static Possession Of(DeckModelBase deck, string use)
    {
        // OfType leaves out nulls and whatever is no CardModel, so the count in the summary is
        // that of the cards present, and cards[0] is the first of them.
        var cards = deck.CardList.OfType<CardModel>().ToArray();
        var recording = deck as RecordingDeckModel;
        // A recording deck is judged by the heroines of its MainDeck, other decks by their own.
        var heroines = (recording?.MainDeck ?? deck).GetHeroineIdList(0);
        // Chosen once, when the record is made; the notes only put this fixed list into words
        // later.
        var links = Array.FindAll(UserModelManager.Instance.LinkBonusList, bonus => RecordingDeckModel.IsLinkBonusActive(bonus, heroines));
        // Decks other than recording decks get Unknown, which then serves for the bonus
        // descriptions. Their summary names no attribute and their numbers have no multiplier row.
        var attribute = recording?.AttrType ?? AttributeType.Unknown;
        // A deck without a name goes by its use. An empty deck has no cards[0], so it takes a
        // fixed picture command instead. Only a recording deck brings its own Parameter; for the
        // others the cards' parameters are added up, starting from a new ParameterModel.
        return new(
            deck.Name.Length > 0 ? deck.Name : use, $"{use}{(recording is null ? "" : "・" + ParameterModel.GetAttributeString(attribute))}　{cards.Length}枚",
            cards.Length > 0 ? cards[0].CardCResourceCmd : new(ResourceType.CardC, 0, 1),
            () => [.. cards.Select(static card => card.CardCResourceCmd)],
            () =>
            [
                ("使える", deck.IsPossible ? "はい" : "まだ"),
                .. Parameters(recording?.Parameter ?? cards.Aggregate(new ParameterModel(), static (sum, card) => sum + card.Parameter), null),
                .. recording is null ? Array.Empty<(string, string)>() : [("リンクボーナス", $"×{recording.GetLinkBonusRate(null, attribute):0.000}")],
            ],
            () => [.. links.Select(bonus => $"<weight=700>{bonus.Name}</weight> Lv.{bonus.Level}　{bonus.GetDescription(attribute)}")]);
    }

    /// <summary>
    /// Relies on All having dropped items without a master. The rows for expiry, experience and
    /// cost appear only where they apply: an item whose GetCardExp is 0 has no experience row.
    /// </summary>
    private static Possession Of(ItemModel item) => new(
        item.Name, $"{item.Quantity:#,0}個", item.IconResourceCmd,
        () => [item.IconResourceCmd],
        () =>
        [
            ("もっている数", $"{item.Quantity:#,0}"),
            .. item.IsExpiredDateValid ? Expiry(item) : [],
            .. item.GetCardExp() > 0 ? [("カードの経験値", $"{item.GetCardExp():#,0}")] : Array.Empty<(string, string)>(),
            .. item.GetCost() > 0 ? [("使うときのコイン", $"{item.GetCost():#,0}")] : Array.Empty<(string, string)>(),
        ],
        () => [item.Master!.Description]);

    /// <summary>
    /// Called only when IsExpiredDateValid holds. The second row shows just the Days of the time
    /// left, so the hour is found only in the first.
    /// </summary>
    private static (string, string)[] Expiry(ItemModel item) =>
    [
        ("期限", $"{item.Master!.ExpireAtDate:M月d日 H:mm}"),
        ("のこり", $"{TimeManager.Instance.GetTimeToTargetTime(item.ExpireAt).Days}日"),
    ];

    /// <summary>
    /// Goes through the player's whole card list each time it is enumerated, so cards gained since
    /// the record was made are included.
    /// </summary>
    private static IEnumerable<CardModel> Cards(HeroineModel heroine) => UserModelManager.Instance.CardList.Where(card => card.HeroineMaster.Id == heroine.Id);

    private static string CardAttribute(CardModel card) => ParameterModel.GetAttributeString(card.CardMaster.Attribute);

    /// <summary>
    /// Without a maximum, the null passes through to each row and to the total, which then show the
    /// present value alone.
    /// </summary>
    private static IEnumerable<(string, string)> Parameters(ParameterModel now, ParameterModel? most) =>
        Attributes.Select(attribute => (ParameterModel.GetAttributeString(attribute), Of(now.GetAttributeParam(attribute), most?.GetAttributeParam(attribute))))
            .Append(("合計", Of(now.Total, most?.Total)));

    /// <summary>
    /// With 1234 and 2000 this gives "1,234（最大 2,000）", with 1234 and null just "1,234".
    /// </summary>
    private static string Of(int value, int? most) => most is null ? $"{value:#,0}" : $"{value:#,0}（最大 {most:#,0}）";
}
