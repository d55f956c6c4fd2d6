/*
 * Checks that the sun takes on the colour and intensity of the area that is looked at, by a blend
 * of about a second or at once after a jump. Init receives the sun and a first point outside both
 * areas, so the sun's own white is what it goes back to. Look repeats the question and a frame in
 * turn, because the blend advances only with the frames.
 */
#include "world/map/WorldMapLightController.h"

#include <gtest/gtest.h>

#include "framework/core/TimeEx.h"
#include "platform/camera/Renderer.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"

namespace game::world {
namespace {

// A red place beside a green one, in a white sea.
class MapLight : public testing::Test {
protected:
    MapLight() {
        TimeEx::SetGameTimeFunc([] { return false; });
        sun->SetColor(Color::White);
        sun->SetIntensity(1);
        // The boxes are 20 wide, so red covers x from -10 to 10 and green from 10 to 30: they
        // share the edge at 10.
        AddArea({0, 0, 0}, Color::Red, 3);
        AddArea({20, 0, 0}, Color::Green, 2);
        light->Init(sun, {100, 0, 0});
    }
    // The scene, the time functions and pending waits all outlive the fixture unless they are
    // ended here.
    ~MapLight() override {
        EngineScene::EndAll();
        TimeEx::SetGameTimeFunc();
        FrameLoop::EndAllWaits();
    }

    void AddArea(const Vector3& place, const Color& color, float intensity) {
        const auto object = SceneObject::Create("Area", light->GetSceneObject());
        object->GetTransform()->SetPosition(place);
        object->AddComponent<BoxCollider>()->SetSize({20, 1, 20});
        const auto area = object->AddComponent<WorldMapAreaLightController>();
        // The area's values are reached as serialized fields, by name. If one is renamed, the loop
        // skips it silently and the area keeps its default. The cast relies on each member being a
        // SerializedField.
        for (auto* member = area->FirstMember(); member; member = member->Next()) {
            auto* field = static_cast<SerializedField*>(member);
            if (field->Name() == "color") *static_cast<Color*>(field->Value()) = color;
            if (field->Name() == "intensity") *static_cast<float*>(field->Value()) = intensity;
        }
    }
    void Look(const Vector3& point, float seconds) {
        // The margin of 0.01 absorbs the rounding of repeated 0.1 steps, so one second is ten
        // steps and not eleven.
        for (float t = 0; t < seconds - 0.01f; t += 0.1f) {
            light->CheckAndSetLightController(point);
            FrameLoop::RunFrame(0.1f);
        }
    }

    Ptr<DirectionalLight> sun = SceneObject::Create("Sun")->AddComponent<DirectionalLight>();
    Ptr<WorldMapLightController> light =
        SceneObject::Create("Light")->AddComponent<WorldMapLightController>();
};

TEST_F(MapLight, BlendsToTheAreaThatIsLookedAtAndBack) {
    EXPECT_EQ(sun->GetColor(), Color::White);
    Look({10, 50, 0}, 0.5f);  // on the edge of both: the first one counts
    // Halfway from 1 to red's 3 is 2. Green would give 1.5, outside the tolerance, so this also
    // tells which area won. The height of 50 doesn't matter.
    EXPECT_NEAR(sun->Intensity(), 2, 0.25f);
    Look({0, 0, 0}, 1);
    EXPECT_EQ(sun->GetColor(), Color::Red);
    Look({20, 0, 0}, 1.2f);
    EXPECT_EQ(sun->GetColor(), Color::Green);
    Look({100, 0, 0}, 1.2f);
    EXPECT_EQ(sun->GetColor(), Color::White);
    EXPECT_EQ(sun->Intensity(), 1);
}

TEST_F(MapLight, IsThereAtOnceAfterAJump) {
    light->ChangeWorldMapLightImmediately({0, 0, 0});
    EXPECT_EQ(sun->Intensity(), 3);
    light->ChangeWorldMapLightImmediately({100, 0, 0});
    EXPECT_EQ(sun->GetColor(), Color::White);
    // Goes on looking outside, to show that no blend left over from the jump pulls the light away
    // from the sun's own values.
    Look({100, 0, 0}, 1.2f);
    EXPECT_EQ(sun->Intensity(), 1);
    light->ChangeWorldMapLightImmediately({0, 0, 0});
    EXPECT_EQ(sun->GetColor(), Color::Red) << "it comes back to the area that it left";
}

TEST_F(MapLight, ReturnsToItsAreaAfterAPictureFromOutside) {
    Look({0, 0, 0}, 1.2f);
    light->ChangeWorldMapLightImmediately({100, 0, 0});
    EXPECT_EQ(sun->GetColor(), Color::White);
    // The area is the same as before the jump, yet the light must blend again and not take it for
    // already reached.
    Look({0, 0, 0}, 1.2f);
    EXPECT_EQ(sun->GetColor(), Color::Red);
}

}  // namespace
}  // namespace game::world
