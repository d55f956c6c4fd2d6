/*
 * Plays the detail screens for new characters and ornaments, and the dialogs for rewards that
 * couldn't be received. Both PlayDiscovery overloads open one status detail after another and wait
 * for each before the next, but they treat cancellation differently. The lazy player holds the
 * user's characters and ornaments, looks up the rank when it is played, and passes a single entry
 * to the second overload. The warning dialogs all go through Show, and Explain picks one of them
 * by the type of the exception.
 */
#include "screens/windows/NewGetDiscoveryPlayer.h"

#include "data/user/OwnedCopies.h"
#include "data/view/StatusDetailModels.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "platform/task/Waits.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/battles/ResultInfos.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

// What is new

namespace {

// Can be created before the player owns the item, since the id is looked up in PlayDiscovery and
// not in the constructor.
class NewGetLazyDiscoveryPlayer final : public usecases::INewGetLazyDiscoveryPlayer {
public:
    NewGetLazyDiscoveryPlayer(Ptr<data::UserCharacters> userCharacters,
                              Ptr<data::UserOrnaments> userOrnaments,
                              Ptr<NewGetDiscoveryPlayer> newGetDiscoveryPlayer)
        : _userCharacters(userCharacters),
          _userOrnaments(userOrnaments),
          _newGetDiscoveryPlayer(newGetDiscoveryPlayer) {}

    Task<> PlayDiscovery(Ptr<ui::RZUIViewController> viewController,
                         DioramaPlacementType dioramaPlacementType, std::string uniqueId,
                         CancellationToken token) override {
        const int rank = RankOf(dioramaPlacementType, uniqueId);
        // Nothing is owned under this id, or the type is neither character nor ornament: no screen
        // opens, and the caller gets an empty task.
        if (rank < 0) return {};
        // The rank travels in the entry's ExplorerUpEffectOption. The vector is passed by value,
        // so the coroutine owns it after this method has returned.
        return _newGetDiscoveryPlayer->PlayDiscovery(
            viewController, std::vector{NewGetDiscoveryEntryModel{dioramaPlacementType, uniqueId, {rank}}},
            token);
    }

private:
    // -1: the player has none with the id.
    int RankOf(DioramaPlacementType type, const std::string& uniqueId) const {
        // Generic because the two holders are different types; it needs just Get and a record with
        // a Rank.
        const auto rankIn = [&](const auto& owned) {
            const auto record = owned.Get(uniqueId);
            return record ? record->Rank : -1;
        };
        if (type == DioramaPlacementType::Character) return rankIn(*_userCharacters);
        if (type == DioramaPlacementType::Ornament) return rankIn(*_userOrnaments);
        return -1;
    }

    Ptr<data::UserCharacters> _userCharacters;
    Ptr<data::UserOrnaments> _userOrnaments;
    Ptr<NewGetDiscoveryPlayer> _newGetDiscoveryPlayer;
};

// Both overloads build their options here, so a discovery looks the same from either, with the
// favourite control disabled.
data::StatusDetailEffectOption Discovery(int64_t rank) {
    return {.IsDiscovery = true, .IsDisableFavorite = true, .ExplorerUpEffectOption = {rank}};
}

}  // namespace

std::shared_ptr<usecases::INewGetLazyDiscoveryPlayer> NewGetDiscoveryPlayer::CreateLazyPlayer() {
    return std::make_shared<NewGetLazyDiscoveryPlayer>(_userCharacters, _userOrnaments, this);
}

Task<> NewGetDiscoveryPlayer::PlayDiscovery(Parent parent, std::vector<data::ObtainItemEntryModel> entries,
                                            CancellationToken token) {
    for (const auto& entry : entries) {
        co_await _commonWireFrame->ToStatusDetail(parent, entry.DetailEntryModel, Discovery(entry.Rank()));
        // Cancellation while a detail was open throws here, so the caller sees a cancelled task
        // and the remaining entries aren't shown.
        token.ThrowIfCancellationRequested();
        // Lets one turn of the update loop pass before the next detail opens.
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

Task<> NewGetDiscoveryPlayer::PlayDiscovery(Parent parent, std::vector<NewGetDiscoveryEntryModel> entries,
                                            CancellationToken token) {
    for (const auto& entry : entries) {
        // Checked before each entry, unlike above: a token that is already cancelled shows nothing
        // and the task completes normally.
        if (token.IsCancellationRequested()) co_return;
        co_await _commonWireFrame->ToStatusDetail(
            parent, _detailEntryModelCreator->CreateForPlacementFromUserId(entry.Type, entry.UniqueId),
            Discovery(entry.ExplorerUpEffectOption.GetBeforeExplorerPower));
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

// What couldn't be received

Task<> PresentDrawWarningDialogPlayer::Show(const char* key, Parent parent, bool isSwitchWindow) {
    ui::ConfirmDialogOptions options;
    options.isSwitchWindow = isSwitchWindow;
    options.flag = ui::CreateDialogFlag::None;
    // This is no coroutine, so key is read before the method returns and needn't live as long as
    // the dialog.
    return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(std::move(parent), Localization::Get(key),
                                                              std::move(options));
}
Task<> PresentDrawWarningDialogPlayer::ShowWarningOverLimitDialog(Parent parent, bool isSwitchWindow) {
    return Show("dlg_mes_present_receive_items_overflow", parent, isSwitchWindow);
}
Task<> PresentDrawWarningDialogPlayer::ShowWarningOverStaminaLimitDialog(Parent parent, bool isSwitchWindow) {
    return Show("dlg_mes_present_receive_stamina_overflow", parent, isSwitchWindow);
}
Task<> PresentDrawWarningDialogPlayer::ShowWarningOverTicketLimitDialog(Parent parent, bool isSwitchWindow) {
    return Show("dlg_mes_present_receive_ticket_overflow", parent, isSwitchWindow);
}
Task<> PresentDrawWarningDialogPlayer::ShowWarningExpiredDialog(Parent parent, bool isSwitchWindow) {
    return Show("dlg_mes_present_receive_expired", parent, isSwitchWindow);
}
Task<> PresentDrawWarningDialogPlayer::ShowWarningOverShareTicketLimitDialog(Parent parent,
                                                                             bool isSwitchWindow) {
    return Show("dlg_mes_present_receive_share_ticket_overflow", parent, isSwitchWindow);
}

// Rethrows the refusal to choose by its type, so it must not be null. As this isn't a coroutine,
// an exception that matches no handler leaves from the call itself and isn't stored in the
// returned task.
Task<> PresentDrawWarningDialogPlayer::Explain(std::exception_ptr refusal, Parent parent) {
    try {
        std::rethrow_exception(refusal);
    } catch (const net::PresentReceiveOutOfTermException&) {
        return ShowWarningExpiredDialog(parent);
    } catch (const net::ItemNotReceiveByOverLimitException&) {
        return ShowWarningOverLimitDialog(parent);
    } catch (const net::StaminaNotRecoveryByStaminaMaxException&) {
        return ShowWarningOverStaminaLimitDialog(parent);
    } catch (const net::TicketNotReceivedByOverLimitException&) {
        return ShowWarningOverTicketLimitDialog(parent);
    } catch (const net::ShareTicketNotReceivedByOverLimitException&) {
        return ShowWarningOverShareTicketLimitDialog(parent);
    }
}

}  // namespace game::screens
