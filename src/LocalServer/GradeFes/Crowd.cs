namespace LocalServer;

// Managers whom one only meets at the festival. There are so many that nobody has written about them.

partial record Colleague
{
    private const int FirstOfCrowd = 1000, RanksOfGrade = 16;

    /// <summary>The grade that suits their rank.</summary>
    public int Grade => Math.Min(Grades, 1 + Rank * Grades / HighestRank);

    /// <summary>A manager of the crowd, who are equally many in each grade.</summary>
    public static Colleague OfCrowd(int i, string name, string message) =>
        new(FirstOfCrowd + i, name, message, i % Grades * HighestRank / Grades + 1 + i / Grades % RanksOfGrade);
}

partial class Colleagues
{
    private static readonly string[] Where =
    [
        "月夜の", "寝ぐせの", "みかん色の", "駅前の", "二階の", "雨あがりの", "土曜日の", "ねむたい", "路地裏の", "海辺の",
        "三軒目の", "しずかな", "てのひらの", "夕焼け", "はじめての", "まひるの", "となり町の", "おさがりの", "川むこうの", "半分の",
        "ひとりごと", "空耳の", "日曜の", "はらぺこ", "ポケットの", "四時半の", "裏口の", "ひなたの", "うたたね", "坂の下の",
        "のんびり", "なないろ", "鈴なりの", "踊り場の", "北口の", "いつもの", "こもれび", "うらやまの", "てくてく", "あさがおの",
    ];

    private static readonly string[] What =
    [
        "放送部", "稽古場", "録音室", "声優館", "座長", "台本係", "マイク", "喫茶室", "メガネ", "案内所",
        "のど飴", "拍手", "図書室", "郵便局", "自転車", "発声会", "番台", "楽屋", "看板屋", "ラジオ",
        "合唱団", "事務員", "弁当屋", "金魚", "掲示板", "縁側", "時計屋", "かさ立て", "当直室", "やかん",
        "すずめ", "留守番", "黒板", "文具店", "植木鉢",
    ];

    private static readonly string[] Greetings =
    [
        "演技祭だけは、毎週でます。", "となりの席、あいてますよ。", "うちの子が、いちばんです。たぶん。", "本番に強いタイプです。",
        "練習は、うらぎりません。うそです、たまにします。", "のどの調子は、まあまあです。", "順位は、気にしていません。……何位ですか？", "あしたは、もっといい声で。",
        "メダルで部屋がぴかぴかです。", "おべんとう、二つあります。",
    ];

    /// <summary>Everybody who records at the festival, by their grade.</summary>
    private static readonly ILookup<int, Colleague> Competitors =
        All.Concat(Enumerable.Range(0, Where.Length * What.Length).Select(OfCrowd)).ToLookup(static colleague => colleague.Grade);

    private static readonly Dictionary<string, Colleague> ByCode =
        Competitors.SelectMany(static grade => grade).ToDictionary(static colleague => colleague.Code);

    private static Colleague OfCrowd(int i) =>
        Colleague.OfCrowd(i, Where[i % Where.Length] + What[i / Where.Length], Greetings[i % Greetings.Length]);

    public static IEnumerable<Colleague> Of(int grade) => Competitors[grade];

    public static Colleague? Look(string? code) => code is null ? null : ByCode.GetValueOrDefault(code);
}
