/*
 * Gives access to several smaller groups of the player's data. The quest and ship methods go to
 * UserDataManager for theirs, while presents and scheduled contents are held in members of their
 * own classes. Quest lookups hand out the stored shared records, but presents and scheduled
 * contents are returned as copies.
 */
#include "data/user/UserHolders.h"

#include <algorithm>

#include "data/user/UserDataManager.h"
#include "framework/async/ExceptionHelper.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(Env)
namespace device {
RECORDS(AccountInfo)
}

std::vector<UserPresent> UserPresentGroups::GetCountPresents(int count) const {
    // Clamping keeps the iterator in range: 5 asked of 3 presents gives 3, and -1 gives none.
    const auto end = _userPresents.begin() + std::clamp(count, 0, static_cast<int>(_userPresents.size()));
    return {_userPresents.begin(), end};
}

RecordStore<UserFixedLocationQuest>& UserFixedLocationQuestses::Table() {
    return UserDataManager::GetInstance()->UserFixedLocationQuestData;
}
UserFixedLocationQuestses::Shared UserFixedLocationQuestses::Get(const std::string& id) const {
    auto quest = Table().Get(id);
    if (!quest && !id.empty()) CrashReporter::Log("NotFound UserFixedLocationQuestData [" + id + "]");
    return quest;
}
void UserFixedLocationQuestses::AddAndUpdate(const std::vector<UserFixedLocationQuest>& quests) {
    for (const auto& quest : quests) {
        // A known quest is overwritten inside its object, so holders of the shared pointer see the
        // new values.
        if (const auto held = Get(quest.Id)) {
            *held = quest;
        } else {
            Table().Set(quest.Id, UserFixedLocationQuest(quest));
        }
    }
}
UserFixedLocationQuestses::Shared UserFixedLocationQuestses::GetByFixedLcationQuestId(
    const std::string& previousQuestId) const {
    return Table().First(
        [&](const UserFixedLocationQuest& quest) { return quest.FixedLcationQuestId == previousQuestId; });
}

const HashMap<std::string, OtherShip>& UserOtherShips::GetAll() const {
    return UserDataManager::GetInstance()->OtherShips;
}

void UserFixedScheduleContents::Load(const Contents& contents) {
    if (contents.empty()) return;
    _fixedScheduleContents.Clear();
    // Contents with the schedule ids A, B, A form two groups: A with two in their given order, and
    // B with one.
    for (const auto& content : contents) _fixedScheduleContents[content.FixedScheduleId].push_back(content);
}
std::vector<UserFixedScheduleContents::Contents> UserFixedScheduleContents::GetAll() const {
    std::vector<Contents> all;
    for (const auto& [id, contents] : _fixedScheduleContents) all.push_back(contents);
    return all;
}

}  // namespace game::data
