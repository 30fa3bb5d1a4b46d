/*
 * Lists a heroine's costumes and requests the picked one when OK is tapped. costumeId holds the
 * pick while the popup is open, and the model's own id stands for the costume in use, so comparing
 * the two decides whether OK can be tapped.
 */
using BRIO.Menu.Portal;

namespace BRIO.Menu.Home;

/// <summary>Chooses what a heroine wears on the home screen.</summary>
public sealed class HomeCostumeSelectPopup : BasePopup
{
    private readonly ScrollAssistant<PortalCostumeIcon> scroll = new();

    [Authored] private Button okButton;
    [Authored] private ScrollView scrollRect;
    [Authored] private PortalCostumeIcon iconPrefab;
    [Authored] private float itemWidth = 300;

    private int costumeId;

    /// <param name="model">Her costumes have been asked for.</param>
    public void Init(HomeHeroineModel model)
    {
        costumeId = model.CostumeId;
        okButton.Interactable = false;
        this.OnTap(okButton, async () =>
        {
            await model.RequestCostumeUpdate(costumeId);
            Close();
        });
        scroll.Init(scrollRect, iconPrefab, bIsCheck: false);
        scroll.Load(model.CostumeList.Length, (icon, index) =>
        {
            var costume = model.CostumeList[index];
            icon.Init(costume);
            icon.SetWidth(itemWidth);
            // Compares with the field and not with the model, so a cell that is filled after a
            // pick shows that pick.
            icon.SetButtonState(costume.CostumeId == costumeId);
            icon.SetAsObservable.Subscribe(_ =>
            {
                // Has to be set first, because UpdateButtonState compares the icons and the OK
                // button with it.
                costumeId = costume.CostumeId;
                UpdateButtonState(model);
            }).AddTo(this);
        });
    }

    public void UpdateButtonState(HomeHeroineModel model)
    {
        scroll.ForLoop((icon, index) => icon.SetButtonState(model.CostumeList[index].CostumeId == costumeId));
        // With 12 worn, picking 15 enables the button and picking 12 again disables it.
        okButton.Interactable = costumeId != model.CostumeId;
    }
}
