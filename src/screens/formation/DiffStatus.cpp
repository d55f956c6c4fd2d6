#include "screens/formation/DiffStatus.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/master/OrnamentBuffs.h"
#include "data/records/UserCharacter.h"
#include "data/rows/BuffRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/OwnedCopies.h"
#include "data/view/UIUtility.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/settings/ElementResources.h"
#include "framework/settings/UIResources.h"
#include "framework/text/StringExtension.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/common/ElementColors.h"
#include "ui/widgets/UIPartsTeamBtn.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

using data::UIPlacementIconModel;
using data::UIUtility;

static const Template<DiffStatusUI> s_diffStatus{"Prefabs/UI/Common/UI_Parts_DiffStatus"};
static const Template<DiffStatusItemUI> s_diffStatusItem{"Prefabs/UI/Common/UI_Parts_DiffStatusItem"};
static const ComponentType<DiffStatusItemUI::TextSet> s_textSet;
static const ComponentType<DiffStatusGroupUI> s_diffStatusGroup;

static void ShowIcon(ui::UIPlacementIcon& icon, const UIPlacementIconModel* model) {
    icon.GetSceneObject()->SetActive(model != nullptr);
    if (!model) return;
    icon.SetIconFast(UIUtility::GetPlacementIconPath(*model), false);
    icon.SetElementColor(model->Element, true);
    icon.SetLevel(model->Level);
    icon.SetRank(model->Rank);
    icon.SetColorDiff(model->IsColorDiff);
    icon.SetStatus(true, false, {}, {});
    icon.SetSortTarget(ui::SortType::Rank, ui::SortType::None, false);
}

// A character

void DiffStatusUI::Setup() { _icon->Setup(true, false); }

void DiffStatusUI::SetData(const UIPlacementIconModel* model, const std::string& name,
                           const std::string& skillName, int64_t diffHP, int diffAttack, int diffDefense) {
    ShowIcon(*_icon, model);
    _formationIcon->GetSceneObject()->SetActive(model != nullptr);
    if (_rangeIcon) _rangeIcon->GetSceneObject()->SetActive(false);
    if (!model) {
        _rangePicture.Clear(_rangeIcon);
        for (const Ptr<Label>& label :
             std::initializer_list<Ptr<Label>>{_name, _skillName, _hp, _attack, _defense})
            UIUtility::SetText(label, UIUtility::DescNoneText());
        return;
    }
    UIUtility::SetText(_name, name);
    UIUtility::SetText(_skillName, skillName);
    UIUtility::SetText(_hp, UIUtility::GetParamText(model->HP(), diffHP));
    UIUtility::SetText(_attack, UIUtility::GetParamText(model->Attack(), diffAttack));
    UIUtility::SetText(_defense, UIUtility::GetParamText(model->Defense(), diffDefense));
    AsyncFlow::Run(
        _formationIcon->SetupTeamNumIcon(model->Element, model->TeamNum(), GetCancellationToken()));
    AsyncFlow::Run(SetUpRangeIcon(model->AttackDistanceType(), model->Element));
}

Task<> DiffStatusUI::SetUpRangeIcon(int attackDistanceType, EnumElementType element) {
    if (!_rangeIcon) co_return;
    _rangeIcon->SetColor(ui::ElementColorTable::GetColor(element));
    const auto name = Format("UI_RangeIcon{0:d2}", attackDistanceType);
    co_await _rangePicture.Load(_rangeIcon, UIResources::IconHelper::GetRangeIconPath(name),
                                GetCancellationToken());
    _rangeIcon->GetSceneObject()->SetActive(true);
}

// An ornament

std::string UseOf(const data::UserOrnament* ornament) {
    if (ornament && ornament->IsExpMaterial()) return Localization::Get("ornament_for_training");
    if (ornament && ornament->IsRankUpMaterial()) return Localization::Get("ornament_for_ranks");
    return UIUtility::DescNoneText();
}

void DiffStatusItemUI::TextSet::SetText(std::string_view name, std::string_view value) {
    UIUtility::SetText(_name, name);
    UIUtility::SetText(_value, value);
}

void DiffStatusItemUI::Setup() { _icon->Setup(true, false); }

static std::string TextOf(data::Buff buff, int level, const OrnamentGain::Values& real) {
    const auto value = real.find(buff.OverwriteGroup);
    if (value != real.end()) buff.EffectValues = {value->second};
    return UIUtility::GetBuffText(buff, level);
}

void DiffStatusItemUI::SetData(const UIPlacementIconModel* model, const std::string& name,
                               const std::vector<data::Buff>& buffs, const OrnamentGain::Values& real) {
    ShowIcon(*_icon, model);
    UIUtility::SetText(_name, model ? name : UIUtility::DescNoneText());
    for (size_t i = 0; i < _skills.size(); ++i) {
        const auto* buff = model && i < buffs.size() ? &buffs[i] : nullptr;
        _skills[i]->GetSceneObject()->SetActive(buff || i == 0);  // "None" once says enough
        if (buff) {
            _skills[i]->SetText(FormatLeniently(buff->LocalizeBuffDesc(), ""),
                                TextOf(*buff, model->Level, real));
        } else {
            _skills[i]->SetText(UseOf(model ? data::UserOrnaments().Get(model->UniqueId).get() : nullptr),
                                "");
        }
    }
}

