/*
 * Gathers mistakes in the master tables: keys that repeat, ids that point at nothing, rows that
 * are demanded but absent, and numbers out of range. Building the object turns the ids of widely
 * used tables into hash sets; Run then goes through the checks and hands back what blame has
 * collected. A check passes a table with selectors or a row rule to blame, and where a rule spans
 * several rows it may work out the answer itself and call blame.Missing. The checks change neither
 * tables nor sets and share only blame for their results.
 */
using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Mission;
using Engine;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace ContentBuilder.Master;

/// <summary>Checks references and rules among the tables, without which a look-up of the game would find nothing.</summary>
internal sealed partial class MasterCheck(MasterAssets master, IReadOnlyDictionary<string, SourceRow[]> origins)
{
    private const int StepCount = 5;
    /// <summary>
    /// The exact number of cast rows in a group; Stage compares by equality, so 3 and 5 are both
    /// refused.
    /// </summary>
    private const int RoleCount = 4;
    /// <summary>
    /// Serves two rules: a recording stage must list this many turn attributes, and a character
    /// needs a voice for turns 1 to 3. A change touches both tables.
    /// </summary>
    private const int TurnCount = 3;
    private const int Grades = 7;
    private const int TutorialStories = 8; // of part 1, chapter 0
    private const int CommonYear = 2025; // without a 29th of February

    /// <summary>
    /// The one thing the checks write to. A broken rule leaves its message here instead of
    /// throwing, and Run reads the list at the end.
    /// </summary>
    private readonly Blame blame = new(origins);

    /// <summary>
    /// Sets swallow repeated ids, so they tell only whether an id exists; Keys has to report the
    /// repetitions.
    /// </summary>
    private readonly HashSet<int> heroines = [.. master.HeroineMasterAsset.ModelList.Select(static row => row.Id)];
    /// <summary>
    /// Heroines with at least one card, read from the cards and not from the heroine table. Demands
    /// for talks, voices, absence lines, costume items and pieces by unit start from this set, so a
    /// heroine without a card may lack them.
    /// </summary>
    private readonly HashSet<int> actresses = [.. master.CardMasterAsset.ModelList.Select(static row => row.HeroineId)];
    private readonly HashSet<int> cards = [.. master.CardMasterAsset.ModelList.Select(static row => row.Id)];
    private readonly HashSet<int> propers = [.. master.CardProperMasterAsset.ModelList.Select(static row => row.Id)];
    private readonly HashSet<int> products = [.. master.ProductMasterAsset.ModelList.Select(static row => row.Id)];
    private readonly HashSet<int> showings = [.. master.ShowingMasterAsset.ModelList.Select(static row => row.Id)];
    private readonly HashSet<int> characters = [.. master.ShowingCastMasterAsset.ModelList.Select(static row => row.Id)];
    private readonly HashSet<int> links = [.. master.LinkBonusMasterAsset.ModelList.Select(static row => row.Id)];
    private readonly HashSet<int> events = [.. master.EventMasterAsset.ModelList.Select(static row => row.Id)];
    private readonly HashSet<int> skillLevels = [.. master.SkillLevelMasterAsset.ModelList.Select(static row => row.Id)];
    /// <summary>
    /// Keyed by type and id together, as an id is unique only within its type. Look-ups must build
    /// the key with ItemModel.CreateTypeId to match.
    /// </summary>
    private readonly HashSet<ItemTypeId> items = [.. master.ItemMasterAsset.ModelList.Select(static row => row.TypeId)];

    /// <summary>
    /// No check reads what another has found, so their order decides no result. A new check has to
    /// be called here, or it doesn't run.
    /// </summary>
    public List<Mistake> Run()
    {
        Keys();
        Cards();
        Skills();
        Boards();
        Heroines();
        Lessons();
        Turns();
        LessonTexts();
        Recordings();
        Stories();
        Events();
        Gifts();
        Gachas();
        Missions();
        Titles();
        LiveShows();
        Festival();
        Campaigns();
        Outings();
        Others();
        return blame.Mistakes;
    }

