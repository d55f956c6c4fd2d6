#include <gtest/gtest.h>

#include "framework/Platform.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "platform/look/PlainLook.h"
#include "platform/object/Implements.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/text/Text.h"
#include "screens/gacha/GachaModelStage.h"
#include "tests/support/Frames.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game {
namespace {

struct BoxOfTheElement final : Object, Implements<ui::IDioramaResourceSource> {
    Ptr<SceneObject> box = Instantiate("Things/Dioramas/box_green");
    Ptr<SceneObject> GetChrMovePrefab() const override { return nullptr; }
    Ptr<SceneObject> GetDioramaPrefab(const std::string&) const override { return nullptr; }
    Ptr<SceneObject> GetDioramaBasePrefab(EnumElementType) const override { return box; }
    Ptr<SceneObject> GetDioramaCmnBasePrefab() const override { return box; }
};

// Of a character on a card, how far what is drawn reaches beyond the picture's borders, and whether it is
// large enough there to have a face.
TEST(ShownFigures, AllOfThemFillTheirCardsAndStayWithin) {
    PlainLook::Install();
    int count = 0;
    for (const auto& file :
         Directory::GetFiles(Path::Combine(Folders::Content(), "Prefabs/Characters"), "character_*.json")) {
        const std::string name(Path::NameOnly(file));
        const auto boxes = New<BoxOfTheElement>();
        const screens::GachaModelStage stage;
        const auto model = ::test::Await(
            stage.Add(name, EnumElementType::Green, DioramaPlacementType::Character, boxes, {}));
        ASSERT_TRUE(model) << name;
        const Camera& camera = *Camera::All().front();
        Vector3 low{1, 1, 0}, high;
        for (const auto& renderer : model->GetComponentsInChildren<Renderer>()) {
            if (renderer->IsSoft() || renderer->IsTransparent()) continue;
            const Bounds bounds = renderer->WorldBounds();
            // The middles of its sides: a box's corners lie outside of what is round.
            for (int i = 0; i < 6; ++i) {
                Vector3 point = bounds.center;
                point[i / 2] += bounds.extents[i / 2] * (i % 2 == 0 ? 1.0f : -1.0f);
                const Vector3 seen = camera.WorldToViewportPoint(point);
                low = Vector3::Min(low, seen);
                high = Vector3::Max(high, seen);
            }
        }
        EXPECT_GE(std::min(low.x, low.y), 0) << name;
        EXPECT_LE(std::max(high.x, high.y), 1) << name;
        EXPECT_GE(high.y - low.y, 0.55f) << name;
        ++count;
        EngineScene::EndAll();
    }
    EXPECT_GT(count, 20);
    SetTemplateDresser(nullptr);
}

}  // namespace
}  // namespace game
