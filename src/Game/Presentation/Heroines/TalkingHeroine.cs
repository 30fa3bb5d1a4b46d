using System.Numerics;

namespace BRIO;

/// <summary>A heroine in a picture of her own, in the light of the place. Her mouth follows the voice that is heard.</summary>
[Needs(typeof(TextureImage))]
public sealed class TalkingHeroine : Component
{
    private static readonly Vector2 TextureSize = new(750, 750);

    /// <summary>Whether the picture around her is lit day and night. Otherwise she stands in the light of the background.</summary>
    [Authored] private bool hasOwnLight;
    private Func<float> voice = static () => 0;
    private int heroineId;

    /// <summary>Herself, once she has come.</summary>
    public Live2DCharaController? Chara { get; private set; }

    /// <param name="heroineId">The number of the heroine.</param>
    /// <param name="costumeId">The number of her costume.</param>
    /// <param name="voice">The loudness of her voice, as <see cref="Sound.CriSoundManager.GetRms"/> tells.</param>
    /// <param name="onCompleted">She has come, or nobody can.</param>
    public void Load(int heroineId, int costumeId, Func<float> voice, Action onCompleted)
    {
        (this.heroineId, this.voice) = (heroineId, voice);
        var image = Get<TextureImage>()!;
        image.Enabled = false;
        if (!hasOwnLight)
            GetOrAdd<PlaceLight>();
        Live2DManager.Instance.LoadTexture(heroineId, costumeId, TextureSize, chara =>
        {
            Chara = chara;
            chara.SetLipSync(true, 1, 1);
            (image.Texture, image.Enabled) = (chara.Texture, true);
            onCompleted();
        }).AddTo(this);
    }

    /// <summary>Does what belongs to a situation, and answers what she says there.</summary>
    public string Play(SituationType type, int situationId = 1)
    {
        var table = Live2DManager.Instance.SituationAsset;
        if (!table.Exists() || table.GetReturnGift(heroineId, type, situationId) is not { IsInvalid: false } situation)
            return "";
        if (Chara.Exists())
            Chara.PlayMotionList(DirectionType.Center, situation.motionSetList);
        return situation.message;
    }

    protected override void Updated()
    {
        if (Chara.Exists())
            Chara.LipSyncRate = voice();
    }

    protected override void Destroyed()
    {
        if (Chara.Exists())
            Chara.Release();
    }
}
