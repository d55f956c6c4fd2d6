#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/records/Enumerations.h"
#include "data/rows/BuffRows.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"

// What screens show of anything that the player can obtain.
namespace game::data {

struct Skill;

// Where a character or an ornament lives.
struct HabitResult {
    std::string HabitText;
    std::string HabitIconId;
    std::string DiscoveryAreaText;

    bool IsEmpty() const { return HabitText.empty() && HabitIconId.empty(); }
};

struct IDetailEntryModel {
    virtual ~IDetailEntryModel() = default;
    virtual EnumItemType ItemType() const = 0;
    virtual std::string ItemName() const = 0;
    virtual std::string MasterId() const = 0;
};

struct CharacterDetailEntryModel final : IDetailEntryModel {
    data::CharacterVariant CharacterVariant;
    const data::Diorama* Diorama = nullptr;
    const data::Skill* Skill = nullptr;
    int Rank = 0;
    int64_t Exp = 0;
    int64_t LevelUpExp = 0;  // for the next level
    int Level = 0;
    int MaxLevel = 0;
    int64_t HP = 0;
    int Attack = 0;
    int Defense = 0;
    int Speed = 0;
    int Wisdom = 0;
    int Luck = 0;
    bool IsReinforceCharacter = false;  // a material for training
    HabitResult Habit;
    std::string UniqueCharacterId;  // empty unless the player owns it
    bool IsFavorite = false;
    bool IsColorDiff = false;

    EnumItemType ItemType() const override { return EnumItemType::Character; }
    std::string ItemName() const override { return CharacterVariant.GetCharacter().LocalizeName(); }
    std::string MasterId() const override { return CharacterVariant.MasterId; }
};

enum class EnumDetailEntry { Default, PictureBook };  // where the detail was opened

struct OrnamentDetailEntryModel final : IDetailEntryModel {
    data::OrnamentVariant OrnamentVariant;
    const data::Ornament* Ornament = &data::Ornament::Empty;
    int Rank = 0;
    int64_t Exp = 0;
    int64_t LevelUpExp = 0;
    int Level = 0;
    int MaxLevel = 0;
    std::vector<Buff> Buffs;  // of its rank
    std::vector<Buff> AddtionalBuffs;
    HabitResult Habit;
    std::string UniqueOrnamentId;
    bool IsFavorite = false;
    EnumDetailEntry DetailEntry = EnumDetailEntry::Default;

    EnumItemType ItemType() const override { return EnumItemType::Ornament; }
    std::string ItemName() const override { return Ornament->LocalizeName(); }
    std::string MasterId() const override { return OrnamentVariant.MasterId; }
    bool IsDetailEntryPictureBook() const { return DetailEntry == EnumDetailEntry::PictureBook; }
};

// How many the player has at the moment.
struct IItemNum {
    virtual ~IItemNum() = default;
    virtual int64_t Num() const = 0;
};

class ItemDetailEntryModel final : public IDetailEntryModel {
public:
    ItemDetailEntryModel(std::string masterId, EnumItemType itemType, std::string itemName,
                         std::string description, std::string iconName,
                         std::shared_ptr<const IItemNum> itemNum)
        : Description(std::move(description)),
          IconName(std::move(iconName)),
          ItemNum(std::move(itemNum)),
          _masterId(std::move(masterId)),
          _itemType(itemType),
          _itemName(std::move(itemName)) {}

    EnumItemType ItemType() const override { return _itemType; }
    std::string ItemName() const override { return _itemName; }
    std::string MasterId() const override { return _masterId; }

    std::string Description;
    std::string IconName;
    std::shared_ptr<const IItemNum> ItemNum;

private:
    std::string _masterId;
    EnumItemType _itemType;
    std::string _itemName;
};

// So many of something. What items don't have is 0, empty or unknown.
struct ObtainItemEntryModel {
    int64_t ItemCount = 0;
    std::shared_ptr<IDetailEntryModel> DetailEntryModel;

    // The detail as what it is; none when it is something else.
    const CharacterDetailEntryModel* Character() const {
        return dynamic_cast<const CharacterDetailEntryModel*>(DetailEntryModel.get());
    }
    const OrnamentDetailEntryModel* Ornament() const {
        return dynamic_cast<const OrnamentDetailEntryModel*>(DetailEntryModel.get());
    }
    const ItemDetailEntryModel* Item() const {
        return dynamic_cast<const ItemDetailEntryModel*>(DetailEntryModel.get());
    }
    bool IsCharacter() const { return Character() != nullptr; }
    bool IsOrnament() const { return Ornament() != nullptr; }
    bool IsItem() const { return Item() != nullptr; }

    EnumItemType ItemType() const { return DetailEntryModel->ItemType(); }
    std::string ItemName() const { return DetailEntryModel->ItemName(); }
    std::string MasterId() const { return DetailEntryModel->MasterId(); }
    std::string UniqueId() const;
    std::string IconName() const;
    EnumElementType ElementType() const;
    int Rarity() const;
    int Rank() const;
    int Level() const;
    bool IsColorDiff() const { return Character() && Character()->IsColorDiff; }
    std::string Description() const { return Item() ? Item()->Description : std::string(); }
    bool IsPaidDiamond() const { return ItemType() == EnumItemType::PaidDiamond; }
};

// The explorer's power before he gained something; the gain is shown unless it is 0.
struct ExplorerUpEffectOption {
    int64_t GetBeforeExplorerPower = 0;

    bool IsPlay() const { return GetBeforeExplorerPower > 0; }
};

}  // namespace game::data
