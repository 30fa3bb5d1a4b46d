/*
 * Lets a tester start a showing with a chosen work, chapter and cast. Init fills the lists of
 * works and chapters, and each choice of a work runs ShowCast, which rebuilds the rows of the
 * cast. The start button writes the chosen heroines into the roles, then closes the popup and
 * hands on the destination. Dropdowns are read by position, so their options must keep the order
 * of the lists behind them.
 */
using BRIO.Menu.Showing;

namespace BRIO.Title;

/// <summary>A film with any cast, recorded or not. It leads back to the title.</summary>
public sealed class TitleDebugShowingSelectPopup : BasePopup
{
    private static readonly string[] Chapters = ["全編", "第1章", "第2章", "第3章"]; // by ShowingChapterState

    [Authored] private Dropdown productInput;
    [Authored] private Dropdown chapterInput;
    [Authored] private Label[] castTexts;
    [Authored] private Dropdown[] heroineInputs;
    [Authored] private Button startShowingButton;

    private ShowingDataModel Work => ShowingModel.Instance.ShowingDataList[productInput.Value];

    /// <summary>To be called when the works are known.</summary>
    public void Init(Action<Destination> onCompleteEvent)
    {
        chapterInput.Options = Chapters;
        productInput.Options = Array.ConvertAll(ShowingModel.Instance.ShowingDataList, static work => $"{work.Id} {work.Master?.Name}");
        productInput.Values.Subscribe(_ => ShowCast()).AddTo(this);
        this.OnTap(startShowingButton, () =>
        {
            // Zip stops at the shorter side: dropdowns without a role aren't read, and roles
            // beyond the last dropdown keep their heroine.
            foreach (var (role, heroine) in Work.CharacterList.Zip(heroineInputs))
                role.TryHeroine(role.HeroineList[heroine.Value]);
            var to = new ShowingAction.To(Work, (ShowingChapterState)chapterInput.Value, IsDebug: true);
            Close(_ => onCompleteEvent(to));
        });
    }

    private void ShowCast()
    {
        // Runs over the dropdowns, not the roles, so that rows left over from a work with a larger
        // cast are hidden.
        for (var i = 0; i < heroineInputs.Length; i++)
        {
            var role = Work.CharacterList.ElementAtOrDefault(i);
            heroineInputs[i].Object.Active = castTexts[i].Object.Active = role is not null;
            if (role is null)
                continue;
            castTexts[i].Text = role.Master?.CastName ?? $"{role.Id}";
            heroineInputs[i].Options = Array.ConvertAll(role.HeroineList, static heroine => $"{heroine.Id} {heroine.Master?.FullName}");
            heroineInputs[i].Value = Array.IndexOf(role.HeroineList, role.Heroine);
        }
    }
}
