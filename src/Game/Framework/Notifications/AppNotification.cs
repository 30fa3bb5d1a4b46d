namespace BRIO;

/// <summary>A banner that slides over the screen: a heroine tells the news.</summary>
[Needs(typeof(Animator))]
public sealed class AppNotification : Component
{
    private const string PlayState = "Play", RestState = "Rest";

    [Authored] private Image heroineIcon;
    [Authored] private Label serif;
    [Authored] private Label message;
    [Authored] private int messageLimit = 30;

    private Action? endEvent;

    /// <summary>Plays once and calls back at the end, whether it could be seen or not.</summary>
    public void Init(NotificationModel notification, int heroineId, Sprite? icon, Action completedEvent)
    {
        heroineIcon.Sprite = icon;
        heroineIcon.Object.Active = icon.Exists();
        serif.Text = notification.GetSerif(heroineId);
        message.Text = notification.Message.Length > messageLimit ? notification.Message[..messageLimit] + "…" : notification.Message;
        endEvent = completedEvent;
        var anime = Get<Animator>()!;
        anime.Play(PlayState);
        anime.EndOf(PlayState).Take(1).Subscribe(_ => End()).AddTo(this);
    }

    /// <summary>Ends at once, if it is there.</summary>
    public void Leave()
    {
        if (endEvent is null)
            return;
        Get<Animator>()!.Play(RestState);
        End();
    }

    private void End()
    {
        var ended = endEvent;
        endEvent = null;
        ended?.Invoke();
    }
}
