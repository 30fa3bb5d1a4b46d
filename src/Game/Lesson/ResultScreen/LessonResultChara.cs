using BRIO.Sound;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The heroine or teacher who looks at a result together with the player. Her place stays empty if she could not be loaded.</summary>
[Needs(typeof(TextureImage))]
public sealed class LessonResultChara : Component
{
    private Live2DCharaController? live2d;
    private DirectionType direction;

    public void Init(Live2DCharaController? live2dChara, DirectionType direction)
    {
        (live2d, this.direction) = (live2dChara, direction);
        Object.Active = live2d.Exists();
        if (!live2d.Exists())
            return;
        live2d.PoseDefault(direction);
        live2d.SetLipSync(true, 1, 1);
        Get<TextureImage>()!.Texture = live2d.Texture;
    }

    public void Show()
    {
        if (live2d.Exists())
            live2d.Show();
    }

    public void Hide()
    {
        if (live2d.Exists())
            live2d.Hide();
    }

    /// <summary>Goes, because somebody else comes to say something.</summary>
    public void MakeRoom() => Get<TextureImage>()!.FadeTo(0, 0.3f);

    public void PlayMotion(int motionId, int facialId)
    {
        if (live2d.Exists())
            live2d.PlayMotion(direction, motionId, facialId);
    }

    protected override void Updated()
    {
        if (live2d.Exists())
            live2d.LipSyncRate = CriSoundManager.Instance.GetRms<LessonActionSceneSoundManager>();
    }
}
