#include "scenes/ingame/BattleEntryParams.h"

namespace game::scenes {

const BattleEntry& BattleOf(const SceneArgument& entryParam) {
    if (const auto* entry = std::any_cast<BattleEntry>(&entryParam)) return *entry;
    throw ArgumentException("A battle's scene has been entered without a battle");
}

InGameEntryParamBase InGameEntryParamBase::Of(const SceneArgument& entryParam) {
    using enum battle::EnumInGameType;
    constexpr battle::EnumInGameType c_types[] = {Adventure, Raid, FriendBattle, DuelBattle};
    static_assert(std::size(c_types) == std::variant_size_v<BattleEntry>);
    const auto& battle = BattleOf(entryParam);
    return {c_types[battle.index()], std::visit([](const auto& entry) { return entry.UserDungeon; }, battle)};
}

}  // namespace game::scenes
