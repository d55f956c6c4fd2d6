/*
 * Runs a row of skill cards: binds them to characters, turns taps into select and cancel calls,
 * and shows health, cooldown and a line around each card. Setup must come first, since the other
 * methods use the slots and the status object it stores; SetupCharacterIconUI then fills the
 * slots. Player taps come through CallOnClick and automatic choices through
 * ForceClickSkillButtonByAuto, and both meet in Select. Select sets the shared index of the chosen
 * card, and a cancel, EndSkill or QuitUI puts it back to -1. UpdateStatus goes by the index its
 * caller passes, not by the stored one.
 */
#include "screens/hud/UserCharacterStatusViewController.h"

#include "battle/ai/AutoUsableSkillSelector.h"
#include "platform/animation/Animator.h"
#include "platform/ui/Layout.h"
#include "screens/hud/BattleWindows.h"
#include "screens/hud/HpGauges.h"
#include "screens/hud/UIPartsCard.h"
#include "screens/hud/UIPartsFever.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::screens {

using battle::InGameUIClickType;

// Beginning

void UserCharacterStatusViewController::Setup(const Ptr<UIPartsCharacterStatus>& characterStatus) {
    _characterStatus = characterStatus;
    _slots.clear();
    for (const auto& card : characterStatus->PlayerCardInfo()) _slots.push_back({card});
}

Task<> UserCharacterStatusViewController::SetupCharacterIconUI(
    ViewModels viewModels, bool showHpGauge, Color32 hpGaugeColor,
    Ptr<ui::IBattleResourceSource> battleResourceSource) {
    // The group places the cards once and is switched off a frame later. Left on, it could put
    // moving cards back, and Select's change of sibling order could shift the row.
    const auto layoutGroup = _characterStatus->LayoutGroup();
    layoutGroup->SetEnabled(true);
    auto leaderElement = EnumElementType::Unknown;
    for (size_t i = 0; i < _slots.size(); ++i) {
        auto& slot = _slots[i];
        const int index = static_cast<int>(i);
        // With four cards and three view models, index 3 gets null: that card is set up as empty
        // and keeps no tap handler. View models beyond the last card are dropped.
        slot.character = i < viewModels.size() ? viewModels[i] : nullptr;
        slot.card->Setup(slot.character != nullptr, index, slot.character && showHpGauge);
        slot.card->OnClick = nullptr;
        if (!slot.character) continue;
        slot.card->OnClick = [self = Ptr<UserCharacterStatusViewController>(this), index] {
            if (self) self->CallOnClick(index);
        };
        slot.character->SetSkillUiIndex(index);
        ShowCharacter(slot, hpGaugeColor, battleResourceSource);
        // Without a leader the element stays Unknown; with several, the last one counts.
        if (slot.character->IsLeader()) leaderElement = slot.character->EnumElementType();
    }
    _characterStatus->Fever()->Setup(leaderElement);

    // From now on the cards move by themselves.
    Layout::RebuildNow(*RectangleOf(*layoutGroup));
    co_await _characterStatus->GetAppTask().Yield();
    layoutGroup->SetEnabled(false);
}

void UserCharacterStatusViewController::ShowCharacter(
    Slot& slot, const Color32& hpGaugeColor, const Ptr<ui::IBattleResourceSource>& battleResourceSource) {
    auto& card = *slot.card;
    auto& character = *slot.character;
    card.SetIcon(character.IconName(), battleResourceSource);
    card.SetRankFrame(character.Rank(), Cast<ui::IGameResourceSource>(battleResourceSource));
    character.SetStatusIconList(card.StatusIconPresenter());
    card.SetElement(character.EnumElementType());
    card.SetLevel(character.Level());
    card.SetActiveCoolTime(false);
    card.SetColorDiff(character.IsColorDiff());
    card.HpGauge()->SetupHpGauge(character.Hp(), character.MaxHp());
    card.HpGauge()->SetHpGaugeColor(hpGaugeColor);
}

