/*
 * Fills a place in a deck with a card's tall picture, or with the empty look. Init sends null to
 * SetBlank, and passes a card on to the shared ShowCard and ListenForDetail. Both ways set
 * infoRoot and emptyIcon to opposite states, so a place can change from one to the other.
 */
namespace BRIO;

/// <summary>A card in a deck: tall, and with a look for an empty place.</summary>
public sealed class CardIconD : CardIconBase
{
    [Authored] private SceneObject frame;
    [Authored] private SceneObject emptyIcon;
    [Authored] private SceneObject infoRoot;
    [Authored] private RarityFrame? rarityFrame;

    public void Init(CardModel? model, ShowDetailType detailType)
    {
        frame.Active = model is not null;
        if (model is null)
        {
            SetBlank();
            return;
        }
        emptyIcon.Active = false;
        infoRoot.Active = true;
        ShowCard(model, static card => card.CardDResourceCmd, isFadeIn: false);
        if (rarityFrame.Exists())
            rarityFrame.Init(model);
        SetDetail(model, detailType);
    }

    public void SetDetail(CardModel model, ShowDetailType detailType) => ListenForDetail(model, detailType);

    public void SetBlank()
    {
        infoRoot.Active = false;
        emptyIcon.Active = true;
        // Also ends the earlier card's picture watch and gesture.
        ShowNone(null);
    }
}