    /// <summary>Rows that the game finds by a key have it to themselves, and no part of a key runs into the next.</summary>
    private void Keys()
    {
        blame.Unique(master.DegreeMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.DegreeUnlockConditionMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.CardMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.CardRarityMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.CardProperMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.StepupMasterAsset.ModelList, static row => row.Id);
        // The limits stand for the later parts of the key, so there is one fewer than there are
        // parts, and the first part has none. With room for 100 places, place 100 of step 1 would
        // make 1 * 100 + 100 = 200, the same as place 0 of step 2.
        blame.Packed(master.StepPanelMasterAsset.ModelList, [100, 100], static row => [row.StepupId, row.StepNumber, row.PositionNumber]);
        blame.Unique(master.StepPanelEffectMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.StepPanelCostMasterAsset.ModelList, static row => row.Id);
        blame.Packed(master.StepPanelCostItemMasterAsset.ModelList, [1000], static row => [row.Id, row.TeamId]);
        blame.Unique(master.RecordingSkillMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.LessonSkillMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.SkillLevelMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.ItemMasterAsset.ModelList, static row => (row.Type, row.Id));
        blame.Unique(master.ItemCostMasterAsset.ModelList, static row => (row.Type, row.Id));
        blame.Unique(master.HeroineMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.HeroineBondsSkillMasterAsset.ModelList, static row => row.Id);
        blame.Packed(master.HeroineBondsSkillCostMasterAsset.ModelList, [1000], static row => [row.Id, row.Level]);
        blame.Unique(master.HeroineBondsLevelMasterAsset.ModelList, static row => row.Level);
        // A costume is named in two ways, so both keys must be unique: card stories and costume
        // items use the row's Id, while cards use the heroine with CostumeId.
        blame.Unique(master.HeroineCostumeMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.HeroineCostumeMasterAsset.ModelList, static row => (row.HeroineId, row.CostumeId));
        blame.Unique(master.NotificationTalkMasterAsset.ModelList, static row => row.Id);
        blame.Packed(master.StoryMainMasterAsset.ModelList, [100, 100], static row => [row.Id, row.ChapterId, row.ScenarioId]);
        blame.Packed(master.StoryMainChapterMasterAsset.ModelList, [100], static row => [row.Id, row.ChapterId]);
        blame.Packed(master.StoryCardMasterAsset.ModelList, [10000], static row => [row.Id, row.ScenarioId]);
        blame.Unique(master.StoryLessonMasterAsset.ModelList, static row => row.Id);
        blame.Packed(master.StoryLinkMasterAsset.ModelList, [10000], static row => [row.LinkBonusId, row.ScenarioId]);
        blame.Packed(master.StoryEventMasterAsset.ModelList, [100], static row => [row.Id, row.ScenarioId]);
        blame.Unique(master.StoryStillMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.StoryEventManagerMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.ShowingMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.ShowingCastMasterAsset.ModelList, static row => row.Id);
        blame.Packed(master.ShowingAssetMasterAsset.ModelList, [1000, 100], static row => [row.ShowingId, row.CastId, row.HeroineId]);
        blame.Unique(master.ProductMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.RecordingMasterAsset.ModelList, static row => row.Id);
        // Level is an enum and enters the key with its number, so its values must stay below the
        // limit of 10; a level of 10 would run into the chapter.
        blame.Packed(master.RecordingStageMasterAsset.ModelList, [100, 10], static row => [row.Id, row.ChapterId, (int)row.Level]);
        blame.Packed(master.EventRecordingStageMasterAsset.ModelList, [100, 10, 10],
            static row => [row.Id, row.ChapterId, (int)row.Level, (int)row.EventRecordingType]);
        blame.Unique(master.GradeFesRecordingStageMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.RecordingMissionMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.EventRecordingMissionMasterAsset.ModelList, static row => row.Id);
        blame.Packed(master.RecordingVoieMasterAsset.ModelList, [1 << 16], static row => [row.CharaId, row.Turn]);
        blame.Unique(master.LessonMasterAsset.ModelList, static row => row.Id);
        blame.Packed(master.LessonStageMasterAsset.ModelList, [1000, 1000], static row => [row.LessonId, row.CharacterId, row.ChapterId]);
        blame.Packed(master.EventLessonStageMasterAsset.ModelList, [1000, 1000], static row => [row.LessonId, row.CharacterId, row.ChapterId]);
        blame.Unique(master.LessonAttributeMasterAsset.ModelList, static row => (row.AttributeGroupId, row.Id));
        blame.Unique(master.LessonMissionMasterAsset.ModelList, static row => row.Id);
        // A mission has an id of its own and also a place, made of its stage and mission number.
        // Neither may repeat, so a copied row needs more than a new Id.
        blame.Unique(master.LessonMissionMasterAsset.ModelList, static row => (row.ProductId, row.HeroineId, row.ChapterId, row.MissionId));
        blame.Unique(master.EventLessonMissionMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.EventLessonMissionMasterAsset.ModelList, static row => (row.ProductId, row.HeroineId, row.ChapterId, row.MissionId));
        blame.Unique(master.LessonSuccessRateMasterAsset.ModelList, static row => (row.Mode, row.Affinity));
        blame.Unique(master.LessonFeverContinueMasterAsset.ModelList, static row => row.State);
        blame.Unique(master.LessonFeverContinueEffectMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.LessonFeverContinueEffectMasterAsset.ModelList, static row => row.Game);
        blame.Unique(master.LessonTrainingJudgmentMasterAsset.ModelList, static row => row.Mode);
        blame.Unique(master.LessonLinkBonusExpMasterAsset.ModelList, static row => row.SuccessCount);
        blame.Unique(master.LessonLogMasterAsset.ModelList, static row => (row.Type, row.TypeNum));
        blame.Unique(master.LessonAbsenceLogMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.LessonTalkMasterAsset.ModelList, static row => (row.HeroineId, row.TriggerType, row.Mode));
        blame.Unique(master.LinkBonusMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.LinkBonusExpMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.HousingMusicMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.HousingEquipmentMasterAsset.ModelList, static row => row.Id);
        blame.Unique(master.EventMasterAsset.ModelList, static row => row.Id);
        blame.Packed(master.BroadcastScheduleMasterAsset.ModelList, [100], static row => [row.Id, row.StoryId]);
    }

