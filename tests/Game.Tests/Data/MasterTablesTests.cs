/*
 * Checks how the text form of the tables is read into rows, and what is said about mistakes in it.
 * Each test hands a short text to MasterTables.Read, then looks either at the rows in Assets or at
 * the Mistakes with their line numbers. A bad table does not throw: its mistakes are collected
 * beside the result. Lines count from 1, with the table's name on the first.
 */
using ContentBuilder.Master;
using Xunit;

namespace Game.Tests.Data;

public class MasterTablesTests
{
    [Fact]
    public void One_written_row_can_stand_for_many()
    {
        // The choices in a row multiply: 1|4 and 2..3 give four rows, the left column changing
        // slowest. A column set above the header holds for the whole table and may use other
        // columns, so stepup 4 with step 3 has effect 43 and cost 86.
        var panels = MasterTables.Read("""
            double(n) = 2 * n

            [StepPanel]
            costId: =double(effectId)
            stepupId  stepNumber  positionNumber  effectId
            1|4       2..3        1               =10 * stepupId + stepNumber
            """).Assets.StepPanelMasterAsset.ModelList;

        Assert.Equal([(1, 2, 12, 24), (1, 3, 13, 26), (4, 2, 42, 84), (4, 3, 43, 86)],
            panels.Select(panel => (panel.StepupId, panel.StepNumber, panel.EffectId, panel.CostId)));
    }

    [Fact]
    public void Cells_hold_lists_records_and_texts()
    {
        // Two spaces or more part the columns, while one space parts the fields of a record and a
        // comma the records of a list. A formula may stand for one field, so =3*id gives 6 for id
        // 2, or for a whole list, where i runs over 1..4. [+Item] adds columns to the row with the
        // same type and id.
        var tables = MasterTables.Read("""
            [CardRarity]
            id  normalSellModel       overlimitMasterList    totalExpList
            2   MemoryNote 1 =3*id 9  0 3 5 1, 1 4 - -       =1..4: 100 * (i - 1) ^ 2

            [Item]
            type  id  name          effectValue  description
            Gem   1   A gem: {0}!   7            Worth {effectValue}\nor more

            [+Item]
            type  assetBg
            Gem   3
            """).Assets;

        var rarity = tables.CardRarityMasterAsset.ModelList[0];
        Assert.Equal(6, rarity.NormalSellModel.ItemQuantity);
        Assert.Equal([(0, 3), (1, 4)], rarity.OverlimitMasterList.Select(stage => (stage.OverlimitCount, stage.MaxLevel)));
        Assert.Equal([0, 100, 400, 900], rarity.TotalExpList);
        var gem = tables.ItemMasterAsset.ModelList[0];
        // {effectValue} names a column and is filled in while reading, but {0} is left for the
        // game to fill. The two characters \n become a line break.
        Assert.Equal(("A gem: {0}!", "Worth 7\nor more", 3), (gem.Name, gem.Description, gem.AssetBg));
    }

    /// <summary>Each case is a table and what must be said about its last line.</summary>
    [Theory]
    [InlineData("CardProper", "id  name", "1  a", "1  b", "1 is there already, in line 3")]
    [InlineData("CardProper", "id  name", "1  a", "2", "1 cells for 2 columns")]
    [InlineData("CardProper", "id  name", "1  a", "x  b", "id: 'x' is no whole number")]
    [InlineData("CardProper", "id  nmae", "1  a", "2  b", "no column 'nmae' in CardProper")]
    [InlineData("Recording", "id  productId", "1  -", "2  =id + nothing", "productId: no column 'nothing'")]
    [InlineData("Recording", "id  productId", "1  -", "2  =productId", "productId: 'productId' needs itself")]
    [InlineData("Recording", "id  productId", "f(n) = f(n)", "2  =f(1)", "productId: 'f' needs itself")]
    [InlineData("Recording", "id  productId", "1  -", "2  9", "there is no productId 9")]
    [InlineData("StoryMain", "id  chapterId", "1  1", "1  100", "chapterId is 100, and must be below 100")]
    [InlineData("StoryMain", "id  chapterId", "1  1", "1  1", "1, 1, 0 is there already, in line 3")]
    [InlineData("RecordingVoice", "charaId  turn", "1  1", "32768  1", "charaId is 32768, and must be below 32767")]
    [InlineData("Card", "id  additionalProperIdList", "1  -", "2  3", "its board must open each of the additional aptitudes once")]
    [InlineData("Card", "id  attribute", "1  Voice", "2  Loud", "attribute: 'Loud' is no AttributeType")]
    [InlineData("LinkBonus", "id  description", "1  {0}", "2  {1}", "description uses {1}, but gets 1 values")]
    [InlineData("LessonLog", "type  typeNum  str1", "Join  4  {0}", "DropItem  1  {0}!", "str1 uses {0}, but gets 0 values")]
    [InlineData("Drop", "id  weight  reward", "1  1  -", "2  1  Gem 7 1", "there is no item Gem 7")]
    [InlineData("Mission", "id  times", "40101  5", "40102  5", "times: step 40101 must be there and ask for less")]
    [InlineData("Nothing", "id  name", "1  a", "2  b", "there is no table Nothing")]
    public void Mistakes_are_told_with_their_line(string table, string columns, string first, string last, string mistake)
    {
        var mistakes = MasterTables.Read($"[{table}]\n{columns}\n{first}\n{last}").Mistakes;

        var line = mistake.StartsWith("no column", StringComparison.Ordinal) ? 2 : 4;
        // Such a small table may have further mistakes, so only the expected one must be there
        // exactly once. For an unknown table the line is not checked.
        Assert.Single(mistakes, found => found.Text == mistake && (found.Line == line || table == "Nothing"));
    }

    [Fact]
    public void What_the_lesson_engine_asks_for_must_be_there()
    {
        var mistakes = MasterTables.Read("""
            [LessonSuccessRate]
            mode    affinity
            Normal  Person|MyTeam|OtherTeam
            Fever   Person|MyTeam|OtherTeam
            """).Mistakes;

        // The rows for Training are missing altogether, so the mistake is told at the table's
        // first row, for want of a line of its own.
        Assert.Contains(mistakes, found => found is { Line: 3, Text: "LessonSuccessRate has no row for (Training, MyTeam)" });
        // LessonLog is not in the text at all, and its rows are still asked for.
        Assert.Contains(mistakes, found => found.Text == "LessonLog has no row for (ModeChange, 7)");
    }
}
