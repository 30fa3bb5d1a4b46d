using BRIO.Menu.Recording;

namespace BRIO
{
    /// <summary>The part of a recording deck that is edited.</summary>
    public enum RecordingDeckEditType { Main, Sub }
}

namespace BRIO.Menu.Edit
{
    /// <summary>Chooses a whole recording deck, on a page for the cast and one for its supporters. Both work on the same places.</summary>
    public sealed class EditRecordingDeckMultiSelectPopup : BasePopup
    {
        [Authored] private TabManager tab;
        [Authored] private Label deckName;
        [Authored] private Label warningText;
        [Authored] private Button okButton;
        [Authored] private EditRecordingDeckMultiMainPage mainPage;
        [Authored] private EditRecordingDeckMultiSubPage subPage;

        private CardModel?[] selectedMainCardList = [];
        private CardModel?[] selectedSubCardList = [];
        private RecordingDeckModel deck = null!;

        public void Init(RecordingDeckModel model, RecordingDeckEditType type, string sortDataKey, Action? onCompleted) =>
            Init(model, type, sortDataKey, null, null, onCompleted);

        /// <param name="model">The deck.</param>
        /// <param name="type">The page to begin with.</param>
        /// <param name="sortDataKey">Under which the player's order is kept.</param>
        /// <param name="param">The stage, if there is one.</param>
        /// <param name="eventModel">The event that the stage belongs to.</param>
        /// <param name="onCompleted">The deck has changed.</param>
        public void Init(RecordingDeckModel model, RecordingDeckEditType type, string sortDataKey, RecordingParameterModel? param,
            RecordingEventModel? eventModel, Action? onCompleted)
        {
            deck = model;
            selectedMainCardList = [.. model.MainDeck.CardList];
            // A higher rank may have opened places that the deck has not heard of.
            selectedSubCardList = new CardModel?[Math.Max(model.SubDeck.CardLimit, model.SubDeck.CardList.Length)];
            model.SubDeck.CardList.CopyTo(selectedSubCardList, 0);
            deckName.Text = model.Name;
            this.OnTap(okButton, async () =>
            {
                await deck.RequestUpdate([.. selectedMainCardList, .. selectedSubCardList]);
                Close(closeEvent: _ => onCompleted?.Invoke());
            });
            tab.OnStart<Component>((int)type, (index, _, change) =>
            {
                if (index == (int)RecordingDeckEditType.Main)
                {
                    mainPage.Init(model.Type, model.MainDeck, param, eventModel, selectedMainCardList, selectedSubCardList, sortDataKey + "Main", UpdateDisp);
                    mainPage.UpdateList();
                }
                else
                {
                    subPage.Init(model.SubDeck, param, selectedMainCardList, selectedSubCardList, sortDataKey + "Sub", UpdateDisp);
                    subPage.UpdateList();
                }
                change();
            }, isCallFirstSelect: true);
            UpdateDisp();
        }

        private void UpdateDisp()
        {
            var isCastWhole = !selectedMainCardList.Contains(null);
            var isSubEnough = selectedSubCardList.Count(static card => card is not null) >= RecordingSubDeckModel.NeedCardCount;
            okButton.Interactable = isCastWhole && isSubEnough;
            warningText.Text = string.Join("\n", new[]
            {
                isCastWhole ? "" : $"メインキャストは{deck.MainDeck.CardLimit}名必要です。",
                isSubEnough ? "" : $"サブキャストは{RecordingSubDeckModel.NeedCardCount}名以上必要です。",
            }.Where(static text => text != ""));
        }
    }
}
