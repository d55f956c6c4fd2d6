/*
 * Holds a speed setting for each source that has a say and hands out the one in force. SetSpeed
 * stores a setting before it raises the event, so a handler that reads the layer back finds the
 * new value. A handler that joins late is first given the stored settings and then subscribed.
 */
#pragma once

#include "data/definition/SpeedLayerParam.h"
#include "platform/object/Event.h"
#include "platform/record/Enum.h"
#include "world/movement/BaseLayer.h"

namespace game::battle {

using data::SpeedLayerParam;

// Who says something about a battle object's speed. Active is what they come to together.
ENUM(SpeedLayerType, Active, GameSpeed, BuffAction, BuffMove, Move, Status, BuffMotion, DragDash, AutoRelease,
     _Max);

class SpeedLayer final : public world::BaseLayer<SpeedLayerParam> {
public:
    // _Max serves as the number of layers, so it has to stay last in the enum.
    SpeedLayer() : BaseLayer(static_cast<int>(SpeedLayerType::_Max)) {}

    int ActiveIndex() const override { return static_cast<int>(SpeedLayerType::Active); }
    SpeedLayerParam CreateDefaultParam() const override { return SpeedLayerParam::None; }

    void SetSpeed(SpeedLayerType type, const SpeedLayerParam& param) {
        SetParam(static_cast<int>(type), param);
        _onSetSpeed.Raise(type, param);
    }
    // Also called for what was said before.
    Subscription AddSpeedHandler(std::function<void(SpeedLayerType, const SpeedLayerParam&)> handler) {
        // Starts at 1 to pass over Active, which is a result and not a source, so Active must stay
        // first in the enum. The handler runs here before the method returns, so whatever it
        // captures must be ready by then. Moving it into the event has to wait until after this
        // loop.
        for (int i = 1; i < static_cast<int>(SpeedLayerType::_Max); ++i)
            handler(static_cast<SpeedLayerType>(i), GetInfo(i).Param);
        return _onSetSpeed.Subscribe(std::move(handler));
    }
    SpeedLayerParam ActiveSpeedParam() const {
        SpeedLayerParam param;
        TryGetActiveInfo(param);
        return param;
    }

private:
    Event<SpeedLayerType, const SpeedLayerParam&> _onSetSpeed;
};

}  // namespace game::battle
