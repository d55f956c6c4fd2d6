#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

// The dig mileage, and the missions of seven days.
namespace game::scenes {

class DigMileageInstaller final : public Installer {
public:
    void InstallBindings() override;
};
class DigMileagePageInstaller final : public Installer {
public:
    void InstallBindings() override;
};

class SevenDayMissionInstaller final : public Installer {
public:
    void InstallBindings() override;
};
class SevenDayMissionPageInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
