#include "data/view/DetailEntries.h"

namespace game::data {

std::string ObtainItemEntryModel::UniqueId() const {
    if (const auto* character = Character()) return character->UniqueCharacterId;
    if (const auto* ornament = Ornament()) return ornament->UniqueOrnamentId;
    return MasterId();
}
std::string ObtainItemEntryModel::IconName() const {
    if (const auto* character = Character()) return character->CharacterVariant.GetCharacter().ModelName;
    if (const auto* ornament = Ornament()) {
        const auto& row = *ornament->Ornament;
        return ornament->OrnamentVariant.ColorFlag ? row.ColorModelName : row.ModelName;
    }
    return Item()->IconName;
}
EnumElementType ObtainItemEntryModel::ElementType() const {
    if (const auto* character = Character())
        return character->CharacterVariant.ElementType.value_or(EnumElementType::Unknown);
    return Ornament() ? Ornament()->OrnamentVariant.ElementType.value_or(EnumElementType::Unknown)
                      : EnumElementType::Unknown;
}
int ObtainItemEntryModel::Rarity() const {
    if (const auto* character = Character()) return character->CharacterVariant.GetCharacter().Rarity;
    return Ornament() ? Ornament()->Ornament->Rarity : 0;
}
int ObtainItemEntryModel::Rank() const {
    if (const auto* character = Character()) return character->Rank;
    return Ornament() ? Ornament()->Rank : 0;
}
int ObtainItemEntryModel::Level() const {
    if (const auto* character = Character()) return character->Level;
    return Ornament() ? Ornament()->Level : 0;
}

}  // namespace game::data
