namespace BRIO;

public static class ListExtension
{
    /// <summary>Swaps each place with one drawn from the whole list, by the generator that the game shares.</summary>
    public static IList<T> Shuffle<T>(this IList<T> list)
    {
        for (var i = 0; i < list.Count; i++)
        {
            var other = Run.Random.Range(0, list.Count);
            (list[i], list[other]) = (list[other], list[i]);
        }
        return list;
    }
}
