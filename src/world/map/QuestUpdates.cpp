#include "world/map/QuestUpdates.h"

#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "world/map/WorldMapNotices.h"

namespace game::world {

Task<> WorldMapQuestFlagsUpdater::RequestUpdateQuestFlags(bool isForceUpdate, CancellationToken token) {
    try {
        const auto news = co_await _updateQuestInfoRemoteLogic->WorldUpdateQuestInfoGet(std::move(token));
        auto& flags = *NotifyWorldMapFlags;
        if (isForceUpdate || news.IsRemoveQuest) flags.NeedQuestUpdateConfirm = news.IsRemoveQuest;
        if (isForceUpdate || news.IsEndRaidQuest) flags.IsEndRaidQuest = news.IsEndRaidQuest;
    } catch (const OperationCanceledException&) {
        throw;  // the caller would go on asking a server that is gone
    } catch (const std::exception&) {
        // The next question will tell.
    }
}

int FixedPositionQuestUpdateChecker::ListHash() const {
    const auto now = TimeProvider->TimeOffset();
    int count = 0;
    for (const auto& quest : FixedLocationQuests->GetAll()) count += quest.IsInPeriod(now);
    return count;
}

std::pair<int, std::string> WorldMapFreeQuestInfoGetter::GetFreeQuestParam(
    const std::string& areaId, const std::string& biomeName) const {
    const auto* quest = MstQuestDungeons->Get(data::EnumDungeonType::FreeQuest, areaId);
    const auto* parameter = quest && !quest->IsEmpty() ? MstQuestDungeonParameters->Get(quest->Id) : nullptr;
    if (!parameter || parameter->IsEmpty()) return {};
    return {parameter->UseStamina.empty() ? 0 : static_cast<int>(parameter->UseStamina.front()),
            Localization::Get("free_quest_key_name_format", parameter->LocalizeId, biomeName)};
}

}  // namespace game::world
