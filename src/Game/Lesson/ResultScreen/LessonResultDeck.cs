namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The cards of the deck, all growing at the same time.</summary>
public sealed class LessonResultDeck : Component
{
    private const float DelayTime = 1;
    private const float GaugeTime = 2;

    [Authored] private LessonResultDeckItem[] item = [];

    /// <param name="cardList">The cards as they were, with what they gained.</param>
    /// <param name="completeEvent">Called when the last one is done.</param>
    public void Init(LessonActionCardModel[] cardList, Action completeEvent)
    {
        var pending = new Pending(this);
        for (var i = 0; i < item.Length; i++)
        {
            item[i].Object.Active = i < cardList.Length;
            if (i < cardList.Length)
                item[i].Init(cardList[i], pending.Add(), DelayTime, GaugeTime);
        }
        pending.Then(completeEvent);
    }

    public void PlayAnim()
    {
        foreach (var card in item)
            if (card.Object.Active)
                card.PlayAnim();
    }

    public void AnimationSkip()
    {
        foreach (var card in item)
            card.SetSkip(true);
    }
}

/// <summary>A card with what the lesson has taught her.</summary>
public sealed class LessonResultDeckItem : LessonCardGrowth
{
    private const float SkippedDelayTime = 0.5f;

    [Authored] private CardIconD cardIconD;
    [Authored] private Label obtainExpText;
    [Authored] private Label obtainIntimacyText;
    private LessonActionCardModel lessonActionCardModel = null!;
    private Action endEvent = null!;
    private float delayTime;
    private float gaugeTime;
    private IDisposable? ending;

    /// <param name="model">The card.</param>
    /// <param name="endEvent">Called when it has been seen; a skip can call it once more.</param>
    /// <param name="delayTime">Seconds that it stands when all is counted.</param>
    /// <param name="gaugeTime">Seconds that it counts.</param>
    public void Init(LessonActionCardModel model, Action endEvent, float delayTime, float gaugeTime)
    {
        (lessonActionCardModel, this.endEvent, this.delayTime, this.gaugeTime) = (model, endEvent, delayTime, gaugeTime);
        cardIconD.Init(model.BaseCardModel, ShowDetailType.None);
        (obtainExpText.Text, obtainIntimacyText.Text) = ($"+{model.TargetExp:#,0}", $"+{model.TargetIntimacy:#,0}");
        Show(model);
    }

    public void PlayAnim()
    {
        PlayGrowth(lessonActionCardModel, gaugeTime);
        ending = this.After(gaugeTime + delayTime, endEvent);
    }

    public void SetSkip(bool isSkip)
    {
        if (IsSkip || !isSkip)
            return;
        IsSkip = true;
        ending?.Dispose();
        ending = this.After(SkippedDelayTime, endEvent);
    }
}
