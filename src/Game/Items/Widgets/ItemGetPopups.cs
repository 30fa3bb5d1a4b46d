/*
 * Fills the popups that announce granted items: ItemGetPopup shows one, ItemListGetPopup a
 * scrolling row for each. Both play the same sound, set their texts and hand the caller's onClose
 * to a close event. For the list, ScrollAssistant gets the number of rows and a callback that
 * fills row i from itemList[i] through ItemListGetListItem.Init.
 */
namespace BRIO
{
    /// <summary>One item that the player got.</summary>
    public sealed class ItemGetPopup : BasePopup
    {
        [Authored] private Label message;
        [Authored] private ItemIcon itemIcon;
        [Authored] private Label itemNameText;
        [Authored] private Label itemQuantityText;

        public void Init(ItemModel model, string message, Action? onClose)
        {
            Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Decide);
            this.message.Text = message;
            itemIcon.Init(model, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
            itemNameText.Text = model.Name;
            // The icon is told to leave the quantity out because this label shows it, with its
            // thousands grouped: 12500 reads as ×12,500, and 0 still as ×0.
            itemQuantityText.Text = $"×{model.Quantity:#,0}";
            AddCloseEvent(_ => onClose?.Invoke());
        }
    }
}

namespace BRIO.Menu
{
    /// <summary>Several things that the player got.</summary>
    public class ItemListGetPopup : BasePopup
    {
        private readonly ScrollAssistant<ItemListGetListItem> list = new();
        [Authored] private Label message;
        [Authored] private Label warning;
        [Authored] private ScrollView scrollRect;
        [Authored] private ItemListGetListItem listItem;

        public void Init(ItemModel[] itemList, string message, Action? onClose) => Init(itemList, message, "", onClose);

        public void Init(ItemModel[] itemList, string message, string warning, Action? onClose)
        {
            InitCommon(message, warning, onClose);
            list.Init(scrollRect, listItem);
            // The callback holds the caller's array and not a copy, so an entry replaced later
            // would show in rows filled after that.
            list.Load(itemList.Length, (row, i) => row.Init(itemList[i]));
        }

        /// <summary>
        /// Does everything but the rows, so that a derived popup can bring its own content.
        /// </summary>
        protected void InitCommon(string message, string warning, Action? onClose)
        {
            Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Decide);
            this.message.Text = message;
            this.warning.Text = warning;
            // An empty warning, which the shorter Init passes, switches the whole label off.
            this.warning.Object.Active = warning != "";
            AddCloseEvent(_ => onClose?.Invoke());
        }
    }

    public sealed class ItemListGetListItem : Component
    {
        [Authored] private ItemIcon itemIcon;
        [Authored] private Label itemName;
        [Authored] private Label itemCount;
        [Authored] private Effect[] effectList = [];

        /// <summary>The decoration around items of one effect.</summary>
        public sealed class Effect
        {
            public int EffectId;
            public SceneObject Object = null!;
        }

        public void Init(ItemModel model)
        {
            itemIcon.Init(model, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
            itemName.Text = model.Name;
            itemCount.Text = $"×{model.Quantity:#,0}";
            // Sets each decoration on or off, so that a row filled again for another item doesn't
            // keep the previous one. An item without SetEffectId has 0 and shows only entries with
            // EffectId 0, if there are any.
            foreach (var effect in effectList)
                effect.Object.Active = effect.EffectId == model.EffectId;
        }
    }
}
