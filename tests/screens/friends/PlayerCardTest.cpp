#include "screens/friends/UILayoutUserStatus.h"
#include "tests/ui/widgets/IconStage.h"

namespace game::screens {
namespace {

class PlayerCard : public ui::IconStage {};

TEST_F(PlayerCard, StaysWhenItIsWantedAgainWhileItLeaves) {
    const auto card = test::Await(UILayoutUserStatus::Create(canvas, nullptr, false, {}));
    const auto isThere = [&] { return card->GetSceneObject()->IsActiveInHierarchy(); };
    card->Show(false, {});
    player.Wait(2);
    card->Hide(false, {});
    player.Wait(0.1f);
    card->Show(false, {});
    player.Wait(2);
    EXPECT_TRUE(isThere());

    bool isGone = false;
    card->Hide(false, [&] { isGone = true; });
    player.Wait(2);
    EXPECT_TRUE(isGone);
    EXPECT_FALSE(isThere());
}

}  // namespace
}  // namespace game::screens
