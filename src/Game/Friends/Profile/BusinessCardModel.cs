using System.Numerics;

namespace BRIO.Menu.Profile;

/// <summary>The player's card as it is saved, and what they are changing about it.</summary>
public sealed class BusinessCardModel : SingletonClass<BusinessCardModel>
{
    /// <summary>On which side the picture is.</summary>
    public enum BusinessCardLayoutType { Right = 1, Left }

    /// <summary>The server takes ten-thousandths.</summary>
    public const int ConvertCoef = 10000;

    private const int SmallestChange = 50;

    /// <summary>Which part of the picture is seen, from 0 to 1 each way.</summary>
    public Vector2 CardPosition { get; private set; }
    public float CardScale { get; private set; }
    public string Comment { get; private set; } = "";
    public BusinessCardLayoutType LayoutType { get; private set; }
    public DegreeModel[] DegreeList { get; private set; } = [];

    /// <summary>In the festival, from 1 for F to 7 for S.</summary>
    public int Grade { get; private set; }

    public string TempComment { get; private set; } = "";
    public BusinessCardLayoutType TempLayoutType { get; private set; }
    public bool IsPreview { get; private set; }

    /// <summary>Something was changed since the card was loaded, saved or reverted, even if it was changed back.</summary>
    public bool IsChanged { get; private set; }

    public async Task RequestIndex()
    {
        var data = await new Api.Businesscard().Send();
        CardPosition = new(ConvertToGameParam(data.card_position_x), ConvertToGameParam(data.card_position_y));
        (CardScale, Comment, LayoutType, Grade) = (ConvertToGameParam(data.card_scale), data.comment, (BusinessCardLayoutType)data.layout_type, data.grade);
        DegreeList = FriendModel.Degrees(data.degree_list);
        IsPreview = false;
        SetTempData();
    }

    /// <summary>Saves the card as the player has changed it.</summary>
    public async Task Save(Vector2 cardPosition, float cardScale)
    {
        var (x, y, scale) = (ConvertToServerParam(cardPosition.X), ConvertToServerParam(cardPosition.Y), ConvertToServerParam(cardScale));
        await new Api.BusinesscardUpdate(x, y, scale, TempComment, (int)TempLayoutType).Send();
        SetModelData(cardPosition, cardScale);
    }

    /// <summary>Forgets what the player has changed.</summary>
    public void SetTempData() => (IsChanged, TempComment, TempLayoutType) = (false, Comment, LayoutType);

    public void SetModelData(Vector2 cardPosition, float cardScale) =>
        (CardPosition, CardScale, Comment, LayoutType, IsChanged) = (cardPosition, cardScale, TempComment, TempLayoutType, false);

    public void SetTempComment(string comment) => TempComment = comment;
    public void SetTempLayoutType(BusinessCardLayoutType layoutType) => TempLayoutType = layoutType;
    public void SetCardPosition(Vector2 position) => CardPosition = position;
    public void SetPreview(bool isPreview) => IsPreview = isPreview;

    public static int ConvertToServerParam(float value) => (int)(value * ConvertCoef);
    public static float ConvertToGameParam(int value) => (float)value / ConvertCoef;

    public bool ChangeCheck(float positionX, float positionY, float cardScale) => IsChanged = IsChanged
        || !IsSameParam(positionX, CardPosition.X) || !IsSameParam(positionY, CardPosition.Y) || !IsSameParam(cardScale, CardScale)
        || TempComment != Comment || TempLayoutType != LayoutType;

    public static bool IsSameParam(float a, float b) => MathF.Abs(a - b) * ConvertCoef < SmallestChange;
}
