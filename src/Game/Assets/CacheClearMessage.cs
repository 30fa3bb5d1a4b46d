namespace BRIO;

/// <summary>Tells the player to wait while what was downloaded is deleted. It lies over everything, also over a restart.</summary>
public sealed class CacheClearMessage : Component
{
    private const string TemplateName = "Loading/CacheClearMessage";

    private static readonly RunLocal<CacheClearMessage?> Shown = new();

    public static CacheClearMessage Instance
    {
        get
        {
            if (!Shown.Value.Exists())
                Shown.Value = Make();
            return Shown.Value!;
        }
    }

    private static CacheClearMessage Make()
    {
        var template = Run.Assets.BuiltIn<Template>(TemplateName) ?? throw new InvalidOperationException("The content of the game is missing");
        var made = template.Make();
        Run.Scenes.Keep(made);
        made.Active = false;
        return made.Get<CacheClearMessage>()!;
    }

    public void Show() => Object.Active = true;
    public void Hide() => Object.Active = false;
}

/// <summary>The message as a dialog, for screens that open it among others.</summary>
public sealed class ClearingCachePopup : BasePopup;
