namespace BRIO;

/// <summary>Lets a popup come and go in one of twelve ways. An animation that is cut off or missing counts as over.</summary>
[Needs(typeof(Animator))]
[Needs(typeof(Group))]
public sealed class PopupController : Component
{
    public enum PopupAnimType { Left, Right, Top, Down, Scale, Fade }

    [Authored] private PopupAnimType animInType = PopupAnimType.Left;
    [Authored] private PopupAnimType animOutType = PopupAnimType.Right;

    private Animator animatorObj = null!;

    public bool IsOpenAnimEnd { get; set; }
    public bool IsCloseAnimEnd { get; set; }

    protected override void Created()
    {
        animatorObj = Get<Animator>()!;
        animatorObj.RealTime = true;
    }

    public void Open()
    {
        IsOpenAnimEnd = false;
        Play($"{animInType}In", OnOpened);
    }

    public void Close()
    {
        IsCloseAnimEnd = false;
        Play($"{animOutType}Out", OnClosed);
    }

    /// <summary>The popup shows from here on, whether something has faded it in or not.</summary>
    public void OnOpened()
    {
        if (!IsOpenAnimEnd && animatorObj.Animation is null)
            Get<Group>()!.Alpha = 1;
        IsOpenAnimEnd = true;
    }

    public void OnClosed() => IsCloseAnimEnd = true;

    private void Play(string state, Action ended)
    {
        animatorObj.Play(state);
        animatorObj.EndOf(state).Subscribe(_ => ended()).AddTo(this);
    }
}
