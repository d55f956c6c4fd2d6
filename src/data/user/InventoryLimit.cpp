/*
 * Works out how many characters or ornaments the player may hold: a base limit from the master
 * constants plus a fixed step for each extension.
 */
#include "data/user/InventoryLimit.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserManager.h"
#include "framework/settings/GameConfigParam.h"

namespace game::data {

int InventoryLimit::Of(EnumPurchaseInventoryType type) const {
    const auto& player = UserManager::GetInstance()->Parameter;
    // Before there is a player, the base limit applies, as if no extension had been bought.
    if (!player) return With(0, type);
    return With(type == EnumPurchaseInventoryType::Character ? player->CharacterExtensionPurchasedCount
                                                             : player->OrnamentExtensionPurchasedCount,
                type);
}
int InventoryLimit::WithAllExtensions(EnumPurchaseInventoryType type) const {
    return With(_mstConst->GetValue(InventoryLimitNumbers::LimitExtenstionPurchasableCount), type);
}
int InventoryLimit::With(int extensions, EnumPurchaseInventoryType type) const {
    const bool isCharacter = type == EnumPurchaseInventoryType::Character;
    // For example, a base of 100 with a step of 5 and 3 extensions would give 115.
    return _mstConst->GetValue(isCharacter ? InventoryLimitNumbers::LimitCharacter
                                           : InventoryLimitNumbers::LimitOrnament) +
           InventoryLimitNumbers::DefaultLimitExtenstionCount * extensions;
}

}  // namespace game::data
