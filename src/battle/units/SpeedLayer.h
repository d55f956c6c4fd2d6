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
    SpeedLayer() : BaseLayer(static_cast<int>(SpeedLayerType::_Max)) {}

    int ActiveIndex() const override { return static_cast<int>(SpeedLayerType::Active); }
    SpeedLayerParam CreateDefaultParam() const override { return SpeedLayerParam::None; }

    void SetSpeed(SpeedLayerType type, const SpeedLayerParam& param) {
        SetParam(static_cast<int>(type), param);
    }
    SpeedLayerParam ActiveSpeedParam() const {
        SpeedLayerParam param;
        TryGetActiveInfo(param);
        return param;
    }
};

}  // namespace game::battle
