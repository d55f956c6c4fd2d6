#include "scenes/routing/GlobalMenuWireFrame.h"

#include "data/view/MarketplaceModels.h"
#include "remote/economy/GachaRemoteLogic.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "scenes/worldmap/GlobalMenu.h"
#include "screens/routing/Windows.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"

namespace game::scenes {

using ui::GlobalUICategory;

// What a tab needs from the server is asked for before the tab is there; its scene waits for the answer.

Task<> GlobalMenuWireFrame::ToHome(Ptr<ISceneTransition> transition) {
    return _globalMenu->ChangeSubScene(GlobalUICategory::Home, {}, transition);
}
Task<> GlobalMenuWireFrame::ToGacha(std::string gachaId) {
    return _globalMenu->ChangeSubScene(
        GlobalUICategory::Gacha,
        {std::move(gachaId), _gachaRemoteLogic->RequestGachaListGet(_globalMenu->GetCancellationToken())});
}
Task<> GlobalMenuWireFrame::ToTraining() {
    SceneArguments arguments;
    if (_tutorialFreeTrigger->IsActiveFreeAddLevelUpCharacter() && !_tutorialFreeTrigger->IsActiveRankUp()) {
        arguments.push_back(
            _tutorialRemoteLogic->RequestAddLevelUpCharacterGet(_globalMenu->GetCancellationToken()));
    }
    return _globalMenu->ChangeSubScene(GlobalUICategory::Training, std::move(arguments));
}
Task<> GlobalMenuWireFrame::ToFormation() { return _globalMenu->ChangeSubScene(GlobalUICategory::Formation); }
Task<> GlobalMenuWireFrame::ToExplorerTraining() {
    return _globalMenu->ChangeSubScene(GlobalUICategory::ExplorerTraining);
}
Task<> GlobalMenuWireFrame::ToShop(std::optional<data::MarketplaceModel> marketplaceModel) {
    return _globalMenu->ChangeSubScene(GlobalUICategory::Shop, {std::move(marketplaceModel)});
}
Task<> GlobalMenuWireFrame::ToShopItem(std::optional<data::UserMarketplaceItemModel> marketplaceItem) {
    return _globalMenu->ChangeSubScene(GlobalUICategory::Shop, {std::move(marketplaceItem)});
}
Task<> GlobalMenuWireFrame::ToLimitedShop() {
    return _globalMenu->ChangeSubScene(GlobalUICategory::Shop, {LimitedShopArgs{}});
}
Task<> GlobalMenuWireFrame::ToPictureBook() { return screens::NotThereYet("The picture book"); }
Task<> GlobalMenuWireFrame::ToPictureBookAreaList() { return screens::NotThereYet("The picture book"); }

}  // namespace game::scenes
