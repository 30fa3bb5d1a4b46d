using R3;

namespace Engine;

/// <summary>
/// Plays the named states of an <see cref="Engine.Animation"/> on its object and everything below it. Whoever needs the
/// end of a state waits for <see cref="EndOf"/>, never for a call that the state makes: one that is cut off does not make it.
/// </summary>
public sealed class Animator : Component, IFrameRunnerWorkItem
{
    private Animation? animation;
    private AnimatorLayer[]? layers;
    private Stage? stage;
    private bool isRegistered;
    private bool wasHidden = true;

    /// <summary>Exchanging it starts all layers anew.</summary>
    [Authored] public Animation? Animation
    {
        get => animation;
        set
        {
            foreach (var layer in layers ?? [])
                layer.Report(all: true);
            animation = value;
            layers = null;
            if (IsActive)
                Restart();
        }
    }

    /// <summary>At 0 every state is a table of poses, chosen by the time that it is played from.</summary>
    [Authored] public float Speed { get; set; } = 1;

    /// <summary>Runs on while the game is paused, and no faster when it is hurried.</summary>
    [Authored] public bool RealTime { get; set; }

    public bool IsReady => IsCreated && animation is not null;

    /// <summary>The state that each layer plays; setting them takes the layers back to where they were, as if nothing had happened since.</summary>
    public AnimatorState[] States
    {
        get => Array.ConvertAll(Layers, static layer => layer.Now);
        set
        {
            for (var i = 0; i < Math.Min(value.Length, Layers.Length); i++)
                if (animation!.Layers[i].Find(value[i].Name) is { } state)
                    Layers[i].Return(state, value[i].Time);
        }
    }

    private AnimatorLayer[] Layers => layers ??= [.. animation?.Layers.Select(plan => new AnimatorLayer(this, plan)) ?? []];

    public AnimatorState State(int layer = 0) => layer < Layers.Length ? Layers[layer].Now : new AnimatorState("", 0);

    /// <summary>Stands in the state at once, and goes on from the next frame.</summary>
    /// <param name="state">The state's name, or <c>layer.state</c>.</param>
    /// <param name="layer">The first that has the state, unless given.</param>
    /// <param name="at">How much of it lies behind, from 0 to 1.</param>
    public void Play(string state, int layer = -1, float at = 0)
    {
        if (Find(state, ref layer) is { } found)
            Layers[layer].Play(found, at);
    }

    /// <summary>Plays the states that wait for this trigger.</summary>
    public void Trigger(string name)
    {
        var heard = false;
        if (CanPlay(name))
            foreach (var layer in Layers)
                heard |= layer.Trigger(name);
        if (!heard)
            Run.Log.Warning($"{this} does nothing on '{name}'");
    }

    /// <summary>Puts everything where it belongs at this moment, for who reads places in the next line.</summary>
    public void Evaluate()
    {
        foreach (var layer in Layers)
            layer.Pose();
    }

    /// <summary>
    /// One value when the state has been played to its end or another has taken its place; without a name, when any state
    /// has been played to its end. A state that can't be played counts as ended, so that nobody waits for ever.
    /// </summary>
    public Observable<AnimatorState> EndOf(string? state = null, int layer = -1) => Observable.Create<AnimatorState>(observer =>
    {
        var end = new EndOfState(observer, state?[(state.IndexOf('.') + 1)..]);
        var at = string.IsNullOrEmpty(state) ? Math.Max(0, layer) : layer;
        if (Find(string.IsNullOrEmpty(state) ? State(at).Name : state, ref at) is not null)
            Layers[at].Await(end);
        else
            end.Report(State(Math.Max(0, at)));
        return end;
    }, rawObserver: true); // else what follows it in a chain would end with it

    protected override void Activated()
    {
        if (wasHidden)
            Restart();
        if (isRegistered)
            return;
        isRegistered = true;
        Run.Current.Animate.Register(this);
    }

    protected override void Deactivated()
    {
        // Switched off by itself, it later goes on where it stands now.
        wasHidden = !Object.ActiveInScene;
        if (this.Exists())
            foreach (var layer in Layers)
                layer.Report(all: true);
    }

    private void Restart()
    {
        foreach (var layer in Layers)
            layer.Restart();
    }

    bool IFrameRunnerWorkItem.MoveNext(long frame)
    {
        if (!IsActive)
            return isRegistered = false;
        var seconds = (RealTime ? Run.Clock.RealDelta : Run.Clock.Delta) * Speed;
        var rests = Object.Rests;
        foreach (var layer in Layers)
        {
            if (rests && layer.CanRest)
                continue;
            layer.Move(seconds);
            layer.Report();
        }
        return true;
    }

    /// <summary>The clip, ready to be posed here at any time by whoever plays it: a layer, a timeline.</summary>
    internal BoundClip Bind(Clip clip) =>
        (stage ??= new Stage(Object, static mistake => Run.Log.Error(mistake.ToString()))).Bind(clip);

    /// <summary>Whether all that the animation names is there, as far as a template can tell.</summary>
    internal void Check(List<Mistake> mistakes)
    {
        var trial = new Stage(Object, mistakes.Add);
        foreach (var layer in animation?.Layers ?? [])
            foreach (var state in layer.States)
                trial.Bind(state.Clip);
    }

    private bool CanPlay(string what)
    {
        // Others may ask before its own turn to be activated has come.
        var can = this.Exists() && Enabled && Object.ActiveInScene && animation is not null;
        if (!can)
            Run.Log.Warning($"{this} is not active and can't play '{what}'");
        return can;
    }

    private Animation.State? Find(string name, ref int layer)
    {
        if (!CanPlay(name))
            return null;
        var (at, state) = animation!.Find(name, layer);
        if (state is null)
            Run.Log.Warning($"{this} has no state '{name}'");
        else
            layer = at;
        return state;
    }
}
