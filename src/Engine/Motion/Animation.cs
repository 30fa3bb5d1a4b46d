namespace Engine;

/// <summary>
/// The states that an <see cref="Animator"/> can play, by name, on one or more layers. Written as markup; see
/// <see cref="AnimationBuilder"/>.
/// </summary>
public sealed class Animation : Asset
{
    private readonly Dictionary<string, (int Layer, State State)> byName = [];

    internal Animation(IReadOnlyList<Layer> layers)
    {
        Layers = layers;
        for (var i = 0; i < layers.Count; i++)
            foreach (var state in layers[i].States)
            {
                byName.TryAdd(state.Name, (i, state));
                byName.TryAdd($"{layers[i].Name}.{state.Name}", (i, state));
            }
    }

    internal IReadOnlyList<Layer> Layers { get; }

    /// <summary>By name or <c>layer.state</c>; on the first layer that has it unless one is asked for.</summary>
    internal (int Layer, State? State) Find(string name, int layer = -1)
    {
        if (byName.TryGetValue(name, out var found) && (layer < 0 || found.Layer == layer))
            return found;
        return layer >= 0 && layer < Layers.Count ? (layer, Layers[layer].Find(name)) : default;
    }

    internal sealed record Layer(string Name, string? Start, IReadOnlyList<State> States)
    {
        public State? Find(string name) => States.FirstOrDefault(state => state.Name == name);
    }

    internal sealed record State(string Name, Clip Clip)
    {
        /// <summary>The states that may follow at the end: the first of these states that its layer has.</summary>
        public string[] Then { get; init; } = [];

        /// <summary>The trigger that starts it.</summary>
        public string? On { get; init; }

        /// <summary>Seconds in which it takes over from wherever things stand.</summary>
        public float Blend { get; init; }
    }
}
