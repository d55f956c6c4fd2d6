/*
 * Checks how holders of one target are spread around it and how their handles follow when another
 * holder joins or drops out.
 */
#include "battle/ai/TargetHolder.h"

#include <gtest/gtest.h>

#include "platform/object/Implements.h"

namespace game::battle {

struct Holder final : Object, Implements<ITargetHolder> {
    bool isValid = true;
    Vector3 position;
    bool IsValidTargetHolder() const override { return isValid; }
    // With the target's own radius of 0.5 the distance of 1 gives the 1.5 expected below, and the
    // 90 degrees bound the arc, 45 to each side.
    battle::TargetOffsetParam TargetOffsetParam() const override { return {1, 90}; }
    Vector3 HolderPosition() const override { return position; }
};

TEST(TargetHolder, HoldersSpreadOnTheSideFromWhichTheyCame) {
    TargetHolderCollector collector([] { return TargetHolderCollector::OwnParam{{}, 0.5f}; });
    const Ref<Holder> holders[] = {New<Holder>(), New<Holder>(), New<Holder>()};
    for (const auto& holder : holders) holder->position = {0, 0, 5};

    auto first = collector.Add(holders[0]);
    EXPECT_EQ(first.Offset(), Vector3::Zero);  // alone it runs straight to the target
    auto second = collector.Add(holders[1]);
    // The handle got its place when it was alone, so it has to be updated before its offset is
    // read again.
    EXPECT_TRUE(first.UpdateIndex());
    EXPECT_TRUE(collector.Add(holders[1]).IsEmpty());
    for (const auto& offset : {first.Offset(), second.Offset()}) {
        EXPECT_NEAR(offset.Magnitude(), 1.5f, 0.001f);
        EXPECT_LE(Vector3::Angle(offset, Vector3::Forward), 45.01f);
    }
    EXPECT_NEAR(Vector3::Angle(first.Offset(), second.Offset()), 45, 0.1f);

    auto third = collector.Add(holders[2]);
    holders[0]->isValid = false;
    // Cleaning up drops the invalid holder and closes the gap: the third is now the second of two,
    // which is index 1.
    collector.CleanupUpdate();
    EXPECT_FALSE(first.UpdateIndex());
    EXPECT_TRUE(third.UpdateIndex());
    EXPECT_EQ(third.Index(), 1);
}

}  // namespace game::battle
