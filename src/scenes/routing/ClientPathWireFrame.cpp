#include "scenes/routing/ClientPathWireFrame.h"

#include "data/rows/GeneralRows.h"
#include "framework/localization/Localization.h"
#include "net/api/ExternalHost.h"
#include "net/api/ServerErrors.h"
#include "platform/device/Application.h"
#include "screens/engagement/EngagementRoulette.h"
#include "screens/home/HomeViewController.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/IHomeViewWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/shop/Marketplace.h"
#include "world/common/GameUtility.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/EngagementUseCase.h"
#include "world/map/UserShipPosition.h"

namespace game::scenes {

using screens::EnumClientPath;

template <class Move>
Task<> ClientPathWireFrame::WithoutTaps(Move move) {
    const auto hold = _tapInterrupter->Interrupt();
    co_await move();
}

Task<> ClientPathWireFrame::OnTransition(data::ClientPath clientPath, Parent parent) {
    const auto path = TryParseEnum<EnumClientPath>(clientPath.Path);
    if (!path) throw ArgumentException("No client path leads to \"" + clientPath.Path + "\"");
    co_await Go(*path, std::move(clientPath.Value), std::move(parent));
}

Task<> ClientPathWireFrame::Go(EnumClientPath path, std::string value, Parent parent) {
    switch (path) {
        case EnumClientPath::Information:
            return ToInformation(std::move(value), std::move(parent));
        case EnumClientPath::Web:
            return ToPage(std::move(value), std::move(parent));
        case EnumClientPath::WorldMap:
            return ToPosition(std::move(value), std::move(parent));
        case EnumClientPath::PictureBook:
            return ToPictureBook();
        case EnumClientPath::Training:
            return ToTraining();
        case EnumClientPath::Formation:
            return ToFormation();
        case EnumClientPath::Gacha:
            return ToGacha(std::move(value));
        case EnumClientPath::Shop:
            return ToShop(std::move(value));
        case EnumClientPath::Invite:
            return WithoutTaps([this, parent] { return _homeWireFrame->ToInviteFriend(parent); });
        case EnumClientPath::ExplorePower:
            return ToExplorerTraining();
        case EnumClientPath::Roulette:
            return ToEngagement(std::move(parent));
        default:
            return {};
    }
}

Task<> ClientPathWireFrame::ToInformation(std::string path, Parent parent) {
    const auto hold = _tapInterrupter->Interrupt();
    const auto file =
        LocalizeUtility::CreateFilePathWithLanguageSuffix(path, Localization::GetCurrentLocaleCode());
    co_await _commonWireFrame->ToCommonWebViewWindow(parent, {}, net::WebPageAddress(file), {});
}

Task<> ClientPathWireFrame::ToPosition(std::string position, Parent parent) {
    const auto hold = _tapInterrupter->Interrupt();
    if (position.empty() ||
        _userShipPositionSetter->SetPosition(world::GameUtility::StringToVector2(position))) {
        // The home screen that is left takes the ship to what the player looks at.
        if (_worldMapManager) _worldMapManager->MoveCameraToShipImmediate();
        co_return co_await _globalMenuWireFrame->ToHome();
    }
    ui::ConfirmDialogOptions options;
    options.flag = ui::CreateDialogFlag::BackBlur;
    co_await _dialogs->PlayConfirmDialogAsync(parent, Localization::Get("dlg_mes_cloud_position_not_open"),
                                              std::move(options));
}

// The game's own pages are there in each language. Where there is no browser, a page is read here.
Task<> ClientPathWireFrame::ToPage(std::string url, Parent parent) {
    if (!url.starts_with("http"))
        url = LocalizeUtility::CreateFilePathWithLanguageSuffix(url, Localization::GetCurrentLocaleCode());
    const auto address = net::WebPageAddress(url);
    if (Application::OpenUrl(address)) return {};
    return _commonWireFrame->ToCommonWebViewWindow(std::move(parent), {}, address, {});
}
Task<> ClientPathWireFrame::ToWeb(std::string url) { return ToPage(std::move(url), _homeViewController); }
Task<> ClientPathWireFrame::ToWorldMap() {
    return WithoutTaps([this] { return _globalMenuWireFrame->ToHome(); });
}
Task<> ClientPathWireFrame::ToFormation() {
    return WithoutTaps([this] { return _globalMenuWireFrame->ToFormation(); });
}
Task<> ClientPathWireFrame::ToTraining() {
    return WithoutTaps([this] { return _globalMenuWireFrame->ToTraining(); });
}
Task<> ClientPathWireFrame::ToPictureBook() {
    return WithoutTaps([this] { return _globalMenuWireFrame->ToPictureBook(); });
}
Task<> ClientPathWireFrame::ToGacha(std::string gachaId) {
    return WithoutTaps([this, gachaId] { return _globalMenuWireFrame->ToGacha(gachaId); });
}
Task<> ClientPathWireFrame::ToShop(std::string marketplaceItemId) {
    return WithoutTaps([this, marketplaceItemId] {
        return _globalMenuWireFrame->ToShopItem(
            marketplaceItemId.empty() ? std::nullopt
                                      : _marketplaceGetter->GetShopItemToItem(marketplaceItemId));
    });
}
Task<> ClientPathWireFrame::ToExplorerTraining() {
    return WithoutTaps([this] { return _globalMenuWireFrame->ToExplorerTraining(); });
}
Task<> ClientPathWireFrame::ToRoulette() { return _homeViewWireFrame->ToEngagement(); }
Task<> ClientPathWireFrame::ToEngagement(Parent parent) {
    if (!_engagementUseCase->HasActiveEngagement())
        throw net::ChangeDateErrorException("エンゲージメントが開催されていません。");
    co_await _engagementViewOpener->Open(std::move(parent), data::EnumEngagementType::Roulette);
}

}  // namespace game::scenes
