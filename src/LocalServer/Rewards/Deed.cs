using BRIO;

namespace LocalServer;

internal static class Deeds
{
    /// <summary>The commands that tell of a deed, and how often it was done. Lessons and recordings, of which one may stand for many, count themselves.</summary>
    private static readonly Dictionary<string, (Deed Deed, Func<Call, CommandBase.ResponseDataBase?, int> Times)> Commands = new()
    {
        ["present/get"] = (Deed.TakePresent, static (_, answer) => ((Api.PresentGet.Answer)answer!).get_present_ids.Length),
        ["player/stamina_recovery"] = (Deed.Recover, static (call, _) =>
            call.Read<Api.PlayerStaminaRecovery.RequestBody>() is var asked && (StaminaRecoveryCostType)asked.consume_type == StaminaRecoveryCostType.Gem ? 0 : asked.recovery_count),
        ["item/box_using"] = (Deed.OpenBox, static (call, _) => call.Read<Api.ItemBoxUsing.RequestBody>().item_quantity),
        ["item/choice_box_select"] = (Deed.OpenBox, static (call, _) => call.Read<Api.ItemChoiceBoxSelect.RequestBody>().quantity),
        ["deck/home_heroine_update"] = (Deed.ChangeCompany, Once),
        ["deck/home_heroine_main"] = (Deed.ChangeCompany, Once),
        ["portal/costume_update"] = (Deed.Dress, Once),
        ["home/background_update"] = (Deed.Move, Once),
        ["deck/home_update"] = (Deed.ChooseCards, Once),
        ["deck/lesson_update"] = (Deed.EditDeck, Once),
        ["deck/recording_update"] = (Deed.EditDeck, Once),
        ["deck/gradefes_update"] = (Deed.EditDeck, Once),
        ["card/training"] = (Deed.Train, Once),
        ["portal/gift"] = (Deed.Give, static (call, _) => call.Read<Api.PortalGift.RequestBody>().item_quantity),
        ["portal/background_unlock"] = (Deed.UnlockPlace, Once),
        ["player/manual_completed"] = (Deed.ReadManual, Once),
        ["housing/equipment_get"] = (Deed.Collect, static (_, answer) => ((Api.HousingEquipmentGet.Answer)answer!).item_list.Length),
        ["housing/equipment_get_all"] = (Deed.Collect, static (_, answer) => ((Api.HousingEquipmentGetAll.Answer)answer!).item_list.Length),
        ["housing/equipment_levelup"] = (Deed.Improve, Once),
        ["showing/start"] = (Deed.Watch, Once),
        ["showing/heroine_unlock"] = (Deed.Cast, Once),
    };

    private static int Once(Call call, CommandBase.ResponseDataBase? answer) => 1;

    /// <summary>Lets the player's missions know of a command that was carried out.</summary>
    public static void Note(string command, Call call, CommandBase.ResponseDataBase? answer)
    {
        if (Commands.TryGetValue(command, out var told))
            new Missions(call).Count(told.Deed, told.Times(call, answer));
    }
}
