#include "tools/players/Errands.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/requests/EventRequests.h"
#include "data/requests/MarketplaceRequests.h"
#include "data/requests/MissionRequests.h"
#include "data/requests/NoticeRequests.h"
#include "data/requests/QuickDigRequests.h"
#include "data/requests/UserRequests.h"
#include "data/user/UserItems.h"
#include "data/user/UserManager.h"
#include "net/api/Endpoints.h"
#include "platform/collection/Sort.h"
#include "tools/players/Crew.h"
#include "tools/players/Waiting.h"

namespace players {

using namespace game;

const data::UserParameter& Wallet() { return *data::UserManager::GetInstance()->Parameter; }

int64_t Has(const std::string& itemId) {
    if (itemId == data::Item::MoneyCoinItemId) return Wallet().Money;
    const auto item = data::UserItems().GetByItemId(itemId);
    return item ? item->ItemNum : 0;
}

std::string TextOf(const std::string& id) {
    const auto* text = data::MstTexts().FindText(id);
    return text ? *text : id;
}

void TakeGifts() {
    std::vector<std::string> missions, presents;
    for (const auto& group : Await(net::MissionApi().MissionListGet({})).ResultData.MissionGroupList) {
        for (const auto& mission : group.MissionList) {
            if (mission.IsReceivable()) missions.push_back(mission.MissionId);
        }
    }
    if (!missions.empty()) Await(net::MissionApi().MissionReceivePost({missions}));
    for (const auto& present : Await(net::PresentApi().PresentListPost({})).ResultData.UserPresents)
        presents.push_back(present.Id);
    if (!presents.empty()) Await(net::PresentApi().PresentReceivePost({presents}));
    Reload();
}

// The next offer depends on what is left.
static int OpenShell() {
    for (const auto& gacha : Await(net::GachaApi().GachaListGet({})).ResultData.Gachas) {
        for (const auto& button : gacha.GachaButtons) {
            const bool isFree = button.IsFree() && button.PlayCount < button.LimitPlayCount.value_or(1);
            const bool isTen = button.DrawCount == 10 &&
                               (button.UseGeneralTicket || Wallet().CanConsumeDiamond(button.CostNum));
            if (!isFree && !isTen) continue;
            Await(net::GachaApi().GachaDrawPost({.GachaId = gacha.GachaId,
                                                 .GachaButtonId = button.GachaButtonId,
                                                 .UseGeneralTicket = button.UseGeneralTicket}));
            Reload();
            return button.DrawCount;
        }
    }
    return 0;
}
int OpenShells() {
    int count = 0;
    while (const int opened = OpenShell()) count += opened;
    return count;
}

void Dig() {
    Await(net::QuickDigApi().QuickDigExecutePost({}));
    Reload();
}

std::vector<data::TradeProduct> Wares() {
    std::vector<data::TradeProduct> wares;
    for (const auto& stall : Await(net::UserApi().UserDataAllGet({})).ResultData.Trades) {
        for (const auto& ware : stall.TradeProducts) {
            const bool isLeft = !ware.PurchasableAmount || ware.PurchaseCount < ware.PurchasableAmount;
            if (isLeft && (ware.CostItemId == data::Item::MoneyCoinItemId || ware.CostItemId == c_medal))
                wares.push_back(ware);
        }
    }
    StableSort(wares, ByDescending(&data::TradeProduct::CostValue));
    return wares;
}

std::vector<std::string> Shop(const std::function<bool(const data::TradeProduct&)>& isWanted) {
    std::vector<std::string> bought;
    while (true) {
        const auto wares = Wares();
        const auto ware = std::ranges::find_if(wares, [&](const auto& each) {
            return isWanted(each) && Has(each.CostItemId) >= each.CostValue;
        });
        if (ware == wares.end()) return bought;
        Await(net::TradeApi().TradePurchasePost({ware->TradeId}));
        Reload();
        bought.push_back(TextOf(ware->NameTextId));
    }
}

}  // namespace players
