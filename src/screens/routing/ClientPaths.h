#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/record/Enum.h"
#include "platform/task/Task.h"

namespace game::data {
struct ClientPath;
}
namespace game::ui {
class RZUIViewController;
}

// Where notices, missions and banners lead.
namespace game::screens {

ENUM(EnumClientPath, Information, Web, WorldMap, PictureBook, Training, Formation, Gacha, Shop, Event, Invite,
     NUMBER_10, ExplorePower, Roulette);

struct IClientPathWireFrame {
    virtual ~IClientPathWireFrame() = default;
    // Ends when the player is there. Fails before anything moves when the path is unknown.
    virtual Task<> OnTransition(data::ClientPath clientPath, Ptr<ui::RZUIViewController> parent) = 0;
};

struct IClientPathMover {
    virtual ~IClientPathMover() = default;
    virtual Task<> ToWeb(std::string url) = 0;
    virtual Task<> ToWorldMap() = 0;
    virtual Task<> ToFormation() = 0;
    virtual Task<> ToTraining() = 0;
    virtual Task<> ToPictureBook() = 0;
    virtual Task<> ToGacha(std::string gachaId) = 0;
    virtual Task<> ToShop(std::string marketplaceItemId) = 0;
    virtual Task<> ToExplorerTraining() = 0;
    virtual Task<> ToRoulette() = 0;
};

}  // namespace game::screens
