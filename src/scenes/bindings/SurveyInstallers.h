#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

namespace game::scenes {

// The plan of a survey, which opens over the map.
class WorldMapSurveyPlanViewInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// Its result, over the map as well.
class WorldMapInGameResultViewControllerInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
