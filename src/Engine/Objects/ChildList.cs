namespace Engine;

/// <summary>The children that exist, in drawing order. They may be moved and destroyed while they are walked.</summary>
public readonly struct ChildList(List<SceneObject> all)
{
    public int Count
    {
        get
        {
            var count = 0;
            foreach (var _ in this)
                count++;
            return count;
        }
    }

    public SceneObject this[int index]
    {
        get
        {
            foreach (var child in this)
                if (index-- == 0)
                    return child;
            throw new ArgumentOutOfRangeException(nameof(index));
        }
    }

    public Enumerator GetEnumerator() => new(all);

    public struct Enumerator(List<SceneObject> all)
    {
        private int next;

        public SceneObject Current { get; private set; } = null!;

        public bool MoveNext()
        {
            // The last one has left the list: the others have moved up.
            if (next > 0 && (next > all.Count || all[next - 1] != Current))
                next--;
            while (next < all.Count)
            {
                var child = all[next++];
                if (child.IsGone)
                    continue;
                Current = child;
                return true;
            }
            return false;
        }
    }
}
