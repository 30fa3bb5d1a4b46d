using System.Collections;

namespace BRIO;

public static class AnimatorExtension
{
    /// <summary>A routine that waits until the state has been played or left, and then does something.</summary>
    public static IEnumerator WaitAnimationEnd(this Animator animator, string stateName, int layerIndex, Action? action)
    {
        while (animator.Exists() && animator.State(layerIndex) is { Time: < 1 } now && now.Name == stateName)
            yield return null;
        action?.Invoke();
        yield return null;
    }
}
