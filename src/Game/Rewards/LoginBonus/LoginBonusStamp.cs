using System.Numerics;
using Quill;

namespace BRIO.Menu.LoginBonus;

/// <summary>The stamp on a day, and how it comes down there.</summary>
public sealed class LoginBonusStamp : Component
{
    private const string Get = "Get";
    private const float JumpTime = 0.25f, Jump = 0.025f;

    [Authored] private Animator animator;
    [Authored] private SceneObject stampObject;
    [Authored] private SceneObject particleObject;

    private SceneObject? paper;
    private bool hasHit;

    public void Show(bool isStamped) => (stampObject.Active, particleObject.Active) = (isStamped, false);

    /// <summary>Lets the stamp come down; at once if the player touches the screen.</summary>
    /// <param name="front">The place where the stamp lies over everything around.</param>
    /// <param name="onCompleted">The stamp sits.</param>
    public void PlayStampAnime(SceneObject front, Action onCompleted)
    {
        Object.SetParent(front, keepOnScreen: true);
        paper = front.Parent;
        Show(true);
        var end = new SerialDisposable().AddTo(this);
        var tap = this.Once(static () => InputManager.IsBeganSingleTap, () =>
        {
            end.Dispose();
            animator.Play(Get, at: 1);
            if (!hasHit)
                Thump();
            onCompleted();
        });
        end.Disposable = animator.PlayAsObservable(Get).Subscribe(static _ => { }, _ =>
        {
            tap.Dispose();
            particleObject.Active = true;
            onCompleted();
        });
    }

    /// <summary>For its animation: it hits the paper, which jumps.</summary>
    private void Thump()
    {
        hasHit = true;
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.Stamp);
        if (paper.Exists())
            this.Tween(0, MathF.PI, JumpTime, time => paper.Place.Scale = new Vector3(1 - Jump * MathF.Sin(time))).Ease(Curve.Linear);
    }
}
