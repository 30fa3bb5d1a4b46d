/*
 * Turns the greetings in the server's answer into models for the surprise pages. SurpriseModel
 * takes the values from the answer first, then SetConstData overwrites some of them for Valentine
 * and Brio, while General keeps what it was given. SurpriseSceneModel keeps the greetings in the
 * order of the answer, or makes samples when built without arguments.
 */
using BRIO.Sound;

namespace BRIO.Menu.Surprise;

/// <summary>
/// The answer's number is cast to this, so the values must keep their places: 2 is Valentine, 3 is
/// General. A number outside them passes the cast and gets no fixed values.
/// </summary>
public enum SurpriseType { Brio = 1, Valentine, General }

/// <summary>A heroine's greeting for the season, with presents.</summary>
public sealed class SurpriseModel
{
    private const int GreetingBackground = 4;
    private const int Teacher = 101;

    public SurpriseModel(Api.Home.Answer.SurpriseData data)
    {
        (Type, Title, Message) = ((SurpriseType)data.type, data.title, data.message);
        BonusList = ItemModel.Create(data.item_list);
        (HeroineId, CostumeId, BackgroundId) = (data.heroine_id, data.costume_id, data.background_id);
        // Without a sheet name the cue name is ignored too, and both stay empty.
        if (data.voice.cue_sheet_name is { Length: > 0 })
            (CueSheetName, CueName) = (data.voice.cue_sheet_name, data.voice.cue_name);
        // Id 0 means no motion here: the face values are then not taken either and stay 0.
        if (data.motion.id != 0)
            (MotionId, FaceId, FaceAngle) = (data.motion.id, data.motion.face_id, data.motion.face_angle);
        if (BannerModel.HasData(data.banner))
            Banner = new BannerModel(data.banner);
        // Has to come last, as it replaces values set above and reads HeroineId for the Valentine
        // voice.
        SetConstData(Type);
    }

    /// <summary>A sample.</summary>
    public SurpriseModel(SurpriseType type)
    {
        BonusList = [.. new[] { 100, 200, 300 }.Select(static quantity => new ItemModel(ItemTypeId.CurrencyCoin, quantity))];
        (Type, Title, Message) = type switch
        {
            SurpriseType.General => (type, "汎用テストタイトル", "汎用テストメッセージ"),
            SurpriseType.Valentine => (type, "バレンタイン！テストタイトル", "バレンタインテストメッセージ！"),
            _ => (type, "BRIOの日テストタイトル", "BRIOの日テストメッセージ"),
        };
        // Brio needs no branch, since SetConstData fills in its heroine, background, motion and
        // voice.
        if (type == SurpriseType.General)
        {
            (HeroineId, CostumeId, BackgroundId, MotionId, FaceId) = (3, 1, GreetingBackground, 1, 1);
            (CueSheetName, CueName) = ("voice/system/Voice_Shop", "voice_shop_001");
        }
        else if (type == SurpriseType.Valentine)
            (HeroineId, CostumeId) = (6, 1);
        SetConstData(type);
    }

    public SurpriseType Type { get; }
    public string Title { get; }
    public string Message { get; }
    public ItemModel[] BonusList { get; }
    public int HeroineId { get; private set; }
    public int CostumeId { get; private set; }
    public int BackgroundId { get; private set; }

    /// <summary>Empty without a voice.</summary>
    public string CueSheetName { get; private set; } = "";
    public string CueName { get; private set; } = "";
    public int MotionId { get; private set; }
    public int FaceId { get; private set; }
    public int FaceAngle { get; private set; }
    public BannerModel? Banner { get; }

    /// <summary>
    /// Judged by the sheet alone, so it is true for Valentine and Brio whatever the answer held.
    /// </summary>
    public bool HasVoice => CueSheetName.Length > 0;
    public Live2DCharaAsset.MotionSet MotionSet => new(MotionId, FaceId, FaceAngle, false, 0);

    /// <summary>Fills greetings that are always the same.</summary>
    private void SetConstData(SurpriseType type)
    {
        // General has no case and keeps its values.
        switch (type)
        {
            // The command is made only to learn the sheet's name, which depends on HeroineId.
            // Heroine, costume and motion stay as they came.
            case SurpriseType.Valentine:
                BackgroundId = GreetingBackground;
                (CueSheetName, CueName) = (new CueSheetCommand(CueSheetType.PortalVoice, HeroineId).CueSheetName, "event_gift_003");
                break;
            // Replaces heroine, costume and motion as well, whatever the answer said; FaceAngle
            // alone is left of the motion.
            case SurpriseType.Brio:
                (BackgroundId, HeroineId, CostumeId, MotionId, FaceId) = (GreetingBackground, Teacher, 1, 7, 12);
                (CueSheetName, CueName) = (new CueSheetCommand(CueSheetType.LesssonNpcVoice, Teacher).CueSheetName, "voice_lesson_npc_004");
                break;
        }
    }
}

/// <summary>The greetings that wait, in their order.</summary>
public sealed class SurpriseSceneModel
{
    public SurpriseSceneModel(Api.Home.Answer.SurpriseData[] list) => SurpriseList = Array.ConvertAll(list, static data => new SurpriseModel(data));

    /// <summary>A sample of each kind of surprise.</summary>
    public SurpriseSceneModel() => SurpriseList = [new(SurpriseType.General), new(SurpriseType.Valentine), new(SurpriseType.Brio)];

    public SurpriseModel[] SurpriseList { get; }
}
