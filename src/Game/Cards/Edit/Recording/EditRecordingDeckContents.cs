using BRIO.Menu.Recording;

namespace BRIO.Menu.Edit;

/// <summary>The page of a recording deck: its cast, and who supports it.</summary>
public sealed class EditRecordingDeckContents : Component
{
    [Authored] private EditRecordingCardIcon[] cardList = [];
    [Authored] private RecordingSubCardIcon[] subCardList = [];
    [Authored] private CardParameters parameter;
    [Authored] private Button subEditButton;
    [Authored] private Label subCastTotal;
    [Authored] private Label subCastCount;

    private readonly CompositeDisposable taps = [];

    public Observable<Unit> OnSubEditAsObservable => subEditButton.OnClickAsObservableWithTime(0.5f);

    /// <param name="model">The deck.</param>
    /// <param name="isChange">Whether the cast shows what it can do, and not its levels.</param>
    /// <param name="onSelectCard">A place of the cast was tapped.</param>
    /// <param name="onSelectSub">A place of the others was tapped.</param>
    public void Init(RecordingDeckModel model, bool isChange, Action<int> onSelectCard, Action onSelectSub)
    {
        taps.Clear();
        for (var i = 0; i < cardList.Length; i++)
        {
            var index = i;
            cardList[i].Init(model.CardList.ElementAtOrDefault(i), isChange);
            taps.Add(cardList[i].ClickAsObservable.Subscribe(_ => onSelectCard(index)));
        }
        var sub = model.SubDeck;
        for (var i = 0; i < subCardList.Length; i++)
        {
            subCardList[i].Init(sub.CardList.ElementAtOrDefault(i), i, sub.CardLimit);
            taps.Add(subCardList[i].OnClickAsObservable.Merge(subCardList[i].OnCardClickAsObservable).Subscribe(_ => onSelectSub()));
        }
        parameter.Init(model.Parameter);
        subCastTotal.Text = $"{sub.Parameter.Total}";
        subCastCount.Text = $"{sub.CurrentCardLength}/{sub.CardLimit}";
    }

    protected override void Destroyed() => taps.Dispose();
}
