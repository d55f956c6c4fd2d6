/*
 * Gives tests of pass screens a container in which the reward use cases are real, while habits and
 * purchases are answered by one stub with default results. Derived fixtures fill the master tables
 * and bind their own view model creators on top.
 */
#pragma once

#include "remote/economy/ShopRemoteLogic.h"
#include "tests/usecases/UseCaseStage.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/Items.h"
#include "usecases/common/VignetteHabitGetter.h"
#include "usecases/engagement/FundPassRewards.h"

namespace game::screens {

// What screens of passes need around them. Nothing lives anywhere, and nothing is sold.
class PassStage : public usecases::UseCaseStage {
protected:
    // Answers three interfaces with one object. Both purchase calls complete with a default result
    // and touch no player data, so a test that needs a successful purchase must bind something
    // else.
    struct Nowhere final : Object,
                           Implements<usecases::ICharacterHabitGetter, usecases::IOrnamentHabitGetter,
                                      usecases::IMarketplaceObtainExecutor> {
        data::HabitResult GetHabit(const std::string&, const std::string&) override { return {}; }
        Task<usecases::MarketplaceObtainResult> Obtain(usecases::MarketplaceObtainOption,
                                                       CancellationToken) override {
            co_return {};
        }
        Task<usecases::MarketplaceObtainResult> ObtainIAAProduct(usecases::MarketplaceObtainOption,
                                                                 CancellationToken) override {
            co_return {};
        }
    };

    PassStage() {
        Bind<data::MstFundPassLevelRewardOverwrites, remote::ShopRemoteLogic,
             usecases::ExplorerGetEffectModelCreator, usecases::GrantReceiver, usecases::FundPassRewards,
             usecases::ItemIconNameGetter, usecases::DetailEntryModelCreator>();
        // Cached, so all requests for these interfaces share one instance.
        _container->BindWithInterfaces<Nowhere, usecases::ItemNumGetter>().Cached();
    }
};

}  // namespace game::screens
