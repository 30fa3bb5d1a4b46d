using System.Numerics;
using BRIO.BG;

namespace BRIO;

/// <summary>
/// The places behind the screens. A screen names in its markup the place that fits what one does there: Home is the agency, for decks
/// and things; Lesson the lesson room, where cards grow; Recording the booth; Collection the archive, for stories, albums and records;
/// Friend and Shop the room for guests, where the shop has its stall.
/// </summary>
public enum BackgroundType { None, Home, Edit, Story, Lesson, Recording, Collection, Portal, Friend, Shop, Others, Surprise, Delete = 900 }

/// <summary>
/// Keeps the one background that all screens stand on. A new one takes the old one's place under a still of it, which fades
/// away. Of several asked for in a row only the last one comes; whoever waits for one of the others goes on at once.
/// </summary>
public sealed class BackgroundManager : SingletonComponent<BackgroundManager>
{
    public const string TextureAssetBundleName = "Backgrounds/Background";
    public const int HeroineRoomOffset = 100;

    /// <summary>The backgrounds, by type.</summary>
    private static readonly int[] BackgroundIds = [0, 14, 4, 4, 3, 1, 5, 4, 4, 4, 4, 5];

    private Background? currentBackground;
    private Request? expected;
    private bool isRenderTextureMode;

    /// <summary>May be absent. One that is being deleted counts until it is gone.</summary>
    public Background? CurrentBackground => currentBackground;

    /// <summary>Changes with each other background.</summary>
    public string? CurrentBackgroundName => currentBackground.Exists() ? currentBackground.BackgroundName : null;

    /// <summary>Day 1, evening 2 or night 3 for the places that the player sees every day; the others look the same at any hour.</summary>
    public int GetMenuSubType(int id) => id is not (4 or 5 or 9 or 14) ? 1 : TimeManager.Instance.GetCurrentDateTime().Hour switch
    {
        >= 6 and < 16 => 1,
        16 or 17 => 2,
        _ => 3,
    };

    // Loading. The handle belongs to the caller, who releases it.

    public void Load(int id, int subId, Action<ResourceCommand<Background>> completedEvent, Action<Exception>? errorEvent)
    {
        var background = Handle(id, subId);
        background.LoadPrefab(_ => completedEvent(background), errorEvent);
    }

    public void Load(int id, Action<ResourceCommand<Background>> completedEvent, Action<Exception>? errorEvent) =>
        Load(id, GetMenuSubType(id), completedEvent, errorEvent);

    /// <summary>Completes without a handle for a type that has no picture.</summary>
    public void LoadType(BackgroundType type, Action<ResourceCommand<Background>?> completedEvent, Action<Exception>? errorEvent)
    {
        if (type is BackgroundType.None or BackgroundType.Delete)
            completedEvent(null);
        else
            Load(BackgroundIds[(int)type], completedEvent, errorEvent);
    }

    public void LoadHeroineRoom(int heroineId, Action<ResourceCommand<Background>> completedEvent, Action<Exception>? errorEvent) =>
        Load(heroineId + HeroineRoomOffset, completedEvent, errorEvent);

    // Changing. It is completed as soon as the new background stands there, and still fades in.

    public void Change(ResourceCommand<Background> background, int actionId,
        bool isBackgroundBlur, bool forceBlurChange, float fadeTime, Action? completedEvent, Action<Exception>? errorEvent) =>
        Change(background, shown => shown.SetActionId(actionId), isBackgroundBlur, forceBlurChange, fadeTime, completedEvent, errorEvent);

    public void Change(ResourceCommand<Background> background,
        bool isBackgroundBlur, bool forceBlurChange, float fadeTime, Action? completedEvent, Action<Exception>? errorEvent) =>
        Change(background, 0, isBackgroundBlur, forceBlurChange, fadeTime, completedEvent, errorEvent);

    public void Change(int id, int subId,
        bool isBackgroundBlur, bool forceBlurChange, float fadeTime, Action? completedEvent, Action<Exception>? errorEvent) =>
        Change(Handle(id, subId), isBackgroundBlur, forceBlurChange, fadeTime, completedEvent, errorEvent);

    public void Change(int id,
        bool isBackgroundBlur, bool forceBlurChange, float fadeTime, Action? completedEvent, Action<Exception>? errorEvent) =>
        Change(id, GetMenuSubType(id), isBackgroundBlur, forceBlurChange, fadeTime, completedEvent, errorEvent);

    public void ChangeType(BackgroundType type,
        bool isBackgroundBlur, bool forceBlurChange, float fadeTime, Action? completedEvent, Action<Exception>? errorEvent) =>
        Change(BackgroundIds[(int)type], isBackgroundBlur, forceBlurChange, fadeTime, completedEvent, errorEvent);

