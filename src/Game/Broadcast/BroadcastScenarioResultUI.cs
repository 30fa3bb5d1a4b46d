/*
 * Shows how a broadcast ended. Play leads through it in order: it starts the heroine's picture,
 * waits for the points to count up or for the hint if there are none, and only then takes the tap
 * that opens the rewards. The heroine and the hint arrive by callbacks that Play doesn't wait for,
 * so a slow picture holds nobody up. Destroyed gives back both.
 */
using System.Numerics;
using BRIO.Sound;

namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>The result of a broadcast: the likes, with the heroine who was liked best, and what they bring.</summary>
public sealed class BroadcastScenarioResultUI : Component
{
    private const int Motion = 1, Facial = 2;
    private const float Scale = 1.3f, FadeTime = 0.25f;

    // Seconds until the score begins to count and until it ends, and until one without likes can be left
    private const float StartScoreRollUpTime = 0.45f, RollUpTime = 0.75f, ZeroTime = 1.5f;

    [Authored] private TextureImage live2DImage;
    [Authored] private Label scoreText;
    [Authored] private Button touchButton;
    [Authored] private SceneObject scoreGetGroup;
    [Authored] private SceneObject zeroScoreGroup;

    /// <summary>The hint for players without any likes.</summary>
    [Authored] private Image zeroScoreTips;
    [Authored] private ItemGetPopupController itemGetPopup;
    [Authored] private SceneObject touchScreenObj;
    [Authored] private Animator animator;
    private Live2DCharaController? live2d;
    private BannerModel? tips;

    /// <summary>Ends when the player goes on.</summary>
    public async Task Play(int heroineId, int totalScore, Api.BroadcastResult.Answer answer)
    {
        Object.Active = true;
        touchScreenObj.Active = false;
        (scoreGetGroup.Active, zeroScoreGroup.Active) = (totalScore > 0, totalScore < 1);
        scoreText.Text = "0Pt";
        ShowHeroine(heroineId);
        if (totalScore > 0)
            await Count(totalScore);
        else
            await Explain(answer.manual);
        touchScreenObj.Active = true;
        await touchButton.Clicks;
        CriSoundManager.CommonSeManager?.Play(CommonSeType.Decide);
        // Costumes are left out of the list that the popup shows. Play ends when the popup calls
        // done.
        ItemModel[] rewards = [.. ItemModel.Create(answer.get_item_list).Where(static item => item.Type != ItemType.Costume)];
        await ScreenStep.Await(this, done => itemGetPopup.Open(rewards, "達成報酬をプレゼントボックスに送りました。", done));
    }

    private void ShowHeroine(int heroineId)
    {
        // Clear at first, and faded in only two frames after the texture is set, so that no empty
        // picture is seen.
        live2DImage.Alpha = 0;
        Live2DManager.Instance.LoadTexture(heroineId, 1, new Vector2(750), chara =>
        {
            live2d = chara;
            chara.SetScale(Scale, true, false);
            chara.PlayMotion(DirectionType.Center, Motion, Facial);
            live2DImage.Texture = chara.Texture;
            this.AfterFrames(2, () => live2DImage.FadeTo(1, FadeTime));
        }).AddTo(this);
    }

    private async Task Count(int score)
    {
        animator.Play("IN");
        await this.Seconds(StartScoreRollUpTime);
        // The cast cuts off fractions, so 1499.7 is shown as 1,499. The second callback writes the
        // exact score when the counting is over.
        this.NumberCountAsObservable(0, score, RollUpTime)
            .Subscribe(value => scoreText.Text = $"{(int)value:#,0}Pt", _ => scoreText.Text = $"{score:#,0}Pt").AddTo(this);
        // Waits for the animation and not for the numbers: it goes on when IN has played to its
        // end or another state has taken over.
        await this.Until(() => animator.State() is not { Name: "IN", Time: < 1 });
    }

    private async Task Explain(Api.Common.ManualData manual)
    {
        // Without images in the manual the hint stays clear, and only the waiting time is left.
        zeroScoreTips.Alpha = 0;
        if (manual.image_list.Length > 0)
        {
            tips = new ManualModel(manual, isForceReading: false).BannerList[0];
            tips.LoadBanner(picture =>
            {
                zeroScoreTips.Sprite = picture;
                zeroScoreTips.FadeTo(picture is null ? 0 : 1, 0.5f);
            }).AddTo(this);
        }
        await this.Seconds(ZeroTime);
    }

    protected override void Destroyed()
    {
        // Either may be missing: the heroine if her texture never came, the hint if there were
        // likes or no images.
        if (live2d.Exists())
            live2d.Release();
        tips?.Release();
    }
}
