namespace BRIO.Menu.Recording;

/// <summary>The anime on the studio's wall: the place of the cut, and whoever speaks just now.</summary>
public sealed class RecordingActionScreen : Component
{
    [Authored] private Image background;
    [Authored] private Image character;

    /// <summary>Lets the character talk.</summary>
    [Authored] private Animator anime;
    [Authored] private SceneObject nameObject;
    [Authored] private Label castName;
    private RecordingActionResource resource = null!;
    private CardPicture? picture;

    public void Init(RecordingActionSceneModel model, RecordingActionResource resource)
    {
        this.resource = resource;
        Show(model.CurrentTurn);
    }

    public void Show(RecordingActionSceneModel.TurnModel turn)
    {
        background.Sprite = resource.ChapterBackgrounds[(turn.Turn - 1) % resource.ChapterBackgrounds.Length];
        Listen();
    }

    /// <summary>A guest has no character; the place is seen then.</summary>
    public void Speak(CastModel cast)
    {
        if (cast.Role is not { HasAnime: true, CastMaster: { } master } role)
            return;
        (picture ??= new(character)).Show(role.AnimCharaResourceCmd, isFadeIn: false);
        (character.Object.Active, nameObject.Active, castName.Text) = (true, true, master.CastName);
        anime.Play("Speak");
    }

    public void Listen() => (character.Object.Active, nameObject.Active) = (false, false);

    protected override void Destroyed() => picture?.Clear();
}
