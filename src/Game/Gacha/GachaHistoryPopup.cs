/*
 * Fetches the player's draws and lists them, one icon for each entry. Show is the way in: it
 * awaits the server before it opens the popup, so a failed request opens nothing. Init then fills
 * the list in the order of the answer, without sorting.
 */
using System.Globalization;

namespace BRIO.Menu.Gacha;

/// <summary>The cards that the player has scouted, the latest first.</summary>
public sealed class GachaHistoryPopup : BasePopup
{
    [Authored] private ScrollView scrolRect;
    [Authored] private GachaHistoryIcon item;
    [Authored] private SceneObject noHistory;

    private readonly ScrollAssistant<GachaHistoryIcon> scroll = new();

    public static async Task Show(GachaHistoryPopup template)
    {
        var history = Array.ConvertAll((await new Api.GachaHistory().Send()).gacha_history_list, static entry => new GachaHistoryModel(entry));
        PopupManager.Instance.Open(template).Init(history);
    }

    public void Init(GachaHistoryModel[] historyList)
    {
        // With no entries the notice takes the place of the list, which is loaded with 0 rows.
        noHistory.Active = historyList.Length == 0;
        scroll.Init(scrolRect, item);
        scroll.Load(historyList.Length, (icon, index) => icon.Init(historyList[index]));
    }
}

public sealed class GachaHistoryIcon : Component
{
    [Authored] private CardIcon cardIcon;
    [Authored] private Label cardName;
    [Authored] private Label cardDescription;
    [Authored] private Label getTime;

    public void Init(GachaHistoryModel model)
    {
        cardIcon.Init(model.GetCard, ShowDetailType.LongPress, true);
        (cardName.Text, cardDescription.Text) = (model.GetCard.FullName, model.GachaName);
        // The invariant culture keeps the separators and the calendar the same whatever the
        // device's language.
        getTime.Text = TimeManager.GetDateTimeFromUnixTime(model.GetAt).ToString("yyyy/M/dd HH:mm:ss", CultureInfo.InvariantCulture);
    }
}
