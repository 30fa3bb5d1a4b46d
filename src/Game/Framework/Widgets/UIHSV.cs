/*
 * Recolours a group of images through one material that they share. The setters just store
 * numbers; Updated writes them to the material, so a change shows with the next update.
 */
namespace BRIO;

/// <summary>Turns the hue of some images, and how strong and how bright their colours are.</summary>
public sealed class UIHSV : Component
{
    [Authored] private Material material = null!;
    [Authored] private Image[] images = [];
    [Authored] private float hue;
    [Authored] private float saturation = 1;
    [Authored] private float value = 1;
    private Material copyMaterial = null!;

    public void SetHue(float number) => hue = number;
    public void SetSaturation(float number) => saturation = number;
    public void SetValue(float number) => value = number;

    protected override void Created()
    {
        // Writing to a copy keeps the authored material, and whatever else uses it, unchanged.
        copyMaterial = material.Copy();
        foreach (var image in images)
            image.Material = copyMaterial;
    }

    protected override void Updated()
    {
        copyMaterial.Set("_Hue", hue);
        copyMaterial.Set("_Sat", saturation);
        copyMaterial.Set("_Val", value);
    }
}
