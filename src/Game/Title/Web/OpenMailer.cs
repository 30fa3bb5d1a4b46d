/*
 * Joins a fixed questionnaire with facts about the player and the device, and hands it to the
 * platform as a mail's text.
 */
using System.Text;

namespace BRIO;

/// <summary>Begins a mail to the support in the player's mail program, with what the support needs to know.</summary>
public static class OpenMailer
{
    /// <summary>
    /// The blank last line makes the text end in a line break, so the first added entry starts on
    /// its own line.
    /// </summary>
    private const string Questions =
        """
        ■お問い合わせ内容通信状況（4G/Wi-Fi/LTE）：
        発生日時：
        発生箇所：
        詳細な内容：




        --------------------------------
        ↓ここから下の記載は削除されませんようお願いします。

        """;

    public static void Open(string title) => Run.Platform.Mail(ServiceConfig.Instance.SupportMail, title, Text());

    private static string Text()
    {
        var (player, device) = (UserModelManager.Instance, Run.Platform.Device);
        var text = new StringBuilder(Questions);
        Add("[登録ユーザー名]", player.UserName);
        Add("[ユーザーコード]", player.UserCode);
        Add("[型番]", device.Model);
        Add("[OS]", device.System);
        return text.ToString();

        void Add(string name, string value)
        {
            // An empty value drops its label too.
            if (value.Length > 0)
                text.Append(name).Append(value).Append('\n');
        }
    }
}
