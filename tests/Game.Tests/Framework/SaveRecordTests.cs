/*
 * Tests how save data is written to the preferences and read back, and the cipher functions below
 * it. Records are made through the nested Diary, while Decipher takes the stored text apart with
 * the platform's own AES, so a mistake made alike in writing and reading would still show. The
 * constructor configures a key; tests that need another, or none, call Configure again. What they
 * check is a storage format: changing it would make existing saves unreadable.
 */
using System.Security.Cryptography;
using System.Text;
using Engine;
using Quill;
using Xunit;

namespace Game.Tests.Framework;

public sealed class SaveRecordTests : FrameworkTest
{
    [SavedAs("a diary")]
    public sealed class Diary : JsonSaveData<Diary>
    {
        public string text = "";
        public int page = 7;
    }

    /// <summary>
    /// The name from the attribute, a hyphen and the number given to Save, written as Base64.
    /// </summary>
    private static readonly string StoredUnder = Convert.ToBase64String(Encoding.UTF8.GetBytes("a diary-0"));

    public SaveRecordTests() => Configure($"encryptHashKey=\"{Key}\"");

    /// <summary>Takes a stored value apart without the code that made it.</summary>
    private static byte[] Decipher(string stored, string key, PaddingMode padding)
    {
        // The first 16 bytes are the vector and the rest is the enciphered text. The length of the
        // key chooses the cipher: 16 characters for AES-128, 32 for AES-256.
        var bytes = Convert.FromBase64String(stored);
        using var aes = Aes.Create();
        aes.Key = Encoding.ASCII.GetBytes(key);
        return aes.DecryptCbc(bytes[16..], bytes[..16], padding);
    }

    [Theory]
    [InlineData(0, 32)]
    [InlineData(12, 32)]
    [InlineData(13, 48)]
    public void A_record_is_json_padded_with_zeros_and_enciphered_behind_its_vector(int length, int expected)
    {
        // The JSON around the text takes 20 bytes. With 12 characters it is exactly 32 and gets no
        // padding; with 13 it is 33 and is filled up to 48.
        var diary = new Diary { text = new string('x', length) };
        diary.Save(0);
        var first = Run.Preferences.Get(StoredUnder);
        diary.Save(0);
        var second = Run.Preferences.Get(StoredUnder);

        // Equal data must not give equal records, as each save draws a new vector; the deciphered
        // bytes are the same.
        Assert.NotEqual(first, second);
        // The first 16 characters of the configured key are used. No padding is removed here, so
        // that the zeros can be seen.
        var plain = Decipher(first, Key[..16], PaddingMode.None);
        Assert.Equal(expected, plain.Length);
        Assert.Equal($$"""{"text":"{{diary.text}}","page":7}""".PadRight(expected, '\0'), Encoding.UTF8.GetString(plain));
        Assert.Equal(plain, Decipher(second, Key[..16], PaddingMode.None));
        Assert.Equal(diary.text, Diary.Load(0).text);
    }

    [Fact]
    public void What_cannot_be_read_is_kept_aside()
    {
        Assert.Equal((7, false), (Diary.Load(0).page, Diary.IsExist(0)));
        new Diary { page = 1 }.Save(0);
        // Four Base64 characters are three bytes, so the text can still be decoded, but the vector
        // is shifted and the rest no longer fills whole blocks.
        var damaged = Run.Preferences.Get(StoredUnder)[4..];
        Run.Preferences.Set(StoredUnder, damaged);
        // The failed Load gives a new diary with its default page and clears the place, so
        // IsExist, which is asked after it, finds nothing.
        Assert.Equal((7, false), (Diary.Load(0).page, Diary.IsExist(0)));
        Assert.StartsWith($"Load Error: {typeof(Diary).FullName}: ", Assert.Single(Log));

        Run.Preferences.Set(StoredUnder, "no record");
        Diary.Load(0);
        // The first of these loads has already moved the value away, so the second finds no record
        // and logs nothing.
        Diary.Load(0);
        Assert.Equal(2, Log.Count);
        Assert.Equal((damaged, "no record"), (Run.Preferences.Get(StoredUnder + ".unread1"), Run.Preferences.Get(StoredUnder + ".unread2")));
    }

    [Fact]
    public void Without_a_configured_key_the_installation_makes_its_own()
    {
        var folder = Directory.CreateTempSubdirectory("save-").FullName;
        try
        {
            // The first run finds the default page 7 and saves 8. The second, in the same folder,
            // must read 8, which works only if the key made by the first was kept there.
            for (var page = 7; page < 9; page++)
                using (new Run(new RunOptions { DataFolder = folder }))
                {
                    // The constructor configured the earlier run, so this one needs its own
                    // configuration, without a key.
                    Configure("");
                    var diary = Diary.Load(0);
                    Assert.Equal(page, diary.page);
                    diary.page++;
                    diary.Save(0);
                }
            Assert.DoesNotContain("page", File.ReadAllText(Path.Combine(folder, "preferences.json")));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void Too_short_a_key_saves_nothing_and_says_so()
    {
        Configure("encryptHashKey='short'");
        // Save does not throw when the key cannot be used; it logs the error and leaves no record
        // behind.
        new Diary().Save(0);
        Assert.StartsWith("Save Error", Assert.Single(Log));
        Assert.False(Diary.IsExist(0));
    }

    [Theory]
    [InlineData(0, 16)]
    [InlineData(15, 16)]
    [InlineData(16, 32)]
    public void Messages_are_padded_by_their_own_rule(int length, int expected)
    {
        const string key = "0123456789abcdef0123456789abcdef";
        var plain = Enumerable.Range(1, length).Select(i => (byte)i).ToArray();
        var iv = Encrypter.GetIVForAES(128);
        var enciphered = Encrypter.EncryptByAES(plain, key, iv, 128);
        Assert.Equal(expected, enciphered.Length);
        // Unlike a save record, the result does not contain the vector, so it is put in front
        // here. The padding is PKCS7, which adds a whole block to a full one: 16 bytes become 32.
        Assert.Equal(plain, Decipher(Convert.ToBase64String([.. iv, .. enciphered]), key, PaddingMode.PKCS7));

        // DecryptByAES keeps the full length and leaves zeros where the padding was, so a caller
        // has to know the length or cut them off.
        Assert.Equal([.. plain, .. new byte[expected - length]], Encrypter.DecryptByAES(enciphered, key, iv, 128));
    }

    [Fact]
    public void A_password_makes_key_and_vector()
    {
        const string text = "秘密の日記";
        // 48 bytes are derived at once: the first 32 are the key, the last 16 the vector. Another
        // number of rounds or another hash would give other bytes for the same password.
        var bytes = Rfc2898DeriveBytes.Pbkdf2("word", "saltsalt"u8, 1000, HashAlgorithmName.SHA1, 48);
        using var aes = Aes.Create();
        aes.Key = bytes[..32];
        var expected = aes.EncryptCbc(Encoding.UTF8.GetBytes(text), bytes[32..], PaddingMode.Zeros);
        var enciphered = EncrypterExtension.EncryptByPassword("word", "saltsalt", text, 256, 128);
        Assert.Equal(Convert.ToBase64String(expected), enciphered);
        // The text is 15 bytes in UTF-8 and is filled with one zero, which comes back with it and
        // is trimmed here.
        Assert.Equal(text, EncrypterExtension.DecryptByPassword("word", "saltsalt", enciphered, 256, 128).TrimEnd('\0'));
    }
}
