#pragma once

#include "battle/ai/TargetSearchServiceHelper.h"

namespace game::battle {

// The units of one side, found as those of a battle are.
struct ListedTargets final : Object, Implements<ITargetSearchServiceMediator> {
    std::vector<Ptr<ITarget>> units;
    TargetSearchServiceHelper helper{
        [this](auto& list, auto) { list.insert(list.end(), units.begin(), units.end()); }};
    void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                const TargetSearchParam& param, float ownRadius) override {
        helper.SetCacheValidity(false);
        helper.Search(results, ownInfo, param, ownRadius);
    }
};

// Searches among the enemies, and among the players where there are some.
class ListSearch final : public TargetSearchService {
public:
    explicit ListSearch(Ptr<ListedTargets> enemies, Ptr<ListedTargets> players = nullptr)
        : _enemies(std::move(enemies)), _players(std::move(players)) {}

protected:
    std::vector<ServiceInfo> CreateSearchServices() override {
        return {{TargetType::Enemy, [this] { return _enemies; }},
                {TargetType::Player, [this] { return _players; }}};
    }

private:
    Ptr<ListedTargets> _enemies, _players;
};

}  // namespace game::battle
