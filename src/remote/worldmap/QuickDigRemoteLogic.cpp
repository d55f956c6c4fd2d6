/*
 * Carries out manual sharing, quick digs and the fetching of raid results. Each method sends one
 * request through net::DungeonApi or net::QuickDigApi and lets Ask apply the mapper named beside
 * it. The quick dig and raid mappers finish with WithPictureBook, which receives the new model,
 * the response and the fund pass data.
 */
#include "remote/worldmap/QuickDigRemoteLogic.h"

#include "remote/account/AccountManager.h"
#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct ManualShareMapper {
    // The response is taken by value so its dungeons can be moved out; the status is a small
    // optional value and is simply copied.
    static DungeonManualSharePostDefaultModel MapDungeonManualSharePostDefaultModel(
        data::DungeonManualSharePostDefaultResponse from) {
        return {.EnumQuestShareResultStatus = from.QuestShareResultStatus,
                .UserDungeon = std::move(from.UserDungeon),
                .ShareableId = std::move(from.ShareableId),
                .RemoveUserDungeons = std::move(from.RemoveUserDungeons)};
    }
};

struct QuickDigMapper {
    static QuickDigExecutePostDefaultModel MapQuickDigExecutePostDefaultModel(
        data::QuickDigExecutePostDefaultResponse from) {
        // Gathers the passes into one list before the model is built, since WithPictureBook takes
        // them as its last argument.
        auto fundPasses = std::move(from.SeasonFundPasses);
        // The explorer pass goes in front of the season passes: with seasons A and B and explorer
        // pass E the list is E, A, B. Without E it stays A, B.
        if (from.ExplorerPowerFundPass) fundPasses.insert(fundPasses.begin(), *from.ExplorerPowerFundPass);
        // The listed fields are moved out of from while from is also passed along, so
        // WithPictureBook must not rely on them there. A field that it needs from the response has
        // to stay unmoved.
        return WithPictureBook(
            QuickDigExecutePostDefaultModel{.UserParameter = std::move(from.UserParameter),
                                            .UserQuickDig = std::move(from.UserQuickDig),
                                            .AddUserCharacters = std::move(from.AddUserCharacters),
                                            .AddUserOrnaments = std::move(from.AddUserOrnaments),
                                            .UserItems = std::move(from.UserItems),
                                            .DisplayObtainInfos = std::move(from.DisplayObtainInfos),
                                            .DisplayObtainCoin = from.DisplayObtainCoin},
            from, fundPasses);
    }
};

struct WorldMapRaidResultMapper {
    static WorldMapRaidResultDefaultModel MapWorldMapRaidResultGetDefaultModel(
        data::DungeonRaidResultsPostDefaultResponse from) {
        // Missing scores become 0 through value_or, and HasRanking records whether both were
        // really present. With no score before and 500 after, the model holds 0 and 500 but
        // HasRanking is false, so the apparent gain of 500 is not to be read as progress.
        return WithPictureBook(
            WorldMapRaidResultDefaultModel{
                .UserDungeons = std::move(from.UserDungeons),
                .UserRaidDungeons = std::move(from.UserRaidDungeons),
                .UserParameter = std::move(from.UserParameter),
                .UserCharacters = std::move(from.UserCharacters),
                .UserOrnaments = std::move(from.UserOrnaments),
                .UserItems = std::move(from.UserItems),
                .DisplayObtainInfos = std::move(from.DisplayObtainInfos),
                .BeforeLeagueId = std::move(from.BeforeLeagueId),
                .AfterLeagueId = std::move(from.AfterLeagueId),
                .BeforeEventRaidScore = from.BeforeEventRaidScore.value_or(0),
                .AfterEventRaidScore = from.AfterEventRaidScore.value_or(0),
                .NextGoalScore = from.NextGoalScore.value_or(0),
                .HasRanking = from.BeforeEventRaidScore && from.AfterEventRaidScore},
            from, from.ExplorerPowerFundPass);
    }
};

}  // namespace

Task<DungeonManualSharePostDefaultModel> ManualShareRemoteLogic::ManualSharePost(
    std::string friendUserId, std::string shareableFriendId, std::string shareableId,
    CancellationToken token) {
    // The player's own id is read from AccountManager at the moment of the call, so the account
    // has to be set up by then. Callers pass only the friend and the shareable ids.
    return Ask(net::DungeonApi().DungeonManualSharePost(
                   {.UserId = AccountManager::GetInstance()->UserAccount().UserId,
                    .FriendUserId = std::move(friendUserId),
                    .ShareableFriendId = std::move(shareableFriendId),
                    .ShareableId = std::move(shareableId)},
                   {}, token),
               ManualShareMapper::MapDungeonManualSharePostDefaultModel);
}
Task<QuickDigExecutePostDefaultModel> QuickDigRemoteLogic::QuickDigExecutePost(bool isAdExecute,
                                                                               std::string verificationId,
                                                                               std::string verificationDigest,
                                                                               std::optional<bool> adSkipped,
                                                                               CancellationToken token) {
    // adSkipped is passed on as an optional, so "not given" stays distinct from false. The
    // verification strings are sent just as the caller gave them.
    return Ask(net::QuickDigApi().QuickDigExecutePost({.IsAdExecute = isAdExecute,
                                                       .VerificationId = std::move(verificationId),
                                                       .VerificationDigest = std::move(verificationDigest),
                                                       .AdSkipped = adSkipped},
                                                      {}, token),
               QuickDigMapper::MapQuickDigExecutePostDefaultModel);
}
Task<WorldMapRaidResultDefaultModel> WorldMapRaidResultRemoteLogic::ResultListGet(CancellationToken token) {
    // The request has no fields to fill, and it is a POST although the method is named Get.
    return Ask(net::DungeonApi().DungeonRaidResultsPost({}, {}, token),
               WorldMapRaidResultMapper::MapWorldMapRaidResultGetDefaultModel);
}

}  // namespace game::remote