    private void Cards()
    {
        // The demand comes from the cards: a rarity that some card uses needs a gift row, while
        // one without cards may go without.
        blame.Have(master.CardGiftMasterAsset.ModelList, static row => row.Rarity, master.CardMasterAsset.ModelList.Select(static row => row.Rarity));
        blame.HaveRules(master.TrainingRuleMasterAsset.ModelList, "trainings");
        blame.Each(master.TrainingRuleMasterAsset.ModelList, row => row.Levels < 1 ? "levels: how many?" : Item(row.Gift));
        // Pairs and not plain costume ids, since a CostumeId can belong to several heroines and
        // the card's own heroine must have it.
        var costumes = master.HeroineCostumeMasterAsset.ModelList.Select(static row => (row.HeroineId, row.CostumeId)).ToHashSet();
        blame.Refer(master.CardMasterAsset.ModelList, static row => row.HeroineId, heroines);
        blame.Refer(master.CardMasterAsset.ModelList, static row => row.Rarity, Ids(master.CardRarityMasterAsset.ModelList, static row => row.Id));
        blame.Refer(master.CardMasterAsset.ModelList, static row => row.LessonSkillId, Ids(master.LessonSkillMasterAsset.ModelList, static row => row.Id));
        var skills = Ids(master.RecordingSkillMasterAsset.ModelList, static row => row.Id);
        blame.ReferAll(master.CardMasterAsset.ModelList, static row => row.RecordingSkillidList, skills);
        blame.Refer(master.CardMasterAsset.ModelList, static row => row.StepId, Ids(master.StepupMasterAsset.ModelList, static row => row.Id));
        blame.ReferAll(master.CardMasterAsset.ModelList, static row => row.ProperIdList, propers);
        blame.Each(master.CardMasterAsset.ModelList, row =>
        {
            if (row.CostumeIdList.Length != 2)
                return "costumeIdList needs a normal and a changed costume";
            // FirstOrDefault gives 0 when both pairs are known, and the next line reads 0 as
            // nothing missing. For heroine 3 with costumes 1 and 9, where only the pair (3, 1) is
            // on record, it gives 9 and the message names that costume.
            var missing = row.CostumeIdList.FirstOrDefault(id => !costumes.Contains((row.HeroineId, id)));
            return missing == 0 ? null : $"heroine {row.HeroineId} has no costume {missing}";
        });

        // Skills and aptitudes that training opens must be there, and those that are there must open some day.
        var breaks = master.CardRarityMasterAsset.ModelList.Where(static row => row.OverlimitMasterList.Length > 0)
            .ToLookup(static row => row.Id, static row => row.MaxOverlimit);
        // Leads from a panel effect to the number of the aptitude it opens; effects of other panel
        // types are left out. A look-up gives an empty sequence for an unknown key, so the steps
        // below need no test for a missing one.
        var taught = master.StepPanelEffectMasterAsset.ModelList.Where(static row => row.PanelType == StepPanelType.Proper)
            .ToLookup(static row => row.Id, static row => row.AttributeParam);
        // Carries the numbers from effects over to boards. A panel brings what its effect opens,
        // so an effect on two panels of one board counts twice and shows up as a repetition below.
        var lessons = (from panel in master.StepPanelMasterAsset.ModelList from number in taught[panel.EffectId] select (panel.StepupId, number))
            .ToLookup(static panel => panel.StepupId, static panel => panel.number);
        blame.Each(master.CardMasterAsset.ModelList, row =>
        {
            // Two skills are allowed without a limit break and each break adds one: MaxOverlimit 3
            // allows 3 + 2 = 5, and a sixth is reported. A rarity without limit breaks has no
            // entry here, and the rule for rarities further down reports it.
            if (breaks[row.Rarity].Any(count => row.RecordingSkillidList.Length > count + 2))
                return "it has more recording skills than limit breaks can open";
            // Sorting makes the order of the panels irrelevant. A card with two additional
            // aptitudes needs exactly 1 and 2, so a board that opens only 1, or 1, 1 and 2, fails.
            // Without additional aptitudes the range is empty and the board must open none.
            var opensAll = lessons[row.StepId].Order().SequenceEqual(Enumerable.Range(1, row.AdditionalProperIdList.Length));
            return opensAll ? null : "its board must open each of the additional aptitudes once";
        });

        // Limit breaks are compared with their position, so the counts must read 0, 1, 2 and so on
        // in stored order. The experience lists may be longer than MaxLevel but not shorter. Only
        // the total has to rise, from 0 and without two equal neighbours, and it is tested after
        // the lengths so that a short list is named as such.
        blame.Each(master.CardRarityMasterAsset.ModelList, static row =>
            row.NextFavorPoint <= 0 ? "nextFavorPoint must be above 0"
            : row.OverlimitMasterList is [] || row.OverlimitMasterList.Index().Any(static stage => stage.Item.OverlimitCount != stage.Index)
                ? "the limit breaks must go up from 0 without a gap"
            : row.ExpList.Length < row.MaxLevel || row.TotalExpList.Length < row.MaxLevel ? $"the experience must reach up to level {row.MaxLevel}"
            : !Rises(row.TotalExpList) ? "totalExpList must rise from 0"
            : null);
        blame.Each(master.CardRarityMasterAsset.ModelList, row =>
            Item(row.NormalSellModel.ItemType, row.NormalSellModel.ItemId) ?? Item(row.EventSellModel.ItemType, row.EventSellModel.ItemId));
    }

