#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/collections/Pluralization.h"
#include "framework/settings/MotionParams.h"

namespace game::world {

// A motion to play: a state of the model's animator. Unless another condition is given, the one that is
// registered for the motion says when it may begin.
struct PlayMotionInfo {
    int NameHash = 0;
    float Duration = 0;    // seconds
    float TimeOffset = 0;  // seconds
    std::optional<int> Layer;
    std::string LayerName;  // without a number
    std::optional<MotionConditionParam> ConditionParam;

    PlayMotionInfo() = default;
    PlayMotionInfo(int nameHash, int layer = 0);
    PlayMotionInfo(int nameHash, int layer, std::optional<MotionConditionParam> conditionParam);
    PlayMotionInfo(int nameHash, float duration, float timeOffset = 0, int layer = 0);
    PlayMotionInfo(int nameHash, float duration, float timeOffset, int layer,
                   std::optional<MotionConditionParam> conditionParam);
    PlayMotionInfo(int nameHash, std::string layerName);
    PlayMotionInfo(int nameHash, std::string layerName, std::optional<MotionConditionParam> conditionParam);
    PlayMotionInfo(int nameHash, float duration, float timeOffset, std::string layerName);
    PlayMotionInfo(int nameHash, float duration, float timeOffset, std::string layerName,
                   std::optional<MotionConditionParam> conditionParam);
};

// One motion or several, one after the other.
using PlayMotionInfos = std::optional<PluralizationStructS<PlayMotionInfo>>;

struct MotionPresenterHelper {
    static PlayMotionInfos Create(std::vector<PlayMotionInfo> multi);  // none for none
    static PlayMotionInfos Create(std::optional<PlayMotionInfo> single);
    static std::function<void()> Func(const std::function<void()>& action);  // runs it, and gives none
};

}  // namespace game::world
