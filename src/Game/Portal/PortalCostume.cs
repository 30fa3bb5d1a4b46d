/*
 * Lists the heroine's costumes and lets the player change what she wears. The list is requested
 * when the page is initialised and again when a costume is among the added items, and UpdateList
 * draws it. A tap sends the choice through the heroine model; only then do the button states and
 * the Live2D figure follow.
 */
namespace BRIO.Menu.Portal;

/// <summary>The choice of the heroine's costume.</summary>
public sealed class PortalCostumePresenter : PortalPresenterBase
{
    private readonly ScrollAssistant<PortalCostumeIcon> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private PortalCostumeIcon costumeIcon;

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent) => ScreenStep.Follow(Refresh, completedEvent, errorEvent);

    private async Task Refresh()
    {
        await Current.RequestCostumeList();
        UpdateList();
    }

    public override void OnItemUpdated(ItemType[] added, ItemType[] updated)
    {
        if (added.Contains(ItemType.Costume))
            this.Perform(Refresh);
    }

    private void UpdateList()
    {
        var heroine = Current;
        scroll.Init(scrollRect, costumeIcon);
        scroll.Load(heroine.CostumeList.Length, (icon, i) =>
        {
            var costume = heroine.CostumeList[i];
            icon.Init(costume);
            icon.SetButtonState(heroine.CostumeId == costume.CostumeId);
            // The comparison is made at each tap, not when the row is built, so the costume she
            // wears by then sends no request.
            icon.SetAsObservable.Where(_ => heroine.CostumeId != costume.CostumeId).Subscribe(_ => this.Perform(async () =>
            {
                await heroine.RequestCostumeUpdate(costume.CostumeId);
                UpdateButtonState(heroine);
                Heroine.LoadLive2D(heroine, HeroineSizeType.Default, () => Heroine.SetMotionSet(DirectionType.Center));
            })).AddTo(icon);
        });
    }

    /// <summary>
    /// Rows are matched to costumes by index, so CostumeList must still have the order in which the
    /// rows were loaded.
    /// </summary>
    private void UpdateButtonState(PortalHeroineModel heroine) =>
        scroll.ForLoop((icon, i) => icon.SetButtonState(heroine.CostumeId == heroine.CostumeList[i].CostumeId));
}
