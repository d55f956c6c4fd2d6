#pragma once

#include "data/user/PlayerGetters.h"
#include "platform/container/Inject.h"
#include "platform/object/Event.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/worldmap/QuickDigModels.h"
#include "usecases/common/Grants.h"

namespace game::data {
class MstConst;
class UserQuickDigs;
}  // namespace game::data
namespace game::remote {
class QuickDigRemoteLogic;
}

// Digs without a battle, for stamina or an ad.
namespace game::usecases {

struct IMarketplaceGetter;

ENUM(QuickDigExecuteType, Stamina, Ad);

struct QuickDigStatusResult {
    int CurrentStamina = 0;
    int StaminaCost = 0;
    int RemainingFreeCount = 0;  // for stamina
    int RemainingAdCount = 0;
    bool IsMonthlyPassActive = false;
    bool IsOldMonthlyPassActive = false;
    bool CanExecuteWithStamina = false;  // whether the stamina is enough or not
    bool CanExecuteWithAd = false;
};

struct QuickDigExecuteResult {
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    int DisplayObtainCoin = 0;
    data::ExplorerGetEffectModel ExplorerGetEffectModel;
};

struct QuickDigResult {
    int CoinAmount = 0;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    data::ExplorerGetEffectModel EffectModel;
};

class QuickDigUseCase final : public Object {
public:
    // What proves that an ad was watched goes to the server as it is.
    Task<QuickDigExecuteResult> ExecuteQuickDigAsync(QuickDigExecuteType executeType,
                                                     std::string verificationId,
                                                     std::string verificationDigest,
                                                     std::optional<bool> adSkipped, CancellationToken token);
    QuickDigStatusResult GetQuickDigStatus() const;

private:
    bool IsOldMonthlyPassActive() const;

    Inject<remote::QuickDigRemoteLogic> _quickDigRemoteLogic;
    Inject<data::MstConst> _mstConst;
    Inject<data::UserQuickDigs> _userQuickDigs;
    Inject<data::IStaminaGetter> _staminaGetter;
    Inject<IMarketplaceGetter> _marketplaceGetter;
    Inject<GrantReceiver> _grantReceiver;
};

// Digs with a bar that fills until the finds are there.
class QuickDigRootUseCase final : public Object {
public:
    Task<QuickDigResult> ExecuteQuickDigAsync(QuickDigExecuteType executeType, std::string verificationId,
                                              std::string verificationDigest, std::optional<bool> adSkipped,
                                              CancellationToken token);
    const ObservableValue<float>& CreateProgressReactiveProperty() const { return _progressProperty; }

private:
    Task<> AutoUpdateProgress(CancellationToken token);

    Inject<QuickDigUseCase> _quickDigUseCase;
    ObservableValue<float> _progressProperty;
};

class QuickDigBadgeUseCase final : public Object {
public:
    bool ShouldShowQuickDigBadge() const;  // an ad would still pay for one

private:
    Inject<data::UserQuickDigs> _userQuickDigs;
};

class QuickDigResultUseCase final : public Object {};

}  // namespace game::usecases
