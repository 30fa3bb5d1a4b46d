/*
 * Fills the detailed view of one card for a side-by-side comparison. Init passes an absent card on
 * to SetEmpty, and both paths end in the same helpers for level, skills and values, so a reused
 * view leaves no text of an earlier card behind. The two small components below draw a single
 * aptitude and a single skill, and switch their own object off when given null. Numbers appear
 * either as parameters or as worth per turn, depending on whether the caller hands over a
 * cutParam.
 */
using BRIO.Menu.Recording;

namespace BRIO.Menu.Edit;

/// <summary>A card in full, to compare it with another: who she is, what she can do, and what she is worth here.</summary>
public sealed class EditRecordingDeckCompIcon : Component
{
    /// <summary>
    /// Tints the name plate when there is no heroine whose ImageColor could be used.
    /// </summary>
    private static readonly Color EmptyPlate = new(0.776f, 0.776f, 0.776f);

    [Authored] private Label heroineName;
    [Authored] private Image namePlate;
    [Authored] private Label cardAlias;
    [Authored] private CardIcon icon;
    [Authored] private Sprite emptySprite;
    [Authored] private Label level;

    /// <summary>Says that nobody is there.</summary>
    [Authored] private SceneObject emptyObject;
    [Authored] private EditRecordingProper[] properList = [];
    [Authored] private Label leaderSkillName;
    [Authored] private EditRecordingSkill leaderSkill;
    [Authored] private EditRecordingSkill[] skillList = [];

    /// <summary>Has room beside a single one.</summary>
    [Authored] private Label skillName;
    [Authored] private CardParameters parameter;
    [Authored] private EditRecordingDeckCutInfo cutParameter;
    [Authored] private GuestHeroineSameMark guestHeroineSameMark;

    /// <param name="model">The card; none for an empty place.</param>
    /// <param name="diffParam">The difference of her parameters from another card's.</param>
    /// <param name="cutParam">The card's worth in each turn; without it her parameters are shown.</param>
    /// <param name="diffCutParam">The difference of her worth in each turn.</param>
    /// <param name="cast">The role that she would play.</param>
    /// <param name="recordingEvent">May reward some aptitudes.</param>
    public void Init(CardModel? model, ParameterModel? diffParam, RecordingCutParameterModel? cutParam, RecordingCutParameterModel? diffCutParam,
        RecordingCastModel? cast, RecordingEventModel? recordingEvent)
    {
        // The differences go along to SetEmpty because an empty place still shows numbers, only
        // counted from zero.
        if (model is null)
        {
            SetEmpty(diffParam, cutParam, diffCutParam);
            return;
        }
        // Undoes what SetEmpty switched on, since the same view can turn from empty to filled when
        // another card is picked.
        emptyObject.Active = false;
        heroineName.Text = model.HeroineMaster.FullName;
        heroineName.Color = model.HeroineMaster.FontColor;
        namePlate.Color = model.HeroineMaster.ImageColor;
        cardAlias.Text = model.CardMaster.HasAlias ? model.CardMaster.Alias : "";
        icon.Init(model, ShowDetailType.LongPress, isNeedFade: false);
        SetLevel(model.Level, model.LimitLevel);
        // Runs over the places and not over the aptitudes: a card with fewer aptitudes yields null
        // for the rest, which hides them. Aptitudes beyond the last place are not shown.
        for (var i = 0; i < properList.Length; i++)
            properList[i].Init(model.ProperList.ElementAtOrDefault(i), cast, recordingEvent);
        // The main skill is drawn whether or not it is among the unlocked ones; only the other
        // skills are filtered by that.
        leaderSkill.Init(model.MainSkill);
        leaderSkillName.Text = model.MainSkill.Name;
        // The main skill already has its own place above, so it is taken out here to keep it from
        // appearing twice.
        SetSkills([.. model.UnlockedRecordingSkillList.Where(skill => skill != model.MainSkill)]);
        SetValues(model.Parameter, diffParam, cutParam, diffCutParam);
        // Without a chosen guest the left side is null, which equals no id, so the mark stays off.
        var isGuestSame = RecordingModel.Instance.SelectGuest?.GuestCard.HeroineMaster.Id == model.HeroineMaster.Id;
        guestHeroineSameMark.SetActive(isGuestSame);
        guestHeroineSameMark.SetMessage(GuestHeroineSameMark.SameType.MainIsSameAsGuest);
    }

