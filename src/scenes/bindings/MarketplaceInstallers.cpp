/*
 * Binds the marketplace list page in two steps. The public installer only ties the list's view
 * controller to a page installer, and that one binds what the page works with, along with
 * factories for its menu and two confirmation windows.
 */
#include "scenes/bindings/MarketplaceInstallers.h"

#include "screens/marketplace/MarketplaceInventoryObtainConfirm.h"
#include "screens/marketplace/MarketplaceListPresenter.h"
#include "screens/marketplace/MarketplaceMenu.h"
#include "screens/marketplace/MarketplaceObtainConfirm.h"
#include "screens/windows/PurchaseDialogs.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/shop/MarketplaceListUseCase.h"

namespace game::scenes {

using namespace screens;

// Declared here and not in the header, since only the page factory below names it.
class MarketplaceListPageInstaller final : public Installer {
public:
    void InstallBindings() override {
        BindWithInterfaces<MarketplaceListViewController, MarketplaceListPresenter,
                           MarketplaceItemViewModelCreator, PurchaseDialogs, usecases::MarketplaceListUseCase,
                           usecases::MarketplaceMenuUseCase,
                           usecases::MarketplaceInventoryObtainConfirmUseCase>()
            .Cached();
        BindInterfaces<ui::UIViewControllerBlockControl<MarketplaceListViewController>>().Cached();
        // The windows get factories instead of shared instances, so that each can be made when it
        // is to be opened.
        BindFactory<MarketplaceMenuViewController>();
        BindFactory<MarketplaceObtainConfirmViewController>();
        BindFactory<MarketplaceInventoryObtainConfirmViewController>();
    }
};

void MarketplaceListPageFactoryInstaller::InstallBindings() {
    BindPageFactory<MarketplaceListViewController, MarketplaceListPageInstaller>();
}

}  // namespace game::scenes
