#include "screens/missions/RewardWindows.h"

#include "data/view/ExplorerGetEffectModel.h"
#include "net/api/ServerEnums.h"
#include "platform/task/Waits.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/CommonPresentReceiver.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {

Task<> RewardWindows::ShowDetail(Parent parent, net::EnumItemType itemType, const std::string& itemId,
                                 const std::string& vignetteDeliveryParameterId) const {
    const auto detail =
        _detailEntryModelCreator->CreateDetailEntryModel(itemType, itemId, vignetteDeliveryParameterId);
    if (net::IsItem(itemType)) return _commonWireFrame->ToItemDetail(parent, detail, false);
    return wait::WithoutResult(_commonWireFrame->ToStatusDetail(parent, detail, false, true));
}

Task<> RewardWindows::ShowObtained(Parent parent, std::vector<data::DisplayObtainInfo> obtained,
                                   data::ExplorerGetEffectModel effects, int presents) const {
    std::vector<data::ObtainItemEntryModel> items;
    for (auto& item : _obtainInfoTranslator->TranslateToObtainItemEntryModels(obtained)) {
        if (item) items.push_back(std::move(*item));
    }
    if (items.empty()) co_return co_await _presentReceiver->Receive(presents, parent);
    ui::PlaySystemSe("present");
    co_await _commonWireFrame->ToCommonItemObtain(
        parent, std::move(items),
        {.isOverCapacity = presents > 0,
         .effectModel = std::make_shared<data::ExplorerGetEffectModel>(std::move(effects))});
    if (presents > 0) _badges->PresentBadge = true;
}

}  // namespace game::screens
