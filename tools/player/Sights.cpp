#include "tools/player/Sights.h"

#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/file/Directory.h"
#include "platform/window/Input.h"
#include "tests/play/WorldMapVisit.h"

using namespace platform;

namespace {

class Sights final : public game::play::WorldMapVisit {
public:
    void Draw(const std::string& folder) {
        WaitForTitle();
        player.Wait(2);
        Keep(folder, "title");
        EnterMap();
        Keep(folder, "map");
        TapDungeon("MD_001_001");
        player.WaitToSee("Set out");
        player.Wait(1);
        player.Tap("Set out");
        player.WaitToSee("AUTO", game::play::c_patience);
        player.Wait(2);
        const Vector2 start{540, 500};
        Input::TouchDown(0, start);
        Input::TouchMove(0, start + Vector2{0, 200});
        player.Wait(2);  // until they meet somebody
        Input::TouchUp(0, start + Vector2{0, 200});
        player.Wait(3);  // in the middle of the fight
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
