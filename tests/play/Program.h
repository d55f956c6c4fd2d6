#pragma once

#include "app/startup/GameProgram.h"
#include "framework/core/ServiceLocator.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/container/Container.h"
#include "platform/record/Json.h"
#include "platform/window/Screen.h"
#include "remote/account/UserRemoteLogic.h"
#include "server/game/Player.h"
#include "services/IAppService.h"
#include "tests/play/GameMachine.h"
#include "tests/play/HandWatch.h"
#include "tests/play/SoundWatch.h"
#include "tests/play/WarningWatch.h"
#include "tests/support/Frames.h"
#include "tests/support/Player.h"
#include "ui/viewkit/UIManager.h"

namespace game::play {

constexpr const char* c_attention = "Please play in a bright room";
constexpr const char* c_invitation = "Tap to set sail";
constexpr float c_patience = test::Player::Patience;

// The real game on a new player's machine, which has all that comes with the program.
class Program : public GameMachine {
protected:
    Program()
        : GameMachine({"strings", "builtin", "Prefabs", "SceneTransition", "Scenes", "Parts", "Art", "Audio",
                       "Font", "Data", "EventScript", "Things", "Image", "Atlas", "StoryTellerScenario"}) {
        Screen::SetSize(1080, 1920);
        test::Player::SetGate([] {
            const auto manager = ui::UIManager::GetInstance(false);
            return !manager || manager->EventEnabled();
        });
    }
    ~Program() override {
        test::Player::SetGate(nullptr);
        Screen::SetSize(1280, 720);
    }

    void WaitForTitle() { ASSERT_TRUE(player.WaitToSee(c_invitation, c_patience)); }
    static Ptr<services::IAppService> App() { return ServiceLocator<services::IAppService>::Instance(); }
    template <class T>
    static Ref<T> Resolve() {
        return GameSceneManager::GetInstance()->RootScene()->GetContainer()->Resolve<T>();
    }
    void Restart() {
        App()->Reboot();
        player.WaitFor("the end of the restart", [] { return !App()->IsRebooting(); });
        WaitForTitle();
    }

    // Whoever is new among the finds shows himself before one can go on.
    void SeeWhoIsNew(const char* wayOn) {
        for (float time = 0; time < c_patience && !player.CanTap(wayOn); ++time) {
            if (player.CanTap("closeButton")) player.Tap("closeButton");
            player.Wait(1);
        }
        ASSERT_TRUE(player.WaitToSee(wayOn));
    }

    // Changes what the server knows of who plays.
    void Remember(const std::function<void(server::Player&)>& change) {
        const auto id = test::Await(Resolve<remote::UserRemoteLogic>()->UserInfoGet()).User->UserId;
        auto player = platform::ReadJson<server::Player>(_server.Memory(id));
        change(player);
        _server.Remember(id, platform::WriteJson(player));
    }

    test::Player player;
    std::optional<app::GameProgram> program{std::in_place};
    HandWatch hands;
    SoundWatch sounds;
    WarningWatch warnings;
};

}  // namespace game::play
