namespace LinqExtension;

/// <summary>
/// Like <see cref="BRIO.IEnumerableExtension"/>, with nothing for an empty sequence. Called by its full name, so that none is
/// taken for the other.
/// </summary>
public static class LinqExtension
{
    public static T? FindMin<T, TKey>(IEnumerable<T> self, Func<T, TKey> selector) => self.OrderBy(selector).FirstOrDefault();
    public static T? FindMax<T, TKey>(IEnumerable<T> self, Func<T, TKey> selector) => self.OrderByDescending(selector).FirstOrDefault();
}
