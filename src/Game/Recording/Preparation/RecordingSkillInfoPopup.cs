/*
 * Lists the skills of a deck, each with the reason why it won't work, if there is one.
 * RecordingSkillInfoModel finds the reason in the server's answer by card and skill. The popup's
 * Init pairs skills and reasons for both tabs at once, and the tab callback loads the chosen page
 * into the one scroll view. RecordingSkillInfoListItem then chooses between that reason and the
 * skill's own lock message.
 */
using Quill.Network;

namespace BRIO.Menu.Recording;

/// <summary>Why skills of a deck will not work in a recording, as the server says.</summary>
public sealed class RecordingSkillInfoModel(RecordingSkillInfo.Answer data)
{
    /// <summary>Empty for a skill that works.</summary>
    public string GetMainCardSkillErrorMessage(CardModel card, int skillId) => Find(data.main_heroine_list, card, skillId);

    /// <inheritdoc cref="GetMainCardSkillErrorMessage"/>
    public string GetSubCardSkillErrorMessage(CardModel card, int skillId) => Find(data.sub_heroine_list, card, skillId);

    /// <summary>
    /// Searches by card, then by skill within that card's entry. A miss at either step gives the
    /// empty string, so a card that is listed with skill 3 alone yields nothing for its skill 7.
    /// </summary>
    private static string Find(CommonRecording.DeckSkillInfoData[] list, CardModel card, int skillId) =>
        Array.Find(list, info => info.card_id == card.CardMasterId) is { } info
            ? Array.Find(info.recording_skill_list, skill => skill.skill_id == skillId)?.error_message ?? ""
            : "";
}

/// <summary>All skills of a deck, those of the cast on one page and those of the others on the next.</summary>
public sealed class RecordingSkillInfoPopup : BasePopup
{
    [Authored] private TabManager tabManager;
    [Authored] private ScrollView scrollRect;
    [Authored] private RecordingSkillInfoListItem listItem;
    [Authored] private SceneObject noneObject;
    private readonly ScrollAssistant<RecordingSkillInfoListItem> scroll = new();

    /// <summary>
    /// The info has to be the answer for this same deck, since cards that it doesn't mention pass
    /// as working.
    /// </summary>
    public void Init(RecordingDeckModel deck, RecordingGuestModel? guest, RecordingSkillInfoModel info)
    {
        // The guest's card joins the end of the cast, so its skills are looked up in the main
        // list. Without a guest this adds a null, which Rows drops.
        CardModel?[] cast = [.. deck.MainDeck.CardList, guest?.GuestCard];
        // The order has to match the tabs, as the tab's index picks the page: 0 for the cast, 1
        // for the others.
        Row[][] pages =
        [
            Rows(cast, RecordingSkillType.Main, info.GetMainCardSkillErrorMessage),
            Rows(deck.SubDeck.CardList, RecordingSkillType.Sub, info.GetSubCardSkillErrorMessage),
        ];
        // Both pages are ready by now, so changing tabs needs no further request. The first tab is
        // asked for at once through isCallFirstSelect.
        tabManager.OnStart<Component>(0, (index, _, change) =>
        {
            scroll.Init(scrollRect, listItem);
            scroll.Load(pages[index].Length, (item, i) => item.SetUp(pages[index][i].Card, pages[index][i].Skill, pages[index][i].Error));
            noneObject.Active = pages[index].Length == 0;
            change();
        }, isCallFirstSelect: true);

        // OfType drops the empty places. The rows follow the order of the cards and, within a
        // card, that of its skills: A with two skills, an empty place and B with one make three
        // rows.
        static Row[] Rows(CardModel?[] cards, RecordingSkillType type, Func<CardModel, int, string> errorOf) =>
            [.. from card in cards.OfType<CardModel>() from skill in card.SkillsOf(type) select new Row(card, skill, errorOf(card, skill.Id))];
    }

    private readonly record struct Row(CardModel Card, RecordingSkillModel Skill, string Error);
}

/// <summary>A skill, whose it is, and whether it will work.</summary>
public sealed class RecordingSkillInfoListItem : Component
{
    [Authored] private CardIcon cardIcon;
    [Authored] private Label cardName;
    [Authored] private SkillIcon skillIcon;
    [Authored] private Label skillName;
    [Authored] private Label level;
    [Authored] private Label description;

    /// <summary>Over a skill that is locked, or that can't help here.</summary>
    [Authored] private SceneObject invalidObj;
    [Authored] private Label invalidMessage;

    public void SetUp(CardModel card, RecordingSkillModel skill, string errorMessage)
    {
        cardIcon.Init(card, ShowDetailType.None, isNeedFade: false);
        cardName.Text = card.HeroineMaster.FullName;
        skillIcon.Init(skill, isShowDetail: false, isShowLevel: false, forceUnlock: false, SkillIcon.LevelColor.Default);
        (skillName.Text, description.Text) = (skill.Name, skill.Description);
        // A locked skill shows no level.
        level.Text = skill.IsUnlock ? $"<size=16>LV.</size>{skill.Level}/<size=16>{skill.MaxLevel}</size>" : "";
        // The lock comes first: a locked skill shows its own message even if the server gave a
        // reason as well.
        invalidMessage.Text = skill.IsUnlock ? errorMessage : skill.LockMessage;
        // Follows from the text, so the cover goes away again when the row is set up for an
        // unlocked skill without an error.
        invalidObj.Active = invalidMessage.Text != "";
    }
}
