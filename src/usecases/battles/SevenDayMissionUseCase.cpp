/*
 * Answers what the screens ask about the seven-day missions and sends the requests for them.
 * Nearly everything depends on the parameter store: while it holds no parameter, the queries about
 * the group fall back to harmless values. Requests go to the remote side, and their answers are
 * put into _userSevenDaysMissions, from which the later queries read.
 */
#include "usecases/battles/SevenDayMissionUseCase.h"

#include "data/master/MasterAccessors.h"
#include "data/user/UserMissions.h"
#include "net/serialize/TimeProvider.h"
#include "services/analyzers/MenuAnalyzers.h"

namespace game::usecases {

using namespace data;

std::string SevenDayMissionUseCase::GroupId() const {
    const auto& parameter = _parameterStore->Get();
    return parameter ? parameter->SevenDaysMissionGroupId : std::string();
}

// Depends only on there being a parameter. The end date plays no part, so callers check
// IsMissionPeriodOver separately.
bool SevenDayMissionUseCase::IsShowSevenDayMission() const { return _parameterStore->Get().has_value(); }
DateTimeOffset SevenDayMissionUseCase::GetEndDate() const {
    return IsShowSevenDayMission() ? _parameterStore->Get()->EndAtOffset() : DateTimeOffset::MinValue;
}
bool SevenDayMissionUseCase::IsMissionPeriodOver() const {
    // The exact moment of the end still belongs to the period. Without missions the end is
    // MinValue, so the period counts as over.
    return _timeProvider->TimeOffset() > GetEndDate();
}

std::string SevenDayMissionUseCase::GetButtonAssetKey() const {
    const auto* group =
        IsShowSevenDayMission() ? Master<SevenDaysMissionGroupMasterData>().Get(GroupId()) : nullptr;
    return group ? group->IconButtonAssetKey : std::string();
}

int SevenDayMissionUseCase::GetMostAdvancedDay() const {
    // Day 1 is the fallback, as days count from 1.
    return IsShowSevenDayMission() ? _userSevenDaysMissions->GetMostAdvancedDay(GroupId()) : 1;
}
std::vector<std::string> SevenDayMissionUseCase::GetReceivableMissionIdByDay(int day) const {
    if (!IsShowSevenDayMission()) return {};
    return _userSevenDaysMissions->GetReceivableMissionIdByDay(GroupId(), day);
}

std::optional<VignetteVariant> SevenDayMissionUseCase::GetRewardVignetteVariant(
    const std::string& sevenDayMissionId) const {
    // An unknown mission and one without a variant both give nullopt.
    const auto* mission = Master<SevenDaysMissionMasterData>().Get(sevenDayMissionId);
    return mission ? mission->VignetteVariant : std::nullopt;
}
const ClientPath* SevenDayMissionUseCase::GetChallengeClientPathId(
    const std::string& sevenDayMissionId) const {
    const auto* mission = Master<SevenDaysMissionMasterData>().Get(sevenDayMissionId);
    return mission && !mission->IsEmpty() ? Master<ClientPathMasterData>().Get(mission->ClientPathId)
                                          : nullptr;
}

Task<> SevenDayMissionUseCase::RequestMissionList(Ptr<remote::ISevenDayMissionListHandler> handler,
                                                  CancellationToken token) {
    auto response = co_await handler->Get(token);
    // Checked again after the await: an answer that arrives after cancellation is dropped and the
    // stored missions stay as they are.
    if (!token.IsCancellationRequested())
        _userSevenDaysMissions->Put(std::move(response.UserSevenDaysMissions));
}

Task<std::optional<SevenDayMissionUseCase::Received>> SevenDayMissionUseCase::RequestReceiveMission(
    std::vector<std::string> sevenDayMissionIds) {
    auto response = co_await _missionRemoteLogic->SevenDaysMissionReceivePost(sevenDayMissionIds);
    // Without a UserParameter nothing is granted, stored or sent to the analyzer.
    if (!response.UserParameter) co_return std::nullopt;
    // The callback holds references to this coroutine's ids, so it must run before the coroutine
    // ends.
    auto effects = _grantReceiver->Receive(GrantOf(response), services::EcosystemChangeReason::Mission, [&] {
        _sevenDaysMissionAnalyzer->SendSevenDayMissionComplete(sevenDayMissionIds, GroupId());
    });
    // Stored as a copy, and before the response is moved into the result on the next line.
    _userSevenDaysMissions->Put(response.UserSevenDaysMissions);
    co_return Received{std::move(response), std::move(effects)};
}

}  // namespace game::usecases
