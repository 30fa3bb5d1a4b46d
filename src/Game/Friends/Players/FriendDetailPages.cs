/*
 * Fills the pages of FriendDetailPopup, which copies a page when its tab is first chosen, calls
 * Init on the copy and then sets OnRemoveFollower. Each Init reads model.Detail without a check,
 * so the detail must have been requested before, as FriendDetailPopup.Show does. The pages don't
 * watch the model, so a later change to it doesn't show on them by itself.
 */
namespace BRIO
{
    /// <summary>The profile and the career of another player.</summary>
    public sealed class FriendDetailProfilePage : FriendDetailPageBase
    {
        private const int ClickFrames = 30;

        [Authored] private Label userName;
        [Authored] private Label userRank;
        [Authored] private Label lastLogin;
        [Authored] private Label message;
        [Authored] private Label userCode;
        [Authored] private Image gradeRank;
        [Authored] private SpriteList rankSpriteList;
        [Authored] private Button followerRemoveButton;

        /// <summary>Makes the button look as if it could not be used; a tap tells why.</summary>
        [Authored] private SceneObject followerRemoveButtonBlockObject;
        [Authored] private CardA card;
        [Authored] private Label cardCount;
        [Authored] private Label cardScenarioCount;
        [Authored] private Label linkSkillCount;
        [Authored] private Label recordingCount;
        [Authored] private Label showingCount;
        [Authored] private Label degreeCount;
        [Authored] private DegreeIcon[] degreeList = [];

        public override void Init(FriendModel model)
        {
            var detail = model.Detail!;
            (userName.Text, userRank.Text, message.Text, userCode.Text) = (model.Name, $"{model.Rank}", model.Message, model.UserCode);
            lastLogin.Text = $"最終ログイン {model.GetLastLoingText()}";
            card.Init(model.Card, isFadeIn: false);
            (cardCount.Text, cardScenarioCount.Text, linkSkillCount.Text) = ($"{detail.CardCount}", $"{detail.CardScenarioCount}", $"{detail.LinkSkillCount}");
            (recordingCount.Text, showingCount.Text, degreeCount.Text) = ($"{detail.RecordingCount}", $"{detail.ShowingCount}", $"{detail.DegreeCount}");
            // Runs over the places on the page, not over the titles. GetDegree answers null past
            // the end of the list, so with three places and one title the last two are initialized
            // with null and DegreeEmptyType.Hide.
            for (var i = 0; i < degreeList.Length; i++)
                degreeList[i].Init(model.GetDegree(i), isNeedFade: true, DegreeEmptyType.Hide);
            gradeRank.Sprite = rankSpriteList.Get(detail.GradefesRank);
            // Has to follow the sprite, from which the size is taken.
            gradeRank.SetNativeSize();

            // A follower last seen 3 days ago gets the button with the block over it, one last
            // seen 7 days ago gets it without, and somebody who doesn't follow gets no button.
            followerRemoveButtonBlockObject.Active = !model.IsFollowerRemovable;
            followerRemoveButton.Object.Active = model.IsFollower;
            followerRemoveButton.OnClickAsObservableWithFrame(ClickFrames).Subscribe(_ => RemoveFollower(model)).AddTo(this);
        }

        private void RemoveFollower(FriendModel model)
        {
            if (model.IsFollowerRemovable)
                model.AskToRemoveFollower(() =>
                {
                    // Nothing here watches IsFollower, so the button is hidden by hand once the
                    // request has succeeded.
                    followerRemoveButton.Object.Active = false;
                    // Read at the time of the tap, since the popup sets it only after Init has
                    // returned.
                    OnRemoveFollower?.Invoke();
                });
            else
                PopupManager.Instance.OpenOKSS($"最終ログイン{FriendModel.FollowerRemovableDays}日以上前の\nプレイヤーのみ外すことが出来ます。", null);
        }
    }

    /// <summary>The cards that they lend.</summary>
    public sealed class FriendDetailGuestPage : FriendDetailPageBase
    {
        [Authored] private GuestDeck deck;

        public override void Init(FriendModel model) => deck.Init(model.Detail!.GuestCardList);
    }
}

namespace BRIO.Menu.Friend
{
    /// <summary>All titles that they have earned.</summary>
    public sealed class FriendDetailDegreePage : FriendDetailPageBase
    {
        private const int IconsOfABatch = 18;

        private readonly ScrollAssistant<DegreeIcon> list = new();
        [Authored] private ScrollView scrollRect;
        [Authored] private DegreeIcon degreeIcon;
        [Authored] private float iconScale = 0.9f;

        public override void Init(FriendModel model)
        {
            // Kept in a local so that the count and the callback use the same array, even if
            // SetDetail replaces the model's Detail while icons are still being made.
            var titles = model.Detail!.PossessionDegreeList;
            list.Init(scrollRect, degreeIcon);
            list.Load(titles.Length, IconsOfABatch, (icon, i) =>
            {
                icon.Place.Scale = new(iconScale, iconScale, 1);
                icon.Init(titles[i], isNeedFade: true, DegreeEmptyType.Hide);
            });
        }
    }
}
