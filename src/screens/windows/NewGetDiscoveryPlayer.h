#pragma once

#include "data/view/DetailEntries.h"
#include "framework/settings/GameEnums.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/INewGetDiscoveryPlayer.h"

namespace game::data {
class UserCharacters;
class UserOrnaments;
}  // namespace game::data
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}
namespace game::usecases {
class DetailEntryModelCreator;
}

namespace game::screens {

struct ICommonWireFrame;

// One of the player's own.
struct NewGetDiscoveryEntryModel {
    DioramaPlacementType Type{};
    std::string UniqueId;
    data::ExplorerUpEffectOption ExplorerUpEffectOption;
};

// Shows the details of what is new, one after another.
class NewGetDiscoveryPlayer final : public Object, public Implements<INewGetDiscoveryPlayer> {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    // Finds its character or ornament when it plays.
    std::shared_ptr<usecases::INewGetLazyDiscoveryPlayer> CreateLazyPlayer() override;
    Task<> PlayDiscovery(Parent parent, std::vector<data::ObtainItemEntryModel> entries,
                         CancellationToken token) override;
    // A cancelled token only ends the row.
    Task<> PlayDiscovery(Parent parent, std::vector<NewGetDiscoveryEntryModel> entries,
                         CancellationToken token);

private:
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
};

// Tells why rewards couldn't be received. Each ends when its dialog has closed.
class PresentDrawWarningDialogPlayer final : public Object {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    Task<> ShowWarningOverLimitDialog(Parent parent, bool isSwitchWindow = false);
    Task<> ShowWarningOverStaminaLimitDialog(Parent parent, bool isSwitchWindow = false);
    Task<> ShowWarningOverTicketLimitDialog(Parent parent, bool isSwitchWindow = false);
    Task<> ShowWarningExpiredDialog(Parent parent, bool isSwitchWindow = false);
    Task<> ShowWarningOverShareTicketLimitDialog(Parent parent, bool isSwitchWindow = false);
    // Finds the dialog for the server's refusal. Any other failure is passed on.
    Task<> Explain(std::exception_ptr refusal, Parent parent);

private:
    Task<> Show(const char* key, Parent parent, bool isSwitchWindow);

    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
};

}  // namespace game::screens
