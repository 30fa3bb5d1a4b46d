namespace BRIO;

/// <summary>The purpose of a cue sheet. The sheet's name follows from it: see <see cref="CueSheetCommand"/>.</summary>
public enum CueSheetType
{
    Bgm, LessonBgm,
    CommonSe, LessonSe, RecordingSe, CharaSe, GachaSe, ScenarioSe, BroadcastSe, GradeFesSe, CyclingSe,
    TitleVoice, LoginVoice, HomeVoice, CharaVoice, CardStepupVoice, CardOverlimit, BeginnerVoice, ShopVoice, ExchangeVoice, PartVoice,
    RecordingVoice, RecordingAnimeVoice, PortalVoice, LesssonNpcVoice, GachaVoice,
    ScenarioMain, ScenarioCard, ScenarioLesson, ScenarioLink, ScenarioEvent, ScenarioLoginBonus, ScenarioRealEvent,
    CardGachaVoice, CardHomeVoice, Showing, ShowingSample, ShowingUnlock, BroadCast, BroadCastSystem, VoiceArchive, VoiceCycling,
    None,
}
