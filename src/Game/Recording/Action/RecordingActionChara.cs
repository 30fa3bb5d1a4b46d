using BRIO.Sound;

namespace BRIO.Menu.Recording;

/// <summary>A heroine on the screen of a recording, whose mouth follows what is heard. Her place stays empty if she could not come.</summary>
[Needs(typeof(TextureImage))]
public sealed class RecordingActionChara : Component
{
    private Live2DCharaController? heroine;

    public void Show(Live2DCharaController? live2d)
    {
        Hide();
        heroine = live2d;
        Get<TextureImage>()!.Enabled = live2d.Exists();
        if (!live2d.Exists())
            return;
        live2d.SetLipSync(true, 1, 1);
        Get<TextureImage>()!.Texture = live2d.Texture;
        live2d.Show(DirectionType.Center, 1, 1);
    }

    public void PlayMotion(MotionSetType motion)
    {
        if (heroine.Exists())
            heroine.PlayMotion(DirectionType.Center, motion, 0);
    }

    /// <summary>Plays the heroine's motion for a situation; without one she smiles.</summary>
    public void PlaySituation(int heroineId, SituationType type)
    {
        PlayMotion(MotionSetType.Smile2);
        if (heroine.Exists())
            heroine.PlayMotionList(DirectionType.Center, Live2DManager.Instance.SituationAsset.Get(heroineId, type).motionSetList);
    }

    public void Hide()
    {
        if (heroine.Exists())
            heroine.Hide();
        heroine = null;
    }

    protected override void Updated()
    {
        if (heroine.Exists())
            heroine.LipSyncRate = CriSoundManager.Instance.GetRms<RecordingActionSceneSoundManager>();
    }
}
