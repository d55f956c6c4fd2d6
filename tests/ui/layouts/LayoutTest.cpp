/*
 * Checks the arithmetic of the grade gauge and the callbacks of the two language dialogs. The
 * dialogs write what they tell into one string, so the order and the number of calls are compared
 * together.
 */
#include "platform/animation/Animator.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "tests/ui/UIStage.h"
#include "ui/layouts/GradeGauge.h"
#include "ui/layouts/LanguageDialogs.h"

namespace game::ui {
namespace {

class Layouts : public PaintedStage {};

using Place = UIPartsGradeGauge::Place;

}  // namespace

TEST_F(Layouts, AGradeIsFilledAndTheLastOneAgainAndAgain) {
    const auto gauge = SceneObject::CreateInactive("Gauge", canvas)->AddComponent<UIPartsGradeGauge>();
    gauge->SetupThreshold(GradeGaugeThresholdInfo::CreateGradeInfoAddMax({0, 100, 300}));
    // Each rate is the way through the current grade: 150 gives (150 - 100) / 200 = 0.25. Above
    // 300 the last length of 200 is repeated. A lap counts once it is passed: 700 is still a full
    // lap 1, and 701 begins lap 2 at 1 / 200.
    const std::pair<int, Place> totals[]{{50, {0, 0.5f, 0}},    {150, {1, 0.25f, 0}}, {300, {2, 0, 0}},
                                         {500, {3, 1, 0}},      {600, {3, 0.5f, 1}},  {700, {3, 1, 1}},
                                         {701, {3, 0.005f, 2}}, {-50, {0, -0.5f, 0}}};
    for (const auto& [total, place] : totals) EXPECT_EQ(gauge->GetGradeGaugeIndexRate(total), place) << total;

    // The last step here is missing, zero or negative.
    for (const auto& odd : std::vector<std::vector<int>>{{}, {50}, {100, 100}, {200, 100}}) {
        gauge->SetupThreshold({odd});
        EXPECT_EQ(gauge->GetGradeGaugeIndexRate(1000).Extend, 0) << "no laps without a length";
    }
}

TEST_F(Layouts, ALanguageIsChosenAndTheBackKeyOnlyLeaves) {
    const auto setting = test::Await(UILayoutLanguageSetting::Create(canvas));
    std::string told;
    setting->OnClose = [&] { told += "closed "; };
    setting->OnConfirm = [&] { told += "confirmed "; };
    setting->OnChangeLanguage = [&](int index) { told += std::to_string(index) + " "; };
    // Indices out of range and the one already chosen tell nothing.
    for (const int index : {-1, 99, 1, 1, 0}) setting->SetToggleOn(index);
    EXPECT_EQ(std::exchange(told, ""), "1 0 ");
    player.PressBack();
    EXPECT_EQ(std::exchange(told, ""), "closed ");
    setting->SetCurrentLanguageText(1);
    EXPECT_ANY_THROW(setting->GetLanguageText(99));
    // The next press of the back key must not reach this dialog.
    DestroyNow(setting->GetSceneObject());

    const auto confirm = test::Await(UILayoutLanguageConfirm::Create(canvas));
    confirm->SetLanguage("French");
    confirm->OnClose = [&] { told += "closed "; };
    confirm->OnConfirm = [&] { told += "confirmed "; };
    EXPECT_TRUE(player.Sees("French"));
    player.Wait(0.5f);
    player.PressBack();
    EXPECT_EQ(told, "closed ");
}

}  // namespace game::ui
