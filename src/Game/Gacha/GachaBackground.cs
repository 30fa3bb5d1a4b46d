/*
 * Shows the pictures of one gacha, fading from each to the next. Change stops the old cycle, shows
 * the first picture and starts a timer if the gacha is active and has several. Next loads a
 * picture into the upper image and fades it in, and Settle then hands it to the lower one.
 */
namespace BRIO.Menu.Gacha;

/// <summary>The pictures behind a gacha, which take turns.</summary>
public sealed class GachaBackground : Component
{
    [Authored] private Image current;
    [Authored] private Image next;
    [Authored] private Option option = new();
    [Authored] private Label endTimeText;

    private readonly SerialDisposable turns = new();
    private readonly SerialDisposable picture = new();
    private readonly SerialDisposable fade = new();

    /// <summary>The times between two pictures and for the change, in seconds.</summary>
    public sealed class Option
    {
        /// <summary>
        /// Has to leave room for loading and FadeTime: a fade that is replaced before its end never
        /// settles its picture. The defaults leave 3.5 seconds for loading.
        /// </summary>
        public float Interval = 5;
        public float FadeTime = 1.5f;
    }

    public int Views { get; private set; }

    /// <summary>The picture that shows, or comes.</summary>
    public int View { get; private set; }

    protected override void Created()
    {
        Own(turns);
        Own(picture);
        Own(fade);
    }

    public void Change(GachaDataModel model, bool isActive)
    {
        // Stopped before anything else, or a running fade could still settle a picture of the
        // former gacha.
        turns.Disposable = fade.Disposable = null;
        var list = model.BackgroundList;
        (Views, View) = (list.Length, 0);
        if (list.Length > 0)
            Next(list[0], true);
        // Three pictures give the views 0, 1, 2, 0. Ticks during a rest are dropped before View
        // moves, so no picture is passed over.
        if (isActive && list.Length > 1)
            turns.Disposable = Observable.Interval(TimeSpan.FromSeconds(option.Interval), Run.Current.ScaledTime)
                .Where(_ => !Object.Rests).Subscribe(_ => Next(list[View = (View + 1) % list.Length], false));
        endTimeText.Text = model.CreateEndAtString();
        endTimeText.Object.Parent!.Active = isActive && model.HasTimeLimit;
    }

    public void Next(BannerModel model, bool isFirst) => picture.Disposable = model.LoadBanner(sprite =>
    {
        // The first picture has nothing to fade from and settles at once.
        if (isFirst)
        {
            Settle(sprite);
            return;
        }
        (next.Sprite, next.Color) = (sprite, Color.White with { A = 0 });
        fade.Disposable = next.FadeTo(1, option.FadeTime).Then(() => Settle(sprite));
    });

    private void Settle(Sprite? sprite)
    {
        (current.Sprite, current.Color, current.Enabled) = (sprite, Color.White, sprite is not null);
        (next.Sprite, next.Color) = (null, Color.White with { A = 0 });
    }
}
