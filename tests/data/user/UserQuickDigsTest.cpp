#include "data/user/UserQuickDigs.h"

#include <gtest/gtest.h>

#include "platform/container/Container.h"
#include "tests/support/StandingClock.h"

namespace game::data {
namespace {

TEST(UserQuickDigs, BeginAnewWithTheDayInAGameThatStaysOpen) {
    const auto container = New<Container>("Digs");
    container->BindWithInterfaces<test::StandingClock>().Cached();
    container->Bind<UserQuickDigs>().Cached();
    auto& now = container->Resolve<test::StandingClock>()->now;
    const auto digs = container->Resolve<UserQuickDigs>();
    digs->Update(UserQuickDig{.StaminaQuickDigCount = 5, .AdQuickDigCount = 3, .AdQuickDigMaxCount = 3});
    now = DateTime(2025, 6, 16, 3, 59, 0, DateKind::Utc);
    EXPECT_EQ(digs->GetStaminaQuickDigCount(), 5);
    EXPECT_FALSE(digs->CanExecuteAdQuickDig());
    now = DateTime(2025, 6, 16, 4, 0, 0, DateKind::Utc);
    EXPECT_EQ(digs->GetStaminaQuickDigCount(), 0);
    EXPECT_TRUE(digs->CanExecuteAdQuickDig());
}

}  // namespace
}  // namespace game::data
