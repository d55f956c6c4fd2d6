#pragma once

#include "framework/scenes/SceneTypes.h"
#include "platform/container/Installer.h"
#include "platform/scene/Component.h"

namespace game::data {
class MstEventHarvestFestivalItemDrop;
class MstEventLeague;
class MstEventSummaries;
struct UserDungeon;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ITutorialTrigger;
}

namespace game::scenes {

// What a battle is made of, by the kind that its entry parameter tells.
class InGameMainInstaller final : public Installer {
public:
    explicit InGameMainInstaller(SceneArgument entryParam) : _entryParam(std::move(entryParam)) {}
    void InstallBindings() override;

private:
    void InstallAdventure();
    void InstallPvp();
    void InstallLoggers(bool isRecording);  // for battles of which the server wants to know more
    bool IsHarvestFestivalLeague(const data::UserDungeon& dungeon) const;

    const SceneArgument _entryParam;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<data::MstEventLeague> _mstEventLeague;
    Inject<data::MstEventHarvestFestivalItemDrop> _mstEventHarvestFestivalItemDrop;
    Inject<net::ITimeProvider> _timeProvider;
};

// Lies in the battle's scene itself.
class InGameInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;
};

class InGameStartInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
};
class InGameResultInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
