/*
 * Puts one model at a time on the stage and ties each control to it. Choosing a heroine, a costume
 * or a way of drawing ends in SetModel, which requests the model; SetLive2D takes it over, resets
 * the controls and fills the lists of motions from its asset. The controls reach the model through
 * With or Move, which do nothing while there is none. The current ids and modes are fields that
 * button colours and texts watch, so a change to a field is enough to update them.
 */
using System.Numerics;
using Quill.AssetBundle;

namespace BRIO.Menu;

/// <summary>A scene for developers: a heroine with all that her model can do, in front of any background and to any sound.</summary>
public sealed class Live2DDemo : Component
{
    private static readonly Vector2 TextureSize = new(1000, 750);
    private static readonly Color Chosen = new(0.9f, 0.2f, 0.25f);

    [Authored] private SceneObject live2DTarget;
    [Authored] private TextureImage live2dImage;
    [Authored] private SceneObject uiTarget;
    [Authored] private Button uiOffButton;
    [Authored] private Button live2DOffButton;
    [Authored] private Button isMotionButton;
    [Authored] private Button live2dRenderChangeButton;
    [Authored] private SpriteList charaIconSprites;
    [Authored] private Button charaIconBase;
    [Authored] private SceneObject charaButtonTarget;
    [Authored] private DemoPicker costumeUI;
    [Authored] private Button motionButtonBase;
    [Authored] private ScrollView motionButtonTarget;
    [Authored] private ScrollView facialButtonTarget;
    [Authored] private ScrollView motionSetButtonTarget;
    [Authored] private Toggle[] directionToggles; // centre, left, right
    [Authored] private Toggle mouthAction;
    [Authored] private Slider mouthSpeedSlider;
    [Authored] private Slider mouthSizeSlider;
    [Authored] private Slider charaScaleSlider;
    [Authored] private Label charaScaleText;
    [Authored] private Toggle eyeCloseToggle;
    [Authored] private Toggle lookTargetToggle;
    [Authored] private Toggle isLookBodyToggle;
    [Authored] private Button lookTargetButton;
    [Authored] private Label lookTargetText;
    [Authored] private Live2DDemoBackgroundUI backgroundUI;
    [Authored] private Live2DDemoSoundUI soundUI;

    private Live2DCharaController? live2DChara;
    private IDisposable? loading;
    /// <summary>
    /// The costume numbers in the order of costumeUI, whose index has to be looked up here: with
    /// costumes 1, 2 and 5, index 2 means costume 5.
    /// </summary>
    private int[] costumes = [];
    private int currentCharaId = 6;
    private DirectionType currentDirectionType = DirectionType.Center;
    /// <summary>
    /// This and currentFacialId are positions in the asset's arrays of motions, entries without a
    /// name included.
    /// </summary>
    private int currentMotionId = 1;
    private int currentFacialId = 1;
    private bool isMotion = true;
    private bool isRawImage;
    /// <summary>
    /// True while lookTargetButton is held down.
    /// </summary>
    private bool isShownWhere;

    /// <summary>
    /// The catalogue asks the asset manager which costumes and backgrounds are listed, so nothing
    /// is built before this state is reached.
    /// </summary>
    protected override void Started() =>
        GameManager.Instance.StateAsObservableOnce(GameManager.State.AssetBundleInitialized).Subscribe(_ => Initialize()).AddTo(this);

    protected override void Destroyed() => Leave();

    private void Initialize()
    {
        soundUI.Initialize();
        backgroundUI.Initialize(material => live2dImage.Material = material);
        ListHeroines();
        ListenToModes();
        ListenToFace();
        // Indexes gives the present choice on subscribing. That one is skipped, because
        // ChooseHeroine below loads the first model itself.
        costumeUI.Indexes.Skip(1).Subscribe(_ => SetModel()).AddTo(this);
        ChooseHeroine(currentCharaId);
    }

    // The heroines on the stage

    private void ListHeroines()
    {
        foreach (var id in DemoCatalogue.Cast)
        {
            var button = charaIconBase.Copy(charaButtonTarget);
            button.Image!.Sprite = charaIconSprites.Get(id);
            this.OnTap(button, () =>
            {
                if (id != currentCharaId)
                    ChooseHeroine(id);
            });
            this.Watch(() => id == currentCharaId, isShown => button.Image!.Color = isShown ? new Color(1, 0.85f, 0.2f) : Color.White);
        }
    }

