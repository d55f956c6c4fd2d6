/*
 * Strews coins, breakables and decorations over the grid, and props over the locators of walls and
 * outer models. Each generator returns early when it has nothing to place, and otherwise holds a
 * scope of its own RandomType while it draws. The first three describe their pieces as a
 * FieldObjectCluster, whose Place calls back into Add. Coins are then topped up by changing cells
 * that are already placed. The locator props use no grid cells, but they need the walls to be
 * installed first, because their slots are counted from them.
 */
#include "battle/mapgen/FieldObjectGenerator.h"

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/FieldObjectCluster.h"
#include "battle/mapgen/Parameters.h"
#include "platform/collection/Sort.h"

namespace game::battle {

namespace {

using Flag = TerrainGridFlag;

// A null list counts as empty, so callers need no test of their own.
bool HasNothingToDraw(const FieldObjectList* list) {
    return !list || list->IsEmpty() || list->Unit_All.TotalOccurrenceWeight == 0;
}

// Objects of one type go into clusters and single places.
struct ClusterAndAlone {
    FieldObjectCluster cluster;
    FieldObjectCluster alone;

    ClusterAndAlone(BasicParam& context, float aloneRate, int count, int consecutiveCount, float rate,
                    Vector2Int maxSize) {
        // With 100 objects, an aloneRate of 0.25, a rate of 2 and 50 rows, 25 go alone, 75 go into
        // clusters, and a cluster holds at most 4 cells. The clusters get the remainder, so the
        // two counts add up to count whatever the rounding. The alone part keeps the default size
        // of one cell, but its last cells can still form a line through ConsecutiveCount.
        const float share =
            static_cast<float>(count) * rate / static_cast<float>(context.Parameters.MapSize().y);
        alone.AddCount = ToInt(static_cast<float>(count) * aloneRate);
        cluster.AddCount = count - alone.AddCount;
        cluster.ClusterMaxCount = ToInt(share);
        cluster.MaxCluster = maxSize;
        cluster.ConsecutiveCount = alone.ConsecutiveCount = consecutiveCount;
    }
};

void PlaceCoins(BasicParam& context, const FieldObjectList& coinList) {
    const auto& general = context.Parameters.General;
    const auto& param = context.Parameters.Config.FieldObject;
    ClusterAndAlone coins(context, general.CoinAloneRate, general.CoinCount, param.CoinConsecutiveCount,
                          param.CoinRate, param.CoinMaxSize);
    const auto place = [&](FieldObjectCluster& cluster, const FieldObjectUnit& unit) {
        if (unit.IsEmpty()) return;
        // Coins without room in a cluster are tried again in smaller pieces. If even one cell
        // finds no place, fewer coins than asked are left, which TopUpCoins makes up for.
        cluster.ResolveCluster = true;
        cluster.Add = [&](Vector2Int position, Vector2Int size) {
            return AddFieldObject(context, Flag::Coin, position, size, unit);
        };
        cluster.Place(context);
    };
    place(coins.cluster, coinList.Unit_Cluster);
    place(coins.alone, coinList.Unit_All);
}

// Gives the setting to the first cells that have none, coin after coin.
void SetIndividually(int count, const std::vector<InstallationFieldObject*>& coins,
                     IndividualSetting setting) {
    const auto shared = std::make_shared<const IndividualSetting>(std::move(setting));
    for (auto* coin : coins) {
        for (auto& cell : coin->IndividualSettings) {
            if (count <= 0) return;
            // Skipping cells that are set lets a second call go on where the first one stopped.
            if (cell) continue;
            cell = shared;
            --count;
        }
    }
}

// Gives the terrain cells of invalid coins back, one by one. The installation keeps its size and
// its settings, and i is the same cell index in both. It has to run after the settings are given
// out.
void RemoveInvalidCoins(Terrain& terrain, const std::vector<InstallationFieldObject*>& coins) {
    for (const auto* coin : coins) {
        const Vector2Int position{ToInt(coin->Position.x), ToInt(coin->Position.y)};
        for (int i = 0; i < coin->CellCount(); ++i) {
            const auto& setting = coin->IndividualSettings[i];
            if (setting && setting->IsInvalid) terrain.TryRemoveGridFlag(Flag::Coin, position, coin->Size, i);
        }
    }
}

void TopUpCoins(BasicParam& context) {
    const auto& general = context.Parameters.General;
    const int lack = general.CoinCount - context.Installations.GetCoinAcquisitionCount();
    // The first item that is not the base item is used for all replacements. If there is none, the
    // floor stays short of coins.
    const auto item = std::find_if(general.ItemParams.begin(), general.ItemParams.end(),
                                   [](const auto& each) { return !each.IsBaseItem; });
    if (lack <= 0 || item == general.ItemParams.end()) return;

    std::vector<InstallationFieldObject*> coins;
    for (auto& object : context.Installations.EnumerateFieldObject()) {
        if (object.FieldObject->Type == FieldObjectType::Coin) coins.push_back(&object);
    }
    // Smallest rectangles first, so that single coins are changed before those in clusters.
    Sort(coins, [](const auto* a, const auto* b) { return a->CellCount() - b->CellCount(); });

    const auto count = CoinGenerator::CalcItemMultipleCount(lack, item->Amount);
    // The items must come before the invalid cells: both calls walk the same list, and the second
    // takes the cells after the items.
    SetIndividually(count.multiple, coins, {.ModelPath = item->Path, .AcquisitionCount = item->Amount});
    SetIndividually(count.fraction, coins, {.IsInvalid = true});
    RemoveInvalidCoins(context.Terrain, coins);
}

}  // namespace

void CoinGenerator::GenerateCoin(BasicParam& context, const FieldObjectList* coinList) {
    if (HasNothingToDraw(coinList) || context.Parameters.General.CoinCount <= 0) return;
    // Must be held to the end of the function: without an open scope the draws in PlaceCoins would
    // throw.
    const auto stream = context.Environment.AutoReleaseRandomType(RandomType::Coin);
    PlaceCoins(context, *coinList);
    TopUpCoins(context);
}

// Each item replaces a coin and so adds amountCount - 1. If that does not divide the lack, one
// item more is used and the surplus is taken away as empty cells. For a lack of 7 and items worth
// 5 the gain is 4, which gives 1 item and a rest of 3, hence 2 items and 1 empty cell: 8 - 1 = 7.
CoinGenerator::ItemCount CoinGenerator::CalcItemMultipleCount(int needArrangementCount, int amountCount) {
    if (needArrangementCount < 1) return {};
    const int gain = amountCount - 1;  // over the coin that the item replaces
    // A gain of 0 must not reach the division or the remainder.
    const int multiple = gain == 0 ? 0 : needArrangementCount / gain;
    const int rest = gain == 0 ? needArrangementCount : needArrangementCount % gain;
    return rest == 0 ? ItemCount{multiple, 0} : ItemCount{multiple + 1, gain - rest};
}

void BreakableGenerator::GenerateBreakable(BasicParam& context) {
    auto& environment = context.Environment;
    const auto& general = context.Parameters.General;
    const auto& param = context.Parameters.Config.FieldObject;
    if (general.BreakableCount < 1) return;
    const auto stream = environment.AutoReleaseRandomType(RandomType::Breakable);
    ClusterAndAlone breakables(context, general.BreakableAloneRate, general.BreakableCount,
                               param.BreakableConsecutiveCount, param.BreakableRate, param.BreakableMaxSize);

    // Each definition is placed once at most, in random order.
    using Definition = std::shared_ptr<const FieldObject>;
    // Shuffles by giving each definition a random key and sorting by it. The sort is stable, so
    // equal keys keep the order of the list and a seed gives the same result again.
    std::vector<std::pair<int, Definition>> shuffled;
    for (const auto& object : general.FieldObjects) shuffled.emplace_back(environment.GetRandom(), object);
    StableSort(shuffled, By(&std::pair<int, Definition>::first));
    std::vector<Definition> forClusters, forSingles;
    for (const auto& [key, object] : shuffled)
        (object->IsFlag(FieldObjectFlag::AloneOnly) ? forSingles : forClusters).push_back(object);

    // Passes one definition through the callbacks. PreAdd takes it from the back of the list, Add
    // clears it once it is placed, and what is still here in PostAdd found no room. An empty list
    // makes PreAdd end Place, even if cells remain to be filled.
    Definition current;
    const auto place = [&](FieldObjectCluster& cluster, std::vector<Definition>& definitions) {
        if (definitions.empty()) return;
        cluster.PreAdd = [&] {
            if (definitions.empty()) return false;
            current = std::move(definitions.back());
            definitions.pop_back();
            return true;
        };
        cluster.Add = [&](Vector2Int position, Vector2Int size) {
            if (!AddFieldObject(context, Flag::Breakable, position, size, current)) return false;
            current = nullptr;
            return true;
        };
        cluster.Place(context);
    };
    // A definition that did not fit as a cluster gets a second chance as a single. Singles have no
    // such step: one without room is dropped when the next is taken.
    breakables.cluster.PostAdd = [&] {
        if (current) forSingles.push_back(std::move(current));
        return true;
    };
    place(breakables.cluster, forClusters);
    // Adds the definitions that no cluster needed. As PreAdd takes from the back, these are used
    // first, then those that failed as clusters, and the AloneOnly ones last. If A and B are left
    // in forClusters, they are appended as B, A, and A is the next to be placed.
    forSingles.insert(forSingles.end(), forClusters.rbegin(), forClusters.rend());
    place(breakables.alone, forSingles);
}

void DecorationGenerator::GenerateDecoration(BasicParam& context, const FieldObjectList* fieldObjectList) {
    const auto& rate = context.Parameters.General.DecorationMapLengthRate;
    if (HasNothingToDraw(fieldObjectList) || (rate.Min == 0 && rate.Max == 0)) return;
    const auto stream = context.Environment.AutoReleaseRandomType(RandomType::Decoration);
    const float drawnRate = context.Environment.GetRandomMinMax(rate);
    if (drawnRate <= 0) return;

    FieldObjectCluster decorations;
    const auto [mapWidth, mapLength] = context.Parameters.MapSize();
    // The rate counts pieces per row: 0.5 on 50 rows gives 25, and never more than the map has
    // cells. Pieces are single cells, and one without room counts as placed, so fewer may appear.
    decorations.AddCount = std::min(ToInt(drawnRate * static_cast<float>(mapLength)), mapWidth * mapLength);
    decorations.Add = [&](Vector2Int position, Vector2Int size) {
        return AddFieldObject(context, Flag::Decoration, position, size, fieldObjectList->Unit_All);
    };
    decorations.Place(context);
}

void LocalDecorationGenerator::GenerateLocatorDecoration(BasicParam& context,
                                                         const FieldObjectList* fieldObjectList) {
    if (HasNothingToDraw(fieldObjectList)) return;
    // Binds by position, so the names must follow the order of the members in BasicParam.
    auto& [terrain, installations, environment, parameters] = context;
    std::vector<InstallationLocatorDecoration> slots;
    const auto addSlots = [&](LocatorDecorationType type, int id, int count) {
        for (int i = 0; i < count; ++i) slots.push_back({type, id, i});
    };
    const auto& locator = parameters.Config.Locator;
    // The order in which slots are added matters, because the draw below picks them by index.
    addSlots(LocatorDecorationType::OutCorner_Start, 0, locator.OutCornerCount_Start);
    addSlots(LocatorDecorationType::OutCorner_End, 1, locator.OutCornerCount_End);
    for (int id = 0; id < terrain.OutWallSize(); ++id)
        addSlots(LocatorDecorationType::Out, id, locator.OutCount);
    for (const auto& wall : installations.EnumerateWall())
        addSlots(LocatorDecorationType::Wall, wall.Id, wall.Wall->LocatorCount);
    if (slots.empty()) return;

    const auto stream = environment.AutoReleaseRandomType(RandomType::LocatorDecoration);
    const float mapLengthRate =
        environment.GetRandomMinMax(parameters.General.LocatorDecorationMapLengthRate);
    const float wallRate = environment.GetRandomMinMax(parameters.General.LocatorDecorationWallRate);
    const auto& unit = fieldObjectList->Unit_All;
    if ((mapLengthRate <= 0 && wallRate <= 0) || unit.TotalOccurrenceWeight <= 0) return;

    const int slotCount = static_cast<int>(slots.size());
    // With 4 walls, a wallRate of 0.5, 40 rows and a mapLengthRate of 0.25, 2 + 10 = 12 slots are
    // filled, if there are that many.
    const int count = std::min(ToInt(wallRate * static_cast<float>(installations.EnumerateWall().size()) +
                                     mapLengthRate * static_cast<float>(parameters.MapSize().y)),
                               slotCount);
    for (int i = 0; i < count; ++i) {
        // Swaps a random slot from the rest of the list into place i, so that no slot is filled
        // twice. When all slots are used there is nothing to choose, and no number is drawn.
        if (count < slotCount) std::swap(slots[i], slots[environment.GetRandom(i, slotCount)]);
        auto& slot = slots[i];
        slot.FieldObject = unit.Objects[LotteryWeight(unit.OccurrenceWeights, environment.GetRandomFloat1(),
                                                      unit.TotalOccurrenceWeight)];
        // Reads the range of the object just chosen, so the object has to be set first.
        slot.Rotation = GetRotationLimit4(environment.GetRandomMinMax(slot.FieldObject->RandomRotation) +
                                          FieldObject::ConstOffsetRotation);
        installations.AddLocatorDecoration(slot);
    }
}

}  // namespace game::battle
