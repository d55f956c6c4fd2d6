/*
 * Turns each move between the main tabs into a ChangeSubScene call on the global menu. A tab is
 * named by its UI category or by its scene type, and its arguments travel in a list whose order
 * and types matter to the receiving scene. The methods return the task of the scene change itself,
 * so awaiting one waits for that change.
 */
#include "scenes/routing/GlobalMenuWireFrame.h"

#include "data/master/PictureBookAccessors.h"
#include "data/rows/PictureBookRows.h"
#include "data/user/UserPictureBooks.h"
#include "data/view/MarketplaceModels.h"
#include "remote/economy/GachaRemoteLogic.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "scenes/tabs/History.h"
#include "scenes/tabs/PictureBook.h"
#include "scenes/worldmap/GlobalMenu.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "world/manager/WorldMapCurrentAreaGetter.h"

namespace game::scenes {

using ui::GlobalUICategory;

// What a tab needs from the server is asked for before the tab is there; its scene waits for the answer.

Task<> GlobalMenuWireFrame::ToHome(Ptr<ISceneTransition> transition) {
    return _globalMenu->ChangeSubScene(GlobalUICategory::Home, {}, transition);
}
Task<> GlobalMenuWireFrame::ToGacha(std::string gachaId) {
    // The id goes first, then the request. The token is the global menu's, as the new scene isn't
    // there to give one.
    return _globalMenu->ChangeSubScene(
        GlobalUICategory::Gacha,
        {std::move(gachaId), _gachaRemoteLogic->RequestGachaListGet(_globalMenu->GetCancellationToken())});
}
Task<> GlobalMenuWireFrame::ToTraining() {
    SceneArguments arguments;
    // The request is sent only while the free level-up trigger is active and the rank-up one
    // isn't. With both active, or the first one off, the argument list stays empty.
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
    // An empty optional is still passed as an argument. ToShopItem and ToLimitedShop use the same
    // category, so the type of the first argument is what tells the three apart.
    return _globalMenu->ChangeSubScene(GlobalUICategory::Shop, {std::move(marketplaceModel)});
}
Task<> GlobalMenuWireFrame::ToShopItem(std::optional<data::UserMarketplaceItemModel> marketplaceItem) {
    return _globalMenu->ChangeSubScene(GlobalUICategory::Shop, {std::move(marketplaceItem)});
}
Task<> GlobalMenuWireFrame::ToLimitedShop() {
    return _globalMenu->ChangeSubScene(GlobalUICategory::Shop, {LimitedShopArgs{}});
}

Task<> GlobalMenuWireFrame::ToPictureBook() {
    const auto area = _currentAreaGetter->GetCurrentAtPosAreaId();
    // Without a current area the scene isn't changed.
    if (area.empty()) return {};
    // Keeps its default values when no book belongs to the area; the scene is opened all the same.
    PictureBook::CharacterListEntryParam entry;
    if (const auto* book = _mstPictureBooks->GetAll().First(
            [&](const data::PictureBook& each) { return each.WorldMapAreaId == area; })) {
        const auto known = _userPictureBooks->Get(book->Id);
        // The user may have no record of the book, so known is checked before it's used; the entry
        // is then the book's id with false.
        entry = {book->Id, known && known->HasProgress()};
    }
    return _globalMenu->ChangeSubScene(TypeOf<PictureBook>(), {EntrySceneFlag::_Default, std::move(entry)});
}
Task<> GlobalMenuWireFrame::ToHistory() { return _globalMenu->ChangeSubScene(TypeOf<History>(), {}); }
Task<> GlobalMenuWireFrame::ToPictureBookAreaList() {
    // The same scene as in ToPictureBook, but with no entry in the arguments.
    return _globalMenu->ChangeSubScene(TypeOf<PictureBook>(), {});
}

}  // namespace game::scenes
