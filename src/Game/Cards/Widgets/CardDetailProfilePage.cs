/*
 * Fills the profile page from a heroine's master data, and fades her picture in once it has
 * loaded. A card's page comes in through the inherited Init, which passes on only the heroine; the
 * other Init takes a heroine directly and can run again for another one. The static text helpers
 * build the rich text for names and units.
 */
namespace BRIO;

/// <summary>The profile of the card's heroine.</summary>
public sealed class CardDetailProfilePage : CardDetailPageBase
{
    private const float FadeTime = 0.25f;

    [Authored] private Image heroineImage;
    [Authored] private Image heroineShadowImage;
    [Authored] private Group heroineImageCanvasGroup;
    [Authored] private Label heroineName;
    [Authored] private Label cv;
    [Authored] private Label age;
    [Authored] private Label birthday;
    [Authored] private Label constellation;
    [Authored] private Label workPlace;
    [Authored] private Label height;
    [Authored] private Label bloodType;
    [Authored] private Label Favorite;
    [Authored] private Label birthPlace;
    [Authored] private Label hobby;
    [Authored] private Image panelImage;
    [Authored] private CardProfileColorChanger colorChanger;
    /// <summary>
    /// The fade now running or last run, null until a first picture has loaded. It is kept so that
    /// the next picture can stop it.
    /// </summary>
    private IDisposable? fade;

    public override void Init(CardModel model, CardDetailType type) => Init(model.HeroineMaster, isChangeShadowColor: false);

    public void Init(HeroineMasterModel model, bool isChangeShadowColor)
    {
        ShowPicture(model, isChangeShadowColor);
        heroineName.Text = CreateHeroineNameString(model);
        cv.Text = model.CvName;
        // The text is cut before the unit, so "17歳" gives 17 and a small 歳. Anything after the
        // unit is dropped; a text without it, or one that starts with it, stays whole.
        age.Text = CreateStressText(model.Age, "歳");
        birthday.Text = $"{model.BirthMonth}<size=24>月</size>{model.BirthDay}<size=24>日</size>";
        constellation.Text = model.ZodiacSign;
        workPlace.Text = model.WorkPlace;
        height.Text = $"{model.Height}<size=24>cm</size>";
        bloodType.Text = CreateStressText(model.BloodType, "型");
        Favorite.Text = model.Favorite;
        birthPlace.Text = model.Birthplace;
        hobby.Text = model.Hobby;
        panelImage.Color = model.ImageColor;
        // Her own colour can be too light to read.
        colorChanger.ChangeColor(model.FontColor);
    }

    private void ShowPicture(HeroineMasterModel model, bool isChangeShadowColor)
    {
        // An earlier fade has to end first, or it would go on raising the alpha that is set to 0
        // next.
        fade?.Dispose();
        heroineImageCanvasGroup.Alpha = 0;
        heroineImage.Show(new ResourceCommand<Sprite>(ResourceType.UpperBody, model.Id), isFadeIn: false, () =>
        {
            // The shadow borrows the sprite of the main picture, which is there only after
            // loading; hence the copy sits in the callback, before the fade shows both.
            heroineShadowImage.Sprite = heroineImage.Sprite;
            if (isChangeShadowColor)
                heroineShadowImage.Color = model.ImageColor;
            fade = heroineImageCanvasGroup.FadeTo(1, FadeTime);
        });
    }

    /// <summary>Her name with its reading above.</summary>
    public static string CreateHeroineNameString(HeroineMasterModel model) =>
        Read(model.FirstName, model.FirstNameReading) + Read(model.LastName, model.LastNameReading);

    /// <summary>
    /// The style's name is built from both lengths: a name of 2 characters with a reading of 3 uses
    /// S2P3. The text styles need an entry for each pair that occurs. A name equal to its reading
    /// gets none.
    /// </summary>
    private static string Read(string name, string reading) => name == reading ? name : $"{name}<style=S{name.Length}P{reading.Length}>{reading}</style>";

    /// <summary>Writes a unit smaller than its number. What does not begin with a number stays as it is.</summary>
    public static string CreateStressText(string text, string splitStr) =>
        text.IndexOf(splitStr, StringComparison.Ordinal) is > 0 and var at ? $"{text[..at]}<size=24>{splitStr}</size>" : text;
}

/// <summary>Texts that take the heroine's colour.</summary>
public sealed class CardProfileColorChanger : Component
{
    [Authored] private Label[] changeColorObjectList = [];

    /// <summary>
    /// Replaces the whole colour of each text, its alpha included.
    /// </summary>
    public void ChangeColor(Color color)
    {
        foreach (var text in changeColorObjectList)
            text.Color = color;
    }
}
