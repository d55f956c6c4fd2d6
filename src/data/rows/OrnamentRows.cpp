/*
 * Resolves an ornament's stored ids and names into buffs, texts and a typed trigger.
 * Ornament::Buildup fills AdditionalBuffTriggerParam from the row's texts, and the conditional
 * buffs and trigger texts depend on it. A buff query picks the id list of a rank, looks up each id
 * in the master table and, for the status variants, filters the result. Conditional queries first
 * ask IsMatch whether the trigger accepts what the character offers.
 */
#include "data/rows/OrnamentRows.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/BuffRows.h"
#include "data/rows/SkillRows.h"
#include "framework/localization/Localization.h"
#include "framework/settings/ElementResources.h"
#include "platform/object/Exception.h"
#include "platform/record/Records.h"
#include "platform/text/Text.h"

namespace game::data {

RECORDS(Ornament, ElementOrnament, OrnamentVariant, Item, AmountConvertItem, ItemVariant, VignetteVariant)

const Ornament Ornament::Empty;
const ElementOrnament ElementOrnament::Empty;
const Item Item::Empty;
const AmountConvertItem AmountConvertItem::Empty;

bool OrnamentAdditionalBuffConditionParamExtension::IsMatch(
    const OrnamentAdditionalBuffTriggerParam& trigger,
    const OrnamentAdditionalBuffConditionParam& condition) {
    // Keeps an empty condition from matching by accident: without this check, a trigger with an
    // empty character id would equal a condition with an empty one.
    if (!condition.IsValid()) return false;
    switch (trigger.TriggerType) {
        case EnumTriggerType::None:
            return false;
        case EnumTriggerType::Character:
            return trigger.CharacterId == condition.CharacterId;
        // A trigger of Unknown accepts every valid condition, even one whose own element is
        // Unknown but which names a character or skill.
        case EnumTriggerType::DioramaElement:
            return trigger.ElementType == EnumElementType::Unknown ||
                   trigger.ElementType == condition.ElementType;
        case EnumTriggerType::SkillId:
            return trigger.SkillId == condition.SkillId;
    }
    // Reached just by a value outside the four members, as each case returns.
    throw ArgumentOutOfRangeException("trigger");
}

// Builds a condition that IsMatch accepts for this trigger, unless the trigger type is None. A
// DioramaElement trigger of Unknown becomes a condition of Green: that makes the condition valid
// even with both ids empty, and the trigger takes any element. Passing Unknown on could fail the
// validity check.
OrnamentAdditionalBuffConditionParam OrnamentAdditionalBuffConditionParamExtension::ToMatchCondition(
    const OrnamentAdditionalBuffTriggerParam& trigger) {
    const auto isAny = trigger.ElementType == EnumElementType::Unknown;
    return {trigger.CharacterId, isAny ? EnumElementType::Green : trigger.ElementType, trigger.SkillId};
}

// Tries the member names first, so "green" finds Green. A text that is no member name, such as a
// skill id, goes on to ParseEnum.
static EnumElementType ElementOf(std::string_view name) {  // in any case
    for (const auto& member : EnumOf<EnumElementType>().Members()) {
        if (EqualsIgnoringCase(member.name, name)) return static_cast<EnumElementType>(member.value);
    }
    return ParseEnum<EnumElementType>(name);
}

void Ornament::Buildup() {
    // TriggerTargetId is used twice, as an element name and as a skill id, because its meaning
    // depends on the trigger type. IsMatch reads just the field that suits the type.
    AdditionalBuffTriggerParam = {ParseEnum<EnumTriggerType>(TriggerType), TriggerCharacterId,
                                  ElementOf(TriggerTargetId), TriggerTargetId};
}

std::string Ornament::LocalizeName() const { return Localization::Get(NameTextId); }
std::string Ornament::LocalizeDesc() const { return Localization::Get(DescriptionTextId); }

// Gives one pointer for each id, in the stored order and with repeats kept. The list does not own
// the buffs.
static Ornament::Buffs FindBuffs(const std::vector<std::string>& ids) {
    if (ids.empty()) return std::nullopt;
    std::vector<const Buff*> buffs;
    for (const auto& id : ids) buffs.push_back(Master<BuffMasterData>().Get(id));
    return buffs;
}

// Filters its own copy. No list stays no list, while a list without status buffs becomes an empty
// one, so callers can tell the two apart.
static Ornament::Buffs OnlyStatusBuffs(Ornament::Buffs buffs) {
    if (buffs) std::erase_if(*buffs, [](const Buff* buff) { return !buff->IsStatusBuff(); });
    return buffs;
}

Ornament::Buffs Ornament::GetBuffAll(int rank) const {
    // Rank 1 is the plain list, so rank 3 reads byRank[2], the Rank3 list. Each list stands for
    // itself: an empty one gives none, without falling back to a lower rank.
    const std::vector<std::string>* byRank[] = {&BuffIds,
                                                &EnhancedBuffIdsRank2,
                                                &EnhancedBuffIdsRank3,
                                                &EnhancedBuffIdsRank4,
                                                &EnhancedBuffIdsRank5,
                                                &EnhancedBuffIdsRank6,
                                                &EnhancedBuffIdsRank7};
    // The range is tested before the index is used; rank 0 would otherwise read byRank[-1].
    return rank < 1 || rank > 7 ? std::nullopt : FindBuffs(*byRank[rank - 1]);
}

Ornament::Buffs Ornament::GetAdditionalBuffAll(int rank) const {
    const std::vector<std::string>* byRank[] = {
        &AdditionalBuffIds,      &AdditionalBuffIdsRank2, &AdditionalBuffIdsRank3, &AdditionalBuffIdsRank4,
        &AdditionalBuffIdsRank5, &AdditionalBuffIdsRank6, &AdditionalBuffIdsRank7};
    return rank < 1 || rank > 7 ? std::nullopt : FindBuffs(*byRank[rank - 1]);
}

// Needs Buildup to have run. Before that the trigger type is None, IsMatch refuses it and the
// answer is none at any rank.
Ornament::Buffs Ornament::GetAdditionalBuffAll(const OrnamentAdditionalBuffConditionParam& param,
                                               int rank) const {
    const auto isAwake =
        OrnamentAdditionalBuffConditionParamExtension::IsMatch(AdditionalBuffTriggerParam, param);
    return isAwake ? GetAdditionalBuffAll(rank) : std::nullopt;
}

Ornament::Buffs Ornament::GetStatusUpBuffAll(int rank) const { return OnlyStatusBuffs(GetBuffAll(rank)); }
Ornament::Buffs Ornament::GetStatusUpAdditionalBuffAll(const OrnamentAdditionalBuffConditionParam& param,
                                                       int rank) const {
    return OnlyStatusBuffs(GetAdditionalBuffAll(param, rank));
}

std::string Ornament::TriggerTargetLocalizeName() const {
    const auto& trigger = AdditionalBuffTriggerParam;
    switch (trigger.TriggerType) {
        case EnumTriggerType::None:
            return {};
        case EnumTriggerType::Character:
            return data::Master<CharacterMasterData>().Get(TriggerCharacterId)->LocalizeName();
        case EnumTriggerType::DioramaElement:
            // An ornament that takes any element has no single tag to show, so the text is empty.
            return trigger.ElementType == EnumElementType::Unknown
                       ? ""
                       : ElementResources::GetSpriteTagElement(trigger.ElementType);
        case EnumTriggerType::SkillId:
            return data::Master<SkillMasterData>().Get(TriggerTargetId)->LocalizeName();
    }
    throw ArgumentOutOfRangeException("TriggerType");
}

std::string Ornament::TriggerLocalizeKey() const {
    switch (AdditionalBuffTriggerParam.TriggerType) {
        // Without a trigger the key is the character one, although TriggerTargetLocalizeName gives
        // an empty text in that case.
        case EnumTriggerType::None:
        case EnumTriggerType::Character:
            return "desc_Itembuff_TargetCharacter";
        case EnumTriggerType::DioramaElement:
            return "desc_Itembuff_DioramaElement";
        case EnumTriggerType::SkillId:
            return "desc_Itembuff_TargetSkillId";
    }
    throw ArgumentOutOfRangeException("TriggerType");
}

// The qualifier is needed because this method hides the function template of the same name.
const Ornament& OrnamentVariant::Master() const { return *data::Master<OrnamentMasterData>().Get(MasterId); }

std::string Item::LocalizeName() const { return Localization::Get(NameTextId); }
std::string Item::LocalizeDesc() const { return Localization::Get(DescriptionTextId); }

}  // namespace game::data
