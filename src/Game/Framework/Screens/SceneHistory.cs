namespace BRIO;

/// <summary>The screens that the player has come through, the oldest first.</summary>
public sealed class SceneHistory
{
    private readonly List<SequenceManager.SequenceContext> visited = [];

    public enum BackStep { Screen, Home, AskForTitle, AskToQuit }

    public IReadOnlyList<SequenceManager.SequenceContext> Visited => visited;

    /// <summary>A screen that is visited again forgets all that came after it.</summary>
    public void Record(SequenceManager.SequenceContext screen)
    {
        Release(screen.SceneType, screen.SceneIndex, screen.Progress);
        visited.Add(screen);
    }

    public void Release(SceneType sceneType) => Cut(visited.FindIndex(screen => screen.SceneType == sceneType));

    public void Release(SceneType sceneType, int sceneIndex, int progress) =>
        Cut(visited.FindIndex(screen => screen.IsRemove(sceneType, sceneIndex, progress)));

    public void Clear() => visited.Clear();

    /// <summary>Where "back" leads from here, and to which screen.</summary>
    public (BackStep Step, SequenceManager.SequenceContext Target) FindBack()
    {
        var first = visited.FindIndex(static screen => !screen.IsDontBack);
        if (first < 0)
            return (BackStep.AskToQuit, default);
        if (visited.Count - first < 2)
            return (visited[^1].SceneType == SceneType.Home ? BackStep.AskForTitle : BackStep.Home, default);
        return (BackStep.Screen, visited[..^1].FindLast(static screen => !screen.IsDontBack));
    }

    /// <summary>The player has come back from this screen to another scene.</summary>
    public void EndBack(SequenceManager.SequenceContext from)
    {
        visited.Remove(from);
        while (visited is [.., { IsDontBack: true }])
            visited.RemoveAt(visited.Count - 1);
    }

    public void Remove(SequenceManager.SequenceContext screen) => visited.Remove(screen);

    private void Cut(int from)
    {
        if (from >= 0)
            visited.RemoveRange(from, visited.Count - from);
    }
}
