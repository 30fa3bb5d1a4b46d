using System.Collections;

namespace Quill;

/// <summary>
/// Fetches a list of files one after the other, but only those that are missing or have another hash than the copy on the
/// device. The routine <see cref="Install"/> is one run; its results stay until the next.
/// </summary>
public sealed class FileInstaller
{
    private readonly List<InstallerData> installerDataList = [];
    private float nowFileInstallProgress;
    private float installProgress;

    /// <param name="filePath">The address of the file.</param>
    /// <param name="fileName">Also the preference that keeps its hash.</param>
    /// <param name="hash">Says which version is wanted; empty for any.</param>
    /// <param name="saveCurrentDirectoryFullPath">Where it is kept: the data folder or one below it.</param>
    public readonly record struct InstallerData(string filePath, string fileName, string hash, string saveCurrentDirectoryFullPath);

    /// <param name="responseCode">The answer's status; 0 if none came or the file could not be stored.</param>
    public readonly record struct ErrorHandler(string errorMessage, long responseCode, InstallerData installerData);

    /// <summary>A file that is on the device.</summary>
    /// <param name="bNewData">The file has been fetched in this run.</param>
    public sealed record InstallFileHandler(bool bNewData, InstallerData installerData, string deviceDownloadFileFullPath)
    {
        /// <summary>Opens the file; who gets a reader closes it.</summary>
        public bool OutputBinaryReqder(out BinaryReader? outputBinaryReader, out string outputErrorMessage)
        {
            (outputBinaryReader, outputErrorMessage) = (null, "");
            try
            {
                var file = Run.Files.Data.Open(deviceDownloadFileFullPath) ?? throw new FileNotFoundException(null, deviceDownloadFileFullPath);
                outputBinaryReader = new BinaryReader(file);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                outputErrorMessage = e.Message;
                return false;
            }
            QuillDebug.LogFormat("Read: {0}", deviceDownloadFileFullPath);
            return true;
        }
    }

    public List<InstallFileHandler> InstallFileHandlerList { get; } = [];
    public List<ErrorHandler> ErrorHandlerList { get; } = [];

    /// <summary>Called at the end of a run.</summary>
    public Action<FileInstaller>? OnEventInstallEnd { get; set; }

    /// <summary>From the first registration to the end of a run.</summary>
    public bool IsInstalled => installerDataList.Count > 0;

    public float InstallProgress =>
        installerDataList.Count == 0 ? 1 : Math.Clamp((installProgress + nowFileInstallProgress) / installerDataList.Count, 0, 1);

    public void RegisterInstallerData(string saveCurrentDirectoryFullPath, string webRequestUri, string fileName, string hash)
    {
        if (!string.IsNullOrEmpty(saveCurrentDirectoryFullPath) && !string.IsNullOrEmpty(webRequestUri))
            installerDataList.Add(new InstallerData(webRequestUri, fileName, hash, saveCurrentDirectoryFullPath));
    }

    public IEnumerator Install()
    {
        InstallFileHandlerList.Clear();
        ErrorHandlerList.Clear();
        installProgress = 0;
        if (installerDataList.Count == 0)
            yield break;
        for (var i = 0; i < installerDataList.Count; i++)
        {
            var data = installerDataList[i];
            if (FindPlace(data) is not { } path)
                continue;
            if (!IsUpdateFileHash(data) && Run.Files.Data.Has(path))
            {
                InstallFileHandlerList.Add(new InstallFileHandler(false, data, path));
                continue;
            }
            var request = Run.Web.Get(data.filePath);
            while (!request.IsDone)
            {
                nowFileInstallProgress = request.Progress;
                yield return null;
            }
            nowFileInstallProgress = 0;
            installProgress += request.Progress;
            Take(request, data, path);
        }
        installerDataList.Clear();
        OnEventInstallEnd?.Invoke(this);
    }

    /// <summary>A name that leads out of its folder is refused.</summary>
    private string? FindPlace(InstallerData data)
    {
        try
        {
            return Run.Files.Data.In(data.saveCurrentDirectoryFullPath).PathOf(data.fileName);
        }
        catch (ArgumentException e)
        {
            ErrorHandlerList.Add(new ErrorHandler(e.Message, 0, data));
            return null;
        }
    }

    private static bool IsUpdateFileHash(InstallerData data) => !string.IsNullOrEmpty(data.hash) && Run.Preferences.Get(data.fileName) != data.hash;

    private void Take(WebRequest request, InstallerData data, string path)
    {
        if (request.Error.Length > 0)
        {
            ErrorHandlerList.Add(new ErrorHandler(request.Error, request.Status, data));
            return;
        }
        try
        {
            Run.Files.Data.Write(path, request.Body);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            ErrorHandlerList.Add(new ErrorHandler(e.Message, 0, data));
            return;
        }
        if (!string.IsNullOrEmpty(data.hash))
        {
            Run.Preferences.Set(data.fileName, data.hash);
            Run.Preferences.Flush();
        }
        InstallFileHandlerList.Add(new InstallFileHandler(true, data, path));
    }
}
