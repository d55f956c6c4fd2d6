/*
 * Keeps the player's dungeons in one store by id, with two indexes beside it, and answers
 * questions about progress from them. The store and the indexes hold the same shared objects, so a
 * change to a dungeon reached through one shows in the others. A full list from
 * SetLatestUserDungeons is merged at once and also kept aside, until FlushLatestDungeons rebuilds
 * the store from it.
 */
#include "data/user/UserDungeons.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/settings/GameConfigParam.h"

namespace game::data {

void UserDungeonData::Add(UserDungeon dungeon) {
    if (dungeon.IsEmpty()) return;
    // Takes the old record's pointer out of the area lists. Without this, a dungeon that moved
    // from area A to area B would be listed in both.
    Remove(dungeon.UserDungeonId);
    const Shared added = _dungeons.Set(dungeon.UserDungeonId, std::move(dungeon));
    _areas[added->WorldMapAreaId].push_back(added);
    if (added->IsMainDungeon() && !added->MainDungeonId.empty())
        _mainDungeons.Set(added->MainDungeonId, added);
}

bool UserDungeonData::Remove(const std::string& key) {
    _mainDungeons.Remove(key);
    const Shared removed = _dungeons.Get(key);
    if (!removed) return false;
    // All areas are searched, so the removal works even if the record's area id was changed after
    // it was filed.
    for (auto& [areaId, dungeons] : _areas) std::erase(dungeons, removed);
    return _dungeons.Remove(key);
}

void UserDungeonData::RemoveAll() {
    _dungeons.Clear();
    _areas.Clear();
    _mainDungeons.Clear();
}

std::vector<UserDungeonData::Shared> UserDungeonData::GetUserMainDungeonList() const {
    std::vector<Shared> all;
    for (const auto& [id, dungeon] : _mainDungeons) all.push_back(dungeon);
    return all;
}

namespace {
// Callers can read the result without a null check. The empty dungeon is a new object each time,
// so writes to it reach no store.
std::shared_ptr<UserDungeon> OrEmpty(std::shared_ptr<UserDungeon> dungeon) {
    return dungeon ? std::move(dungeon) : std::make_shared<UserDungeon>();
}
// Returns a copy of the shared pointer, so the result outlives a temporary list passed in. No
// match gives null.
template <class Match>
std::shared_ptr<UserDungeon> FirstOf(const std::vector<std::shared_ptr<UserDungeon>>& dungeons,
                                     Match matches) {
    const auto found = std::ranges::find_if(dungeons, [&](const auto& dungeon) { return matches(*dungeon); });
    return found == dungeons.end() ? nullptr : *found;
}
}  // namespace

UserDungeons::Shared UserDungeons::GetDungeonByUserDungeonId(const std::string& id) const {
    return OrEmpty(_userDungeonData.Get(id));
}
UserDungeons::Shared UserDungeons::GetDungeonByStatus(EnumDungeonStatus status) const {
    return OrEmpty(
        FirstOf(GetAllDungeons(), [&](const UserDungeon& dungeon) { return dungeon.Status() == status; }));
}
std::vector<UserDungeons::Shared> UserDungeons::GetDungeonsByStatus(EnumDungeonStatus status) const {
    auto dungeons = GetAllDungeons();
    std::erase_if(dungeons, [&](const Shared& dungeon) { return dungeon->Status() != status; });
    return dungeons;
}
UserDungeons::Shared UserDungeons::GetDiscoveryDungeon() const {
    return OrEmpty(FirstOf(GetAllDungeons(),
                           [](const UserDungeon& dungeon) { return dungeon.IsNeedDiscoveryEffect(); }));
}

UserDungeons::Shared UserDungeons::GetMaxClearedDungeon() const {
    Shared last;
    for (const auto& dungeon : GetUserMainDungeonList()) {
        // Ids are compared as strings, so "0012" beats "0009", but ids of different lengths don't
        // sort by number. The test also spares the table lookup for a dungeon that can't win.
        if (!dungeon->IsClear() || (last && last->MainDungeonId >= dungeon->MainDungeonId)) continue;
        if (Master<WorldMapAreaMasterData>().Get(dungeon->WorldMapAreaId)->AreaType == EnumAreaType::Normal)
            last = dungeon;
    }
    return OrEmpty(last);
}

std::string UserDungeons::GetMaxClearMainDungeonId(int difficultyLevel) const {
    std::string id = GetTrueMaxClearMainDungeonId();
    if (difficultyLevel <= GameConfigParam::FirstRoundSeaDifficultyLevel || !id.empty()) return id;
    // Nothing is cleared yet and the level is above the first. Asked for level 3, this finds the
    // last main dungeon of level 2, since 2 + 1 is 3; without such a row the id is empty.
    const auto key = MstConst().GetValueString("LAST_MAIN_DUNGEON_ASSET_KEY",
                                               GameConfigParam::DefaultConstLastMainDungeonAssetKey);
    const auto* last = Master<MainDungeonMasterData>().GetAll().First([&](const MainDungeon& row) {
        return row.AssetKey == key && row.DifficultyLevel + 1 == difficultyLevel;
    });
    return last ? last->Id : std::string();
}

UserDungeons::Shared UserDungeons::GetPlayableDiscoveryRaidDungeon() const {
    return FirstOf(GetAllDungeons(), [](const UserDungeon& dungeon) {
        return dungeon.IsRaidQuest() && !dungeon.IsShareQuest && dungeon.IsPlayable();
    });
}
UserDungeons::Shared UserDungeons::GetMainDungeon(const std::string& areaId, int no) const {
    return FirstOf(GetUseDungeonList(areaId),
                   [&](const UserDungeon& dungeon) { return dungeon.MainDungeonNo == no; });
}

bool UserDungeons::IsClearMainDungeon(const std::string& mainDungeonId, int userDifficultyLevel) const {
    if (mainDungeonId.empty()) return false;
    const MainDungeon& master = *Master<MainDungeonMasterData>().Get(mainDungeonId);
    // For a user at level 3, a level 2 dungeon counts as cleared even if no record of it is held.
    // From level 3 up, a cleared record has to be found in the area.
    if (master.DifficultyLevel < userDifficultyLevel) return true;
    return FirstOf(GetUseDungeonList(master.AreaId), [&](const UserDungeon& dungeon) {
               return dungeon.DifficultyLevel == master.DifficultyLevel &&
                      dungeon.MainDungeonNo == master.MainDungeonNo && dungeon.IsClear();
           }) != nullptr;
}

bool UserDungeons::IsNewDifficultyMainDungeon(const UserDungeon& discoveryDungeon) const {
    const MstMainDungeons mainDungeons;
    const MainDungeon& master = *mainDungeons.Get(discoveryDungeon.MainDungeonId);
    if (discoveryDungeon.IsEmpty() || master.IsEmpty()) return false;
    const MainDungeon& previous = *mainDungeons.Get(mainDungeons.GetPrevMainDungeonId(master.Id));
    return !previous.IsEmpty() && previous.DifficultyLevel != master.DifficultyLevel;
}

void UserDungeons::UpdateUserDungeon(UserDungeon dungeon) {
    if (dungeon.IsEmpty()) return;
    // Add stores a dungeon without this step, so the parameters are set up before it goes in.
    dungeon.SetupMapGenerateParam();
    _userDungeonData.Add(std::move(dungeon));
}
void UserDungeons::UpdateUserDungeons(std::vector<UserDungeon> dungeons) {
    for (auto& dungeon : dungeons) UpdateUserDungeon(std::move(dungeon));
}
void UserDungeons::SetLatestUserDungeons(std::vector<UserDungeon> dungeons) {
    _latestDungeons = dungeons;
    UpdateUserDungeons(std::move(dungeons));
}
void UserDungeons::FlushLatestDungeons() {
    RemoveAll();
    // The kept list is emptied as it is used, so another flush without a new list leaves no
    // dungeons.
    UpdateUserDungeons(std::exchange(_latestDungeons, {}));
}

}  // namespace game::data