    private void ChooseHeroine(int id)
    {
        currentCharaId = id;
        costumes = DemoCatalogue.Costumes(ResourceType.Live2D, id);
        costumeUI.Offer(costumes.Select(static costume => $"{costume}"));
        // Going back to 0 from another index is a change, which calls SetModel through the
        // subscription in Initialize. At 0 already there is no change to react to, so SetModel is
        // called here. Calling it in both cases would load the model twice.
        if (costumeUI.Index > 0)
            costumeUI.Index = 0;
        else
            SetModel();
    }

    /// <summary>Loads the chosen one. Who was on her way stays away.</summary>
    private void SetModel()
    {
        // Without a costume there is nothing to look up, and the model on the stage stays.
        if (costumes.Length == 0)
            return;
        loading?.Dispose();
        var (stage, costume) = (Live2DManager.Instance, costumes[costumeUI.Index]);
        // Drawn either into a texture that live2dImage shows, or as an object below live2DTarget.
        // Both ways end in SetLive2D.
        loading = isRawImage
            ? stage.LoadTexture(currentCharaId, costume, TextureSize, SetLive2D)
            : stage.Instantiate(currentCharaId, costume, live2DTarget, SetLive2D);
    }

    private void SetLive2D(Live2DCharaController chara)
    {
        // The model can arrive after this component is gone. Destroyed has run by then, so it has
        // to be released here.
        if (!this.Exists())
        {
            chara.Release();
            return;
        }
        if (live2DChara.Exists())
            live2DChara.Release();
        // Set before the controls are reset, because their subscriptions pass the new values on
        // through With and have to reach this model, not the released one.
        live2DChara = chara;
        (live2dImage.Texture, live2dImage.Object.Active) = (chara.Texture, chara.Texture is not null);
        (currentMotionId, currentFacialId, charaScaleSlider.Value) = (1, 1, 0);
        mouthAction.On = lookTargetToggle.On = isLookBodyToggle.On = eyeCloseToggle.On = false;
        // Motion 1 and expression 1 match the ids set above, so the marked buttons show what the
        // model does.
        chara.Pose(currentDirectionType, 1, 1);
        ListMotions(chara.Chara.Asset);
    }

    private void Leave()
    {
        loading?.Dispose();
        if (live2DChara.Exists())
            live2DChara.Release();
    }

    // Motions and expressions

    private void ListMotions(Live2DCharaAsset asset)
    {
        Fill(motionButtonTarget, asset.BodyMotions.Select(static motion => motion?.Name), () => currentMotionId, id =>
        {
            // Set before Move, which reads the field.
            currentMotionId = id;
            Move();
        });
        Fill(facialButtonTarget, asset.FacialMotions.Select(static clip => clip?.Name), () => currentFacialId, id =>
        {
            currentFacialId = id;
            live2DChara!.SetFacialMotion(id);
        });
        // Motion sets have no current entry. The -1 matches no position, so no button is marked,
        // and it makes Fill leave out the numbers.
        Fill(motionSetButtonTarget, asset.MotionSets.Select(static set => $"{set.type}"), static () => -1,
            index => live2DChara!.PlayMotion(currentDirectionType, asset.MotionSets[index], 0));
    }

    /// <summary>A button for each that has a name.</summary>
    private void Fill(ScrollView list, IEnumerable<string?> names, Func<int> now, Action<int> choose)
    {
        foreach (var old in list.Content.Children)
            old.Destroy();
        // The position is taken before nameless entries are skipped, so it still fits the asset's
        // array: null, "a", "", "b" gives the buttons "01. a" and "03. b".
        foreach (var (id, name) in names.Index())
        {
            if (string.IsNullOrEmpty(name))
                continue;
            var button = motionButtonBase.Copy(list.Content);
            button.Text = now() < 0 ? name : $"{id:00}. {name}";
            this.OnTap(button, () => choose(id));
            // Watched by the button and not by the scene, as the buttons are destroyed whenever
            // the list is filled again.
            button.Watch(() => id == now(), isNow => button.Label!.Color = isNow ? Chosen : Color.White);
        }
    }

