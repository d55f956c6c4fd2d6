#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "framework/settings/GameEnums.h"
#include "platform/draw/Texture.h"
#include "platform/math/Vector3.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::ui {
struct IGlobalResourceSource;
}

namespace game::world {

class DungeonController;
struct IWorldMapCameraMediator;
struct IWorldMapDungeonPresenter;
struct IWorldMapDungeonUIPresenter;

// What the map asks of the screens over it.

enum class CaptureType { Normal = 0, Share = 1, Raid = 2 };

// Takes pictures of the map. Whoever holds a picture owns it.
struct IWorldMapCaptureController {
    virtual ~IWorldMapCaptureController() = default;
    virtual Ref<Texture> GetCaptureTexture2D(const Vector3& target, CaptureType captureType) = 0;  // or none
    virtual void AddWorldMapCaptureTexture(Ref<Texture> texture) = 0;
    virtual void DisposeWorldMapCaptureTexture() {}  // those that were kept for a battle's result
};

// The pin where the player has tapped.
struct ITapPinPlayer {
    virtual ~ITapPinPlayer() = default;
    [[nodiscard]] virtual AutoReleaseHandle ShowTapPin(const Vector3& position, EnumElementType element) = 0;
    [[nodiscard]] virtual AutoReleaseHandle HideTapPin() = 0;
};

// What lies on the map, so that all of it can stand still at once.
struct IWorldMapObjectCollection {
    virtual ~IWorldMapObjectCollection() = default;
    virtual void CollectionWorldMapObjects() = 0;  // looks for it anew
    virtual void SetEnableChildComponent(bool isEnabled) = 0;
};

// Labels quests that others share: one for each dungeon, until the token ends.
struct IShareDungeonViewCreator {
    virtual ~IShareDungeonViewCreator() = default;
    virtual Task<Ptr<IWorldMapDungeonUIPresenter>> Create(bool isFriend,
                                                          Ptr<DungeonController> dungeonController,
                                                          Ptr<ui::IGlobalResourceSource> globalResourceSource,
                                                          Ptr<IWorldMapDungeonPresenter> dungeonPresenter,
                                                          Ptr<IWorldMapCameraMediator> worldMapCameraMediator,
                                                          Ptr<SceneObject> contentRoot,
                                                          CancellationToken token) = 0;
};

// Where quests that pop up are looked for.
struct IPopUpDungeonSearchGetter {
    virtual ~IPopUpDungeonSearchGetter() = default;
    virtual Vector3 Center() const = 0;
    virtual float Radius() const = 0;
};

}  // namespace game::world
