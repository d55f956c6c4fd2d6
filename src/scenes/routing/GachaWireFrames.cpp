/*
 * Carries out the moves of the gacha screens: windows over a parent, scene changes, and the steps
 * inside a running draw. Windows are made by a factory and presented; where an answer is needed,
 * it's read from the window after the wait. Scene changes are handed to the gacha scene or the
 * global menu, while the result page is pushed onto the page navigation of the play scene.
 */
#include "scenes/routing/GachaWireFrames.h"

#include "data/view/MarketplaceModels.h"
#include "platform/container/Factory.h"
#include "scenes/gacha/Gacha.h"
#include "screens/gacha/GachaConfirm.h"
#include "screens/gacha/GachaCutIn.h"
#include "screens/gacha/GachaDetailWeb.h"
#include "screens/gacha/GachaPlayAcquireCharacter.h"
#include "screens/gacha/GachaPlayResult.h"
#include "screens/gacha/GachaSelectPickup.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/Windows.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/PageNavigationController.h"
#include "ui/widgets/InteractionLocks.h"

namespace game::scenes {

Task<bool> GachaWireFrame::ToGachaConfirm(Parent parent, screens::GachaConfirmArgs args) {
    const auto window = _gachaConfirmFactory->Create(std::move(args));
    co_await screens::PresentAndWait(parent, window);
    // The window keeps the player's choice in IsDoDraw, so it must be read after the wait and not
    // before.
    co_return window->IsDoDraw;
}

Task<> GachaWireFrame::ToShop(Parent) {
    // Held in the coroutine's frame, so the guard lasts until the scene change has ended, also
    // when that throws.
    const auto guard = _tapInterrupter->Interrupt();
    co_await _globalMenuWireFrame->ToShop(std::nullopt);
}

Task<> GachaWireFrame::ShowGachaCutIn(Parent parent, screens::GachaCutInArgs args) {
    return screens::PresentAndWait(parent, _gachaCutInFactory->Create(std::move(args)));
}

Task<> GachaWireFrame::ToGachaSelectPickup(screens::GachaSelectPickupArgs args) {
    return _gacha->ToGachaSelectPickup(std::move(args));
}

// The list is asked for anew, since a draw changes it. The scene that waits for it may not be there yet.
Task<> GachaWireFrame::ToGachaTop(std::string gachaId) {
    // The request is passed on without being awaited here. Its token comes from the UI base, so it
    // doesn't depend on a gacha scene being there.
    return _gacha->ToGachaTop({std::move(gachaId), _gachaRemoteLogic->RequestGachaListGet(
                                                       ui::GameUIManager::Base()->GetCancellationToken())});
}
Task<> GachaWireFrame::ToGachaPlay(usecases::GachaPlayParam param) {
    return _gacha->ToGachaPlay(std::move(param));
}
Task<> GachaWireFrame::ToStatusDetail(DioramaPlacementType dioramaPlacementType, std::string masterId,
                                      int level, int rank, EnumElementType elementType) {
    return _gacha->ToStatusDetail(dioramaPlacementType, std::move(masterId), level, rank, elementType);
}

Task<> GachaPlayWireFrame::ShowGachaResult(usecases::GachaPlayParam param) {
    return _gachaPlay->PageNavigationController()->Push(_gachaPlayResultFactory->Create({std::move(param)}),
                                                        true);
}
Task<GachaPlayWireFrame::Parent> GachaPlayWireFrame::ShowGachaPlayAcquireCharacter(
    Parent parent, screens::GachaPlayAcquireCharacterArgs args) {
    const auto window = _acquireCharacterFactory->Create(std::move(args));
    const Parent shown = window;
    co_await parent->PresentModally(window);
    // This returns when the window has been presented, not when it's closed. The caller keeps the
    // handle and gives it to HideGachaPlayAcquireCharacter later.
    co_return shown;
}
// The target is used unchecked, so it must not be null.
Task<> GachaPlayWireFrame::HideGachaPlayAcquireCharacter(Parent target) { return target->Dismiss(); }
Task<Ptr<ISceneTransition>> GachaPlayWireFrame::CreateGachaTransition() {
    return _gachaPlay->CreateGachaTransition();
}

Task<> GachaDetailWireFrame::ToGachaDetail(Ptr<ui::RZUIViewController> parent, std::string gachaId,
                                           std::string gachaTitle, std::string gachaInfoUrl) {
    return screens::PresentAndWait(
        parent,
        _gachaDetailWebFactory->Create({std::move(gachaId), std::move(gachaTitle), std::move(gachaInfoUrl)}));
}

}  // namespace game::scenes
