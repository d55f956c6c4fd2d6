/*
 * Turns the settings of a play info into the behaviour of one effect, as the control module of its
 * controller. OnSetup attaches and places the effect and remembers the elements that follow a
 * bone, which OnLateFrame then applies again. OnPlay starts the parts and sounds, after a delay if
 * one is set. OnFrame watches the time limit and, once playing has ended, turns to the loop or
 * stop animation. _isManuallyStop, set by OnStop and cleared by OnPlay, keeps these frame steps
 * from reviving a stopped effect.
 */
#include "ui/effects/EffectPlayControl.h"

#include <algorithm>
#include <cctype>

#include "framework/core/TimeEx.h"
#include "platform/animation/Animator.h"
#include "platform/math/Random.h"
#include "platform/scene/Transform.h"
#include "ui/animation/AnimationUtility.h"

namespace game::ui {

// A source made with nullptr is empty and means that nothing is waiting. It is emptied before the
// cancel, so code that the cancel runs does not find the old source and cancel it again.
static void CancelAndEmpty(CancellationTokenSource& source) {
    if (const auto old = std::exchange(source, CancellationTokenSource(nullptr))) old.Cancel();
}

EffectControlModule_PlayInfo::EffectControlModule_PlayInfo(PlayInfoRef playInfo, BindInfoRef bindInfo,
                                                           Ptr<IEffectController> effectController,
                                                           std::optional<EffectTarget> target)
    : _playInfo(std::move(playInfo)),
      _bindInfo(std::move(bindInfo)),
      _effectController(std::move(effectController)),
      _target(std::move(target)) {}

Ptr<IEffectController> EffectControlModule_PlayInfo::Controller() const {
    return IsNullOrInvalidEffect(_effectController) ? nullptr : _effectController;
}

// Created on first request. Until then the extension modules get an empty ExParamInfo.
EffectControlModuleParam& EffectControlModule_PlayInfo::ModuleParam() {
    if (!_moduleParam) _moduleParam = std::make_unique<EffectControlModuleParam>();
    return *_moduleParam;
}

// A negative start time means that playback has not begun on that clock.
bool EffectControlModule_PlayInfo::HasPlayTime(PlayTimeType type) const {
    return (type == PlayTimeType::RealTime && _playStartTime_RealTime >= 0) ||
           (type == PlayTimeType::GameTime && _playStartTime_GameTime >= 0);
}
float EffectControlModule_PlayInfo::GetPlayTime(PlayTimeType type) const {
    if (!HasPlayTime(type)) return 0;
    return type == PlayTimeType::RealTime ? float(Time::SinceStart() - _playStartTime_RealTime)
                                          : TimeEx::GameTime() - _playStartTime_GameTime;
}

// ---- Bones

std::string EffectControlModule_PlayInfo::GetOverridableKeyword(const std::string& keyword) const {
    // A name in angle brackets or braces may be replaced through ModuleParam; others are used as
    // written. In arm:Hand the group is arm and the key is Hand. If nothing replaces Hand, angle
    // brackets give Hand itself and braces give an empty string, which FindBone takes as the
    // target. The size test also keeps front and back from reading an empty string.
    if (keyword.size() < 2) return keyword;
    const bool isOwnDefault = keyword.front() == '<' && keyword.back() == '>';
    if (!isOwnDefault && !(keyword.front() == '{' && keyword.back() == '}')) return keyword;
    const std::string inner = keyword.substr(1, keyword.size() - 2);
    if (!_moduleParam) return isOwnDefault ? inner : "";
    const auto colon = inner.find(':');
    const std::string group = colon == inner.npos ? "" : inner.substr(0, colon);
    const std::string key = colon == inner.npos ? inner : inner.substr(colon + 1);
    const auto params = _moduleParam->GetExParamInfo(group).ExParam;
    const std::string byDefault = isOwnDefault ? key : "";
    return params ? params->GetParam_String(key).value_or(byDefault) : byDefault;
}

// Case does not matter, so @Self matches too. The letter is taken as unsigned char because tolower
// is undefined for most negative values.
static bool IsSelf(std::string_view name) {
    return std::ranges::equal(name, std::string_view("@self"), {},
                              [](unsigned char letter) { return char(std::tolower(letter)); });
}

// An empty name means the target itself. The model is asked for the name as given, and only if it
// has no such bone is the replacement name searched for in the tree. Null when there is no target
// or nothing matches.
Ptr<Transform> EffectControlModule_PlayInfo::FindBone(std::string name) const {
    if (IsSelf(name)) return Controller() ? Controller()->Node()->GetTransform() : nullptr;
    const auto target = EffectTargetHelper::GetTarget(_target);
    if (!target) return nullptr;
    if (name.empty()) return target->GetTransform();
    if (const auto model = EffectTargetHelper::GetModelSetting(_target)) {
        if (const auto bone = model->GetBone(name)) return bone;
        name = model->GetBoneReplaceName(name);
    }
    const auto child = target->Find(name);
    const auto found = child ? child : target->FindDeep(name);
    return found ? found->GetTransform() : nullptr;
}

// ---- Place, turn and size

void EffectControlModule_PlayInfo::OnSetup() {
    _following = {};
    const auto controller = Controller();
    if (!controller) return;
    // Attaching comes before the elements because they record local values, which depend on the
    // parent.
    const auto& attach = PlayInfo(&EffectElements::Attach);
    if (attach.Enabled) {
        const auto bone = FindBone(GetOverridableKeyword(attach.BoneName));
        if (bone) controller->SetParent(bone->GetSceneObject(), true);
    }
    const bool isPlaced = SetupVectorElement(Position, PlayInfo(&EffectElements::Position));
    const bool isTurned = SetupVectorElement(Rotation, PlayInfo(&EffectElements::Rotation));
    const bool isScaled = SetupVectorElement(Scale, PlayInfo(&EffectElements::Scale));
    const auto transform = controller->Node()->GetTransform();
    // An element that is off or finds no bone leaves its part of the transform to these defaults,
    // so an attached effect lies on its parent without an offset, turn or scale of its own.
    if (attach.Enabled && controller->Node()->Parent()) {
        if (!isPlaced) transform->SetLocalPosition(Vector3::Zero);
        if (!isTurned) transform->SetLocalRotation(Quaternion::Identity);
        if (!isScaled) transform->SetLocalScale(Vector3::One);
    }
    // Lets IsKeepAlive hold the effect until OnFrame first finds it not playing, so that a stop
    // animation gets its chance to start. A loop animation without a stop animation needs no such
    // grace, as the loop itself keeps the effect alive.
    _keepAliveOnce =
        !PlayInfo(&EffectElements::LoopAnimation).Enabled || PlayInfo(&EffectElements::StopAnimation).Enabled;
}

// False means that the element was not applied, and OnSetup then uses its default. The info points
// into element, so the play info must outlive _following.
bool EffectControlModule_PlayInfo::SetupVectorElement(VectorElementType type, const VectorElement& element) {
    if (!element.Enabled) return false;
    VectorElementInfo info{&element, FindBone(GetOverridableKeyword(element.BoneName)), {}, {}};
    if (!info.bone) return false;
    for (const auto& module : element.ExtensionModuleInfos) {
        if (module.Module) info.modules.emplace_back(&module, module.Module->Copy());
    }
    if (Reflect(type, info, true) != Reflected::Succeeded) return false;
    if (element.Following) _following[type] = std::move(info);
    return true;
}

auto EffectControlModule_PlayInfo::Reflect(VectorElementType type, VectorElementInfo& info, bool isSetup)
    -> Reflected {
    const auto controller = Controller();
    if (!controller) return Reflected::Failed;
    if (!info.bone) return Reflected::BoneGone;
    Transform& effect = *controller->Node()->GetTransform();
    // The starting value is recorded once, not on each frame. An effect that is its own bone, with
    // a local x of 2 and a value of 1, thus stays at 3 while following instead of moving on to 4
    // and 5.
    if (isSetup) {
        info.localValue = type == Position   ? effect.LocalPosition()
                          : type == Rotation ? effect.LocalEulerAngles()
                                             : effect.LocalScale();
    }
    Apply(type, info, ExecuteModules(info, isSetup), effect);
    return Reflected::Succeeded;
}

// The modules form a chain that starts from the element's Value on each call. Each gets the result
// of the one before, so their order counts.
Vector3 EffectControlModule_PlayInfo::ExecuteModules(const VectorElementInfo& info, bool isSetup) {
    Vector3 value = info.element->Value;
    for (const auto& [slot, module] : info.modules) {
        const auto outer = _moduleParam ? _moduleParam->GetExParamInfo(module->ParamId)
                                        : EffectControlModuleParam::ExParamInfo();
        const ExtensionModuleArgument argument{*this, &slot->ExParam, outer.ExParam.get(),
                                               outer.UpdateCounter};
        value = isSetup ? module->Execute_Setup(value, argument) : module->Execute_Update(value, argument);
    }
    return value;
}

// WorldSpace differs by type. For a position it keeps the offset on the world axes: with the bone
// at (1, 0, 0), turned 180 degrees about y, a value of (0, 0, 1) leads to (1, 0, 1), and without
// it to (1, 0, -1). For rotation and scale it sets the value as it stands and ignores the bone. An
// effect that is its own bone otherwise builds on the recorded local value.
void EffectControlModule_PlayInfo::Apply(VectorElementType type, const VectorElementInfo& info,
                                         const Vector3& value, Transform& effect) const {
    const Transform& bone = *info.bone;
    const bool isSelf = &bone == &effect, isWorld = info.element->WorldSpace;
    if (type == Position) {
        if (isSelf) return effect.SetLocalPosition(value + info.localValue);
        effect.SetPosition(bone.Position() + (isWorld ? value : bone.Rotation() * value));
    } else if (type == Rotation) {
        if (isWorld) return effect.SetEulerAngles(value);
        isSelf ? effect.SetLocalEulerAngles(value + info.localValue)
               : effect.SetEulerAngles(bone.EulerAngles() + value);
    } else {
        if (isWorld) return effect.SetLocalScale(value);
        isSelf ? effect.SetLocalScale(Vector3::Scale(info.localValue, value))
               : effect.SetLossyScale(Vector3::Scale(bone.LossyScale(), value));
    }
}

void EffectControlModule_PlayInfo::OnLateFrame() {
    for (int type = 0; type < _Max; ++type) {
        auto& info = _following[size_t(type)];
        if (!info || Reflect(VectorElementType(type), *info, false) != Reflected::BoneGone) continue;
        const auto linked = info->element->LinkedStopMode;
        // Reflect reports BoneGone only after it has found the controller, so that is not null
        // here. Stop leads to OnStop, which sets _isManuallyStop, so a second element that lost
        // its bone does not stop the effect again.
        if (linked != StopMode::None && !_isManuallyStop) Controller()->Stop(linked == StopMode::Immediate);
    }
}

// ---- Begin

void EffectControlModule_PlayInfo::OnPlay(std::function<void()> playFunc, bool playSe,
                                          CancellationToken cancellationToken) {
    _isManuallyStop = false;
    const auto begin = [self = Ptr<EffectControlModule_PlayInfo>(this), playFunc, playSe, cancellationToken] {
        if (!self) return;
        self->PlaybackTiming(playFunc);
        const auto& sounds = self->PlayInfo(&EffectElements::SeList);
        if (playSe) self->PlaySeSequence(sounds, sounds.Enabled, cancellationToken);
    };
    const auto& delay = PlayInfo(&EffectElements::Delay);
    if (!delay.Enabled || delay.DelayTimeType == DelayTimeType::None) return begin();
    AsyncFlow::Run(DelayPlay(delay, begin));
}

Task<> EffectControlModule_PlayInfo::DelayPlay(const DelayElement& element, std::function<void()> playFunc) {
    // A Play during the delay drops the earlier wait and begins a new one, so the parts do not
    // start twice.
    CancelAndEmpty(_delay);
    const auto mine = _delay = CancellationTokenSource();
    const auto mode =
        element.DelayTimeType == DelayTimeType::GameTime ? TimeMode::GameTime : TimeMode::Default;
    co_await GetAppTask().DelaySecond(element.DelayTimeValue, mode, mine.Token());
    _delay = CancellationTokenSource(nullptr);
    playFunc();
}

void EffectControlModule_PlayInfo::PlaybackTiming(const std::function<void()>& playFunc) {
    // Taken on the first start only, so a replay does not reset the limits in StopWhenOver. The
    // delay is not counted: on the same clock, a delay of 2 seconds and a limit of 5 stop the
    // effect just after 7.
    if (_playStartTime_RealTime < 0) _playStartTime_RealTime = Time::SinceStart();
    if (_playStartTime_GameTime < 0) _playStartTime_GameTime = TimeEx::GameTime();
    if (playFunc) playFunc();
}

void EffectControlModule_PlayInfo::PlaySeSequence(const SeListElement& list, bool isEnabled,
                                                  CancellationToken token) {
    if (!isEnabled || list.SeInfos.empty()) return;
    // This drops sounds that still wait for their delay; those already handed to the player go on.
    CancelAndEmpty(_sounds);
    _sounds = CancellationTokenSource();
    if (list.listPlayMode == SeListPlayMode::Random) {
        const auto& sound = list.SeInfos[size_t(Random::Range(0, int(list.SeInfos.size())))];
        const auto player = Controller() ? Controller()->SeController() : nullptr;
        if (player) player->PlaySe({sound.Name, sound.ForcedLoop});
        return;
    }
    for (const auto& sound : list.SeInfos) AsyncFlow::Run(PlaySe(sound, _sounds.Token(), token));
}
Task<> EffectControlModule_PlayInfo::PlaySe(SeInfo sound, CancellationToken sequence,
                                            CancellationToken token) {
    if (sound.Delay > 0) co_await GetAppTask().DelaySecond(sound.Delay, TimeMode::GameTime, sequence);
    const auto player = Controller() ? Controller()->SeController() : nullptr;
    if (player) player->PlaySe({sound.Name, sound.ForcedLoop}, token);
}

// ---- Frames

bool EffectControlModule_PlayInfo::IsKeepAlive() const {
    return !_isManuallyStop && (_keepAliveOnce || PlayInfo(&EffectElements::LoopAnimation).Enabled);
}

void EffectControlModule_PlayInfo::OnFrame() {
    const auto controller = Controller();
    if (!controller || _isManuallyStop) return;
    if (controller->IsPlaying()) return StopWhenOver();
    _keepAliveOnce = false;
    const auto& loop = PlayInfo(&EffectElements::LoopAnimation);
    PlayAnimationElement(loop.Enabled ? loop : PlayInfo(&EffectElements::StopAnimation));
}

void EffectControlModule_PlayInfo::StopWhenOver() {
    const auto& stop = PlayInfo(&EffectElements::Stop);
    if (!stop.Enabled || stop.StopMode == StopMode::None) return;
    const auto controller = Controller();
    const auto passed = [&]() -> std::optional<float> {
        const auto since = [this](PlayTimeType type) {
            return HasPlayTime(type) ? std::optional(GetPlayTime(type)) : std::nullopt;
        };
        switch (stop.TimeLimitType) {
            case StopTimeType::ElapsedTime:
                return controller->ElapsedTime();
            case StopTimeType::ElapsedTimeRate:
                return controller->ElapsedTimeRate();
            case StopTimeType::GameTime:
                return since(PlayTimeType::GameTime);
            case StopTimeType::RealTime:
                return since(PlayTimeType::RealTime);
            default:
                return std::nullopt;
        }
    }();
    // The limit must be exceeded, not just reached: with a rate limit of 0.5 and particles of 4
    // seconds, the stop comes after second 2. A clock that has not begun gives no value and so no
    // stop.
    if (passed && *passed > stop.TimeLimitValue) controller->Stop(stop.StopMode == StopMode::Immediate);
}

void EffectControlModule_PlayInfo::PlayAnimationElement(const AnimationElement& element) {
    const auto controller = Controller();
    if (!element.Enabled || !controller) return;
    // Play leads back to OnPlay, which clears _isManuallyStop and may begin a new delay. OnStop
    // therefore sets the flag and cancels the delay only after this method.
    if (element.PlayParticle) controller->Play();
    PlaySeSequence(element.SeList, true, {});
    const auto animator = controller->AnimationDriver();
    if (element.AnimationName.empty() || !animator) return;
    const int layer = element.LayerName.empty() ? 0 : animator->LayerIndex(element.LayerName);
    const int32_t state = NameHash(element.AnimationName);
    // A state that is already showing is left alone, since OnFrame can come here frame after frame
    // and would otherwise begin the fade anew each time.
    if (layer >= 0 && AnimationUtility::GetAnimatorStateInfo(animator, layer).shortNameHash != state)
        animator->CrossFade(state, element.FixedTransitionDuration, layer, element.FixedTimeOffset);
}

StopResultType EffectControlModule_PlayInfo::OnStop() {
    const auto sounds = Controller() ? Controller()->SeController() : nullptr;
    // Comes before the stop animation, so that the sounds which that one starts are not cut off.
    if (sounds) sounds->Stop();
    PlayAnimationElement(PlayInfo(&EffectElements::StopAnimation));
    _isManuallyStop = true;  // although the animation may have played the effect again
    CancelAndEmpty(_delay);
    const auto& stop = PlayInfo(&EffectElements::Stop);
    // ForceImmediate makes the controller destroy the effect even when its Stop was called without
    // immediate.
    return stop.Enabled && stop.StopMode == StopMode::Immediate ? StopResultType::ForceImmediate
                                                                : StopResultType::Default;
}

}  // namespace game::ui
