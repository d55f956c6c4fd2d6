#include "tools/player/Sights.h"

#include <algorithm>

#include "battle/enemies/EnemyController.h"
#include "battle/flow/InGameManager.h"
#include "framework/localization/Localization.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/file/Directory.h"
#include "scenes/ingame/InGame.h"
#include "tests/play/WorldMapVisit.h"

using namespace platform;
using namespace game;

namespace {

class Sights final : public play::WorldMapVisit {
public:
    void Draw(const std::string& folder) {
        WaitForTitle();
        player.Wait(2);
        Keep(folder, "title");
        EnterMap();
        Keep(folder, "map");
        TapDungeon("MD_001_001");
        const auto setOut = Localization::Get("survey_start_btn_txt");
        player.WaitToSee(setOut);
        player.Wait(1);
        player.Tap(setOut);
        player.WaitToSee("AUTO", play::c_patience);
        player.Wait(2);
        const auto battle = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::InGame>();
        const auto crew = battle->GetContainer()->Resolve<battle::InGameManager>()->UserCharacterManager();
        crew->SetAutoMode(true);  // it finds the ambush
        player.WaitFor(
            "the ambush",
            [] {
                return std::ranges::count_if(FindAll<battle::EnemyController>(),
                                             [](const auto& each) { return each->IsInBattle(); }) > 3;
            },
            100);
        crew->SetAutoMode(false);
        player.Wait(1.2f);  // in the middle of the fight
        Keep(folder, "battle");
    }

private:
    void TestBody() override {}
    static void Keep(const std::string& folder, const std::string& name) {
        Bitmap picture(Screen::Width(), Screen::Height());
        ScenePicture::Draw(picture);
        Directory::Create(folder);
        picture.Half().Save(folder + "/" + name + ".png");
    }
};

}  // namespace

bool DrawSights(const std::string& folder) {
    Sights().Draw(folder);
    return !testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed();
}
