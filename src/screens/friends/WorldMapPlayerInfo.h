/*
 * Declares the window with the player's own card, which takes no arguments because its data comes
 * from the shared user data. It owns one layout and one diorama photo, both used from loading
 * until unloading.
 */
#pragma once

#include "screens/diorama/DioramaPhoto.h"
#include "screens/friends/UILayoutUserStatus.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstEventLeague;
class UserFormations;
class UserStatusHolder;
struct IAccountGetter;
}  // namespace game::data
namespace game::services {
struct ICommonUserPropertiesSetter;
}
namespace game::ui {
class GameUIManager;
struct ITapInterrupter;
struct ITutorialFreeTrigger;
}  // namespace game::ui

namespace game::screens {

struct IHomeDioramaController;
struct IPlayerInfoWireFrame;

// The player's own card.
class WorldMapPlayerInfoViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillDisappear(bool animated) override;
    void ViewDidUnload() override;

private:
    // Needs the layout, so ViewDidLoad calls it only after the creation has succeeded.
    Task<> OpenPlayerInfo();
    void UpdatePvPIcon();
    int RankIconType() const;
    // A snapshot of the user data at the time of the call; it has to be built again to show later
    // changes.
    data::IUserStatusUIPresenter::Model CreateModel() const;

    Inject<IPlayerInfoWireFrame> _playerInfoWireFrame;
    Inject<data::IAccountGetter> _accountGetter;
    Inject<data::UserFormations> _userFormations;
    Inject<data::MstEventLeague> _mstEventLeague;
    Inject<IHomeDioramaController> _dioramaManager;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<ui::GameUIManager> _gameUIManager;
    Inject<ui::ITapInterrupter> _tapInterrupter;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;

    // Null until ViewDidLoad has created it; the other methods don't test it.
    Ptr<UILayoutUserStatus> _userStatusUI;
    DioramaPhoto _photo;
};

}  // namespace game::screens
