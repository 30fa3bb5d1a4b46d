/*
 * Gives the building the look of the hour. A watch on the scheduler's time of day calls Change,
 * which fades sky, walls, clouds and timed images, and switches stars, lamps and timed objects
 * once the fade is over. The fades of pictures go through HousingImageFadeController, while
 * HousingCloud colours its own images and moves them along. HousingRandomObject stands apart from
 * the clock: it draws once, when it is created.
 */
namespace BRIO.Menu.Housing;

/// <summary>Lets the building look as the time of day has it: sky, clouds, walls, lamps and stars.</summary>
public sealed class HousingEnviromentManager : Component
{
    public sealed class TimeData
    {
        public TimeType TimeType { get; set; } = TimeType.Morning;
        public Sprite? SkySprite { get; set; }
        public Sprite? OfficeSprite { get; set; }
    }

    /// <summary>Something that is there at some times only.</summary>
    public sealed class TimeObject
    {
        public SceneObject? Object { get; set; }
        /// <summary>
        /// Tested bit by bit, so one entry can name several times of day.
        /// </summary>
        public TimeType TimeFlags { get; set; } = TimeType.Night;
    }

    /// <summary>A picture that an image shows from some time on.</summary>
    public sealed class TimeImage
    {
        public Image? Image { get; set; }
        public Sprite? Sprite { get; set; }
        public TimeType TimeFlags { get; set; } = TimeType.Night;
    }

    /// <summary>Seconds from one look to the next.</summary>
    [Authored] private float changeTime = 5;

    [Authored] private TimeData[] skyDataList = [];
    [Authored] private HousingCloud cloud;
    [Authored] private SceneObject star;
    [Authored] private Image skyImage;
    [Authored] private Image officeImage;
    [Authored] private SceneObject[] lightObjects = [];
    [Authored] private TimeObject[] timeObjectList = [];
    [Authored] private TimeImage[] timeImageList = [];
    private bool isInitialized;

    /// <summary>Comes at once as it is now, and follows the clock from then on.</summary>
    public void Init() => this.Watch(static () => HousingScheduler.Instance.GetTimeType(), Change);

    private void Change(TimeType type)
    {
        // The first change takes no time, so the building opens in its present look instead of
        // fading into it. The flag must be read before it is set.
        var duration = isInitialized ? changeTime : 0;
        isInitialized = true;
        // A time without an entry leaves sky and walls as they are; clouds, images and objects
        // still follow it.
        if (Array.Find(skyDataList, data => data.TimeType == type) is { } data)
        {
            HousingImageFadeController.Do(skyImage, data.SkySprite, duration);
            HousingImageFadeController.Do(officeImage, data.OfficeSprite, duration);
        }
        cloud.SetTime(type, duration);
        ChangeTimeImage(type, duration);
        // Lamps, stars and objects go on or off in one stroke, so they wait until the new sky is
        // fully there. Without a fade there is nothing to wait for.
        if (duration == 0)
            Switch(type);
        else
            this.After(duration, () => Switch(type));
    }

    private void Switch(TimeType type)
    {
        star.Active = type == TimeType.Night;
        ChangeLight(type);
        ChangeTimeObject(type);
    }

    public void ChangeLight(TimeType type)
    {
        foreach (var light in lightObjects)
            light.Active = type == TimeType.Night;
    }

    public void ChangeTimeObject(TimeType type)
    {
        foreach (var item in timeObjectList)
            item.Object!.Active = (item.TimeFlags & type) != 0;
    }

    public void ChangeTimeImage(TimeType type, float duration)
    {
        // An entry that doesn't match leaves its image alone. A picture that should come back by
        // day therefore needs an entry of its own for the day.
        foreach (var item in timeImageList)
            if ((item.TimeFlags & type) != 0)
                HousingImageFadeController.Do(item.Image!, item.Sprite, duration);
    }
}

/// <summary>Clouds that drift by, in the colours of the hour.</summary>
public sealed class HousingCloud : Component
{
    public sealed class TimeData
    {
        public TimeType TimeType { get; set; } = TimeType.Morning;
        public Color Color { get; set; } = Color.White;
    }

    [Authored] private TimeData[] dataList = [];
    [Authored] private Image[] imageList = [];

    /// <summary>In lengths of the picture a second.</summary>
    [Authored] private float speed = 5;

    public void SetTime(TimeType type, float duration)
    {
        // Without a colour for this time the clouds keep the one they have.
        if (Array.Find(dataList, data => data.TimeType == type) is not { } data)
            return;
        foreach (var image in imageList)
            image.ColorTo(data.Color, duration);
    }

    protected override void Updated()
    {
        foreach (var image in imageList)
        {
            // A cloud past the width of this component starts again at minus its own width: with
            // 1000 for the component and 200 for the cloud, it goes from just over 1000 to -200.
            var (at, width) = (image.Place.OffsetX + speed * Run.Clock.Delta, image.Place.Width);
            image.Place.OffsetX = at > Place.Width ? -width : at;
        }
    }
}

/// <summary>Lets a picture turn into another.</summary>
public static class HousingImageFadeController
{
    public static void Do(Image image, Sprite? sprite, float duration)
    {
        // Already showing it, so no second image is laid over it.
        if (image.Sprite == sprite)
            return;
        if (duration <= 0)
        {
            image.Sprite = sprite;
            return;
        }
        // The new picture fades in on a child that fills the image and takes no touches, while the
        // old one stays whole beneath it.
        var fade = new SceneObject("FadeImage") { Parent = image.Object };
        fade.MoveFirst();
        fade.Place.Fill();
        var shown = fade.Add<Image>();
        (shown.Sprite, shown.Touchable, shown.Alpha) = (sprite, false, 0);
        shown.FadeTo(1, duration).Then(() =>
        {
            // The image takes the new picture before the child goes, so the old one doesn't flash
            // up in between.
            image.Sprite = sprite;
            fade.Destroy();
        });
    }
}

/// <summary>Shows one of some things, or none: another one at each visit.</summary>
public sealed class HousingRandomObject : Component
{
    public const int LotDenominator = 1000;

    public sealed class LotInfo
    {
        /// <summary>In thousandths.</summary>
        public int Rate { get; set; }

        public SceneObject? Obj { get; set; }
    }

    [Authored] private LotInfo[] infoList = [];

    protected override void Created()
    {
        var (drawn, sum) = (Run.Random.Range(0, LotDenominator), 0);
        // The rates are added up along the list until the sum reaches the number drawn, so the
        // order of the entries counts. With rates of 300 and 200, a draw of 450 takes the second;
        // a draw of 700 takes none, and all are hidden.
        var chosen = Array.Find(infoList, info => (sum += info.Rate) >= drawn);
        foreach (var info in infoList)
            if (info.Obj.Exists())
                info.Obj.Active = info == chosen;
    }
}
