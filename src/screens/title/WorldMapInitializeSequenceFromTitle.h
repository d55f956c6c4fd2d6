/*
 * Declares the sequence from the title to the map and keeps the state its coroutines share.
 * OnTapTitle receives the title's view, callback and link checker, and the phases pass results on
 * through return values or members. The object is also an IInitializeWaiter, the kind that
 * WorldMapInitializer polls while it builds the map. That side waits in turn for login, master
 * data, tutorial check, world info, battle resume and assets, so a flag that is never raised holds
 * the map there until its token is cancelled.
 */
#pragma once

#include "data/master/MasterDataManifest.h"
#include "platform/container/Inject.h"
#include "platform/container/Kernel.h"
#include "platform/task/CompletionSource.h"
#include "remote/account/GameModels.h"
#include "screens/title/DownloadSequenceNotifier.h"
#include "screens/title/TitleContracts.h"
#include "usecases/login/LoginSequencer.h"
#include "usecases/login/TitleUseCases.h"
#include "world/map/IInitializeWaiter.h"

namespace game {
class CodeBlockObserver;
}
namespace game::assets {
struct IBannerManagement;
}
namespace game::data {
class MstConst;
class MstTexts;
class NotifyInviteFriend;
class UserFundPasses;
struct IGameSessionStore;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::remote {
class AccountManager;
class ResourceRemoteLogic;
}  // namespace game::remote
namespace game::services {
struct IAppService;
struct IBasicAnalyzer;
struct ICommonUserPropertiesSetter;
struct IInviteAnalyzer;
struct IPerformanceEstimation;
// A fixed underlying type lets the enum be declared without its values. The definition has to name
// the same uint16_t, or the two declarations conflict.
enum class SpecEstimation : uint16_t;
}  // namespace game::services
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
struct IWorldMapResourceSource;
struct VignetteSortFilterSettingSaveLoad;
}  // namespace game::ui
namespace game::usecases {
class AdvertisingCore;
class DuelBattleHandlerCache;
class GameSettingUseCase;
class GdprConsentHandler;
class InviteEntryUseCase;
}  // namespace game::usecases
namespace game::world {
class FixQuestUpdateNotifier;
class WorldMapInfoRequester;
}  // namespace game::world

