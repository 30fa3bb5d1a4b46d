/*
 * Fills the popups of the foyer: a work's story and chapters, its credits, the casting of a role,
 * and the question before a sheet is spent. Each one is opened by PopupManager, then filled
 * through its Init, and answers through the callbacks given there. In the casting popup, a tap on
 * an unlocked heroine only moves the selection, and OK hands it to ShowingModel. A tap on a locked
 * one leads through the confirm popup to the server, which unlocks her but does not select her.
 */
using BRIO.Menu.Event;
using BRIO.Sound;

namespace BRIO.Menu.Showing;

/// <summary>The story of a work, its characters, and its chapters to watch.</summary>
public sealed class ShowingCastDetailPopup : BasePopup
{
    [Authored] private Image animeLogo;
    [Authored] private Label outlineText;
    [Authored] private TabButtonBase[] tabs = [];
    [Authored] private Image charaImage;
    [Authored] private Label charaName;
    [Authored] private Label charaDescription;
    [Authored] private Label originalCast;
    [Authored] private ShowingChapterFrame[] chapters = [];
    [Authored] private Button creditButton;
    [Authored] private ShowingCreditPopup creditPopup;

    public void Init(ShowingDataModel work, Action<ShowingChapterState> play)
    {
        animeLogo.Show(work.LogoBCmd);
        outlineText.Text = work.Master?.Outline ?? "";
        for (var i = 0; i < tabs.Length; i++)
        {
            // The handler runs long after the loop, and a for loop has one shared i. Without this
            // copy each tab would ask for index tabs.Length.
            var index = i;
            // With 5 tabs and 3 roles, tabs 0 to 2 are shown and wired, while 3 and 4 are hidden
            // and get no handler.
            tabs[i].Object.Active = i < work.CharacterList.Length;
            if (i >= work.CharacterList.Length)
                continue;
            tabs[i].SetTextAll(work.CharacterList[i].Master?.CastShortName ?? "");
            tabs[i].ClickAsObservable.Subscribe(_ => SetTab(work, index)).AddTo(this);
        }
        // Needs at least one role, for SetTab reads CharacterList[0].
        SetTab(work, 0);
        // Frames are matched to chapters by index, so the work must have at least as many chapters
        // as there are frames here.
        for (var i = 0; i < chapters.Length; i++)
        {
            var chapter = work.ChapterList[i];
            chapters[i].Init(work, i);
            this.OnTap(chapters[i].Button, () =>
            {
                // The lock is read at the time of the tap. The chapter's id, not its index,
                // becomes the enum value: id 2 is Chapter02, and 0 would mean AllPlay. Playing
                // starts from the callback of Close, so that the popup is dismissed on the way.
                if (chapter.IsUnlock)
                    Close(_ => play((ShowingChapterState)chapter.Id));
                else
                    PopupManager.Instance.OpenOKSS($"{work.Master?.Name}の収録\nChapter{chapter.Id}clearで解放", null);
            });
        }
        this.OnTap(creditButton, () => PopupManager.Instance.Open(creditPopup).Init(work));
    }

    /// <summary>
    /// The index counts both tabs and roles, so it must be below CharacterList.Length; hidden tabs
    /// cannot send a higher one.
    /// </summary>
    private void SetTab(ShowingDataModel work, int index)
    {
        var role = work.CharacterList[index];
        for (var i = 0; i < tabs.Length; i++)
            tabs[i].SetOn(i == index);
        charaImage.Show(role.CharaStandingCmd);
        (charaName.Text, charaDescription.Text) = (role.Master?.CastName ?? "", role.Master?.Description ?? "");
        originalCast.Text = $"オリジナルキャスト：{role.Master?.OriginalHeroine?.FullName}";
    }
}

/// <summary>The credits of a film.</summary>
public sealed class ShowingCreditPopup : BasePopup
{
    /// <summary>
    /// Kept because CreditCmd makes a new command at each read. Destroyed has to release the very
    /// one that was loaded.
    /// </summary>
    private ResourceCommand<TextAsset>? credit;
    [Authored] private Label creditText;

