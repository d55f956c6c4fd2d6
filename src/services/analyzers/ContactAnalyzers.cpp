/*
 * Turns what happens with advertisements, notices and invitations into events. Most calls are a
 * single Send with a fixed event name. Invitations do more: accepting one also stores the code and
 * the inviter as user properties, and creating a code is tracked with two further agents besides
 * the event.
 */
#include "services/analyzers/ContactAnalyzers.h"

#include "services/analytics/AdjustAgent.h"
#include "services/analytics/FirebaseAgent.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/LogHelpers.h"

namespace game::services {

void IAAAnalyzer::SendAdFullScreenContentOpened(const Text& adUnit, const Text& adSituation,
                                                const Text& adType, const Text& adNetwork,
                                                const Text& adClickResult) {
    // All five keys are in each event, since OrNull supplies a value even for a text that is none.
    Send("ads_click", {{"ad_unit", OrNull(adUnit)},
                       {"ad_situation", OrNull(adSituation)},
                       {"ad_type", OrNull(adType)},
                       {"ad_network", OrNull(adNetwork)},
                       {"ad_click_result", OrNull(adClickResult)}});
}
void IAAAnalyzer::SendAdFullScreenContentClosed(const Text& adUnit, const Text& adSituation,
                                                const Text& adType, const Text& adNetwork) {
    Send("ads_close", {{"ad_unit", OrNull(adUnit)},
                       {"ad_situation", OrNull(adSituation)},
                       {"ad_type", OrNull(adType)},
                       {"ad_network", OrNull(adNetwork)}});
}

void InGameNoticeAnalyzer::RequestInGameNotice(const std::string& noticeId, const std::string& noticeText,
                                               bool push) {
    Send("ign_infomation", {{"ign_id", noticeId}, {"ign_text", noticeText}, {"ign_push", push}});
}

void InviteAnalyzer::RequestInviteAccept(const std::string& inviterUserId, const std::string& userId,
                                         const std::string& inviteCode) {
    Send("invitation_receipt",
         {{"invitation_code", inviteCode}, {"inviter_user_id", inviterUserId}, {"invitee_user_id", userId}});
    // The user properties follow the event in a block of their own. CommonUserPropertiesSetter
    // writes both with the set-once call, so a second acceptance sends its event again but leaves
    // the first code and inviter in place.
    AnalyticsExceptionExtension::TryCatch([&] {
        _commonUserPropertiesSetter->SetInvitationCode(inviteCode);
        _commonUserPropertiesSetter->SetInviterUserId(inviterUserId);
    });
}

void InviteAnalyzer::RequestCreateInviteCode(const std::string& inviteCode, const std::string& userId) {
    // Creating a code is reported three times: to the attribution agent, as an event, and to the
    // app platform agent. Only the event carries the code and the user; the agents get the bare
    // name "invite".
    AnalyticsExceptionExtension::TryCatch([&] { AttributionAgent().Track("invite"); });
    Send("friend_invitation", {{"invitation_code", inviteCode}, {"invite_user_id", userId}});
    AnalyticsExceptionExtension::TryCatch([&] { AppPlatformAgent().Track("invite"); });
}

void InviteAnalyzer::RequestInvitationTutorial(const std::string& inviterUserId, const std::string& userId,
                                               const std::string& inviteCode) {
    Send("invitation_tutorial",
         {{"invitation_code", inviteCode}, {"inviter_userId", inviterUserId}, {"invitee_user_id", userId}});
}

}  // namespace game::services
