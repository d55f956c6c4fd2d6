#pragma once

#include "screens/windows/CommonWindow.h"
#include "screens/worldmap/InventoryRoom.h"
#include "usecases/home/QuickDigUseCases.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}
namespace game::usecases {
class PaymentDisableChecker;
class StaminaUpdateNotifier;
}  // namespace game::usecases

namespace game::screens {

class UILayoutQuickDig;
struct IHomeWireFrame;

struct QuickDigViewModel {
    bool CanExecuteWithStamina = false;
    bool CanClickStaminaButton = false;  // also to hear that today's digs are used up
    bool CanExecuteWithAd = false;
    std::string TitleText;
    std::string DescriptionText;
    std::string StaminaCostText;
    std::string RemainingCountText;  // for stamina, today
    std::string RemainingAdCount;
    bool ShowMonthlyPassBanner = false;
    std::string MonthlyPassBannerPath;
    bool CenterIllustration = false;
    bool ShowAdButtonBadge = false;
    bool ShowAdControls = false;
};

class QuickDigViewModelCreator final : public Object {
public:
    QuickDigViewModel CreateQuickDigViewModel(const usecases::QuickDigStatusResult& status) const;

private:
    Inject<data::MstConst> _mstConst;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
};

// Asks how the player wants to pay for a quick dig.
class QuickDigViewController final : public CommonWindow {
public:
    std::optional<usecases::QuickDigExecuteType> ExecuteType;  // none when he doesn't want to

protected:
    Task<> ViewDidLoad() override;

private:
    void RefreshView();
    Task<> PayWithStamina();
    Task<> Choose(usecases::QuickDigExecuteType type);  // unless there is no room for what he may find
    Task<> ToMonthlyPass();

    Inject<usecases::QuickDigUseCase> _useCase;
    Inject<QuickDigViewModelCreator> _viewModelCreator;
    Inject<usecases::StaminaUpdateNotifier> _staminaUpdateNotifier;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    Inject<data::MstConst> _mstConst;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<assets::IBannerSource> _bannerSource;
    InventoryRoom _inventoryRoom;
    Ptr<UILayoutQuickDig> _layout;
};

}  // namespace game::screens