    /// <summary>
    /// Shows the current direction, motion and expression, played or held as a pose according to
    /// isMotion. Callers set those fields first.
    /// </summary>
    private void Move()
    {
        if (!live2DChara.Exists())
            return;
        if (isMotion)
            live2DChara.PlayMotion(currentDirectionType, currentMotionId, currentFacialId);
        else
            live2DChara.Pose(currentDirectionType, currentMotionId, currentFacialId);
    }

    private void ListenToModes()
    {
        this.OnTap(uiOffButton, () => uiTarget.Active = !uiTarget.Active);
        this.OnTap(live2DOffButton, () => live2DTarget.Active = !live2DTarget.Active);
        this.OnTap(isMotionButton, () => isMotion = !isMotion);
        this.Watch(() => isMotion, moves => isMotionButton.Text = moves ? "MotionMode" : "PoseMode");
        this.OnTap(live2dRenderChangeButton, () =>
        {
            isRawImage = !isRawImage;
            // The way of drawing is settled when a model is loaded, so the same costume has to be
            // loaded again.
            SetModel();
        });
        this.Watch(() => isRawImage, isRaw => live2dRenderChangeButton.Text = isRaw ? "RawImage描画中" : "通常描画中");
        for (var i = 0; i < directionToggles.Length; i++)
        {
            // Toggle 0 stands for direction value 1, toggle 1 for 2 and so on. The local is new in
            // each round; the handler would see the final value of i.
            var direction = (DirectionType)(i + 1);
            // The toggle's first value is skipped, and one that goes off is ignored, so that only
            // the newly chosen direction moves the model.
            directionToggles[i].Values.Skip(1).Where(static isOn => isOn).Subscribe(_ =>
            {
                currentDirectionType = direction;
                Move();
            }).AddTo(this);
        }
        charaScaleSlider.Values.Subscribe(value =>
        {
            // The slider holds the difference from normal size: 0 shows 1.00 and 0.5 shows 1.50.
            // That is why SetLive2D resets it to 0.
            charaScaleText.Text = $"{value + 1:F2}";
            With(chara => chara.SetScale(value + 1, true, false));
        }).AddTo(this);
    }

    private void ListenToFace()
    {
        // SetLipSync takes all three values together, so a change to one control sends the present
        // values of the others too.
        Observable.Merge(mouthAction.Values.AsUnitObservable(), mouthSpeedSlider.Values.AsUnitObservable(), mouthSizeSlider.Values.AsUnitObservable())
            .Subscribe(_ => With(chara => chara.SetLipSync(mouthAction.On, mouthSpeedSlider.Value, mouthSizeSlider.Value))).AddTo(this);
        eyeCloseToggle.Values.Subscribe(isOn => With(chara => chara.IsEyeClose = isOn)).AddTo(this);
        isLookBodyToggle.Values.Subscribe(isOn => With(chara => chara.IsBodyFactor = isOn)).AddTo(this);
        lookTargetButton.Downs.Subscribe(_ => isShownWhere = true).AddTo(this);
        lookTargetButton.Ups.Subscribe(_ => isShownWhere = false).AddTo(this);
        lookTargetToggle.Values.Subscribe(isOn =>
        {
            // The button and the body toggle are of use only with a look target, so they are
            // hidden along with it.
            lookTargetButton.Object.Active = isLookBodyToggle.Object.Active = isOn;
            if (!isOn)
                With(static chara => chara.RemoveLookTarget());
        }).AddTo(this);
    }

    protected override void Updated()
    {
        // Asks for the angle in each frame while the button is held. The label turns it round and
        // shifts it by a quarter: 90 becomes 360 % 360 = 0, 0 becomes 90, and 180 becomes 270.
        if (isShownWhere)
            With(chara => lookTargetText.Text = $"LookTarget ({(int)((450 - chara.SetLookAngle(null)) % 360)})");
    }

    private void With(Action<Live2DCharaController> change)
    {
        if (live2DChara.Exists())
            change(live2DChara);
    }
}
