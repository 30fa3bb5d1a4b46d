namespace BRIO.Menu.Recording;

/// <summary>A place for a supporter: a card, a button that adds one, or nothing as long as it is locked.</summary>
public sealed class RecordingSubCardIcon : Component
{
    [Authored] private Button addButton;
    [Authored] private CardIcon icon;

    public Observable<Unit> OnClickAsObservable => addButton.OnClickAsObservableWithTime(0.5f);
    public Observable<Unit> OnCardClickAsObservable => icon.ClickAsObservableWithTime;

    public void Init(CardModel? model, int index, int limit) => Init(model, isUnlock: index < limit);

    public void Init(CardModel? model, bool isUnlock)
    {
        addButton.Object.Active = isUnlock && model is null;
        icon.Object.Active = isUnlock && model is not null;
        if (isUnlock && model is not null)
            icon.Init(model, ShowDetailType.LongPress, isNeedFade: false);
    }
}
