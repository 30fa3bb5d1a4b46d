using SkiaSharp;

namespace Engine;

/// <summary>Everything that shows in a run, in its order, and the picture that comes of it.</summary>
public sealed class Drawing
{
    /// <summary>The colour of the screen where nothing is drawn.</summary>
    private static readonly SKColor Ground = SKColors.White;

    private readonly List<Canvas> canvases = [];
    private readonly List<Camera> cameras = [];
    private readonly List<Camera> eyes = [];
    private Camera? plainCamera;
    private bool isRestructured;
    private Recorder? idleRecorder;
    private List<Source>? noting;
    private Frame? picture;

    // Smaller copies of pictures are kept there. When they find no room, each frame makes them anew.
    static Drawing() => SKGraphics.SetResourceCacheTotalByteLimit(256 << 20);

    /// <summary>Names of the levels of effort, the least first.</summary>
    public IReadOnlyList<string> QualityLevels { get; set; } = ["Low", "Medium"];

    /// <summary>The place of the chosen level. At the first one, textures that cameras draw into follow only every other frame.</summary>
    public int Quality { get; set; } = 1;

    /// <summary>The graphics card that draws, or null where the processor does.</summary>
    internal GRContext? Card { get; set; }

    internal Brush Brush { get; } = new();

    /// <summary>
    /// How pictures are read that are not drawn pixel by pixel: from their nearest smaller copy. Mixing two copies costs a
    /// graphics card nothing, and the processor twenty times as much.
    /// </summary>
    internal SKSamplingOptions Sampling => new(SKFilterMode.Linear, Card is null ? SKMipmapMode.Nearest : SKMipmapMode.Linear);

    /// <summary>The canvas that is being recorded now rests, and with it all that its textures show.</summary>
    internal bool Rests { get; private set; }

    internal List<Camera> CameraList => cameras;

    /// <summary>Stands in where a canvas finds no camera, and shows the window as it is.</summary>
    internal Camera PlainCamera => plainCamera ??= new SceneObject("Plain camera", null).Add<Camera>();

    /// <summary>The cameras that show the window, and then all canvases, each back to front.</summary>
    internal (List<Camera> Cameras, List<Canvas> Canvases) Order()
    {
        if (isRestructured)
        {
            isRestructured = false;
            var count = 0;
            foreach (var scene in Run.Scenes.All)
                foreach (var root in scene.RootList)
                    Number(root, null, ref count);
        }
        Sort(cameras, static (a, b) => a.Depth.CompareTo(b.Depth));
        Sort(canvases, Canvas.Compare);
        eyes.Clear();
        foreach (var camera in cameras)
            if (camera.Target is null)
                eyes.Add(camera);
        if (eyes.Count == 0 || UsesPlainCamera())
            eyes.Add(PlainCamera);
        return (eyes, canvases);
    }

    private bool UsesPlainCamera()
    {
        if (plainCamera is not null)
            foreach (var canvas in canvases)
                if (canvas.Top.Space == CanvasSpace.Camera && canvas.Top.Camera == plainCamera)
                    return true;
        return false;
    }

    private static void Number(SceneObject item, Canvas? top, ref int count)
    {
        if (!item.ActiveInScene)
            return;
        if (item.Canvas is { } canvas)
        {
            top ??= canvas;
            canvas.Stand(top, count++);
        }
        foreach (var child in item.ChildList)
            Number(child, top, ref count);
    }

    /// <summary>Costs one look at each where the order has stayed, which is nearly always.</summary>
    private static void Sort<T>(List<T> items, Comparison<T> compare)
    {
        for (var i = 1; i < items.Count; i++)
        {
            var item = items[i];
            var at = i;
            for (; at > 0 && compare(items[at - 1], item) > 0; at--)
                items[at] = items[at - 1];
            if (at < i)
                items[at] = item;
        }
    }

    internal bool HasCamera(RenderTexture target)
    {
        foreach (var camera in cameras)
            if (camera.Target == target)
                return true;
        return false;
    }

