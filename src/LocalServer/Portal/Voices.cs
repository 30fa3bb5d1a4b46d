/*
 * Lists a heroine's lines with their locks and settings, and lets the player mute some of them.
 * Asking for the list also changes the account: lines that are new go into the heart's heard list,
 * so they are shown as new in this answer and not in the next. Muted lines are kept in the same
 * heart by their ids.
 */
using BRIO;
using BRIO.Menu.Portal;

namespace LocalServer;

/// <summary>The lines of a heroine. A player who has looked at them has found the new ones.</summary>
internal sealed class PortalVoiceList() : Handler<Api.PortalVoiceList.RequestBody>("portal/voice_list")
{
    protected override Api.PortalVoiceList.Answer Answer(Call call, Api.PortalVoiceList.RequestBody asked)
    {
        var heroine = Bonds.Heroine(call, asked.heroine_id);
        var (bonds, lines) = (call.Account.Get<Bonds>(), call.World.HomeLines);
        var heart = bonds.Find(heroine.id);
        // Copied into an array before heard grows, because the answer below still needs the lines
        // that were new at the start.
        int[] found = [.. lines.NewFor(heroine, heart)];
        // Find may have returned a blank heart that is not in the saved list, so the lines are
        // added through Open. With nothing new, no heart is created.
        if (found.Length > 0)
            bonds.Open(heroine.id).heard.AddRange(found);
        return new()
        {
            voice_list = Array.ConvertAll(lines.All(heroine.id), line =>
            {
                var type = (SituationType)line.situation_type;
                // The lock gives both the condition to show and whether it is met. An empty
                // condition is replaced below by a text that the line can be heard from the start.
                var (condition, isOpen) = lines.Lock(type, heroine, heart);
                return new Api.PortalVoiceList.Answer.VoiceData
                {
                    id = line.id, situation_type = line.situation_type, situation_id = line.situation_id, name = NameOf(type, line.situation_id),
                    is_unlocked = isOpen, is_new = found.Contains(line.id), unlock_condition = condition.Length > 0 ? condition : "はじめから聞けます。",
                    setting_type = (int)SettingOf(type, isMuted: heart.muted.Contains(line.id)),
                };
            }),
        };
    }

    /// <summary>Players choose only what is said at home.</summary>
    private static VoiceSettingType SettingOf(SituationType type, bool isMuted) =>
        !HomeLines.IsForHome(type) ? VoiceSettingType.Invalid : isMuted ? VoiceSettingType.Off : VoiceSettingType.On;

    /// <summary>
    /// The first line of a situation bears the topic alone, later ones also their number: the
    /// second morning line is "おはよう その2". Thanks for gifts have two names of their own instead.
    /// </summary>
    private static string NameOf(SituationType type, int number) => type switch
    {
        SituationType.PortalSpecialGift => number == 1 ? "いつものお礼" : "とくべつなお礼",
        _ => number == 1 ? TopicOf(type) : $"{TopicOf(type)} その{number}",
    };

    /// <summary>
    /// Situations not named here share the last title, so a line of another type still gets a name.
    /// </summary>
    private static string TopicOf(SituationType type) => type switch
    {
        SituationType.PortalFirst => "ようこそ、わたしの部屋へ",
        SituationType.PortalRank1 => "なにげない話",
        SituationType.PortalRank2 => "うちあけ話",
        SituationType.PortalRank3 => "とっておきの話",
        SituationType.PortalGift => "差し入れをもらって",
        SituationType.PortalGiftFavorite => "好物をもらって",
        SituationType.PortalGiftLevelup => "もっとなかよし",
        SituationType.HomeMorning => "おはよう",
        SituationType.HomeNoon => "こんにちは",
        SituationType.HomeNight => "こんばんは",
        SituationType.HomeMidNight => "夜ふかし",
        SituationType.HomeNotice => "おしらせです",
        SituationType.HomeEvent => "イベントです",
        _ => "ホームで、ひとこと",
    };
}

internal sealed class PortalVoiceChange() : Handler<Api.PortalVoiceChange.RequestBody>("portal/voice_change")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.PortalVoiceChange.RequestBody asked)
    {
        var (heroine, id) = (Bonds.Heroine(call, asked.heroine_id), asked.voice_id);
        // Checked before Open, so an id that is not among her lines creates no heart.
        if (!Array.Exists(call.World.HomeLines.All(heroine.id), line => line.id == id))
            throw new Refusal(NetworkResultCode.PortalNotVoiceArchive, "このボイスはありません");
        var muted = call.Account.Get<Bonds>().Open(heroine.id).muted;
        // Removing first keeps the id in the list at most once, even when Off is sent twice. Any
        // setting but Off leaves the line unmuted.
        muted.Remove(id);
        if ((VoiceSettingType)asked.setting_type == VoiceSettingType.Off)
            muted.Add(id);
        return null;
    }
}
