#pragma once

#include <array>
#include <vector>

#include "framework/async/Cancellation.h"
#include "framework/settings/GameEnums.h"
#include "platform/math/Color.h"
#include "platform/record/Fields.h"
#include "platform/scene/Transform.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Material;
class Renderer;
}  // namespace platform

namespace game::ui {

struct PinMaterialInfo {
    EnumElementType ElementType = EnumElementType::Unknown;
    Color Biome, Frame;
    FIELDS(PinMaterialInfo, ElementType, Biome, Frame)
};

// The pin over a quest of the map that can be tapped, in the colours of the quest's element.
class TapPin final : public CancellationComponent {
public:
    // A copy of the template for free quests; none without one, or when it has no pin.
    static Ptr<TapPin> Create(const Ptr<SceneObject>& parent, const Ptr<SceneObject>& freeQuestPinTemplate);

    void SetElementMaterial(EnumElementType type);  // without a row for it, no material
    void SetPosition(const Vector3& position) { GetTransform()->SetPosition(position); }
    // Until it has been played, in game time.
    Task<> PlayAppear() { return Play("Wor_QuestBase_WorldAppear00"); }
    Task<> PlayDisappear() { return Play("ANM_Wor_QuestBase_WorldVanish00"); }

private:
    Task<> Play(std::string_view state);

    Serialized<Animator> _animator{"animator"};
    Serialized<Renderer> _meshRenderer{"meshRenderer"};
    Serialized<std::vector<PinMaterialInfo>> _materialInfos{"materialInfos"};
    std::array<Ref<Material>, 2> _materials;  // of the biome and of the frame
};

}  // namespace game::ui
