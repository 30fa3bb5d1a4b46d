/*
 * Holds four flags that tell whether recordings, the theatre, the staff roll and the grade fes are
 * open, together with texts for the locked state. The flags start as false. A server answer
 * replaces all four at once through SetData and Set, while the single setters change one in
 * between.
 */
namespace BRIO;

/// <summary>Which parts of the game the player has reached.</summary>
public sealed class ContentsLockModel
{
    public const string LockedRecordingMessage = "いずれかのレッスンの\n習熟度100％で解放";
    public const string LockedShowingMessage = "いずれかの収録clearで解放";
    public const string LockedCreditMessage = "メインストーリー最終話を\n読むと解放されます。";
    public const string LockedGradeFesMessage = "いずれかの収録の\nEXPERTクリアで解放";

    public bool IsUnlockRecording { get; private set; }

    /// <summary>The theatre.</summary>
    public bool IsUnlockShowing { get; private set; }

    /// <summary>The staff roll.</summary>
    public bool IsUnlockCredit { get; private set; }
    public bool IsUnlockGradeFes { get; private set; }

    public void SetData(Api.Player.Answer.ContentsUnlockData data) =>
        Set(data.is_unlock_recording, data.is_unlock_showing, data.is_unlock_credit, data.is_unlock_gradefes);

    public void SetData(Api.Home.Answer.ContentsUnlockData data) =>
        Set(data.is_unlock_recording, data.is_unlock_showing, data.is_unlock_credit, data.is_unlock_gradefes);

    public void Clear() => Set(false, false, false, false);

    // Until the server tells again

    public void SetUnlockRecording(bool isUnlock) => IsUnlockRecording = isUnlock;
    public void SetUnlockShowing(bool isUnlock) => IsUnlockShowing = isUnlock;
    public void SetUnlockCredit(bool isUnlock) => IsUnlockCredit = isUnlock;
    public void SetUnlockGradeFes(bool isUnlock) => IsUnlockGradeFes = isUnlock;

    /// <summary>
    /// The order of the arguments counts: four bools can be swapped without a compile error. A
    /// false here also takes back what a single setter had opened.
    /// </summary>
    private void Set(bool recording, bool showing, bool credit, bool gradeFes) =>
        (IsUnlockRecording, IsUnlockShowing, IsUnlockCredit, IsUnlockGradeFes) = (recording, showing, credit, gradeFes);
}
