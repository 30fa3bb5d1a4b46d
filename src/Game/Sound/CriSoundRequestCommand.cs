using BRIO.Load;

namespace BRIO.Sound;

/// <summary>How a request for a cue sheet ended.</summary>
public enum CueSheetAnswer
{
    /// <summary>Not yet, or it can't be had; then the log says why.</summary>
    None,

    /// <summary>The files of the cue sheet are on this device.</summary>
    Fetched,

    /// <summary>Cues of the sheet can be played, and it is held for whoever asked.</summary>
    Held,
}

/// <summary>Fetches a cue sheet, and gives back what it took, no more.</summary>
/// <param name="cueSheetName">The sheet's name in the catalogue.</param>
/// <param name="loadedEvent">Called exactly once, whatever the answer is, unless the request is released first.</param>
/// <param name="registerCueSheet">Whether it is to be played from.</param>
public sealed class CriSoundRequestCommand(string cueSheetName, Action<string>? loadedEvent, bool registerCueSheet) : LoadRequestCommandBase(cueSheetName)
{
    private List<LoadRequestBase> requestList = [];
    private bool isReleased;

    public CueSheetAnswer Answer { get; private set; }
    public bool IsEnded { get; private set; }

    public override void Request()
    {
        if (!CriSoundManager.IsValid)
        {
            End(CueSheetAnswer.None);
            return;
        }
        CriSoundManager.Instance.CreateLoadCriSoundRequest(CommandName, registerCueSheet, End, requests =>
        {
            requestList = requests;
            AddRequest(requests);
        });
    }

    private void End(CueSheetAnswer answer)
    {
        if (isReleased)
        {
            GiveBack(answer, forceRelease: false);
            return;
        }
        (requestList, Answer, IsEnded) = ([], answer, true);
        loadedEvent?.Invoke(CommandName);
    }

    public override void Release(bool forceRelease)
    {
        if (isReleased)
            return;
        isReleased = true;
        RemoveRequest(requestList);
        requestList = [];
        GiveBack(Answer, forceRelease);
        Answer = CueSheetAnswer.None;
    }

    private void GiveBack(CueSheetAnswer answer, bool forceRelease)
    {
        if (CriSoundManager.IsValid && (forceRelease || answer == CueSheetAnswer.Held))
            CriSoundManager.Instance.ReleaseCueSheet(CommandName, forceRelease);
    }
}

/// <summary>Fetches a cue sheet's files into the cache, for later.</summary>
public sealed class CriSoundDownloadOnlyRequestCommand(string cueSheetName) : LoadRequestCommandBase(cueSheetName)
{
    public override void Request() => CriSoundManager.Instance.CreateDownloadOnlyCriSoundRequest(CommandName, AddRequestDownloadOnly);
    public override void Release(bool forceRelease) { }
}
