#include "data/view/UIPlacementIconModel.h"

#include <algorithm>
#include <array>

#include "data/master/OrnamentBuffs.h"
#include "data/records/UserCharacter.h"
#include "data/rows/BuffRows.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"

namespace game::data {

UIPlacementIconModel::UIPlacementIconModel(std::string masterId, game::UIIconType uiIconType,
                                           std::string iconName, int amount, int rank, int level,
                                           EnumElementType element, bool isColorDiff)
    : IconViewType(data::IconViewType::Amount),
      Rank(rank),
      Amount(amount),
      MasterId(std::move(masterId)),
      IconName(std::move(iconName)),
      UIIconType(uiIconType),
      Element(element),
      Level(level),
      Color(isColorDiff),
      IsColorDiff(isColorDiff) {}

void UIPlacementIconModel::Show(const Character& character) {
    IconViewType = data::IconViewType::Level;
    MasterId = character.CharacterId;
    Rarity = character.Rarity;
    LibraryNo = character.LibraryNo;
    TribeId = character.TribeId;
    StyleId = character.StyleId;
    IconName = character.ModelName;
    MaterialType = character.TrainingType.value_or(EnumTrainingType::Normal);
    _character = &character;
}

UIPlacementIconModel::UIPlacementIconModel(const Character& character, int rank, int level, int64_t maxHp,
                                           int attack, int defense, int speed, int wisdom, int luck,
                                           EnumElementType element, bool isColorDiff)
    : Rank(rank), Element(element), Level(level), Color(isColorDiff), IsColorDiff(isColorDiff) {
    Show(character);
    _getStatus = [=](StatusType type, int) -> int64_t {
        switch (type) {
            case StatusType::Attack:
                return attack;
            case StatusType::Defence:
                return defense;
            case StatusType::Speed:
                return speed;
            case StatusType::Wisdom:
                return wisdom;
            case StatusType::Luck:
                return luck;
            default:
                return maxHp;
        }
    };
    _getTeamNum = [&character] { return character.OriginalDioramaMasterData().CharacterAnchorCount; };
}

UIPlacementIconModel::UIPlacementIconModel(std::shared_ptr<const UserCharacter> userCharacter)
    : UniqueId(userCharacter->Id),
      Rank(userCharacter->Rank),
      Element(userCharacter->GetElementType()),
      Level(userCharacter->Level),
      Color(userCharacter->ColorFlag),
      Exp(userCharacter->Exp),
      CreatedAt(userCharacter->CreatedAtOffset()),
      Favorite(userCharacter->Favorite()),
      IsColorDiff(userCharacter->ColorFlag),
      CanUseMaterialForRankUp(!userCharacter->CannotUseMaterialForRankUp()) {
    Show(userCharacter->MasterData());
    MasterId = userCharacter->CharacterId;
    _getStatus = [userCharacter](StatusType type, int) -> int64_t {
        switch (type) {
            case StatusType::Attack:
                return userCharacter->CalcAttack();
            case StatusType::Defence:
                return userCharacter->CalcDefense();
            case StatusType::Speed:
                return userCharacter->CalcSpeed();
            case StatusType::Wisdom:
                return userCharacter->CalcWisdom();
            case StatusType::Luck:
                return userCharacter->CalcLuck();
            default:
                return userCharacter->CalcMaxHP();
        }
    };
    _getTeamNum = [userCharacter] { return userCharacter->DioramaMasterData().CharacterAnchorCount; };
}

// The buffs that raise the status of who stands beside an ornament.
static std::string_view EffectTypeOf(StatusType type) {
    switch (type) {
        case StatusType::Attack:
            return "Status_Attack";
        case StatusType::Defence:
            return "Status_Defense";
        case StatusType::Speed:
            return "Status_Speed";
        case StatusType::Wisdom:
            return "Status_Wisdom";
        case StatusType::Luck:
            return "Status_Luck";
        default:
            return "Status_MaxHP";
    }
}

UIPlacementIconModel::UIPlacementIconModel(std::shared_ptr<const UserOrnament> userOrnament)
    : IconViewType(data::IconViewType::Level),
      UniqueId(userOrnament->Id),
      Rank(userOrnament->Rank),
      MasterId(userOrnament->OrnamentId),
      UIIconType(game::UIIconType::Ornament),
      Level(userOrnament->Level),
      Exp(userOrnament->Exp),
      CreatedAt(userOrnament->CreatedAtOffset()),
      Favorite(userOrnament->Favorite()),
      CanUseMaterialForRankUp(!userOrnament->CannotUseMaterialForRankUp()) {
    const Ornament& ornament = userOrnament->MasterData();
    Rarity = ornament.Rarity;
    LibraryNo = ornament.LibraryNo;
    IconName = userOrnament->ModelName();
    MaterialType = ornament.TrainingType.value_or(EnumTrainingType::Normal);
    // Buffs of its own: the tables forget the copies' rows with each battle.
    const auto buffs = std::make_shared<std::optional<std::vector<Buff>>>();
    _getStatus = [userOrnament, buffs](StatusType type, int level) -> int64_t {
        if (!*buffs) *buffs = OrnamentBuffsExtension::GetBuffWithTalent(IUserRawOrnamentBuff(*userOrnament));
        const auto buff = std::ranges::find(**buffs, EffectTypeOf(type), &Buff::EffectType);
        return buff == (*buffs)->end() ? 0 : static_cast<int64_t>(buff->GetEffectValue(level));
    };
}

float UIPlacementIconModel::AttackDistance() const { return _character ? _character->AttackDistance() : 0; }
int UIPlacementIconModel::AttackDistanceType() const {
    return _character ? static_cast<int>(_character->AttackDistanceType()) : 0;
}

}  // namespace game::data
