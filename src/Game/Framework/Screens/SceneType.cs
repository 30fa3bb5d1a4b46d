namespace BRIO;

/// <summary>All scenes. A member, its scene, the scene's bundle and the class at its root share one name.</summary>
public enum SceneType
{
    None, Title, Main, Home, Item, Friend, Exchange, Gacha, GachaAnime, Profile, BusinessCard, Edit, CardTop, CardEnhance, Portal,
    LessonPreparation, LessonAction, Shop, CardAlbum, StillAlbum, Cutin, LoginBonus, Surprise, Scenario, Story, Transmission,
    ShowingPreparation, ShowingAction, RecordingPreparation, RecordingAction, Housing, HousingMusicPlayer, LessonSelect, RecordingSelect,
    Option, BeginnerMission, EventTop, EventLessonSelect, EventRecordingSelect, EventGacha, EventGradeFesTop, EventExtraRecordingTop,
    BroadcastTop, BroadcastSelect, BroadcastScenario, Maintenance, EndRoll, MoviePlayer, GradeFesTop, GradeFesPreparation, LiveScenario,
    CyclingTop, CyclingGame, LayoutDemo, LayoutDemo2, SpineMotionCheck, BroadcastDemo,
}

/// <summary>A scene takes the place of all others, or joins them under the main one.</summary>
public enum SceneLoadMode { Single, Additive }

/// <summary>The scene that the main scene opens first.</summary>
public static class SceneConfig
{
    public const string InvisibleLayerName = "Invisible";
    public const string UILayerName = "UI";

    private static readonly RunLocal<(SceneType Scene, int Presenter)> Default = new(static () => (SceneType.Home, 0));

    public static SceneType MainSceneType => SceneType.Main;

    public static SceneType DefaultSubSceneType { get => Default.Value.Scene; set => Default.Value = (value, Default.Value.Presenter); }
    public static int DefaultSubScenePresenterIndex { get => Default.Value.Presenter; set => Default.Value = (Default.Value.Scene, value); }

    public static void SetDefaultSubScene(SceneType sceneType, int presenterIndex) => Default.Value = (sceneType, presenterIndex);
}