    private void Skills()
    {
        blame.Refer(master.LessonSkillMasterAsset.ModelList, static row => row.ExpTableId, skillLevels);
        blame.Refer(master.RecordingSkillMasterAsset.ModelList, static row => row.ExpTableId, skillLevels);
        // The last argument tells how many values a text gets, which hangs on the number of
        // effects. With 2 effects, a lesson skill has 1 + 2 = 3 values, and a recording skill has
        // 1 + 2 * 2 = 5 for its description and 2 for the short one.
        blame.Filled(master.LessonSkillMasterAsset.ModelList, static row => row.Description, static row => 1 + row.EffectList.Length);
        blame.Filled(master.RecordingSkillMasterAsset.ModelList, static row => row.Description, static row => 1 + 2 * row.EffectList.Length);
        blame.Filled(master.RecordingSkillMasterAsset.ModelList, static row => row.ShortDescription, static row => row.EffectList.Length);
        blame.Each(master.LessonSkillMasterAsset.ModelList, static row =>
        {
            var isAimless = Array.Exists(row.EffectList, static effect => effect.Id == EffectType.AddPiece && effect.TargetParam is < 1 or > 4);
            return isAimless ? "AddPiece needs a piece from 1 to 4" : null;
        });
    }

    private void Boards()
    {
        var boards = Ids(master.StepupMasterAsset.ModelList, static row => row.Id);
        var panels = master.StepPanelMasterAsset.ModelList.Select(static row => (row.StepupId, row.StepNumber, row.PositionNumber)).ToHashSet();
        blame.Each(master.StepupMasterAsset.ModelList, row =>
        {
            if (row.MaxStep != StepCount)
                return $"a board has {StepCount} steps";
            // The query runs only as far as its first hit, so a board with many gaps gets one
            // message. With a PanelCount of 3 and only panels 1 and 3 in step 2, it names panel 2
            // of step 2. A full board yields null, which means that it is in order.
            var missing =
                from step in row.StepList
                from place in Enumerable.Range(1, row.PanelCount)
                where !panels.Contains((row.Id, step.Step, place))
                select $"panel {place} of step {step.Step} is missing";
            return missing.FirstOrDefault();
        });
        blame.Refer(master.StepPanelMasterAsset.ModelList, static row => row.StepupId, boards);
        blame.Refer(master.StepPanelMasterAsset.ModelList, static row => row.EffectId, Ids(master.StepPanelEffectMasterAsset.ModelList, static row => row.Id));
        blame.Refer(master.StepPanelMasterAsset.ModelList, static row => row.CostId, Ids(master.StepPanelCostMasterAsset.ModelList, static row => row.Id));
        blame.Each(master.StepPanelCostItemMasterAsset.ModelList, row => Item(row.ItemType, row.ItemId));
        var pieces = Ids(master.StepPanelCostItemMasterAsset.ModelList.Where(static row => row.ItemType == ItemType.ActPiece).ToArray(), static row => row.Id);
        // One cost item paid in ActPiece is enough; the others may be of any type.
        blame.Each(master.StepPanelCostMasterAsset.ModelList, row =>
            row.CostItemModels.Any(item => pieces.Contains(item.CostItemId)) ? null : "every panel must cost pieces");
        var units = master.HeroineMasterAsset.ModelList.Where(row => actresses.Contains(row.Id)).Select(static row => row.UnitId).Distinct().ToArray();
        // Multiplies cost items by units: 2 cost items and 4 units demand 8 rows, so a new unit
        // needs a row for each cost item. TeamId is compared here with the UnitId of heroines.
        blame.Have(master.StepPanelCostItemMasterAsset.ModelList, static row => (row.Id, row.TeamId),
            from cost in master.StepPanelCostMasterAsset.ModelList from item in cost.CostItemModels from unit in units select (item.CostItemId, unit));
    }

    private void Heroines()
    {
        blame.Refer(master.HeroineCostumeMasterAsset.ModelList, static row => row.HeroineId, heroines);
        blame.Have(master.NotificationTalkMasterAsset.ModelList, static row => row.Id, actresses);
        // Skills reach their costs through SkillCostId, so several can share one set of rows,
        // which must then go up to the highest MaxLevel among them. A MaxLevel of 5 asks for
        // levels 1 to 5.
        blame.Have(master.HeroineBondsSkillCostMasterAsset.ModelList, static row => (row.Id, row.Level),
            from skill in master.HeroineBondsSkillMasterAsset.ModelList from level in Enumerable.Range(1, skill.MaxLevel) select (skill.SkillCostId, level));
        blame.Filled(master.HeroineBondsSkillMasterAsset.ModelList, static row => row.Description, static _ => 2);
        var levels = master.HeroineBondsLevelMasterAsset.ModelList;
        // SequenceEqual compares in stored order, so the rows must also stand sorted by level. An
        // empty table passes here but is caught by Rises, which needs a first value of 0.
        var counts = levels.Select(static row => row.Level).SequenceEqual(Enumerable.Range(1, levels.Length));
        // The rule covers the table as a whole and not a single row, so the mistake is filed by
        // hand. The table goes in as text, which the compiler doesn't check, so it has to be
        // changed along with a rename.
        if (!counts || !Rises(Array.ConvertAll(levels, static row => row.NextExp)))
            blame.Missing("master.HeroineBondsLevelMasterAsset.ModelList", "the levels must go up from 1 without a gap, and their experience from 0");
        // Skip(1) leaves out the first level, so rewards are demanded from level 2 on.
        blame.Have(master.BondsRewardMasterAsset.ModelList, static row => row.Level, levels.Skip(1).Select(static row => row.Level));
        blame.Each(master.BondsRewardMasterAsset.ModelList, row => Item(row.Reward));
        blame.HaveRules(master.BondsRuleMasterAsset.ModelList, "bonds");
        blame.Each(master.BondsRuleMasterAsset.ModelList, row => row.GiftsForThanks < 1 ? "giftsForThanks: how many?" : Item(row.Thanks));
    }

