namespace BRIO.Menu.Edit;

/// <summary>Whether lists of cards show what the cards can do in lessons. Only lesson decks ask for it.</summary>
public sealed class EditSkillSwitch : Component
{
    [Authored] private SceneObject skillOnObject;
    [Authored] private SceneObject skillOffObject;
    [Authored] private Button skillOnOffButton;

    public bool IsSkillDisp { get; private set; }

    public void Init(DeckModelBase deck, Action onChange)
    {
        IsSkillDisp = skillOnOffButton.Object.Active = deck.Type == DeckType.Lesson;
        skillOnOffButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ =>
        {
            IsSkillDisp = !IsSkillDisp;
            UpdateDisp();
            onChange();
        }).AddTo(this);
        UpdateDisp();
    }

    /// <summary>Shows a card's skill, or hides it.</summary>
    public void Apply(EditCardIcon icon, CardModel card)
    {
        if (IsSkillDisp)
            icon.SetSkill(card.LessonSkill);
        else
            icon.ShowSkill(false);
    }

    private void UpdateDisp()
    {
        skillOnObject.Active = IsSkillDisp;
        skillOffObject.Active = !IsSkillDisp;
    }
}
