/*
 * Declares two providers of survey costs behind one interface, so that the tutorial can replace
 * the regular prices without its callers noticing, and the dialog for a lack of stamina. None of
 * them keeps state of its own: a cost is worked out anew at each call from the injected services
 * and may change between two calls.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/worldmap/SurveyServices.h"

namespace game::data {
class MstCampaign;
class MstConst;
struct UserDungeon;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
}  // namespace game::ui
namespace game::usecases {
class WorldMapSurveyPlanUseCase;
}

namespace game::screens {

// Stamina, cheaper during a campaign; share tickets for what others have found.
class DungeonStaminaCostProvider final : public Object, public Implements<IDungeonStaminaCostProvider> {
public:
    DungeonCostParameter GetDungeonCostParameter(
        const Ptr<world::IWorldMapDungeonPresenter>& dungeonPresenter) override;

private:
    // The price before any campaign.
    int Price(const data::UserDungeon& dungeon) const;
    // A divisor, not a percentage: 2 halves the price, 1 leaves it, and 0 makes the survey free.
    int DiscountFraction(const data::UserDungeon& dungeon) const;

    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstCampaign> _mstCampaign;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<usecases::WorldMapSurveyPlanUseCase> _surveyPlanUseCase;
};

// The first survey below a cloud is free.
class TutorialDungeonStaminaCostProvider final : public Object,
                                                 public Implements<IDungeonStaminaCostProvider> {
public:
    // Still reports what the player really owns, and only the cost is 0.
    DungeonCostParameter GetDungeonCostParameter(
        const Ptr<world::IWorldMapDungeonPresenter>& dungeonPresenter) override;

private:
    Inject<usecases::WorldMapSurveyPlanUseCase> _surveyPlanUseCase;
};

class StaminaNotEnoughDialogPlayer final : public Object, public Implements<IStaminaNotEnoughDialogPlayer> {
public:
    // Takes the key of a message, not its text. The task ends after onClose has run.
    Task<> PlayDialogAsync(Ptr<ui::RZUIViewController> parent, std::string messageLabel,
                           std::function<void()> onClose) override;

private:
    Inject<ui::ICommonConfirmDialogPlayer> _confirmDialogPlayer;
};

}  // namespace game::screens
