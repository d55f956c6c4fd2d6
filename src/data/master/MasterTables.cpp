/*
 * Lists the game's fixed tables and describes each to code that doesn't know its row type.
 * MASTER_TABLES holds one entry for each table, and DESCRIBE_TABLE turns it into a call of
 * Describe, which packs the typed work (creating the table, reading its file, finding a row's key,
 * checking and building up a row) into functions on untyped pointers. MasterDataManager goes
 * through the resulting list to create its tables and later calls read with a file and a locale. A
 * new table needs an entry here, a row type and a table type in MasterTables.h.
 */
#include "data/master/MasterTables.h"

#include "data/master/TableInfo.h"
#include "data/rows/AllRows.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"

namespace game::data {

namespace {

// Flags to be joined with |. Empty is 0, so it sets no bit and can't be tested for; it stands for
// a table that has neither of the two not-found traits. ByPlace | None is 4 | 2 = 6, from which
// Describe sets isNotFoundDefault and drops the key, while ByPlace | Empty is the same as ByPlace
// alone. A further flag needs a bit of its own, 8 being the next free one.
enum { Empty = 0, Silent = 1, None = 2, ByPlace = 4 };  // what a missing key gives, and how rows are found

// Gives the row that goes into the traits as empty. It is handed out as an untyped pointer that
// the traits keep, so the row has to stay where it is for as long as tables are used; both
// branches therefore point at static storage or at a list that is static itself.
template <class Row>
const void* EmptyRow() {
    // A row type may bring its own static Empty, which then takes precedence. The test is made at
    // compile time, so types without one still compile.
    if constexpr (requires { Row::Empty; }) {
        // Only the address is taken, so it doesn't matter here whether Empty has been initialized
        // yet.
        return &Row::Empty;
    } else {
        // Each row type gets a list of its own, as every instantiation of the template has its own
        // static.
        static RecordList s_rows(Row::DescribeRecord());
        // Each call adds another row. Describe calls this once for a table, so the list holds a
        // single one.
        return s_rows.Add();
    }
}

// Rows that are stored in another form than the table's. One that can't be converted is left out.
template <class Row, class Stored, class Convert>
RowBatch Converted(net::MasterDataFile& file, Convert convert) {
    // A deque doesn't move the rows it already has when another is added at the end.
    std::deque<Row> rows;
    // The try block is inside the callback, so a failed conversion costs one row and the reading
    // goes on. An exception from EachRow itself isn't caught here: a broken file ends the whole
    // read and reaches LoadAsync.
    file.EachRow<Stored>([&](const Stored& row) {
        try {
            rows.push_back(convert(row));
        } catch (const Exception& error) {
            // The id comes from the stored row, since there is no converted one at this point.
            // Only the project's Exception is caught; others end the read.
            Log::Warning(std::string(TypeOf<Row>().Name()) + " [" + row.Id +
                         "] is left out: " + error.what());
        }
    });
    // The rows are moved, so the batch takes them over without copying their contents.
    return RowBatch::Of(std::move(rows));
}

// For rows that are kept as a JSON text beside their id. The parameter is auto because two stored
// forms come through here, JsonMasterData and OverrideMapResourceJsonMasterData; both have Id and
// Json, which is all that is needed.
template <class Row>
Row FromJson(const auto& stored) {
    auto row = ReadJson<Row>(stored.Json);
    // Set after the parsing, so that the id of the stored row wins over one that the JSON may
    // contain. The table finds its rows by this id.
    row.Id = stored.Id;
    return row;
}

// Picks the stored form by row type at compile time; the branches that don't fit a type aren't
// instantiated for it. It may run on a worker thread while the table is in use, so it works only
// on its arguments and returns a batch instead of touching the table. The locale matters for
// LocalizedText alone.
template <class Row>
RowBatch Read(net::MasterDataFile& file, const std::string& localeCode) {
    if constexpr (std::is_same_v<Row, LocalizedText>) {
        // Only the text for the given locale is kept, so the table holds one language at a time,
        // and another one means reading the file again.
        return Converted<Row, Text>(file,
                                    [&](const Text& text) { return Row(text.Id, text.In(localeCode)); });
    } else if constexpr (std::is_same_v<Row, MapResource> || std::is_same_v<Row, MapGenerateConfig>) {
        // The row is one JSON text in the file. Text that doesn't parse into a row costs that row
        // if ReadJson reports it with an Exception.
        return Converted<Row, JsonMasterData>(file, [](const auto& stored) { return FromJson<Row>(stored); });
    } else if constexpr (std::is_same_v<Row, OverrideMapResource>) {
        return Converted<Row, OverrideMapResourceJsonMasterData>(file, [](const auto& stored) {
            auto row = FromJson<Row>(stored);
            // Copied from the stored row because the key is Id + SubBiomeName: id "cave" with
            // sub-biome "ice" is found as "caveice". Without it, rows that share an id would also
            // share their key.
            row.SubBiomeName = stored.SubBiomeName;
            return row;
        });
    } else {
        // The usual case: the file holds the row's own fields, and its record description tells
        // how to read them.
        return RowBatch::Of(file.ReadRows(Row::DescribeRecord()));
    }
}

// Chosen when the key is a field of the row. The view points into the row itself, so nothing is
// copied, made stays untouched, and the key is valid as long as the row's field is.
std::string_view KeyText(const std::string& field, std::string&) { return field; }
// Chosen when the key is put together on the spot, like std::to_string(row.Count), where 3 gives
// "3". That text would be gone at the end of the call, so it moves into the caller's string, and
// the view holds until the caller changes or drops that string.
std::string_view KeyText(std::string&& text, std::string& made) { return made = std::move(text); }

// What needs the type of the rows; the rest is the same for all.
template <class Table, class Row>
TableInfo Describe(std::string_view tableName, int flags, decltype(RowTraits::key) key) {
    // The initializers have to follow the order in which TableInfo declares its members. The slot
    // in current belongs to the row type and is the one Master() reads, so two entries with the
    // same Row would displace each other. The table that create returns is owned by the caller;
    // BoundTable puts it in a unique_ptr at once.
    TableInfo info{.traits = {.tableName = tableName, .key = key, .empty = EmptyRow<Row>()},
                   .row = TypeOf<Row>(),
                   .current = s_currentTable<Row>,
                   .create = [](const RowTraits& traits) -> CommonBaseData* { return new Table(traits); },
                   .read = Read<Row>};
    // Gives the traits a test that is false for a row whose IsEmpty() holds. GrowthGroup and
    // LevelGroup go without it. SkillSequenceGroup has it, although that table is found by place
    // as well.
    if constexpr (!std::is_same_v<Row, GrowthGroup> && !std::is_same_v<Row, LevelGroup>)
        info.traits.accepts = [](const void* row) { return !static_cast<const Row*>(row)->IsEmpty(); };
    // Row types without Buildup() keep a null pointer here, and the manager then skips the whole
    // pass over their rows. Where it exists, a std::exception thrown by it makes the manager leave
    // that row out with a warning.
    if constexpr (requires(Row & row) { row.Buildup(); })
        info.traits.buildup = [](void* row) { static_cast<Row*>(row)->Buildup(); };
    // DESCRIBE_TABLE needs a key expression for each entry, so these entries pass std::string() to
    // fill the gap. Dropping the function tells the tables' users that there is no key; code that
    // calls key has to check for null first, as BoundTable::BuildUp does.
    if (flags & ByPlace) info.traits.key = nullptr;
    // The comparison with 0 turns the bit, which is 2 when set, into a plain bool. For tables with
    // Empty both this and the next trait are false.
    info.traits.isNotFoundDefault = (flags & None) != 0;
    info.traits.isNotFoundSilent = (flags & Silent) != 0;
    return info;
}

}  // namespace

// clang-format off: a table of tables, in the order in which they load
#define MASTER_TABLES(T)                                                                                    \
    T(ConstMasterData, Const, row.Key, Empty)                                                               \
    T(CharacterMasterData, Character, row.CharacterId, Empty)                                               \
    T(OrnamentMasterData, Ornament, row.OrnamentId, Empty)                                                  \
    T(CharacterParameterMasterData, CharacterParameter, row.ParameterId, Empty)                             \
    T(EnemyGroupMasterData, EnemyGroup, row.EnemyGroupId, Empty)                                            \
    T(EnemyMasterData, Enemy, row.EnemyId, Empty)                                                           \
    T(ItemMasterData, Item, row.Id, Empty)                                                                  \
    T(BuffMasterData, Buff, row.BuffId, Empty)                                                              \
    T(BuffVFXMasterData, BuffVfx, row.VfxId, Empty)                                                         \
    T(SkillMasterData, Skill, row.SkillId, Empty)                                                           \
    T(NormalAttackSkillMasterData, NormalAttackSkill, row.NormalAttackSkillId, Empty)                       \
    T(SkillSequenceMasterData, SkillSequence, row.SkillSequenceId, None)                                    \
    T(SkillSequenceGroupMasterData, SkillSequenceGroup, std::string(), ByPlace | None)                      \
    T(SkillObjectActionBehaviorMasterData, SkillObjectActionBehavior, row.ObjectActionId, None)             \
    T(SkillObjectActionEffectMasterData, SkillObjectActionEffect, row.ActionEffectId, None)                 \
    T(SkillObjectActionEffectFilterMasterData, SkillObjectActionEffectFilter, row.ActionEffectFilterId,     \
      None)                                                                                                 \
    T(SkillCharacterMoveBehaviorMasterData, SkillCharacterMoveBehavior, row.CharacterMoveId, None)          \
    T(SkillAdditionalVisualBehaviorMasterData, SkillAdditionalVisualBehavior, row.AdditionalVisualId, None) \
    T(SkillBehaviorVisualMasterData, SkillBehaviorVisual, row.VisualId, None)                               \
    T(StageDropMasterData, StageDrop, row.Id, Empty)                                                        \
    T(DioramaMasterData, Diorama, row.DioramaId, Empty)                                                     \
    T(GimmickMasterData, Gimmick, row.GimmickId, Silent)                                                    \
    T(WorldMapAreaMasterData, WorldMapArea, row.WorldMapAreaId, Empty)                                      \
    T(FieldBreakableMasterData, FieldBreakable, row.FieldBreakableId, Empty)                                \
    T(AmountConvertItemMasterData, AmountConvertItem, row.Id, Empty)                                        \
    T(EventExParamMasterData, EventExParam, row.Key, Empty)                                                 \
    T(EventSummaryMasterData, EventSummary, row.Id, Empty)                                                  \
    T(EventSpecialCharacterMasterData, EventSpecialCharacter, row.Id, Empty)                                \
    T(EventHarvestFestivalItemDropMasterData, EventHarvestFestivalItemDrop, row.Id, Empty)                  \
    T(EventHarvestFestivalSpecialCharacterMasterData, EventHarvestFestivalSpecialCharacter, row.Id, Empty)  \
    T(EventLandmarkSymbolMasterData, EventLandmarkSymbol, row.Id, Empty)                                    \
    T(EventLocalizeTextReplacementMasterData, EventLocalizeTextReplacement, row.Id, Empty)                  \
    T(SkillGroupMasterData, SkillGroup, row.SkillGroupId, Empty)                                            \
    T(MainDungeonMasterData, MainDungeon, row.Id, Empty)                                                    \
    T(MainDungeonParamMasterData, MainDungeonParameter, row.MainDungeonId, Empty)                           \
    T(LeaderSkillMasterData, LeaderSkill, row.Id, Empty)                                                    \
    T(BiomeMasterData, Biome, row.Id, Empty)                                                                \
    T(LevelGroupMasterData, LevelGroup, std::string(), ByPlace | Empty)                                     \
    T(GrowthGroupMasterData, GrowthGroup, std::string(), ByPlace | Empty)                                   \
    T(PictureBookMasterData, PictureBook, row.Id, Empty)                                                    \
    T(PictureBookVignetteMasterData, PictureBookVignette, row.Id, Empty)                                    \
    T(PictureBookVignetteItemMasterData, PictureBookVignetteItem, row.Id, Empty)                            \
    T(PictureBookRewardMasterData, PictureBookReward, row.Id, Empty)                                        \
    T(ReactionMasterData, Reaction, row.Id, Empty)                                                          \
    T(MaxLevelMasterData, MaxLevel, row.Id, Empty)                                                          \
    T(FriendshipRankMasterData, FriendshipRank, row.Id, Empty)                                              \
    T(MissionMasterData, Mission, row.Id, Empty)                                                            \
    T(MissionGroupMasterData, MissionGroup, row.Id, Empty)                                                  \
    T(ClientPathMasterData, ClientPath, row.Id, Empty)                                                      \
    T(TalentRankBonusMasterData, TalentRankBonus, row.Id, Empty)                                            \
    T(TrainingExpMasterData, TrainingExp, row.Id, Empty)                                                    \
    T(QuestDungeonParameterMasterData, QuestDungeonParameter, row.Id, Empty)                                \
    T(QuestDungeonMasterData, QuestDungeon, row.Id, Empty)                                                  \
    T(ClueMasterData, Clue, row.Id, Empty)                                                                  \
    T(ClueCategoryMasterData, ClueCategory, row.Id, Empty)                                                  \
    T(ActionLogMasterData, ActionLog, row.Id, Empty)                                                        \
    T(ElementCharacterMasterData, ElementCharacter, row.Id, Empty)                                          \
    T(ElementOrnamentMasterData, ElementOrnament, row.Id, Empty)                                            \
    T(SurveyPointGradeMasterData, SurveyPointGrade, row.Id, Silent)                                         \
    T(LoginBonusMasterData, LoginBonus, row.Id, Empty)                                                      \
    T(LoginBonusItemMasterData, LoginBonusItem, row.Id, Empty)                                              \
    T(VignetteDeliveryParameterMasterData, VignetteDeliveryParameter, row.Id, Empty)                        \
    T(LandmarkMasterData, Landmark, row.Id, Empty)                                                          \
    T(LandmarkClueMasterData, LandmarkClue, row.Id, Empty)                                                  \
    T(FixedLandmarkPositionMasterData, FixedLandmarkPosition, row.Id, Empty)                                \
    T(FixedLocationQuestMasterData, FixedLocationQuest, row.Id, Empty)                                      \
    T(WorldMapSectionMasterData, WorldMapSection, row.Id, Empty)                                            \
    T(RewardReactionMasterData, RewardReaction, row.Id, Empty)                                              \
    T(BiomeOverrideMapResourceMasterData, BiomeOverrideMapResource, row.Id, Empty)                          \
    T(PaidRecoveryStaminaMasterData, PaidRecoveryStamina, std::to_string(row.Count), Empty)                 \
    T(LotWorldMapPositionMasterData, LotWorldMapPosition, row.Id, Empty)                                    \
    T(SecretAreaConditionMasterData, SecretAreaCondition, row.Id, Empty)                                    \
    T(RestrictCloudMasterData, RestrictCloud, row.Id, Empty)                                                \
    T(TitleThemeMasterData, TitleTheme, row.Id, Empty)                                                      \
    T(TutorialMasterData, Tutorial, row.Id, Empty)                                                          \
    T(TutorialTipsMasterData, TutorialTips, row.Id, Empty)                                                  \
    T(InGameTutorialQuestsMasterData, InGameTutorialQuest, row.CharacterId, Empty)                          \
    T(DuelBattleChallengerRewardMasterData, DuelBattleChallengerReward, row.Id, Empty)                      \
    T(EventLeagueMasterData, EventLeague, row.Id, Empty)                                                    \
    T(EventDuelBattleMasterData, EventDuelBattle, row.Id, Empty)                                            \
    T(RewardScenarioMasterData, RewardScenario, row.Id, Empty)                                              \
    T(CharacterRankContentReleaseMasterData, CharacterRankContentRelease, row.Id, Empty)                    \
    T(CampaignMasterData, Campaign, row.Id, Empty)                                                          \
    T(AreaListMasterData, AreaList, row.Id, Empty)                                                          \
    T(PictureBookContentMasterData, PictureBookContent, row.Id, Empty)                                      \
    T(MapBgmMasterData, MapBgm, row.Id, Empty)                                                              \
    T(StoreProductMasterData, StoreProduct, row.ProductIdAndroid, Empty)                                    \
    T(HardBossQuestMasterData, HardBossQuest, row.Id, Empty)                                                \
    T(EventScenarioMasterData, EventScenario, row.Id, Empty)                                                \
    T(FundPassMasterData, FundPass, row.Id, Empty)                                                          \
    T(FundPassLevelMasterData, FundPassLevel, row.Id, Empty)                                                \
    T(FundPassLevelRewardMasterData, FundPassLevelReward, row.Id, Empty)                                    \
    T(FundPassLevelRewardOverwriteMasterData, FundPassLevelRewardOverwrite, row.Id, Empty)                  \
    T(QuestStartConstraintMasterData, QuestStartConstraint, row.Id, Silent)                                 \
    T(DiscoverySkillMasterData, DiscoverySkill, row.Id, Empty)                                              \
    T(FixedScheduleMasterData, FixedSchedule, row.Id, Empty)                                                \
    T(VignetteItemDiscoveryDataMasterData, VignetteItemDiscoveryData, row.VignetteItemId + row.AreaId,      \
      Empty)                                                                                                \
    T(DifficultyLevelMasterData, DifficultyLevel, row.Id, Empty)                                            \
    T(EnemyMultiplierValueMasterData, EnemyMultiplierValue, row.Id, Silent)                                 \
    T(EnemyMultiplierTargetMasterData, EnemyMultiplierTarget, row.Id, Silent)                               \
    T(OverrideVignetteItemDiscoveryDataMasterData, OverrideVignetteItemDiscoveryData,                       \
      row.VignetteItemId + row.AreaId, Empty)                                                               \
    T(SevenDaysMissionMasterData, SevenDaysMission, row.Id, Empty)                                          \
    T(SevenDaysMissionGroupMasterData, SevenDaysMissionGroup, row.Id, Empty)                                \
    T(VignetteCharacterMultiplierMasterData, VignetteCharacterMultiplier, row.Id, Empty)                    \
    T(EngagementMasterData, Engagement, row.Id, Empty)                                                      \
    T(RouletteMasterData, Roulette, row.Id, Empty)                                                          \
    T(RouletteRewardMasterData, RouletteReward, row.Id, Empty)                                              \
    T(RouletteCumulativeRewardMasterData, RouletteCumulativeReward, row.Id, Empty)                          \
    T(TextMasterData, LocalizedText, row.Id, Silent)                                                        \
    T(MapResourceMasterData, MapResource, row.Id, Empty)                                                    \
    T(MapGenerateConfigMasterData, MapGenerateConfig, row.Id, Empty)                                        \
    T(OverrideMapResourceMasterData, OverrideMapResource, row.Id + row.SubBiomeName, Empty)                 \
    T(InviteMasterData, Invite, row.Id, Empty)                                                              \
    T(InviteRewardMasterData, InviteReward, row.Id, Empty)
// clang-format on

// A key is a field, or a text that is made of several.
#define DESCRIBE_TABLE(Table, Row, Key, flags)                                                        \
    Describe<Table, Row>(#Table, flags, [](const void* each, std::string& made) -> std::string_view { \
        [[maybe_unused]] const auto& row = *static_cast<const Row*>(each);                            \
        return KeyText(Key, made);                                                                    \
    }),

// Built at the first call, which the language makes thread-safe. The vector keeps the order of the
// entries, and the manager creates, binds and loads in that order. An entry such as
// T(ItemMasterData, Item, row.Id, Empty) becomes Describe<ItemMasterData, Item>("ItemMasterData",
// Empty, ...), so the spelling of the table type is also the name that warnings show and that
// look-ups by file name compare.
const std::vector<TableInfo>& MasterTableInfos() {
    // Never destroyed: the manager may end after everything else.
    static const auto& s_infos = *new std::vector<TableInfo>{MASTER_TABLES(DESCRIBE_TABLE)};
    // The list mustn't change after this: each BoundTable keeps a reference to its element, and
    // the tables were created with the traits inside it.
    return s_infos;
}

}  // namespace game::data
