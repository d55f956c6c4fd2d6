#include "screens/training/TrainingSelection.h"

#include "data/user/RankUpUtility.h"
#include "platform/task/Waits.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/training/TrainingGround.h"
#include "usecases/training/PlacementGetters.h"

namespace game::screens {

void TrainingSelection::Initialize(data::TrainingType trainingType) {
    _ground = _trainingGroundParent->Select(trainingType);
}

const std::string& TrainingSelection::CurrentSetBaseUniqueId() const {
    static const std::string s_none;
    return CurrentSetBase ? CurrentSetBase->UniqueId : s_none;
}

void TrainingSelection::UpdateBase(const std::string& baseId) {
    if (CurrentSetBase && CurrentSetBase->UniqueId == baseId)
        CurrentSetBase = _uiPlacementIconModelGetter->GetUIPlacementIconModel(baseId);
}
void TrainingSelection::UpdateBaseStatus() {
    if (const auto base = PlacementAt(c_base)) base->UpdateStatus();
}

// Materials

int TrainingSelection::NextSetMaterialGroundAnchorIndex() const {
    return static_cast<int>(_placements.size()) - IsSetBase() + 1;
}
int TrainingSelection::CurrentMaterialAnchorNum() const {
    return static_cast<int>(_ground->GetAll().size()) - 1;
}
bool TrainingSelection::IsMaxMaterial() const {
    return static_cast<int>(CurrentSetMaterialIdList.size()) >= CurrentMaterialAnchorNum();
}
int TrainingSelection::RequireRankUpMaterialNum() const {
    constexpr int c_high = 3;
    return CurrentSetBaseRank() >= data::RankUpUtility::HighRank ? c_high : CurrentSetBaseRank();
}
bool TrainingSelection::IsFullMaterialSlot(data::TrainingType trainingType) const {
    const int needed = trainingType == data::TrainingType::Rank ? RequireRankUpMaterialNum() : 1;
    return IsSetBase() && static_cast<int>(_placements.size()) > needed;
}

// Models

TrainingSelection::Placement TrainingSelection::PlacementAt(int order) const {
    const auto found = _placements.find(order);
    return found == _placements.end() ? nullptr : found->second;
}

int TrainingSelection::OrderOf(const std::string& uniqueId) const {
    for (const auto& [order, placement] : _placements) {
        if (placement && placement->Info().TargetUniqueId == uniqueId) return order;
    }
    return -1;
}

Task<> TrainingSelection::MoveIn(Placement placement, int order, CancellationToken token) const {
    const auto anchor = _ground->GetAnchor(order);
    if (!placement || !anchor) return {};
    return placement->MoveIn(anchor->GetSceneObject(), EnumElementType::Unknown, true, nullptr, nullptr,
                             token);
}

Task<> TrainingSelection::UpdateMaterialAndAnimateMoveIn(Placement placement, int index,
                                                         CancellationToken token) {
    _placements[index] = placement;
    return MoveIn(placement, index, token);
}

Task<> TrainingSelection::RemoveMaterialPlacement(int order, bool needDestroy, CancellationToken token) {
    if (const auto removed = PlacementAt(order); removed && needDestroy) removed->Destroy();
    _placements.erase(order);

    std::vector<std::pair<int, Placement>> moving;
    int next = c_base + 1;
    std::map<int, Placement> closedUp;
    for (const auto& [oldOrder, placement] : _placements) {
        const int newOrder = oldOrder == c_base ? c_base : next++;
        if (newOrder != oldOrder) moving.emplace_back(newOrder, placement);
        closedUp[newOrder] = placement;
    }
    _placements = std::move(closedUp);
    std::vector<Task<>> moves;
    for (const auto& [newOrder, placement] : moving) moves.push_back(MoveIn(placement, newOrder, token));
    co_await wait::All(std::move(moves));
}

void TrainingSelection::RemoveBasePlacement(bool needDestroy) {
    if (const auto base = PlacementAt(c_base); base && needDestroy) base->Destroy();
    _placements.erase(c_base);
}

void TrainingSelection::ResetSelection(bool saveBase) {
    CurrentSetMaterialIdList.clear();
    if (!saveBase) CurrentSetBase = nullptr;
    const auto end = _placements.end();
    for (auto it = saveBase ? _placements.upper_bound(c_base) : _placements.begin(); it != end;) {
        if (it->second) it->second->Destroy();
        it = _placements.erase(it);
    }
}

}  // namespace game::screens
