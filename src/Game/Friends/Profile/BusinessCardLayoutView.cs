/*
 * Draws the player's card in one layout, from BusinessCardModel and the user's own data. Init
 * fills everything once, and SetView places the picture again when the player switches sides or
 * reverts. The comment shown is the unsaved one, while position and scale are handed in.
 * BusinessCardView reads them back from the scroll view and image of the layout in use.
 */
using System.Numerics;

namespace BRIO.Menu.Profile;

/// <summary>The card itself, in one of its layouts.</summary>
public sealed class BusinessCardLayoutView : Component
{
    [Authored] private Image cardImage;

    /// <summary>Moves the picture behind its window.</summary>
    [Authored] private ScrollView cardScrollRect;
    [Authored] private ScrollRectScaler scaler;
    [Authored] private Label favoriteHeroineName;
    [Authored] private Image[] heroineColorImages = [];
    [Authored] private Label playerName;
    [Authored] private DegreeIcon[] degreeIcons = [];
    [Authored] private Label rank;
    [Authored] private Label playerId;
    [Authored] private Label comment;
    [Authored] private Image gradeImage;
    [Authored] private SpriteList gradeSpriteList;

    private static BusinessCardModel Model => BusinessCardModel.Instance;

    public Image CardImage => cardImage;
    public ScrollView CardScrollRect => cardScrollRect;

    public void Init()
    {
        var user = UserModelManager.Instance;
        // Without a home deck, or with an empty one, the picture, heroine name and colours stay as
        // they were.
        if (user.HomeDeck?.CardList.FirstOrDefault() is { } card)
        {
            cardImage.Show(card.CardBResourceCmd, isFadeIn: false);
            favoriteHeroineName.Text = card.HeroineMaster.FullName;
            foreach (var image in heroineColorImages)
                image.Color = card.HeroineMaster.ImageColor;
        }
        (playerName.Text, rank.Text, playerId.Text) = (user.UserName, $"{user.Rank}", user.UserCode);
        SetDegree(Model.DegreeList);
        gradeImage.Sprite = gradeSpriteList.Get(Model.Grade);
        gradeImage.SetNativeSize();
        SetView(Model.CardPosition, Model.CardScale);
    }

    public void SetView(Vector2 cardPosition, float cardScale)
    {
        SetComment(Model.TempComment);
        cardImage.Place.Scale = new Vector3(cardScale, cardScale, 1);
        (cardScrollRect.HorizontalPosition, cardScrollRect.VerticalPosition) = (cardPosition.X, cardPosition.Y);
    }

    public void SetComment(string text) => comment.Text = text;

    /// <summary>
    /// Model.SetTempData must have run before this: SetView takes the comment from TempComment, so
    /// an edited text would otherwise stay on the card.
    /// </summary>
    public void RevertView() => SetView(Model.CardPosition, Model.CardScale);

    /// <summary>
    /// Icons without a title get null and hide, and titles beyond the icons are left out. With
    /// three icons and one title, the last two hide.
    /// </summary>
    public void SetDegree(DegreeModel[] titles)
    {
        for (var i = 0; i < degreeIcons.Length; i++)
            degreeIcons[i].Init(titles.ElementAtOrDefault(i), isNeedFade: true, DegreeEmptyType.Hide);
    }

    /// <summary>From now on the picture stays as it is.</summary>
    public void RemoveScaler()
    {
        scaler.StopObservable();
        scaler.Object.Destroy();
        cardScrollRect.Horizontal = cardScrollRect.Vertical = false;
    }
}
