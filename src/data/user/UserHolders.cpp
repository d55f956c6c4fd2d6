#include "data/user/UserHolders.h"

#include <algorithm>

#include "data/user/UserDataManager.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(SavedAccountInfo, Env)

std::vector<UserPresent> UserPresentGroups::GetCountPresents(int count) const {
    const auto end = _userPresents.begin() + std::clamp(count, 0, static_cast<int>(_userPresents.size()));
    return {_userPresents.begin(), end};
}

RecordStore<UserFixedLocationQuest>& UserFixedLocationQuestses::Table() {
    return UserDataManager::GetInstance()->UserFixedLocationQuestData;
}
void UserFixedLocationQuestses::AddAndUpdate(const std::vector<UserFixedLocationQuest>& quests) {
    for (const auto& quest : quests) {
        if (const auto held = Get(quest.Id)) {
            *held = quest;
        } else {
            Table().Set(quest.Id, quest);
        }
    }
}
UserFixedLocationQuestses::Shared UserFixedLocationQuestses::GetByFixedLcationQuestId(
    const std::string& previousQuestId) const {
    return Table().First(
        [&](const UserFixedLocationQuest& quest) { return quest.FixedLcationQuestId == previousQuestId; });
}

void UserFixedScheduleContents::Load(const Contents& contents) {
    if (contents.empty()) return;
    _fixedScheduleContents.Clear();
    for (const auto& content : contents) _fixedScheduleContents[content.FixedScheduleId].push_back(content);
}
std::vector<UserFixedScheduleContents::Contents> UserFixedScheduleContents::GetAll() const {
    std::vector<Contents> all;
    for (const auto& [id, contents] : _fixedScheduleContents) all.push_back(contents);
    return all;
}

}  // namespace game::data
