/*
 * Turns finished commands into progress for missions. Note looks the command's path up in a table,
 * which names the deed and a function that works out from the request or the answer how often it
 * was done, and hands both to the Missions of the call. A command without an entry counts nothing
 * here. A new command that should count needs an entry whose function fits its own request and
 * answer types.
 */
using BRIO;

namespace LocalServer;

/// <summary>
/// Some entries cast the answer and read a list in it, so those commands must come with their own
/// answer, not null: three present ids count as three presents taken. Others read an amount from
/// the request, so opening five boxes at once counts five.
/// </summary>
internal static class Deeds
{
    /// <summary>
    /// The commands that tell of a deed, and how often it was done. Lessons and recordings, of which one may stand for many, count
    /// themselves.
    /// </summary>
    private static readonly Dictionary<string, (Deed Deed, Func<Call, CommandBase.ResponseDataBase?, int> Times)> Commands = new()
    {
        [Paths.Of<Api.PresentGet>()] = (Deed.TakePresent, static (_, answer) => ((Api.PresentGet.Answer)answer!).get_present_ids.Length),
        [Paths.Of<Api.PlayerStaminaRecovery>()] = (Deed.Recover, static (call, _) => DrinksOf(call.Read<Api.PlayerStaminaRecovery.RequestBody>())),
        [Paths.Of<Api.ItemBoxUsing>()] = (Deed.OpenBox, static (call, _) => call.Read<Api.ItemBoxUsing.RequestBody>().item_quantity),
        [Paths.Of<Api.ItemChoiceBoxSelect>()] = (Deed.OpenBox, static (call, _) => call.Read<Api.ItemChoiceBoxSelect.RequestBody>().quantity),
        [Paths.Of<Api.DeckHomeHeroineUpdate>()] = (Deed.ChangeCompany, Once),
        [Paths.Of<Api.DeckHomeHeroineMain>()] = (Deed.ChangeCompany, Once),
        [Paths.Of<Api.PortalCostumeUpdate>()] = (Deed.Dress, Once),
        [Paths.Of<Api.HomeBackgroundUpdate>()] = (Deed.Move, Once),
        [Paths.Of<Api.DeckHomeUpdate>()] = (Deed.ChooseCards, Once),
        [Paths.Of<Api.DeckLessonUpdate>()] = (Deed.EditDeck, Once),
        [Paths.Of<Api.DeckRecordingUpdate>()] = (Deed.EditDeck, Once),
        [Paths.Of<Api.DeckGradefesUpdate>()] = (Deed.EditDeck, Once),
        [Paths.Of<Api.CardTraining>()] = (Deed.Train, Once),
        [Paths.Of<Api.PortalGift>()] = (Deed.Give, static (call, _) => call.Read<Api.PortalGift.RequestBody>().item_quantity),
        [Paths.Of<Api.PortalBackgroundUnlock>()] = (Deed.UnlockPlace, Once),
        [Paths.Of<Api.PlayerManualCompleted>()] = (Deed.ReadManual, Once),
        [Paths.Of<Api.HousingEquipmentGet>()] = (Deed.Collect, static (_, answer) => ((Api.HousingEquipmentGet.Answer)answer!).item_list.Length),
        [Paths.Of<Api.HousingEquipmentGetAll>()] = (Deed.Collect, static (_, answer) => ((Api.HousingEquipmentGetAll.Answer)answer!).item_list.Length),
        [Paths.Of<Api.HousingEquipmentLevelup>()] = (Deed.Improve, Once),
        [Paths.Of<Api.ShowingStart>()] = (Deed.Watch, Once),
        [Paths.Of<Api.ShowingHeroineUnlock>()] = (Deed.Cast, Once),
    };

    /// <summary>
    /// For commands that stand for one deed however much they change; neither argument is looked
    /// at.
    /// </summary>
    private static int Once(Call call, CommandBase.ResponseDataBase? answer) => 1;

    /// <summary>Recoveries by items. Those for gems are no deed.</summary>
    private static int DrinksOf(Api.PlayerStaminaRecovery.RequestBody asked) =>
        (StaminaRecoveryCostType)asked.consume_type == StaminaRecoveryCostType.Gem ? 0 : asked.recovery_count;

    /// <summary>Lets the player's missions know of a command that was carried out.</summary>
    public static void Note(string command, Call call, CommandBase.ResponseDataBase? answer)
    {
        // The number may be 0, as for a recovery paid with gems, and is still passed on to Count.
        if (Commands.TryGetValue(command, out var told))
            new Missions(call).Count(told.Deed, told.Times(call, answer));
    }
}
