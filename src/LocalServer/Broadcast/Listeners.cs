namespace LocalServer;

/// <summary>A made-up listener, who listens every time and writes letters.</summary>
/// <param name="Name">As it stands under the letters.</param>
/// <param name="Generosity">Likes at once, on an ordinary evening.</param>
/// <param name="Place">When they like, from 0 for the beginning to 1 for the end. Some have their habits.</param>
internal sealed record Listener(string Name, int Generosity, double Place)
{
    /// <summary>The likes of this listener, on each evening others.</summary>
    public int LikesAt(int evening) => Math.Max(1, Generosity * (70 + (Generosity * 13 + evening * 37) % 61) / 100);
}

internal static class Listeners
{
    private static readonly Listener[] All =
    [
        new("右だけ毛糸", 80, 0.1), new("となりの三〇二号", 5, 0.3), new("つづきはハガキで", 30, 0.5), new("港の夜勤", 60, 0.7), new("終点の運転士", 250, 0.97),
        new("三度目の正直", 33, 0.08), new("はんこ屋の二代目", 160, 0.4), new("柿の木の上", 45, 0.6), new("二番目に早起き", 70, 0.02), new("金魚の代理", 10, 0.35),
        new("補欠の審判", 55, 0.01), new("雲の記録係", 25, 0.45), new("自販機の下の十円", 10, 0.8), new("となり町の影武者", 90, 0.65), new("長編作家", 400, 0.9),
        new("電池が残りわずか", 100, 0.05), new("朝刊配達", 75, 0.95), new("匿名希望", 1200, 0.55), new("軒下で雨宿り", 40, 0.25), new("茶柱の観察者", 44, 0.5),
        new("ひよこ鑑定士", 60, 0.93), new("下り坂の自転車", 40, 0.2), new("辞書は「む」まで", 62, 0.62), new("迷子センター", 15, 0.75), new("猫舌の消防士", 119, 0.42),
        new("給食のプリン係", 95, 0.33), new("月曜日の弁護人", 66, 0.15), new("静かな工事現場", 180, 0.7), new("回覧板", 30, 1), new("カラス（代筆）", 600, 0.85),
    ];

    /// <summary>In the order in which they like an evening.</summary>
    public static Api.BroadcastStart.Answer.OthersPointData[] At(int evening) =>
    [
        .. from listener in All
           orderby listener.Place
           select new Api.BroadcastStart.Answer.OthersPointData
           {
               user_code = 1 + Array.IndexOf(All, listener), player_name = listener.Name, point = listener.LikesAt(evening),
           },
    ];
}
