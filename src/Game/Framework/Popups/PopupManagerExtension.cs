namespace BRIO;

/// <summary>Popups that come with the program, and can tell why nothing else can be loaded.</summary>
public static class PopupManagerExtension
{
    private const string ErrorPopupName = "Framework/ErrorPopup";
    private const string YesNoErrorPopupName = "Framework/YesNoErrorPopup";

    /// <summary>Says what went wrong. It can be touched even while everything else waits.</summary>
    public static void Error(this PopupManager popupManager, string? message, Action? okEvent = null) =>
        popupManager.ShowError<ErrorPopup>(ErrorPopupName, message, okEvent, static (popup, message, closed) => popup.Init(message, closed));

    /// <summary>
    /// Without an exception there is nothing to say, and nothing happens. Of trouble on the way to the server the player has
    /// read already when a screen hears of it.
    /// </summary>
    public static void Error(this PopupManager popupManager, Exception? exception, Action? okEvent = null)
    {
        if ((exception is SequenceException ? exception.InnerException : exception) is Api.NetworkException { ErrorLevel: Api.ErrorLevel.Warning })
            okEvent?.Invoke();
        else if (exception is not null)
            PopupManager.Instance.Error(exception.Message, okEvent);
    }

    /// <summary>Says what went wrong with something that was awaited. What was given up, as a restart does, needs no word, and nothing follows.</summary>
    public static void Tell(this PopupManager popupManager, Exception error, Action? okEvent = null)
    {
        if (error is not OperationCanceledException)
            popupManager.Error(error, okEvent);
    }

    /// <summary>Says what went wrong, and starts the game again.</summary>
    public static void ErrorCritical(this PopupManager popupManager, string? message) =>
        PopupManager.Instance.Error(message, static () => GameManager.Instance.Restart());

    /// <summary>Says what went wrong, unless the player has read it already, and starts the game again.</summary>
    public static void ErrorCritical(this PopupManager popupManager, Exception exception) =>
        popupManager.Error(exception, static () => GameManager.Instance.Restart());

    public static void ErrorYesNo(this PopupManager popupManager, string? message, Action? okEvent, Action? noEvent) =>
        popupManager.ShowError<YesNoErrorPopup>(YesNoErrorPopupName, message, noEvent, (popup, message, closed) => popup.Init(message, okEvent, noEvent));

    /// <summary>Opens a popup by its path below the content folder.</summary>
    public static T OpenPopupFromResources<T>(this PopupManager popupManager, string popupName) where T : BasePopup
    {
        var template = Run.Assets.BuiltIn<Template>(popupName)?.Root.Get<T>();
        return template.Exists() ? popupManager.Open(template) : throw new InvalidOperationException($"There is no popup '{popupName}'");
    }

    private static void ShowError<T>(
        this PopupManager popupManager, string name, string? message, Action? goOn, Action<T, string?, Action?> init) where T : BasePopup
    {
        Run.Log.Info(message ?? "");
        if (!PopupManager.IsValid || Run.Assets.BuiltIn<Template>(name) is null)
        {
            // Code that waits for the player's answer must not wait for ever.
            if (goOn is not null)
                Run.Current.Post(goOn);
            return;
        }
        var popup = popupManager.OpenPopupFromResources<T>(name);
        popup.Canvas.SortingLayer = SortingLayers.Error;
        var touches = UIManager.Instance.Apply(popup);
        popup.AddCloseEvent(_ => touches.Dispose());
        init(popup, message, goOn);
    }
}
