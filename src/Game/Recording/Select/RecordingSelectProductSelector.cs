/*
 * Fits the general product strip and its buttons to recordings, showing for a work whether it is
 * open, completed and in the campaign.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu.Recording;

public sealed class RecordingSelectProductSelector : ProductSelector<RecordingSelectProductButton, RecordingProductModel>;

public sealed class RecordingSelectProductButton : ProductButton<RecordingProductModel>
{
    public override void Init(RecordingProductModel model, CampaignModel campaign) =>
        Show(model, model.IsUnlock, model.IsCompleted, campaign.CheckActive(model));
}
