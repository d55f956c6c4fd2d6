#include "tests/play/Visit.h"

namespace game::play {
namespace {

class BookVisit : public Visit {
protected:
    void OpenBook() {
        player.Tap("Book");
        player.Wait(3);
    }
    void Look(const std::string& name) const {
        if (const char* folder = std::getenv("BOOK_PICTURES"))
            player.TakePicture(std::string(folder) + "/" + name + ".png");
    }
};

TEST_F(BookVisit, TellsOfThoseWhomThePlayerHasMet) {
    EnterMap({"PictureBook"});
    OpenBook();
    Look("list");
    ASSERT_TRUE(player.WaitToSee("Lantern Cove", 30));
    player.Tap("Ornaments");
    player.Wait(2);
    Look("ornaments");
}

}  // namespace
}  // namespace game::play