void UserCharacterStatusViewController::Setup_CardClickFunc(battle::CardClickAction onClick,
                                                            battle::QueryCardClickable queryClickable) {
    // Either function may be empty. Without a query no tap is refused; without a click action
    // Select still animates but remembers no choice.
    _onCardClick = std::move(onClick);
    _queryClickable = std::move(queryClickable);
}
void UserCharacterStatusViewController::Setup_FeverButtonClickAction(std::function<void()> action) {
    // Kept a second time so that UseFeverWhenReady can run the same action without a press of the
    // button.
    _feverTapAction = action;
    _characterStatus->Fever()->SetFeverButtonClickAction(std::move(action));
}
void UserCharacterStatusViewController::PlayStartInCard() {
    for (const auto& slot : _slots) AsyncFlow::Run(slot.card->PlayInAfterDelay());
}

// The choice of a skill

void UserCharacterStatusViewController::CallOnClick(int index) {
    if (_queryClickable && !_queryClickable(index)) return;
    // Tapping the chosen card again cancels it. The action runs while the index is still set, so
    // an EndSkill called from inside it still finds the card to animate out.
    if (_currentSelectIndex == index) {
        if (_onCardClick) _onCardClick(index, InGameUIClickType::Cancel);
        _currentSelectIndex = -1;
        return;
    }
    // Moving from card 1 to card 2 sends no Cancel for card 1; the action just gets Select with 2.
    if (IsSelectingIndex()) {
        PlayCardAnim(_currentSelectIndex, "SelectOut");
        PlayCardAnim(index, "NoSelectOut");
    }
    Select(index, InGameUIClickType::Select);
}

void UserCharacterStatusViewController::Select(int index, InGameUIClickType type) {
    _slots[index].card->GetSceneObject()->SetAsLastSibling();  // over its neighbours
    PlayCardAnim(index, "Select", "NoSelect");
    if (OnPlayFrameInAnime) OnPlayFrameInAnime();
    if (!_onCardClick) return;
    // Set before the call and not touched after it, so the action can read the new index and may
    // even end the skill itself.
    _currentSelectIndex = index;
    _onCardClick(index, type);
}

void UserCharacterStatusViewController::ForceClickSkillButtonByAuto(
    const battle::UsableSkillInfo& skillInfo) {
    const int index = skillInfo.SkillIndex;
    if (skillInfo.IsSpecial) {
        // Further requests during the wait start no second one.
        if (!std::exchange(_isFeverAwaited, true)) AsyncFlow::Run(UseFeverWhenReady());
    } else if (index >= 0 && index < static_cast<int>(_slots.size()) && _slots[index].character) {
        // This way skips the query and the toggle in CallOnClick: choosing the same card twice
        // selects it twice instead of cancelling.
        Select(index, InGameUIClickType::AutoSelect);
    } else {
        _currentSelectIndex = -1;
        if (_onCardClick) _onCardClick(-1, InGameUIClickType::Cancel);
    }
}
Task<> UserCharacterStatusViewController::UseFeverWhenReady() {
    // The flag also falls when the wait is cancelled; otherwise no later automatic request could
    // start a new one.
    const auto done = OnRelease([this] { _isFeverAwaited = false; });
    const auto fever = _characterStatus->Fever();
    co_await _characterStatus->GetAppTask().FastWaitUntil(
        [fever] { return fever->IsEndGaugeMaxAnimation(); });
    if (_feverTapAction) _feverTapAction();
}

bool UserCharacterStatusViewController::EndSkill(battle::InGameUIEndSkillType) {
    if (!IsSelectingIndex()) return false;
    if (OnPlayFrameOutAnime) OnPlayFrameOutAnime();
    PlayCardAnim(_currentSelectIndex, "SelectOut", "NoSelectOut");
    const auto& slot = _slots[_currentSelectIndex];
    if (slot.character && !slot.character->IsDead()) UpdateCoolDown(slot);
    _currentSelectIndex = -1;
    return true;
}

