using System.Numerics;
using System.Text;
using R3;

namespace Engine;

/// <summary>A message from a page to the game, by a link like <c>external:open?url=…</c>.</summary>
public sealed record PageMessage(string Name, IReadOnlyDictionary<string, string> Arguments);

/// <param name="Status">Of the answer: pages that say what went wrong are pages too.</param>
public readonly record struct LoadedPage(string Address, int Status);

/// <summary>
/// Shows web pages of the game's own server in its rectangle, and loads them while it is hidden too. Links to the same server
/// stay in it, links of the scheme <see cref="Scheme"/> go to the game, and all others to the system's browser.
/// </summary>
public sealed class WebPage : ScrollView
{
    public const string Scheme = "external:";

    /// <summary>Seconds that a page may take.</summary>
    private const float Patience = 20;

    // More than a person would read. Longer answers are none of the game's pages.
    private const int LargestPage = 1 << 19;
    private const int LargestPicture = 8 << 20;
    private const int MostPixels = 16 << 20;

    private static readonly TimeSpan LongestReading = TimeSpan.FromSeconds(3);

    private readonly Subject<LoadedPage> loaded;
    private readonly Subject<string> failed;
    private readonly Subject<PageMessage> messages;
    private readonly List<IDisposable> loads = [];
    private PageSheet sheet = null!;
    private Uri? present;

    public WebPage()
    {
        Bounds = ScrollBounds.Clamped;
        (loaded, failed, messages) = (NewStream<LoadedPage>(), NewStream<string>(), NewStream<PageMessage>());
        Own(Disposable.Create(this, static page => page.Cancel()));
    }

    /// <summary>Each page that has come, before it is first seen.</summary>
    public Observable<LoadedPage> Loaded => loaded;

    /// <summary>The address of each page that did not come in time. What was there before stays.</summary>
    public Observable<string> Failed => failed;

    public Observable<PageMessage> Messages => messages;

    public void Load(string address)
    {
        Cancel();
        if (!Uri.TryCreate(address, UriKind.Absolute, out var target) || target.Scheme is not ("http" or "https"))
        {
            Fail(address, "it is no web address");
            return;
        }
        loads.Add(Run.Web.Get(address, answer => Take(target, answer), LargestPage));
        loads.Add(Observable.Timer(TimeSpan.FromSeconds(Patience), Run.Current.RealTime).Subscribe(_ =>
        {
            Cancel();
            Fail(address, "nothing came in time");
        }));
    }

    private void Take(Uri target, WebRequest answer)
    {
        if (answer.Status == 0)
        {
            Cancel();
            Fail(answer.Address, answer.Error);
            return;
        }
        loads.Add(Run.Errands.Send("read page", async token =>
        {
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(token);
            patience.CancelAfter(LongestReading);
            return await PageReader.Read(Encoding.UTF8.GetString(answer.Body), patience.Token);
        }, page =>
        {
            Cancel();
            Show(target, page);
            loaded.OnNext(new LoadedPage(answer.Address, answer.Status));
        }, error =>
        {
            Cancel();
            Fail(answer.Address, error.Message);
        }));
    }

    private void Fail(string address, string reason)
    {
        sheet?.Press(null);
        // The query of an address tells who the player is.
        Run.Log.Error($"Page {address.Split('?')[0]}: {reason}");
        failed.OnNext(address);
    }

    private void Cancel()
    {
        foreach (var load in loads)
            load.Dispose();
        loads.Clear();
    }

    private void Show(Uri address, PageBlock page)
    {
        present = address;
        _ = Content;
        sheet.Show(page);
        VerticalPosition = 1;
        GoTo(address.Fragment);
        // Pictures come from where the page does; others would learn who reads it.
        var pictures = PicturesOf(page).Distinct().Where(name => Uri.TryCreate(address, name, out var source) && IsNear(source));
        Fetch(new Queue<string>(pictures), MostPixels);
    }

    /// <summary>Fetches one picture after another, as long as there is room for them.</summary>
    private void Fetch(Queue<string> pictures, int room)
    {
        if (room > 0 && pictures.TryDequeue(out var name))
            loads.Add(Run.Web.Get(new Uri(present!, name).AbsoluteUri, answer => loads.Add(Texture.Decode(answer.Body, picture =>
            {
                if (picture is not null)
                    sheet.Add(name, picture);
                Fetch(pictures, room - (picture?.Width * picture?.Height ?? 0));
            })), LargestPicture));
    }

    private static IEnumerable<string> PicturesOf(PageBlock block) =>
        block.Children.SelectMany(PicturesOf).Concat(block is { Kind: "img", Address.Length: > 0 } ? [block.Address] : []);

    // Links

    private bool IsNear(Uri target) => present is not null && target.GetLeftPart(UriPartial.Authority) == present.GetLeftPart(UriPartial.Authority);

    protected override void PointerDown(PointerEvent e) => sheet.Press(e.World);

    protected override void PointerUp(PointerEvent e) => sheet.Press(null);

    protected override void DragBegan(PointerEvent e)
    {
        sheet.Press(null);
        base.DragBegan(e);
    }

    protected override void PointerClicked(PointerEvent e)
    {
        if (sheet.LinkAt(e.World) is { } link)
            Follow(link, e.World);
    }

    private void Follow(string link, Vector2 finger)
    {
        if (link.StartsWith(Scheme, StringComparison.OrdinalIgnoreCase))
        {
            messages.OnNext(ReadMessage(link[Scheme.Length..]));
            return;
        }
        if (present is null || !Uri.TryCreate(present, link, out var target))
            return;
        if (link.StartsWith('#'))
        {
            GoTo(link);
        }
        else if (IsNear(target))
        {
            Load(target.AbsoluteUri);
            sheet.Press(finger);
        }
        else
        {
            Run.Platform.Browse(target.AbsoluteUri);
        }
    }

    /// <summary>Scrolls to the part that bears this name, written as <c>#name</c>.</summary>
    private void GoTo(string name)
    {
        if (name.Length > 1 && sheet.HeightOf(Uri.UnescapeDataString(name[1..])) is { } height)
            VerticalPosition = 1 - height / Math.Max(1, sheet.PreferredSize.Y - Viewport.Place.Height);
    }

    private static PageMessage ReadMessage(string text)
    {
        var parts = text.Split('?', 2);
        var arguments = new Dictionary<string, string>();
        foreach (var pair in parts.ElementAtOrDefault(1)?.Split('&') ?? [])
            if (pair.Split('=', 2) is [var name, var value])
                arguments[Uri.UnescapeDataString(name)] = Uri.UnescapeDataString(value);
        return new PageMessage(Uri.UnescapeDataString(parts[0].Trim('/')), arguments);
    }

    private protected override SceneObject MakeContent()
    {
        var made = new SceneObject("Sheet", null) { Parent = Object };
        sheet = made.Add<PageSheet>();
        LetGrow(made);
        return made;
    }
}
