/*
 * Works out what a survey of a dungeon costs and tells the player when he can't pay. Both
 * providers start from FreeOfCharge, which fills in what the player owns, the text and the colour
 * at a cost of 0. The regular one then puts in the price divided by the campaign's fraction, and
 * the tutorial one leaves it at 0.
 */
#include "screens/worldmap/DungeonStaminaCost.h"

#include "data/master/ConstAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "usecases/map/SurveyUseCases.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::screens {

// Shared quests are paid with tickets and others with stamina, so the amount owned and the text
// must switch together.
static DungeonCostParameter FreeOfCharge(const data::UserDungeon& dungeon,
                                         const usecases::WorldMapSurveyPlanUseCase& possession) {
    if (dungeon.IsShareQuest)
        return {possession.GetCurrentShareTicket(), 0, "cmn_dungeon_share_ticket_const",
                "ui_cmn_color_white"};
    return {possession.GetCurrentStamina(), 0, "cmn_dungeon_stamina_const", "ui_cmn_color_white"};
}

DungeonCostParameter DungeonStaminaCostProvider::GetDungeonCostParameter(
    const Ptr<world::IWorldMapDungeonPresenter>& dungeonPresenter) {
    const auto& dungeon = *dungeonPresenter->UserDungeon();
    const int fraction = DiscountFraction(dungeon);
    auto cost = FreeOfCharge(dungeon, *_surveyPlanUseCase);
    // The division rounds down: 15 stamina at a fraction of 2 cost 7. A fraction of 0 can't be
    // divided by and leaves the cost at 0.
    if (fraction != 0) cost.UseQuantity = static_cast<int>(int64_t{Price(dungeon)} / fraction);
    // Yellow marks a reduced price. The full price, with a fraction of 1, stays white.
    if (fraction >= 2) cost.CostColorLabel = "ui_cmn_color_yellow";
    return cost;
}

int DungeonStaminaCostProvider::Price(const data::UserDungeon& dungeon) const {
    // Free from the moment the trigger is active until its end is reached, for tickets as well as
    // stamina.
    if (_tutorialFreeTrigger->IsActiveFreeOpenCloud() && !_tutorialFreeTrigger->IsActiveFreeOpenCloudEnd())
        return 0;
    return dungeon.IsShareQuest ? _mstConst->GetValue("USE_SHARE_TICKET_NUM") : dungeon.UseStamina;
}

int DungeonStaminaCostProvider::DiscountFraction(const data::UserDungeon& dungeon) const {
    // 1 means the full price. Campaigns don't touch tickets, nor anything before the tutorial is
    // completed.
    if (dungeon.IsShareQuest || !_tutorialTrigger->IsTutorialCompleted()) return 1;
    return _mstCampaign->GetStaminaDiscountFraction(_timeProvider->TimeOffset(), dungeon.WorldMapAreaId);
}

DungeonCostParameter TutorialDungeonStaminaCostProvider::GetDungeonCostParameter(
    const Ptr<world::IWorldMapDungeonPresenter>& dungeonPresenter) {
    return FreeOfCharge(*dungeonPresenter->UserDungeon(), *_surveyPlanUseCase);
}

Task<> StaminaNotEnoughDialogPlayer::PlayDialogAsync(Ptr<ui::RZUIViewController> parent,
                                                     std::string messageLabel,
                                                     std::function<void()> onClose) {
    co_await _confirmDialogPlayer->PlayConfirmDialogAsync(
        std::move(parent),
        data::UIDialogModel{.Type = data::DialogButtonType::CloseIcon,
                            .Message = Localization::Get(messageLabel),
                            .ButtonTexts = {Localization::Get("cmn_mes_close"), ""}},
        {.flag = ui::CreateDialogFlag::BackBlur});
    // Runs after the dialog has closed, and may be empty.
    if (onClose) onClose();
}

}  // namespace game::screens