    private void Lessons()
    {
        var lessons = Ids(master.LessonMasterAsset.ModelList, static row => row.Id);
        var groups = Ids(master.LessonAttributeMasterAsset.ModelList, static row => row.AttributeGroupId);
        blame.Refer(master.LessonMasterAsset.ModelList, static row => row.ProductId, products);
        blame.Refer(master.LessonStageMasterAsset.ModelList, static row => row.LessonId, lessons);
        blame.Refer(master.LessonStageMasterAsset.ModelList, static row => row.CharacterId, heroines);
        blame.Refer(master.LessonStageMasterAsset.ModelList, static row => row.AttributeGroupId, groups);
        blame.Refer(master.LessonStageMasterAsset.ModelList, static row => row.UnlockableLinkBonusId, links);
        blame.Each(master.LessonStageMasterAsset.ModelList, Length);
        // Event stages keep the id of an event in LessonId, so it is looked up among events and
        // not among lessons.
        blame.Refer(master.EventLessonStageMasterAsset.ModelList, static row => row.LessonId, events);
        blame.Refer(master.EventLessonStageMasterAsset.ModelList, static row => row.CharacterId, heroines);
        blame.Refer(master.EventLessonStageMasterAsset.ModelList, static row => row.AttributeGroupId, groups);
        blame.Each(master.EventLessonStageMasterAsset.ModelList, Length);
        // A row without a positive weight gives the default key in place of its own, so it doesn't
        // meet the demand for its group and mode. Each group needs a weighted row for each
        // LessonMode: 3 groups and 4 modes would ask for 12 pairs.
        blame.Have(master.LessonAttributeMasterAsset.ModelList, static row => row.Weight > 0 ? (row.AttributeGroupId, row.LessonMode) : default,
            from id in groups from mode in Enum.GetValues<LessonMode>() select (id, mode));

        // Missions use other names for the same place: their ProductId is compared with LessonId
        // and their HeroineId with CharacterId, so the order within the tuples must match.
        var stages = master.LessonStageMasterAsset.ModelList.Select(static row => (row.LessonId, row.CharacterId, row.ChapterId)).ToHashSet();
        var eventStages = master.EventLessonStageMasterAsset.ModelList.Select(static row => (row.LessonId, row.CharacterId, row.ChapterId)).ToHashSet();
        blame.Each(master.LessonMissionMasterAsset.ModelList, row =>
            stages.Contains((row.ProductId, row.HeroineId, row.ChapterId)) ? null : "there is no such stage");
        blame.Each(master.EventLessonMissionMasterAsset.ModelList, row =>
            eventStages.Contains((row.ProductId, row.HeroineId, row.ChapterId)) ? null : "there is no such stage");

        blame.ReferAll(master.LinkBonusMasterAsset.ModelList, static row => row.HeroineIds, heroines);
        blame.Refer(master.LinkBonusMasterAsset.ModelList, static row => row.ExpTableId, Ids(master.LinkBonusExpMasterAsset.ModelList, static row => row.Id));
        blame.Filled(master.LinkBonusMasterAsset.ModelList, static row => row.Description, static _ => 1);

        static string? Length(LessonStageMasterModel row) => row.ClearProgress > 0 && row.Length > 0 ? null : "clearProgress and length must be above 0";
    }

