#include "data/master/MasterDataManager.h"
#include "screens/formation/StatusPopups.h"
#include "tests/screens/hud/HudStage.h"

namespace game::screens {
namespace {

using Type = UIStatusPopupBase::ConfirmType;

class Popups : public HudStage {
protected:
    ~Popups() override { data::MasterDataManager::Destroy(); }
};

TEST_F(Popups, TheLastWishIsShownAtItsTime) {
    const auto popup = ::test::Await(UIStatusPopupCharacter::Create());
    ASSERT_TRUE(popup);
    EXPECT_FALSE(popup->IsActive());
    popup->ShowFromAnchor({10, 20}, Type::PutOut, 300);
    FrameLoop::RunFrames(6);
    popup->ShowFromAnchor({30, 40}, Type::PutIn, 300);
    FrameLoop::RunFrames(12);
    EXPECT_FALSE(popup->IsActive());
    FrameLoop::RunFrames(12);
    EXPECT_TRUE(popup->IsActive());
    EXPECT_EQ(RectangleOf(*popup)->AnchoredPosition(), Vector2(30, 40));

    popup->Show({}, Type::PutIn, 300);
    popup->Hide();
    FrameLoop::RunFrames(30);
    EXPECT_FALSE(popup->IsActive());
}

}  // namespace
}  // namespace game::screens
