/*
 * Sends the tutorial requests through net::TutorialApi and hands the results back as tasks or, for
 * the level-up characters, as a prefetch handler. A method builds the request, picks its flags and
 * passes the call to Ask, in some cases with a TutorialMapper function that moves the answer's
 * fields into a model. Where no mapper is given, the caller gets the server's own answer type, or
 * a task without a value. The methods keep nothing between calls.
 */
#include "remote/home/TutorialRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct TutorialMapper {
    static TutorialGetProgressGetDefaultModel MapTutorialGetProgressGetDefaultModel(
        data::TutorialGetProgressGetDefaultResponse from) {
        // The status is optional in the answer. When it is absent a default TutorialStatus takes
        // its place, so the caller gets default fields and no sign that the status was missing.
        auto status = std::move(from.TutorialStatus).value_or(data::TutorialStatus());
        return {.TutorialProgress = std::move(status.TutorialProgress),
                .ConfirmedFreeTutorials = std::move(status.ConfirmedFreeTutorials),
                .TutorialGachaMasterCharacterId = std::move(status.TutorialGachaMasterCharacterId)};
    }
    static TutorialSetProgressPostDefaultModel MapTutorialSetProgressPostDefaultModel(
        data::TutorialSetProgressPostDefaultResponse from) {
        // Calling value_or on the moved optional takes the strings over without a copy, and falls
        // back to a default InviteData when nobody was invited.
        auto invite = std::move(from.InviteData).value_or(data::InviteData());
        return {.InviteeUserId = std::move(invite.InviteeUserId),
                .InviterUserId = std::move(invite.InviterUserId),
                .InviteCode = std::move(invite.InviteCode)};
    }
    static TutorialAddLevelUpCharactersGetDefaultModel MapTutorialAddLevelUpCharactersGetDefaultModel(
        data::TutorialAddLevelUpCharactersGetDefaultResponse from) {
        // The initialiser names only the model's own field. The answer and its pass go along to
        // WithPictureBook, because the model also has an IPictureBookResponseModel part.
        return WithPictureBook(
            TutorialAddLevelUpCharactersGetDefaultModel{.UserCharacters = std::move(from.UserCharacters)},
            from, from.ExplorerPowerFundPass);
    }
};

}  // namespace

Task<TutorialGetProgressGetDefaultModel> TutorialRemoteLogic::TutorialGetProgressGet(
    CancellationToken token) {
    return Ask(net::TutorialApi().TutorialGetProgressGet({}, APIRequestFlag::IgnoreQueueing, token),
               TutorialMapper::MapTutorialGetProgressGetDefaultModel);
}
Task<TutorialSetProgressPostDefaultModel> TutorialRemoteLogic::TutorialSetProgressPost(
    std::string progress, CancellationToken token) {
    // IgnoreError is fixed here, whereas TutorialSetProgressFreePost leaves that choice to its
    // caller.
    return Ask(net::TutorialApi().TutorialSetProgressPost(
                   {.Progress = std::move(progress)},
                   APIRequestFlag::IgnoreQueueing | APIRequestFlag::IgnoreError, token),
               TutorialMapper::MapTutorialSetProgressPostDefaultModel);
}
Task<std::optional<TutorialGetProgressGetDefaultModel>> TutorialRemoteLogic::TutorialCompletedTutorialPost(
    CancellationToken) {
    // The token has no name and is not looked at, so cancelling changes nothing. Callers must test
    // the optional before reading it.
    co_return std::nullopt;
}
Task<data::TutorialEndInGameTutorialQuestPostDefaultResponse>
TutorialRemoteLogic::TutorialEndInGameTutorialQuestPost(std::string inGameTutorialQuestId,
                                                        CancellationToken token) {
    // The one request of this class that is sent with MustArrive.
    return Ask(net::TutorialApi().TutorialEndInGameTutorialQuestPost({.Id = std::move(inGameTutorialQuestId)},
                                                                     APIRequestFlag::MustArrive, token));
}
Task<data::TutorialAddLevelUpCharactersGetDefaultResponse>
TutorialRemoteLogic::TutorialAddRankupCharactersGet(CancellationToken token) {
    // Yields the same answer type that RequestAddLevelUpCharacterGet maps, but unmapped, so
    // WithPictureBook is not applied to it here.
    return Ask(net::TutorialApi().TutorialAddRankupCharactersGet({}, {}, token));
}
Task<data::TutorialAddFormationOrnamentsGetDefaultResponse>
TutorialRemoteLogic::TutorialAddFormationOrnamentsGet(CancellationToken token) {
    return Ask(
        net::TutorialApi().TutorialAddFormationOrnamentsGet({}, APIRequestFlag::IgnoreQueueing, token));
}

Task<> TutorialRemoteLogic::TutorialSetProgressFreePost(std::string progress, bool isIgnoreErrorWindow,
                                                        CancellationToken token) {
    // With true the request goes out with IgnoreQueueing and IgnoreError together; with false,
    // None adds nothing to IgnoreQueueing.
    const auto errors = isIgnoreErrorWindow ? APIRequestFlag::IgnoreError : APIRequestFlag::None;
    return Ask(net::TutorialApi().TutorialSetProgressFreePost(
        {.Progress = std::move(progress)}, APIRequestFlag::IgnoreQueueing | errors, token));
}
Ref<ITutorialAddLevelUpCharacterHandler> TutorialRemoteLogic::RequestAddLevelUpCharacterGet(
    CancellationToken token) {
    // The handler is returned instead of a task, and Given selects how it treats a failed request.
    return ITutorialAddLevelUpCharacterHandler::Start(
        Ask(net::TutorialApi().TutorialAddLevelUpCharactersGet({}, {}, token),
            TutorialMapper::MapTutorialAddLevelUpCharactersGetDefaultModel),
        PrefetchFailure::Given);
}

}  // namespace game::remote
