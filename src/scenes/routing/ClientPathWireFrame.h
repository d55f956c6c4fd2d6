#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/ClientPaths.h"

namespace game::remote {
class TutorialRemoteLogic;
}
namespace game::screens {
class EngagementViewOpener;
class HomeViewController;
struct ICommonWireFrame;
struct IGlobalMenuWireFrame;
struct IHomeViewWireFrame;
struct IHomeWireFrame;
}  // namespace game::screens
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ITapInterrupter;
}  // namespace game::ui
namespace game::usecases {
struct IMarketplaceGetter;
}
namespace game::world {
class EngagementUseCase;
struct IUserShipPositionSetter;
class WorldMapManager;
}  // namespace game::world

namespace game::scenes {

// Leads to what a row of the client paths names. Taps wait meanwhile.
class ClientPathWireFrame final
    : public Object,
      public Implements<screens::IClientPathWireFrame, screens::IClientPathMover> {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    Task<> OnTransition(data::ClientPath clientPath, Parent parent) override;

    Task<> ToWeb(std::string url) override;
    Task<> ToWorldMap() override;
    Task<> ToFormation() override;
    Task<> ToTraining() override;
    Task<> ToPictureBook() override;
    Task<> ToGacha(std::string gachaId) override;
    Task<> ToShop(std::string marketplaceItemId) override;
    Task<> ToExplorerTraining() override;
    Task<> ToRoulette() override;

private:
    Task<> Go(screens::EnumClientPath path, std::string value, Parent parent);
    Task<> ToInformation(std::string path, Parent parent);
    Task<> ToPage(std::string url, Parent parent);
    Task<> ToPosition(std::string position, Parent parent);
    Task<> ToEngagement(Parent parent);
    template <class Move>
    Task<> WithoutTaps(Move move);

    Inject<screens::IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<screens::IHomeWireFrame> _homeWireFrame;
    Inject<screens::ICommonWireFrame> _commonWireFrame;
    Inject<ui::ITapInterrupter> _tapInterrupter;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter{Optional};
    Inject<world::IUserShipPositionSetter> _userShipPositionSetter;
    Inject<world::WorldMapManager> _worldMapManager{Optional};
    Inject<world::EngagementUseCase> _engagementUseCase;
    Inject<screens::EngagementViewOpener> _engagementViewOpener;
    Inject<screens::IHomeViewWireFrame> _homeViewWireFrame;
    Inject<screens::HomeViewController> _homeViewController{Optional};
};

}  // namespace game::scenes
