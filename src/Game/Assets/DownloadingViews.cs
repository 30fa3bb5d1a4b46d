/*
 * Shows download progress as a plain bar, or as a full screen that adds the profiles of one unit's
 * heroines. UpdateView drives both from outside: alpha decides whether the view is shown, and the
 * number of downloads left sets the bar. For the main view, LoadSprites picks the unit and counts
 * the awaited pictures down until IsLoaded. From Show on, Updated moves to the next heroine after
 * each interval and has DownloadingProfilePage fill in her data. Release gives the pictures back.
 */
using BRIO.Load;

namespace BRIO;

/// <summary>A bar and a percentage.</summary>
[Needs(typeof(Group))]
public class DownloadingViewBase : Component
{
    [Authored] private Image progressBar;
    [Authored] private Label downloadCountText;

    public int TotalDownloadCount { get; private set; }

    public float Alpha { get => Object.Get<Group>()!.Alpha; private set => Object.Get<Group>()!.Alpha = value; }

    /// <summary>
    /// Makes the view transparent but leaves it active or not as it was; UpdateView sees to that.
    /// </summary>
    public void Initialize(int totalDownloadCount) => (Alpha, TotalDownloadCount) = (0, totalDownloadCount);

    public virtual void Show() => Object.Active = true;
    public virtual void Hide() => Object.Active = false;

    /// <param name="alpha">Without any, the view is gone.</param>
    /// <param name="left">How many downloads are left. More may have joined since the beginning.</param>
    public void UpdateView(float alpha, int left)
    {
        Alpha = alpha;
        if (Alpha <= 0)
        {
            Hide();
            return;
        }
        // Only on the change from hidden to shown. The main view's Show sets its timer back, so
        // calling it on each update would keep the heroines from taking turns.
        if (!Object.Active)
            Show();
        // The total only grows until the next Initialize. With a total of 10 and 4 left the bar
        // stands at 60 %; if 20 are left later, the total becomes 20 and the bar falls back to 0.
        // A total of 0 counts as finished.
        TotalDownloadCount = Math.Max(TotalDownloadCount, left);
        var share = TotalDownloadCount == 0 ? 1 : 1 - left / (float)TotalDownloadCount;
        progressBar.FillAmount = share;
        downloadCountText.Text = $"{share * 100:0.00}%";
    }
}

/// <summary>Fills the screen; the heroines of one unit introduce themselves in turn.</summary>
public sealed class MainDownloadingView : DownloadingViewBase
{
    [Authored] private TextureImage downloadImage;
    [Authored] private DownloadingProfilePage profile;
    [Authored] private Group[] profileCanvasGroupList = [];
    [Authored] private Image nextProfileBg;
    [Authored] private float heroineInterval = 10;
    [Authored] private float heroineFadeTime = 0.5f;

    private readonly ResourceCommand<Texture> background = new(ResourceType.Loading, 0);
    private ResourceCommand<Sprite>[] heroineSpriteCommand = [];
    private HeroineMasterModel[] showHeroineList = [];
    private Sprite?[] heroineSpriteList = [];
    /// <summary>
    /// Pictures still awaited. The 1 stands for the background, so IsLoaded is false before
    /// LoadSprites has run.
    /// </summary>
    private int loadCount = 1;
    private int nowIndex;
    private float shownSeconds;

    public bool IsLoaded => loadCount == 0;

    /// <summary>Loads the pictures of a unit that chance picks. One that can't be had is left out.</summary>
    public void LoadSprites()
    {
        background.Load(Object, texture =>
        {
            downloadImage.Texture = texture;
            loadCount--;
        }, Miss);
        var members = MasterModelManager.Instance.HeroineMasterList.Where(static heroine => heroine.UnitId > 0);
        var units = members.GroupBy(static heroine => heroine.UnitId).ToArray();
        // Without units only the background is awaited, and the empty list makes Show and Updated
        // leave out the profile.
        if (units.Length == 0)
            return;
        showHeroineList = [.. units[Run.Random.Range(0, units.Length)]];
        heroineSpriteList = new Sprite?[showHeroineList.Length];
        heroineSpriteCommand = Array.ConvertAll(showHeroineList, static heroine => new ResourceCommand<Sprite>(ResourceType.UpperBody, heroine.Id));
        // Raised for all heroines before the first of them loads, so a picture that arrives within
        // the call cannot end the wait too early.
        loadCount += heroineSpriteCommand.Length;
        for (var i = 0; i < heroineSpriteCommand.Length; i++)
        {
            // Each callback needs its own copy. The loop variable is shared and is past the last
            // slot when a late picture arrives.
            var index = i;
            heroineSpriteCommand[i].Load(Object, sprite =>
            {
                heroineSpriteList[index] = sprite;
                loadCount--;
            }, Miss);
        }
    }

