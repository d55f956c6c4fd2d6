#pragma once

#include "remote/economy/GachaModels.h"
#include "screens/gacha/GachaConfirm.h"
#include "screens/worldmap/InventoryRoom.h"

namespace game::data {
class UserItems;
class UserManager;
struct IAccountGetter;
}  // namespace game::data
namespace game::services {
struct ICommonUserPropertiesSetter;
struct IEcosystemAnalyzer;
struct IGachaAnalyzer;
struct IIAAAnalyzer;
struct SSVVerificationData;
}  // namespace game::services
namespace game::ui {
struct IIAAPlayFailedDialogPlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class AdvertisingCore;
class GachaDrawChecker;
class GachaPlayResultUseCase;
struct GachaPlayParam;
}  // namespace game::usecases

namespace game::screens {

class GachaViewModelTranslator;

// From a draw button to the performance: the player agrees or watches an advertisement, then the server is
// asked. He stays where he is when he declines, and when the server refuses, which he is told.
class GachaDrawSequence final : public Object {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    // The parameter says what the button does. A paid button can't be used any more from the request on.
    Task<> Draw(Parent parent, usecases::GachaPlayParam param, std::function<void()> disableButton);

private:
    using Result = std::optional<remote::GachaDrawResultModel>;
    using Verification = std::optional<services::SSVVerificationData>;

    Task<Result> NormalGachaPlaySequence(Parent parent, usecases::GachaPlayParam param,
                                         std::function<void()> disableButton);
    Task<Result> AdGachaPlaySequence(Parent parent, usecases::GachaPlayParam param);
    Task<Result> Request(Parent parent, bool isTicket, Task<remote::GachaDrawResultModel> request);
    Task<bool> WarnOfEnd(Parent parent, usecases::GachaPlayParam param);
    Task<Verification> WatchOrSkipAd(Parent parent, std::string gachaId, bool isAdSkip);
    Task<Verification> PlayAd(Parent parent, std::string gachaId);

    Inject<usecases::GachaPlayResultUseCase> _useCase;
    Inject<IGachaWireFrame> _gachaWireFrame;
    Inject<GachaDrawWarningDialogPlayer> _gachaDrawWarningDialogPlayer;
    Inject<ui::IUILoading> _uiLoading;
    Inject<ui::IIAAPlayFailedDialogPlayer> _iaaPlayFailedDialogPlayer;
    Inject<usecases::AdvertisingCore> _advertisingCore;
    Inject<usecases::GachaDrawChecker> _gachaDrawChecker;
    Inject<data::IAccountGetter> _accountGetter;
    Inject<GachaViewModelTranslator> _viewModelTranslator;
    Inject<data::UserManager> _userManager;
    Inject<data::UserItems> _userItems;
    Inject<data::MstConst> _mstConst;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<services::IGachaAnalyzer> _gachaAnalyzer;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
    Inject<services::IIAAAnalyzer> _iaaAnalyzer;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    InventoryRoom _inventoryRoom;
};

}  // namespace game::screens
