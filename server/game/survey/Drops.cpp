#include "server/game/survey/Drops.h"

#include <algorithm>

#include "data/rows/EnemyRows.h"
#include "server/game/Belongings.h"

namespace server {

using namespace game::data;

namespace {

constexpr double c_joinRate = 0.35;         // of a floor
constexpr double c_goldenRate = 1.0 / 400;  // of an enemy

// A better one is worth 2, 6 or 24 of the first rank, so it lies far out, and seldom.
int DrawRank(const MainDungeonParameter& row, std::mt19937& random) {
    const auto rank = static_cast<double>(std::clamp<int64_t>(row.Rank, 1, 5));
    return 1 + std::discrete_distribution<int>({100, 2 * rank, 0.3 * rank, 0.02 * rank})(random);
}

// Who stands behind an enemy.
class Kinds {
public:
    explicit Kinds(const Visit& visit)
        : _enemies(visit.Table<Enemy>("enemies")), _characters(visit.Table<Character>("characters")) {}

    // Nobody for those who never join.
    const Character* KindOf(const MapGenerateEnemySpawn& spawn) const {
        const auto enemy = std::ranges::find(_enemies, spawn.EnemyId, &Enemy::EnemyId);
        if (enemy == _enemies.end()) return nullptr;
        const auto kind = std::ranges::find(_characters, enemy->CharacterId, &Character::CharacterId);
        return kind == _characters.end() || kind->StageDropWeight <= 0 ? nullptr : &*kind;
    }

private:
    const std::vector<Enemy> _enemies;
    const std::vector<Character> _characters;
};

class Filling {
public:
    Filling(const Visit& visit, const MainDungeonParameter& row, MapGenerateParam& floor)
        : _visit(visit), _row(row), _floor(floor) {
        std::seed_seq letters(floor.Seed.begin(), floor.Seed.end());
        _random.seed(letters);
    }
    void Run() {
        FillThings();
        auto& groups = _floor.MapGenerateEnemyGroups;
        for (int i = 0; i < _row.DropCountRate && groups.size() > 1; ++i)
            Put(groups[std::uniform_int_distribution<size_t>(0, groups.size() - 2)(_random)].Spawns.front(),
                "SG_Enemy");
        for (auto& gimmick : _floor.MapGenerateGimmicks) {  // runaways know why they run
            if (gimmick.EnemyGroup && gimmick.EnemyGroup->Spawns.size() == 1)
                Put(gimmick.EnemyGroup->Spawns.front(), "SG_Runaway");
        }
        FillKeeper(groups.back().Spawns.front());
        ChooseCompanion();
    }

private:
    template <class Holder>
    void Put(Holder& holder, const std::string& group) {
        const auto drop = DrawFrom(_visit, group, _random);
        if (drop.IsEmpty()) return;
        holder.DropItemType = drop.ItemType;
        holder.DropItemId = drop.DropItemId;
        holder.DropItemRank = drop.ItemType == EnumDropItemType::Ornament ? DrawRank(_row, _random) : 1;
        holder.Amount = static_cast<int>(drop.Amount);
    }
    void FillThings() {
        for (auto& thing : _floor.MapGenerateFieldBreakables) {
            const auto kind =
                std::ranges::find(_things, thing.FieldBreakableId, &FieldBreakable::FieldBreakableId);
            if (kind == _things.end()) continue;  // the tables may change at any time
            const auto one = std::ranges::find(_drops, kind->StageDropGroupId, &StageDrop::Id);
            const double chance = std::min(kind->StageDropWeight, 100) / 100.0;
            if (one != _drops.end() && std::bernoulli_distribution(chance)(_random)) Put(thing, one->GroupId);
        }
    }
    void FillKeeper(MapGenerateEnemySpawn& keeper) {
        if (!keeper.DropItemId.empty()) return;
        const auto own = "SG_" + keeper.EnemyId;
        const bool hasOwn = std::ranges::find(_drops, own, &StageDrop::GroupId) != _drops.end();
        Put(keeper, hasOwn ? own : "SG_Boss");
        if (keeper.DropItemType == EnumDropItemType::Item) keeper.Amount *= std::max(_row.BossDropRate, 1);
    }

