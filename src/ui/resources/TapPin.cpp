#include "ui/resources/TapPin.h"

#include <algorithm>

#include "framework/settings/GameConfigParam.h"
#include "platform/camera/Material.h"
#include "platform/camera/Renderer.h"
#include "platform/math/Stored.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"

namespace game::ui {

RECORDS(PinMaterialInfo)
static const ComponentType<TapPin> s_tapPin;

Ptr<TapPin> TapPin::Create(const Ptr<SceneObject>& parent, const Ptr<SceneObject>& freeQuestPinTemplate) {
    if (!freeQuestPinTemplate) return nullptr;
    const auto object = Clone(*freeQuestPinTemplate, parent);
    object->GetTransform()->SetLocalRotation(GameConfigParam::ModelDefaultRotation);
    const auto pin = object->GetComponent<TapPin>();
    if (!pin) Destroy(object);
    return pin;
}

void TapPin::SetElementMaterial(EnumElementType type) {
    const auto& infos = _materialInfos.Get();
    const auto info = std::ranges::find(infos, type, &PinMaterialInfo::ElementType);
    if (info == infos.end()) return _meshRenderer->SetSharedMaterials({nullptr, nullptr});
    _materials = {New<Material>(), New<Material>()};
    _materials[0]->SetColor("_BaseColor", info->Biome);
    _materials[1]->SetColor("_BaseColor", info->Frame);
    _meshRenderer->SetSharedMaterials({_materials[0], _materials[1]});
}

Task<> TapPin::Play(std::string_view state) {
    _animator->Play(state);
    _animator->Advance(0);
    const float seconds = AnimationUtility::GetAnimatorStateInfo(_animator).length;
    co_await GetAppTask().DelaySecond(seconds, TimeMode::GameTime);
}

}  // namespace game::ui
