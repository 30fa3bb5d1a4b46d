namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The stories that can be read now.</summary>
public sealed class LessonActionUnlockStoryPopup : BasePopup
{
    [Authored] private Button submitButton;
    [Authored] private ScrollView scrollRect;
    [Authored] private LessonActionUnlockStoryListItem listItem;

    /// <param name="stories">The stories that are open now.</param>
    /// <param name="releaseEvent">Called once, when it begins to close.</param>
    /// <param name="submitEvent">The player wants to read them. It is called when the popup has gone.</param>
    public void Init(UnlockedStories stories, Action releaseEvent, Action? submitEvent)
    {
        AddCloseEvent(_ => releaseEvent());
        submitButton.Object.Active = !UserModelManager.Instance.IsNeedNavigation(NavigationId.Recording);
        this.OnTap(submitButton, () => Close(_ => submitEvent?.Invoke()));
        foreach (var story in stories.Main)
            Add().Init(story);
        foreach (var story in stories.Cards)
            Add().Init(story);
        if (stories.Lesson is { } lesson)
            Add().Init(lesson);
        foreach (var story in stories.Links)
            Add().Init(story);

        // The popup is only as high as they need.
        var rows = scrollRect.Content.Get<Column>()!;
        var count = scrollRect.Content.Children.Count;
        scrollRect.Place.Height = Math.Min(scrollRect.Place.Height, rows.Insets.Top + count * (listItem.Place.Height + rows.Spacing) + rows.Insets.Bottom);
    }

    private LessonActionUnlockStoryListItem Add() => listItem.Copy(scrollRect.Content);
}

/// <summary>A story: its kind, whose or what it is about, and its title.</summary>
public sealed class LessonActionUnlockStoryListItem : Component
{
    private const float DescriptionWidth = 574;
    private const float CardDescriptionWidth = 450; // beside the rarity

    [Authored] private Label storyTypeName;
    [Authored] private Label description;
    [Authored] private RarityIcons raritySprite;
    [Authored] private SceneObject storyNumberFrame;
    [Authored] private Label storyNumber;
    [Authored] private Label storyName;

    private static MasterModelManager Master => MasterModelManager.Instance;

    public void Init(StoryMainMasterModel story) =>
        Show("メインストーリー", Master.GetMainStoryChapter(story.Id, story.ChapterId)?.Title, story.ScenarioId, story.Title);

    public void Init(StoryCardMasterModel story)
    {
        Show("キャラエピソード", story.GetCardName(), 0, story.Title, CardDescriptionWidth);
        raritySprite.Object.Active = true;
        raritySprite.Init(Master.GetCard(story.CardMasterId)!, IsBlooming: false);
    }

    public void Init(StoryLessonMasterModel story) =>
        Show("レッスントーク", $"「{Master.GetProduct(story.ProductId)?.Name}」 {story.HeroineMaster?.FullName}", 0, story.Title);

    public void Init(StoryLinkMasterModel story) =>
        Show("リンクストーリー", Master.GetLinkBonus(story.LinkBonusId)?.Name, story.ScenarioId, story.Title);

    /// <param name="type">Its kind.</param>
    /// <param name="about">Shrinks where it is too long.</param>
    /// <param name="number">0 for none.</param>
    /// <param name="title">Its name.</param>
    /// <param name="width">The most that there is for <paramref name="about"/>.</param>
    private void Show(string type, string? about, int number, string title, float width = DescriptionWidth)
    {
        (storyTypeName.Text, description.Text, storyName.Text) = (type, about ?? "", $"「{title}」");
        (storyNumberFrame.Active, storyNumber.Text) = (number > 0, $"第{number}話");
        raritySprite.Object.Active = false;
        description.Place.Width = Math.Min(description.PreferredSize.X, width);
    }
}
