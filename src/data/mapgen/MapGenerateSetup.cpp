/*
 * Builds the generator's input from the server's description of a floor, or fills a description
 * from finished generator parameters. Setup works through the breakables, enemy groups and
 * gimmicks with one Make function each, which join the server's entry with the master row it names
 * where there is one. The dungeon level is handed down through groups and gimmicks to the single
 * spawns. Coins come last, because the item in the game decides both their count and what they can
 * be. Create skips all this and copies values that are already in the generator's form.
 */
#include <algorithm>

#include "data/mapgen/MapGenerateParam.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/rows/Gimmick.h"
#include "data/rows/OrnamentRows.h"
#include "framework/math/Flags.h"

namespace game::data {

namespace {

// A range without any spread: 0.3 becomes {0.3, 0.3}.
mapgen::MinMax BothEnds(float value) { return {value, value}; }

mapgen::SerializableVector3 ToVector(const std::vector<float>& list) {
    const auto vector = LtoV3::ToVector3(list);
    return {vector.x, vector.y, vector.z};
}

// The look comes from the master row, the identity and the drop from the server's entry. The row's
// own flags are kept, and ItemDrop only joins them when there is an item to drop.
std::shared_ptr<const mapgen::FieldObject> MakeBreakable(const MapGenerateFieldBreakable& breakable) {
    const auto& row = *Master<FieldBreakableMasterData>().Get(breakable.FieldBreakableId);
    // Designated initializers have to follow the order in which FieldObject declares its members.
    return std::make_shared<mapgen::FieldObject>(mapgen::FieldObject{
        .Type = mapgen::FieldObjectType::Breakable,
        .UID = breakable.Id,
        .FieldBreakableId = breakable.FieldBreakableId,
        .Path = "Prefabs/Objects/" + row.ModelName,
        .OffsetPosition = row.VOffsetPosition(),
        .RandomRotation = {static_cast<float>(row.RandomRotationMin),
                           static_cast<float>(row.RandomRotationMax)},
        .OccurrenceWeight = -1,
        .DropItemType = breakable.DropItemType,
        .DropItemId = breakable.DropItemId,
        .DropItemRank = breakable.DropItemRank,
        .Flags = breakable.DropItemId.empty()
                     ? row.FieldObjectFlags()
                     : WithFlags(row.FieldObjectFlags(), mapgen::FieldObjectFlag::ItemDrop),
    });
}

mapgen::MGEnemySpawnParam MakeSpawn(const MapGenerateEnemySpawn& spawn, int dungeonLevel) {
    return {.UID = spawn.Id,
            .EnemyVariant = {spawn.EnemyId, spawn.ElementType.value_or(EnumElementType::Unknown),
                             spawn.ColorFlag},
            .Level = spawn.Level > 0 ? spawn.Level : dungeonLevel,
            .Rotation = spawn.Rotation,
            .ObjectLabel = spawn.ObjectLabel,
            .Weight = -1,
            .DropItemType = spawn.DropItemType,
            .DropItemId = spawn.DropItemId,
            .DropItemRank = spawn.DropItemRank,
            .DropItemCount = spawn.Amount,
            .Flags = spawn.DropItemId.empty() ? mapgen::MGEnemySpawnFlag::None
                                              : mapgen::MGEnemySpawnFlag::ItemDrop,
            .IsHide = spawn.IsHide};
}

// EnemyCount is taken from the list of spawns, so the two agree. The flags may hold several names
// here, unlike the single one of the stored groups in MapGenerateDynamic.
std::shared_ptr<const mapgen::MGEnemyGroupParam> MakeGroup(const MapGenerateEnemyGroup& group,
                                                           int dungeonLevel) {
    mapgen::MGEnemyGroupParam made{.GroupId = group.GroupId,
                                   .GroupRotation = group.GroupRotation,
                                   .Distance = group.EnemyDistance,
                                   .EnemyCount = static_cast<int>(group.Spawns.size()),
                                   .FixedPositionRate = group.FixedPositionRate,
                                   .Weight = -1,
                                   .Flags = ParseFlags<mapgen::MGEnemyGroupFlag>(group.Flags)};
    for (const auto& entry : group.GimmickEntries)
        made.GimmickEntries.push_back({entry.GimmickId, ToVector(entry.Offset)});
    for (const auto& spawn : group.Spawns) made.Spawns.push_back(MakeSpawn(spawn, dungeonLevel));
    return std::make_shared<mapgen::MGEnemyGroupParam>(std::move(made));
}

mapgen::MGGimmickExtensionParam MakeExtension(const MapGenerateGimmickExtension& extension) {
    mapgen::MGGimmickExtensionParam made;
    if (extension.Area) {
        const auto& length = extension.Area->Length;
        // Creates the area even when its Length turns out too short, so that its presence still
        // shows.
        made.Area.emplace();
        // {8, 12} becomes the range 8 to 12; {8} alone leaves the default. Values after the second
        // are ignored.
        if (length.size() > 1) made.Area->Length = {length[0], length[1]};
    }
    if (extension.FieldObject) {
        const auto& object = *extension.FieldObject;
        // The empty braces leave RandomRotation at its default until the list proves to have both
        // ends.
        made.FieldObject.emplace(mapgen::MGGimmickExtension_FieldObject{
            object.Range, object.Path, ToVector(object.OffsetPosition), ToVector(object.OffsetRotation), {}});
        if (object.RandomRotation.size() > 1)
            made.FieldObject->RandomRotation = {object.RandomRotation[0], object.RandomRotation[1]};
    }
    return made;
}

// The type is the server's choice, while the layout and its parameters come from the master row.
// Extension is always set, if need be with neither part, whereas Common and EnemyGroup stay unset
// when the server sent none.
std::shared_ptr<const mapgen::MGGimmickParam> MakeGimmick(const MapGenerateGimmick& gimmick,
                                                          int dungeonLevel) {
    const auto& row = *Master<GimmickMasterData>().Get(gimmick.GimmickId);
    mapgen::MGGimmickParam made{
        .GimmickID = row.GimmickId,
        .Type = static_cast<EnumMapGimmickType>(gimmick.GimmickType),
        .LayoutType = row.LayoutType(),
        .GimmickLayoutTypeParams = row.GimmickLayoutTypeParams,
        .Extension = MakeExtension(gimmick.Extension.value_or(MapGenerateGimmickExtension()))};
    if (gimmick.Common) {
        made.Common = {gimmick.Common->FixedPositionRate, gimmick.Common->OverwriteForbiddenStart,
                       gimmick.Common->OverwriteForbiddenEnd};
    }
    if (gimmick.EnemyGroup) made.EnemyGroup = MakeGroup(*gimmick.EnemyGroup, dungeonLevel);
    return std::make_shared<mapgen::MGGimmickParam>(std::move(made));
}

mapgen::MGItemParam MakeItem(const Item& item, int amount, bool isBaseItem) {
    return {item.Id, "Prefabs/Items/" + item.ModelName, amount, isBaseItem};
}

// What coins can be: the item itself, and the one that counts as several of it. None for an unknown item.
std::optional<std::vector<mapgen::MGItemParam>> FindItems(const std::string& itemId) {
    const auto& item = *Master<ItemMasterData>().Get(itemId);
    // An item without a model is treated like an unknown one, since a coin's path is built from
    // the model's name.
    if (item.IsEmpty() || item.ModelName.empty()) return std::nullopt;
    // The base item comes first and counts as one.
    std::vector items{MakeItem(item, 1, true)};
    // If a conversion has an Amount of 10, the list gets a second entry that stands for 10 of the
    // base item and isn't marked as base.
    if (const auto* conversion = MstAmountConvertItems().GetFromBaseItemId(item.Id)) {
        const auto& converted = *Master<ItemMasterData>().Get(conversion->ItemId);
        if (!converted.IsEmpty()) items.push_back(MakeItem(converted, conversion->Amount, false));
    }
    return items;
}

}  // namespace

// Can be run again on the same object, as the lists are rebuilt and not extended. The InGameItem
// made in a first run stays, however, so a CoinCount changed afterwards is overwritten by that
// item's Amount.
void MapGenerateParam::Setup(int level,
                             const std::optional<std::vector<std::string>>& overrideMapResourceUniqueIds) {
    if (!Seed.empty()) {
        // Assigning the whole record also empties Key. The hyphens go because the usual written
        // form of a GUID has 36 characters, of which 32 are digits.
        SeedParam = {.Guid = Seed};
        std::erase(SeedParam.Guid, '-');
    }
    DungeonLevel = level;
    DecorationMapLengthRateMinMax = BothEnds(DecorationMapLengthRate);
    LocatorDecorationMapLengthRateMinMax = BothEnds(LocatorDecorationMapLengthRate);
    LocatorDecorationWallRateMinMax = BothEnds(LocatorDecorationWallRate);
    EnemyGroupCountMinMax = {EnemyGroupCount, EnemyGroupCount};
    if (overrideMapResourceUniqueIds) OverrideMapResourceUniqueIds = *overrideMapResourceUniqueIds;

    FieldObjects.clear();
    for (const auto& breakable : MapGenerateFieldBreakables) FieldObjects.push_back(MakeBreakable(breakable));
    EnemyGroups.clear();
    for (const auto& group : MapGenerateEnemyGroups) EnemyGroups.push_back(MakeGroup(group, level));
    GimmickParams.clear();
    for (const auto& gimmick : MapGenerateGimmicks) GimmickParams.push_back(MakeGimmick(gimmick, level));

    // A CoinCount of 20 without an item becomes 20 money coins. With 0 there is nothing to place,
    // and the early return leaves InGameItem unset. This must stay the last step, or the return
    // would skip others.
    if (!InGameItem) {
        if (CoinCount < 1) {
            ItemParams.clear();
            return;
        }
        InGameItem = {Item::MoneyCoinItemId, CoinCount};
    }
    CoinCount = InGameItem->Amount;
    // ItemParams is replaced only if the item was found.
    if (auto items = FindItems(InGameItem->ItemId)) ItemParams = std::move(*items);
}

// The result is ready without Setup. Running Setup on it would empty the object lists, because the
// server's lists they are rebuilt from are empty, and would set the ranges to zero from the unset
// single rates.
MapGenerateParam MapGenerateParam::Create(std::vector<std::string> mapResourceIds,
                                          std::vector<std::string> dynamicIds, std::string configId,
                                          const mapgen::MGGeneralParam& generalParam) {
    MapGenerateParam param;
    param.MapResourceIds = std::move(mapResourceIds);
    param.DynamicIds = std::move(dynamicIds);
    param.ConfigId = std::move(configId);
    param.MapLength = generalParam.MapLength;
    param.CoinCount = generalParam.CoinCount;
    param.WallRate = generalParam.WallRate;
    param.CoinAloneRate = generalParam.CoinAloneRate;
    param.BreakableCount = generalParam.BreakableCount;
    param.BreakableAloneRate = generalParam.BreakableAloneRate;
    param.GimmickRate = generalParam.GimmickRate;
    // The ranges are copied as they are, since a single rate couldn't hold two different ends such
    // as 0.4 and 0.8.
    param.DecorationMapLengthRateMinMax = generalParam.DecorationMapLengthRate;
    param.LocatorDecorationMapLengthRateMinMax = generalParam.LocatorDecorationMapLengthRate;
    param.LocatorDecorationWallRateMinMax = generalParam.LocatorDecorationWallRate;
    param.EnemyGroupCountMinMax = generalParam.EnemyGroupCount;
    param.SeedParam = generalParam.Seed;
    // Copies pointers only: the objects are shared with generalParam, which works because they are
    // const.
    param.FieldObjects = generalParam.FieldObjects;
    param.EnemyGroups = generalParam.EnemyGroups;
    param.GimmickParams = generalParam.GimmickParams;
    param.ItemParams = generalParam.ItemParams;
    return param;
}

}  // namespace game::data
