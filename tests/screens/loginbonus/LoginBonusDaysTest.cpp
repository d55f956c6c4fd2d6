#include "screens/loginbonus/LoginBonusDays.h"

#include "tests/ui/widgets/IconStage.h"
#include "ui/widgets/Widget.h"

namespace game::screens {
namespace {

class LoginBonusDays : public ui::IconStage {};

TEST_F(LoginBonusDays, TheStampOfTodayComesByItsEffect) {
    const auto layout =
        test::Await(ui::InstantiateWidget("Prefabs/UI/OutGame/LoginBonus/UI_Layout_LoginBonus", canvas));
    const auto days = layout->GetComponentInChildren<UIPartsLoginBonusCollectionList>(true);
    UIPartsLoginBonusCollectionList::Days models;
    for (int day = 1; day <= 3; ++day) {
        models.push_back(std::make_shared<UIPartsLoginBonusCellModel>(UIPartsLoginBonusCellModel{
            .DayText = "Day " + std::to_string(day), .Received = day < 3, .IsToday = day == 2}));
    }
    days->Setup();
    days->SetData(models);
    player.Wait(0.1f);
    const auto stamps = [&] {
        std::string stamped;
        for (const auto& cell : layout->GetComponentsInChildren<UIPartsLoginBonusCell>())
            stamped += IsOn(cell->GetSceneObject(), "Got") ? "x" : "-";
        return stamped;
    };
    EXPECT_EQ(stamps(), "x--");
    test::Await(days->PlayTodayItemEffect({}));
    test::Await(days->PlayStampEffect({}));
    EXPECT_EQ(stamps(), "xx-");
}

}  // namespace
}  // namespace game::screens
