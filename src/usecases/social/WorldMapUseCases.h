#pragma once

#include "data/records/User.h"
#include "platform/camera/Camera.h"
#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {
class WorldMapAreaRemoteLogic;
}

// What pages and dialogs of the world map ask for. Some ask nothing yet.
namespace game::usecases {

class WorldMapAreaUseCase final : public Object {
public:
    Task<std::vector<data::UserArea>> GetWorldMapAreas(CancellationToken token);

private:
    Inject<remote::WorldMapAreaRemoteLogic> _worldMapAreaRemoteLogic;
};

struct WorldMapSceneModel {
    Ptr<Camera> WorldMapCamera;
    Ptr<SceneObject> Lighthouse;
};

class WorldMapSceneUseCase final : public Object {
public:
    Vector2 WorldToScreenPointFromWorldMapCamera(const Vector3& position) const {
        const auto point = _sceneModel->WorldMapCamera->WorldToScreenPoint(position);
        return {point.x, point.y};
    }

private:
    Inject<WorldMapSceneModel> _sceneModel;
};

// What the detail page of a character or an ornament hands back.
struct StatusDetailSceneResultParam {
    bool IsFavorite = false;
};

class LandmarkDialogUseCase final : public Object {};
class InventoryLimitDialogUseCase final : public Object {};
class InformationEventListWindowUseCase final : public Object {};
class HarvestFestivalBonusCharaWindowUseCase final : public Object {};
class EventSummaryCloseDialogUseCase final : public Object {};

}  // namespace game::usecases
