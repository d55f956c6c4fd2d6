#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "screens/worldmap/SurveyServices.h"
#include "ui/tutorial/TutorialGuideProvider.h"

namespace game::screens {

class CopyableTapArea final : public Object, public Implements<ICopyableTapArea> {
public:
    void CreateSkipTapArea(std::function<void()> action) override {
        _tapArea = _tapEventProvider->CreateTapEvent(std::move(action), nullptr);
    }
    void DestroyTapArea() override { _tapArea = nullptr; }

private:
    Inject<ui::ITapEventProvider> _tapEventProvider;
    AutoReleaseHandle _tapArea;
};

}  // namespace game::screens
