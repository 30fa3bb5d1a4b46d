using BRIO;
using BRIO.Menu.Mission;

namespace LocalServer;

/// <summary>A mission as it was designed.</summary>
/// <param name="Id">Its first digits name the kind: 1 for beginners, 2 daily, 3 weekly, 4 for good, 5 of an event.</param>
/// <param name="Deed">What to do.</param>
/// <param name="Times">How often.</param>
internal sealed record MissionRow(int Id, Deed Deed, int Times, string Name, string Description, Common.ItemData Reward)
{
    public MissionType Kind => (MissionType)(Id / 10_000);

    /// <summary>Where it can be done, if a link leads there.</summary>
    public (LinkType Type, string Location) Link { get; init; } = (LinkType.Invalid, "");

    /// <summary>The one that has to be rewarded before.</summary>
    public int After { get; init; }
    public int Event { get; init; }

    /// <summary>The player title that comes with the reward; 0 for none.</summary>
    public int Title { get; init; }
}

/// <summary>A part of the beginners' ladder, with the reward for all of it.</summary>
internal sealed record LadderPart(int Number, Common.ItemData Reward, MissionRow[] Missions);

internal static class MissionTable
{
    private static readonly (LinkType, string)
        UsableItems = (LinkType.Item, "1"), Decks = (LinkType.Edit, ""), Growth = (LinkType.Enhance, ""), Rooms = (LinkType.Portal, ""),
        Lessons = (LinkType.Working, "0"), Studios = (LinkType.Working, "1"), Building = (LinkType.Housing, ""), Films = (LinkType.Showing, "");

    /// <summary>The work of an agency, each thing once.</summary>
    public static readonly LadderPart[] Ladder =
    [
        new(1, Some(ItemType.GachaTicket, 1, 1),
        [
            new(10_101, Deed.Come, 1, "はじめまして！", "事務所のドアをあける。\nもう、できています。", Some(ItemType.Gem, 1, 50)),
            new(10_102, Deed.TakePresent, 1, "とどいています", "ホームの「プレゼント」から、ひとつ受け取る。", Some(ItemType.Currency, 1, 3000)),
            new(10_105, Deed.Learn, 1, "はじめの、せーの", "ホームの「レッスン」で、作品をえらんで、\nレッスンを1回する。", Some(ItemType.CardExp, 1, 10)) { Link = Lessons },
            new(10_106, Deed.Train, 1, "ノートをひらいて", "ホームの「声優」→「育てる」で、\nだれかの自主練につきあう。", Some(ItemType.Gem, 1, 50)) { Link = Growth },
        ]),
        new(2, Some(ItemType.ItemChoice, 1, 1),
        [
            new(10_205, Deed.Record, 1, "赤いランプ", "ホームの「収録」で、ゲストを呼んで、\n1回収録する。", Some(ItemType.Currency, 1, 5000)) { Link = Studios },
            new(10_203, Deed.EditDeck, 1, "この四人で", "レッスンか収録のデッキを、くみなおす。", Some(ItemType.CardExp, 2, 3)) { Link = Decks },
            new(10_103, Deed.ChangeCompany, 1, "はじめの顔ぶれ", "ホームの「ようすを見る」→「編集」で、\n人数かメンバーをかえる。", Some(ItemType.StaminaRecovery, 1, 2)),
            new(10_204, Deed.Come, 2, "また、あした", "2日、事務所に来る。", Some(ItemType.RandomItemBox, 1, 1)),
        ]),
        new(3, Some(ItemType.GachaTicket, 99999, 1),
        [
            new(10_301, Deed.OpenBox, 1, "なにが出るかな", "アイテムの「つかう」から、箱をひとつあける。", Some(ItemType.Currency, 1, 10_000)) { Link = UsableItems },
            new(10_305, Deed.Learn, 10, "声は、一日にして", "レッスンを、ぜんぶで10回する。", Some(ItemType.StaminaRecovery, 2, 1)) { Link = Lessons },
            new(10_303, Deed.FinishDaily, 5, "こつこつ、五つ", "「デイリー」の課題を、5つ達成する。", Some(ItemType.Gem, 1, 100)) { Link = (LinkType.Mission, "2") },
            new(10_304, Deed.Come, 3, "三日ぼうず、卒業", "3日、事務所に来る。", Some(ItemType.GachaTicket, 1, 1)),
        ]),
    ];

