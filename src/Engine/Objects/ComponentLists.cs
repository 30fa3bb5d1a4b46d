/*
 * Sorts activated components by the hooks their class overrides and runs those hooks phase by
 * phase. SceneObject.Settle passes a component to Join when it goes live; Start then drains the
 * waiting ones, while Update, LateUpdate and StepFixed each walk a Phase of their own.
 * Deactivation takes nothing out of these lists: a Phase skips inactive members and drops them
 * after its pass.
 */
using R3;

namespace Engine;

/// <summary>The active components of a run that want a call in each frame, by phase.</summary>
internal sealed class ComponentLists
{
    private readonly List<Component> starting = [];
    private readonly Phase updated = new(Component.CallUpdated);
    private readonly Phase lateUpdated = new(Component.CallLateUpdated);
    private readonly Phase stepped = new(Component.CallFixedStep);

    /// <summary>Called at each activation; a component that left in the meantime has dropped out by itself.</summary>
    public void Join(Component component)
    {
        var type = ComponentType.Of(component);
        if (!component.HasStarted && type.Starts)
            starting.Add(component);
        if (type.Updates)
            updated.Add(component);
        if (type.UpdatesLate)
            lateUpdated.Add(component);
        if (type.StepsFixed)
            stepped.Add(component);
    }

    public void Start()
    {
        // Count is read anew each round, so a component that joins during a Started hook still
        // starts in this pass.
        for (var i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            // Two activations before Start put a component in twice; HasStarted skips the second.
            // An inactive one is dropped unstarted and returns with its next Join.
            if (!component.IsActive || component.HasStarted)
                continue;
            component.HasStarted = true;
            SceneObject.Guard(component, Component.CallStarted);
        }
        starting.Clear();
    }

    public void Update() => updated.Step();
    public void LateUpdate() => lateUpdated.Step();

    public void StepFixed(Clock clock)
    {
        // Only the mini-game asks for fixed steps.
        if (stepped.Count > 0)
            clock.InSteps(StepOnce);
        Run.Input.EndFixedSteps(forget: stepped.Count == 0 || clock.Delta == 0);
    }

    private void StepOnce()
    {
        Run.Input.BeginFixedStep();
        stepped.Step();
    }

    private sealed class Phase(Action<Component> call)
    {
        private readonly List<Component> members = [];
        private readonly HashSet<Component> known = [];

        public int Count => members.Count;

        public void Add(Component component)
        {
            if (known.Add(component))
                members.Add(component);
        }

        public void Step()
        {
            var left = 0;
            // Components that join during the pass wait for the next one.
            var count = members.Count;
            for (var i = 0; i < count; i++)
            {
                var component = members[i];
                if (component.IsActive)
                    SceneObject.Guard(component, call);
                else
                    left++;
            }
            // Leaving known as well lets a later Join add the component again.
            if (left > 0)
                members.RemoveAll(component => !component.IsActive && known.Remove(component));
        }
    }
}
