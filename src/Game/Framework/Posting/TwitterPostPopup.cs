using System.Text;

namespace BRIO;

/// <summary>A picture and the text that goes with it, before both are posted.</summary>
public sealed class TwitterPostPopup : BasePopup
{
    private const float ClickInterval = 0.5f;

    private static readonly Encoding Counted = Encoding.GetEncoding("Shift_JIS");

    [Authored] private int maxByteCount = 280;
    [Authored] private int shortageThreshold = 19;
    [Authored] private float basicImageRatio = 1334 / 750f;
    [Authored] private TextInput messageInputField;
    [Authored] private TextureImage rawImage;
    [Authored] private Label lengthText;
    [Authored] private Label screenNameText;
    [Authored] private Button tweetButton;

    /// <summary>The popup stays open until its caller closes it.</summary>
    public void Init(string screenName, string defaultMessage, Texture texture, Action<string> onTweeted)
    {
        var ratio = (float)texture.Width / texture.Height;
        if (ratio > basicImageRatio)
            rawImage.Place.Height *= basicImageRatio / ratio;
        else
            rawImage.Place.Width *= ratio / basicImageRatio;
        rawImage.Texture = texture;
        messageInputField.Text = defaultMessage;
        screenNameText.Text = screenName + " で認証中";
        this.Watch(() => messageInputField.Text, _ => OnMessageInputFieldValueChanged());
        tweetButton.OnClickAsObservableWithTime(ClickInterval).Subscribe(_ => onTweeted(messageInputField.Text)).AddTo(this);
    }

    /// <summary>Says how much room is left. The service decides whether it takes the text.</summary>
    public void OnMessageInputFieldValueChanged()
    {
        var left = maxByteCount - Counted.GetByteCount(messageInputField.Text);
        lengthText.Text = $"<color={(left > shortageThreshold ? "black" : "red")}>{left}</color>";
    }
}
