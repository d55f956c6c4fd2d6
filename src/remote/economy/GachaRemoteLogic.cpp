/*
 * Sends gacha requests and shapes the answers for the screens. A draw, with or without an ad, goes
 * through GachaDrawByAd, and its mapper spreads the records inside the draw results over separate
 * lists of characters, ornaments and items. The list request maps each gacha together with its
 * scene, which it looks up in the master data, so that data must be loaded before the answer
 * arrives. The rates come back as HTML text, and saving a selection gives no value.
 */
#include "remote/economy/GachaRemoteLogic.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

// Skips a record that is missing or empty, so the lists hold just real entries. It moves the
// record out but leaves the optional set, so call it once for each field.
template <class Record>
void AddPresent(std::vector<Record>& records, std::optional<Record>& record) {
    if (record && !record->IsEmpty()) records.push_back(std::move(*record));
}

struct GachaMapper {
    static GachaDrawPostDefaultModel MapGachaDrawPostDefaultModel(data::GachaDrawPostDefaultResponse from) {
        // DrawResults is copied on purpose: the loops below move the records out of the response,
        // and the model's own results must stay whole. Moving it here would leave the loops
        // nothing to read.
        GachaDrawPostDefaultModel model{.DrawResults = from.DrawResults,
                                        .GachaButtons = std::move(from.GachaButtons),
                                        .UserParameter = std::move(from.UserParameter),
                                        .UserMileagePointItem = std::move(from.UserMileagePointItem)};
        for (auto& result : from.DrawResults) {
            AddPresent(model.UserCharacters, result.UserCharacter);
            AddPresent(model.UserOrnaments, result.UserOrnament);
            AddPresent(model.UserItems, result.UserItem);
        }
        // A second pass, so that bonus ornaments come after the drawn ones. If the first result
        // has ornament A with bonus X and the second has ornament B, the list is A, B, X.
        for (auto& result : from.DrawResults) AddPresent(model.UserOrnaments, result.BonusUserOrnament);
        // Comes after the drawn items, so the ticket is the last entry in UserItems.
        if (from.UserTicketItem) model.UserItems.push_back(std::move(*from.UserTicketItem));
        // The model is moved away here, so anything that belongs in its lists must be added
        // before.
        return WithPictureBook(std::move(model), from, from.ExplorerPowerFundPass);
    }
    static GachaListGetDefaultModel MapGachaListGetDefaultModel(data::GachaListGetDefaultResponse from) {
        GachaListGetDefaultModel model{.UserGachaMileagePointItem = std::move(from.UserMileagePointItem)};
        for (auto& gacha : from.Gachas) model.Gachas.push_back(MapGachaModel(std::move(gacha)));
        return model;
    }
    // Html is a member and not a local variable, so without std::move the return would copy the
    // text.
    static std::string MapGachaRatePostDefaultModel(data::GachaRateInfoPostDefaultResponse from) {
        return std::move(from.Html);
    }

private:
    static GachaModel MapGachaModel(data::Gacha from) {
        // Braced initialisers run in the order written, so the scene is mapped from the full
        // record before GachaButtons is moved out of it. TitleFrameUrl takes its value from
        // BannerFrameUrl.
        return {.GachaId = from.GachaId,
                .Name = from.Name,
                .Description = from.Description,
                .TitleFrameUrl = from.BannerFrameUrl,
                .ItemBannerUrl = from.ItemBannerUrl,
                .BackgroundAssetName = from.BackgroundAssetName,
                .EffectAssetName = from.EffectAssetName,
                .CutInCharacterId = from.CutInCharacterId,
                .Priority = from.Priority,
                .StartAt = from.StartAtOffset(),
                .EndAt = from.EndAtOffset(),
                .GachaInfoUrl = from.InfoUrlWithSuffix(),
                .DioramaModel = MapGachaDioramaModel(from),
                .GachaButtons = std::move(from.GachaButtons),
                .EnableMileage = from.EnableMileage,
                .IsSelectable = from.IsSelectable};
    }
    // The scene and the choice are independent: a gacha without a vignette can still have
    // selectable items.
    static GachaDioramaModel MapGachaDioramaModel(const data::Gacha& from) {
        GachaDioramaModel model;
        if (from.Vignette) {
            model.GachaVignetteItems = from.Vignette->VignetteItems;
            const auto* diorama = data::Master<data::DioramaMasterData>().Get(from.Vignette->DioramaId);
            // An unknown or empty row leaves the pointer null while the vignette items stay
            // filled; IsItemBannerVisible then shows the banner, if there is one. The model does
            // not own the row, which must stay loaded as long as the model is used.
            if (diorama && !diorama->IsEmpty()) model.DioramaMasterData = diorama;
        }
        if (from.IsSelectable) model.SelectableItems = from.SelectableVignetteItems;
        return model;
    }
};

}  // namespace

// isAdSkip is passed on as an optional, so nullopt and false remain different in the request.
Task<GachaDrawPostDefaultModel> GachaRemoteLogic::GachaDrawByAd(
    std::string gachaId, std::string gachaButtonId, bool isUseGeneralTicket, std::string verificationId,
    std::string verificationDigest, std::optional<bool> isAdSkip, CancellationToken token) {
    return Ask(net::GachaApi().GachaDrawPost({.GachaId = std::move(gachaId),
                                              .GachaButtonId = std::move(gachaButtonId),
                                              .UseGeneralTicket = isUseGeneralTicket,
                                              .VerificationId = std::move(verificationId),
                                              .VerificationDigest = std::move(verificationDigest),
                                              .IsAdSkip = isAdSkip},
                                             {}, token),
               GachaMapper::MapGachaDrawPostDefaultModel);
}
Task<std::string> GachaRemoteLogic::GachaRateInfoPost(std::string gachaId, CancellationToken token) {
    return Ask(net::GachaApi().GachaRateInfoPost({.GachaId = std::move(gachaId)}, {}, token),
               GachaMapper::MapGachaRatePostDefaultModel);
}
// Takes no cancellation token, so a caller cannot cancel the request. The full choice goes in one
// list, and the gacha models a caller already holds are not changed.
Task<> GachaRemoteLogic::SaveSelection(std::string gachaId, std::vector<std::string> selectableCharacterIds) {
    return Ask(net::GachaApi().GachaSelectCharacterPost(
        {.GachaId = std::move(gachaId), .SelectedCharacterIds = std::move(selectableCharacterIds)}));
}

// A draw without an ad: both verification fields stay blank and the skip flag is sent as false,
// not left unset. Changes to the request or its mapping in GachaDrawByAd apply here as well.
Task<GachaDrawPostDefaultModel> GachaRemoteLogic::GachaDraw(std::string gachaId, std::string gachaButtonId,
                                                            bool isUseGeneralTicket,
                                                            CancellationToken token) {
    return GachaDrawByAd(std::move(gachaId), std::move(gachaButtonId), isUseGeneralTicket, {}, {}, false,
                         std::move(token));
}
// Gives a handler around the mapped task instead of the task itself, so callers get the list
// through the handler. This is the one request here that sets an API flag.
Ref<IGachaListHandler> GachaRemoteLogic::RequestGachaListGet(CancellationToken token) {
    return IGachaListHandler::Start(
        Ask(net::GachaApi().GachaListGet({}, APIRequestFlag::IgnoreQueueing, token),
            GachaMapper::MapGachaListGetDefaultModel),
        PrefetchFailure::Given);
}

}  // namespace game::remote