    internal bool Shows(Camera camera, Canvas canvas) =>
        canvas.IsActive && canvas.IsPiece && camera.Sees.Has(canvas.Object.Layer) && canvas.Object.Layer != Layers.Invisible
        && (canvas.Top.Space == CanvasSpace.Camera ? canvas.Top.Camera == camera : camera != plainCamera || eyes.Count == 1)
        && (camera.Only is not { } only || canvas.Object.IsWithin(only));

    /// <summary>
    /// Lists what one camera sees, or else all cameras of a texture or of the window. Answers how many of the steps a camera
    /// keeps still.
    /// </summary>
    internal int Plan(List<Step> steps, RenderTexture? target, Camera? only)
    {
        var (window, _) = Order();
        var shown = target is null ? window : cameras;
        var still = 0;
        if (only is not null)
            Plan(steps, only);
        else
            for (var i = 0; i < shown.Count; i++)
                if (shown[i].Target == target)
                {
                    still = shown[i].KeepsStill ? steps.Count : still;
                    Plan(steps, shown[i]);
                }
        return still;
    }

    private void Plan(List<Step> steps, Camera camera)
    {
        // A recording may draw a texture on the way, and look at the order again.
        for (var i = 0; i < canvases.Count; i++)
            if (Shows(camera, canvases[i]) && camera.TryLookAt(canvases[i].Place.World, out var view))
                Plan(steps, canvases[i], in view);
    }

    private void Plan(List<Step> steps, Canvas canvas, in SKMatrix view)
    {
        var outer = Rests;
        Rests = canvas.Rests;
        foreach (var part in canvas.Recording)
            steps.Add(new Step(canvas, part.Picture, part.Veil, part.Veil is null ? view : view.PreConcat(part.View)));
        Rests = outer;
    }

    internal void Record(Canvas canvas, float alpha, List<Part> parts, List<Source> sources)
    {
        var recorder = idleRecorder ?? new Recorder();
        var outer = noting;
        (idleRecorder, noting) = (null, sources);
        try
        {
            recorder.Record(canvas, alpha, parts);
        }
        finally
        {
            (idleRecorder, noting) = (recorder, outer);
        }
    }

    /// <summary>The canvas that is being recorded shows this, and is recorded again when it changes.</summary>
    internal void Note(IChanging source)
    {
        var version = source.Refresh();
        if (noting is not null && (noting.Count == 0 || noting[^1].Item != source))
            noting.Add(new Source(source, version));
    }

    internal Surface NewSurface(int width, int height) =>
        Card is null ? new MemorySurface(width, height) : new CardSurface(Card, width, height);

    /// <summary>A frame without transparency, as the window's.</summary>
    internal Frame NewFrame(Surface surface, float scale = 1) => new(surface, Ground, scale);

    /// <summary>The picture that the window shows, or would show, now.</summary>
    internal Texture Picture()
    {
        var screen = Run.Screen;
        if (picture is null || picture.Surface.Width != screen.Width || picture.Surface.Height != screen.Height)
        {
            picture?.Dispose();
            picture = NewFrame(NewSurface(screen.Width, screen.Height));
        }
        picture.Draw(null);
        return new Texture(picture.Surface.Copy());
    }

    internal void End() => picture?.Dispose();

    internal void Add(Canvas canvas)
    {
        canvases.Add(canvas);
        isRestructured = true;
    }

    internal void Remove(Canvas canvas) => canvases.Remove(canvas);

    internal void Add(Camera camera)
    {
        cameras.Add(camera);
        Refit();
    }

    internal void Remove(Camera camera)
    {
        cameras.Remove(camera);
        Refit();
    }

    /// <summary>Something in the tree has another place.</summary>
    internal void Restructure() => isRestructured = true;

    /// <summary>Gives all canvases the size that the window and their cameras ask for.</summary>
    internal void Refit()
    {
        Order();
        for (var i = 0; i < canvases.Count; i++)
            canvases[i].Refit();
    }
}
