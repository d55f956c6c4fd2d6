#include "screens/formation/TeamStatus.h"

#include <array>

#include "assets/loader/ResourceLoader.h"
#include "battle/units/CharacterStatus.h"
#include "data/definition/BuffConstants.h"
#include "data/master/SkillAccessors.h"
#include "data/rows/SkillRows.h"
#include "data/user/OwnedCopies.h"
#include "data/view/UIUtility.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/TimeEx.h"
#include "framework/localization/Localization.h"
#include "framework/settings/AnimationParam.h"
#include "framework/text/StringExtension.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/widget/Button.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/training/ExplorerBuffValues.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/UIStatus.h"

namespace game::screens {

using data::UIUtility;

static const ComponentType<TeamStatusUI> s_teamStatus;
static const ComponentType<FormationStatusUI> s_formationStatus;
static const Template<PowerUpEffectUI> s_powerUpEffect{"Prefabs/UI/Common/UI_Parts_PowerUp"};
static const Template<UIPartsTeamDetails> s_teamDetails{"Prefabs/UI/OutGame/Formation/UI_Parts_TeamDetails"};

// The bar

void TeamStatusUI::Setup() {
    _changeButton->SetButtonEvent({this, [this] {
                                       if (OnChangeButton) OnChangeButton();
                                   }});
}
void TeamStatusUI::SetSelectNumber(int number) {
    UIUtility::SetText(_selectNumber,
                       Localization::Get("formation_mes_team", UIUtility::NumToString(number)));
}
void TeamStatusUI::SetTeamLevel(int level) {
    UIUtility::SetText(_teamLevel, level < 1 ? "-" : UIUtility::NumToString(level));
}
void TeamStatusUI::SetTeamPower(int power) { UIUtility::SetText(_teamPower, UIUtility::NumToString(power)); }
void TeamStatusUI::SetIcon(EnumElementType element) { _elementIcon->Set(element); }
void TeamStatusUI::SetButtonEnable(bool enable) { _changeButton->SetInteractable(enable); }
void TeamStatusUI::SetButtonGrayOut(bool grayOut) {
    _changeButton->SetInteractable(!grayOut);
    _changeButton->SetGrayOut(grayOut);
}

void FormationStatusUI::Setup() {
    const auto bind = [this](ui::UIButton& button, const std::function<void()>& action) {
        button.SetButtonEvent({this, [&action] {
                                   if (action) action();
                               }});
    };
    bind(*_changeButton, OnChangeButton);
    bind(*_detailButton, OnDetailButton);
}
void FormationStatusUI::SetAttack(int attack) { UIUtility::SetText(_attack, UIUtility::NumToString(attack)); }
void FormationStatusUI::SetDefense(int defense) {
    UIUtility::SetText(_defense, UIUtility::NumToString(defense));
}
void FormationStatusUI::SetSelectNumber(int number) {
    UIUtility::SetText(_selectNumber, UIUtility::NumToString(number));
}
void FormationStatusUI::SetIcon(EnumElementType element) { _elementIcon->Set(element); }
void FormationStatusUI::SetButtonEnable(bool enable) { _changeButton->SetInteractable(enable); }

// The details

Task<Ptr<UIPartsTeamDetails>> UIPartsTeamDetails::Create(Ptr<SceneObject> parent) {
    const auto object = co_await assets::ResourceLoader::InstantiateAsset(s_teamDetails.Address(), parent);
    const auto details = object ? object->GetComponent<UIPartsTeamDetails>() : nullptr;
    if (!details) co_return nullptr;
    details->_animator = details->GetComponent<Animator>();
    object->SetActive(false);
    co_return details;
}

void UIPartsTeamDetails::SetData(const std::vector<Ptr<IDioramaPlacementPresenter>>& placements,
                                 const data::MstLeaderSkills& leaderSkills,
                                 const data::MstDiscoverySkills& discoverySkills,
                                 const std::vector<PartyExplorerBuffValue>& explorerBuffs) {
    std::array<int64_t, 6> sums{};
    std::shared_ptr<const data::UserCharacter> leader;
    for (size_t i = 0; i < _memberIcons.size(); ++i) {
        const auto placement = i < placements.size() ? placements[i] : nullptr;
        const auto character =
            placement ? data::UserCharacters().Get(placement->Info().TargetUniqueId) : nullptr;
        _memberIcons[i]->GetSceneObject()->SetActive(character != nullptr);
        if (!character) continue;
        if (i == 0) leader = character;
        ShowMember(*_memberIcons[i], *placement, *character);
        if (const auto* status = placement->RawStatus()) {
            const int64_t values[] = {status->MaxHP(), status->Attack(), status->Defense(),
                                      status->Speed(), status->Wisdom(), status->Luck()};
            for (size_t value = 0; value < sums.size(); ++value) sums[value] += values[value];
        }
    }
    const auto text = [&](size_t value) { return UIUtility::NumToString(sums[value]); };
    _status->SetParam(text(0), text(1), text(2), text(3), text(4), text(5));
    ShowLeaderSkill(leader.get(), leaderSkills, discoverySkills);
    SetExplorerBuffData(explorerBuffs);
}

void UIPartsTeamDetails::ShowMember(ui::UIPlacementIcon& icon, const IDioramaPlacementPresenter& placement,
                                    const data::UserCharacter& character) {
    icon.Setup(false, true);
    icon.SetLevelVisible(true);
    icon.SetLevel(character.Level);
    icon.SetElementColor(placement.Element(), true);
    icon.SetIconByMaster(DioramaPlacementType::Character, character.CharacterId);
    icon.SetRank(character.Rank);
    icon.SetColorDiff(character.ColorFlag);
    icon.SelectEvent().Clear();
    icon.SelectEvent().Subscribe([this, id = character.Id] {
        if (OnCharacterLongTap) OnCharacterLongTap(DioramaPlacementType::Character, id);
    });
}

void UIPartsTeamDetails::ShowLeaderSkill(const data::UserCharacter* leader,
                                         const data::MstLeaderSkills& leaderSkills,
                                         const data::MstDiscoverySkills& discoverySkills) {
    std::string name, description;
    if (leader) {
        const auto& row = leader->MasterData();
        const auto* skill = leaderSkills.GetUsable(row.LeaderSkillId, leader->Rank);
        if (skill && !skill->IsEmpty()) {
            const auto* discovery = discoverySkills.GetUsable(row.DiscoverySkillGroupId, leader->Rank);
            name = skill->LocalizeLeaderSkillName();
            description = skill->LocalizeLeaderSkillDesc();
            if (discovery && !discovery->IsEmpty())
                description += "\n" + discovery->LocalizeDiscoverySkillDesc();
        }
    }
    UIUtility::SetText(_skillName, name.empty() ? UIUtility::DescNoneText() : name);
    UIUtility::SetText(_skillDesc, description.empty() ? UIUtility::DescNoneText() : description);
    _skillDesc->GetSceneObject()->SetActive(!name.empty());  // "None" once says enough
}

void UIPartsTeamDetails::SetExplorerBuffData(const std::vector<PartyExplorerBuffValue>& explorerBuffs) {
    using Types = data::BuffConstants::BuffEffectType;
    const auto text = [&](const data::BuffEffectType& type) {
        int64_t value = 0;
        for (const auto& buff : explorerBuffs) {
            if (buff.BuffEffectType == type) value = buff.BuffValue;
        }
        return UIUtility::GetSignedNumberString(static_cast<double>(value));
    };
    _explorerPowerStatus->SetStatus(text(Types::Status_MaxHP), text(Types::Status_Attack),
                                    text(Types::Status_Defense), text(Types::Status_Speed),
                                    text(Types::Status_Wisdom), text(Types::Status_Luck));
}

static constexpr const char* c_cancelId = "TeamDetails";

void UIPartsTeamDetails::Show() {
    GetSceneObject()->SetActive(true);
    if (!_closeEvent) {
        _closeEvent = ui::GameUIManager::GetInstance()->SetButtonEventWithCancel(_closeButton,
                                                                                 {this,
                                                                                  [this] {
                                                                                      if (OnClose) OnClose();
                                                                                  }},
                                                                                 c_cancelId);
    }
    if (_animator) _animator->Play(AnimationParam::AnimatorHash_In, 0);
}

void UIPartsTeamDetails::Hide() {
    if (!GetSceneObject()->IsActiveInHierarchy() || !_closeEvent) return;
    ui::GameUIManager::GetInstance()->RemoveButtonEventWithCancel(std::exchange(_closeEvent, nullptr),
                                                                  c_cancelId);
    AsyncFlow::Run(HideWhenOut());
}
Task<> UIPartsTeamDetails::HideWhenOut() {
    constexpr int32_t c_out = AnimationParam::AnimatorHash_Out;
    if (_animator) _animator->Play(c_out, 0);
    co_await GetAppTask().WaitUntil(
        [this] { return _closeEvent || ui::AnimationUtility::CheckAnimatorPlayEnd(_animator, c_out); });
    if (!_closeEvent) GetSceneObject()->SetActive(false);  // nobody has opened it again
}

// The gain

void PowerUpEffectUI::ShowCount() {
    UIUtility::SetText(_countUpText, "+" + UIUtility::NumToString(_currentCount));
    if (const auto row = _layoutGroup->GetComponent<Rectangle>()) Layout::RebuildNow(*row);
}

Task<> PowerUpEffectUI::ShowPowerUpEffect(int beforePower, int afterPower, CancellationToken token) {
    ui::PlaySystemSe("combatpower");
    const auto life = LinkedToken(token);
    _currentCount = 0;
    _diffCount = afterPower - beforePower;
    UIUtility::SetText(_beforePowerText, UIUtility::NumToString(beforePower));
    ShowCount();
    co_await ui::TimelineHelper::PlayTimeline(_appear, life);
    if (!_isCounting) AsyncFlow::Run(CountUp());  // the timeline has no place for it
    co_await GetAppTask().WaitUntil([this] { return _currentCount >= _diffCount; }, token);
    _isCounting = false;
    _disappear->Play();
    co_await GetAppTask().DelaySecond(_disappearWaitTime, token);
}

Task<> PowerUpEffectUI::CountUp() {
    _isCounting = true;
    co_await GetAppTask().ActionForSeconds(
        _countUpPlayTime,
        [this](float progress) {
            _currentCount = static_cast<int64_t>(progress * static_cast<float>(_diffCount));
            if (progress >= 1) _currentCount = _diffCount;
            ShowCount();
        },
        TimeMode::IgnoreTimeScale);
}

}  // namespace game::screens
