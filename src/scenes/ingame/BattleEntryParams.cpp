#include "scenes/ingame/BattleEntryParams.h"

namespace game::scenes {

InGameEntryParamBase InGameEntryParamBase::Of(const SceneArgument& entryParam) {
    using enum battle::EnumInGameType;
    if (const auto* entry = std::any_cast<InGameEntryParam>(&entryParam))
        return {Adventure, entry->UserDungeon};
    if (const auto* entry = std::any_cast<RaidEntryParam>(&entryParam)) return {Raid, entry->UserDungeon};
    if (const auto* entry = std::any_cast<FriendBattleEntryParam>(&entryParam))
        return {FriendBattle, entry->UserDungeon};
    if (const auto* entry = std::any_cast<DuelBattleEntryParam>(&entryParam))
        return {DuelBattle, entry->UserDungeon};
    return {};
}

}  // namespace game::scenes
