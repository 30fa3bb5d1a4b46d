namespace BRIO.Menu.Lesson.LessonPreparation;

/// <summary>The chapter that was chosen, and what a deck would bring into its lesson.</summary>
public sealed class LessonPreparationSceneModel(LessonStageModel stage)
{
    private static LessonModel Session => LessonModel.Instance;

    public LessonStageModel SelectStageData { get; } = stage;

    /// <summary>The attribute of most of its turns; unknown if they are of all kinds alike.</summary>
    public AttributeType Trend { get; } = FindTrend(stage.AttributeGroupId);

    /// <summary>The bonus that the chapter can unlock, if there is one.</summary>
    public LinkBonusModel? UnlockableLinkBonusModel { get; } =
        Array.Find(UserModelManager.Instance.LinkBonusList, bonus => bonus.Id == stage.UnlockLinkBonusId);

    /// <summary>The link bonuses that can grow in the lesson with the deck on the screen.</summary>
    public LinkBonusModel[] LessonableLinkBonusList { get; private set; } = [];

    public void SetLessonableLinkBonusList(LessonDeckModel deckModel) =>
        LessonableLinkBonusList = UserModelManager.Instance.GetLessonableLinkBonusList(deckModel, UnlockableLinkBonusModel);

    /// <summary>Tells the session who goes. The chapter's own bonus comes along with any deck.</summary>
    public void SetDeck(LessonDeckModel deck) =>
        Session.SetDeck(deck, UnlockableLinkBonusModel is { } own ? LessonableLinkBonusList.Union([own]) : LessonableLinkBonusList);

    private static AttributeType FindTrend(int attributeGroupId)
    {
        var kinds = (MasterModelManager.Instance.GetLessonAttributeList(attributeGroupId) ?? [])
            .GroupBy(static row => row.Attribute, static row => row.Weight)
            .Select(static kind => (Attribute: kind.Key, Weight: kind.Sum())).OrderByDescending(static kind => kind.Weight).ToArray();
        return kinds.Length > 0 && kinds[0].Weight > kinds[^1].Weight ? kinds[0].Attribute : AttributeType.Unknown;
    }
}
