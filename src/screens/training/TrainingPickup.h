#pragma once

#include "framework/async/AsyncFlow.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
#include "platform/scene/SceneObject.h"

namespace game::ui {
struct IDioramaResourceSource;
}
namespace game::usecases {
class TrainingPlacementInfoGetter;
struct ITrainingIconsEntity;
}  // namespace game::usecases

namespace game::screens {

class TrainingGroundAnchorParam;
struct IDioramaPlacementPresenter;

// Makes the models of those whom the player puts on the training ground. They stand before the screen.
class TrainingDioramaCreator final : public Object {
public:
    // A character may stand on the box of its element.
    Task<Ptr<IDioramaPlacementPresenter>> CreatePlacement(std::string materialId, Ptr<SceneObject> root,
                                                          bool isBox, CancellationToken cancellationToken);

private:
    Inject<usecases::ITrainingIconsEntity> _trainingIconsEntity;
    Inject<usecases::TrainingPlacementInfoGetter> _trainingPlacementInfoGetter;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;
};

// The one model that the finger carries: a new one out of the list, or one from the ground.
class TrainingPickup final : public Object, public Implements<IDisposable> {
public:
    using Placement = Ptr<IDioramaPlacementPresenter>;
    static constexpr int c_noOrder = -1;

    TrainingPickup();
    void Dispose() override;

    Placement PickupPlacement() const { return _placement; }
    Placement TakePlacement() { return std::exchange(_placement, nullptr); }
    // A new model is ready some moments after it was picked up, and out of sight until then.
    bool IsPickupFromIconList() const { return _isFromIconList; }
    int PickupAnchorOrderFromGroundAnchor() const { return _fromOrder; }  // c_noOrder without one
    int TakeAnchorOrder() { return std::exchange(_fromOrder, c_noOrder); }
    Ptr<TrainingGroundAnchorParam> EnterGroundAnchorWhilePickup;  // under the finger

    void SetPickUpFromIconList(std::string uniqueId);
    void SetPickupFromGroundAnchor(int order, Placement target, std::optional<Vector3> rootPosition);
    void BackPickup();  // to where it stood
    void SetPickupPlacementActive(bool active);
    void SetPosition(const Vector3& position);
    void DisposePickupPlacement();
    void EndDrag();  // whatever has become of it
    Ptr<SceneObject> PickupRoot() const { return _root; }

private:
    Task<> CreateModel(std::string uniqueId, CancellationToken token);

    Inject<TrainingDioramaCreator> _trainingDioramaCreator;
    Ptr<SceneObject> _root;
    Placement _placement;
    Ptr<SceneObject> _formerParent;
    int _fromOrder = c_noOrder;
    bool _isFromIconList = false;
    AsyncFlow::CancellableTaskTokenSource _creation;
};

// Where a high rise in rank takes another copy of the base, a translucent one stands until the real one
// comes.
class RankUpPlaceholder final : public Object, public Implements<IDisposable> {
public:
    void Show(std::string uniqueId, Ptr<SceneObject> place);  // of nobody: hides it
    void Dispose() override { Show({}, nullptr); }

private:
    Task<> Create(Ptr<SceneObject> place, CancellationToken token);

    Inject<TrainingDioramaCreator> _trainingDioramaCreator;
    std::string _uniqueId;  // of whom it is a copy
    Ptr<IDioramaPlacementPresenter> _placement;
    AsyncFlow::CancellableTaskTokenSource _creation;
};

}  // namespace game::screens
