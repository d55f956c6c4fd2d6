#include "screens/missions/MissionReward.h"

#include "data/records/DungeonPlay.h"
#include "data/rows/OrnamentRows.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "screens/windows/NewGetDiscoveryPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::screens {

Task<> MissionReward::ShowDetail(Parent parent, const std::optional<data::VignetteVariant>& reward) const {
    const auto shown = reward.value_or(data::VignetteVariant());
    return _windows.ShowDetail(std::move(parent), shown.GetItemTypeOrDefault(), shown.ItemId,
                               shown.VignetteDeliveryParameterId);
}

Task<> MissionReward::ShowObtained(Parent parent, std::vector<data::DisplayObtainInfo> obtained,
                                   data::ExplorerGetEffectModel effects, int presents) const {
    return _windows.ShowObtained(std::move(parent), std::move(obtained), std::move(effects), presents);
}

static bool IsLackOfRoom(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::ItemNotReceiveByOverLimitException&) {
        return true;
    } catch (...) {
        return false;
    }
}

Task<bool> MissionReward::Explain(std::exception_ptr failure, Parent window) const {
    if (!IsLackOfRoom(failure)) {
        co_await ExplainOther(failure, window);
        co_return false;
    }
    ui::PlaySystemSe("sys_pop_open");
    const bool hasLeft = co_await _room.Offer(window, false);
    co_return !hasLeft;
}

Task<> MissionReward::ExplainInTab(std::exception_ptr failure, Parent page) const {
    if (!IsLackOfRoom(failure)) return ExplainOther(failure, page);
    ui::PlaySystemSe("sys_pop_open");
    return _room.OfferInTab(page);
}

Task<> MissionReward::ExplainOther(std::exception_ptr failure, Parent parent) const {
    try {
        std::rethrow_exception(failure);
    } catch (const net::MissionReceiveOutOfTermException&) {
        ui::PlaySystemSe("sys_pop_open");
        return _dialogs->PlayConfirmDialogAsync(parent,
                                                Localization::Get("dlg_mes_mission_receive_outofterm"));
    } catch (const std::exception&) {
    }
    return _warnings->Explain(failure, parent);
}

}  // namespace game::screens
