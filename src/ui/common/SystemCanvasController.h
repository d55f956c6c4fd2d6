/*
 * Puts the clearing of the system canvas behind an interface, so that callers need not know the
 * canvas, which the implementation gets injected by name.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"

namespace game::ui {

class RZUICanvas;

struct ISystemCanvas {
    virtual ~ISystemCanvas() = default;
    virtual void ClearCanvas() = 0;  // of everything that lies on it
};

class SystemCanvasController final : public Object, public Implements<ISystemCanvas> {
public:
    void ClearCanvas() override;

private:
    Inject<RZUICanvas> _systemCanvas{"SystemCanvas"};
};

}  // namespace game::ui
