#pragma once

#include <string>
#include <vector>

#include "data/definition/ExParam.h"
#include "platform/content/DataAsset.h"
#include "platform/math/Stored.h"

// The table of the game's effects: which asset each shows, what else is made with it, and how it behaves.
namespace game::ui {

struct EffectExtensionModule_Base;

ENUM(DelayTimeType, None, GameTime, RealTime);
ENUM(StopMode, None, Stop, Immediate);  // let it finish, or end it at once
ENUM(StopTimeType, None, ElapsedTime, ElapsedTimeRate, GameTime, RealTime);
ENUM(SeListPlayMode, All, Random);  // each after its delay, or one of them at once

// Changes the value of a vector element. Its own parameters count before the module's.
struct EffectExtensionModuleInfo {
    Ref<EffectExtensionModule_Base> Module;
    data::KVExParam ExParam;
    FIELDS(EffectExtensionModuleInfo, Module, ExParam)
};

struct EffectElement {
    bool Override = false;  // of a bound effect: takes the place of the entry's own
    bool Enabled = false;
};
struct DelayElement : EffectElement {
    ui::DelayTimeType DelayTimeType = ui::DelayTimeType::None;
    float DelayTimeValue = 0;  // seconds
    FIELDS(DelayElement, Override, Enabled, DelayTimeType, DelayTimeValue)
};
// "@self" is the effect itself, nothing is its target. In <> or {} stands a name that the game may replace.
struct BoneElement : EffectElement {
    std::string BoneName;
    FIELDS(BoneElement, Override, Enabled, BoneName)
};
struct VectorElement : BoneElement {
    std::vector<EffectExtensionModuleInfo> ExtensionModuleInfos;
    Vector3 Value;
    bool Following = false;                    // in every frame
    bool WorldSpace = false;                   // along the world's axes, not the bone's
    StopMode LinkedStopMode = StopMode::None;  // once the bone has gone
    FIELDS(VectorElement, Override, Enabled, BoneName, ExtensionModuleInfos, Value, Following, WorldSpace,
           LinkedStopMode)
};
struct SeInfo {
    std::string Name;
    bool ForcedLoop = false;
    float Delay = 0;
    FIELDS(SeInfo, Name, ForcedLoop, Delay)
};
struct SeListElement : EffectElement {
    SeListPlayMode listPlayMode = SeListPlayMode::All;
    std::vector<SeInfo> SeInfos;
    FIELDS(SeListElement, Override, Enabled, listPlayMode, SeInfos)
};
struct AnimationElement : EffectElement {
    bool PlayParticle = false;
    std::string AnimationName;
    float FixedTransitionDuration = 0, FixedTimeOffset = 0;
    std::string LayerName;
    SeListElement SeList;
    FIELDS(AnimationElement, Override, Enabled, PlayParticle, AnimationName, FixedTransitionDuration,
           FixedTimeOffset, LayerName, SeList)
};
struct StopElement : EffectElement {
    StopTimeType TimeLimitType = StopTimeType::None;
    float TimeLimitValue = 0;
    ui::StopMode StopMode = ui::StopMode::None;  // at once: also when anybody stops it
    FIELDS(StopElement, Override, Enabled, TimeLimitType, TimeLimitValue, StopMode)
};

struct EffectElements {
    SeListElement SeList;
    DelayElement Delay;
    BoneElement Attach;
    VectorElement Position, Rotation, Scale;  // degrees; factors
    AnimationElement LoopAnimation, StopAnimation;
    StopElement Stop;
};
struct BindOverrideInfo : EffectElements {
    std::string Path;
    FIELDS(BindOverrideInfo, Path, Delay, Attach, Position, Rotation, Scale, LoopAnimation, StopAnimation,
           Stop, SeList)
};
// Another effect that comes with the entry.
struct BindInfo {
    std::string Name;
    BindOverrideInfo OverrideInfo;
    std::vector<std::string> PathParamBindInfos;  // its path's arguments, made of the entry's
    FIELDS(BindInfo, Name, OverrideInfo, PathParamBindInfos)
};
struct EffectPlayInfo : EffectElements {
    std::string Name;
    std::string Path;  // none: only what is bound
    std::vector<BindInfo> Binds;
    FIELDS(EffectPlayInfo, Name, Path, Binds, SeList, Delay, Attach, Position, Rotation, Scale, LoopAnimation,
           StopAnimation, Stop)
};
struct EffectPlayInfoList final : DataAsset {
    std::vector<EffectPlayInfo> List;
    FIELDS(EffectPlayInfoList, List)
};

struct EffectPreloadInfo {
    std::string Path;
    bool Enabled = true;
    bool CatalogAddressed = false;
    FIELDS(EffectPreloadInfo, Path, Enabled, CatalogAddressed)
};
struct EffectPreloadInfoList final : DataAsset {
    std::vector<EffectPreloadInfo> List;
    FIELDS(EffectPreloadInfoList, List)
};

}  // namespace game::ui