Task<> DiffStatusItemUI::SetAdditionalBuff(std::string uniqueId, int level, OrnamentGain::Values real) {
    using data::EnumTriggerType;
    for (const Ptr<ui::UIPartsIcon>& icon :
         {_additionalStatusCharacterIcon.Get(), _additionalStatusElementIcon.Get()}) {
        icon->Clear();  // a picture that is still on its way belongs to another one
        icon->SetActive(false);
    }
    _additionalStatusSkill->SetActive(false);
    _additionalStatusName->GetSceneObject()->SetActive(false);  // most have nothing besides
    UIUtility::SetText(_additionalStatusName, UIUtility::DescNoneText());
    UIUtility::SetText(_additionalStatusValue, "");

    const auto ornament = data::UserOrnaments().Get(uniqueId);
    if (!ornament) co_return;
    const auto& trigger = ornament->MasterData().AdditionalBuffTriggerParam;
    const auto buffs = data::OrnamentBuffsExtension::GetOrCreateAdditionalBuffWithTalent(
        data::IUserRawOrnamentBuff(*ornament),
        data::OrnamentAdditionalBuffConditionParamExtension::ToMatchCondition(trigger));
    if (!trigger.IsValid() || !buffs || buffs->empty()) co_return;

    const auto& buff = *buffs->front();
    _additionalStatusName->GetSceneObject()->SetActive(true);
    UIUtility::SetText(_additionalStatusName, FormatLeniently(buff.LocalizeBuffDesc(), ""));
    UIUtility::SetText(_additionalStatusValue, TextOf(buff, level, real));
    if (trigger.TriggerType == EnumTriggerType::SkillId) {
        _additionalStatusSkill->SetActive(true);
    } else if (trigger.TriggerType == EnumTriggerType::DioramaElement) {
        const auto name = ElementResources::GetElementResName(UIResources::Element::IconName_Color_Format,
                                                              trigger.ElementType);
        co_await _additionalStatusElementIcon->SetIconFastAsync(
            UIResources::IconHelper::GetElementIconPath(name));
        _additionalStatusElementIcon->SetActive(true);
    } else if (trigger.TriggerType == EnumTriggerType::Character) {
        co_await _additionalStatusCharacterIcon->SetIconAsyncByMaster(DioramaPlacementType::Character,
                                                                      trigger.CharacterId);
        _additionalStatusCharacterIcon->SetActive(true);
    }
}

// Both

void DiffStatusGroupUI::Setup() {
    _root = GetSceneObject()->GetOrAddComponent<CanvasGroup>();
    SetEnable(false);
    _characterLeftStatus->Setup();
    _characterRightStatus->Setup();
    _itemLeftStatus->Setup();
    _itemRightStatus->Setup();
}
void DiffStatusGroupUI::SetEnable(bool enable) { _root->SetBlocksTouches(enable); }

void DiffStatusGroupUI::SwitchArrowImage(DioramaPlacementType type) {
    if (type != DioramaPlacementType::Character && type != DioramaPlacementType::Ornament) return;
    _arrow->SetActive(type == DioramaPlacementType::Character);
    _arrowItem->SetActive(type == DioramaPlacementType::Ornament);
}

// None where nobody stands.
const UIPlacementIconModel* DiffStatusGroupUI::IconOf(const Status& status) {
    return status && !status->IsEmpty() ? &status->IconModel : nullptr;
}

void DiffStatusGroupUI::ShowItem(DiffStatusItemUI& panel, const data::UIDiffStatusModel& status,
                                 const OrnamentGain::Values& real) {
    const auto* icon = status.IsEmpty() ? nullptr : &status.IconModel;
    panel.SetActive(true);
    panel.SetData(icon, status.Name, status.Buffs, real);
    AsyncFlow::Run(panel.SetAdditionalBuff(icon ? icon->UniqueId : "", icon ? icon->Level : 0, real));
}

void DiffStatusGroupUI::SetData(int slotNum, const Status& left, const Status& right,
                                const OrnamentGain::Values& leftReal, const OrnamentGain::Values& rightReal) {
    _slotNum->GetSceneObject()->SetActive(slotNum >= 0);
    if (slotNum >= 0) UIUtility::SetText(_slotNum, Localization::Get("cmn_mes_slot_num", slotNum + 1));
    if (!left) {
        _arrow->SetActive(false);
        _arrowItem->SetActive(false);
    }
    const auto* leftIcon = IconOf(left);
    const auto* rightIcon = IconOf(right);
    const auto type = rightIcon  ? rightIcon->DioramaPlacementType()
                      : leftIcon ? leftIcon->DioramaPlacementType()
                                 : DioramaPlacementType::Character;
    const bool isItem = type == DioramaPlacementType::Ornament;
    _characterLeftStatus->SetActive(left && !isItem);
    _itemLeftStatus->SetActive(left && isItem);
    _characterRightStatus->SetActive(right && !isItem);
    _itemRightStatus->SetActive(right && isItem);
    if (left) SwitchArrowImage(type);
    if (left && isItem) ShowItem(*_itemLeftStatus, *left, leftReal);
    if (right && isItem) ShowItem(*_itemRightStatus, *right, rightReal);
    if (isItem) return;

    if (left) _characterLeftStatus->SetData(leftIcon, left->Name, left->SkillName);
    if (!right) return;
    // Nobody to compare with has no values.
    const auto difference = [&](auto value) {
        using Value = decltype(value(*rightIcon));
        const Value before = leftIcon ? value(*leftIcon) : Value();
        return rightIcon && before != 0 ? value(*rightIcon) - before : Value();
    };
    _characterRightStatus->SetData(rightIcon, right->Name, right->SkillName,
                                   difference([](const auto& icon) { return icon.HP(); }),
                                   difference([](const auto& icon) { return icon.Attack(); }),
                                   difference([](const auto& icon) { return icon.Defense(); }));
}

}  // namespace game::screens