    /// <summary>Checks the tables from which the lesson engine draws turns.</summary>
    private void Turns()
    {
        var fevers = Enum.GetValues<FeverType>().Where(static type => type != FeverType.None).ToArray();
        blame.Have(master.LessonSuccessRateMasterAsset.ModelList, static row => (row.Mode, row.Affinity),
            from mode in Enum.GetValues<LessonMode>()
            from affinity in Enum.GetValues<LessonAffinity>()
            where affinity != LessonAffinity.None
            select (mode, affinity));
        // A row without a positive rate gives the default in place of its state, so any other
        // state needs at least one row with a rate above 0.
        blame.Have(master.LessonStateMasterAsset.ModelList, static row => row.Rate > 0 ? row.NowState : default, Enum.GetValues<ModeType>());
        blame.Have(master.LessonFeverMasterAsset.ModelList, static row => row.Id, Enum.GetValues<ModeType>().Select(static mode => (int)mode));
        // The sum must be at least 2. A sum of 1 is refused here, whereas the judgment and
        // production tables below accept it.
        blame.Each(master.LessonFeverMasterAsset.ModelList, static row => row.GetWeightSum > 1 ? null : "the weights must add up to 2 or more");
        // Rows are grouped by mode and sorted by level, so their place in the table doesn't
        // matter. Thresholds of 0, 10 and 25 pass; 0, 10 and 10 fail, as no two levels may share
        // one, and 5 and 10 fail for not beginning at 0.
        foreach (var mode in master.LessonFeverMasterAsset.ModelList.GroupBy(static row => row.Id))
            if (!Rises([.. mode.OrderBy(static row => row.Level).Select(static row => row.Threshold)]))
                blame.Missing("master.LessonFeverMasterAsset.ModelList", $"the thresholds of mode {mode.Key} must rise from 0");
        blame.Have(master.LessonFeverGameMasterAsset.ModelList, static row => row.Rate > 0 ? row.State : default, fevers);
        var games = Ids(master.LessonFeverContinueEffectMasterAsset.ModelList, static row => row.Id);
        blame.Refer(master.LessonFeverGameMasterAsset.ModelList, static row => row.ContinueType, games);
        blame.Have(master.LessonFeverContinueMasterAsset.ModelList, static row => row.State, fevers);
        // Takes in FeverType.None as well, unlike the tables above that ask only for the fevers.
        blame.Have(master.LessonTrainingJudgmentMasterAsset.ModelList, static row => row.Mode, Enum.GetValues<FeverType>());
        blame.Have(master.LessonLinkBonusExpMasterAsset.ModelList, static row => row.SuccessCount, Enumerable.Range(0, 5));
        blame.Each(master.LessonTrainingJudgmentMasterAsset.ModelList, static row => row.GetWeightSum > 0 ? null : "needs a weight");
        blame.Have(master.LessonProductionMasterAsset.ModelList, static row => row.Mode, Enum.GetValues<LessonMode>());
        blame.Each(master.LessonProductionMasterAsset.ModelList, static row => row.GetWeightSum > 0 ? null : "needs a weight");
    }

    private void LessonTexts()
    {
        // By type, how many values the lines of its cases get: names of heroines, and reasons of absence.
        var lines = new Dictionary<LessonLogType, int[]>
        {
            [LessonLogType.Join] = [0, 2, 4, 1],
            [LessonLogType.GrateSuccess] = [0, 3, 2, 1],
            [LessonLogType.Message] = [0, 0, 0, 0],
            [LessonLogType.DropItem] = [0, 0, 0],
            [LessonLogType.LinkBonus] = [0, 3, 2, 0, 3, 2, 0, 3, 2],
            [LessonLogType.ModeChange] = [0, 0, 0, 0, 0, 0, 0],
            [LessonLogType.PieceDrop] = [2],
            [LessonLogType.ManagerMessage] = [0],
        };
        // TypeNum counts from 1, and the length of each array sets how many cases are demanded:
        // Join asks for 1 to 4, PieceDrop for 1 alone. A new case needs both a row and an entry in
        // the array.
        blame.Have(master.LessonLogMasterAsset.ModelList, static row => (row.Type, row.TypeNum),
            from type in lines from number in Enumerable.Range(1, type.Value.Length) select (type.Key, number));
        blame.Filled(master.LessonLogMasterAsset.ModelList, static row => row.Str1, Values);
        blame.Filled(master.LessonLogMasterAsset.ModelList, static row => row.Str2, Values);
        blame.Filled(master.LessonLogMasterAsset.ModelList, static row => row.Str3, Values);
        blame.Filled(master.LessonLogMasterAsset.ModelList, static row => row.Str4, Values);
        // A text of "0" counts as none, so a row fails only when its four texts are all "0".
        blame.Each(master.LessonLogMasterAsset.ModelList, static row =>
            (row.Str1, row.Str2, row.Str3, row.Str4) == ("0", "0", "0", "0") ? "needs a text" : null);
        blame.Have(master.LessonAbsenceLogMasterAsset.ModelList, static row => row.Id, actresses);
        blame.Each(master.LessonAbsenceLogMasterAsset.ModelList, static row => row.GetWeightSum > 0 ? null : "needs a weight");
        blame.Refer(master.LessonTalkMasterAsset.ModelList, static row => row.HeroineId, heroines);
        blame.Refer(master.LessonTalkNpcMasterAsset.ModelList, static row => row.HeroineId, heroines);

        // The cases count from 1 and the array from 0: case 3 of Join is at index 2 and gets 4
        // values. An unknown type or a case outside the array gives 0 values instead of throwing.
        int Values(LessonLogMasterModel row) => lines.GetValueOrDefault(row.Type, []).ElementAtOrDefault(row.TypeNum - 1);
    }

