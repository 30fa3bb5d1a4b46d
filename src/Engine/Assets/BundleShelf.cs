namespace Engine;

/// <summary>A file that came with the program can't be read: only installing it anew helps.</summary>
public sealed class DamagedFileException(string file, Exception cause) : IOException($"{file} is damaged: {cause.Message}", cause);

/// <summary>Opens bundles from the built content, each with all that it needs, and once for all who ask.</summary>
/// <param name="folder">The built content.</param>
/// <param name="isAhead">Makes ready beside the frame loop what would hold up a frame.</param>
public sealed partial class BundleShelf(string? folder, bool isAhead)
{
    private readonly Dictionary<string, Bundle> open = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, List<(Action Done, Action<Exception> Failed)>> waiting = new(StringComparer.OrdinalIgnoreCase);

    // Opened out of the program's own content, for whoever asks at any time.
    private readonly HashSet<string> lasting = new(StringComparer.OrdinalIgnoreCase);

    public const string Extension = ".bundle";

    /// <summary>The bundle with the names of those that others can do without, one a line.</summary>
    public const string SparesName = "Spares";

    private HashSet<string>? spares;

    /// <summary>Whether those who need this bundle get along without it, should it be damaged: it only adorns, or is seen later.</summary>
    public bool IsSpare(string name)
    {
        spares ??= new(Run.Assets.BuiltIn<TextAsset>(SparesName)?.Text.Split('\n') ?? [], StringComparer.OrdinalIgnoreCase);
        return spares.Contains(name);
    }

    public bool IsOpen(string name) => open.ContainsKey(name);

    /// <summary>Whether it is open with all that it needs.</summary>
    public bool IsWhole(string name) => open.TryGetValue(name, out var bundle) && bundle.Needs.All(open.ContainsKey);

    /// <summary>Calls <paramref name="done"/> once the bundle and all that it needs are there: at once if they are.</summary>
    public void Open(string name, Action done, Action<Exception> failed)
    {
        Fetch(name, () =>
        {
            var left = open[name].Needs.Count + 1;
            Exception? error = null;
            foreach (var need in open[name].Needs)
                Fetch(need, Arrived, e =>
                {
                    if (!IsSpare(need))
                        error = e;
                    Arrived();
                });
            Arrived();

            void Arrived()
            {
                if (--left > 0)
                    return;
                if (error is null)
                    done();
                else
                    Fail(error);
            }
        }, Fail);

        void Fail(Exception reason)
        {
            if (reason is DamagedFileException && !IsSpare(name))
                Run.Application.Fail(reason);
            failed(reason);
        }
    }

    /// <summary>Opens a small bundle, with all that it needs, within this call. False if there is none of this name.</summary>
    public bool OpenNow(string name)
    {
        if (!open.ContainsKey(name) && !(folder is not null && File.Exists(PathOf(name))))
            return false;
        Add(name);
        foreach (var need in open[name].Needs)
            Add(need);
        return true;

        void Add(string bundle)
        {
            lasting.Add(bundle);
            if (open.ContainsKey(bundle))
                return;
            try
            {
                Put(bundle, Read(bundle));
            }
            catch (IOException e) when (bundle != name && IsSpare(bundle))
            {
                Run.Log.Exception(e);
            }
            catch (DamagedFileException e)
            {
                Run.Application.Fail(e);
                throw;
            }
        }
    }

    private void Put(string name, Bundle bundle)
    {
        // A bundle that was being read beside the frame loop may find its place taken.
        if (open.TryAdd(name, bundle))
            Run.Assets.Add(bundle);
        else
            bundle.Dispose();
    }

    private void Fetch(string name, Action done, Action<Exception> failed)
    {
        // Also one that was downloaded: who downloaded it may let go of it.
        lasting.Add(name);
        if (open.ContainsKey(name))
        {
            done();
            return;
        }
        if (waiting.TryGetValue(name, out var others))
        {
            others.Add((done, failed));
            return;
        }
        waiting[name] = [(done, failed)];
        Run.Errands.Send($"read {name}", () => Read(name), bundle =>
        {
            Put(name, bundle);
            End(name, null);
        }, error => End(name, error));
    }

    private Bundle Read(string name)
    {
        if (folder is null)
            throw new InvalidOperationException("This run has no content folder");
        using var stream = File.OpenRead(PathOf(name));
        try
        {
            return Bundle.Read(stream, isAhead);
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            throw new DamagedFileException(PathOf(name), e);
        }
    }

    private string PathOf(string name) => Path.Combine(folder!, name.ToLowerInvariant() + Extension);

    private void End(string name, Exception? error)
    {
        waiting.Remove(name, out var others);
        foreach (var (done, failed) in others!)
            try
            {
                if (error is null)
                    done();
                else
                    failed(error);
            }
            catch (Exception e)
            {
                // The others wait for the same bundle.
                Run.Log.Exception(e);
            }
    }
}
