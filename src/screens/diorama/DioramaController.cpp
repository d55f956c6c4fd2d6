/*
 * Builds the board of a diorama, plays its coming and going, and turns it. Both ways of making a
 * board, from an asset that is loaded on demand or from a prefab that a resource source already
 * holds, end in SetUpBoard, which keeps the board's element and a windless copy of its box
 * material for CreatePlacementBase. LinkChildren then takes the board's animator and size; until
 * that has happened MoveDown, MoveUp and Motion_StartIngame return without playing anything.
 * Turning is separate from these motions: RotateToDecelerate leaves a velocity, and OnLateUpdate
 * uses it up frame by frame.
 */
#include "screens/diorama/DioramaController.h"

#include <algorithm>
#include <cmath>

#include "assets/loader/ResourceLoader.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/TimeEx.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/ModelResources.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Renderer.h"
#include "platform/template/Template.h"
#include "screens/diorama/DioramaPlacementController.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/effects/EffectManager.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/models/DioramaSet.h"

namespace game::screens {

using ui::AnimationUtility;

// Rests on the presenter being a component as well, since the interface is cast to one to reach
// its scene object.
static Ptr<SceneObject> ObjectOf(const Ptr<world::IDioramaSetPresenter>& dioramaSet) {
    return Cast<Component>(dioramaSet)->GetSceneObject();
}

// The controller sits on "Diorama", one level below "DioramaRoot". Turning its own transform
// therefore leaves what hangs directly on the root, such as the floor and the base boards,
// standing still.
Ptr<DioramaController> DioramaController::Create(const Ptr<Transform>& dioramaRoot) {
    const auto root = SceneObject::Create("DioramaRoot");
    root->SetParent(dioramaRoot->GetSceneObject(), false);
    const auto diorama = SceneObject::Create("Diorama");
    diorama->SetParent(root);
    const auto controller = diorama->AddComponent<DioramaController>();
    controller->_root = root;
    return controller;
}

// Taking _root out before it is destroyed makes a second call do nothing. The controller's own
// object hangs below that root and goes with it.
void DioramaController::Destroy() {
    if (const auto root = std::exchange(_root, nullptr)) platform::Destroy(root);
    _baseBoardAnim = nullptr;
}

// Boards

Task<Ptr<world::DioramaSet>> DioramaController::CreateDiorama(const data::Diorama* masterData,
                                                              CancellationToken token) {
    const auto board = co_await assets::ResourceLoader::InstantiateAsset(
        DioramaResources::ResourcePath + masterData->PrefabName, nullptr, LinkedToken(token));
    if (!board) throw InvalidOperationException("There is no board " + masterData->PrefabName);
    co_return Cast<world::DioramaSet>(SetUpBoard(board, *masterData));
}
Task<Ptr<world::DioramaSet>> DioramaController::CreateBaseDiorama(CancellationToken token) {
    // Empty is a static row, so its address stays good while the task waits for the asset; the row
    // is read again after that wait.
    return CreateDiorama(&data::Diorama::Empty, std::move(token));
}

Ptr<world::IDioramaSetPresenter> DioramaController::CreateDiorama(
    const data::Diorama& masterData, const Ptr<ui::IBattleResourceSource>& battleResourceSource) {
    const auto prefab = battleResourceSource->GetDioramaPrefab(masterData.PrefabName);
    if (!prefab) throw InvalidOperationException("There is no board " + masterData.PrefabName);
    return SetUpBoard(Clone(*prefab), masterData);
}

static Ptr<Renderer> BoxRenderer(const Ptr<SceneObject>& box) {
    const auto model = box ? box->Find("model") : nullptr;
    return model ? model->GetComponent<Renderer>() : nullptr;
}

Ptr<world::IDioramaSetPresenter> DioramaController::SetUpBoard(const Ptr<SceneObject>& board,
                                                               const data::Diorama& masterData) {
    const auto dioramaSet = board->GetComponent<world::IDioramaSetPresenter>();
    if (!dioramaSet) throw InvalidOperationException(masterData.PrefabName + " has no places");
    dioramaSet->SetMasterData(masterData);
    const auto anchors = dioramaSet->Anchors();
    // The first anchor decides the element of the whole board; a board without anchors counts as
    // Unknown.
    _element = anchors.empty() ? EnumElementType::Unknown : anchors.front()->Element();
    if (const auto renderer = BoxRenderer(board)) {
        const auto material = renderer->SharedMaterial();
        // The wind is switched off on a copy, so the material that the board's own renderer uses
        // keeps its value.
        _boxMaterial = material ? material->Copy() : nullptr;
        if (_boxMaterial) _boxMaterial->SetFloat("_WindIntensity", 0);
    }
    return dioramaSet;
}

// The size comes from the row that SetUpBoard has given to the set, so linking has to follow it.
// The size later chooses between the Base states and the ordinary ones in MoveDown and MoveUp.
void DioramaController::LinkChildren(const Ptr<world::IDioramaSetPresenter>& dioramaSet) {
    const auto board = ObjectOf(dioramaSet);
    _animator = board->GetComponentInChildren<Animator>();
    _size = dioramaSet->MasterData().EDioramaSize();
    board->SetParent(GetSceneObject(), false);
}

Ptr<SceneObject> DioramaController::CreatePlacementBase(
    EnumElementType element, const Ptr<SceneObject>& parent,
    const Ptr<ui::IDioramaResourceSource>& dioramaResourceSource) const {
    const auto prefab = dioramaResourceSource->GetDioramaBasePrefab(element);
    const auto box = prefab ? Clone(*prefab, parent) : nullptr;
    const auto renderer = BoxRenderer(box);
    // Only a box of the board's own element takes the windless copy; a box of another element
    // keeps the material of its prefab. The element and the copy come from SetUpBoard, so a board
    // has to be set up first for the two to match.
    if (renderer && _boxMaterial && element == _element) renderer->SetSharedMaterial(_boxMaterial);
    return box;
}

Task<Ptr<IDioramaPlacementPresenter>> DioramaController::CreatePlacement(
    std::string modelName, EnumElementType element, DioramaPlacementType type,
    Ptr<ui::IDioramaResourceSource> dioramaResourceSource, Ptr<SceneObject> parent, bool onBox,
    CancellationToken token) {
    co_return co_await DioramaPlacementController::Create(std::move(modelName), element, type, parent, onBox,
                                                          dioramaResourceSource, std::move(token));
}

// Changing the team

Task<> DioramaController::SetupTeamEdit() {
    co_await assets::ResourceLoader::InstantiateAsset(DioramaResources::PrefabPath_Floor, _root,
                                                      GetCancellationToken());
    SetupTeamEdit(co_await CreateBaseBoards());
}
// Takes boards that exist already, so a caller who has awaited CreateBaseBoards himself needs no
// second set.
void DioramaController::SetupTeamEdit(Ptr<Animator> baseBoards) {
    _baseBoardAnim = std::move(baseBoards);
    _pickupRoot = SceneObject::Create("Pickup");
    if (_root) _pickupRoot->SetParent(_root);
}

Task<Ptr<Animator>> DioramaController::CreateBaseBoards(bool immediate) {
    const auto boards = co_await assets::ResourceLoader::InstantiateAsset(
        DioramaResources::PrefabPath_BaseBoard, _root, GetCancellationToken());
    const auto animator = boards ? boards->GetComponent<Animator>() : nullptr;
    if (!animator) throw InvalidOperationException("There are no boards below the diorama");
    // The last argument is the point at which the motion begins: at 1 it is over and the boards
    // are out at once, at 0 they are seen going.
    animator->Play(AnimationParam::AnimatorHash_TapFlag_Out, 0, immediate ? 1 : 0);
    co_return animator;
}

void DioramaController::Motion_BaseBoardIn() const {
    if (_baseBoardAnim) _baseBoardAnim->Play(AnimationParam::AnimatorHash_TapFlag_In, 0);
}
void DioramaController::Motion_BaseBoardOut() const {
    if (_baseBoardAnim) _baseBoardAnim->Play(AnimationParam::AnimatorHash_TapFlag_Out, 0);
}

// Turning

void DioramaController::Rotate(float amount) {
    // A turn by hand ends any spin that is still running, or OnLateUpdate would go on adding to
    // it.
    _velocity = 0;
    // The sign is reversed, so a positive amount gives a negative angle about y: with the default
    // rate of 10, an amount of 3 turns by -30 degrees.
    GetTransform()->Rotate({0, -amount * RotateConfig.RotateValueRate, 0});
}
void DioramaController::RotateToDecelerate(float velocity) {
    // The clamp works after the rate is applied: with the defaults, a velocity of 30 becomes -300
    // and is held at -200 degrees a second.
    _velocity = std::clamp(-velocity * RotateConfig.RotateValueRate, -RotateConfig.VelocityLimit,
                           RotateConfig.VelocityLimit);
}
void DioramaController::OnLateUpdate() {
    if (_velocity == 0) return;
    const float seconds = TimeEx::GameDeltaTime();
    // The power makes the slowing independent of the frame rate. With an Attenuation of 0.75, a
    // quarter of the speed is left after a second, whether that second is one step or two halves
    // of 0.5 each: 200 becomes 100, then 50. Attenuation must not exceed 1, because a negative
    // base with a fractional exponent gives NaN.
    _velocity *= std::pow(1 - RotateConfig.Attenuation, seconds);
    GetTransform()->Rotate({0, _velocity * seconds, 0});
    // Multiplying alone would come close to 0 without reaching it in reasonable time. With the
    // defaults a spin of 200 falls to 5 after about 2.7 seconds and is then cut off.
    if (std::abs(_velocity) <= RotateConfig.StoppingVelocity) _velocity = 0;
}

// Coming and going

Task<> DioramaController::MoveDown(BaseBoardAction action) {
    if (!_animator) co_return;
    if (action == BaseBoardAction::Before) Motion_BaseBoardIn();
    // The wait holds the animator it has started, so linking another board meanwhile doesn't
    // change what it looks at.
    const auto animator = _animator;
    const int state = _size == data::DioramaSize::Base ? AnimationParam::AnimatorHash_DioramaBaseOut
                                                       : AnimationParam::AnimatorHash_DioramaOut;
    animator->Play(state, 0);
    co_await GetAppTask().WaitUntil(
        [animator, state] { return AnimationUtility::CheckAnimatorPlayEnd(animator, state); });
    if (action == BaseBoardAction::After) Motion_BaseBoardIn();
}

Task<> DioramaController::MoveUp(BaseBoardAction action, CancellationToken token, bool isPlayEffect) {
    if (!_animator) co_return;
    // The effect runs beside the motion and isn't awaited, so MoveUp can end before it does.
    if (isPlayEffect) AsyncFlow::Run(PlayRiseEffect());
    if (action == BaseBoardAction::Before) Motion_BaseBoardOut();
    const auto animator = _animator;
    const int state = _size == data::DioramaSize::Base ? AnimationParam::AnimatorHash_DioramaBaseIn
                                                       : AnimationParam::AnimatorHash_DioramaIn;
    animator->Play(state, 0);
    co_await GetAppTask().WaitUntil(
        [animator, state] { return AnimationUtility::CheckAnimatorPlayEndMultiFrame(animator, state); },
        token);
    if (action == BaseBoardAction::After) Motion_BaseBoardOut();
}

// The element is read after the delay, so the effect takes the one that _element has by then.
Task<> DioramaController::PlayRiseEffect() {
    constexpr int c_delay = 250;
    co_await GetAppTask().Delay(c_delay);
    if (const auto effects = ui::EffectManager::Instance()) {
        effects->PlayTargetForget(
            EffectNames::Formation_DioramaUp, ui::EffectTarget(GetSceneObject()),
            ui::EffectSetupParam::Create_PathFormat({ElementResources::GetElementAlias(_element), "5"}));
    }
}

Task<> DioramaController::Motion_StartIngame() {
    if (!_animator) co_return;
    // The object may have been hidden before, so it is shown ahead of the motion.
    GetSceneObject()->SetActive(true);
    constexpr int c_start = AnimationParam::AnimatorHash_DioramaIngameStart;
    _animator->Play(c_start, 0);
    co_await GetAppTask().WaitUntil(
        [this] { return AnimationUtility::CheckAnimatorPlayEnd(_animator, c_start); });
}

}  // namespace game::screens