    private void Recordings()
    {
        blame.Refer(master.RecordingMasterAsset.ModelList, static row => row.ProductId, products);
        blame.Refer(master.RecordingStageMasterAsset.ModelList, static row => row.Id, Ids(master.RecordingMasterAsset.ModelList, static row => row.Id));
        blame.Refer(master.EventRecordingStageMasterAsset.ModelList, static row => row.Id, events);
        blame.Refer(master.GradeFesRecordingStageMasterAsset.ModelList, static row => row.ProductId, products);

        // The three kinds of stage have cast tables of their own, so their counts are kept apart;
        // one group number used in two tables must not add up.
        var roles = RolesByGroup(master.RecordingCastMasterAsset.ModelList);
        blame.Each(master.RecordingStageMasterAsset.ModelList, row => Stage(row, roles));
        var eventRoles = RolesByGroup(master.EventRecordingCastMasterAsset.ModelList);
        blame.Each(master.EventRecordingStageMasterAsset.ModelList, row => Stage(row, eventRoles));
        var gradeFesRoles = RolesByGroup(master.GradeFesRecordingCastMasterAsset.ModelList);
        blame.Each(master.GradeFesRecordingStageMasterAsset.ModelList, row => Stage(row, gradeFesRoles));

        blame.Refer(master.RecordingCastMasterAsset.ModelList, static row => row.MovieCastId, characters);
        blame.ReferAll(master.RecordingCastMasterAsset.ModelList, static row => row.ProperIds, propers);
        blame.Refer(master.EventRecordingCastMasterAsset.ModelList, static row => row.MovieCastId, characters);
        blame.ReferAll(master.EventRecordingCastMasterAsset.ModelList, static row => row.ProperIds, propers);
        blame.Refer(master.GradeFesRecordingCastMasterAsset.ModelList, static row => row.MovieCastId, characters);
        blame.ReferAll(master.GradeFesRecordingCastMasterAsset.ModelList, static row => row.ProperIds, propers);
        // Multiplies characters by turns, so a new row in the showing cast also needs voices for
        // its 3 turns.
        blame.Have(master.RecordingVoieMasterAsset.ModelList, static row => (row.CharaId, row.Turn),
            from character in characters from turn in Enumerable.Range(1, TurnCount) select (character, turn));
        blame.Have(master.RecordingLevelMasterAsset.ModelList, static row => row.Level,
            Enum.GetValues<LevelType>().Where(static level => level != LevelType.None));
        // An empty list would pass Items, which finds no wrong reward in it, so it is turned away
        // first.
        blame.Each(master.RecordingLevelMasterAsset.ModelList, row => row.Finds.Length == 0 ? "finds: nothing to find" : Items(row.Finds));
        blame.HaveRules(master.GuestRuleMasterAsset.ModelList, "guests");
        blame.Each(master.RecordingMissionMasterAsset.ModelList, row => Item(row.RewardItemType, row.RewardItemId));
        blame.Each(master.EventRecordingMissionMasterAsset.ModelList, row => Item(row.RewardItemType, row.RewardItemId));
    }

    private static Dictionary<int, int> RolesByGroup(RecordingCastMasterModel[] rows) => rows.CountBy(static row => row.CastGroupId).ToDictionary();

    /// <summary>
    /// An unknown group comes back with 0 roles and gets the same message as one with 3 or 5. Turns
    /// are tested first, so a row with both mistakes names the turns.
    /// </summary>
    private static string? Stage(RecordingStageMasterModel row, Dictionary<int, int> roles) =>
        row.TurnAttributeTypes.Length != TurnCount ? $"a recording has {TurnCount} turns"
        : roles.GetValueOrDefault(row.CastGroupId) != RoleCount ? $"cast group {row.CastGroupId} must have {RoleCount} roles"
        : null;

    private void Stories()
    {
        blame.HaveRules(master.StoryRuleMasterAsset.ModelList, "stories");
        blame.Refer(master.StoryCardMasterAsset.ModelList, static row => row.CardMasterId, cards);
        // The bonds item is looked at only when the main reward is in order, and an id of 0 there
        // means none. The row gives just its id; the type is fixed as PortalGift.
        blame.Each(master.StoryCardMasterAsset.ModelList, row =>
            Item(row.RewardItemType, row.RewardItemId) ?? (row.RewardBondsItemId == 0 ? null : Item(ItemType.PortalGift, row.RewardBondsItemId)));
        // Stories name a costume by the row's Id, unlike cards, racks and greetings, which go by
        // CostumeId.
        var costumes = Ids(master.HeroineCostumeMasterAsset.ModelList, static row => row.Id);
        blame.Refer(master.StoryCardMasterAsset.ModelList, static row => row.RewardCostumeId, costumes);
        blame.Refer(master.StoryLessonMasterAsset.ModelList, static row => row.HeroineId, heroines);
        blame.Refer(master.StoryLinkMasterAsset.ModelList, static row => row.LinkBonusId, links);
        blame.Refer(master.StoryEventMasterAsset.ModelList, static row => row.Id, events);
        blame.Refer(master.StoryEventManagerMasterAsset.ModelList, static row => row.EventId, events);
        // Range gives 1 to 8, so the stories (1, 0, 1) to (1, 0, 8) must be there.
        blame.Have(master.StoryMainMasterAsset.ModelList, static row => (row.Id, row.ChapterId, row.ScenarioId),
            Enumerable.Range(1, TutorialStories).Select(static story => (1, 0, story)));
        blame.Have(master.StoryMainChapterMasterAsset.ModelList, static row => (row.Id, row.ChapterId),
            master.StoryMainMasterAsset.ModelList.Select(static row => (row.Id, row.ChapterId)));

        // LocationId has to name a showing only for products of type Normal; for other types it
        // isn't looked up.
        blame.Each(master.ProductMasterAsset.ModelList, row =>
            row.Type == ProductType.Normal && !showings.Contains(row.LocationId) ? $"there is no showing {row.LocationId}" : null);
        blame.Refer(master.ShowingCastMasterAsset.ModelList, static row => row.ShowingId, showings);
        blame.Refer(master.ShowingCastMasterAsset.ModelList, static row => row.HeroineId, heroines);
        blame.Refer(master.ShowingAssetMasterAsset.ModelList, static row => row.CastId, characters);
        blame.Refer(master.ShowingAssetMasterAsset.ModelList, static row => row.HeroineId, heroines);
        // Cast rows with showing 0 are left out. The others ask for the exact triple, so giving a
        // cast row another heroine also calls for an asset row with that heroine.
        blame.Have(master.ShowingAssetMasterAsset.ModelList, static row => (row.ShowingId, row.CastId, row.HeroineId),
            master.ShowingCastMasterAsset.ModelList.Where(static row => row.ShowingId != 0).Select(static row => (row.ShowingId, row.Id, row.HeroineId)));
    }

