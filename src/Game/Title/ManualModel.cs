namespace BRIO;

public enum ManualId
{
    None = 0,
    Lesson = 100, Recording, RecordingFailed, Showing, Edit, LinkBonus, Enhance, Portal, Housing, GradeFes, TutorialEnd, EventMarathon, EventRanking,
    BusinessCard = 116, GradeFesEvent,
    ExtraRecordingEvent = 123, PanelGacha, GameCycle, PlatinumMetalGacha, Broadcast, BroadcastThree, BroadcastFour,

    /// <summary>The one that the event on the screen brings along.</summary>
    Extra = 999,
}

/// <summary>A short guide in pictures. It opens by itself until the player has read it.</summary>
public class ManualModel(Api.Common.ManualData data, bool isForceReading)
{
    public ManualId Id { get; } = (ManualId)data.id;
    public bool IsReading { get; private set; } = isForceReading || data.is_reading;

    /// <summary>A picture for each page.</summary>
    public BannerModel[] BannerList { get; } = Array.ConvertAll(data.image_list, static image => new BannerModel(image));
    public bool IsEmpty => BannerList.Length == 0;

    public void SetAsRead() => IsReading = true;

    /// <summary>Loads all pages, and calls back in the first frame in which none is awaited. One that can't be loaded stays blank.</summary>
    public void Preload(Action onCompleted)
    {
        var loading = BannerList.Length;
        foreach (var banner in BannerList)
            banner.LoadBanner(_ => loading--);
        Observable.EveryUpdate().Where(_ => loading < 1).Take(1).Subscribe(_ => onCompleted());
    }

    public void Release()
    {
        foreach (var banner in BannerList)
            banner.Release();
    }

    /// <summary>Tells the server that the player has read it; in the tutorial nobody has to know.</summary>
    public async Task RequestCompleted()
    {
        var isNews = !IsReading && GameModel.IsTutorialEnd;
        if (isNews)
            await new Api.PlayerManualCompleted((int)Id).Send(isForceRetry: true);
        SetAsRead();
        // A player who has read about recordings needs no guide to them.
        if (isNews && Id == ManualId.Recording && UserModelManager.Instance.IsNeedNavigation(NavigationId.Recording))
            await UserModelManager.Instance.RequestNavigationCompleted(NavigationId.Recording);
    }

    public static ManualId GetSceneManual(SceneType type) => SceneInfo.Of(type).Manual;
}
