/*
 * Shows either a character or an ornament in the same window. Each SetData overload turns on its
 * own status panel, turns off the other, and leaves the shared picture to ShowSubject in the base.
 * Show, ChangeLayout and Clear add the character panel and the gacha layout to what the base does.
 */
#include "screens/status/UILayoutStatus.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/status/StatusDetailCharacterStatus.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIStatus.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutStatus> s_layoutStatus{"Prefabs/UI/OutGame/Status/UI_Layout_Status"};

Task<Ptr<UILayoutStatus>> UILayoutStatus::Create(Ptr<SceneObject> parent) {
    return ui::CreateWidget<UILayoutStatus>(s_layoutStatus.Address(), std::move(parent));
}

void UILayoutStatus::Setup() {
    _characterStatus->Setup();
    StatusWindow::Setup();
    _rankButton->SetButtonEvent({this, [this] {
                                     if (Actions.OnClickRankStatusList) Actions.OnClickRankStatusList();
                                 }});
    // The switch is optional. Everything below belongs to it, so wiring for other parts has to go
    // above this line.
    if (!_changeStatusSwitch) return;
    _changeStatusSwitch->Setup();
    _changeStatusSwitch->OnSwitch = [this] {
        if (Actions.OnSwitchVisibleStatus) Actions.OnSwitchVisibleStatus();
    };
}

Task<> UILayoutStatus::SetData(data::CharacterVariant variant, const data::LeaderSkill* leaderSkillText,
                               const data::DiscoverySkill* discoverySkillText,
                               const data::Diorama* dioramaMaster, const data::Skill* skillMaster,
                               data::UIStatusModel param, LayoutType layoutType, bool isHideWithLoadingTime,
                               CancellationToken token) {
    // It is built first because param is moved away in the last line.
    const auto subject = SubjectOf(variant, param);
    _ornamentStatus->SetActive(false);
    _characterStatus->SetActive(true);
    // The rank button and the switch exclude each other: GachaPickup hides the button and shows
    // the switch, and any other layout does the reverse.
    const bool isPickup = layoutType == LayoutType::GachaPickup;
    _rankButton->GetSceneObject()->SetActive(!isPickup);
    if (_changeStatusSwitch) _changeStatusSwitch->GetSceneObject()->SetActive(isPickup);
    // The voice is named only for a character with a card; for others the label isn't touched.
    if (subject.IsSpecial())
        data::UIUtility::SetText(_cv_name, Localization::Get(variant.GetCharacter().CvTextId));
    // This is started and not awaited, and param is passed without a move because ShowSubject
    // still needs it.
    AsyncFlow::Run(_characterStatus->SetData(param, variant, leaderSkillText, discoverySkillText,
                                             dioramaMaster, skillMaster, token));
    // No co_await is used here, so the panels are switched during the call itself and the caller
    // awaits the base's task.
    return ShowSubject(subject, std::move(param), isHideWithLoadingTime, token);
}

Task<> UILayoutStatus::SetData(const data::Ornament* master, data::UIStatusModel param,
                               bool isHideWithLoadingTime, CancellationToken token) {
    _characterStatus->SetActive(false);
    _ornamentStatus->SetActive(true);
    // Ornaments have no list of ranks to open.
    _rankButton->GetSceneObject()->SetActive(false);
    _ornamentStatus->SetData(param);
    // master is dereferenced, so it must not be null.
    return ShowSubject(SubjectOf(*master, param), std::move(param), isHideWithLoadingTime, token);
}

void UILayoutStatus::Show(data::StatusDetailViewModel statusDetailViewModel, std::function<void()> onOpened) {
    StatusWindow::Show(std::move(statusDetailViewModel), std::move(onOpened));
    // The tab is set after the base has activated the window.
    _characterStatus->InitTab();
}
void UILayoutStatus::SwitchVisibleStatus(ChangeSwitchState state) {
    if (_changeStatusSwitch) _changeStatusSwitch->SwitchLabel(state);
}

void UILayoutStatus::ChangeLayout(LayoutType type) {
    // Without a timeline for the gacha layout, a pickup falls back to the default one.
    if (type == LayoutType::GachaPickup && _changeGachaPickupLayout) {
        _changeGachaPickupLayout->Play();
    } else {
        StatusWindow::ChangeLayout(type);
    }
}

void UILayoutStatus::Clear() {
    // The panel is tested because the base also calls this during destruction.
    if (_characterStatus) _characterStatus->Clear();
    StatusWindow::Clear();
}

}  // namespace game::screens
