#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "world/manager/DungeonClueResult.h"

namespace game::data {
struct IAccountGetter;
}
namespace game::net {
class LocalFileManager;
struct ITimeProvider;
}  // namespace game::net
namespace game::services {
struct IAppService;
struct ICommonUserPropertiesSetter;
struct IIAAAnalyzer;
struct SSVVerificationData;
}  // namespace game::services
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IIAAPlayFailedDialogPlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class AdvertisingCore;
class PaymentDisableChecker;
class WorldMapInGameResultUseCase;
}  // namespace game::usecases
namespace game::world {
class DungeonCandidateListCreator;
}

namespace game::screens {

class WorldMapInGameResultViewController;
struct IWorldMapWireFrame;

struct IClueRedraw {
    struct Drawn {
        // None when the player or the advertisement declined.
        std::shared_ptr<world::DungeonClueResult> Result;
        AutoReleaseHandle Loading;  // keeps touches off
    };
    virtual ~IClueRedraw() = default;
    virtual Task<Drawn> Draw(std::shared_ptr<const world::DungeonClueResult> before,
                             bool isControlCancel) = 0;
    virtual Task<> ShowAdSKipGuideIfNecessary() = 0;
};

// Has the server draw other clues, for which the player watches an advertisement.
class ClueRedraw final : public Object, public Implements<IClueRedraw> {
public:
    Task<Drawn> Draw(std::shared_ptr<const world::DungeonClueResult> before, bool isControlCancel) override;
    Task<> ShowAdSKipGuideIfNecessary() override;

private:
    bool IsAdSkipped() const;
    Task<> SkipAdvertisement(CancellationToken token);
    // None after a failure, which the player has been told of.
    Task<std::optional<services::SSVVerificationData>> WatchAdvertisement(CancellationToken token);
    Task<std::vector<data::UserClue>> Request(services::SSVVerificationData verification, bool isAdSkipped,
                                              CancellationToken token);

    Inject<WorldMapInGameResultViewController> _viewController;
    Inject<IWorldMapWireFrame> _worldMapWireFrame;
    Inject<usecases::AdvertisingCore> _advertisingCore;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
    Inject<usecases::WorldMapInGameResultUseCase> _mapInGameResultUseCase;
    Inject<world::DungeonCandidateListCreator> _dungeonCandidateListCreator;
    Inject<data::IAccountGetter> _accountGetter;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<net::LocalFileManager> _localFileManager;
    Inject<services::IAppService> _appInterface;
    Inject<services::IIAAAnalyzer> _iaaAnalyzer;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
    Inject<ui::IIAAPlayFailedDialogPlayer> _iaaPlayFailedDialogPlayer;
    Inject<ui::IUILoading> _uiLoading;
};

}  // namespace game::screens
