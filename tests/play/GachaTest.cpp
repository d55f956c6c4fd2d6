#include "data/user/OwnedCopies.h"
#include "tests/play/Visit.h"

namespace game::play {
namespace {

class ShellVisit : public Visit {
protected:
    static size_t CrewSize() { return data::UserCharacters().GetAll().size(); }
};

TEST_F(ShellVisit, WhoComesOutOfAShellJoinsTheCrew) {
    EnterMap({"Gacha"});
    const auto before = CrewSize();
    player.Tap("Gacha");
    ASSERT_TRUE(player.WaitToSee("Moon Tide", 30));
    player.Wait(2);
    player.TakePicture("build/pictures/shells.png");
    player.Tap("leftDrawButton");
    ASSERT_TRUE(player.WaitToSee("Open 1 for free?"));
    player.Wait(1);
    player.TakePicture("build/pictures/shells_confirm.png");
    player.Tap("Agree");
    ASSERT_TRUE(player.WaitToSee("Touch the ship!", 30));
    player.Wait(2);
    player.TakePicture("build/pictures/shells_ship.png");
    player.Tap("tapArea");
    player.Wait(2.1f);
    player.TakePicture("build/pictures/shells_door.png");
    player.Wait(3);
    player.TakePicture("build/pictures/shells_who.png");
    player.Tap("tapArea");
    ASSERT_TRUE(player.WaitToSee("Welcome!"));
    player.Wait(3);
    player.TakePicture("build/pictures/shells_result.png");
    EXPECT_EQ(CrewSize(), before + 1);
    player.Tap("backButton");
    ASSERT_TRUE(player.WaitToSee("Moon Tide", 30));
}

}  // namespace
}  // namespace game::play