    private void Others()
    {
        blame.Each(master.ItemCostMasterAsset.ModelList, row => Item(row.Type, row.Id));
        blame.Have(master.ItemCostMasterAsset.ModelList, static row => row.TypeId,
            master.ItemMasterAsset.ModelList.Where(static row => row.Type == ItemType.Skill).Select(static row => row.TypeId));
        // Costume items carry the Id of the costume row, not its CostumeId, which could repeat
        // among heroines.
        blame.Have(master.ItemMasterAsset.ModelList, static row => row.TypeId,
            from costume in master.HeroineCostumeMasterAsset.ModelList
            where actresses.Contains(costume.HeroineId)
            select ItemModel.CreateTypeId(ItemType.Costume, costume.Id));
        var music = Ids(master.HousingMusicMasterAsset.ModelList, static row => row.Id);
        blame.Each(master.ItemMasterAsset.ModelList, row => row.Type != ItemType.Music || music.Contains(row.Id) ? null : $"there is no music {row.Id}");
        blame.Have(master.ItemMasterAsset.ModelList, static row => row.TypeId,
            master.DegreeMasterAsset.ModelList.Select(static row => ItemModel.CreateTypeId(ItemType.Degree, row.Id)));
        // With Days at 0, month and day are ignored; a negative number goes on to the check of
        // dates and is reported there.
        blame.Each(master.BackgroundMasterAsset.ModelList, static row => row.Days == 0 ? null : Days(row.Month, row.Day, row.Days));
        blame.Each(master.BackgroundUnlockItemMasterAsset.ModelList, row => Item(ItemType.UnlockBackground, row.ItemId));
        blame.Refer(master.BroadcastScheduleMasterAsset.ModelList, static row => row.Id, events);
        blame.Refer(master.BroadcastSystemVoiceMasterAsset.ModelList, static row => row.HeroineId, heroines);
        blame.Have(master.BroadcastSystemVoiceMasterAsset.ModelList, static row => (row.HeroineId, row.Reaction),
            from heroine in actresses from size in Enum.GetValues<BroadcastSystemVoiceMasterModel.ReactionType>() select (heroine, size));
    }

    /// <summary>
    /// Null means in order. Invalid stands for no item, so reward fields left at it pass. Cards are
    /// looked up among the cards themselves and need no row in the item table; any other type must
    /// be there under the key made of type and id.
    /// </summary>
    private string? Item(ItemType type, int id) => type switch
    {
        ItemType.Invalid => null,
        ItemType.Card => cards.Contains(id) ? null : $"there is no card {id}",
        _ => items.Contains(ItemModel.CreateTypeId(type, id)) ? null : $"there is no item {type} {id}",
    };

    /// <summary>
    /// The quantity is tested before the type, so a reward of type Invalid with a quantity of 0 is
    /// reported, though the overload above would let that type pass.
    /// </summary>
    private string? Item(RewardMasterModel reward) => reward.Quantity < 1 ? "reward: how many?" : Item(reward.Type, reward.Id);

    /// <summary>
    /// Select is lazy, so the search ends at the first wrong reward; an empty list gives null and
    /// counts as in order.
    /// </summary>
    private string? Items(RewardMasterModel[] rewards) => rewards.Select(Item).FirstOrDefault(static wrong => wrong is not null);

    private static HashSet<int> Ids<TRow>(TRow[] rows, Func<TRow, int> id) => [.. rows.Select(id)];

    /// <summary>
    /// True for 0, 5, 9, as the pairs (0, 5) and (5, 9) both rise. 0, 5, 5 fails for its equal
    /// pair, 1, 2 for its start, and an empty list for having no first value. A lone 0 makes no
    /// pair and passes.
    /// </summary>
    private static bool Rises(int[] values) => values is [0, ..] && values.Zip(values.Skip(1)).All(static pair => pair.First < pair.Second);
}