    /// <summary>
    /// A picture that failed also counts as settled, or IsLoaded would never become true. A
    /// heroine's slot stays null, and the profile then hides her image.
    /// </summary>
    private void Miss(LoadException error)
    {
        Run.Log.Error(error.Message);
        loadCount--;
    }

    public override void Show()
    {
        base.Show();
        shownSeconds = 0;
        // The view may have been hidden in the middle of a fade, so the groups are made fully
        // visible again.
        foreach (var group in profileCanvasGroupList)
            group.Alpha = 1;
        profile.Object.Active = showHeroineList.Length > 0;
        if (showHeroineList.Length == 0)
            return;
        // The index is not set back, so a view that is shown again goes on with the heroine where
        // it stopped.
        nextProfileBg.Color = showHeroineList[nowIndex].ImageColor;
        ShowHeroine();
    }

    private void ShowHeroine() => profile.Init(showHeroineList[nowIndex], heroineSpriteList[nowIndex]);

    protected override void Updated()
    {
        shownSeconds += Run.Clock.RealDelta;
        if (shownSeconds < heroineInterval || showHeroineList.Length == 0)
            return;
        // Counts from the start of this change. With an interval of 10 and fades of 0.5 seconds, a
        // profile is fully visible for about 9.
        shownSeconds = 0;
        nowIndex = (nowIndex + 1) % showHeroineList.Length;
        // The background takes the next colour before the fade begins, while the profile is still
        // the previous one.
        nextProfileBg.Color = showHeroineList[nowIndex].ImageColor;
        for (var i = 0; i < profileCanvasGroupList.Length; i++)
        {
            // All groups fade side by side, but only the first exchanges the profile, once it has
            // faded out, so this happens once per change.
            var (group, isFirst) = (profileCanvasGroupList[i], i == 0);
            group.FadeTo(0, heroineFadeTime).InRealTime().Then(() =>
            {
                if (isFirst)
                    ShowHeroine();
                return group.FadeTo(1, heroineFadeTime).InRealTime();
            }).AddTo(this);
        }
    }

    /// <summary>
    /// Nothing in this class calls it, so whoever has the pictures loaded must also give them back.
    /// </summary>
    public void Release()
    {
        background.Release();
        foreach (var command in heroineSpriteCommand)
            command.Release();
    }
}

/// <summary>A heroine's profile, to read while files are downloaded.</summary>
public sealed class DownloadingProfilePage : Component
{
    [Authored] private Image heroineImage;
    [Authored] private Image heroineShadowImage;
    [Authored] private Image panelImage;
    [Authored] private Label heroineName;
    [Authored] private Label cv;
    [Authored] private Label age;
    [Authored] private Label birthday;
    [Authored] private Label constellation;
    [Authored] private Label workPlace;
    [Authored] private Label height;
    [Authored] private Label bloodType;
    [Authored] private Label favorite;
    [Authored] private Label birthPlace;
    [Authored] private Label hobby;

    public void Init(HeroineMasterModel model, Sprite? heroineSprite)
    {
        heroineImage.Sprite = heroineShadowImage.Sprite = heroineSprite;
        // A picture that could not be loaded arrives as null; both images are then switched off.
        heroineImage.Object.Active = heroineShadowImage.Object.Active = heroineSprite is not null;
        heroineShadowImage.Color = panelImage.Color = model.ImageColor;
        heroineName.Text = CreateHeroineNameString(model);
        cv.Text = model.CvName;
        // Makes the unit small: 17歳 keeps its 17 and gets a small 歳. A text without the unit, or
        // that begins with it, stays as it is.
        age.Text = CreateStressText(model.Age, "歳");
        birthday.Text = $"{model.BirthMonth}<size=24>月</size>{model.BirthDay}<size=24>日</size>";
        constellation.Text = model.ZodiacSign;
        workPlace.Text = model.WorkPlace;
        height.Text = $"{model.Height}<size=24>cm</size>";
        bloodType.Text = CreateStressText(model.BloodType, "型");
        (favorite.Text, birthPlace.Text, hobby.Text) = (model.Favorite, model.Birthplace, model.Hobby);
    }

    /// <summary>The name with its reading above it.</summary>
    public static string CreateHeroineNameString(HeroineMasterModel heroine)
    {
        return Read(heroine.FirstName, heroine.FirstNameReading) + Read(heroine.LastName, heroine.LastNameReading);

        // A name that equals its reading gets none. Otherwise the style is chosen by both lengths:
        // a name of 2 characters with a reading of 4 asks for S2P4, so each pair of lengths in the
        // data needs a style of that name.
        static string Read(string name, string reading) => name == reading ? name : $"{name}<style=S{name.Length}P{reading.Length}>{reading}</style>";
    }

    /// <summary>Writes the unit behind a value small.</summary>
    public static string CreateStressText(string text, string splitStr) =>
        text.IndexOf(splitStr, StringComparison.Ordinal) is > 0 and var at ? $"{text[..at]}<size=24>{splitStr}</size>" : text;
}
