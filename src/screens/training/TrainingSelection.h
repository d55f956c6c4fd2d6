#pragma once

#include <map>

#include "data/view/UIPlacementIconModel.h"
#include "data/view/UIUtility.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "usecases/training/MaterialRules.h"

namespace game::usecases {
class UIPlacementIconModelGetter;
}

namespace game::screens {

class TrainingGround;
class TrainingGroundParent;
struct IDioramaPlacementPresenter;

// What the player has put on the training ground: a base, at the place 0, and materials, from 1 on without
// gaps.
class TrainingSelection final : public Object,
                                public Implements<usecases::ITrainingSelectMaterialCurrentBaseIdGetter> {
public:
    using Placement = Ptr<IDioramaPlacementPresenter>;
    using Icon = std::shared_ptr<data::UIPlacementIconModel>;

    void Initialize(data::TrainingType trainingType);  // whose ground it is

    // The base. Its data may be there before its model.
    Icon CurrentSetBase;
    const std::string& CurrentSetBaseUniqueId() const;
    int CurrentSetBaseRank() const { return CurrentSetBase ? CurrentSetBase->Rank : 1; }
    bool IsSetBase() const override { return _placements.contains(c_base); }
    std::string GetCurrentBaseUniqueId() const override { return CurrentSetBaseUniqueId(); }
    std::string GetCurrentBaseMasterId() const override {
        return CurrentSetBase ? CurrentSetBase->MasterId : std::string();
    }
    int GetCurrentBaseRank() const override { return CurrentSetBaseRank(); }
    void UpdateBase(const std::string& baseId);  // after a change of its data; others are passed over
    void UpdateBaseStatus();

    // The materials, in the order in which they came. Their data may be there before their models, too.
    std::vector<std::string> CurrentSetMaterialIdList;
    int NextSetMaterialGroundAnchorIndex() const;
    int CurrentMaterialAnchorNum() const;
    bool IsMaxMaterial() const;
    int RequireRankUpMaterialNum() const;
    bool IsFullMaterialSlot(data::TrainingType trainingType) const;  // enough to train

    // The models, by their places.
    const std::map<int, Placement>& CurrentSetPlacementList() const { return _placements; }
    Placement PlacementAt(int order) const;
    int OrderOf(const std::string& uniqueId) const;  // -1 without one
    Task<> UpdateMaterialAndAnimateMoveIn(Placement placement, int index, CancellationToken token);
    // The others close up.
    Task<> RemoveMaterialPlacement(int order, bool needDestroy, CancellationToken token);
    void RemoveBasePlacement(bool needDestroy);
    void ResetSelection(bool saveBase);

private:
    static constexpr int c_base = 0;

    Task<> MoveIn(Placement placement, int order, CancellationToken token) const;

    Inject<TrainingGroundParent> _trainingGroundParent;
    Inject<usecases::UIPlacementIconModelGetter> _uiPlacementIconModelGetter;
    Ptr<TrainingGround> _ground;
    std::map<int, Placement> _placements;
};

}  // namespace game::screens
