#pragma once

#include "data/records/UserDungeon.h"
#include "data/user/RecordStore.h"
#include "platform/object/Object.h"

// The dungeons on the player's world map.
namespace game::data {

// By user dungeon id, with indexes by area and by main dungeon.
class UserDungeonData {
public:
    using Shared = std::shared_ptr<UserDungeon>;

    Shared Get(const std::string& userDungeonId) const { return _dungeons.Get(userDungeonId); }
    std::vector<Shared> GetAll() const { return _dungeons.GetAll(); }
    void Add(UserDungeon dungeon);  // in place of one with its id; an empty one is left out
    // A user dungeon id; or a main dungeon id, which forgets the main dungeon alone.
    bool Remove(const std::string& key);
    void RemoveAll();

    std::vector<Shared> GetUseDungeonList(const std::string& worldMapAreaId) const {
        return _areas.GetOr(worldMapAreaId);
    }
    Shared GetUserMainDungeon(const std::string& mainDungeonId) const {
        return _mainDungeons.GetOr(mainDungeonId);
    }
    std::vector<Shared> GetUserMainDungeonList() const;

private:
    RecordStore<UserDungeon> _dungeons;
    HashMap<std::string, std::vector<Shared>> _areas;
    HashMap<std::string, Shared> _mainDungeons;
};

class UserDungeons final : public Object {
public:
    using Shared = UserDungeonData::Shared;

    std::vector<Shared> GetUseDungeonList(const std::string& worldMapAreaId) const {
        return _userDungeonData.GetUseDungeonList(worldMapAreaId);
    }
    Shared GetUserMainDungeon(const std::string& mainDungeonId) const {
        return _userDungeonData.GetUserMainDungeon(mainDungeonId);
    }
    std::vector<Shared> GetUserMainDungeonList() const { return _userDungeonData.GetUserMainDungeonList(); }
    bool Load() { return RemoveAll(), true; }  // responses fill it afterwards
    void Add(UserDungeon dungeon) { _userDungeonData.Add(std::move(dungeon)); }
    void RemoveAll() { _userDungeonData.RemoveAll(); }
    bool Remove(const std::string& key) { return _userDungeonData.Remove(key); }

    // These give the empty dungeon when there is none.
    Shared GetDungeonByUserDungeonId(const std::string& id) const;
    Shared GetDungeonByStatus(EnumDungeonStatus status) const;
    Shared GetDiscoveryDungeon() const;
    Shared GetMaxClearedDungeon() const;  // the last main dungeon of the normal areas that is cleared

    std::vector<Shared> GetAllDungeons() const { return _userDungeonData.GetAll(); }
    std::vector<Shared> GetDungeonsByStatus(EnumDungeonStatus status) const;
    // At first the last one of the level below.
    std::string GetMaxClearMainDungeonId(int difficultyLevel) const;
    std::string GetTrueMaxClearMainDungeonId() const { return GetMaxClearedDungeon()->MainDungeonId; }
    Shared GetPlayableDiscoveryRaidDungeon() const;  // none without one
    Shared GetMainDungeon(const std::string& areaId, int no) const;
    bool IsClearMainDungeon(const std::string& mainDungeonId, int userDifficultyLevel) const;
    bool IsNewDifficultyMainDungeon(const UserDungeon& discoveryDungeon) const;  // the first of its level

    void UpdateUserDungeon(UserDungeon dungeon);
    void UpdateUserDungeons(std::vector<UserDungeon> dungeons);
    // A full list, beside what is there; the flush then leaves nothing else.
    void SetLatestUserDungeons(std::vector<UserDungeon> dungeons);
    void FlushLatestDungeons();

private:
    UserDungeonData _userDungeonData;
    std::vector<UserDungeon> _latestDungeons;
};

}  // namespace game::data
