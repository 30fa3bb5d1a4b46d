namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Pieces that pop out of a turn and bounce away. It goes by itself.</summary>
public sealed class LessonDropPiece : Component
{
    private const int PieceThresholdCount = 10;
    private const float MaxDelay = 0.2f;
    private const float PopTime = 0.1f;
    private const float FlightTime = 1.5f;
    private const float FadeTime = 0.3f;
    private const float RiseTime = 0.2f;
    private const float FallTime = 0.8f;
    private const float Reach = 150;
    private const float Height = 200;

    [Authored] private SceneObject createParent;
    [Authored] private Image pieceImage;
    [Authored] private SpriteList pieceSpriteList;

    /// <summary>Shows what came, with one more picture for each ten of a kind.</summary>
    /// <param name="pieceList">The pieces that were gained.</param>
    /// <param name="countUpEvent">Called when all have popped up.</param>
    public void ActPiecePlay(List<ItemModel> pieceList, Action countUpEvent)
    {
        var (popped, faded) = (new Pending(this), new Pending(this));
        var x = 0f;
        foreach (var piece in pieceList)
            for (var i = 0; i <= piece.Quantity / PieceThresholdCount; i++)
            {
                var image = pieceImage.Copy(createParent);
                (image.Object.Active, image.Sprite, image.Place.Zoom) = (true, pieceSpriteList.Get(piece.Id), 0);
                // To the right and to the left in turn.
                x = x > 0 ? Run.Random.Range(-Reach, 0) : Run.Random.Range(0, Reach);
                Throw(image, x, popped.Add(), faded.Add());
            }
        popped.Then(countUpEvent);
        faded.Then(Object.Destroy);
    }

    /// <summary>Takes as long as ever, however fast the lesson is.</summary>
    private void Throw(Image image, float x, Action popped, Action faded) => this.After(Run.Random.Range(0, MaxDelay), () =>
    {
        image.ScaleTo(1, PopTime).InRealTime().Then(popped);
        image.MoveXTo(x, FlightTime).InRealTime().Then(() => image.FadeTo(0, FadeTime).InRealTime().Then(faded));
        image.MoveYTo(Run.Random.Range(Reach, Height), RiseTime).InRealTime().Then(() => image.MoveYTo(0, FallTime).Ease(Curve.BounceOut).InRealTime());
        image.TurnTo(x > 0 ? -180 : 180, FlightTime, RiseTime).Ease(Curve.QuartOut).InRealTime();
    });
}
