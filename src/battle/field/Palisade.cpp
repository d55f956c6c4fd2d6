#include "battle/field/Palisade.h"

#include "platform/physics/Physics.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace game::battle {

static const ComponentType<Palisade> s_palisadeType;

void Palisade::OnUpdate() {
    constexpr float c_thickness = 0.3f, c_height = 1;  // above the floor and below the top of every rock
    for (const auto& stake : GetSceneObject()->Children()) {
        if (stake->Name() != "Stake") continue;
        const auto place = stake->GetTransform()->Position();
        Ptr<Collider> rock;
        const int count =
            Physics::OverlapSphere({place.x, c_height, place.z}, c_thickness, {&rock, 1},
                                   Layers::MaskOf(Layers::Navigation), QueryTriggerInteraction::Ignore);
        stake->SetActive(count == 0);
    }
    SetUpdating(false);
}

}  // namespace game::battle
