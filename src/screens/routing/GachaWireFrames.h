#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "framework/settings/GameEnums.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game {
struct ISceneTransition;
}
namespace game::ui {
class RZUIViewController;
}
namespace game::usecases {
struct GachaPlayParam;
}

// How the screens of the gachas open each other.
namespace game::screens {

struct GachaConfirmArgs;
struct GachaCutInArgs;
struct GachaPlayAcquireCharacterArgs;
struct GachaSelectPickupArgs;

struct IGachaWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IGachaWireFrame() = default;
    virtual Task<bool> ToGachaConfirm(Parent parent, GachaConfirmArgs args) = 0;  // whether to draw
    virtual Task<> ToShop(Parent parent) = 0;
    virtual Task<> ShowGachaCutIn(Parent parent, GachaCutInArgs args) = 0;  // until it has gone
    virtual Task<> ToGachaSelectPickup(GachaSelectPickupArgs args) = 0;     // until it is shown
    // These two take each other's place.
    virtual Task<> ToGachaTop(std::string gachaId) = 0;
    virtual Task<> ToGachaPlay(usecases::GachaPlayParam param) = 0;
    // Beside the same one at its best.
    virtual Task<> ToStatusDetail(DioramaPlacementType dioramaPlacementType, std::string masterId, int level,
                                  int rank, EnumElementType elementType) = 0;
};

// Within the performance of a draw.
struct IGachaPlayWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IGachaPlayWireFrame() = default;
    virtual Task<> ShowGachaResult(usecases::GachaPlayParam param) = 0;
    // Ends when the window is shown, and gives it.
    virtual Task<Parent> ShowGachaPlayAcquireCharacter(Parent parent, GachaPlayAcquireCharacterArgs args) = 0;
    virtual Task<> HideGachaPlayAcquireCharacter(Parent target) = 0;
    virtual Task<Ptr<ISceneTransition>> CreateGachaTransition() = 0;  // covers the screen already
};

}  // namespace game::screens
