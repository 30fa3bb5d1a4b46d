namespace BRIO.Menu.Lesson;

/// <summary>
/// The lessons on the select screen, and the one that is chosen. The lists are fetched once for each visit; the choice
/// stays as long as the program runs.
/// </summary>
public sealed class LessonSelectSceneModel
{
    private static readonly RunLocal<Choice> Chosen = new(static () => new());

    /// <summary>Lessons of a kind that were fetched in this visit.</summary>
    private readonly Dictionary<LessonType, LessonProductModel[]> fetched = [];

    private sealed class Choice
    {
        public LessonType Type = LessonType.Main;
        public int NormalProductId, WeekProductId, HeroineId;
    }

    public LessonType LessonType { get; private set; } = Chosen.Value.Type;

    /// <summary>The lessons of the kind that is shown; empty until they are known.</summary>
    public LessonProductModel[] ProductList { get; private set; } = [];

    public int ProductId => LessonType == LessonType.Main ? Chosen.Value.NormalProductId : Chosen.Value.WeekProductId;
    public int HeroineId => Chosen.Value.HeroineId;
    public int ProductIndex => Array.FindIndex(ProductList, product => product.Id == ProductId);
    public LessonProductModel? Product => Array.Find(ProductList, product => product.Id == ProductId);

    /// <summary>Lets the next visit begin there.</summary>
    /// <param name="type">Without it, the kind stays.</param>
    /// <param name="productId">0: the work stays.</param>
    /// <param name="heroineId">0: the heroine stays.</param>
    public static void Choose(LessonType? type, int productId = 0, int heroineId = 0)
    {
        if (type == LessonType.Event)
            return;
        Chosen.Value.Type = type ?? Chosen.Value.Type;
        var model = new LessonSelectSceneModel();
        if (productId != 0)
            model.SetProduct(productId);
        if (heroineId != 0)
            model.SetHeroine(heroineId);
    }

    public void SetProduct(int productId)
    {
        if (LessonType == LessonType.Main)
            Chosen.Value.NormalProductId = productId;
        else
            Chosen.Value.WeekProductId = productId;
    }

    public void SetHeroine(int heroineId) => Chosen.Value.HeroineId = heroineId;

    /// <summary>Shows lessons of another kind. If they can't be had, everything stays as it is.</summary>
    public async Task RequestLessonIndex(LessonType lessonType)
    {
        if (!fetched.TryGetValue(lessonType, out var list))
        {
            var session = LessonModel.Instance;
            await session.RequestLessonIndex(lessonType);
            list = lessonType == LessonType.Week ? session.WeekLessonDataList : session.LessonDataList;
            if (list.Length == 0)
                throw NothingToLearn();
            fetched[lessonType] = list;
        }
        Show(lessonType, list);
    }

    private void Show(LessonType type, LessonProductModel[] list)
    {
        (LessonType, ProductList) = (type, list);
        Chosen.Value.Type = type;
        SettleChoice();
    }

    private static Api.NetworkException NothingToLearn()
    {
        var error = new Api.NetworkException();
        error.SetMessage("いまは受けられるレッスンがありません。");
        return error;
    }

    /// <summary>Corrects the choice: what was chosen before may be gone, or closed today, and the heroine is one of the other kind.</summary>
    private void SettleChoice()
    {
        var product = Product;
        if (LessonType == LessonType.Week)
            product = product?.IsEnableWeekLesson() == true ? product : Array.Find(ProductList, static lesson => lesson.IsEnableWeekLesson()) ?? product;
        else
            product ??= Array.FindLast(ProductList, static lesson => lesson.IsUnlock);
        product ??= ProductList[0];
        SetProduct(product.Id);
        if (!Array.Exists(product.LessonHeroineGroupList, group => group.HeroineId == HeroineId))
            SetHeroine(product.LessonHeroineGroupList[0].HeroineId);
    }
}
