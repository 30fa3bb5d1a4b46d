using System.Numerics;

namespace BRIO.Menu.Scenario;

using HeroineModel = ScenarioHeroineModel.HeroineModel;

/// <summary>
/// The heroines on the stage: brings them on, moves them and takes them off. Whoever turns to a side looks at those who stand there,
/// up to the taller and down to the smaller. A heroine whom the story does not list is passed over.
/// </summary>
public sealed class ScenarioHeroine : Component
{
    /// <summary>The part of a slide in which her picture fades in.</summary>
    private const float FadeInShare = 0.5f;

    /// <summary>Seconds in which attention passes from one to another.</summary>
    private const float TurnTime = 0.2f;

    [Authored] private TextureImage imageTemplate;
    [Authored] private SceneObject heroineTarget;
    [Authored] private Curve moveCurve = Curve.Linear;

    private readonly Dictionary<int, Heroine> createdHeroine = [];

    /// <summary>One heroine's place on the stage.</summary>
    public sealed class Heroine(TextureImage image, HeroineModel model)
    {
        public TextureImage Image => image;
        public HeroineModel Model => model;
        public float PositionX { get; set; }
        public bool IsShow => image.Object.Active;

        private float alpha = 1, imageScale = 1, attention;

        /// <summary>How near she comes: 1 while she speaks, -1 while she listens to another, otherwise 0.</summary>
        public float Attention { get; set; }

        /// <summary>The slide and fade-out with which she leaves the stage. None while she stays.</summary>
        public IDisposable? Leaving { get; set; }

        public void SetAlpha(float value)
        {
            alpha = value;
            Light();
        }

        public void SetImageScale(float scale)
        {
            imageScale = scale;
            Light();
        }

        public void Attend(float step)
        {
            if (attention == Attention)
                return;
            attention += Math.Clamp(Attention - attention, -step, step);
            Light();
        }

        /// <summary>The speaker comes a little nearer, listeners stand back in the shade.</summary>
        private void Light()
        {
            var light = 1 + 0.1f * Math.Min(0, attention);
            image.Color = new Color((1 + light) / 2, light, light, alpha);
            image.Place.Scale = new Vector3(imageScale * (1 + 0.03f * Math.Max(0, attention)));
        }

        public void SetMaterial(Material? material) => image.Material = material;

        public void Hide()
        {
            Leaving?.Dispose();
            Leaving = null;
            SetAlpha(0);
            image.Object.Active = false;
            model.Hide();
        }
    }

    public void Initialize(ScenarioSceneModel sceneModel, ScenarioHeroineModel heroineModel, ScenarioConfigAssets config) => Initialize(heroineModel, config);

    public void Initialize(ScenarioHeroineModel heroineModel, ScenarioConfigAssets config)
    {
        foreach (var (index, model) in heroineModel.LoadedHeroineList)
        {
            var image = imageTemplate.Copy(heroineTarget);
            image.Texture = model.Controller.Texture;
            model.IsAutoEye = true;
            createdHeroine[index] = new Heroine(image, model);
        }
    }

    /// <summary>None whom the story does not list.</summary>
    public Heroine? Find(int index) => createdHeroine.GetValueOrDefault(index);

    public HeroineModel? GetModel(int index) => Find(index)?.Model;

    /// <summary>Turns the attention to those who speak; to nobody if none of them is on the stage.</summary>
    public void Attend(IEnumerable<int> speakers)
    {
        Heroine[] speaking = [.. speakers.Select(Find).OfType<Heroine>().Where(static heroine => heroine.IsShow)];
        foreach (var heroine in createdHeroine.Values)
            heroine.Attention = speaking.Length == 0 ? 0 : speaking.Contains(heroine) ? 1 : -1;
    }

    protected override void Updated()
    {
        foreach (var heroine in createdHeroine.Values)
            heroine.Attend(Run.Clock.Delta / TurnTime);
    }

    // Coming and going

    public void Show(int index, float beforePositionX, float afterPositionX, float fadeTime,
        DirectionType directionType, int motionId, int facialId, Action? completedEvent) =>
        Show(index, beforePositionX, afterPositionX, 0, 1, fadeTime, directionType, motionId, facialId, true, completedEvent);

    /// <param name="index">Who comes. Nothing happens if she is there already and stays.</param>
    /// <param name="beforePositionX">From where she slides.</param>
    /// <param name="afterPositionX">The place where she stays.</param>
    /// <param name="positionY">The height of her picture.</param>
    /// <param name="scale">The size of her picture, by how near she stands.</param>
    /// <param name="fadeTime">Seconds of the slide.</param>
    /// <param name="directionType">To which side she turns.</param>
    /// <param name="motionId">In which pose she comes.</param>
    /// <param name="facialId">With which expression.</param>
    /// <param name="isRevisionHeight">Whether she grows around her own eyes.</param>
    /// <param name="completedEvent">Called as soon as she begins to be seen.</param>
    public void Show(int index, float beforePositionX, float afterPositionX, float positionY, float scale, float fadeTime,
        DirectionType directionType, int motionId, int facialId, bool isRevisionHeight, Action? completedEvent)
    {
        if (Find(index) is not { } heroine || heroine is { IsShow: true, Leaving: null })
        {
            completedEvent?.Invoke();
            return;
        }
        // A fast reader reaches her next entrance before the fade-out has ended.
        if (heroine.Leaving is not null)
            heroine.Hide();
        heroine.Model.SetScale(scale, isRevisionHeight);
        SetPosition(index, beforePositionX, positionY);
        if (beforePositionX != afterPositionX)
            Move(index, afterPositionX, fadeTime);
        heroine.Model.Show(directionType, motionId, facialId, () =>
        {
            if (!this.Exists())
                return;
            heroine.SetAlpha(0);
            heroine.Image.Object.Active = true;
            UpdateAutoEyeControls();
            Count(fadeTime * FadeInShare, heroine.SetAlpha, () => heroine.SetAlpha(1));
            completedEvent?.Invoke();
        });
    }

