#include "data/model/UserDungeon.h"

#include "platform/record/Records.h"
#include "platform/text/Guid.h"

namespace game::data {

RECORDS(DungeonPlayStatus, SelectClue, UserDungeon)

const UserDungeon UserDungeon::Empty;

UserDungeon::UserDungeon(const std::string& worldMapAreaId, const std::string& uniqueId)
    : UserDungeonId(uniqueId.empty() ? ToText(Guid::New(), "N") : uniqueId),
      Rank(1),
      Level(1),
      WorldMapAreaId(worldMapAreaId) {}

bool UserDungeon::IsDungeonTypeOrnamentBoss() const {
    const auto type = Type();
    return type == EnumDungeonType::LotCoinQuest || type == EnumDungeonType::LotBreakableQuest ||
           type == EnumDungeonType::TreasureQuest;
}

bool UserDungeon::IsNeedDiscoveryEffect() const {
    return ForceShowDiscoveryFlag || IsRemember || DungeonStatus == EnumDungeonStatus::Discovery ||
           DungeonStatus == EnumDungeonStatus::Selected;
}

}  // namespace game::data
