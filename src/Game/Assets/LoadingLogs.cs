using Quill;

// The channels of the debug log that tell how content gets here.

namespace BRIO
{
    /// <summary>Queues and transfers.</summary>
    public static class LoadingLog
    {
        public static QuillDebug Debug => QuillDebug.GetQuillDebug("LoadingLog", true);
        public static void Log(object log) => Debug.AddLog(log);
        public static void LogError(object log) => Debug.AddLogError(log);
        public static void LogKey(string key, object log) => Debug.AddKey(key, log);
    }

    /// <summary>The resources that are loaded, and how many hold them.</summary>
    public static class ResourcesLog
    {
        public static QuillDebug Debug => QuillDebug.GetQuillDebug("ResourcesLog", true);
        public static void Log(object log) => Debug.AddLog(log);
        public static void LogKey(string key, object log) => Debug.AddKey(key, log);
    }

    /// <summary>Files of sounds and movies.</summary>
    public static class CRILog
    {
        public static QuillDebug Debug => QuillDebug.GetQuillDebug("CRILog", true);
        public static void Log(object log) => Debug.AddLog(log);
        public static void LogWarning(object log) => Debug.AddLogWarning(log);

        /// <summary>Players' builds keep it too.</summary>
        public static void LogError(object log)
        {
            if (QuillDebug.IsActiveLog)
                Debug.AddLogError(log);
            else
                Run.Log.Error(log.ToString()!);
        }
    }
}

namespace Quill.AssetBundle
{
    public static class AssetBundleLog
    {
        public static QuillDebug Debug => QuillDebug.GetQuillDebug("AssetBundleLog", true);
        public static void Add(object log) => Debug.AddLog(log);
        public static void Format(string format, params object[] logs) => Debug.AddLogFormat(format, logs);
        public static void LogKey(string key, object log) => Debug.AddKey(key, log);
    }
}
