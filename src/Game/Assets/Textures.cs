using BRIO.Load;

namespace BRIO
{
    /// <summary>Shows a picture that lies on the resource server by itself, and keeps it on this device.</summary>
    /// <param name="filePath">Its address.</param>
    /// <param name="fileName">What it is called on this device; a new version needs a new name.</param>
    public sealed class TextureRequestCommand(string filePath, string fileName, Action<Texture>? loadedEvent = null, Action<LoadException>? errorEvent = null)
        : LoadRequestCommandBase(filePath)
    {
        private LoadTextureRequest? request;

        public override void Request()
        {
            request = new LoadTextureRequest(fileName, new TextureLoader(CommandName, fileName), texture =>
            {
                var record = GameManager.Instance.DownloadData;
                record.SetTexturePath(TextureLoader.Folder.PathOf(fileName));
                record.IsDirty = true;
                loadedEvent?.Invoke(texture);
            }, error =>
            {
                Run.Log.Error("TextureRequest エラー : " + error.Message);
                errorEvent?.Invoke(error);
            });
            AddRequest(request);
        }

        public override void Release(bool forceRelease)
        {
            if (request is not null)
                RemoveRequest(request);
            request = null;
        }
    }

    public static class TextureCacheChecker
    {
        /// <summary>Deletes pictures that nobody has looked at for some days.</summary>
        public static void Check(DownloadData data)
        {
            foreach (var path in data.TexturePathList.ToArray())
            {
                if (TextureLoader.Folder.Has(path))
                {
                    if ((Run.Clock.UtcNow - TextureLoader.Folder.LastAccess(path)).Days < ResourcesConfig.ExpirationTextureDay)
                        continue;
                    ResourcesLog.Log(path + " の期限が切れました");
                    TextureLoader.Folder.Delete(path);
                }
                data.RemoveTexturePath(path);
            }
        }
    }
}

namespace BRIO.Load
{
    public sealed class LoadTextureRequest(string name, LoaderBase<Texture> loader, Action<Texture> completedEvent, Action<LoadException>? errorEvent)
        : LoadRequest<Texture>(name, loader, completedEvent, errorEvent);

    /// <summary>Reads a picture from this device, or fetches it when it is not there or damaged.</summary>
    internal sealed class TextureLoader(string url, string name) : WebLoader<Texture>(url)
    {
        private const long LargestFile = 16 << 20;

        public static Folder Folder => Run.Files.Cache.In("rawtextures");

        public override void Load(Action<Texture> completedEvent, Action<LoadException> errorEvent)
        {
            if (Folder.Read(name) is not { } kept)
            {
                Download(completedEvent, errorEvent);
                return;
            }
            Then(Texture.Decode(kept, texture =>
            {
                if (texture is not null)
                {
                    completedEvent(texture);
                    return;
                }
                Folder.Delete(name);
                Download(completedEvent, errorEvent);
            }));
        }

        private void Download(Action<Texture> completedEvent, Action<LoadException> errorEvent) =>
            Fetch(done => Run.Web.Get(FreshUrl, done, LargestFile), answer => Then(Texture.Decode(answer.Body, texture =>
            {
                if (texture is null)
                {
                    errorEvent(new LoadException(LoadErrorType.Null, Url));
                    return;
                }
                Folder.Write(name, answer.Body);
                completedEvent(texture);
            })), errorEvent);
    }
}
