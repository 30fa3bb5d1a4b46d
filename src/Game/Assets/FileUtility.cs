namespace BRIO;

/// <summary>Sizes as players read them, and work on whole folders of this device, by full paths below the data or the cache folder.</summary>
public static class FileUtility
{
    private static readonly string[] SizeUnit = ["B", "KB", "MB", "GB"];

    /// <param name="size">In units of <paramref name="scale"/>.</param>
    /// <param name="scale">0 for bytes, 1 for kilobytes and so on.</param>
    /// <param name="standardSize">The number of one unit that makes one of the next.</param>
    public static string ToReadableSize(double size, int scale = 0, double standardSize = 1024)
    {
        for (; size > standardSize && scale < SizeUnit.Length - 1; scale++)
            size /= standardSize;
        return $"{size:0.##} {SizeUnit[scale]}";
    }

    /// <summary>Answers whether the folder is new.</summary>
    public static bool SafeCreateDirectory(string path)
    {
        var folder = Run.Files.Holding(path);
        if (folder.HasFolder(path))
            return false;
        folder.MakeFolder(path);
        return true;
    }

    /// <summary>Makes one folder the same as another. What was in it is gone.</summary>
    public static void CopyDirectory(string srcPath, string destPath)
    {
        if ($"{srcPath}/".StartsWith($"{destPath}/", StringComparison.Ordinal) || $"{destPath}/".StartsWith($"{srcPath}/", StringComparison.Ordinal))
            throw new ArgumentException($"One lies in the other: {srcPath}, {destPath}");
        var (source, target) = (Run.Files.Holding(srcPath), Run.Files.Holding(destPath));
        DeleteDirectory(destPath);
        target.MakeFolder(destPath);
        foreach (var name in source.List(srcPath))
        {
            var (from, to) = (Path.Combine(srcPath, name), Path.Combine(destPath, name));
            if (source.HasFolder(from))
                CopyDirectory(from, to);
            else
                target.Write(to, source.Read(from));
        }
    }

    /// <summary>Deletes all files of a folder and of those below it.</summary>
    /// <param name="path">Need not exist.</param>
    /// <param name="isDeleteSelfDirectory">Without it, the empty folders stay.</param>
    public static void DeleteDirectory(string path, bool isDeleteSelfDirectory = true)
    {
        var folder = Run.Files.Holding(path);
        if (isDeleteSelfDirectory)
        {
            folder.Delete(path);
            return;
        }
        foreach (var name in folder.List(path))
            if (Path.Combine(path, name) is var item && folder.HasFolder(item))
                DeleteDirectory(item, false);
            else
                folder.Delete(item);
    }

    /// <summary>Each line as a map from the names in the first line. Commas always part; a line that is too short is an error.</summary>
    public static List<Dictionary<string, string>> CreateMapListFromCSV(TextAsset csvData)
    {
        string[][] lines = [.. csvData.Text.ReplaceLineEndings("\n").TrimEnd('\n').Split('\n').Select(static line => line.Split(','))];
        return [.. lines.Skip(1).Select((line, number) => line.Length >= lines[0].Length
            ? lines[0].Zip(line).ToDictionary(static field => field.First, static field => field.Second)
            : throw new FormatException($"{csvData.Name}: line {number + 2} has {line.Length} of {lines[0].Length} fields"))];
    }
}
