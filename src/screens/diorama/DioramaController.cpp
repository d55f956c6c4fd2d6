#include "screens/diorama/DioramaController.h"

#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Renderer.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::screens {

static Ptr<SceneObject> ObjectOf(const Ptr<world::IDioramaSetPresenter>& dioramaSet) {
    return Cast<Component>(dioramaSet)->GetSceneObject();
}

Ptr<DioramaController> DioramaController::Create(const Ptr<Transform>& dioramaRoot) {
    const auto root = SceneObject::Create("DioramaRoot");
    root->SetParent(dioramaRoot->GetSceneObject(), false);
    const auto diorama = SceneObject::Create("Diorama");
    diorama->SetParent(root);
    return diorama->AddComponent<DioramaController>();
}

Ptr<world::IDioramaSetPresenter> DioramaController::CreateDiorama(
    const data::Diorama& masterData, const Ptr<ui::IBattleResourceSource>& battleResourceSource) {
    const auto prefab = battleResourceSource->GetDioramaPrefab(masterData.PrefabName);
    if (!prefab) throw InvalidOperationException("There is no board " + masterData.PrefabName);
    const auto board = Clone(*prefab);
    const auto dioramaSet = board->GetComponent<world::IDioramaSetPresenter>();
    dioramaSet->SetMasterData(masterData);
    TakeBoxMaterial(board);
    return dioramaSet;
}

void DioramaController::TakeBoxMaterial(const Ptr<SceneObject>& board) {
    const auto model = board->Find("model");
    const auto renderer = model ? model->GetComponent<Renderer>() : nullptr;
    if (!renderer) return;
    const auto material = renderer->SharedMaterial();
    _boxMaterial = material ? material->Copy() : nullptr;
    if (_boxMaterial) _boxMaterial->SetFloat("_WindIntensity", 0);
}

void DioramaController::LinkChildren(const Ptr<world::IDioramaSetPresenter>& dioramaSet) {
    const auto board = ObjectOf(dioramaSet);
    _animator = board->GetComponentInChildren<Animator>();
    board->SetParent(GetSceneObject(), false);
}

Ptr<SceneObject> DioramaController::CreatePlacementBase(
    EnumElementType element, const Ptr<SceneObject>& parent,
    const Ptr<ui::IDioramaResourceSource>& dioramaResourceSource) const {
    const auto prefab = dioramaResourceSource->GetDioramaBasePrefab(element);
    return prefab ? Clone(*prefab, parent) : nullptr;
}

Task<> DioramaController::Motion_StartIngame() {
    if (!_animator) co_return;
    GetSceneObject()->SetActive(true);
    constexpr int c_start = AnimationParam::AnimatorHash_DioramaIngameStart;
    _animator->Play(c_start, 0);
    co_await GetAppTask().WaitUntil(
        [this] { return ui::AnimationUtility::CheckAnimatorPlayEnd(_animator, c_start); });
}

}  // namespace game::screens
