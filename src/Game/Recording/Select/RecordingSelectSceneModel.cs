namespace BRIO.Menu.Recording;

/// <summary>
/// The works that can be recorded, and the one that is chosen. The list is fetched for each visit; the choice stays as long as
/// the program runs.
/// </summary>
public sealed class RecordingSelectSceneModel
{
    private static readonly RunLocal<Choice> Chosen = new(static () => new());

    private sealed class Choice
    {
        public int ProductId, ChapterId;
        public LevelType Level;
    }

    public RecordingProductModel[] ProductList { get; private set; } = [];

    public int ProductId => Chosen.Value.ProductId;
    public int ChapterId => Chosen.Value.ChapterId;
    public LevelType LevelType => Chosen.Value.Level;

    public int ProductIndex => Array.FindIndex(ProductList, product => product.Id == ProductId);
    public RecordingProductModel Product => ProductList[ProductIndex];

    // A work that is closed has its chapters too, but none of them is chosen.
    public RecordingChapterModel RecordingChapter => Product.GetChapter(ChapterId);
    public RecordingStageModel RecordingLevel => RecordingChapter.GetLevel(LevelType);

    /// <summary>Lets the next visit begin with this work; 0 changes nothing.</summary>
    public static void Choose(int productId)
    {
        if (productId != 0)
            Chosen.Value.ProductId = productId;
    }

    /// <summary>Lets the next visit begin at this level, where it is open.</summary>
    public static void Choose(LevelType level) => Chosen.Value.Level = level;

    public async Task RequestRecordingIndex()
    {
        ProductList = await RecordingModel.Instance.RequestRecordingIndex();
        SetProduct((Array.Find(ProductList, product => product.Id == ProductId && product.IsUnlock)
            ?? Array.FindLast(ProductList, static product => product.IsUnlock) ?? ProductList[0]).Id);
    }

    /// <summary>Chapter and level stay where they are open; a closed work changes nothing about them.</summary>
    public void SetProduct(int productId)
    {
        Chosen.Value.ProductId = productId;
        if (!Product.IsUnlock)
            return;
        SetRecordingChapter(RecordingChapter.IsUnlock ? RecordingChapter : Product.GetUnlockLastRecordingChapter());
    }

    /// <summary>The level stays if it is open there.</summary>
    public void SetRecordingChapter(RecordingChapterModel chapter)
    {
        Chosen.Value.ChapterId = chapter.Id;
        SetLevel(RecordingLevel.IsUnlock ? RecordingLevel : chapter.GetUnLockMaxLevel());
    }

    public void SetLevel(RecordingStageModel level) => Chosen.Value.Level = level.Level;
}
