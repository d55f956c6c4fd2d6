/*
 * Checks that a controller made for a scene type takes that type's bare name, without the
 * namespace, and keeps the entry parameter readable through its std::any.
 */
#include "world/common/EntrySceneController.h"

#include <gtest/gtest.h>

namespace game::world {
namespace {

class HarbourScene final : public Object {};

TEST(EntrySceneController, NamesItsScene) {
    const auto controller =
        MakeEntrySceneController<HarbourScene>({EntrySceneFlag::TakeOverTransition, std::string("won")});
    EXPECT_EQ(controller->ToString(), "HarbourScene");
    EXPECT_TRUE(controller->ObjectType().IsCreatable());
    EXPECT_EQ(std::any_cast<std::string>(controller->Param().EntryParam), "won");
}

}  // namespace
}  // namespace game::world
