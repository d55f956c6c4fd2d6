#include <gtest/gtest.h>

#include "framework/Platform.h"
#include "platform/camera/Renderer.h"
#include "platform/look/PlainLook.h"
#include "platform/physics/Physics.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "world/map/DungeonController.h"

namespace game {
namespace {

// The sea behind an island, and whoever stands there, is touched where it is seen.
TEST(MapTaps, MeetAnIslandWhereItIsSeen) {
    constexpr float c_finger = 2;                         // so far off they may be
    const Vector3 down = Vector3{0, -1, 1}.Normalized();  // as the map's camera looks
    PlainLook::Install();
    for (const char* water : {"area_001", "area_002", "area_003"}) {
        const auto sea = Instantiate(std::string("Prefabs/World/") + water);
        for (const auto& island : sea->GetComponentsInChildren<world::DungeonController>(true)) {
            std::vector<Bounds> parts;
            for (const auto& part : island->GetSceneObject()->GetComponentsInChildren<Renderer>(true)) {
                if (!part->IsSoft()) parts.push_back(part->WorldBounds());
            }
            bool isWrong = false;
            std::string picture;
            for (int z = 16; z >= -8; --z, picture += '\n') {
                for (int x = -12; x <= 12; ++x) {
                    const Vector3 place{static_cast<float>(x), 0, static_cast<float>(z)};
                    const Ray ray{island->GetTransform()->Position() + place - down * 60, down};
                    const auto isSeen = [&](float margin) {
                        return std::ranges::any_of(parts, [&](Bounds part) {
                            float distance = 0;
                            part.Expand(2 * margin);
                            return std::min(part.extents.x, part.extents.y) > 0 &&
                                   part.IntersectRay(ray, distance);
                        });
                    };
                    RaycastHit hit;
                    const bool isTouched =
                        Physics::RaycastNearest(ray, Maths::Infinity, hit, Layers::MaskOf(Layers::Default)) &&
                        hit.GetSceneObject()->GetComponentInParent<world::DungeonController>() == island;
                    const bool isRight = isTouched ? isSeen(c_finger) : !isSeen(-c_finger);
                    isWrong |= !isRight;
                    picture += isRight ? isTouched ? '+' : ' ' : isTouched ? '#' : 'o';
                }
            }
            EXPECT_FALSE(isWrong) << island->GetSceneObject()->Name() << '\n' << picture;
        }
        EngineScene::EndAll();
    }
    SetTemplateDresser(nullptr);
}

}  // namespace
}  // namespace game
