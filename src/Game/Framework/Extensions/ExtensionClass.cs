public static class ExtensionClass
{
    public static T GetOrAddComponent<T>(this Component component) where T : Component, new() => component.GetOrAdd<T>();

    /// <summary>Moves the object, or also everything below it, to the layer of this name.</summary>
    public static void SetLayer(this Component component, string layerName, bool isRecursively)
    {
        var layer = Layers.Of(layerName);
        if (layer < 0)
            Run.Log.Warning($"There is no layer '{layerName}' for {component}");
        else if (isRecursively)
            component.Object.SetLayer(layer);
        else
            component.Object.Layer = layer;
    }
}
