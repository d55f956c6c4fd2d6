/*
 * Works out what a dungeon record shows and how its floor is set up, by joining the record's own
 * ids with rows of the master tables. Position leads to biome, section and ground tag through the
 * IWorldMapPlaces service; area, biome, element and hard boss quest lead to the override resources
 * that are handed to the map parameters. ModelName together with ModelNameType leads to the
 * marker's path, icon and name. GetLocalizeText sits on top of these and builds the title,
 * swapping in event wording when the dungeon can drop an event item. The lookups keep nothing
 * between calls, so they follow the fields as they are at that moment.
 */
#include "data/records/UserDungeon.h"

#include "data/mapgen/MapResource.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/records/DungeonPlay.h"
#include "data/records/WorldMapPlaces.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/EventRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/core/ServiceLocator.h"
#include "framework/localization/Localization.h"
#include "framework/settings/ModelResources.h"
#include "platform/record/Records.h"
#include "platform/text/Guid.h"

namespace game::data {

RECORDS(DungeonPlayStatus, SelectClue, UserDungeon)

const UserDungeon UserDungeon::Empty;

// Rank and Level start at 1 here, whereas a default-constructed record has 0 in both. DungeonType
// stays unset, so Type() reads as Main until SetType is called.
UserDungeon::UserDungeon(const std::string& worldMapAreaId, const std::string& uniqueId)
    : UserDungeonId(uniqueId.empty() ? ToText(Guid::New(), "N") : uniqueId),
      Rank(1),
      Level(1),
      WorldMapAreaId(worldMapAreaId) {}

bool UserDungeon::IsDungeonTypeOrnamentBoss() const {
    const auto type = Type();
    return type == EnumDungeonType::LotCoinQuest || type == EnumDungeonType::LotBreakableQuest ||
           type == EnumDungeonType::TreasureQuest;
}

// The two flags win over the status. DungeonStatus is compared as an optional, so an unset status
// matches neither value and gives false.
bool UserDungeon::IsNeedDiscoveryEffect() const {
    return ForceShowDiscoveryFlag || IsRemember || DungeonStatus == EnumDungeonStatus::Discovery ||
           DungeonStatus == EnumDungeonStatus::Selected;
}

// Only the fields below are taken over; the rest keep their defaults, so Type() reads as Main.
UserDungeon UserDungeon::ConvertFromFriendBattleParam(const FriendBattleParam& param) {
    UserDungeon dungeon;
    dungeon.UserDungeonId = param.UserDungeonId;
    dungeon.MapGenerateParam = param.MapGenerateParam;
    dungeon.ElementType = param.ElementType;
    dungeon.Position = param.Position;
    dungeon.LocalizeID = param.LocalizeID;
    dungeon.BiomeName = param.BiomeName;
    dungeon.WorldMapAreaId = param.WorldMapAreaId;
    dungeon.WorldMapSectionId = param.WorldMapSectionId;
    dungeon.PlayLimitTime = param.PlayLimitTime;
    // Has to come last: it picks the override resources by the element, biome and area set above,
    // and does nothing without a MapGenerateParam.
    dungeon.SetupMapGenerateParam();
    return dungeon;
}

bool UserDungeon::IsDefaultSectionId() const {
    return WorldMapSectionId == Master<ConstMasterData>().Get("DEFAULT_SECTION_ID")->Value;
}

const WorldMapArea& UserDungeon::WorldMapAreaMasterData() const {
    return *Master<data::WorldMapAreaMasterData>().Get(WorldMapAreaId);
}
const Biome* UserDungeon::BiomeMasterData() const {
    // Name and area must both match, so a biome row of another area with the same name is passed
    // over.
    return Master<data::BiomeMasterData>().GetAll().First(
        [&](const Biome& row) { return row.BiomeName == BiomeName && row.AreaId == WorldMapAreaId; });
}
// This and the next two look up the same ModelName in different tables without asking ModelType().
// Callers choose the one that fits the type.
const Character& UserDungeon::ModelCharacter() const { return *Master<CharacterMasterData>().Get(ModelName); }
const Ornament& UserDungeon::ModelOrnament() const { return *Master<OrnamentMasterData>().Get(ModelName); }
const Enemy& UserDungeon::ModelEnemy() const { return *Master<EnemyMasterData>().Get(ModelName); }
const Character& UserDungeon::WanderingCharacterMaster() const {
    return *Master<CharacterMasterData>().Get(WanderingObjectId);
}
const Ornament& UserDungeon::WanderingOrnamentMaster() const {
    return *Master<OrnamentMasterData>().Get(WanderingObjectId);
}
// Relies on a missing row being the empty row: an id that is no character's, such as an
// ornament's, gives false.
bool UserDungeon::IsWanderingCharacter() const { return !WanderingCharacterMaster().IsEmpty(); }

bool UserDungeon::IsCharacterBoss() const { return !ModelEnemy().CharacterId.empty(); }
bool UserDungeon::IsOrnamentBoss() const { return !ModelEnemy().OrnamentId.empty(); }
// The character's id wins when the enemy row has both; with neither, the result is empty.
std::string UserDungeon::GetPopBossId() const {
    const Enemy& enemy = ModelEnemy();
    return enemy.CharacterId.empty() ? enemy.OrnamentId : enemy.CharacterId;
}
std::string UserDungeon::GetPopItemId() const {
    return MapGenerateParam && MapGenerateParam->InGameItem ? MapGenerateParam->InGameItem->ItemId
                                                            : std::string();
}

// Every type but SearchQuest takes the reward quest's path, main dungeons and free quests
// included. The element picks the variant, Unknown when unset.
std::string UserDungeon::GetBaseModelPath() const {
    return IsSearchQuest() ? WorldMapResources::SearchQuestModelPath(Element())
                           : WorldMapResources::RewardQuestModelPath(Element());
}

std::string UserDungeon::GetModelPath(const std::string& eventItemModelName) const {
    // Coin quests are settled before ModelName is looked at, so they get a model even when
    // ModelName is empty.
    if (Type() == EnumDungeonType::LotCoinQuest) {
        return eventItemModelName.empty() ? ModelResources::Itm_Coin_base
                                          : ModelResources::ItemsPath + eventItemModelName;
    }
    // An empty row must give an empty path; otherwise the bare folder name would come back and
    // look like a model. IsColorEnemy switches to the row's colour model.
    const auto path = [&](const char* folder, const auto& row) {
        return row.IsEmpty() ? std::string() : folder + (IsColorEnemy ? row.ColorModelName : row.ModelName);
    };
    if (ModelName.empty()) return {};
    switch (ModelType()) {
        case EnumModelNameType::ModelName:
            // Here ModelName is already the whole path, so no folder is put before it.
            return ModelName;
        case EnumModelNameType::CharacterId:
            return path(ModelResources::CharactersPath, ModelCharacter());
        case EnumModelNameType::OrnamentId:
            return path(ModelResources::ObjectsPath, ModelOrnament());
        case EnumModelNameType::EnemyId:
            // Enemies are drawn with the model of their character, hence the characters' folder.
            return path(ModelResources::CharactersPath, ModelEnemy().CharacterMaster());
        default:
            return {};
    }
}
// A model named directly by ModelName has no row to ask, so it falls to the default and has no
// icon. GetModelLocalizeText treats it the same way.
std::string UserDungeon::GetModelIconName() const {
    if (ModelName.empty()) return {};
    switch (ModelType()) {
        case EnumModelNameType::CharacterId:
            return ModelCharacter().ModelName;
        case EnumModelNameType::OrnamentId:
            return ModelOrnament().ModelName;
        case EnumModelNameType::EnemyId:
            return ModelEnemy().IconName();
        default:
            return {};
    }
}
std::string UserDungeon::GetModelLocalizeText() const {
    if (ModelName.empty()) return {};
    switch (ModelType()) {
        case EnumModelNameType::CharacterId:
            return ModelCharacter().LocalizeName();
        case EnumModelNameType::OrnamentId:
            return ModelOrnament().LocalizeName();
        case EnumModelNameType::EnemyId:
            return ModelEnemy().LocalizeName();
        default:
            return {};
    }
}

// Position and WorldMapAreaId must be set before this call, since both are read here. With
// DungeonType set to Main only the ground tag is refreshed.
void UserDungeon::SetupDungeonBiomeAndSection() {
    const auto& places = ServiceLocator<IWorldMapPlaces>::Instance();
    const Vector3 position = VPosition();
    if (DungeonType != EnumDungeonType::Main) {
        BiomeName = places->GetBiomeName(position);
        WorldMapSectionId = places->GetSectionId(position);
        if (WorldMapSectionId.empty()) {
            // Takes what follows the last underscore: "area_03" gives "03". Without an underscore
            // rfind returns npos, and npos + 1 wraps to 0, so the whole id is used.
            const std::string areaNo = WorldMapAreaId.substr(WorldMapAreaId.rfind('_') + 1);
            WorldMapSectionId = Localization::Get("base_section_id", areaNo);
        }
    }
    WorldMapTagName = places->GetGroundTag(position, 1.5f);
}

// Gives at most two entries, the biome's before the hard boss quest's. An entry is null when a
// rule applies but no resource row fits it, so callers must check each one.
std::vector<const OverrideMapResource*> UserDungeon::GetOverrideMapResource(bool biomeCheckOnly) const {
    const auto resources = Master<OverrideMapResourceMasterData>().GetAll();
    const auto find = [&](const std::string& id, const std::string& subBiomeName) {
        return resources.First(
            [&](const OverrideMapResource& row) { return row.Id == id && row.SubBiomeName == subBiomeName; });
    };
    std::vector<const OverrideMapResource*> overrides;
    const auto* biome = Master<BiomeOverrideMapResourceMasterData>().GetAll().First([&](const auto& row) {
        return row.MainBiomeName == MainBiomeName && row.AreaId == WorldMapAreaId &&
               row.ElementType == ElementType;
    });
    // The rule is chosen by the main biome, area and element, but the resource by the dungeon's
    // own BiomeName as sub-biome.
    if (biome) overrides.push_back(find(biome->OverrideMapResourceId, BiomeName));
    if (!biomeCheckOnly && !HardBossQuestId.empty()) {
        const HardBossQuest& quest = *Master<HardBossQuestMasterData>().Get(HardBossQuestId);
        if (!quest.IsEmpty()) {
            const auto* resource = find(quest.OverrideMapResourceId, BiomeName);
            // A quest without a resource for this biome falls back to the one for its default
            // sub-biome, and that may be missing too.
            overrides.push_back(resource ? resource
                                         : find(quest.OverrideMapResourceId, quest.DefaultSubBiome));
        }
    }
    return overrides;
}

void UserDungeon::SetupMapGenerateParam() {
    if (!MapGenerateParam) return;
    std::vector<std::string> ids;
    for (const auto* resource : GetOverrideMapResource(false)) {
        // The id and sub-biome joined make the key, so "r1" and "Cave" give "r1Cave". A missing
        // resource stays in the list as an empty string, which keeps the others in their places.
        ids.push_back(resource ? resource->Id + resource->SubBiomeName : std::string());
    }
    MapGenerateParam->Setup(Level, std::move(ids));
}

const EventSummary* UserDungeon::GetEventSummary() const {
    return Master<EventSummaryMasterData>().GetAll().First([&](const EventSummary& row) {
        // Tests the dungeon's own time, not the present, so a dungeon keeps its event after the
        // event has ended. The first matching row wins.
        return row.EventSummaryType() == EnumEventSummaryType::Harvest && row.IsValidDate(CreatedAt());
    });
}

const Item* UserDungeon::FindDropEventItem() const {
    const EventSummary* event = GetEventSummary();
    if (!event) return nullptr;
    std::string section = WorldMapSectionId;
    // A record without a section asks for it by position. If the service isn't registered the
    // section stays empty and the search goes on with that.
    if (section.empty()) {
        if (const auto& places = ServiceLocator<IWorldMapPlaces>::Instance())
            section = places->GetSectionId(VPosition());
    }
    const auto* drop = Master<EventHarvestFestivalItemDropMasterData>().GetAll().First([&](const auto& row) {
        return row.EventSummaryId == event->Id && row.AreaId == WorldMapAreaId && row.SectionId == section;
    });
    return drop ? Master<ItemMasterData>().Get(drop->EventItemId) : nullptr;
}

// Without an event, or without a replacement row for this key, the text of textKey itself is
// returned.
std::string UserDungeon::GetReplaceQuestName(const std::string& textKey) const {
    const EventSummary* event = GetEventSummary();
    const auto* replacement =
        event ? Master<EventLocalizeTextReplacementMasterData>().GetAll().First([&](const auto& row) {
            return row.EventSummaryId == event->Id && row.LocalizeTextId == textKey;
        })
              : nullptr;
    return Localization::Get(replacement ? replacement->TextId : textKey);
}

std::string UserDungeon::GetLocalizeText(const std::optional<std::string>& overrideModelNameText) const {
    const auto biomeName = [](const std::string& name) { return Localization::Get("free_quest_" + name); };
    switch (Type()) {
        case EnumDungeonType::Main:
        case EnumDungeonType::LotCoinQuest: {
            const Item* item = FindDropEventItem();
            // The item row can be the empty one, so a non-null pointer alone isn't enough to use
            // the event title.
            return item && !item->IsEmpty() ? GetReplaceQuestName("clue_title_lot_event_item")
                                            : Localization::Get(LocalizeID);
        }
        case EnumDungeonType::BossQuest:
        case EnumDungeonType::LotBreakableQuest:
        case EnumDungeonType::LotEnemyQuest:
        case EnumDungeonType::TreasureQuest:
        case EnumDungeonType::RaidQuest:
            // An override counts as soon as it is present, even as an empty string; only nullopt
            // falls back to the model's name.
            return Localization::Get(LocalizeID,
                                     overrideModelNameText ? *overrideModelNameText : GetModelLocalizeText());
        case EnumDungeonType::SearchQuest: {
            std::string prefix;
            if (ClueType == "Loophole") prefix = biomeName(BiomeName);
            if (ClueType == "Trace") {
                // The name of an unregistered enemy is held back. The general title then stands
                // in, as it does when the name comes out empty.
                if (!IsUnregisteredEnemy) prefix = GetModelLocalizeText();
                if (prefix.empty()) prefix = Localization::Get("clue_unregistered_enemy_title");
            }
            return prefix + Localization::Get(LocalizeID);
        }
        case EnumDungeonType::FreeQuest: {
            // The order matters: a quest in the clouds mustn't reveal its name, so this comes
            // before its own text and before the biome's. A biome "Forest" would read the key
            // "free_quest_Forest".
            if (InCloud) return Localization::Get("name_Clue_UnexploredLand");
            if (!LocalizeID.empty()) return Localization::Get(LocalizeID);
            const Biome* biome = BiomeMasterData();
            return biomeName(biome ? biome->BiomeName : BiomeName);
        }
        default:
            return {};
    }
}

}  // namespace game::data
