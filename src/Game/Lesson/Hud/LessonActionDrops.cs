using System.Numerics;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A present that falls into its count.</summary>
[Needs(typeof(Animator))]
public sealed class LessonDropPresentBox : Component
{
    private const string State = "LessonItemDropAnim";

    [Authored] private Image boxImage;

    /// <summary>By rank, from the lowest.</summary>
    [Authored] private Sprite[] itemSprites = [];

    private Action countUpEvent = null!;

    public void Init(int dropRank, Action countUpEvent) => (boxImage.Sprite, this.countUpEvent) = (itemSprites[dropRank - 1], countUpEvent);

    public void PresentBoxPlay(float delay, Action endAnimationEvent) => this.After(delay, () =>
        Get<Animator>()!.PlayAsObservable(State).Subscribe(static _ => { }, _ =>
        {
            CountUp();
            endAnimationEvent();
        }).AddTo(this));

    /// <summary>It has reached its count.</summary>
    public void CountUp() => countUpEvent();
}

/// <summary>Pieces that pop out of a turn, bounce and fade, as fast at every speed of the lesson.</summary>
public sealed class LessonDropPiece : Component
{
    /// <summary>One more is seen for each so many.</summary>
    private const int PieceThresholdCount = 10;
    private const float Reach = 150;
    private const float LeastHeight = 150;
    private const float MostHeight = 200;
    private const float MostDelay = 0.2f;

    [Authored] private Image pieceImage;
    [Authored] private SpriteList pieceSpriteList;

    /// <param name="pieceList">With how many there are of each kind.</param>
    /// <param name="countUpEvent">Called when all have popped out.</param>
    public void ActPiecePlay(ItemModel[] pieceList, Action countUpEvent)
    {
        var (popped, faded, x) = (new Pending(this), new Pending(this), 0f);
        foreach (var piece in pieceList)
            for (var i = 0; i <= piece.Quantity / PieceThresholdCount; i++)
            {
                var icon = pieceImage.Copy(Object);
                (icon.Sprite, icon.Place.Zoom) = (pieceSpriteList.Get(piece.Id), 0);
                // To the right and to the left in turn.
                var to = x = x > 0 ? Run.Random.Range(-Reach, 0) : Run.Random.Range(0, Reach);
                var (hasPopped, hasFaded) = (popped.Add(), faded.Add());
                this.After(Run.Random.Range(0, MostDelay), () => Fly(icon, to, hasPopped, hasFaded));
            }
        popped.Then(countUpEvent);
        faded.Then(Object.Destroy);
    }

    private static void Fly(Image icon, float x, Action popped, Action faded)
    {
        icon.ScaleTo(1, 0.1f).InRealTime().Then(popped);
        icon.MoveXTo(x, 1.5f).InRealTime().Then(() => icon.FadeTo(0, 0.3f).InRealTime()).Then(faded);
        icon.MoveYTo(Run.Random.Range(LeastHeight, MostHeight), 0.2f).InRealTime().Then(() =>
        {
            icon.TurnTo(x > 0 ? -180 : 180, 1.5f).Ease(Curve.QuartOut).InRealTime();
            return icon.MoveYTo(0, 0.8f).Ease(Curve.BounceOut).InRealTime();
        });
    }
}
