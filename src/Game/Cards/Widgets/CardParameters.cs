namespace BRIO;

/// <summary>The four parameters of a card, and perhaps their sum.</summary>
public sealed class CardParameters : Component
{
    [Authored] private Label? total;
    [Authored] private Label vital;
    [Authored] private Label unique;
    [Authored] private Label mental;
    [Authored] private Label talent;

    public void Init(ParameterModel model) => Each(model, static (label, value) => label.Text = $"{value}");

    /// <summary>Colours what is more or less than it was.</summary>
    public void Init(ParameterModel model, ParameterModel diff)
    {
        Init(model);
        Each(diff, static (label, value) => label.Gradient = UIManager.Instance.ColorPresetList.GetDiff(value, ColorPresetType.Main));
    }

    /// <summary>Shows the parameters on dark ground.</summary>
    public void InitBright(ParameterModel model, ParameterModel diff)
    {
        Init(model);
        Each(diff, static (label, value) => label.Gradient = UIManager.Instance.ColorPresetList.GetDiffBright(value, ColorPresetType.White));
    }

    private void Each(ParameterModel model, Action<Label, int> show)
    {
        if (total.Exists())
            show(total, model.Total);
        show(vital, model.Voice);
        show(unique, model.Technic);
        show(mental, model.Mental);
        show(talent, model.Charisma);
    }
}
