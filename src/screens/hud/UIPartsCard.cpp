/*
 * Drives one card of the battle display: its looks, its tap, its way in and out, and the wait for
 * its skill. Whether the button can be used depends on two flags, and the ready effect needs both
 * of them as well as a skill that is on. Once the card has gone out, _isOut holds back the calls
 * to the card's animator until Setup() or one of the ways in clears it. The wait is fed from
 * outside as a rate and as seconds, and values that change nothing are dropped.
 */
#include "screens/hud/UIPartsCard.h"

#include <cmath>

#include "battle/flow/HudPorts.h"
#include "data/view/UIUtility.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "screens/hud/HpGauges.h"
#include "ui/common/ElementColors.h"
#include "ui/common/IconMaterialOverride.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/TextWidgets.h"

namespace game::screens {

static const Template<UIPartsCard> s_card{"Prefabs/UI/InGame/Battle/UI_Parts_Card"};

// Takes parts that a card may lack, and passes over those.
static void Show(const Ptr<Component>& part, bool isShown) {
    if (part) part->GetSceneObject()->SetActive(isShown);
}

// What it shows

void UIPartsCard::Setup(bool active, int index, bool showHpGauge) {
    SetActive(active);
    _index = index;
    // Setup() can run again for the same card; without this, the old subscription would have to be
    // replaced by the assignment alone.
    _tap.Dispose();
    _tap = _button->Clicked().Subscribe(this, [this] {
        // Looked up at each tap, so OnClick can be set or exchanged after Setup().
        if (OnClick) OnClick();
    });
    Show(_hpGauge, showHpGauge);
    _isOut = false;
}
void UIPartsCard::SetActive(bool active) { _root->SetActive(active); }

void UIPartsCard::SetSkillButtonInteractable(bool interactable) {
    _isSkillButtonInteractable = interactable;
    UpdateSkillButton();
}
void UIPartsCard::SetSkillButtonLocked(bool isLocked) {
    _isSkillButtonLocked = isLocked;
    UpdateSkillButton();
}
void UIPartsCard::UpdateSkillButton() {
    // The flags are kept apart so that a lock doesn't forget the other one: a card made
    // interactable while it is locked stays off, and comes on when the lock is lifted.
    _button->SetInteractable(_isSkillButtonInteractable && !_isSkillButtonLocked);
    ShowReady();
}

Ptr<ui::IconMaterialOverride> UIPartsCard::RankFrameMaterialOverride() const {
    return _rarityFrame->GetSceneObject()->GetOrAddComponent<ui::IconMaterialOverride>();
}
void UIPartsCard::SetRankFrameMaterial(const Ptr<Material>& material) {
    RankFrameMaterialOverride()->SetOverrideMaterial(material);
}
void UIPartsCard::SetRankFrame(int rank, const Ptr<ui::IGameResourceSource>& gameResourceSource) {
    constexpr int lowestSpecialRank = 4;
    // Set for each rank, so that a card that goes from rank 4 to rank 3 is given null in place of
    // the special material.
    SetRankFrameMaterial(rank >= lowestSpecialRank ? ui::GameUIManager::GetInstance()->GetSrFrameMaterial()
                                                   : nullptr);
    _rarityFrame->SetSprite(Ref<Sprite>::Share(gameResourceSource->GetCharacterIconRank(rank)));
}

void UIPartsCard::SetLoserMarkActive(bool active) {
    if (_loserMark) _loserMark->SetActive(active);
}
void UIPartsCard::SetLevel(int level) { _LVNum->SetText(data::UIUtility::NumToString(level)); }
void UIPartsCard::SetElement(std::optional<EnumElementType> element) {
    const auto color = ui::ElementColorTable::GetColor(element);
    // Read, changed and written back, so that only the bottom colour of the plate is new.
    auto plate = _elementBG->Plate();
    plate.bottom = color;
    _elementBG->SetPlate(plate);
    _elementBG->SetColor(ui::ElementColorTable::GetBrightColor(element));
    _elementLine->SetColor(color);
    if (_textBase) _textBase->SetColor(ui::ElementTextColorTable::Get(element));
    if (_element) _element->Set(element.value_or(EnumElementType::Unknown));
}
void UIPartsCard::SetIcon(const std::string& iconName,
                          const Ptr<ui::IBattleResourceSource>& battleResourceSource) {
    _cardIcon->SetSprite(Ref<Sprite>::Share(battleResourceSource->GetCharacterIcon(iconName)));
}
void UIPartsCard::SetColorDiff(bool isColorDiff) { Show(_colorDiffIcon, isColorDiff); }

Ptr<battle::ICharacterStatusIconPresenter> UIPartsCard::StatusIconPresenter() const {
    return _statusIconList ? _statusIconList->GetComponent<battle::ICharacterStatusIconPresenter>() : nullptr;
}

void UIPartsCard::TapFromVirtualPad() {
    // The click is made by code here, so the button is asked first whether it takes one.
    if (_button->IsInteractableItself()) _button->Click();
}

// How it moves

bool UIPartsCard::IsEnabledAnimator() const {
    // False for a card that is out even while its animator runs; this is what drops later triggers
    // and states.
    return _cardAnim && _cardAnim->IsActiveAndEnabled() && !_isOut;
}
bool UIPartsCard::IsPlaying(std::string_view state, int layer) const {
    return _cardAnim && _cardAnim->CurrentState(layer).IsName(state);
}

void UIPartsCard::SetAnimTrigger(std::string_view trigger, std::string_view unlessInState) {
    // The state to avoid is looked for on layer 0 only; an empty name sets no condition.
    if (!IsEnabledAnimator() || (!unlessInState.empty() && IsPlaying(unlessInState, 0))) return;
    _cardAnim->SetTrigger(trigger);
}
void UIPartsCard::ResetAnimTrigger(std::string_view trigger) {
    if (IsEnabledAnimator()) _cardAnim->ResetTrigger(trigger);
}
void UIPartsCard::PlayAnim(std::string_view state, int layer, bool force, bool isZeroFrame) {
    if (!IsEnabledAnimator() || (!force && IsPlaying(state, layer))) return;
    // The last argument is the point in the state at which it starts, from 0 for its beginning to
    // 1 for its end.
    _cardAnim->Play(state, layer, isZeroFrame ? 1 : 0);
}

void UIPartsCard::PlayIn() {
    // Must come before PlayAnim(), which refuses while the card is out.
    _isOut = false;
    PlayAnim("In");
}
Task<> UIPartsCard::PlayInAfterDelay() {
    // Cleared ahead of the check below, which would otherwise end the task for a card that is out.
    _isOut = false;
    if (!IsEnabledAnimator()) co_return;
    co_await GetAppTask().DelaySecond(_inDelay);
    PlayIn();
}
void UIPartsCard::PlayInImmediately(bool isZeroFrame) {
    _isOut = false;
    PlayAnim("InImmediately", 0, false, isZeroFrame);
}
void UIPartsCard::CheckAndSetCardOutTrigger() {
    if (!IsEnabledAnimator()) return;
    // Has to play before _isOut is set, because the flag would block it. The ready effect and the
    // seconds are cleared afterwards; they don't depend on the flag.
    PlayAnim("Out");
    _isOut = true;
    CoolDownAnm(false);
    SetCoolTimeText(0);
}

void UIPartsCard::CoolDownAnm(bool onSkill) {
    _isOnSkill = onSkill;
    ShowReady();
}
// Only what a tap would start calls for one.
void UIPartsCard::ShowReady() {
    const bool isReady = _isOnSkill && _isSkillButtonInteractable && !_isSkillButtonLocked;
    // Plays only on a change. With the skill on, a lock plays "Off" and its end plays "On", while
    // a second CoolDownAnm(true) plays nothing.
    if (std::exchange(_isReadyShown, isReady) != isReady) _skillCoolDownAnim->Play(isReady ? "On" : "Off");
}

// The wait for the skill

void UIPartsCard::SetActiveCoolTime(bool active) {
    Show(_skillCoolingFade, active);
    Show(_coolTimeFade, active);
    // Tells SetCoolTimeRate() whether a wait is running: above 0 it is, at 0 it isn't.
    _lastCoolTimeRate = active ? 1 : 0;
}

void UIPartsCard::SetCoolTimeRate(float rate) {
    // Rates of 1, 0.25 and 0 after a finished wait go like this: 1 shows the fades, 0.25 leaves a
    // quarter filled with the hands at 90 degrees, and 0 hides the fades again. A rate below 0
    // counts as 0.
    rate = Maths::Clamp01(rate);
    if (rate == _lastCoolTimeRate) return;
    _coolTimeFade->SetFillAmount(rate);
    if (_coolTimeIconClockHands)
        _coolTimeIconClockHands->GetTransform()->SetRotation(Quaternion::Euler(0, 0, rate * 360));
    if (rate <= 0) {
        SetActiveCoolTime(false);
    } else if (_lastCoolTimeRate <= 0) {
        SetActiveCoolTime(true);
    } else {
        _lastCoolTimeRate = rate;
    }
}

void UIPartsCard::SetCoolTimeText(float seconds) {
    // Rounded up, so 2.1 shows 3 and 0.3 still shows 1; the text goes empty only when no time is
    // left. It is set again only when the whole number changes.
    const int shown = static_cast<int>(std::ceil(std::max(seconds, 0.0f)));
    if (!_coolTimeText || std::exchange(_shownSeconds, shown) == shown) return;
    _coolTimeText->SetText(shown > 0 ? std::to_string(shown) : "");
}

}  // namespace game::screens
