/*
 * Brings a character or another model into a diorama and plays its motions, effects and colours.
 * Two animators work side by side: _moveAnimator on the holder carries the whole placement in and
 * out, while _placementAnimator, which only characters get, moves the model itself. Create builds
 * the holder and Setup finds the animators, so Setup with a placement row has to come before the
 * motions. A character that idles looks around from time to time in a loop run by
 * _motionCanceller; the other motions of the model end that loop through StopLookingAround, and
 * Motion_Idle starts it again.
 */
#include "screens/diorama/DioramaPlacementController.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/core/TimeEx.h"
#include "framework/objects/ComponentExtension.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/ElementResources.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Renderer.h"
#include "platform/math/Random.h"
#include "platform/scene/Layers.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "screens/diorama/CharacterStatusDiff.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/effects/EffectManager.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/common/PlacementCreator.h"

namespace game::screens {

using ui::AnimationUtility;
using ui::EffectInfoRef;

static const ComponentType<DioramaPlacementController> s_dioramaPlacementController;
// Any negative ending time makes PlayBox and Motion_Happy return as soon as the motion has
// started.
static constexpr float c_noWait = -1;

Task<Ptr<IDioramaPlacementPresenter>> DioramaPlacementController::Create(
    std::string modelName, EnumElementType element, DioramaPlacementType type, Ptr<SceneObject> parent,
    bool onBox, Ptr<ui::IDioramaResourceSource> dioramaResourceSource, CancellationToken token) {
    const auto prefab = dioramaResourceSource->GetChrMovePrefab();
    if (!prefab) throw InvalidOperationException("The motions of placements aren't loaded");
    const auto holder = Clone(*prefab, parent);
    // Hidden while the model is being made, so nobody sees a holder without its model or box.
    holder->SetActive(false);
    const auto creator = New<world::PlacementCreator>();
    const auto model = co_await creator->Create(std::move(modelName), element, type, holder,
                                                dioramaResourceSource, false, token);
    // The holder can be destroyed from outside during the wait, for instance along with its
    // parent; then there is nothing left to clean up.
    if (!holder) co_return nullptr;
    // Nobody else knows the holder yet, so it has to be destroyed here when there is no model or
    // the caller has given up.
    if (!model || token.IsCancellationRequested()) {
        platform::Destroy(holder);
        co_return nullptr;
    }
    const auto placement = holder->GetOrAddComponent<DioramaPlacementController>();
    placement->_item = model;
    if (onBox && type == DioramaPlacementType::Character)
        placement->_box = creator->CreateBase(element, model, dioramaResourceSource);
    holder->SetActive(true);
    co_return placement;
}

// The loop is stopped and the selection colours are given back while the component still has its
// members.
void DioramaPlacementController::OnDestroyed() {
    StopLookingAround();
    CancellationComponent::OnDestroyed();
    _characterStatusDiff = nullptr;
}
void DioramaPlacementController::Destroy() {
    if (!IsAlive() || !GetSceneObject()) return;
    StopLookingAround();
    platform::Destroy(GetSceneObject());
}

// Null until Setup has made _characterStatusDiff, which it doesn't do when told to ignore the
// status; BaseStatus follows the same rule.
const battle::IBaseCharacterStatus* DioramaPlacementController::RawStatus() const {
    return _characterStatusDiff ? _characterStatusDiff->RawStatus() : nullptr;
}
const battle::IBaseCharacterStatus* DioramaPlacementController::BaseStatus() const {
    return _characterStatusDiff ? _characterStatusDiff->Status() : nullptr;
}
// The caller gets a bare pointer and no share in the object. Setup can replace that object and
// OnDestroyed lets go of it, so the pointer shouldn't be kept beyond either.
world::ICharacterBuffRegister* DioramaPlacementController::CharacterBuffRegister() const {
    return _characterStatusDiff.Get();
}

void DioramaPlacementController::Setup(const data::UserFormation::Placement& info, EnumElementType element,
                                       std::optional<Vector3> offset, bool ignoreUpdateStatus) {
    _info = info;
    _element = element;
    _dioramaOrder = -1;
    // _info has to be set by now, as the status is made from its type and id. When the status is
    // ignored, an existing one stays.
    if (!ignoreUpdateStatus)
        _characterStatusDiff = New<CharacterStatusDiff>(_info.Type, _info.TargetUniqueId);
    // The offset goes to the model and not to the holder, whose local position SetParent resets to
    // zero; so it outlasts a change of parent.
    if (offset && _item) _item->GetTransform()->SetLocalPosition(*offset);
    SetupAnimation(_info.Type);
}
void DioramaPlacementController::UpdateStatus() {
    if (_characterStatusDiff) _characterStatusDiff->UpdateStatus();
}
// Sets only what PlayEffect and ChangeUndiscoveredColor ask for. It neither makes a status nor
// looks for the animators.
void DioramaPlacementController::Setup(DioramaPlacementType type, EnumElementType element) {
    _info.Type = type;
    _element = element;
}
// Every type gets the holder's animator, so all can move in and out. The rest is for characters:
// without _placementAnimator the motions of the model do nothing.
void DioramaPlacementController::SetupAnimation(DioramaPlacementType type) {
    _moveAnimator = GetComponent<Animator>();
    if (type != DioramaPlacementType::Character) return;
    _placementAnimator = _item ? _item->GetComponentInChildren<Animator>(true) : nullptr;
    Motion_Idle();
}

// A copy made while the board's material is on the box would carry that material along, so the
// originals are put back on the copy, if this placement has kept any. The empty offset leaves the
// copied model where it is, and Setup starts the copy's own idle motion.
Ptr<IDioramaPlacementPresenter> DioramaPlacementController::Copy(bool ignoreUpdateStatus) {
    const auto copy = assets::ResourceLoader::Instantiate(Ptr<DioramaPlacementController>(this));
    copy->GetSceneObject()->SetName(GetSceneObject()->Name());
    const auto box = copy->BoxRenderer();
    if (box && _originalBoxMaterials) box->SetSharedMaterials(*_originalBoxMaterials);  // not the board's
    copy->Setup(_info, _element, {}, ignoreUpdateStatus);
    return copy;
}

// What the character does

void DioramaPlacementController::PlayModel(int32_t state) const {
    // A motion for a hidden or disabled placement is dropped, not kept for later; whoever wants it
    // seen has to activate the object first.
    if (IsActiveAndEnabled() && _placementAnimator) _placementAnimator->Play(state, 0);
}

// The list holds weak references: a colour whose handle the caller has already let go is skipped,
// and one still held is disposed now, which sets the trigger that recovers the colour.
void DioramaPlacementController::StopLookingAround() {
    _motionCanceller.Cancel();
    for (const auto& color : std::exchange(_selectionColors, {})) {
        if (const auto handle = color.lock()) handle->Dispose();
    }
}

void DioramaPlacementController::Motion_Idle() {
    PlayBox(AnimationParam::AnimatorHash_DioramaBoxIdle, c_noWait, {}).Forget();
    if (!_placementAnimator) return;
    // Ends an earlier loop before a new one is started, so that two never run for one character.
    StopLookingAround();
    PlayModel(AnimationParam::AnimatorHash_Idle);
    AsyncFlow::CancellableTaskRun(
        _motionCanceller, [this](CancellationToken token) { return LookAround(std::move(token)); },
        GetCancellationToken());
}

// The loop has no exit of its own and relies on the token that it hands to the wait. While the
// placement is hidden it goes on waiting, and PlayModel drops the motion.
Task<> DioramaPlacementController::LookAround(CancellationToken token) {
    constexpr float c_shortest = 5, c_longest = 10;
    while (true) {
        // A new pause is drawn each round: at game time 100 and a draw of 7, the character looks
        // around once the time has passed 107.
        const float next = TimeEx::GameTime() + Random::Range(c_shortest, c_longest);
        co_await wait::Until([next] { return TimeEx::GameTime() > next; }, LoopTiming::Update, token);
        PlayModel(AnimationParam::AnimatorHash_Kyorokyoro);
    }
}

Task<> DioramaPlacementController::Motion_Happy(float endingNormalizedTime, CancellationToken token) {
    if (!_placementAnimator) co_return;
    // Otherwise the loop could break into this motion with the next look around. It isn't started
    // again here; that takes Motion_Idle.
    StopLookingAround();
    constexpr int32_t c_happy = AnimationParam::AnimatorHash_Happy;
    PlayModel(c_happy);
    if (endingNormalizedTime < 0) co_return;
    co_await GetAppTask().WaitUntil(
        [animator = _placementAnimator, endingNormalizedTime] {
            return AnimationUtility::CheckAnimatorPlayEnd(animator, c_happy, 0, endingNormalizedTime);
        },
        token);
}

Task<> DioramaPlacementController::Motion_GachaVignetteIn(CancellationToken token) {
    if (token.IsCancellationRequested() || !_placementAnimator) co_return;
    // Has to come before PlayModel, which ignores an inactive object.
    GetSceneObject()->SetActive(true);
    StopLookingAround();
    constexpr int32_t c_in = AnimationParam::AnimatorHash_GachaVignetteIn;
    PlayModel(c_in);
    co_await GetAppTask().WaitUntil(
        [animator = _placementAnimator] { return AnimationUtility::CheckAnimatorPlayEnd(animator, c_in); },
        token);
}

// How the model comes and goes

Task<> DioramaPlacementController::PlayBox(int32_t state, float endingNormalizedTime,
                                           CancellationToken token) {
    // Returns at once when the motion can't be played, so callers who await it go straight on.
    if (token.IsCancellationRequested() || !IsActiveAndEnabled() || !_moveAnimator) co_return;
    _moveAnimator->Play(state, 0);
    if (endingNormalizedTime < 0) co_return;
    co_await GetAppTask().WaitUntil(
        [animator = _moveAnimator, state, endingNormalizedTime] {
            return AnimationUtility::CheckAnimatorPlayEnd(animator, state, 0, endingNormalizedTime);
        },
        token);
}

Task<> DioramaPlacementController::Motion_PutIn(CancellationToken token) {
    return PlayBox(AnimationParam::AnimatorHash_DioramaBoxOut, 1, std::move(token));
}
Task<> DioramaPlacementController::Motion_FrameOut(bool immediate, CancellationToken token) {
    // The token counts only here. Once the motion has begun it runs to its end and the object is
    // hidden, whatever happens to the token.
    if (token.IsCancellationRequested()) co_return;
    if (!immediate) co_await PlayBox(AnimationParam::AnimatorHash_DioramaBoxSelectDecision, 1, {});
    // The object may have been destroyed while the motion ran.
    if (GetSceneObject()) GetSceneObject()->SetActive(false);
}
Task<> DioramaPlacementController::Motion_FrameIn(bool immediate, float endingNormalizedTime,
                                                  CancellationToken token) {
    if (token.IsCancellationRequested()) co_return;
    // Shows the placement where it stands, without a motion and without waiting.
    if (immediate) co_return GetSceneObject()->SetActive(true);
    co_await FrameIn(AnimationParam::AnimatorHash_DioramaBoxIn, endingNormalizedTime, std::move(token));
}
// Out of sight until the motion puts it where it belongs.
Task<> DioramaPlacementController::FrameIn(int32_t state, float endingNormalizedTime,
                                           CancellationToken token) {
    // Activated first, because PlayBox returns without playing on an inactive object and the
    // placement would then stay at the far position set next.
    GetSceneObject()->SetActive(true);
    GetTransform()->SetPosition({0, -1000, 0});
    return PlayBox(state, endingNormalizedTime, std::move(token));
}
void DioramaPlacementController::Motion_Highlight() {
    // Gives back the selection colours as well as ending the loop.
    StopLookingAround();
    PlayBox(AnimationParam::AnimatorHash_DioramaBoxHighlight, c_noWait, {}).Forget();
}

Task<> DioramaPlacementController::MoveOut() {
    // On a hidden placement PlayBox would return at once and the way out wouldn't be seen.
    GetSceneObject()->SetActive(true);
    return Motion_FrameOut(false, {});
}

// Without a parent the placement stays where it is. Otherwise it takes the exact position and
// rotation of the new parent, whatever it had before.
void DioramaPlacementController::SetParent(const Ptr<SceneObject>& parent) {
    if (!parent) return;
    game::SetParent(GetSceneObject(), parent);
    GetTransform()->SetLocalPosition(Vector3::Zero);
    GetTransform()->SetLocalRotation(Quaternion::Identity);
}

// Hides the placement at its new place, then lets it come in there. The landing gets empty tokens,
// so cancelling doesn't interrupt it halfway; the caller's token reaches only the last wait, which
// lasts until the put effect has ended completely.
Task<> DioramaPlacementController::MoveIn(Ptr<SceneObject> target, EnumElementType element, bool isShort,
                                          EndAction endFrameIn, EndEffect endPutEffect,
                                          CancellationToken cancellationToken) {
    SetLayerRecursively(GetSceneObject(), Layers::Default);
    SetParent(target);
    co_await Motion_FrameOut(true, {});
    const auto effect =
        co_await FrameInWithEffect(element, isShort, std::move(endFrameIn), std::move(endPutEffect), {});
    co_await GlobalTask::GetAppTask().WaitWhile([effect] { return effect && effect->CheckPlayingDeep(); },
                                                cancellationToken);
}

Task<EffectInfoRef> DioramaPlacementController::FrameInWithEffect(EnumElementType element, bool isShort,
                                                                  EndAction endFrameIn,
                                                                  EndEffect endPutEffect,
                                                                  CancellationToken token) {
    // Goes on before the motion is over, at 0.8 of the short one or 0.6 of the long one, so
    // endFrameIn and the effect overlap with its last part.
    co_await (isShort ? FrameIn(AnimationParam::AnimatorHash_DioramaBoxShortIn, 0.8f, {})
                      : FrameIn(AnimationParam::AnimatorHash_DioramaBoxIn, 0.6f, {}));
    if (endFrameIn) endFrameIn();
    co_return co_await PlayEffect(element, std::move(endPutEffect), std::move(token));
}

static Task<EffectInfoRef> PlayElementEffect(std::string name, Ptr<SceneObject> target,
                                             EnumElementType element) {
    const auto effects = ui::EffectManager::Instance();
    // Gives null when nothing can be played; the waits on the effect take null as already ended.
    if (!effects || !target) co_return nullptr;
    co_return co_await effects->PlayTarget(
        std::move(name), std::optional(ui::EffectTarget(target)),
        std::optional(ui::EffectSetupParam::Create_PathFormat({ElementResources::GetElementAlias(element)})));
}

// Starts the put effect first, then runs the caller's endPutEffect and the match effect side by
// side and waits for both. The match effect is only for a character whose own element equals the
// one passed in.
Task<EffectInfoRef> DioramaPlacementController::PlayEffect(EnumElementType element, EndEffect endPutEffect,
                                                           CancellationToken token) {
    constexpr float c_mostOfIt = 0.8f;
    const auto effect = co_await PlayElementEffect(EffectNames::Formation_Put, GetSceneObject(), element);
    std::vector<Task<>> meanwhile;
    if (endPutEffect) meanwhile.push_back(endPutEffect());
    if (_element == element && _info.Type == DioramaPlacementType::Character)
        meanwhile.push_back(PlayElementMatch(element, token));
    co_await wait::All(std::move(meanwhile));
    // Holds on until the effect has passed 0.8 of its time or stopped: at a rate of 0.8 it still
    // waits, at 0.81 it goes on. The effect is returned while it may still be playing, and MoveIn
    // waits for the rest.
    co_await GlobalTask::GetAppTask().WaitWhile(
        [effect] {
            const auto main = effect ? effect->Main_Controller() : nullptr;
            return main && effect->CheckPlayingDeep() && main->ElapsedTimeRate() <= c_mostOfIt;
        },
        token);
    co_return effect;
}

// Lasts until the match effect has ended, and PlayEffect with it, even if the put effect is past
// its 0.8 by then.
Task<> DioramaPlacementController::PlayElementMatch(EnumElementType element, CancellationToken token) {
    const auto effect =
        co_await PlayElementEffect(EffectNames::Formation_ElementMatch, GetSceneObject(), element);
    co_await GlobalTask::GetAppTask().WaitWhile([effect] { return effect && effect->CheckPlayingDeep(); },
                                                token);
}

// Colours

AutoReleaseHandle DioramaPlacementController::ChangeSelectionColor() {
    // The caller gets a handle in any case; without an animator, releasing it does nothing.
    if (!_placementAnimator) return OnRelease(nullptr);
    _placementAnimator->SetTrigger(AnimationParam::TriggerHash_SelectionColor);
    // Holds the animator instead of this, so the handle can be released after the placement has
    // gone.
    auto color = OnRelease([animator = _placementAnimator] {
        if (animator) animator->SetTrigger(AnimationParam::TriggerHash_RecoverColor);
    });
    // A colour chosen while the character idles ends with the idling, as StopLookingAround
    // disposes it. Chosen at another time, it lasts until the caller releases the handle.
    if (_motionCanceller.IsRunning()) _selectionColors.push_back(color);
    return color;
}

void DioramaPlacementController::ChangeUndiscoveredColor() {
    if (_info.Type == DioramaPlacementType::Character) {
        if (!_placementAnimator) return;
        _placementAnimator->SetTrigger(AnimationParam::TriggerHash_DeadColor);
        _placementAnimator->Advance(0);  // takes the colour
        _placementAnimator->Advance(1);  // has it in this frame already
        return;
    }
    // The model is asked for first, so a call without one doesn't set _isBlack and a later call
    // can still paint it. After that the painting is done once.
    if (!_item || std::exchange(_isBlack, true)) return;
    for (const auto& renderer : _item->GetComponentsInChildren<Renderer>()) {
        for (const auto& material : renderer->OwnMaterials()) material->SetColor("_BaseColor", Color::Black);
    }
}

Ptr<Renderer> DioramaPlacementController::BoxRenderer() const {
    const auto model = _box ? _box->FindDeep("model") : nullptr;
    return model ? model->GetComponent<Renderer>() : nullptr;
}
void DioramaPlacementController::SetBoxMaterial(const Ptr<Material>& material) {
    const auto renderer = BoxRenderer();
    if (!renderer || !material) return;
    // Only the first change saves the materials. Saving on a second one would keep the board's
    // material as if it were the box's own.
    if (!_originalBoxMaterials) _originalBoxMaterials = renderer->SharedMaterials();
    _boxMaterial = material->Copy();
    renderer->SetSharedMaterial(_boxMaterial);
}
// The saved originals are kept, so the box can change and be restored again, and Copy can still
// use them.
void DioramaPlacementController::RestoreBoxMaterial() {
    const auto renderer = BoxRenderer();
    if (renderer && _originalBoxMaterials) renderer->SetSharedMaterials(*_originalBoxMaterials);
    _boxMaterial = nullptr;
}

// Parts of the model

AutoReleaseHandle DioramaPlacementController::SetModelLayer(int nameToLayer) {
    // All layers are noted before any is changed. If one "model" lay below another, changing the
    // upper one first would already have altered the layer read from the lower.
    std::vector<std::pair<Ptr<SceneObject>, int>> before;
    for (const auto& child : GetChildren(GetSceneObject(), true)) {
        if (child->Name() == "model") before.emplace_back(child, child->Layer());
    }
    for (const auto& [model, layer] : before) SetLayerRecursively(model, nameToLayer);
    // The handle may outlive the placement or single models, so each is checked before its layer
    // is set back.
    return OnRelease([self = Ptr<DioramaPlacementController>(this), before = std::move(before)] {
        if (!self) return;
        for (const auto& [model, layer] : before) {
            if (model) SetLayerRecursively(model, layer);
        }
    });
}

// Prefers the locator at the top and falls back to the general one; null when the model has
// neither.
Ptr<Transform> DioramaPlacementController::ModelEffectTopLocator() const {
    auto locator = GetSceneObject()->FindDeep("loc_effect_top");
    if (!locator) locator = GetSceneObject()->FindDeep("loc_effect");
    return locator ? locator->GetTransform() : nullptr;
}

}  // namespace game::screens
