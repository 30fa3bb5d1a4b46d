/*
 * Runs the four pages on which one card grows, around the state in the shared CardEnhanceModel.
 * Init watches the model for the card, badges and campaigns and starts the tabs; selecting a tab
 * sets its page up on the first visit, and calls OnChangeTab before the page opens. A page grows
 * the card through Grow, which holds the status display back until the page reports through
 * onUpdateCardStatus or the action fails.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu.Card;

/// <summary>The card, and the four pages on which it grows.</summary>
public sealed class CardEnhancePresenter : Component
{
    /// <summary>
    /// Looked up by tab index, so the order and number of titles must match the tabs.
    /// </summary>
    private static readonly string[] Titles = ["自主練", "ステップアップ", "限界突破", "スキル強化"];

    [Authored] private CardEnhanceView view;
    [Authored] private TabManager tabManager;
    [Authored] private CardEnhanceStatus status;
    [Authored] private CardSelectPopup cardSelectPopup;

    private static CardEnhanceModel Model => CardEnhanceModel.Instance;

    /// <summary>
    /// The screen calls this after it has requested the card, because the remembered tab is
    /// selected at once.
    /// </summary>
    public void Init()
    {
        this.Watch(static () => Model.Target, target =>
        {
            // Clear sets the target to null when the screen is released; the status then keeps the
            // card it has.
            if (target is not null)
                status.Init(target);
        });
        view.CardChangeAsObservable.Subscribe(_ =>
        {
            var popup = PopupManager.Instance.Open(cardSelectPopup);
            popup.Init(CardSelectPopupType.Enhance, card => this.Perform(async () =>
            {
                // If the request fails, the popup stays open and the page is left alone. Choosing
                // the card that is already here asks nothing, but still closes the popup and
                // refreshes the page.
                await Model.RequestCardInfo(card);
                popup.Close();
                CurrentPage.OnChangeTab();
            }));
        }).AddTo(this);
        tabManager.OnStart<CardEnhancePagePresenterBase>(Model.SelectedTabIndex, (index, page, done) =>
        {
            Model.SelectedTabIndex = index;
            view.SetTitle(Titles[index]);
            page!.Init(OnUpdateCardStatus, () =>
            {
                page.OnChangeTab();
                done();
            });
        }, isCallFirstSelect: true);
        // In the tutorial there is no Stepup; comparing with true turns that null into false, and
        // the badge stays off.
        this.Watch(static () => Model.Stepup?.IsPanelReleasable() == true, view.StepupBadge.SetBadge);
        this.Watch(static () => Model.Overlimit?.IsOverlimitable() == true, view.OverlimitBadge.SetBadge);
        this.Watch(static () => Model.Campaign, campaign =>
        {
            view.SetTrainingCampaign(campaign.TrainingCampaign);
            view.SetSkillCampaign(campaign.SkillCampaign);
        });
    }

    private CardEnhancePagePresenterBase CurrentPage => tabManager.GetComponentInCurrentPage<CardEnhancePagePresenterBase>()!;

    /// <summary>
    /// Status.Init also lifts the hold that Grow has put on the display.
    /// </summary>
    public void OnUpdateCardStatus() => status.Init(Model.Target!);
    public void OnItemAdded() => CurrentPage.OnItemUpdated();
}

/// <summary>The title, badges and marks of campaigns around the pages of growth.</summary>
public sealed class CardEnhanceView : Component
{
    [Authored] private Button cardChangeButton;
    [Authored] private Label title;
    [Authored] private BadgeIcon stepupBadge;
    [Authored] private BadgeIcon overlimitBadge;
    [Authored] private SceneObject trainingCampaignObject;
    [Authored] private SceneObject skillCampaignObject;

    public BadgeIcon StepupBadge => stepupBadge;
    public BadgeIcon OverlimitBadge => overlimitBadge;
    public Observable<Unit> CardChangeAsObservable => cardChangeButton.OnClickAsObservableWithTime(0.5f);

    public void SetTitle(string text) => title.Text = text;
    public void SetTrainingCampaign(TrainingCampaignModel? campaign) => trainingCampaignObject.Active = campaign is not null;
    public void SetSkillCampaign(SkillCampaignModel? campaign) => skillCampaignObject.Active = campaign is not null;
}

/// <summary>A page on which a card grows. It is set up when it is first seen.</summary>
public abstract class CardEnhancePagePresenterBase : Component
{
    /// <summary>
    /// Set only once OnInitialize has called back, so that a page half set up doesn't count as
    /// ready.
    /// </summary>
    protected bool isInit;

    /// <summary>Lets the card show what has changed.</summary>
    protected Action onUpdateCardStatus = static () => { };

    protected static CardEnhanceModel Enhance => CardEnhanceModel.Instance;

    public void Init(Action onUpdateCardStatus, Action onCompleted)
    {
        this.onUpdateCardStatus = onUpdateCardStatus;
        if (isInit)
        {
            onCompleted();
            return;
        }
        OnInitialize(() =>
        {
            isInit = true;
            onCompleted();
        });
    }

    /// <summary>
    /// An override must call onCompleted in the end: the tab opens its page from there.
    /// </summary>
    protected virtual void OnInitialize(Action onCompleted) => onCompleted();

    /// <summary>The page is shown, or another card on it.</summary>
    public virtual void OnChangeTab() => Enhance.ClearTrainingAfterParam();

    /// <summary>The player has got new things.</summary>
    public virtual void OnItemUpdated() { }

    /// <summary>Does what makes the card grow. It shows nothing of that until the action says so, or has failed.</summary>
    protected void Grow(Func<Task> action) => this.Perform(async () =>
    {
        // Must come before the action, because answers change the player's own card, which the
        // status watches.
        Enhance.IsAllowChangeStatus = false;
        try
        {
            await action();
        }
        catch
        {
            // Success leaves the hold on, for the animation to end it; a failure has no animation,
            // so it is lifted here and the error goes on to Perform.
            Enhance.IsAllowChangeStatus = true;
            throw;
        }
    });
}
