using BRIO.Sound;

namespace BRIO.Menu.Card;

/// <summary>The scene in which a card grows: by training, on its board, beyond its limit, and in its skills.</summary>
public sealed class CardEnhance : Screen<Destination>
{
    [Authored] private CardEnhancePresenter presenter;

    protected override async Task Prepare(Destination to)
    {
        UserModelManager.Instance.FollowItems(this, OnItemUpdated);
        await CardEnhanceModel.Instance.RequestCardInfo();
        await ScreenStep.Await(this, CriSoundManager.Instance.CreateSceneSoundManager<CardEnhanceSceneSoundManager>(this).Load);
        presenter.Init();
    }

    /// <summary>The player has taken presents.</summary>
    private void OnItemUpdated(ItemType[] added, ItemType[] updated) => this.Perform(async () =>
    {
        await CardEnhanceModel.Instance.RequestMaterialInfo();
        presenter.OnItemAdded();
    });

    protected override void OnRelease() => CardEnhanceModel.Instance.Clear();
}

/// <summary>The sounds of growing, under the names of their cues.</summary>
public enum CardEnhanceSe { chara_001, chara_002, chara_003, chara_004, chara_005, chara_006, chara_007, chara_008, chara_009 }

public sealed class CardEnhanceSceneSoundManager : SceneSoundManagerBase
{
    private readonly CueSheetCommand se = new(CueSheetType.CharaSe);
    private readonly CueSheetCommand stepup = new(CueSheetType.CardStepupVoice);
    private readonly CueSheetCommand overlimit = new(CueSheetType.CardOverlimit);

    public static CardEnhanceSceneSoundManager? Instance => CriSoundManager.Find<CardEnhanceSceneSoundManager>();

    public void Load(Action onCompleted) => Load([se, stepup, overlimit], onCompleted);
    public void PlaySe(CardEnhanceSe seType) => PlaySe(se, seType.ToString());

    /// <summary>Plays her words to a step that is done.</summary>
    public void PlayStepupVoice(CardModel card) => PlayTake(stepup, $"voice_stepup_{card.HeroineMaster.Id:D3}");

    /// <summary>Plays her words when she blooms.</summary>
    public void PlayOverlimitVoice(CardModel card) => PlayVoice(overlimit, $"voice_limitbreak_{card.HeroineMaster.Id:D3}");
}