    public void Hide(int index, float afterPosition, float fadeTime)
    {
        if (Find(index) is not { IsShow: true } heroine)
            return;
        var slide = heroine.PositionX == afterPosition ? Disposable.Empty : Move(index, afterPosition, fadeTime);
        Leave(heroine, fadeTime, slide, UpdateAutoEyeControls);
    }

    public void HideAll(float fadeTime)
    {
        foreach (var heroine in Shown)
            Leave(heroine, fadeTime, Disposable.Empty, static () => { });
    }

    private void Leave(Heroine heroine, float fadeTime, IDisposable slide, Action gone)
    {
        heroine.Leaving?.Dispose();
        heroine.Leaving = Disposable.Combine(slide, Count(fadeTime, passed => heroine.SetAlpha(1 - passed), () =>
        {
            heroine.Hide();
            gone();
        }));
    }

    // Places

    /// <returns>Stops her where she is.</returns>
    public IDisposable Move(int index, float position, float moveTime)
    {
        if (Find(index) is not { } heroine)
            return Disposable.Empty;
        var from = heroine.Image.Place.Offset.X;
        return Count(moveTime, passed => Put(heroine, from + (position - from) * Math.Clamp(moveCurve.At(passed), 0, 1)), () => SetPosition(index, position));
    }

    public void SetPosition(int index, float positionX)
    {
        if (Find(index) is { } heroine)
            SetPosition(index, positionX, heroine.Image.Place.Offset.Y);
    }

    public void SetPosition(int index, float positionX, float positionY)
    {
        if (Find(index) is not { } heroine)
            return;
        heroine.Image.Place.Offset = new Vector2(positionX, positionY);
        heroine.PositionX = positionX;
        UpdateAutoEyeControls();
    }

    private static void Put(Heroine heroine, float x) => heroine.Image.Place.Offset = heroine.Image.Place.Offset with { X = x };

    /// <summary>Counts from 0 to 1 in game time, and then ends; at once without any time.</summary>
    private IDisposable Count(float seconds, Action<float> show, Action end) =>
        this.CountupAsObservable(seconds).Subscribe(show, _ => end()).AddTo(this);

    // Looks

    public void SetImageScale(int index, float scale) => Find(index)?.SetImageScale(scale);

    /// <summary>Puts all of them into the light of a place.</summary>
    public void SetMaterial(Material? material)
    {
        foreach (var heroine in createdHeroine.Values)
            heroine.SetMaterial(material);
    }

    public void PlayMotion(int index, DirectionType directionType, int motionId, int facialId) =>
        Act(index, model => model.PlayMotion(directionType, motionId, facialId));

    public void Pose(int index, DirectionType directionType, int motionId, int facialId) =>
        Act(index, model => model.Pose(directionType, motionId, facialId));

    public void PrePose(int index, DirectionType directionType, int motionId, int facialId) =>
        GetModel(index)?.PrePose(directionType, motionId, facialId);

    private void Act(int index, Action<HeroineModel> act)
    {
        if (Find(index) is not { } heroine)
            return;
        act(heroine.Model);
        if (heroine.Model.IsAutoEye)
            UpdateAutoEyeControl(heroine);
    }

    /// <summary>A mouth may close only when the heroine has left already.</summary>
    public void SetLipSync(int index, bool isLipSync, float lipSpeed, float mouthscale)
    {
        if (GetModel(index)?.Controller is var controller && controller.Exists())
            controller.SetLipSync(isLipSync, lipSpeed, mouthscale);
    }

    public void SetLipSyscRate(int index, float rate)
    {
        if (GetModel(index) is { } model)
            model.Controller.LipSyncRate = rate;
    }

    // Eyes

    public void EyeClose(int index, bool isClose) => GetModel(index)?.EyeClose(isClose);

    public void ChangeAutoEyeControl(int index, bool isAuto)
    {
        if (Find(index) is not { } heroine)
            return;
        heroine.Model.ChangeAutoEyeControl(isAuto);
        if (isAuto)
            UpdateAutoEyeControl(heroine);
    }

    public void SetCustomEyeAngle(int index, int angle)
    {
        if (Find(index) is not { } heroine)
            return;
        heroine.Model.SetCustomAngle(angle);
        if (angle < 1)
            UpdateAutoEyeControl(heroine);
    }

    public void UpdateAutoEyeControls()
    {
        foreach (var heroine in Shown)
            UpdateAutoEyeControl(heroine);
    }

    public void UpdateAutoEyeControl(Heroine heroine)
    {
        var model = heroine.Model;
        var others = model.DirectionType switch
        {
            DirectionType.Left => Shown.Where(other => other.PositionX > heroine.PositionX),
            DirectionType.Right => Shown.Where(other => other.PositionX < heroine.PositionX),
            DirectionType.Center => [],
            _ => null,
        };
        if (others is null)
            return;
        int[] heights = [.. others.Select(static other => other.Model.Master?.Height).OfType<int>()];
        if (heights.Length == 0 || model.Master is null)
            model.UpdateAutoEyeControl(false, 0);
        else
            model.UpdateAutoEyeControl(true, ((int)heights.Average() - model.Master.Height) * 2);
    }

    private IEnumerable<Heroine> Shown => createdHeroine.Values.Where(static heroine => heroine.IsShow);
}
