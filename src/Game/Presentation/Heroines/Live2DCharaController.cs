using System.Numerics;
using MotionSet = BRIO.Live2DCharaAsset.MotionSet;

namespace BRIO;

/// <summary>
/// A heroine on the stage, in the scene or in a texture of her own. <see cref="Live2DManager"/> makes her; whoever asked for her
/// releases her.
/// </summary>
public sealed partial class Live2DCharaController : Component
{
    private const string TextureLayer = "Heroine";
    private const string SceneLayer = "UI";
    private const string HiddenLayer = "Invisible";
    private const float SetLookRate = 0.7f;
    private const int FirstCostume = 1;

    /// <summary>From the eyes to the top of the highest hair.</summary>
    private const float HighestHair = 157;

    /// <summary>The room that hats, ponytails and cheers need above the highest hair, in a picture that comes nearer.</summary>
    private const float HatRoom = 26;

    // Her eyes stay where they are while she grows: the scaler stands at that height, and she hangs below it.
    [Authored] private SceneObject stage = null!;
    [Authored] private SceneObject scaler = null!;
    [Authored] private SceneObject target = null!;
    [Authored] private Camera renderCamera = null!;
    [Authored] private SceneObject localLookTarget = null!;

    private ResourceCommand<Live2DChara>? command;
    private bool isShowWanted;
    private float nearness = 1;

    /// <summary>Her model. None before she has come and after she has left.</summary>
    public Live2DChara Chara { get; private set; } = null!;

    /// <summary>The texture that her own camera draws into; none for one who stands in the scene.</summary>
    public RenderTexture? Texture { get; private set; }

    // Coming and leaving

    /// <summary>
    /// The callback comes unless she is released before: where a costume can't be had she wears her first one, and if that is
    /// missing too, the scene goes on without her.
    /// </summary>
    internal void Load(int heroineId, int costumeId, Action<Live2DChara?> loaded)
    {
        command = new ResourceCommand<Live2DChara>(ResourceType.Live2D, heroineId, costumeId);
        command.LoadPrefab(Object, Answer, error =>
        {
            Run.Log.Error($"Heroine {heroineId} can't come in costume {costumeId}: {error.Message}");
            if (costumeId == FirstCostume)
                Answer(null);
            else
                Load(heroineId, FirstCostume, loaded);
        });

        void Answer(Live2DChara? template)
        {
            if (this.Exists())
                loaded(template);
        }
    }

    /// <summary>Puts her into the scene. The callback comes when she is seen, or at once if she is to stay hidden.</summary>
    internal void Initialize(Live2DChara chara, Action loaded, bool isVisible)
    {
        SetUp(chara);
        Hide();
        if (!isVisible)
        {
            loaded();
            return;
        }
        Chara.SetPose();
        Show(loaded);
    }

    /// <summary>Gives her a texture of this size, in pixels, for her own camera.</summary>
    internal void InitializeTexture(Live2DChara chara, Vector2 size, bool isActive)
    {
        SetUp(chara);
        Chara.SetPose();
        Texture = new RenderTexture((int)size.X, (int)size.Y);
        renderCamera.Target = Texture;
        var canvas = stage.Add<Canvas>();
        canvas.Reference = size;
        canvas.Camera = renderCamera;
        Hide();
        if (isActive)
            Show();
    }

    private void SetUp(Live2DChara chara)
    {
        Chara = chara;
        chara.Initialize(target);
        SetHeight(chara.Asset.PivotHeight);
    }

    public void Release()
    {
        if (this.Exists())
            Object.Destroy();
    }

    protected override void Destroyed()
    {
        Chara = null!;
        command?.ReleasePrefab();
        command = null;
        Texture?.Dispose();
        Texture = null;
    }

    // Seen or not

    /// <summary>She appears in the next frame, already in her pose.</summary>
    public void Show(Action? completed = null)
    {
        isShowWanted = true;
        if (Texture is not null)
            renderCamera.Object.Active = true;
        this.AfterFrames(1, () =>
        {
            // She may have been hidden again meanwhile.
            if (isShowWanted)
            {
                this.SetLayer(Texture is null ? SceneLayer : TextureLayer, true);
                Chara.Show();
            }
            completed?.Invoke();
        });
    }

    public void Show(DirectionType direction, int motionId, int facialId, Action? completed = null)
    {
        Chara.SetPose(direction, motionId, facialId);
        Show(completed);
    }

    public void Hide()
    {
        isShowWanted = false;
        if (Texture is not null)
            renderCamera.Object.Active = false;
        Chara.Hide();
        this.SetLayer(HiddenLayer, true);
    }

    public bool IsShow() => Chara.IsShow;

    public void SetCameraLayerAsLive2D(bool isCameraActive)
    {
        renderCamera.SetLayer(TextureLayer, false);
        renderCamera.Object.Active = isCameraActive;
    }

