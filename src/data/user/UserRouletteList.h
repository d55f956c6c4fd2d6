#pragma once

#include "data/records/Notices.h"
#include "data/user/DataChangeNotifier.h"
#include "data/user/RecordStore.h"

namespace game::data {

// The player's roulettes. Observers are told at once; what changes during a pause is told as one change after
// it.
class UserRouletteList final : public Object, public PausableDataChangeNotifier {
public:
    using Shared = std::shared_ptr<UserRoulette>;

    void Put(std::vector<UserRoulette> roulettes);
    void AddAndPut(UserRoulette roulette) { AddAndUpdate(std::vector{std::move(roulette)}); }
    void AddAndUpdate(UserRoulette roulette) { AddAndPut(std::move(roulette)); }
    void AddAndUpdate(std::vector<UserRoulette> roulettes);
    Shared Get(const std::string& id) const { return _roulettes.Get(id); }
    std::vector<Shared> GetAll() const { return _roulettes.GetAll(); }
    Shared GetByRouletteId(const std::string& rouletteId) const;

    int ReceivePresentCumulativeRewardCount() const { return _receivePresentCumulativeRewardCount; }
    void SetReceivePresentCumulativeRewardCount(int count);

private:
    RecordStore<UserRoulette> _roulettes;
    int _receivePresentCumulativeRewardCount = 0;
};

}  // namespace game::data
