#include <gmock/gmock.h>

#include "data/rows/ProgressionRows.h"
#include "platform/animation/Animator.h"
#include "platform/widget/Button.h"
#include "tests/ui/UIStage.h"
#include "ui/viewkit/BackKeyCover.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/UILayoutCmnFooter.h"
#include "ui/widgets/UILayoutCmnHeader.h"

namespace game::ui {
namespace {

using testing::ElementsAre;

class Menu : public PaintedStage {
protected:
    Menu() {
        layers = New<StageLayers>(canvas);
        GameUIManager::GetInstance()->SetLayers(layers, nullptr);
    }
    Ref<StageLayers> layers;
};

TEST_F(Menu, TheHeaderShowsWhatThePlayerHas) {
    const auto header = test::Await(UILayoutCmnHeader::Create(123456789, 99999999, canvas));
    ASSERT_TRUE(header);
    header->UpdateDia(1000, 234, 99999);
    header->UpdateStamina({0.5f, "04:59", "60/120"});
    EXPECT_TRUE(player.Sees("99,999,999+"));
    EXPECT_TRUE(player.Sees("1,234"));
    EXPECT_TRUE(player.Sees("60/120"));

    int shops = 0;
    header->OnShop = [&] { ++shops; };
    player.Tap("Gems/Plus");
    EXPECT_EQ(shops, 1);
    header->HeaderPlusButtonLockable()->SetIsLock(true);
    player.Wait(0.2f);
    EXPECT_FALSE(player.CanTap("Gems/Plus"));
    test::Await(header->Hide());
    EXPECT_TRUE(header->IsHide());
    header->Show();
    EXPECT_FALSE(header->IsHide());
    header->WholeHeaderLockable()->SetIsLock(true);
    player.Wait(0.1f);
    EXPECT_FALSE(player.Sees("1,234"));
}

TEST_F(Menu, TheHeaderCountsUpToAGainOnceItIsSeen) {
    const auto header = test::Await(UILayoutCmnHeader::Create(0, 0, canvas));
    header->UpdateCoin(200, 99999);
    EXPECT_TRUE(player.Sees("200")) << "what it hears first is no gain";
    const auto window = SceneObject::Create("window");
    BackKeyCover::Prepare(*window);
    BackKeyCover::Put(window);
    header->UpdateCoin(900, 99999);
    player.Wait(1);
    EXPECT_TRUE(player.Sees("200"));
    Destroy(window);
    player.Wait(0.2f);
    EXPECT_FALSE(player.Sees("200") || player.Sees("900"));
    player.Wait(0.6f);
    EXPECT_TRUE(player.Sees("900"));
    header->UpdateCoin(50, 99999);
    player.Wait(0.1f);
    EXPECT_TRUE(player.Sees("50")) << "what is paid is gone at once";
}

TEST_F(Menu, ATabOfTheFooterAsksAndItsOwnerSwitches) {
    const auto footer = test::Await(UILayoutCmnFooter::Create());
    ASSERT_TRUE(footer);
    GameUIManager::GetInstance()->GlobalMenuUIPresenter = footer;
    footer->SetActiveTab(GlobalUICategory::Home);
    std::vector<int> wanted;
    footer->OnSelected = [&](int tab) { wanted.push_back(tab); };
    const auto tap = [&](const char* tab) {
        player.Wait(0.3f);
        player.Tap(tab);
    };
    tap("Home");
    tap("Shop");
    EXPECT_THAT(wanted, ElementsAre(5));
    footer->SetActiveTab(GlobalUICategory::Shop);

    // Locked by the tutorial, which may still point at it.
    footer->GlobalMenuItemLockableList()[4]->SetIsLock(true);
    player.Wait(0.1f);
    EXPECT_FALSE(player.CanTap("Gacha"));
    auto forced = footer->ForceButtonInteractable(GlobalUICategory::Gacha, true);
    tap("Gacha");
    EXPECT_THAT(wanted, ElementsAre(5, 4));
    EXPECT_FALSE(footer->GetButtonRectTransform(GlobalUICategory::Gacha));

    // Switched off while something runs, in every frame.
    const auto interrupter = New<GlobalMenuInputInterrupter>();
    auto first = interrupter->Interrupt(), second = interrupter->Interrupt();
    first.reset();
    player.Wait(0.1f);
    EXPECT_FALSE(player.CanTap("Gacha") || player.CanTap("Home"));
    second.reset();
    tap("Home");
    EXPECT_THAT(wanted, ElementsAre(5, 4, 2));
    forced.reset();
    player.Wait(0.1f);
    EXPECT_FALSE(player.CanTap("Gacha"));
}

TEST_F(Menu, BadgesAndBalloonsKnowTheOpenAndTheLockedTabs) {
    const auto footer = test::Await(UILayoutCmnFooter::Create());
    GameUIManager::GetInstance()->GlobalMenuUIPresenter = footer;
    footer->SetActiveTab(GlobalUICategory::Training);
    const auto hasBadge = [&](const char* tab) { return player.Sees(std::string(tab) + "/Badge"); };
    GlobalMenuBadgeManager::UpdateAllBadges(true, true, true, true);
    EXPECT_FALSE(hasBadge("Training"));
    EXPECT_TRUE(hasBadge("Gacha"));
    footer->SetActiveTab(GlobalUICategory::Gacha);
    footer->UpdateBadgeEnableAll();
    EXPECT_TRUE(hasBadge("Training"));
    EXPECT_FALSE(hasBadge("Gacha"));

    footer->ReplaceBadgeObject(GlobalUICategory::Training, TrainingBadgeType::LevelUp);
    GlobalMenuBadgeManager::UpdateTrainingBadge(true);
    EXPECT_FALSE(hasBadge("Training"));
    EXPECT_TRUE(player.Sees("Training/LevelUpBadge"));
    footer->SetShopRemainingTime("2 days left");
    EXPECT_TRUE(player.Sees("2 days left"));
    footer->SetShopRemainingTime("");
    EXPECT_FALSE(player.Sees("Shop/RemainingTime"));

    bool isTutorialCompleted = false;
    footer->IsTutorialCompleted = [&] { return isTutorialCompleted; };
    footer->IsActiveCampaign = [](data::EnumCampaignType type) {
        return type == data::EnumCampaignType::Stamina;
    };
    footer->GetCampaignText = [] { return std::string("Half the stamina!"); };
    footer->Show(true);
    EXPECT_FALSE(player.Sees("Half the stamina!"));
    isTutorialCompleted = true;
    footer->Show(true);
    EXPECT_TRUE(player.WaitToSee("Half the stamina!"));
    auto hidden = footer->HideBalloon(GlobalUICategory::Home);
    EXPECT_FALSE(player.Sees("Half the stamina!"));
    hidden.reset();
    EXPECT_TRUE(player.WaitToSee("Half the stamina!"));
    test::Await(footer->Hide(true));
    EXPECT_TRUE(footer->IsHide());
    test::Await(footer->PlayAppear());
    EXPECT_FALSE(footer->IsHide());
    EXPECT_TRUE(player.CanTap("Shop"));

    footer->SetButtonEnable(GlobalUICategory::Shop, false);
    const auto shop = footer->GlobalMenuItemLockableList()[5];
    shop->SetIsLock(true);
    footer->SetButtonEnable(GlobalUICategory::Shop, true);
    shop->SetIsLock(false);
    player.Wait(0.1f);
    EXPECT_TRUE(player.CanTap("Shop"));
}

}  // namespace
}  // namespace game::ui
