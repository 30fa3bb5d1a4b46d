/*
 * Picks the materials for a limit break on private copies of the page's places. Init draws the
 * list, Tap fills or clears a copy, and UpdateDisp then redraws the icons. OK writes the copies
 * back into the page's own objects and reports the change, so closing in another way leaves the
 * page's choice as it was.
 */
using BRIO.Sound;

namespace BRIO.Menu.Card;

/// <summary>Lets the player choose what a limit break takes. Nothing counts before OK.</summary>
public sealed class CardOverlimitMaterialSelectPopup : BasePopup
{
    private const int FirstIcons = 12;

    private readonly ScrollAssistant<CardOverlimitMaterialIcon> scroll = new();

    [Authored] private Button okButton;
    [Authored] private CardOverlimitMaterialIcon materialIcon;
    [Authored] private ScrollView scrollRect;
    [Authored] private SceneObject noneObject;
    private CardOverlimitMaterialModel[] temporaryMaterialList = [];

    private bool IsFull => Array.TrueForAll(temporaryMaterialList, static material => !material.IsEmpty);

    public void Init(CardOverlimitModel model, CardOverlimitMaterialModel[] selectedMaterialList, Action onChanged)
    {
        temporaryMaterialList = Array.ConvertAll(selectedMaterialList, static material => material.CreateCopy());
        this.Watch(() => IsFull, isFull => okButton.Interactable = isFull);
        this.OnTap(okButton, () =>
        {
            // Zip pairs by position. Select overwrites the fields of the existing places, so the
            // caller's array stays valid and sees the new choice.
            foreach (var (place, chosen) in selectedMaterialList.Zip(temporaryMaterialList))
                place.Select(chosen);
            onChanged();
            Close();
        });
        noneObject.Active = model.MaterialList.Length == 0;
        scroll.Init(scrollRect, materialIcon);
        scroll.Load(model.MaterialList.Length, FirstIcons, (icon, i) =>
        {
            Show(icon, model.MaterialList[i]);
            icon.ClickAsObservable.Subscribe(_ => Tap(model, model.MaterialList[i])).AddTo(icon);
        });
    }

    public void UpdateDisp(CardOverlimitModel model) => scroll.ForLoop((icon, i) => Show(icon, model.MaterialList[i]));

    private void Show(CardOverlimitMaterialIcon icon, CardOverlimitMaterialModel material)
    {
        var isSelected = IsSelected(material);
        // With two of two places taken, a third icon is disabled, while the chosen two stay open
        // to be taken back.
        icon.Init(material, isSelected, IsFull && !isSelected);
    }

    public bool IsSelected(CardOverlimitMaterialModel material) => Array.Exists(temporaryMaterialList, material.IsSame);

    private void Tap(CardOverlimitModel model, CardOverlimitMaterialModel material)
    {
        // This test comes before IsFull, or a full choice could not be undone.
        if (Array.Find(temporaryMaterialList, material.IsSame) is { } chosen)
        {
            CriSoundManager.CommonSeManager?.Play(CommonSeType.Cancel);
            chosen.Clear();
            UpdateDisp(model);
        }
        else if (IsFull)
            return;
        else if (material.Card?.IsBelong() == true)
            PopupManager.Instance.OpenOK("注意", "編成されている声優は選択できません", null);
        else if (material.IsEnhancedCard())
            PopupManager.Instance.OpenYesNo("注意", "成長している声優を選択しています。\nよろしいですか？", Take, null, isClosePushOutSide: false);
        else
        {
            CriSoundManager.CommonSeManager?.Play(CommonSeType.Select);
            Take();
        }

        void Take()
        {
            // The first empty place is filled: if the second of three was cleared, the next
            // material goes there.
            Array.Find(temporaryMaterialList, static place => place.IsEmpty)?.Select(material);
            UpdateDisp(model);
        }
    }
}