    /// <summary>Shows a picture that belongs to the caller, fitted to the design.</summary>
    public void ChangeTexture(Texture texture,
        bool isBackgroundBlur, bool forceBlurChange, float fadeTime, Action? completedEvent, Action<Exception>? errorEvent) =>
        Change(Plain, shown => shown.SetTexture(texture), isBackgroundBlur, forceBlurChange, fadeTime, completedEvent, errorEvent);

    /// <summary>The same over the whole screen, whatever the picture's own size is.</summary>
    public void ChangeTextureWithSize(Texture texture, Vector2 size,
        bool isBackgroundBlur, bool forceBlurChange, float fadeTime, Action? completedEvent, Action<Exception>? errorEvent) =>
        Change(Plain, shown => shown.SetTextureFull(texture), isBackgroundBlur, forceBlurChange, fadeTime, completedEvent, errorEvent);

    /// <summary>Without force, only where it would be another than before.</summary>
    public void ChangeBackgroundBlur(bool isBackgroundBlur, bool forceChange)
    {
        var ui = UIManager.Instance;
        if (forceChange || isBackgroundBlur != (ui.BackgroundBlur is not null))
            ui.BackgroundBlur = isBackgroundBlur ? BlurParam.CreateBackgroundParam(GameManager.Instance.SaveData.PowerSaving) : null;
    }

    /// <summary>The present one stays for this time, for whatever comes over it, and then goes.</summary>
    public void Delete(float fadeTime, bool isBackgroundBlur, bool forceBlurChange, Action? completedEvent)
    {
        var overtaken = expected;
        expected = null;
        if (currentBackground.Exists())
            currentBackground.Leave(fadeTime);
        ChangeBackgroundBlur(isBackgroundBlur, forceBlurChange);
        overtaken?.GiveWay();
        completedEvent?.Invoke();
    }

    public void SetScale(float scale)
    {
        if (currentBackground.Exists())
            currentBackground.Place.Scale = new Vector3(scale, scale, 1);
    }

    /// <summary>For a screen that lets the background's camera draw into a texture of its own: changes leave it alone.</summary>
    public void SetAsRenderTextureMode(bool isRenderTextureMode) => this.isRenderTextureMode = isRenderTextureMode;

    private static ResourceCommand<Background> Plain => new(ResourceType.Background, TextureAssetBundleName);

    private static ResourceCommand<Background> Handle(int id, int subId) => new(ResourceType.Background, id, subId);

    private void Change(ResourceCommand<Background> background, Action<Background> prepare,
        bool isBackgroundBlur, bool forceBlurChange, float fadeTime, Action? completedEvent, Action<Exception>? errorEvent)
    {
        var overtaken = expected;
        if (currentBackground.Exists() && !currentBackground.IsLeaving && currentBackground.AssetPath == background.AssetPath)
        {
            expected = null;
            Finish(currentBackground);
        }
        else
        {
            // A reference of its own: the caller may release the handle at any time.
            var own = new ResourceCommand<Background>(background.ResourceType, background.AssetPath);
            var request = expected = new Request(completedEvent);
            request.Load = own.LoadPrefab(template =>
            {
                if (expected != request)
                {
                    own.Release();
                    return;
                }
                expected = null;
                Finish(PutUp(template, own, fadeTime));
            }, error =>
            {
                if (expected != request)
                    return;
                expected = null;
                errorEvent?.Invoke(error);
            });
        }
        overtaken?.GiveWay();

        void Finish(Background placed)
        {
            prepare(placed);
            ChangeBackgroundBlur(isBackgroundBlur, forceBlurChange);
            completedEvent?.Invoke();
        }
    }

    private Background PutUp(Background template, ResourceCommand<Background> own, float fadeTime)
    {
        var still = fadeTime > 0 && !isRenderTextureMode && currentBackground.Exists()
            ? CameraManager.Instance.BackgroundCamera.Take(Run.Screen.Width, Run.Screen.Height) : null;
        if (currentBackground.Exists())
            currentBackground.GiveWay(fadeTime);
        currentBackground = template.Copy(Object);
        currentBackground.Hold(own);
        if (still is not null)
            currentBackground.ComeOutOf(still, fadeTime);
        return currentBackground;
    }

    /// <summary>A change whose background is still loading.</summary>
    private sealed class Request(Action? completedEvent)
    {
        public IDisposable? Load { get; set; }

        public void GiveWay()
        {
            Load?.Dispose();
            completedEvent?.Invoke();
        }
    }
}
