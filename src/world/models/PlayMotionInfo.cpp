/*
 * Builds the requests that a motion presenter plays. The constructors all end in one of two: one
 * stores a layer number, the other a layer name, and the field not used stays empty. Those without
 * a condition argument look up the registered one while the request is built, so a request keeps
 * the condition it was made with. The helper wraps one or several requests into PlayMotionInfos.
 */
#include "world/models/PlayMotionInfo.h"

#include "world/common/GameUtility.h"

namespace game::world {

namespace {

const std::optional<MotionConditionParam>& AutoCondition(int nameHash) {
    return GameUtility::GetAutoMotionConditionParam(MotionId::Create_Name(nameHash));
}

}  // namespace

PlayMotionInfo::PlayMotionInfo(int nameHash, int layer)
    : PlayMotionInfo(nameHash, layer, AutoCondition(nameHash)) {}
// Passing std::nullopt here means no condition at all, while leaving the argument out brings in
// the registered one.
PlayMotionInfo::PlayMotionInfo(int nameHash, int layer, std::optional<MotionConditionParam> conditionParam)
    : PlayMotionInfo(nameHash, 0.0f, 0.0f, layer, std::move(conditionParam)) {}
// The type of the second argument decides: PlayMotionInfo(hash, 1) is layer 1,
// PlayMotionInfo(hash, 1.0f) is a duration of one second on layer 0.
PlayMotionInfo::PlayMotionInfo(int nameHash, float duration, float timeOffset, int layer)
    : PlayMotionInfo(nameHash, duration, timeOffset, layer, AutoCondition(nameHash)) {}
PlayMotionInfo::PlayMotionInfo(int nameHash, float duration, float timeOffset, int layer,
                               std::optional<MotionConditionParam> conditionParam)
    : NameHash(nameHash),
      Duration(duration),
      TimeOffset(timeOffset),
      Layer(layer),
      ConditionParam(std::move(conditionParam)) {}
// The lookup reads only the hash, so it doesn't matter whether the name is moved before or after
// it.
PlayMotionInfo::PlayMotionInfo(int nameHash, std::string layerName)
    : PlayMotionInfo(nameHash, std::move(layerName), AutoCondition(nameHash)) {}
PlayMotionInfo::PlayMotionInfo(int nameHash, std::string layerName,
                               std::optional<MotionConditionParam> conditionParam)
    : PlayMotionInfo(nameHash, 0.0f, 0.0f, std::move(layerName), std::move(conditionParam)) {}
PlayMotionInfo::PlayMotionInfo(int nameHash, float duration, float timeOffset, std::string layerName)
    : PlayMotionInfo(nameHash, duration, timeOffset, std::move(layerName), AutoCondition(nameHash)) {}
PlayMotionInfo::PlayMotionInfo(int nameHash, float duration, float timeOffset, std::string layerName,
                               std::optional<MotionConditionParam> conditionParam)
    : NameHash(nameHash),
      Duration(duration),
      TimeOffset(timeOffset),
      LayerName(std::move(layerName)),
      ConditionParam(std::move(conditionParam)) {}

PlayMotionInfos MotionPresenterHelper::Create(std::vector<PlayMotionInfo> multi) {
    // An empty list becomes no value, so nobody receives a list without a first motion.
    if (multi.empty()) return std::nullopt;
    return PluralizationStructS<PlayMotionInfo>::Create(
        std::make_shared<const std::vector<PlayMotionInfo>>(std::move(multi)));
}
PlayMotionInfos MotionPresenterHelper::Create(std::optional<PlayMotionInfo> single) {
    return PluralizationStructS<PlayMotionInfo>::Create(std::move(single));
}
// A null action is skipped. The function returned is empty, and calling it would throw, so test it
// first.
std::function<void()> MotionPresenterHelper::Func(const std::function<void()>& action) {
    if (action) action();
    return nullptr;
}

}  // namespace game::world
