namespace BRIO;

/// <summary>An entry of a drum, and the value that it stands for.</summary>
public sealed class DrumScrollModel
{
    public int param;
    public string viewParam = "";
}

/// <summary>A drum on which the player turns an entry to the middle.</summary>
public sealed class DrumScrollView : WheelList<DrumScrollModel>
{
    private IDisposable? selections;
    private int nowIndex;

    public void Initialize(IReadOnlyList<DrumScrollModel> datas, Action<int>? onItemSelected, int startIndex)
    {
        Entries = datas;
        selections?.Dispose();
        selections = Selections.Subscribe(index =>
        {
            nowIndex = index;
            onItemSelected?.Invoke(index);
        });
        ScrollTo(startIndex, 0);
        Object.Active = true;
    }

    /// <summary>Other entries; the choice stays, or moves to the last one.</summary>
    public void UpdateData(IReadOnlyList<DrumScrollModel> datas)
    {
        Entries = datas;
        ScrollTo(Math.Min(nowIndex, datas.Count - 1), 0);
    }
}

/// <summary>A cell of the drum. Its animation is a table of poses from the top of the drum to its bottom.</summary>
public sealed class DrumScrollItem : WheelCell<DrumScrollModel>
{
    private const string Poses = "Base Layer.Scroll";

    [Authored] private Animator animator = null!;
    [Authored] private Label viewParam = null!;
    [Authored] private Color selectedTextColor = Color.White;
    [Authored] private Color offSelectedTextColor = new(127 / 255f, 127 / 255f, 127 / 255f);
    private float currentPosition;

    public override void UpdatePosition(float position)
    {
        if (!Object.ActiveInScene)
            return;
        currentPosition = position;
        animator.Play(Poses, at: position);
        animator.Speed = 0;
    }

    public override void UpdateContent(DrumScrollModel itemData)
    {
        viewParam.Text = itemData.viewParam;
        viewParam.Color = currentPosition is >= 0.495f and <= 0.505f ? selectedTextColor : offSelectedTextColor;
    }
}
