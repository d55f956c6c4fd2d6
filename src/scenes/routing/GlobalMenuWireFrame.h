/*
 * Declares the object that moves between the main tabs, together with the argument type that marks
 * the event shop. It keeps no state of its own: the injected global menu makes the change, and the
 * other fields supply the requests, the tutorial state and the picture book data that go into the
 * arguments.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/IGlobalMenuWireFrame.h"

namespace game::data {
class MstPictureBooks;
class UserPictureBooks;
}  // namespace game::data
namespace game::remote {
class GachaRemoteLogic;
class TutorialRemoteLogic;
}  // namespace game::remote
namespace game::ui {
struct ITutorialFreeTrigger;
}
namespace game::world {
struct IWorldMapCurrentAreaGetter;
}

namespace game::scenes {

class GlobalMenu;

// Opens the shop on the products of an event: the first argument of the shop's scene.
struct LimitedShopArgs {};

class GlobalMenuWireFrame final : public Object, public Implements<screens::IGlobalMenuWireFrame> {
public:
    Task<> ToHome(Ptr<ISceneTransition> transition) override;
    Task<> ToGacha(std::string gachaId) override;
    // May send a tutorial request before the change, depending on the tutorial triggers.
    Task<> ToTraining() override;
    Task<> ToFormation() override;
    Task<> ToExplorerTraining() override;
    Task<> ToShop(std::optional<data::MarketplaceModel> marketplaceModel) override;
    Task<> ToShopItem(std::optional<data::UserMarketplaceItemModel> marketplaceItem) override;
    Task<> ToLimitedShop() override;
    // Does nothing while the current area's id is empty; ToPictureBookAreaList has no such
    // condition.
    Task<> ToPictureBook() override;
    Task<> ToPictureBookAreaList() override;
    Task<> ToHistory() override;

private:
    Inject<GlobalMenu> _globalMenu;
    Inject<remote::GachaRemoteLogic> _gachaRemoteLogic;
    Inject<remote::TutorialRemoteLogic> _tutorialRemoteLogic;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    // Finds the book of an area; _userPictureBooks then tells whether the user has progress in it.
    Inject<data::MstPictureBooks> _mstPictureBooks;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<world::IWorldMapCurrentAreaGetter> _currentAreaGetter;
};

}  // namespace game::scenes
