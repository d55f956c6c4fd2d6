/*
 * Declares the requests a player's gacha screens can make. The list comes back as a
 * PrefetchHandler, while draws, rate pages and the saved selection come back as tasks.
 */
#pragma once

#include "remote/economy/GachaModels.h"
#include "remote/frame/PrefetchHandler.h"

namespace game::remote {

using IGachaListHandler = PrefetchHandler<GachaListGetDefaultModel>;

class GachaRemoteLogic : public Object {
public:
    // A failure is given to whoever asks for the list.
    virtual Ref<IGachaListHandler> RequestGachaListGet(CancellationToken token = {});
    virtual Task<GachaDrawPostDefaultModel> GachaDraw(std::string gachaId, std::string gachaButtonId,
                                                      bool isUseGeneralTicket, CancellationToken token = {});
    // isAdSkip has three states, so a caller that gives no value can be told apart from one that
    // passes false.
    virtual Task<GachaDrawPostDefaultModel> GachaDrawByAd(std::string gachaId, std::string gachaButtonId,
                                                          bool isUseGeneralTicket, std::string verificationId,
                                                          std::string verificationDigest,
                                                          std::optional<bool> isAdSkip,
                                                          CancellationToken token = {});
    virtual Task<std::string> GachaRateInfoPost(std::string gachaId, CancellationToken token = {});  // a page
    // Takes no token, so a caller cannot cancel the save through this interface.
    virtual Task<> SaveSelection(std::string gachaId, std::vector<std::string> selectableCharacterIds);
};

}  // namespace game::remote
