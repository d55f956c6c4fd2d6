/*
 * Declares the object that fills the player's stores after the login and then settles what is
 * still owed to him. The title sequence awaits its public methods one after another, and each
 * shows its dialogs over the given parent. InitializeMarketplace depends on the data that
 * RequestUserData has fetched, and it passes this object on as the delegate whose OnRestore
 * receives restored purchases.
 */
#pragma once

#include "data/view/UIPlacementIconModel.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "remote/account/UserModels.h"
#include "remote/economy/ShopModels.h"
#include "usecases/ads/UnreceivedRewards.h"

namespace game {
class CodeBlockObserver;
}
namespace game::data {
class InGameNoticeDataCache;
class UserCharacters;
class UserDungeons;
class UserFormations;
class UserFriendParameters;
class UserFundPasses;
class UserOrnaments;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
class UserPictureBooks;
class UserQuickDigs;
}  // namespace game::data
namespace game::remote {
class FormationRemoteLogic;
class FriendRemoteLogic;
class ShopRemoteLogic;
class UserRemoteLogic;
}  // namespace game::remote
namespace game::ui {
class RZUIViewController;
struct ICommonConfirmDialogPlayer;
}  // namespace game::ui
namespace game::usecases {
struct FormationLocalStoreInfo;
}

namespace game::screens {

struct ICommonWireFrame;

// Fills the player's data after a login. Before the map opens, it brings what he has paid for, with money or
// with ads, to an end that the last run has left open. The given screen is the one that all of this lies
// over.
class UserDataLoadSequence : public Object, public Implements<usecases::IShopRestoreDelegate> {
public:
    using Parent = Ptr<ui::RZUIViewController>;
    using Routes = Ptr<ICommonWireFrame>;

    // Until this has stored the full answer, InitializeMarketplace can't get past its wait, and if
    // it fails only the token ends that wait.
    virtual Task<> RequestUserData(CodeBlockObserver& codeBlock, CancellationToken token);
    // Fetches the formations alone. The result is true whenever there is one, since a failure
    // arrives as an exception and not as false.
    Task<bool> RequestUserFormationData(CancellationToken token);
    // Whatever goes wrong with the shop, the player hears of it and the game goes on.
    virtual Task<> InitializeMarketplace(Parent parent, Routes commonWireFrame,
                                         Ptr<ui::ICommonConfirmDialogPlayer> commonConfirmDialogPlayer,
                                         CancellationToken token);
    // This and the next method differ only in the restore they start. Maintenance errors reach the
    // caller, while other application errors are logged and end inside.
    virtual Task<> RestoreShopIAARewards(Parent parent, Routes commonWireFrame, CancellationToken token);
    virtual Task<> RestoreOldShopIAARewards(Parent parent, Routes commonWireFrame, CancellationToken token);
    // Sends no request unless the stored passes say that a reward can be received.
    virtual Task<> ReceiveLastMonthDigMileageRewards(Parent parent, Routes commonWireFrame,
                                                     CancellationToken token);
    // Called back during the marketplace setup. It updates the stores at once but opens no dialog,
    // so it never waits for the player. The result must carry a UserParameter.
    void OnRestore(const remote::ShopPurchasePostDefaultModel& result) override;

private:
    using Rewards = std::vector<std::optional<data::ObtainItemEntryModel>>;
    using Restored = usecases::IAARestoreShopRewards::Restored;

    Task<> RequestDataAll(CancellationToken token);
    Task<> RequestFriendList(CancellationToken token);
    void PutFormations(std::vector<data::UserFormation> formations);
    // Owns the task it is given and awaits it itself, which is why errors of the restore can be
    // handled there.
    Task<> ShowAdRewards(Task<Restored> restore, Parent parent, Routes commonWireFrame);
    // Rewards and title come by value because the coroutine needs them after it has been
    // suspended, when a reference to a caller's temporary could dangle.
    Task<> ShowItemObtain(Parent parent, Routes commonWireFrame, Rewards rewards, int addPresentNum,
                          std::string title);

    // Being empty is a signal of its own: no full answer has arrived yet.
    std::optional<remote::UserDataGetDefaultModel> _userDataGetDefaultModel;  // the latest
    // Filled by OnRestore, and cleared at the start of each marketplace setup and again when its
    // dialogs begin.
    std::vector<remote::ShopPurchasePostDefaultModel> _restoreResult;

    Inject<data::UserDungeons> _dungeons;
    // Without this setter the whole marketplace step is skipped. Without the status getter below,
    // no purchase counts as deferred.
    Inject<usecases::IMarketplaceSetter> _marketplaceSetter{Optional};
    Inject<usecases::IShopStatusGetter> _shopStatusGetter{Optional};
    Inject<remote::UserRemoteLogic> _userRemoteLogic;
    Inject<remote::FriendRemoteLogic> _friendRemoteLogic;
    Inject<remote::ShopRemoteLogic> _shopRemoteLogic;
    Inject<remote::FormationRemoteLogic> _formationRemoteLogic;
    Inject<usecases::DisplayObtainInfoTranslator> _displayObtainInfoTranslator;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::UserFormations> _userFormations;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
    Inject<data::UserPictureBooks> _userPictureBooks;
    Inject<data::UserFriendParameters> _userFriendParameters;
    Inject<net::LocalDataSaveAndLoader<usecases::FormationLocalStoreInfo>> _formationLocalStorage;
    Inject<data::InGameNoticeDataCache> _inGameNotices;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<data::UserQuickDigs> _userQuickDigs;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<services::IEcosystemAnalyzer> _ecosystemAnalyzer;
    Inject<usecases::IAARestoreShopRewards> _iaaRestoreShopRewards;
};

}  // namespace game::screens
