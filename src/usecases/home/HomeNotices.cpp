/*
 * Fetches the login bonus and then clears its flag on the world map, and turns an area id into the
 * localized name of that area.
 */
#include "usecases/home/HomeNotices.h"

#include "data/master/MasterAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "platform/record/Records.h"
#include "remote/account/LoginStores.h"
#include "remote/home/PresentRemoteLogic.h"

namespace game::usecases {

RECORDS(CloudGuideData)

Task<remote::LoginBonusReceivePostDefaultModel> LoginBonusUseCase::ReceiveLoginBonus(
    CancellationToken token) {
    auto response = co_await _loginBonusRemoteLogic->LoginBonusReceivePost(std::move(token));
    // Reached only when the answer is in: if the request throws, the flag stays as it was.
    _notifyWorldMapFlags->SetExistsLoginBonus(false);
    co_return response;
}

std::string RaidDiscoveryUseCase::GetAreaName(const std::string& areaId) const {
    const auto* area = _worldMapAreas->Get(areaId);
    return area && !area->IsEmpty() ? area->LocalizeName() : std::string();
}

}  // namespace game::usecases
