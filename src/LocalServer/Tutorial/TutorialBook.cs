using Engine;
using BRIO;

namespace LocalServer;

/// <summary>Where a player stands in the tutorial. It begins anew with each account, and is empty when the tutorial is over.</summary>
[SavedAs("TutorialBook")]
public sealed class TutorialBook
{
    /// <summary>The furthest step that was reported.</summary>
    public int progress = (int)TutorialProgress.Entry;

    /// <summary>The steps that the player has come to. Whoever passes over a part of the prologue leaves its steps out.</summary>
    public List<TutorialProgress> begun = [];

    /// <summary>The card that was scouted; 0 before.</summary>
    public long target;

    // The answers of lesson and recording, for a client that asks once more
    public Api.TutorialLessonResult.Answer lesson = new();
    public Api.TutorialRecordingStart.Answer recording = new();

    internal bool Has(TutorialProgress step) => progress >= (int)step;

    internal void Reach(TutorialProgress step)
    {
        progress = Math.Max(progress, (int)step);
        if (!begun.Contains(step))
            begun.Add(step);
    }

    /// <summary>The stories of the prologue that the player has read whole: some go on in a later step.</summary>
    internal IEnumerable<int> StoriesRead =>
        from steps in Enum.GetValues<TutorialProgress>().GroupBy(TutorialManager.StoryOf) where steps.Key > 0 && steps.All(begun.Contains) select steps.Key;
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
