namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>An item of the result, in its present until it is opened.</summary>
[Needs(typeof(Animator))]
public sealed class LessonActionItemIcon : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private SceneObject itemIconParent;
    [Authored] private Image presentImage;

    /// <summary>The pictures by the rank of the drop.</summary>
    [Authored] private SpriteList dropItemSpriteList;

    /// <summary>Plays the states Close, Open and Opened.</summary>
    public Animator Animator => Get<Animator>()!;

    public void Init(LessonActionObtainItemModel model)
    {
        itemIcon.Copy(itemIconParent).Init(model.ItemModel, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        presentImage.Sprite = dropItemSpriteList.Get(model.DropRank);
        Animator.Play("Close");
    }

    /// <summary>Called by the animation that opens the present.</summary>
    public void PlaySound() => LessonActionSceneSoundManager.Instance.PlaySe(LessonSe.lesson_016);
}
