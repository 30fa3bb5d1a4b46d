using BRIO.Menu.Edit;

namespace BRIO.Menu.Recording;

/// <summary>A role, the card that plays it, and what she brings in each cut.</summary>
public sealed class RecordingCharacterInfo : Component
{
    [Authored] private Image animeCharaImage;
    [Authored] private Label castName;
    [Authored] private RecordingRoleProper[] properList = [];
    [Authored] private CardIconD mainCardIcon;
    [Authored] private Label level;
    [Authored] private Label[] cutList = [];
    [Authored] private Label point;

    /// <summary>The points of the card, and in their place its skills once the player wants to see them.</summary>
    [Authored] private SceneObject pointObject;
    [Authored] private SceneObject skillObject;
    [Authored] private EditRecordingSkill[] skillList = [];

    [Authored] private GuestHeroineSameMark guestSameMark;

    /// <summary>The colours of points without a fitting aptitude, and with one.</summary>
    [Authored] private Color[] pointColorList = [];

    /// <summary>Names the card's button, by which the tutorial finds it.</summary>
    public void ChangeButtonName(int index) => mainCardIcon.Object.Name = $"CardButton{index}";

    public Observable<Unit> OnCardAsObservable => mainCardIcon.ClickAsObservableWithTime;

    public void UpdateView(RecordingParameterModel parameter, CardModel? card, int castIndex, RecordingEventModel? eventModel, CardModel? guestCard)
    {
        var cast = parameter.CastList[castIndex];
        castName.Text = cast.CastMaster?.CastShortName ?? "";
        if (cast.HasAnime)
            animeCharaImage.Show(cast.AnimCharaIconResourceCmd, isFadeIn: false);
        animeCharaImage.Object.Active = cast.HasAnime;
        for (var i = 0; i < properList.Length; i++)
            properList[i].Init(cast.ProperMasterList.ElementAtOrDefault(i), i < cast.ProperMasterList.Length && cast.CheckProper(card, i), eventModel);

        mainCardIcon.Init(card, ShowDetailType.LongPress);
        level.Text = card is null ? "LV.--" : $"LV.<size=20>{card.Level}</size>";
        var cut = parameter.GetMainCutParameter(card, castIndex);
        var color = pointColorList[cast.CheckProperAll(card) ? 1 : 0];
        for (var i = 0; i < cutList.Length; i++)
            Show(cutList[i], cut.Parameters[i]);
        Show(point, cut.Total);
        point.Object.Parent!.Active = card is not null;
        for (var i = 0; i < skillList.Length; i++)
            skillList[i].Init(card?.RecordingMainSkillList.ElementAtOrDefault(i));

        guestSameMark.SetActive(card is not null && card.HeroineMaster.Id == guestCard?.HeroineMaster.Id);
        guestSameMark.SetMessage(GuestHeroineSameMark.SameType.MainIsSameAsGuest);

        void Show(Label label, int value) => (label.Text, label.Color) = (card is null ? "" : $"{value}", color);
    }

    public void ChangeParamView(bool isSkill) => (pointObject.Active, skillObject.Active) = (!isSkill, isSkill);
}

/// <summary>An aptitude that a role asks for. It lights up when the card has it, and is golden if an event rewards it.</summary>
public sealed class RecordingRoleProper : Component
{
    [Authored] private Image plate;
    [Authored] private Label properName;

    /// <summary>The colours of the plate and of the name: missing, there; and the same two of those that an event rewards.</summary>
    [Authored] private Color[] plateColorList = [];
    [Authored] private Color[] nameColorList = [];

    public void Init(CardProperMasterModel? proper, bool isMatched, RecordingEventModel? eventModel)
    {
        Object.Active = proper is not null;
        if (proper is null)
            return;
        var look = (isMatched ? 1 : 0) + (eventModel?.CheckSpecialProper(proper.Id) == true ? 2 : 0);
        (plate.Color, properName.Text, properName.Color) = (plateColorList[look], proper.Name, nameColorList[look]);
    }
}
