#include "data/user/UserQuickDigs.h"

#include <gtest/gtest.h>

#include "platform/container/Container.h"
#include "tests/support/StandingClock.h"

namespace game::data {
namespace {

class UserQuickDigsTest : public testing::Test {
protected:
    UserQuickDigsTest() {
        _container->BindWithInterfaces<test::StandingClock>().Cached();
        _container->Bind<UserQuickDigs>().Cached();
        _clock = _container->Resolve<test::StandingClock>();
        _digs = _container->Resolve<UserQuickDigs>();
    }

    const Ref<Container> _container = New<Container>("Digs");
    Ref<test::StandingClock> _clock;
    Ref<UserQuickDigs> _digs;
    const UserQuickDig _done{.StaminaQuickDigCount = 5, .AdQuickDigCount = 3, .AdQuickDigMaxCount = 3};
};

TEST_F(UserQuickDigsTest, BeginAnewWithTheDayInAGameThatStaysOpen) {
    _digs->Update(_done);
    _clock->now = DateTime(2025, 6, 16, 3, 59, 0, DateKind::Utc);
    EXPECT_EQ(_digs->GetStaminaQuickDigCount(), 5);
    EXPECT_FALSE(_digs->CanExecuteAdQuickDig());
    _clock->now = DateTime(2025, 6, 16, 4, 0, 0, DateKind::Utc);
    EXPECT_EQ(_digs->GetStaminaQuickDigCount(), 0);
    EXPECT_TRUE(_digs->CanExecuteAdQuickDig());
}

TEST_F(UserQuickDigsTest, GoByTheServersDayWhateverTheDeviceSays) {
    for (const int dayOfDevice : {14, 16}) {
        _clock->isValid = false;
        _clock->now = DateTime(2025, 6, dayOfDevice, 12, 0, 0, DateKind::Utc);
        _digs->Update(_done);
        _clock->isValid = true;
        _clock->now = DateTime(2025, 6, 15, 12, 0, 0, DateKind::Utc);
        EXPECT_EQ(_digs->GetStaminaQuickDigCount(), 5) << dayOfDevice;
        _clock->now = DateTime(2025, 6, 16, 4, 0, 0, DateKind::Utc);
        EXPECT_EQ(_digs->GetStaminaQuickDigCount(), 0) << dayOfDevice;
    }
}

}  // namespace
}  // namespace game::data
