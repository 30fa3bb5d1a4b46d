/*
 * Turns a heroine, a situation and a number into what the sound code needs for a line: a command
 * for a cue sheet and the name of a cue in it. One table, Source, maps the situation to a sheet
 * type and a name pattern, and both CreateCueSheetCommand and CreateCueName read it, so the two
 * agree. SceneSoundManagerBase uses the first to load a sheet and both to play the line. Lot draws
 * a line at random and relies on the caller to keep the last one between calls.
 */
namespace BRIO;

/// <summary>One line that a heroine says: in which situation, and which of her lines there.</summary>
public sealed class VoiceModel
{
    private VoiceModel(int id, int heroineId, SituationType situationType, int situationId) =>
        (Id, HeroineId, SituationType, SituationId) = (id, heroineId, situationType, situationId);

    /// <summary>The line with which she introduces herself.</summary>
    public VoiceModel(int heroineId) : this(1, heroineId, SituationType.CardTop, 1) { }

    public VoiceModel(int heroineId, SituationAsset.SituationSet data) : this(0, heroineId, data.type, data.situationId) { }

    /// <summary>
    /// The cast does not check the number. A situation_type without a case in Source gives no
    /// command, and so no voice, instead of an exception.
    /// </summary>
    public VoiceModel(int heroineId, Api.Common.VoiceData data) : this(data.id, heroineId, (SituationType)data.situation_type, data.situation_id) { }

    /// <summary>The server's number; 0 for a line that it does not know.</summary>
    public int Id { get; }
    public int HeroineId { get; }
    public SituationType SituationType { get; }

    /// <summary>The line's number within the situation; for a card's own line, the card's.</summary>
    public int SituationId { get; }

    /// <summary>
    /// The pattern is filled with SituationId, padded to three digits: Home with 7 gives
    /// "voice_home_normal_007". HomeCard takes the number unpadded. Invalid, TotalLoginBonus and
    /// ComebackLoginBonus have no case of their own and end in the last one, without a sheet.
    /// </summary>
    private (CueSheetType Sheet, string Cue) Source => SituationType switch
    {
        SituationType.LoginBonus => (CueSheetType.LoginVoice, "voice_login_{0:D3}"),
        SituationType.Home => (CueSheetType.HomeVoice, "voice_home_normal_{0:D3}"),
        SituationType.HomeMorning => (CueSheetType.HomeVoice, "voice_home_morning_{0:D3}"),
        SituationType.HomeNoon => (CueSheetType.HomeVoice, "voice_home_noon_{0:D3}"),
        SituationType.HomeNight => (CueSheetType.HomeVoice, "voice_home_night_{0:D3}"),
        SituationType.HomeMidNight => (CueSheetType.HomeVoice, "voice_home_midnight_{0:D3}"),
        SituationType.HomeNotice => (CueSheetType.HomeVoice, "voice_home_notice_{0:D3}"),
        SituationType.HomeEvent => (CueSheetType.HomeVoice, "event_home_{0:D3}"),
        SituationType.RecordingRankS => (CueSheetType.RecordingVoice, "voice_recording_rank_s_{0:D3}"),
        SituationType.RecordingRankABC => (CueSheetType.RecordingVoice, "voice_recording_rank_abc_{0:D3}"),
        SituationType.RecordingRankD => (CueSheetType.RecordingVoice, "voice_recording_rank_d_{0:D3}"),
        SituationType.PortalRank1 => (CueSheetType.PortalVoice, "voice_portal_rank1_{0:D3}"),
        SituationType.PortalRank2 => (CueSheetType.PortalVoice, "voice_portal_rank2_{0:D3}"),
        SituationType.PortalRank3 => (CueSheetType.PortalVoice, "voice_portal_rank3_{0:D3}"),
        SituationType.PortalGift => (CueSheetType.PortalVoice, "voice_portal_gift_{0:D3}"),
        SituationType.PortalGiftFavorite => (CueSheetType.PortalVoice, "voice_portal_favorite_gift_{0:D3}"),
        SituationType.PortalFirst => (CueSheetType.PortalVoice, "voice_portal_greeting_{0:D3}"),
        SituationType.PortalGiftLevelup => (CueSheetType.PortalVoice, "voice_portal_levelup_{0:D3}"),
        SituationType.PortalSpecialGift => (CueSheetType.PortalVoice, "event_gift_{0:D3}"),
        SituationType.CardTop => (CueSheetType.CharaVoice, "voice_chara_{0:D3}"),
        SituationType.HomeCard => (CueSheetType.CardHomeVoice, "{0}"),
        SituationType.Archive => (CueSheetType.VoiceArchive, "voice_archive_{0:D3}"),
        SituationType.Gacha => (CueSheetType.GachaVoice, "voice_gacha_{0:D3}"),
        _ => (CueSheetType.None, ""),
    };

    /// <summary>A new hold on the sheet with this line; none where heroines say nothing.</summary>
    public CueSheetCommand? CreateCueSheetCommand() => Source.Sheet switch
    {
        CueSheetType.None => null,
        CueSheetType.CardHomeVoice => new CueSheetCommand(CueSheetType.CardHomeVoice, SituationId),
        var sheet => new CueSheetCommand(sheet, HeroineId, SituationId),
    };

    /// <summary>
    /// Only of use when CreateCueSheetCommand gives a command, which PlaySituationVoice checks
    /// first.
    /// </summary>
    public string CreateCueName() => string.Format(Source.Cue, SituationId);

    /// <summary>Any line but the last one, if there are others.</summary>
    public static VoiceModel? Lot(VoiceModel[] list, ref VoiceModel? prev)
    {
        // An empty list leaves prev as it was.
        if (list.Length == 0)
            return null;
        // Compares by content, not by reference, so the last line is also found in a list that was
        // built anew. It is -1 on the first draw or when the list no longer has the line.
        var last = prev is null ? -1 : Array.FindIndex(list, prev.IsSameLine);
        // Draws from one number fewer when the last line must be left out; the step below closes
        // the gap. With 4 lines and last = 1, the draws 0, 1 and 2 become 0, 2 and 3.
        var next = last >= 0 && list.Length > 1 ? Run.Random.Range(0, list.Length - 1) : Run.Random.Range(0, list.Length);
        if (last >= 0 && list.Length > 1 && next >= last)
            next++;
        return prev = list[next];
    }

    // Lines that the server does not know all have the same number.
    private bool IsSameLine(VoiceModel other) =>
        (Id, SituationType, SituationId) == (other.Id, other.SituationType, other.SituationId);
}