void UserCharacterStatusViewController::SetSkillButtonInteractable(bool interactable) {
    for (const auto& slot : _slots) {
        if (slot.character) slot.card->SetSkillButtonInteractable(interactable);
    }
}
void UserCharacterStatusViewController::QuitUI() {
    for (const auto& slot : _slots) slot.card->OnClick = nullptr;
    _currentSelectIndex = -1;
}
void UserCharacterStatusViewController::SetTensionGaugeNum(float gaugeNum) {
    _characterStatus->Fever()->SetTensionGaugeNum(gaugeNum);
}

// Every frame

void UserCharacterStatusViewController::UpdateStatus(int selectIndex, bool isValidSkill) {
    for (int i = 0; i < static_cast<int>(_slots.size()); ++i) {
        if (!_slots[i].character) continue;
        UpdateCard(_slots[i]);
        UpdateLine(i, i == selectIndex, isValidSkill);
    }
}

void UserCharacterStatusViewController::UpdateCard(Slot& slot) {
    auto& card = *slot.card;
    card.HpGauge()->ProgressHpGaugeWithDamage(slot.character->Hp(), slot.character->MaxHp());
    // A dead character's card goes out and its cooldown display is left alone. If the character
    // lives again, the card comes back at once.
    if (slot.character->IsDead()) return card.CheckAndSetCardOutTrigger();
    if (card.IsOut()) card.PlayInImmediately();
    UpdateCoolDown(slot);
}
void UserCharacterStatusViewController::UpdateCoolDown(const Slot& slot) {
    const float rate = slot.character->SkillCooldownTimeRate();
    slot.card->CoolDownAnm(rate <= 0);
    slot.card->SetCoolTimeRate(rate);
    slot.card->SetCoolTimeText(slot.character->SkillCooldownTime());
}

// The line around a card tells whether its skill runs, or could be used where the finger points.
void UserCharacterStatusViewController::UpdateLine(int index, bool isSelected, bool isValidSkill) {
    // A running skill outranks the selection, so a selected card whose character is in a skill
    // gets UsingSkill.
    const auto before = _slots[index].state;
    const auto now = _slots[index].character->IsInSkill() ? CardState::UsingSkill
                     : !isSelected                        ? CardState::Idle
                     : isValidSkill                       ? CardState::Selecting_ValidSkill
                                                          : CardState::Selecting_InvalidSkill;
    if (now == before) return;
    // The return above keeps a lasting state from restarting its animation in the next frame. The
    // new state is stored even if PlayCardAnim then skips the animation.
    _slots[index].state = now;
    // From UsingSkill to Idle this plays ActiveOutLineLayer; from a selecting state to Idle it
    // plays SelectLineLayer, the same as for an invalid target.
    PlayCardAnim(index,
                 now == CardState::UsingSkill                                ? "ActiveInLineLayer"
                 : now == CardState::Selecting_ValidSkill                    ? "SelectLineLineLayer"
                 : now == CardState::Idle && before == CardState::UsingSkill ? "ActiveOutLineLayer"
                                                                             : "SelectLineLayer",
                 {}, UIPartsCard::LineLayer);
}

void UserCharacterStatusViewController::PlayCardAnim(int index, std::string_view name,
                                                     std::string_view otherName, int layer) {
    // In each pair the first animation is not started while the second plays on the same layer.
    // The return then leaves the other cards alone too: a refused SelectOut also means no
    // NoSelectOut for the rest.
    constexpr std::pair<std::string_view, std::string_view> notDuring[] = {
        {"SelectOut", "NoSelect"},
        {"ActiveInLineLayer", "ActiveLoopLineLayer"},
        {"ActiveOutLineLayer", "SelectLineLayer"}};
    const auto& card = _slots[index].card;
    for (const auto& [animation, playing] : notDuring) {
        if (name == animation && card->IsPlaying(playing, layer)) return;
    }
    card->PlayAnim(name, layer);
    if (otherName.empty()) return;
    for (int i = 0; i < static_cast<int>(_slots.size()); ++i) {
        if (i != index) _slots[i].card->PlayAnim(otherName, layer);
    }
}

}  // namespace game::screens