    private static readonly MissionRow[] All =
    [
        new(20_001, Deed.Come, 1, "おはようの一声", "事務所に顔を出す。\n声も出すと、なおよし。", Some(ItemType.Currency, 1, 1000)),
        new(20_002, Deed.TakePresent, 1, "郵便当番", "プレゼントを、ひとつ受け取る。", Some(ItemType.CardExp, 1, 5)),
        new(20_003, Deed.Learn, 3, "きょうの発声", "レッスンを、3回する。", Some(ItemType.Currency, 1, 2000)) { Link = Lessons },
        new(20_004, Deed.Record, 1, "本番、いきます", "収録を、1回する。", Some(ItemType.Skill, 1, 2)) { Link = Studios },
        new(20_005, Deed.ChangeCompany, 1, "席がえ", "ホームの「編集」で、\n人数かメンバーをかえる。", Some(ItemType.Currency, 1, 1000)),
        new(20_006, Deed.Recover, 1, "のどは、だいじに", "アイテムを使って、\nLPかRPを回復する。", Some(ItemType.CardExp, 2, 2)) { Link = UsableItems },
        new(20_007, Deed.FinishDaily, 3, "きょうの花まる", "きょうの課題を、3つ達成する。", Some(ItemType.Gem, 1, 20)),

        new(30_001, Deed.Come, 4, "週の半分より、すこし多く", "今週、4日事務所に来る。", Some(ItemType.Gem, 1, 50)),
        new(30_002, Deed.TakePresent, 10, "荷ほどき名人", "プレゼントを、10個受け取る。", Some(ItemType.Currency, 1, 5000)),
        new(30_003, Deed.Dress, 3, "衣装部屋の常連", "ホームの「編集」で、\n声優の衣装を3回かえる。", Some(ItemType.Skill, 1, 3)),
        new(30_004, Deed.Move, 2, "ロケハン", "ホームの「編集」で、\n背景を2回かえる。", Some(ItemType.StaminaRecovery, 1, 2)),
        new(30_005, Deed.EditDeck, 2, "配役ノート", "レッスンか収録のデッキを、\n2回くみなおす。", Some(ItemType.CardExp, 2, 5)) { Link = Decks },
        new(30_009, Deed.Learn, 20, "のどに、年輪", "レッスンを、20回する。", Some(ItemType.StepupSubsusitute, 1, 1)) { Link = Lessons },
        new(30_010, Deed.Record, 10, "週刊・スタジオ通い", "収録を、10回する。", Some(ItemType.Overlimit, 1, 1)) { Link = Studios },
        new(30_007, Deed.Train, 3, "もう一回、おねがいします", "声優の自主練に、3回つきあう。", Some(ItemType.CardExp, 3, 1)) { Link = Growth },
        new(30_008, Deed.Give, 3, "手みやげ三つ", "「絆ルーム」で、\n差し入れを3つわたす。", Some(ItemType.PortalGift, 22, 2)) { Link = Rooms },
        new(30_006, Deed.FinishDaily, 15, "花まるの花束", "「デイリー」の課題を、\n15個達成する。", Some(ItemType.GachaTicket, 1, 1)),

        .. Steps(40_100, Deed.Come, "こだまが、{0}回", "のべ{0}日、事務所に来る。", default,
            (3, Some(ItemType.Gem, 1, 50)), (7, Some(ItemType.UnlockBackground, 4, 1)), (14, Some(ItemType.UnlockBackground, 5, 1)),
            (30, Some(ItemType.GachaTicket, 2, 1)), (60, Some(ItemType.Gem, 1, 300)), (100, Some(ItemType.GachaTicket, 99999, 1))),
        new(40_107, Deed.Come, 365, "こだまが、ひとまわり", "のべ365日、事務所に来る。", Some(ItemType.GachaChoice, 1, 1)) { After = 40_106, Title = 40 },
        .. Steps(40_200, Deed.TakePresent, "リボン、{0}本目", "プレゼントを、\nぜんぶで{0}個受け取る。", default,
            (10, Some(ItemType.Currency, 1, 5000)), (50, Some(ItemType.Gem, 1, 50)), (100, Some(ItemType.ItemChoice, 1, 1)), (300, Some(ItemType.Gem, 1, 200))),
        .. Steps(40_300, Deed.Recover, "あめ玉、{0}こぶん", "アイテムで、ぜんぶで{0}回、\nLPかRPを回復する。", UsableItems,
            (5, Some(ItemType.StaminaRecovery, 1, 3)), (20, Some(ItemType.StaminaRecovery, 2, 3)), (50, Some(ItemType.StaminaRecovery, 4, 3))),
        .. Steps(40_400, Deed.OpenBox, "びっくり、{0}回", "アイテムの箱を、\nぜんぶで{0}個あける。", UsableItems,
            (3, Some(ItemType.Currency, 1, 5000)), (10, Some(ItemType.RandomItemBox, 2, 1)), (50, Some(ItemType.Gem, 1, 200))),
        .. Steps(40_500, Deed.Dress, "ボタン、{0}回かけました", "ホームの「編集」で、声優の\n衣装を、ぜんぶで{0}回かえる。", default,
            (5, Some(ItemType.Skill, 1, 5)), (20, Some(ItemType.Skill, 2, 3)), (50, Some(ItemType.Skill, 3, 1))),
        .. Steps(40_600, Deed.UnlockPlace, "あいたドア、{0}つ", "鍵を使って、\nホームの背景を{0}つふやす。", default,
            (1, Some(ItemType.Gem, 1, 50)), (2, Some(ItemType.Gem, 1, 100))),
        new(40_701, Deed.ReadManual, 1, "説明書は、読むほう", "画面の上の「？」から、\n説明をさいごまで読む。", Some(ItemType.CardExp, 2, 3)),
        .. Steps(40_800, Deed.ChooseCards, "額縁、{0}まいめ", "「ようすを見る」の「カード」で、\nかざるカードを{0}回えらぶ。", default,
            (1, Some(ItemType.Currency, 1, 3000)), (10, Some(ItemType.CardExp, 3, 1))),
        .. Steps(40_900, Deed.Train, "発声ノート、{0}冊め", "ぜんぶで{0}回、\n声優の自主練につきあう。", Growth,
            (5, Some(ItemType.CardExp, 2, 10)), (30, Some(ItemType.Skill, 2, 5)), (100, Some(ItemType.Overlimit, 1, 1))),
        .. Steps(41_000, Deed.Give, "「どうぞ」を{0}回", "声優への差し入れを、\nぜんぶで{0}個わたす。", Rooms,
            (5, Some(ItemType.PortalGift, 23, 1)), (30, Some(ItemType.Usable, 3, 1)), (100, Some(ItemType.Gem, 1, 200))),
        .. Steps(41_200, Deed.Learn, "せーの、{0}回", "レッスンを、\nぜんぶで{0}回する。", Lessons,
            (10, Some(ItemType.CardExp, 2, 5)), (50, Some(ItemType.Gem, 1, 100)), (200, Some(ItemType.GachaTicket, 2, 1)), (500, Some(ItemType.Gem, 1, 300))),
        .. Steps(41_300, Deed.Record, "テープ、{0}本目", "ぜんぶで{0}回、\n収録する。", Studios,
            (5, Some(ItemType.Skill, 1, 5)), (30, Some(ItemType.Gem, 1, 100)), (100, Some(ItemType.Overlimit, 1, 1))),
        .. Steps(41_400, Deed.Collect, "ゲコッと、{0}回", "「事務所」の施設から、\nぜんぶで{0}回受け取る。", Building,
            (5, Some(ItemType.Currency, 1, 3000)), (30, Some(ItemType.StaminaRecovery, 2, 3)), (100, Some(ItemType.Gem, 1, 200))),
        .. Steps(41_500, Deed.EditDeck, "顔ぶれ、{0}とおり", "レッスンか収録のデッキを、\nぜんぶで{0}回くみなおす。", Decks,
            (3, Some(ItemType.Music, 21, 1)), (6, Some(ItemType.Music, 22, 1)), (10, Some(ItemType.Music, 23, 1)), (15, Some(ItemType.Music, 24, 1))),
        .. Steps(41_600, Deed.Improve, "トンカチ、{0}回", "「事務所」の施設を、\nぜんぶで{0}回強化する。", Building,
            (2, Some(ItemType.HousingInterior, 3, 1)), (8, Some(ItemType.HousingInterior, 4, 1)), (20, Some(ItemType.GachaTicket, 2, 1))),
        .. Steps(41_700, Deed.Watch, "ポップコーン、{0}はい", "「上映会」で、\nぜんぶで{0}回、アニメを見る。", Films,
            (1, Some(ItemType.Gem, 1, 50)), (5, Some(ItemType.ShowingTicket, 99, 1)), (20, Some(ItemType.Gem, 1, 200))),
        .. Steps(41_800, Deed.Cast, "この声で、{0}人め", "「上映会」でキャスティングシートを使って、\nぜんぶで{0}人、役にむかえる。", Films,
            (1, Some(ItemType.Currency, 1, 5000)), (5, Some(ItemType.ShowingTicket, 99, 1)), (20, Some(ItemType.GachaTicket, 2, 1))),
        .. Steps(41_900, Deed.FinishDaily, "ひみつの花まる、{0}こ", "「デイリー」の課題を、\nぜんぶで{0}個達成する。", (LinkType.Mission, "2"),
            (50, Some(ItemType.SpecialExchange, 1, 1)), (150, Some(ItemType.SpecialExchange, 1, 1)), (300, Some(ItemType.SpecialExchange, 1, 1)),
            (500, Some(ItemType.SpecialExchange, 1, 1)), (800, Some(ItemType.SpecialExchange, 1, 2))),
        new(42_001, Deed.FinishDaily, 200, "花まる職人", "「デイリー」の課題を、\nぜんぶで200個達成する。", Some(ItemType.Gem, 1, 100)) { Link = (LinkType.Mission, "2"), Title = 39 },
    ];

    /// <summary>The same, and those of events.</summary>
    public static MissionRow[] With(MasterAssets master) => [.. All, .. master.EventMissionMasterAsset.ModelList.Select(static row =>
        new MissionRow(row.Id, row.Deed, row.Times, row.Name, row.Description, row.Reward.Item) { Event = row.EventId })];

    /// <summary>Also those of the ladder.</summary>
    public static IEnumerable<MissionRow> Everything(MasterAssets master) => Ladder.SelectMany(static part => part.Missions).Concat(With(master));

    /// <summary>The same again and again, each time more often.</summary>
    private static IEnumerable<MissionRow> Steps(int id, Deed deed, string name, string description, (LinkType, string) link, params (int Times, Common.ItemData Reward)[] steps) =>
        steps.Select((step, i) => new MissionRow(id + i + 1, deed, step.Times, string.Format(name, step.Times), string.Format(description, step.Times), step.Reward)
        {
            After = i == 0 ? 0 : id + i, Link = link,
        });
}
