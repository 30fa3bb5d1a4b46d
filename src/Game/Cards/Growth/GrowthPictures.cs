using System.Numerics;

namespace BRIO.Menu.Card;

/// <summary>
/// Pictures of a card, and its heroine, for which an animation has to wait. The wait ends with its owner, and goes on without
/// what can't be had.
/// </summary>
internal sealed class GrowthPictures(Component owner)
{
    private int left;

    public GrowthPictures Add(ResourceCommand<Sprite> command, Image[] images)
    {
        left++;
        Disposable.Create(command.Release).AddTo(owner);
        command.Load(owner.Object, sprite =>
        {
            foreach (var image in images)
                image.Sprite = sprite;
            left--;
        }, _ => left--);
        return this;
    }

    public GrowthPictures Add(CardModel card, Vector2 size, Action<Live2DCharaController> come)
    {
        left++;
        Live2DManager.Instance.LoadTexture(card.HeroineMaster.Id, card.CostumeId, size, chara =>
        {
            Disposable.Create(chara.Release).AddTo(owner);
            chara.SetLipSync(true, 1, 1);
            come(chara);
            left--;
        }).AddTo(owner);
        return this;
    }

    public void Then(Action action) => owner.Once(() => left == 0, action);
}
