using ContentBuilder.Pictures;
using Engine;

namespace ContentBuilder.Pages;

/// <summary>Makes what the web server hands out from <c>content/Pages</c>: the pages as they are, drawings as pictures.</summary>
/// <remarks>
/// <c>policy/user.html</c> answers the address <c>policy/user</c>, and <c>news/1.html</c> the address <c>news?id=1</c>.
/// </remarks>
internal sealed class PageBuilder(string root, string output)
{
    private readonly List<Source> files = Source.All(Path.Combine(root, "Pages"));
    private readonly List<Mistake> mistakes = [];

    /// <summary>Builds the pages, and answers with their mistakes: links that lead nowhere, pictures that are not there.</summary>
    public List<Mistake> Build()
    {
        foreach (var file in files)
        {
            var bytes = file.Kind == ".svg" ? SvgDrawing.Draw(file) : File.ReadAllBytes(file.File);
            Files.Write(Path.Combine(output, "pages", file.Path + (file.Kind == ".svg" ? ".png" : file.Kind)), bytes);
            if (file.Kind == ".html")
                Check(file, PageReader.Read(File.ReadAllText(file.File), CancellationToken.None).Result);
        }
        return mistakes;
    }

    private void Check(Source page, PageBlock block)
    {
        foreach (var address in (block.Text?.Links.Select(static link => link.Address) ?? []).Append(block.Address))
            if (address.Length > 0 && new Uri(AddressOf(page), address) is { Host: Here } target && !files.Exists(file => AddressOf(file) == target))
                mistakes.Add(new Mistake($"content/Pages/{page.Path}.html", 1, $"nothing stands at '{address}'"));
        foreach (var child in block.Children)
            Check(page, child);
    }

    private const string Here = "pages";

    private static Uri AddressOf(Source file)
    {
        var path = file.Kind == ".svg" ? file.Path + ".png" : file.Path;
        var (folder, name) = (Path.GetDirectoryName(path), Path.GetFileName(path));
        return new Uri($"http://{Here}/{(int.TryParse(name, out _) ? $"{folder}?id={name}" : path)}");
    }
}