    public void Init(ShowingDataModel work)
    {
        credit = work.CreditCmd;
        credit.Load(Object, text => creditText.Text = text.Text.Trim());
    }

    protected override void Destroyed()
    {
        // Still null if the popup goes away before Init was called.
        credit?.Release();
        base.Destroyed();
    }
}

/// <summary>Chooses the voice of a role. Casting sheets let further heroines try.</summary>
public sealed class ShowingHeroineSelectPopup : BasePopup
{
    [Authored] private SpriteList heroines;
    [Authored] private Button okButton;
    [Authored] private Button voiceButton;
    [Authored] private Label castName;
    [Authored] private Label jobName;
    [Authored] private Image charaImage;
    [Authored] private Image heroineImage;
    [Authored] private Label heroineName;
    [Authored] private Image commonTicketIcon;
    [Authored] private Label commonTicketCount;
    [Authored] private Image productTicketIcon;
    [Authored] private Label productTicketCount;
    [Authored] private SceneObject icons;
    [Authored] private ShowingHeroineSelectIcon icon;
    [Authored] private ShowingUnlockConfirmPopup unlockConfirmPopup;
    [Authored] private ItemGetPopupController itemGetPopupController;
    /// <summary>
    /// The choice within this popup only. The role keeps its heroine until OK, so closing in
    /// another way changes nothing. Init must set it before anything reads it.
    /// </summary>
    private ShowingHeroineModel selectedHeroine = null!;

    /// <summary>
    /// ShowingPreparation creates this manager in Prepare, so the popup depends on that screen
    /// being set up.
    /// </summary>
    private static ShowingPreparationSceneSoundManager Sound => CriSoundManager.Instance.GetSceneSoundManager<ShowingPreparationSceneSoundManager>()!;

    public void Init(ShowingDataModel work, ShowingCharacterModel role, Action onCompleteEvent)
    {
        selectedHeroine = role.Heroine;
        (castName.Text, jobName.Text) = (role.Master?.CastShortName ?? "", role.Master?.JobName ?? "");
        charaImage.Show(role.CharaStandingCmd);
        ShowSheets(ShowingModel.Instance.TicketItem, commonTicketIcon, commonTicketCount);
        ShowSheets(work.TicketItem, productTicketIcon, productTicketCount);
        foreach (var heroine in role.HeroineList)
        {
            var made = icon.Copy(icons);
            // Compares references. That works because role.Heroine is taken from HeroineList, so
            // the present heroine's icon is marked from the start.
            made.Init(heroine, () => selectedHeroine == heroine);
            made.Button.Clicks.Subscribe(_ => Choose(work, role, heroine)).AddTo(this);
        }
        this.Watch(() => selectedHeroine, heroine => (heroineName.Text, heroineImage.Sprite) = (heroine.Master?.FullName ?? "", heroines.Get(heroine.Id)));
        this.OnTap(voiceButton, () => Sound.PlaySample(role, selectedHeroine.Id));
        this.OnTap(okButton, () =>
        {
            // Cast comes before the callback, because the foyer redraws its actors from
            // role.Heroine and would otherwise show the former one.
            ShowingModel.Instance.Cast(role, selectedHeroine);
            onCompleteEvent();
            Close();
        });
    }

    private void ShowSheets(ItemModel sheets, Image image, Label count)
    {
        image.Show(sheets.IconResourceCmd);
        this.Watch(() => sheets.Quantity, quantity => count.Text = $"{quantity:#,0}");
    }

