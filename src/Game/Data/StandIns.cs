// The least of what belongs to other areas that lets the player's state run. Whoever builds the real thing deletes it here.

namespace BRIO
{
    #region By Rewards: pictures from the server
    public sealed class BannerModel(Api.Common.ManualData.ImageData data)
    {
        public string ImageId { get; } = data.image_id;

        public void LoadBanner(Action<Sprite?> onCompleted) => onCompleted(null);
        public void Release() { }
    }
    #endregion

    #region By Title: the tutorial
    public sealed class TutorialModel : SingletonClass<TutorialModel>
    {
        public Menu.Recording.RecordingGuestModel[] GuestList { get; set; } = [];
    }
    #endregion
}

#region By Home: the home screen's data
namespace BRIO.Menu.Home
{
    public sealed class HomeModel : SingletonClass<HomeModel>
    {
        private Api.Common.NewsData[] newsList = [];

        /// <summary>Answers which scene to open instead.</summary>
        public void PreSceneChange(SceneType sceneType, Action<SceneType> completedEvent) => completedEvent(sceneType);

        public void SetNewsList(Api.Common.NewsData[] list) => newsList = list;

        public void SetNoticeIdList(int[] noticeIdList)
        {
            NoticeModel.Instance.SetData(noticeIdList);
            if (Array.Exists(newsList, static news => !GameManager.Instance.SaveData.IsReadNews(news)))
                NoticeModel.Instance.Add(NoticeId.UnreadNews);
        }
    }
}
#endregion

#region By Recording: roles and guests
namespace BRIO.Menu.Recording
{
    public sealed record RecordingCastModel(RecordingCastMasterModel Master)
    {
        public bool HasProper(int properId) => Master.ProperIds.Contains(properId);
    }

    public sealed record RecordingGuestModel(CardModel GuestCard);

    public sealed class RecordingModel : SingletonClass<RecordingModel>
    {
        public RecordingGuestModel? SelectGuest { get; private set; }

        public void SetGuest(RecordingGuestModel? guest) => SelectGuest = guest;
    }
}
#endregion
