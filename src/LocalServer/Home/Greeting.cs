using BRIO;

namespace LocalServer;

/// <summary>A heroine's greeting on some days of the year.</summary>
/// <param name="Type">1 on the day of voices, 2 with chocolate, 3 on any other occasion.</param>
/// <param name="Days">How long the occasion lasts.</param>
/// <param name="Costume">Her costume for the occasion.</param>
/// <param name="Place">The background.</param>
/// <param name="Picture">The name of its banner, if it has one.</param>
internal sealed record Greeting(
    int Id, int Type, int Month, int Day, int Days, int Costume, int Place, string Title, string Message, string Picture, Common.ItemData Present)
{
    // Backgrounds
    private const int Lessons = 3, Street = 6, Cafe = 7, Roof = 10, Office = 14;
    private const int Own = 2, Stage = 3, Kimono = 4, Cape = 6;
    private const int Palm = 29, Smile = 13; // how she hands something over

    public static readonly Greeting[] All =
    [
        new(1, 3, 1, 1, 7, Kimono, Roof, "新年のごあいさつ", "あけましておめでとうございます！\nことしの第一声、マネージャーさんに。", "newyear", Gems(100)),
        new(2, 2, 2, 14, 1, Own, Cafe, "バレンタイン", "チョコレート、どうぞ！\nのどにやさしい、はちみつ入りです。", "", Coins(5000)),
        new(3, 1, 5, 8, 1, Stage, Lessons, "声の日", "きょうは声の日。いい声は、いいあいさつから。", "", Coins(3000)),
        new(4, 3, 10, 31, 1, Stage, Street, "ハロウィン", "こえだけ、おばけ。\nおかしは、もう、いただきました。", "halloween", Coins(5000)),
        new(5, 3, 12, 24, 2, Cape, Office, "クリスマス", "メリー・マイク・クリスマス！\nプレゼントは、くつ下のなかです。", "christmas", Gems(100)),
    ];

    private static Common.ItemData Gems(int count) => Some(ItemType.Gem, 1, count);
    private static Common.ItemData Coins(int count) => Some(ItemType.Currency, 1, count);

    public int KeyIn(int year) => 100 * year + Id;

    public bool IsOn(DateTimeOffset day) => day.Month == Month && day.Day >= Day && day.Day < Day + Days;

    public Api.Home.Answer.SurpriseData By(int heroine, World world)
    {
        var line = new VoiceModel(heroine, new SituationAsset.SituationSet(SituationType.LoginBonus, 1));
        return new()
        {
            type = Type, title = Title, message = Message, item_list = [Present], heroine_id = heroine, costume_id = Costume, background_id = Place,
            voice = new() { cue_sheet_name = line.CreateCueSheetCommand()!.CueSheetName, cue_name = line.CreateCueName() },
            motion = new() { id = Palm, face_id = Smile },
            banner = Picture.Length == 0 ? new() : Pictures.Banner(world, $"greeting_{Picture}"),
        };
    }
}
