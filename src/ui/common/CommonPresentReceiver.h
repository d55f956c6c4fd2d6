#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Task.h"

namespace game::ui {

class RZUIViewController;

// What the receiver needs of the routes and of the world map.
struct ICommonWireFrame {
    virtual ~ICommonWireFrame() = default;
    // Tells how many rewards have gone to the present box, until the player has read it.
    virtual Task<> ToPresentReceive(int receivedCount, Ptr<RZUIViewController> parent) = 0;
};
struct IWorldMapBadgeSetter {
    virtual ~IWorldMapBadgeSetter() = default;
    virtual void SetPresentBadge(bool isShown) = 0;
};

struct ICommonPresentReceiver {
    virtual ~ICommonPresentReceiver() = default;
    virtual Task<> Receive(int receivedCount, Ptr<RZUIViewController> parent) = 0;
};

// Whenever rewards were sent to the present box.
class CommonPresentReceiver final : public Object, public Implements<ICommonPresentReceiver> {
public:
    Task<> Receive(int receivedCount, Ptr<RZUIViewController> parent) override;

    Inject<ICommonWireFrame> CommonWireFrame;
    Inject<IWorldMapBadgeSetter> WorldMapBadgeSetter;
};

}  // namespace game::ui
