#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/scene/Transform.h"
#include "platform/template/Serialized.h"

namespace game::world {

struct IWorldMapDungeonUIPresenter;

struct WorldMapEventAreaSymbolModel {
    std::string Id, AssetKey, BalloonMessage;
    Vector3 CenterPosition;
};

// The mark of an event that goes on, with a label above it.
class EventSymbolController final : public Component {
public:
    void Initialize(std::string id, const Vector3& centerPosition);
    void SetInterface(Ptr<IWorldMapDungeonUIPresenter> dungeonUIPresenter);
    void StartShowUI();

    const std::string& Id() const { return _id; }
    Vector3 CenterPosition() const { return GetTransform()->Position(); }
    bool IsActive() const { return GetSceneObject()->IsActiveInHierarchy(); }
    Vector3 UiLocatorPosition() const;  // where the label goes

private:
    Serialized<Transform> _uiLocator{"_uiLocator", Optional};
    Serialized<float> _uiLocatorHeight{"_uiLocatorHeight", 1.3f};  // above the model, without a locator
    std::string _id;
    Ptr<IWorldMapDungeonUIPresenter> _dungeonUIPresenter;
};

}  // namespace game::world
