using BRIO;

namespace LocalServer;

/// <summary>The heroines' greetings on some days of the year.</summary>
internal static class Greetings
{
    private const int Palm = 29, Smile = 13; // how she hands something over

    /// <summary>The number under which a player keeps it: it comes again each year.</summary>
    public static int KeyIn(this GreetingMasterModel greeting, int year) => 100 * year + greeting.Id;

    public static bool IsOn(this GreetingMasterModel greeting, DateTimeOffset day) =>
        day.Month == greeting.Month && day.Day >= greeting.Day && day.Day < greeting.Day + greeting.Days;

    public static Api.Home.Answer.SurpriseData By(this GreetingMasterModel greeting, int heroine, World world)
    {
        var line = new VoiceModel(heroine, new SituationAsset.SituationSet(SituationType.LoginBonus, 1));
        return new()
        {
            type = (int)greeting.Type, title = greeting.Title, message = greeting.Message, item_list = [greeting.Reward.Item],
            heroine_id = heroine, costume_id = greeting.CostumeId, background_id = greeting.BackgroundId,
            voice = new() { cue_sheet_name = line.CreateCueSheetCommand()!.CueSheetName, cue_name = line.CreateCueName() },
            motion = new() { id = Palm, face_id = Smile },
            banner = greeting.Picture.Length == 0 ? new() : Pictures.Banner(world, $"greeting_{greeting.Picture}"),
        };
    }
}
