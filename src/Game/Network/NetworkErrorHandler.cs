namespace Quill.Network;

/// <param name="exception">The error.</param>
/// <param name="nextStepEvent">Goes on: ends the command with its error, or sends it again if it may not fail.</param>
/// <param name="interruptEvent">Gives up all waiting commands; none while the command may not fail.</param>
public delegate void ErrorHandlerDelegate(NetworkException exception, Action nextStepEvent, Action? interruptEvent);

/// <summary>Deals with errors by their level. A command stays where it is until its handler lets it go on.</summary>
public static class NetworkErrorHandler
{
    private const int Released = 500009;
    private const int AccountMoved = 900002;

    private const string AccountMovedMessage =
        "<size=22>ログインに失敗しました。データ引き継ぎを行った場合、\n引き継ぎ元の端末ではゲームをプレイできません。\n\n"
        + "引き継ぎ先の端末でこのエラーが表示された、\nもしくは引き継ぎしていないのに表示された場合は\n"
        + "少し時間をおいてから再度ゲームを起動してください。\n\n"
        + "それでもエラーが表示される場合はお問い合わせください。";

    private static readonly RunLocal<Dictionary<ErrorLevel, ErrorHandlerDelegate>> Handlers = new(static () => new()
    {
        [ErrorLevel.Warning] = static (exception, goOn, _) => Screens.Error(TextOf(exception), goOn),
        [ErrorLevel.Critical] = ShowAndRestart,
        [ErrorLevel.Others] = static (_, goOn, _) => goOn(),
        [ErrorLevel.ClientUpdate] = static (_, _, _) => Screens.AppUpdate(),
        [ErrorLevel.Maintenance] = static (exception, _, _) => Screens.Maintenance(exception.ErrorId == Released, exception.Message),
        [ErrorLevel.Ban] = ShowAndRestart,
        [ErrorLevel.Inquiry] = ShowAndRestart,
        [ErrorLevel.BreakSharedKey] = ShowAndRestart,
        [ErrorLevel.AccountNotFound] = ShowThatAccountIsGone,
    });

    private static ErrorScreens Screens => ErrorScreens.Instance;

    /// <summary>Replaces what happens at a level.</summary>
    public static void Set(ErrorLevel level, ErrorHandlerDelegate handler) => Handlers.Value[level] = handler;

    public static void Analyze(NetworkException exception, Action nextStepEvent, Action? interruptEvent) =>
        Handlers.Value.GetValueOrDefault(exception.ErrorLevel, Handlers.Value[ErrorLevel.Warning])(exception, nextStepEvent, interruptEvent);

    private static string TextOf(NetworkException exception) => $"[{exception.ErrorId}]\n{exception.Message}";

    private static void ShowAndRestart(NetworkException exception, Action goOn, Action? interrupt) =>
        Screens.Error(TextOf(exception), Screens.Restart);

    private static void ShowThatAccountIsGone(NetworkException exception, Action goOn, Action? interrupt)
    {
        if (exception.ErrorId != AccountMoved)
        {
            ShowAndRestart(exception, goOn, interrupt);
            return;
        }
        Screens.Error(AccountMovedMessage, static () =>
        {
            Screens.ForgetInterrupted();
            Screens.Restart();
        });
    }
}
