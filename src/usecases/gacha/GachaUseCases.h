/*
 * Declares the requests behind the gacha screens: drawing, listing, saving a pickup selection and
 * fetching the rates page. Drawing and listing also write to the player's data, while the other
 * two hand their arguments to GachaRemoteLogic and return its task unchanged. All of them are
 * asynchronous, so their results and failures reach the caller when the task is awaited.
 */
#pragma once

#include "data/user/DataChangeNotifier.h"
#include "platform/container/Inject.h"
#include "remote/economy/GachaRemoteLogic.h"

namespace game::data {
class UserCharacters;
class UserItems;
class UserOrnaments;
}  // namespace game::data
namespace game::world {
struct IWorldMapCheckBadgeRequesterReset;
}

// What the screens of the gachas ask the server.
namespace game::usecases {

class GrantReceiver;

// Draws, and puts what was drawn into the player's data. Other screens hear of the characters and ornaments
// only when the performance had time to show them.
class GachaPlayResultUseCase final : public Object {
public:
    // The returned model carries the results, the buttons as the server answers them and the
    // effects of the grant; by then the grant has been received.
    Task<remote::GachaDrawResultModel> Draw(std::string gachaId, std::string gachaButtonId,
                                            bool isUseGeneralTicket, CancellationToken token);
    // Differs from Draw only in the request, which also carries the verification of the ad; the
    // answer is handled alike.
    Task<remote::GachaDrawResultModel> DrawByAd(std::string gachaId, std::string gachaButtonId,
                                                bool isUseGeneralTicket, std::string verificationId,
                                                std::string verificationDigest, std::optional<bool> isAdSkip,
                                                CancellationToken token);

private:
    // Takes the request as a task, so that both kinds of draw share the steps after it.
    Task<remote::GachaDrawResultModel> CommonSequence(Task<remote::GachaDrawPostDefaultModel> request);
    // Pauses both stores and schedules their resumption, so no caller has to resume them.
    void HoldNotifications() const;

    Inject<remote::GachaRemoteLogic> _gachaRemoteLogic;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<GrantReceiver> _grantReceiver;
    Inject<world::IWorldMapCheckBadgeRequesterReset> _worldMapCheckBadgeRequesterReset;
};

// Loads the gacha list through a handler that the caller chooses, and keeps the mileage item up to
// date.
class GachaTopUseCase final : public Object {
public:
    // A null handler is allowed and gives an empty model.
    Task<remote::GachaListGetDefaultModel> FetchList(Ptr<remote::IGachaListHandler> gachaListHandler,
                                                     CancellationToken token);

private:
    Inject<data::UserItems> _userItems;
};

class GachaSelectPickupUseCase final : public Object {
public:
    // Takes no cancellation token, so a caller can't cancel the save through this method. The ids
    // are passed on unchecked and unfiltered.
    Task<> RequestSaveSelection(std::string gachaId, std::vector<std::string> selectableCharacterIds) {
        return _gachaRemoteLogic->SaveSelection(std::move(gachaId), std::move(selectableCharacterIds));
    }

private:
    Inject<remote::GachaRemoteLogic> _gachaRemoteLogic;
};

class GachaDetailWebUseCase final : public Object {
public:
    // Nothing is cached here: each call makes a new request.
    Task<std::string> FetchGachaRateHtml(std::string gachaId, CancellationToken token) {
        return _gachaRemoteLogic->GachaRateInfoPost(std::move(gachaId), std::move(token));
    }

private:
    Inject<remote::GachaRemoteLogic> _gachaRemoteLogic;
};

}  // namespace game::usecases
