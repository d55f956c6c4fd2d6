#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"

namespace game::world {

// The label above a marker or a symbol.
struct IWorldMapDungeonUIPresenter : Implements<IDisposable> {
    virtual void StartShow() = 0;
    virtual void Hide() = 0;
    virtual void SetClear(bool isClear) = 0;
};

}  // namespace game::world
