namespace BRIO.Menu.Edit;

/// <summary>The one card that is chosen from a list, whose icons come and go.</summary>
internal sealed class CardChoice
{
    private EditCardIcon? icon;

    public CardModel? Card { get; private set; }

    /// <summary>Lets a tap choose the icon's card.</summary>
    /// <param name="shown">An icon that the list has just made.</param>
    /// <param name="card">Its card.</param>
    /// <param name="isSameHeroine">Whether its heroine stands in the deck already, so that it can't be chosen.</param>
    public void Offer(EditCardIcon shown, CardModel card, bool isSameHeroine)
    {
        shown.SetSelectState(card == Card, isSameHeroine, isFullSelect: false);
        if (card == Card)
            icon = shown;
        shown.ClickAsObservableWithTime.Subscribe(_ =>
        {
            if (isSameHeroine || card == Card)
                return;
            Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Select);
            if (icon.Exists())
                icon.SetSelectState(false, false, false);
            shown.SetSelectState(true, false, false);
            (Card, icon) = (card, shown);
        }).AddTo(shown);
    }
}
