using System.Text;

namespace Quill;

/// <summary>
/// A record that outlasts the program: its fields as JSON, enciphered, in the preferences, under the name that its class
/// says with <see cref="SavedAsAttribute"/>.
/// </summary>
public abstract class JsonSaveData<T> where T : JsonSaveData<T>, new()
{
    private const string KeyNameFormat = "{0}-{1}";
    private const int BlockByteSize = 16;
    private const float SecondsToNextTry = 10;

    private float nextTry;

    /// <summary>The record has changes to save.</summary>
    public bool IsDirty { get; set; }

    private static string CipherKey => BasicConfig.Instance.EncryptHashKey[..16];

    /// <summary>The saved record, or a new one. One that can't be read is kept aside, for it may be the key that is wrong.</summary>
    public static T Load(int index)
    {
        var key = GetSaveDataKey(index);
        var saved = Run.Preferences.Get(key);
        if (saved.Length == 0)
            return new T();
        try
        {
            return DecryptSaveData(saved);
        }
        catch (Exception e)
        {
            Run.Log.Error($"Load Error: {typeof(T).FullName}: {e}");
            Run.Preferences.Set(FreeKeyBeside(key), saved);
            Run.Preferences.Delete(key);
            return new T();
        }
    }

    public static bool IsExist(int index) => Run.Preferences.Has(GetSaveDataKey(index));

    public static void Delete(int index)
    {
        Run.Preferences.Delete(GetSaveDataKey(index));
        Run.Preferences.Flush();
    }

    /// <summary>To be called in each frame. What can't be saved stays unsaved, and is tried again after a while.</summary>
    public void SaveChanges()
    {
        if (!IsDirty || Run.Clock.RealTime < nextTry)
            return;
        IsDirty = !Save(0);
        nextTry = IsDirty ? Run.Clock.RealTime + SecondsToNextTry : 0;
    }

    /// <summary>Whether it worked. If not, what was saved before stays.</summary>
    public bool Save(int index)
    {
        try
        {
            Run.Preferences.Set(GetSaveDataKey(index), EncryptSaveData());
        }
        catch (Exception e)
        {
            Run.Log.Error($"Save Error: {typeof(T).FullName}: {e}");
            return false;
        }
        Run.Preferences.Flush();
        return true;
    }

    /// <summary>Saves the record in the next frame.</summary>
    public async Task SaveAsync(int index)
    {
        await Task.Yield();
        Save(index);
    }

    public static string GetSaveDataKey(int index) =>
        Convert.ToBase64String(Encoding.UTF8.GetBytes(string.Format(KeyNameFormat, SavedAsAttribute.NameOf(typeof(T)), index)));

    public string EncryptSaveData()
    {
        var iv = Encrypter.GetIV(BlockByteSize * 8);
        return Convert.ToBase64String([.. iv, .. Encrypter.Encrypt(Json.WriteBytes(this), CipherKey, iv, BlockByteSize * 8)]);
    }

    public static T DecryptSaveData(string data)
    {
        var bytes = Convert.FromBase64String(data);
        return Json.ReadSaved<T>(Encrypter.Decrypt(bytes[BlockByteSize..], CipherKey, bytes[..BlockByteSize], BlockByteSize * 8));
    }

    private static string FreeKeyBeside(string key)
    {
        var number = 1;
        while (Run.Preferences.Has($"{key}.unread{number}"))
            number++;
        return $"{key}.unread{number}";
    }
}