    // Whoever is golden always comes along, the others now and then.
    void ChooseCompanion() {
        const double golden = c_goldenRate * GoldenLuck(_visit);
        std::vector<MapGenerateEnemySpawn*> willing;
        std::vector<double> weights;
        for (auto& group : _floor.MapGenerateEnemyGroups) {
            for (auto& spawn : group.Spawns) {
                const auto* kind = _kinds.KindOf(spawn);
                if (!kind) continue;
                spawn.ColorFlag = std::bernoulli_distribution(golden)(_random);
                if (spawn.ColorFlag) Accompany(spawn);
                if (group.GroupId == "Boss" || !spawn.DropItemId.empty()) continue;
                willing.push_back(&spawn);
                weights.push_back(kind->StageDropWeight);
            }
        }
        if (willing.empty() || !std::bernoulli_distribution(c_joinRate)(_random)) return;
        Accompany(*willing[std::discrete_distribution<size_t>(weights.begin(), weights.end())(_random)]);
    }
    void Accompany(MapGenerateEnemySpawn& spawn) {
        spawn.DropItemType = EnumDropItemType::Character;
        spawn.DropItemId = _kinds.KindOf(spawn)->CharacterId;
        spawn.DropItemRank = DrawRank(_row, _random);
        spawn.Amount = 1;
    }

private:
    const Visit& _visit;
    const MainDungeonParameter& _row;
    MapGenerateParam& _floor;
    const std::vector<FieldBreakable> _things = _visit.Table<FieldBreakable>("field_breakables");
    const std::vector<StageDrop> _drops = _visit.Table<StageDrop>("stage_drops");
    const Kinds _kinds{_visit};
    std::mt19937 _random;
};

bool IsIn(const std::vector<std::string>& dropIds, const std::string& id) {
    return std::ranges::find(dropIds, id) != dropIds.end();
}

}  // namespace

void FillFloor(const Visit& visit, const MainDungeonParameter& row, MapGenerateParam& floor) {
    Filling(visit, row, floor).Run();
}

static void LayTreasure(const Visit& visit, UserDungeon& quest) {
    auto& floor = *quest.MapGenerateParam;
    for (const auto& kind : visit.Table<MapGimmick>("map_gimmicks")) {
        if (kind.GimmickType != static_cast<int>(EnumMapGimmickType::GameClearItem)) continue;
        std::erase_if(floor.MapGenerateEnemyGroups,
                      [](const MapGenerateEnemyGroup& group) { return group.GroupId == "Boss"; });
        auto& treasure = floor.MapGenerateGimmicks.emplace_back(
            MapGenerateGimmick{.GimmickId = kind.Id, .GimmickType = kind.GimmickType});
        treasure.Extension = {.FieldObject = kind.ExtensionFieldObject};
        quest.ClearCondition = EnumClearConditionType::Treasure;
        return;
    }
}

void HoldPromise(const Visit& visit, UserDungeon& quest) {
    if (quest.Type() == EnumDungeonType::TreasureQuest) return LayTreasure(visit, quest);
    if (!quest.IsDungeonTypeOrnamentBoss()) return;
    auto& box = quest.MapGenerateParam->MapGenerateEnemyGroups.back().Spawns.front();
    box.EnemyId = "EB_CubeBox";
    box.ColorFlag = quest.IsColorEnemy = false;
    if (quest.Type() == EnumDungeonType::LotBreakableQuest) return;  // it has the find already
    const auto coins = DrawFrom(visit, "SG_CoinBox");
    box.DropItemType = coins.ItemType;
    box.DropItemId = coins.DropItemId;
    box.DropItemRank = 1;
    box.Amount = static_cast<int>(coins.Amount);
}

// It waits among the presents, with as many stars.
static void SendFind(Visit& visit, Winnings& winnings, const std::string& ornamentId, int count, int rank) {
    const auto states = visit.Table<VignetteDeliveryParameter>("vignette_delivery_parameters");
    const auto state = std::ranges::find_if(
        states, [rank](const auto& row) { return row.Rank == rank && rank > 1 && !row.ColorFlag; });
    const auto stateId = state == states.end() ? std::string() : state->Id;
    Gifts gifts{.Note = "present_for_find"};
    for (; count > 0; --count) {
        SendPresent(visit, gifts, EnumItemType::Ornament, ornamentId, 1, stateId);
        winnings.Shown.push_back({.ItemType = EnumItemType::Ornament,
                                  .MasterId = ornamentId,
                                  .ItemNum = 1,
                                  .VignetteDeliveryParameterId = stateId});
    }
}

void WinFound(Visit& visit, Winnings& winnings, const UserDungeon& dungeon,
              const std::vector<std::string>& dropIds) {
    const bool hasRoom = !IsFull(visit, EnumItemType::Ornament);  // for all that a survey brings, or for none
    const auto find = [&](const std::string& ornamentId, int count, int rank) {
        if (hasRoom) return Win(visit, winnings, EnumItemType::Ornament, ornamentId, count, rank);
        SendFind(visit, winnings, ornamentId, count, rank);
    };
    const auto take = [&](const auto& holder) {
        if (holder.DropItemType == EnumDropItemType::Ornament && IsIn(dropIds, holder.Id))
            find(holder.DropItemId, holder.Amount, holder.DropItemRank);
    };
    if (dungeon.Type() == EnumDungeonType::TreasureQuest) find(dungeon.ModelName, 1, 1);
    const auto& floor = *dungeon.MapGenerateParam;
    std::ranges::for_each(floor.MapGenerateFieldBreakables, take);
    for (const auto& group : floor.MapGenerateEnemyGroups) std::ranges::for_each(group.Spawns, take);
    for (const auto& gimmick : floor.MapGenerateGimmicks) {
        if (gimmick.EnemyGroup) std::ranges::for_each(gimmick.EnemyGroup->Spawns, take);
    }
}

std::vector<UserCharacter> JoinFound(Visit& visit, const UserDungeon& dungeon,
                                     const std::vector<std::string>& dropIds) {
    const Kinds kinds(visit);
    std::vector<UserCharacter> joined;
    for (const auto& group : dungeon.MapGenerateParam->MapGenerateEnemyGroups) {
        for (const auto& spawn : group.Spawns) {
            if (spawn.DropItemType != EnumDropItemType::Character ||
                (group.GroupId != "Boss" && !IsIn(dropIds, spawn.Id)))
                continue;
            const auto* kind = kinds.KindOf(spawn);
            if (!kind) continue;
            auto& companion = FindCompanion(visit, *kind, spawn.ColorFlag);
            companion.Rank = std::max(spawn.DropItemRank, 1);
            joined.push_back(companion);
        }
    }
    return joined;
}

}  // namespace server