namespace game::screens {

class HomeContentMissionDataCache;
class UserDataLoadSequence;
struct IAssetDownloader;
struct ICommonWireFrame;
struct IConnectionEnvRetrySetter;
struct IInviteFriendDialog;
struct IMasterDataDownloader;
struct IResumeDuelBattleSequencer;
struct IResumeInGameSequencer;
struct IVersionNoticeDialog;
struct IWorldMapWireFrame;

// Leads from the tap on the title to the world map, into a battle that was interrupted, or to the form of a
// new player. The map is built meanwhile, and both wait for each other.
// Each phase has a source file of its own.
class WorldMapInitializeSequenceFromTitle final
    : public Object,
      public Implements<IInitializable, IWorldMapInitializeSequenceDelegate, world::IInitializeWaiter> {
public:
    void Initialize() override;
    void OnTapTitle(Ptr<ITitleView> titleView, std::function<void()> onTitleLoadEnd,
                    Ptr<ITitleAutoDataLinkChecker> titleAutoDataLinkChecker) override;
    // Fixed for this waiter. On true, WorldMapInitializer loads the navigation meshes, and it
    // passes the value on when it sets up the clouds from the login data.
    bool FromTitle() const override { return true; }

private:
    using LoginResult = usecases::LoginResult;

    // From the tap to the map. The observers outlive all calls.
    Task<> DoSequence(CancellationToken token);
    Task<> WaitForTap(CancellationToken token);
    Task<> StartGame(CancellationToken token);
    // A coroutine stores a reference parameter as a reference and copies nothing. Whoever passes
    // an observer must hold it until the returned task has ended, here and in the other phases
    // that take one.
    Task<> ComeAboard(CodeBlockObserver& observer, CancellationToken token);
    Task<> ReadCharts(CodeBlockObserver& observer, CodeBlockObserver& titleLoading, CancellationToken token);
    bool IsNewPlayer() const;
    Task<> ToMembershipForm(CancellationToken token);
    Task<> SettleRewards(CodeBlockObserver& observer, CancellationToken token);
    Task<> DownloadAssets(CodeBlockObserver& observer, CodeBlockObserver& titleLoading,
                          CancellationToken token);
    Task<bool> ResumeBattle(CancellationToken token);  // true when the player is on his way there
    Task<> EnterWorldMap();
    // Takes a stored exception because co_await is not allowed inside a catch block. A caller can
    // keep the failure with std::current_exception, leave the block and await the handling
    // afterwards.
    Task<> HandleFailure(std::exception_ptr failure);
    Task<> OfferToDeletePlayer();
    void EndTitleLoad() const;
    void SaveTitleInfo() const;

    // What the server has, and what of it is here
    void CheckLowSpecIfNecessary();
    void DoPrepareResourceAndBannerInitialize();
    Task<> PrepareResource(CancellationToken token);
    Task<> CompareResources(CancellationToken token);
    // The manifest comes by value, so the coroutine owns it across suspensions.
    Task<> PreLoadMaster(data::MasterDataManifest manifest, CancellationToken token);
    Task<> PreLoadAssets(CancellationToken token);
    Task<> LoadMasterData(CancellationToken token);
    Task<> DoMasterDownloadSequence(CodeBlockObserver& titleLoading, CancellationToken token);
    Task<> DoRemoteAssetPreloadSequence(CancellationToken token);

    // The login
    Task<LoginResult> DoLoginSequence(CodeBlockObserver& observer, CancellationToken token);
    Task<> PrePostWorldMapInfo(CancellationToken token);
    void DoPostProcess(CodeBlockObserver& observer);

    // What the player is told and asked after it
    Task<> DoCheckVersionSequence(LoginResult loginResult);
    Task<> StartAnalytics(CodeBlockObserver& observer, CancellationToken token);
    void SetCommonUserPropertiesOnLogin();
    Task<> DoCheckInvitationSequence(LoginResult loginResult);
    Task<> CheckInviteFriend();
    Task<> AcceptInvitation(std::string inviteCode);

    // A step of the current phase, as long as the work takes.
    template <class Work>
    auto Step(std::string key, Work work) -> std::invoke_result_t<Work> {
        // The returned object stays in the coroutine frame until the work has finished or thrown,
        // which makes the step last as long as the work. Without the variable it would be
        // destroyed before the work begins.
        const auto step = _notifier->StartSubStep(std::move(key));
        // The work is a by-value parameter, so a lambda and its captures stay alive in the frame
        // while its task is suspended. The result passes through unchanged: work that returns
        // Task<bool> makes Step return Task<bool>.
        co_return co_await work();
    }

    // Members and not locals, so that the tap handler and separate coroutines can reach the same
    // signal.
    CompletionSource<> _tapped, _resourcesPrepared, _loggedIn;
    Ptr<ITitleView> _titleView;
    // Empty until a callback is assigned. Calling an empty std::function throws
    // std::bad_function_call, so code that can run before the tap has to test it.
    std::function<void()> _onTitleLoadEnd;
    Ptr<ITitleAutoDataLinkChecker> _titleAutoDataLinkChecker;
    remote::ResourceMasterGetDefaultModel _resourceMasterGet;
    remote::ResourceAssetGetDefaultModel _resourceAssetGet;
    bool _isPreLoadMasterData = false;  // the tables here are the server's

    // Many of the injected types are only declared above, which is enough to hold the member. A
    // source file that calls through one needs the full definition.
    Inject<assets::IBannerManagement> _bannerManager;
    Inject<IMasterDataDownloader> _masterDataDownloader;
    Inject<remote::ResourceRemoteLogic> _resourceRemoteLogic;
    Inject<IAssetDownloader> _assetDownloader;
    Inject<services::IAppService> _appService;
    Inject<IConnectionEnvRetrySetter> _connectionEnvRetrySetter;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<remote::VersionNoticeDataLocal> _versionNotice;
    Inject<IVersionNoticeDialog> _versionNoticeDialog;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<world::WorldMapInfoRequester> _worldMapInfoRequester;
    Inject<IInviteFriendDialog> _inviteFriendDialog;
    Inject<usecases::TitleInfoStorage> _titleInfoStorage;
    Inject<ui::IWorldMapResourceSource> _worldMapResourceSource;
    Inject<UserDataLoadSequence> _userDataLoadSequence;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<data::IGameSessionStore> _gameSessionStore;
    Inject<IResumeInGameSequencer> _resumeInGame;
    Inject<IResumeDuelBattleSequencer> _resumeDuelBattle;
    Inject<usecases::LoginSequencer> _loginSequencer;
    Inject<net::LocalDataSaveAndLoader<ui::VignetteSortFilterSettingSaveLoad>> _sortFilterSettings;
    Inject<usecases::InviteEntryUseCase> _inviteEntry;
    Inject<data::NotifyInviteFriend> _noticeInviteFriend;
    // Step calls this one inside the header, so its definition is included above. A forward
    // declaration would not compile there.
    Inject<IDownloadSequenceNotifier> _notifier;
    Inject<data::MstTexts> _mstTexts;
    Inject<data::MstConst> _mstConst;
    Inject<remote::AccountManager> _accountManager;
    Inject<ui::ITutorialTrigger> _tutorial;
    Inject<ui::ITutorialFreeTrigger> _tutorialFree;
    Inject<services::IBasicAnalyzer> _basicAnalyzer;
    Inject<services::IInviteAnalyzer> _inviteAnalyzer;
    Inject<services::ICommonUserPropertiesSetter> _commonUserProperties;
    Inject<usecases::GameSettingUseCase> _gameSettings;
    Inject<services::IPerformanceEstimation> _performanceEstimation;
    Inject<world::FixQuestUpdateNotifier> _fixQuestUpdateNotifier;
    Inject<usecases::AdvertisingCore> _advertisingCore;
    Inject<HomeContentMissionDataCache> _missionDataCache;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<usecases::GdprConsentHandler> _gdprConsentHandler;
    Inject<usecases::DuelBattleHandlerCache> _duelBattleHandlers;
    Inject<IWorldMapWireFrame> _worldMapWireFrame;
};

}  // namespace game::screens
