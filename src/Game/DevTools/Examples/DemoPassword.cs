/*
 * Stores one user record in a local file, enciphered under a password, and opens it again. Whether
 * that file exists decides the whole screen: without it the decide button registers a user through
 * Save, with it the same button goes to Load. Begin redraws the fields and labels for the current
 * state, so it runs at the start, after a save and after a delete. SealedBytes defines the layout
 * of the file and checks the password before anything is deciphered.
 */
using System.Security.Cryptography;
using System.Text;
using BRIO;

namespace Quill.Example;

/// <summary>Keeps a record that only its password opens.</summary>
public sealed class DemoPassword : Component
{
    private const string FileName = "Quill/Basic/Examples/demo_password";

    public sealed class UserInfo
    {
        public string ID { get; set; } = "";
        public string UserName { get; set; } = "";
    }

    public sealed class User : PackerObject<User>
    {
        public UserInfo UserData { get; set; } = new();

        public override void Update(User data) => UserData = data.UserData;
    }

    [Authored] private TextInput userNameInputField;
    [Authored] private TextInput passwordInputField;
    [Authored] private Button decideButton;
    [Authored] private Button deleteButton;
    [Authored] private Label description;
    [Authored] private Label userNameText;

    private static bool IsSaved => Run.Files.Data.Has(FileName);

    protected override void Started()
    {
        // The file is looked up at each tap, so one handler serves both states.
        this.OnTap(decideButton, () =>
        {
            if (IsSaved)
                Load();
            else
                Save();
        });
        this.OnTap(deleteButton, () =>
        {
            Run.Files.Data.Delete(FileName);
            Begin();
        });
        // With no file yet, both fields must hold text before the button works, which keeps Save
        // from running with an empty name or password.
        this.Watch(() => IsSaved || IsFilledIn, canDecide => decideButton.Interactable = canDecide);
        Begin();
    }

    private bool IsFilledIn => userNameInputField.Text.Length > 0 && passwordInputField.Text.Length > 0;

    private void Begin()
    {
        var isSaved = IsSaved;
        (deleteButton.Interactable, userNameInputField.Interactable) = (isSaved, !isSaved);
        // Clearing the fields after a save means the password has to be typed again to load.
        userNameInputField.Text = passwordInputField.Text = userNameText.Text = "";
        description.Text = isSaved ? "パスワードを入力してユーザーデータをロードしてください" : "ユーザー名、パスワードを設定して、ユーザー情報を作成してください";
        passwordInputField.Placeholder = isSaved ? "設定したパスワードを入力" : "パスワードを設定してください";
        decideButton.Text = isSaved ? "ロード ユーザーデータ" : "ユーザー情報 登録";
    }

    private void Save()
    {
        Run.Log.Info("！！！ 暗号化 -> 保存 ！！！");
        var user = new User { UserData = new UserInfo { ID = RandomNumberGenerator.GetHexString(32), UserName = userNameInputField.Text } };
        Run.Files.Data.Write(FileName, SealedBytes.Seal(user.Data, passwordInputField.Text), isPrivate: true);
        Begin();
    }

    private void Load()
    {
        Run.Log.Info("！！！ 読込 -> 複合化 ！！！");
        // A file that can't be read becomes an empty array, which Open answers with null, so it
        // shows the same message as a wrong password.
        var packed = SealedBytes.Open(Run.Files.Data.Read(FileName) ?? [], passwordInputField.Text);
        passwordInputField.Text = "";
        userNameText.Text = packed is null ? "<color=red>パスワードが違います</color>" : $"<color=blue>{new User { Data = packed }.UserData.UserName}さん、こんにちは！</color>";
    }

    /// <summary>Each file has a salt of its own, then a seal that only the right password makes, then what it keeps.</summary>
    private static class SealedBytes
    {
        /// <summary>
        /// Salt and seal lengths are in bytes and fix the offsets in the file. Changing any of
        /// these values makes files written earlier unreadable.
        /// </summary>
        private const int KeySize = 256, BlockSize = 128, SaltLength = 32, SealLength = 32, Rounds = 100_000;

        public static byte[] Seal(byte[] plain, string password)
        {
            var salt = RandomNumberGenerator.GetHexString(SaltLength);
            var enciphered = EncrypterExtension.EncryptByPassword(password, salt, plain, KeySize, BlockSize);
            // The salt is 32 hex characters, one ASCII byte each. A file of 100 bytes thus holds
            // the salt at 0 to 31, the seal at 32 to 63 and the enciphered content at 64 to 99.
            return [.. Encoding.ASCII.GetBytes(salt), .. SealOf(enciphered, password, salt), .. enciphered];
        }

        /// <summary>The content of the file; nothing for another password, or a damaged file.</summary>
        public static byte[]? Open(byte[] file, string password)
        {
            // 64 bytes or fewer leave no room for content, and the slices below need the full
            // header.
            if (file.Length <= SaltLength + SealLength)
                return null;
            var (salt, enciphered) = (Encoding.ASCII.GetString(file, 0, SaltLength), file[(SaltLength + SealLength)..]);
            return CryptographicOperations.FixedTimeEquals(SealOf(enciphered, password, salt), file.AsSpan(SaltLength, SealLength))
                ? EncrypterExtension.DecryptByPassword(password, salt, enciphered, KeySize, BlockSize) : null;
        }

        /// <summary>
        /// The seal is an HMAC over the enciphered bytes, keyed from password and salt. A change to
        /// the password, the salt or the content therefore gives another seal, and Open returns
        /// null without deciphering.
        /// </summary>
        private static byte[] SealOf(byte[] enciphered, string password, string salt) =>
            HMACSHA256.HashData(Rfc2898DeriveBytes.Pbkdf2(password, Encoding.ASCII.GetBytes(salt), Rounds, HashAlgorithmName.SHA256, SealLength), enciphered);
    }
}
