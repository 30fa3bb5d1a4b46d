using Engine;
using BRIO;

namespace LocalServer;

/// <summary>Where a player stands in the tutorial. It begins anew with each account, and is empty when the tutorial is over.</summary>
[SavedAs("TutorialBook")]
public sealed class TutorialBook
{
    /// <summary>The furthest step that was reported.</summary>
    public int progress = (int)TutorialProgress.Entry;

    /// <summary>The card that was scouted; 0 before.</summary>
    public long target;

    // What was answered, for who asks once more
    public Api.TutorialLessonResult.Answer lesson = new();
    public Api.TutorialRecordingStart.Answer recording = new();

    internal bool Has(TutorialProgress step) => progress >= (int)step;

    internal void Reach(TutorialProgress step) => progress = Math.Max(progress, (int)step);
}

/// <summary>A command that only players in the tutorial have. It books the step that it reports.</summary>
internal abstract class TutorialStep(string path) : Handler(path)
{
    public sealed override CommandBase.ResponseDataBase? Answer(Call call)
    {
        var (book, step) = (BookOf(call), (TutorialProgress)call["progress"].GetInt32());
        if (step is < TutorialProgress.Entry or > TutorialProgress.NameEdit || step > TutorialProgress.GachaResult && book.target == 0)
            throw new Refusal(Refusal.BadInput, "チュートリアルの順番が、ちがいます");
        book.Reach(step);
        return Answer(call, book);
    }

    protected abstract CommandBase.ResponseDataBase? Answer(Call call, TutorialBook book);

    public static TutorialBook BookOf(Call call) => !call.Account.Get<Standing>().is_tutorial_end ? call.Account.Get<TutorialBook>()
        : throw new Refusal(Refusal.BadInput, "チュートリアルは、もうおわっています");
}