    /// <summary>
    /// Also called directly by a caller that has no card yet. Of cutParam only its presence matters
    /// here: it picks the panel, while the values shown come from a new, empty model.
    /// </summary>
    public void SetEmpty(ParameterModel? diffParam, RecordingCutParameterModel? cutParam, RecordingCutParameterModel? diffCutParam)
    {
        emptyObject.Active = true;
        heroineName.Text = cardAlias.Text = leaderSkillName.Text = "";
        namePlate.Color = EmptyPlate;
        icon.SetBlank(emptySprite);
        // Reads as LV.0/0, which replaces the level of the card that was shown before.
        SetLevel(0, 0);
        foreach (var proper in properList)
            proper.Init(null, null, null);
        leaderSkill.Init(null);
        SetSkills([]);
        SetValues(new ParameterModel(), diffParam, cutParam is null ? null : new(), diffCutParam);
        guestHeroineSameMark.SetActive(false);
    }

    private void SetLevel(int now, int limit) => level.Text = $"<size=15>LV.</size>{now}<size=18>/{limit}</size>";

    /// <summary>
    /// Fills the skill places in order and hides those left over. The name label is written only
    /// when there is exactly one skill; with none or with several it is cleared, as one label could
    /// not tell which skill it names.
    /// </summary>
    private void SetSkills(RecordingSkillModel[] skills)
    {
        for (var i = 0; i < skillList.Length; i++)
            skillList[i].Init(skills.ElementAtOrDefault(i));
        skillName.Text = skills is [var only] ? only.Name : "";
    }

    /// <summary>
    /// Shows one of two panels, never both. The turn panel wants the old and the new worth, but
    /// callers hand over the new worth and the difference, so the old one is worked back: a new
    /// worth of 120 with a difference of 20 gives 100 as before. Without a difference the new worth
    /// stands on both sides and the change is 0.
    /// </summary>
    private void SetValues(ParameterModel param, ParameterModel? diffParam, RecordingCutParameterModel? cutParam, RecordingCutParameterModel? diffCutParam)
    {
        parameter.Object.Active = cutParam is null;
        cutParameter.Object.Active = cutParam is not null;
        if (cutParam is not null)
            cutParameter.Init(diffCutParam is null ? cutParam : cutParam - diffCutParam, cutParam);
        else
            parameter.Init(param, diffParam ?? new ParameterModel());
    }
}

/// <summary>An aptitude, in a colour that says whether it is wanted.</summary>
public sealed class EditRecordingProper : Component
{
    /// <summary>
    /// The order matters: the value is used as an index into properTextColorList, so Plain reads
    /// entry 0 and Special entry 3. A new look needs a colour at the same position and an entry in
    /// the sprite list.
    /// </summary>
    private enum Look { Plain, Wanted, NotWanted, Special }

    [Authored] private Image image;
    [Authored] private Label properName;
    [Authored] private SceneObject lockedObject;
    [Authored] private SpriteList properSpriteList;
    [Authored] private Color[] properTextColorList = [];

    public void Init(ProperModel? model, RecordingCastModel? cast, RecordingEventModel? recordingEvent)
    {
        // Set on each call and in both directions, so that a place hidden for one card comes back
        // for the next.
        Object.Active = model is not null;
        if (model is null)
            return;
        // The role is asked before the event. An aptitude the event rewards but the role does not
        // ask for is therefore NotWanted, and Special is reached only by one that the role has
        // too. Without a role there is nothing to judge by and the look is Plain.
        var look = cast is null ? Look.Plain : !cast.HasProper(model.Id) ? Look.NotWanted
            : recordingEvent?.CheckSpecialProper(model.Id) == true ? Look.Special : Look.Wanted;
        (image.Sprite, image.Color) = (properSpriteList.Get(look), properSpriteList.GetColor(look));
        (properName.Text, properName.Color) = (model.Master?.Name ?? "", properTextColorList[(int)look]);
        // A locked aptitude keeps the colour chosen above; the lock is only laid on top of it.
        lockedObject.Active = !model.IsUnlock;
    }
}

/// <summary>A skill with its level, or nothing.</summary>
public sealed class EditRecordingSkill : Component
{
    [Authored] private SkillIcon icon;
    [Authored] private Label level;

    public void Init(RecordingSkillModel? model)
    {
        Object.Active = model is not null;
        if (model is null)
            return;
        // The icon is told to leave the level out because the label beside it writes it.
        icon.Init(model, isShowDetail: true, isShowLevel: false, forceUnlock: false, SkillIcon.LevelColor.Default);
        level.Text = $"LV.{model.Level}";
    }
}