    /// <summary>
    /// An unlocked heroine is selected and heard at once. For a locked one the selection stays, and
    /// the player is asked to spend a sheet or told that there is none.
    /// </summary>
    private void Choose(ShowingDataModel work, ShowingCharacterModel role, ShowingHeroineModel heroine)
    {
        CriSoundManager.CommonSeManager?.Play(CommonSeType.Select);
        if (heroine.IsUnlock)
        {
            selectedHeroine = heroine;
            Sound.PlaySample(role, heroine.Id);
            return;
        }
        // The work's own sheets go first, as they are of no use elsewhere. The common ones are
        // taken only when those are empty.
        var sheet = work.TicketItem.IsEmpty ? ShowingModel.Instance.TicketItem : work.TicketItem;
        if (sheet.IsEmpty)
            PopupManager.Instance.OpenOK("キャスティングシート不足", "キャストの解放に必要なキャスティングシートが不足しています。", null);
        else
            PopupManager.Instance.Open(unlockConfirmPopup).Init(role, heroine, sheet, isOfWork: sheet == work.TicketItem, Confirm);

        // Uses the sheet picked at the tap, so the kind that the confirm popup showed is the kind
        // that is spent.
        void Confirm() => this.Perform(() => Unlock(role, heroine, sheet));
    }

    /// <summary>
    /// If the request throws, neither voice nor gifts follow. On success the model marks the
    /// heroine as unlocked and takes over the new sheet count, which the watches on the icon and
    /// the labels read. She still has to be tapped again to be selected.
    /// </summary>
    private async Task Unlock(ShowingCharacterModel role, ShowingHeroineModel heroine, ItemModel sheet)
    {
        var gifts = await role.RequestHeroineUnlock(heroine, sheet);
        Sound.PlayUnlockVoice(heroine.Id);
        if (gifts.Length > 0)
            itemGetPopupController.OpenShowingHeroineUnlock(gifts, null);
    }
}

/// <summary>A heroine who can be cast, or will be.</summary>
public sealed class ShowingHeroineSelectIcon : Component
{
    /// <summary>
    /// Opacity of a face whose heroine is still locked; unlocked ones have 1.
    /// </summary>
    private const float Waiting = 0.45f;

    [Authored] private SpriteList faces;
    [Authored] private Image face;
    [Authored] private SceneObject lockObj;
    [Authored] private SceneObject selection;

    public Button Button => Get<Button>()!;

    public void Init(ShowingHeroineModel heroine, Func<bool> isSelected)
    {
        face.Sprite = faces.Get(heroine.Id);
        this.Watch(() => heroine.IsUnlock, isUnlock => (lockObj.Active, face.Color) = (!isUnlock, Color.White with { A = isUnlock ? 1 : Waiting }));
        this.Watch(isSelected, isChosen => selection.Active = isChosen);
    }
}

/// <summary>Asks before a casting sheet is spent.</summary>
public sealed class ShowingUnlockConfirmPopup : BasePopup
{
    [Authored] private Button okButton;
    [Authored] private Image ticketIcon;
    [Authored] private Label message;
    [Authored] private Label ticketKind;
    [Authored] private Label countBefore;
    [Authored] private Label countAfter;

    /// <summary>
    /// Only shows what would happen. The count after is worked out here, 3 giving 2 and 0 staying
    /// 0, while the real one comes with the server's answer to the unlock.
    /// </summary>
    public void Init(ShowingCharacterModel role, ShowingHeroineModel heroine, ItemModel ticket, bool isOfWork, Action onCompleted)
    {
        ticketIcon.Show(ticket.IconResourceCmd);
        ticketKind.Text = isOfWork ? "作品専用" : "全作品";
        message.Text = $"キャスティングシートを1枚消費して、\n<color=#139FA1>{role.Master?.CastName}（C.V. {heroine.Master?.FullName}）</color>\nを解放しますか？";
        (countBefore.Text, countAfter.Text) = ($"{ticket.Quantity:#,0}", $"{Math.Max(0, ticket.Quantity - 1):#,0}");
        // The request is started from a callback of Close, and OK is the only button here that
        // leads to it.
        this.OnTap(okButton, () => Close(null, _ => onCompleted()));
    }
}
