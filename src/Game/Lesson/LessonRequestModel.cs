/*
 * Turns the three request lists of a server answer into models, once, at construction. Both public
 * constructors hand their answer's lists to the private one, which also gathers the obtained ids.
 */
namespace BRIO;

/// <summary>The wishes for festival decks that lessons can drop: in normal turns, in trainings and in fevers.</summary>
public sealed class LessonRequestModel
{
    public LessonRequestModel(Api.Lesson.Answer data) : this(data.request_list, data.training_request_list, data.extra_request_list) { }

    public LessonRequestModel(Api.EventLessonSelectList.Answer data) : this(data.request_list, data.training_request_list, data.extra_request_list) { }

    /// <summary>
    /// The lists are told apart by position alone: normal, training, extra. Passing fewer than
    /// three throws.
    /// </summary>
    private LessonRequestModel(params ReadOnlySpan<Api.CommonEvent.EventfesRequestData[]> lists)
    {
        (RequestList, TrainingRequestList, ExtraRequestList) = (Create(lists[0]), Create(lists[1]), Create(lists[2]));
        // Collected once, so a request obtained later does not appear here by itself. An id
        // obtained in two lists is entered twice.
        HaveRequestIdList = [.. RequestList.Concat(TrainingRequestList).Concat(ExtraRequestList)
            .Where(static request => request.IsObtained).Select(static request => request.Id)];

        // An empty list gives an empty array, but null throws.
        static EventFesRequestModel[] Create(Api.CommonEvent.EventfesRequestData[] list) =>
            Array.ConvertAll(list, static data => new EventFesRequestModel(data));
    }

    public EventFesRequestModel[] RequestList { get; }
    public EventFesRequestModel[] TrainingRequestList { get; }
    public EventFesRequestModel[] ExtraRequestList { get; }

    /// <summary>Numbers of the requests that the player has already.</summary>
    public List<int> HaveRequestIdList { get; }

    public bool HasRequest => RequestList.Length > 0;
    public bool HasTrainingRequest => TrainingRequestList.Length > 0;
    public bool HasExtraRequest => ExtraRequestList.Length > 0;
    /// <summary>
    /// A single request in any of the three lists is enough: lengths 0, 1 and 0 give true.
    /// </summary>
    public bool HasMoreThanOneRequest => HasRequest || HasTrainingRequest || HasExtraRequest;
}
