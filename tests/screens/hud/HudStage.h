#pragma once

#include "framework/localization/Localization.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "tests/screens/hud/HudResources.h"
#include "tests/ui/widgets/IconStage.h"

namespace game::screens {

// An upright screen on which a battle's display lies.
class HudStage : public ui::IconStage {
protected:
    HudStage() {
        ::test::Await(Localization::InitializeLocalization({}));
        ui::GameUIManager::GetInstance()->SetLayers(layers, nullptr);
    }

    Ref<ui::StageLayers> layers = New<ui::StageLayers>(canvas);
    Ref<HudResources> resources = New<HudResources>();
};

}  // namespace game::screens
