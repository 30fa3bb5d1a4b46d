using BRIO.Load;

namespace BRIO
{
    /// <summary>
    /// Shows a picture that lies on the resource server by itself, and keeps it on this device. One that the server does not
    /// have ends with <paramref name="errorEvent"/>; only a bad connection is tried again.
    /// </summary>
    /// <param name="filePath">The picture's address.</param>
    /// <param name="fileName">The picture's name on this device; a new version needs a new name.</param>
    /// <param name="loadedEvent">Gets the picture.</param>
    /// <param name="errorEvent">Gets what went wrong instead.</param>
    public sealed class TextureRequestCommand(string filePath, string fileName, Action<Texture>? loadedEvent = null, Action<LoadException>? errorEvent = null)
        : LoadRequestCommandBase(filePath)
    {
        private LoadTextureRequest? request;

        public override void Request()
        {
            request = new LoadTextureRequest(fileName, new TextureLoaderFromWebRequest(CommandName, fileName), texture =>
            {
                Record(TextureLoaderFromWebRequest.Folder.PathOf(fileName));
                loadedEvent?.Invoke(texture);
            }, error =>
            {
                Run.Log.Error("TextureRequest エラー : " + error.Message);
                errorEvent?.Invoke(error);
            });
            AddRequest(request);
        }

        public override void Release(bool forceRelease = false)
        {
            if (request is not null)
                RemoveRequest(request);
            request = null;
        }

        private static void Record(string path)
        {
            var record = GameManager.Instance.DownloadData;
            if (record.TexturePathList.Contains(path))
                return;
            record.SetTexturePath(path);
            record.IsDirty = true;
        }
    }

    public static class TextureCacheChecker
    {
        /// <summary>Deletes pictures that nobody has looked at for some days.</summary>
        public static void Check(DownloadData data)
        {
            var folder = TextureLoaderFromWebRequest.Folder;
            foreach (var path in data.TexturePathList.ToArray())
            {
                // The folder of this device may have been another one.
                if (path.StartsWith(folder.Path, StringComparison.Ordinal) && folder.Has(path))
                {
                    if ((Run.Clock.UtcNow - folder.LastAccess(path)).Days < ResourcesConfig.ExpirationTextureDay)
                        continue;
                    ResourcesLog.Log(path + " の期限が切れました");
                    folder.Delete(path);
                }
                data.RemoveTexturePath(path);
                data.IsDirty = true;
            }
        }
    }
}

namespace BRIO.Load
{
    public sealed class LoadTextureRequest(string name, LoaderBase<Texture> loader, Action<Texture> completedEvent, Action<LoadException>? errorEvent)
        : LoadRequest<Texture>(name, loader, completedEvent, errorEvent)
    {
        public override bool IsOptional => true;
    }

    /// <summary>Reads a picture from this device, or fetches it when it is not there or damaged.</summary>
    public sealed class TextureLoaderFromWebRequest(string url, string name) : WebLoader<Texture>(url)
    {
        private const long LargestFile = 16 << 20;

        private readonly Folder folder = Folder;
        private readonly bool isKept = IsKept(name);

        public static Folder Folder => Run.Files.Cache.In("rawtextures");

        public override float Progress => isKept ? 1 : base.Progress;

        public override void Load(Action<Texture> completedEvent, Action<LoadException> errorEvent)
        {
            if (!folder.Has(name))
            {
                Download(completedEvent, errorEvent);
                return;
            }
            Then(Run.Errands.Send($"read {name}", () => folder.Read(name) is { } file ? Texture.Decode(file) : null, texture =>
            {
                if (texture is not null)
                    completedEvent(texture);
                else
                    Replace();
            }, _ => Replace()));

            void Replace()
            {
                folder.Delete(name);
                Download(completedEvent, errorEvent);
            }
        }

        private void Download(Action<Texture> completedEvent, Action<LoadException> errorEvent) =>
            Fetch(done => Run.Web.Get(FreshUrl, done, LargestFile), answer => Then(Run.Errands.Send($"keep {name}", () => Keep(answer.Body), texture =>
            {
                if (texture is not null)
                    completedEvent(texture);
                else
                    errorEvent(new LoadException(LoadErrorType.Null, Url));
            }, _ => errorEvent(new LoadException(LoadErrorType.Other, Url)))), errorEvent);

        private Texture? Keep(byte[] file)
        {
            if (Texture.Decode(file) is not { } texture)
                return null;
            try
            {
                folder.Write(name, file);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // Without room for it, it is fetched anew the next time.
            }
            return texture;
        }

        /// <summary>A name that leads out of the folder is refused when it is loaded.</summary>
        private static bool IsKept(string name)
        {
            try
            {
                return Folder.Has(name);
            }
            catch (ArgumentException)
            {
                return false;
            }
        }
    }
}
