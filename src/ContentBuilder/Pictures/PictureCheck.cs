/*
 * Builds from the numbers in each master row the paths of the pictures that the row needs, and
 * looks them up among the names it is given. Every table goes through the same Blame: a lambda
 * hands it a message for the row, or null when nothing is missing, and its list of mistakes is
 * returned at the end. Only names are compared here; no picture is opened.
 */
using BRIO;
using BRIO.Menu.Event;
using ContentBuilder.Master;
using Engine;

namespace ContentBuilder.Pictures;

/// <summary>Checks that everything that the tables name and the game shows has its pictures.</summary>
internal static class PictureCheck
{
    public static List<Mistake> Run(MasterTables tables, IReadOnlyCollection<string> pictures)
    {
        var (blame, master) = (new Blame(tables.Origins), tables.Assets);
        // The type goes in as its number: type 3 with id 12 needs ItemIcon/item_03_00012.
        blame.Each(master.ItemMasterAsset.ModelList, row => Missing($"ItemIcon/item_{(int)row.Type:D2}_{row.Id:D5}"));
        // Two versions with five cuts each, then two more: card 12 needs
        // Card/0000012/Card_0000012_1_a up to _2_e, and also _name and _gachatext.
        blame.Each(master.CardMasterAsset.ModelList, row => Missing([
            .. from version in (int[])[1, 2] from cut in "abcde" select $"Card/{row.Id:D7}/Card_{row.Id:D7}_{version}_{cut}",
            $"Card/{row.Id:D7}/Card_{row.Id:D7}_name", $"Card/{row.Id:D7}/Card_{row.Id:D7}_gachatext"]));
        blame.Each(master.HeroineMasterAsset.ModelList, row => Missing(
            $"Common/Chara_Upperbody/Chara_Upperbody_{row.Id:D2}", $"Common/Chara_LessonUpperbody/Chara_LessonUpperbody_{row.Id:D2}"));
        blame.Each(master.LessonSkillMasterAsset.ModelList, row => Missing($"SkillIcon/LessonSkill/LessonSkill_{row.IconId:D5}"));
        blame.Each(master.RecordingSkillMasterAsset.ModelList, row => Missing($"SkillIcon/RecordingSkill/RecordingSkill_{row.IconId:D5}"));
        // Growth degrees carry their number twice: 12 gives Achievement_012_012, and with another
        // unlock type Achievement_012.
        blame.Each(master.DegreeMasterAsset.ModelList, row => Missing(
            row.UnlockType == DegreeUnlockType.Growth ? $"Degree/Achievement_{row.Id:D3}_{row.Id:D3}" : $"Degree/Achievement_{row.Id:D3}"));
        blame.Each(master.ProductMasterAsset.ModelList, row => Missing(
            $"Product/{row.Id:D4}/Product_{row.Id:D4}", $"Product/{row.Id:D4}/Product_logo_{row.Id:D4}", $"Anime/{row.Id:D4}/anime_logo_{row.Id:D4}_b"));
        blame.Each(master.HousingMusicMasterAsset.ModelList, row => Missing($"Housing/Music/jacket_{row.Id:D3}"));
        blame.Each(master.StoryStillMasterAsset.ModelList, row => Missing($"Still/Still_{row.Id:D3}_a", $"Still/Still_{row.Id:D3}_b"));
        blame.Each(master.StoryMainChapterMasterAsset.ModelList, row => Missing($"Story/Story_Icon_{row.ChapterId:D3}"));
        // For an event without pictures the list of paths is empty, so Missing finds nothing and
        // the row passes.
        blame.Each(master.EventMasterAsset.ModelList, row => Missing([.. PicturesOf(row.EventType).Select(kind => $"Event/{row.Id:D5}/{kind}_{row.Id:D5}")]));
        return blame.Mistakes;

        // Stops at the first path that isn't there. A row thus gives one message at most, and its
        // next gap shows only once this one is filled.
        string? Missing(params string[] paths) => Array.Find(paths, path => !pictures.Contains(path)) is { } path ? $"there is no picture '{path}'" : null;
    }

    /// <summary>Some events are only told of, and some not even that.</summary>
    private static string[] PicturesOf(EventType type) => type switch
    {
        EventType.DropCampaign or EventType.WeekLessonCampaign => [],
        EventType.StaminaCampaign or EventType.WeekLesson => ["EventHomeButton"],
        _ => ["EventTopBg", "EventLogo", "EventStoryIcon", "ExtraBoxBg", "EventSelectBg", "EventHomeButton", "EventScoutButton"],
    };
}
