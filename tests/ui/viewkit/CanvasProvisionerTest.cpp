#include "ui/viewkit/UICanvasProvisioner.h"

#include <gtest/gtest.h>

#include "platform/scene/EngineScene.h"

namespace game::ui {

TEST(CanvasProvisioner, ScalesAsTheProfileSaysAndNotWithoutOne) {
    const auto canvas = Canvas::Create("Canvas");
    const auto scaler = canvas->GetSceneObject()->AddComponent<CanvasScaler>();
    scaler->SetReferenceResolution({640, 360});  // half the screen
    const auto provisioner = canvas->GetSceneObject()->AddComponent<UICanvasProvisioner>();
    EXPECT_FLOAT_EQ(canvas->ScaleFactor(), 2);

    const auto profile = New<UICanvasProfile>();
    profile->referenceResolution = {320, 360};
    provisioner->Provision(*profile);
    EXPECT_FLOAT_EQ(canvas->ScaleFactor(), 4);
    profile->scaleMode = CanvasScaleMode::ConstantPixelSize;
    provisioner->Provision(*profile);
    EXPECT_FLOAT_EQ(canvas->ScaleFactor(), 1);
    EngineScene::EndAll();
}

}  // namespace game::ui
