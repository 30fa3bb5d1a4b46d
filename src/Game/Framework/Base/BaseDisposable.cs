/// <summary>A base for what holds resources: each kind is freed once, by whoever disposes the object or by the runtime.</summary>
public abstract class BaseDisposable : IDisposable
{
    private bool disposed;

    ~BaseDisposable() => Dispose(isDestruct: true);

    public virtual void Dispose()
    {
        Dispose(isDestruct: false);
        GC.SuppressFinalize(this);
    }

    /// <param name="isDestruct">The runtime collects the object: what it refers to may be gone already.</param>
    protected void Dispose(bool isDestruct)
    {
        if (disposed)
            return;
        disposed = true;
        DisposeUnmanaged();
        if (!isDestruct)
            DisposeManaged();
    }

    protected virtual void DisposeUnmanaged() { }
    protected virtual void DisposeManaged() { }
}
