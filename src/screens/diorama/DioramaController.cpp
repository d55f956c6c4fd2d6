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
    return SetUpBoard(Clone(*prefab), masterData);
}

static Ptr<Renderer> BoxRenderer(const Ptr<SceneObject>& box) {
    const auto model = box ? box->Find("model") : nullptr;
    return model ? model->GetComponent<Renderer>() : nullptr;
}

Ptr<world::IDioramaSetPresenter> DioramaController::SetUpBoard(const Ptr<SceneObject>& board,
                                                               const data::Diorama& masterData) {
    const auto dioramaSet = board->GetComponent<world::IDioramaSetPresenter>();
    dioramaSet->SetMasterData(masterData);
    const auto anchors = dioramaSet->Anchors();
    _element = anchors.empty() ? EnumElementType::Unknown : anchors.front()->Element();
    const auto renderer = BoxRenderer(board);
    const auto material = renderer ? renderer->SharedMaterial() : nullptr;
    _boxMaterial = material ? material->Copy() : nullptr;
    if (_boxMaterial) _boxMaterial->SetFloat("_WindIntensity", 0);
    return dioramaSet;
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
    const auto box = prefab ? Clone(*prefab, parent) : nullptr;
    const auto renderer = BoxRenderer(box);
    if (renderer && _boxMaterial && element == _element) renderer->SetSharedMaterial(_boxMaterial);
    return box;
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
