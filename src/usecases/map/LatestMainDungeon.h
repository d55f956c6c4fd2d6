#pragma once

#include "net/storage/LocalFileManager.h"
#include "platform/container/Inject.h"
#include "platform/record/Fields.h"

namespace game::data {
class MstMainDungeons;
}

// Once for each newest main dungeon, the map tells the player that he has come to the end.
namespace game::usecases {

class LatestMainDungeonChecker final : public Object {
public:
    bool IsLatestMainDungeon(const std::string& mainDungeonId) const;

private:
    Inject<data::MstMainDungeons> _mstMainDungeons;
};

// From the battle's result to the map: the dungeon that was cleared has no next one.
class ReachLatestMainDungeonFlag final : public Object {
public:
    void SetReachLatestMainDungeonFlag(bool isEnable) { _isEnable = isEnable; }
    bool GetReachLatestMainDungeonFlag() const { return _isEnable; }

private:
    bool _isEnable = false;
};

struct ReachLatestMainDungeonData {
    std::string ReachLatestMainDungeonId;  // of which the player was told
    FIELDS(ReachLatestMainDungeonData, ReachLatestMainDungeonId)
};

class ReachLatestMainDungeonLocal final : public Object {
public:
    void Save(const ReachLatestMainDungeonData& data);
    ReachLatestMainDungeonData Load() const;  // with an empty id before the first time

private:
    Inject<net::LocalFileManager> _localFileManager;
};

}  // namespace game::usecases
