/*
 * Declares one interface and one analyzer for each of the three subjects, so that a caller depends
 * only on the one it needs. Only the invitation analyzer has a dependency of its own, the setter
 * of user properties.
 */
#pragma once

#include <optional>

#include "services/analyzers/Analyzer.h"

// Advertisements, notices and invitations.
namespace game::services {

// Declared by name only, so that users of this header don't pull in the setter's. The source file
// that calls it includes the definition.
struct ICommonUserPropertiesSetter;

struct IIAAAnalyzer {
    using Text = std::optional<std::string>;  // none is sent as such

    virtual ~IIAAAnalyzer() = default;
    virtual void SendAdFullScreenContentOpened(const Text& adUnit, const Text& adSituation,
                                               const Text& adType, const Text& adNetwork,
                                               const Text& adClickResult) = 0;
    // Takes the texts of the opened event without the click result.
    virtual void SendAdFullScreenContentClosed(const Text& adUnit, const Text& adSituation,
                                               const Text& adType, const Text& adNetwork) = 0;
};

class IAAAnalyzer final : public Implements<Analyzer, IIAAAnalyzer> {
public:
    void SendAdFullScreenContentOpened(const Text& adUnit, const Text& adSituation, const Text& adType,
                                       const Text& adNetwork, const Text& adClickResult) override;
    void SendAdFullScreenContentClosed(const Text& adUnit, const Text& adSituation, const Text& adType,
                                       const Text& adNetwork) override;
};

struct IInGameNoticeAnalyzer {
    virtual ~IInGameNoticeAnalyzer() = default;
    // Push says whether the player has followed the notice's link.
    virtual void RequestInGameNotice(const std::string& noticeId, const std::string& noticeText,
                                     bool push) = 0;
};

class InGameNoticeAnalyzer final : public Implements<Analyzer, IInGameNoticeAnalyzer> {
public:
    void RequestInGameNotice(const std::string& noticeId, const std::string& noticeText, bool push) override;
};

struct IInviteAnalyzer {
    virtual ~IInviteAnalyzer() = default;
    // Here userId is the player who accepts, sent as the invitee. The arguments are all strings,
    // so the compiler doesn't notice a swap: the order is inviter, invitee, code, while
    // RequestCreateInviteCode takes the code first.
    virtual void RequestInviteAccept(const std::string& inviterUserId, const std::string& userId,
                                     const std::string& inviteCode) = 0;
    // Here userId is the player who invites, not the invitee as in the two other methods.
    virtual void RequestCreateInviteCode(const std::string& inviteCode, const std::string& userId) = 0;
    // Sends an event and nothing else; unlike RequestInviteAccept it leaves the user properties
    // alone.
    virtual void RequestInvitationTutorial(const std::string& inviterUserId, const std::string& userId,
                                           const std::string& inviteCode) = 0;
};

class InviteAnalyzer final : public Implements<Analyzer, IInviteAnalyzer> {
public:
    void RequestInviteAccept(const std::string& inviterUserId, const std::string& userId,
                             const std::string& inviteCode) override;
    void RequestCreateInviteCode(const std::string& inviteCode, const std::string& userId) override;
    void RequestInvitationTutorial(const std::string& inviterUserId, const std::string& userId,
                                   const std::string& inviteCode) override;

private:
    // Receives the code and the inviter when an invitation is accepted.
    Inject<ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
};

}  // namespace game::services