    /// <param name="scale">1 shows her from the thighs up in a view of 750 pixels.</param>
    /// <param name="isRevisionHeight">
    /// Her own eyes keep their height, unless her hat would grow out of the picture; otherwise all heroines grow around the same one.
    /// </param>
    /// <param name="isResetPosition">She stands in the middle of the view instead.</param>
    public void SetScale(float scale, bool isRevisionHeight, bool isResetPosition)
    {
        scaler.Place.Scale = new Vector3(scale);
        SetHeight(isRevisionHeight ? Chara.Asset.PivotHeight : Live2DCharaAsset.BasicPivotHeight);
        if (isRevisionHeight && scale > 1 && Texture is not null)
        {
            var highest = (Texture.Height / 2f - HatRoom) / nearness - Chara.Asset.HeadHeight * scale;
            scaler.Place.Position = new Vector3(0, MathF.Min(scaler.Place.Position.Y, highest), 0);
        }
        if (isResetPosition)
            scaler.Place.Position = target.Place.Position = Vector3.Zero;
    }

    /// <summary>Her camera comes this many times nearer. Her eyes sink only as far as her larger head and her hat need room.</summary>
    public void Approach(float nearness)
    {
        this.nearness = nearness;
        stage.Get<Canvas>()!.Reference = new Vector2(Texture!.Width, Texture.Height) / nearness;
        SetHeight(Chara.Asset.PivotHeight);
    }

    private void SetHeight(float pivot)
    {
        var sinking = nearness > 1 ? HighestHair * (nearness - 1) + HatRoom : 0;
        scaler.Place.Position = new Vector3(0, (pivot - sinking) / nearness, 0);
        target.Place.Position = new Vector3(0, Chara.Asset.StandingHeight - pivot, 0);
    }

    // Motions

    /// <summary>Plays the motion that her model knows under this name, with its look and its eyes.</summary>
    public void PlayMotion(DirectionType direction, MotionSetType setType, float normalizedTime) =>
        PlayMotion(direction, Find(setType), normalizedTime);

    public void PlayMotion(DirectionType direction, MotionSet motionSet, float normalizedTime)
    {
        Chara.PlayMotion(direction, motionSet.motionId, motionSet.facialId, normalizedTime);
        if (motionSet.angle < 1)
            SetDefaultLookTarget();
        else
            SetLookAngle(motionSet.angle, SetLookRate);
        IsEyeClose = motionSet.isEyeClose;
    }

    /// <summary>Her gaze and her eyes stay as they are.</summary>
    public void PlayMotion(DirectionType direction, int motionId, int facialId) => Chara.PlayMotion(direction, motionId, facialId, 0);

    /// <summary>Plays each at its own time from now.</summary>
    /// <returns>Drops those that have not begun.</returns>
    public CompositeDisposable PlayMotionList(DirectionType direction, MotionSet[]? list)
    {
        var waiting = new CompositeDisposable();
        foreach (var motion in list ?? [])
            if (motion.HasMotion)
                waiting.Add(this.After(motion.duration, () => PlayMotion(direction, motion, 0)));
        return waiting;
    }

    public void Pose(DirectionType direction, MotionSetType setType)
    {
        var motionSet = Find(setType);
        Pose(direction, motionSet.motionId, motionSet.facialId);
        if (motionSet.angle < 1)
            RemoveLookTarget();
        else
            SetLookAngle(motionSet.angle, SetLookRate);
        IsEyeClose = motionSet.isEyeClose;
    }

    public void Pose(DirectionType direction, int motionId, int facialId) => Chara.SetPose(direction, motionId, facialId);
    public void PoseDefault(DirectionType direction) => Pose(direction, Live2DConfig.DefaultMotionId, 1);
    public void PrePose(DirectionType direction, int motionId, int facialId) => Chara.PrePose(direction, motionId, facialId);
    public void SetFacialMotion(int facialId) => Chara.SetFacialMotion(facialId);

    private MotionSet Find(MotionSetType type) => Array.Find(Chara.Asset.MotionSets, set => set.type == type);

    // Mouth and eyes

    public void SetLipSync(bool isSync, float lipSpeed, float mouthscale) => Chara.SetLipSync(isSync, lipSpeed, mouthscale);

    /// <summary>The level of her voice, in each frame. Below 0 it is not known, and her mouth moves by itself.</summary>
    public float LipSyncRate
    {
        set
        {
            if (value >= 0)
                Chara.LipSyncRate = Math.Min(value, 1);
        }
    }

    public bool IsBodyFactor { get => Chara.IsBodyFactor; set => Chara.IsBodyFactor = value; }
    public bool IsEyeClose { get => Chara.IsEyeClose; set => Chara.IsEyeClose = value; }
}
