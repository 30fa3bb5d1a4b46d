namespace BRIO;

/// <summary>The first element with the smallest or largest key. An empty sequence is an error.</summary>
public static class IEnumerableExtension
{
    public static T FindMin<T, TKey>(this IEnumerable<T> self, Func<T, TKey> selector) => self.OrderBy(selector).First();
    public static T FindMax<T, TKey>(this IEnumerable<T> self, Func<T, TKey> selector) => self.OrderByDescending(selector).First();
}
