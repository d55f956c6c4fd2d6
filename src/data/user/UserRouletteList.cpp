#include "data/user/UserRouletteList.h"

namespace game::data {

void UserRouletteList::Put(std::vector<UserRoulette> roulettes) {
    _roulettes.Clear();
    AddAndUpdate(std::move(roulettes));
}
void UserRouletteList::AddAndUpdate(std::vector<UserRoulette> roulettes) {
    for (auto& roulette : roulettes) {
        if (!roulette.Id.empty()) _roulettes.Set(roulette.Id, std::move(roulette));
    }
    NotifyChanged();
}
UserRouletteList::Shared UserRouletteList::GetByRouletteId(const std::string& rouletteId) const {
    return _roulettes.First([&](const UserRoulette& roulette) { return roulette.RoulettetId == rouletteId; });
}
void UserRouletteList::SetReceivePresentCumulativeRewardCount(int count) {
    _receivePresentCumulativeRewardCount = count;
    NotifyChanged();
}
}  // namespace game::data
