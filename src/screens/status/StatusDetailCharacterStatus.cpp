#include "screens/status/StatusDetailCharacterStatus.h"

#include "battle/units/BattleFormula.h"
#include "data/rows/SkillRows.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "framework/text/StringExtension.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/common/ElementColors.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/UIPictureBookVignetteDetail.h"
#include "ui/widgets/UIStatus.h"

namespace game::screens {

using data::UIUtility;

static const ComponentType<StatusDetailCharacterStatus> s_characterStatus;

void StatusDetailCharacterStatus::Setup() {
    _skillTab->Setup();
    _skillTab->OnSelected = [this](int index) {
        ChangeTab(index);
        ShowPage(index);
    };
}
void StatusDetailCharacterStatus::SetActive(bool active) { _status->GetSceneObject()->SetActive(active); }
void StatusDetailCharacterStatus::InitTab() {
    _skillTab->Init(0);
    ShowPage(0);
}
void StatusDetailCharacterStatus::ChangeTab(int index) { _skillTab->Change(index, true); }

Task<> StatusDetailCharacterStatus::SetData(data::UIStatusModel param, data::CharacterVariant variant,
                                            const data::LeaderSkill* leaderSkillText,
                                            const data::DiscoverySkill* discoverySkillText,
                                            const data::Diorama* dioramaMaster,
                                            const data::Skill* skillMaster, CancellationToken token) {
    _skillMaster = skillMaster ? skillMaster : &data::Skill::Empty;
    _leaderSkillText = leaderSkillText ? leaderSkillText : &data::LeaderSkill::Empty;
    _discoverySkillText = discoverySkillText ? discoverySkillText : &data::DiscoverySkill::Empty;
    _canLearnToLead = !variant.GetCharacter().LeaderSkillId.empty();
    _token = token;

    const auto& power = _skillMaster->DisplaySkillPower;
    _skillPowerRoot->SetActive(power.has_value());
    if (power) UIUtility::SetText(_skillPower, UIUtility::NumToString(*power));
    const float seconds = battle::SkillCoolTimeFormula::SkillCoolTimeWithoutCtBuff(
        battle::SkillCoolTimeFormulaParam::PlayerFormulaParam(), param.Speed, _skillMaster->CooldownTime);
    UIUtility::SetText(_skillCooldown, Localization::Get("cool_down_sec", Format("{0:N1}", seconds)));
    ChangeTab(0);
    ShowPage(0);

    const auto panel = _status->SetupAsync(std::move(param));
    const auto icons = ShowIcons(variant.ElementType.value_or(EnumElementType::Unknown),
                                 dioramaMaster ? dioramaMaster->CharacterAnchorCount : 1,
                                 static_cast<int>(variant.GetCharacter().AttackDistanceType()), token);
    co_await wait::WithToken(wait::All(panel, icons), token);
}

void StatusDetailCharacterStatus::ShowPage(int index) {
    if (!_skillMaster) return;
    const bool isSkill = index == 0;
    UIUtility::SetText(
        _skillDesc,
        isSkill ? FormatLeniently(_skillMaster->LocalizeDesc(), _skillMaster->LocalizeName()) : LeaderText());
    _skillCooldown->SetEnabled(isSkill);
    _skillCooldownRoot->SetActive(isSkill);
    AsyncFlow::Run(RelayoutLater());
}

std::string StatusDetailCharacterStatus::LeaderText() const {
    const auto name = _leaderSkillText->LocalizeLeaderSkillName();
    const auto heading =
        !name.empty() ? Localization::Get("cmn_mes_square_brackets", name)
                      : Localization::Get(_canLearnToLead ? "leader_skill_lock_title" : "leader_skill_none");
    return heading + "\n" + _leaderSkillText->LocalizeLeaderSkillDesc() + "\n" +
           _discoverySkillText->LocalizeDiscoverySkillDesc();
}

Task<> StatusDetailCharacterStatus::RelayoutLater() {
    co_await wait::Frames(1, LoopTiming::Update, LinkedToken(_token));
    ui::UIPictureBookVignetteDetail::ForceLayoutFromContentSizeFitter(_skillDesc->GetSceneObject());
}

Task<> StatusDetailCharacterStatus::ShowIcons(EnumElementType element, int teamNum, int range,
                                              CancellationToken token) {
    const auto setShown = [this](bool isShown) {
        _elementIcon->GetSceneObject()->SetActive(isShown);
        _countIcon->GetSceneObject()->SetActive(isShown);
        _rangeIcon->GetSceneObject()->SetActive(isShown);
    };
    setShown(false);
    const auto color = ui::ElementColorTable::GetColor(element);
    _rangeIcon->SetColor(color);
    _countIcon->SetColor(color);
    using Icons = UIResources::IconHelper;
    const auto linked = LinkedToken(token);
    co_await wait::All(
        _elementIcon->SetAsync(element, linked),
        wait::WithoutResult(_countPicture.Load(
            _countIcon, Icons::GetTeamNumIconPath(Format("UI_IconTeamNum{0:d2}", teamNum)), linked)),
        wait::WithoutResult(_rangePicture.Load(
            _rangeIcon, Icons::GetRangeIconPath(Format("UI_RangeIcon{0:d2}", range)), linked)));
    setShown(true);
}

void StatusDetailCharacterStatus::Clear() {
    _countPicture.Clear(_countIcon);
    _rangePicture.Clear(_rangeIcon);
}
void StatusDetailCharacterStatus::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    Dispose();
}

}  // namespace game::screens
