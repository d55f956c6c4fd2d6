#pragma once

#include "framework/async/Cancellation.h"

namespace game {

// Switches its scene object off as soon as it wakes, until ActiveAll switches all of them on.
class AwakeInactive final : public Component {
public:
    static void ActiveAll();

protected:
    void OnCreated() override;
};

// Takes its scene object along at once when the application quits.
class DestroyOnQuit final : public Component {
protected:
    void OnApplicationQuit() override;
};

class QuitDetector final : public Component {};

}  // namespace game
