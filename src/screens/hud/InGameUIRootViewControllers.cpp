/*
 * Builds the layout for each kind of battle and hands its parts to the controllers that run them.
 * LoadBattleUI creates the layout and TakeParts wires up what all of them share, so it must run
 * before any other method here touches a window. In a dungeon the root also takes taps that pass
 * through the joystick: begin remembers the button under the finger, and up or cancel uses it or
 * drops it.
 */
#include "screens/hud/InGameUIRootViewControllers.h"

#include "framework/settings/BattleLayout.h"
#include "platform/event/EventSystem.h"
#include "platform/ui/Label.h"
#include "screens/hud/UIPartsCard.h"
#include "screens/hud/UIPartsFever.h"
#include "ui/tutorial/TutorialProgress.h"

namespace game::screens {

// All battles

template <class Layout>
void InGameUIRootViewController::TakeParts(const Ptr<Layout>& layout) {
    layout->UpperWindow()->SetupUpperWindowButtons();
    _upperWindow = layout->UpperWindow();
    _underWindow = layout->UnderWindow();
    _combo = layout->ComboUI();
    // Relies on _underWindow having been set just above, since the player's cards hang in that
    // window.
    _playerStatus->Setup(_underWindow->CharacterStatus());
    // The frame is captured by value, so the callbacks don't depend on the layout reference, which
    // is gone once this method returns.
    const auto play = [frame = layout->Frame()](const char* animation) {
        return [frame, animation] { frame->PlayFrameAnim(animation); };
    };
    _playerStatus->OnPlayFrameInAnime = play(InGame_UILayoutBattle_static::Frame_AnimName_In);
    _playerStatus->OnPlayFrameOutAnime = play(InGame_UILayoutBattle_static::Frame_AnimName_Out);
}

void InGameUIRootViewController::QuitUI() {
    _playerStatus->QuitUI();
    _upperWindow->PlayOutAnim();
    _underWindow->SetTrigger(UnderWindowTrigger::Out);
    _combo->GetSceneObject()->SetActive(false);  // it would lie over whoever has fallen
}

// In a dungeon

void InGameUIAdventureRootViewController::LoadBattleUI(const Ptr<SceneObject>& parent,
                                                       const Source& globalBattleResourceSource) {
    SetupLayout(UILayoutBattle::Create(parent, globalBattleResourceSource));
}
void InGameUIRaidRootViewController::LoadBattleUI(const Ptr<SceneObject>& parent,
                                                  const Source& globalBattleResourceSource) {
    // A raid differs in the layout it creates; SetupLayout then treats it like the dungeon's.
    SetupLayout(UILayoutRaid::Create(parent, globalBattleResourceSource));
}
void InGameUIAdventureRootViewController::SetupLayout(Ptr<UILayoutBattle> layout) {
    _layoutBattle = std::move(layout);
    // Passes the member, because the parameter has been moved from and is empty by now.
    TakeParts(_layoutBattle);
}

void InGameUIAdventureRootViewController::Cover(const Ptr<ui::IUILayerSafeAreaRoot>& layerSafeAreaRoot,
                                                const Source& globalBattleResourceSource) {
    _uiLayoutInGameCloud = UILayoutInGameCloud::Create(layerSafeAreaRoot, globalBattleResourceSource);
}
void InGameUIAdventureRootViewController::EnableCloud(bool enable) {
    // The clouds exist only after Cover, and without them the call is ignored.
    if (_uiLayoutInGameCloud) _uiLayoutInGameCloud->EnableCloud(enable);
}
void InGameUIAdventureRootViewController::Register(ui::IUILockRegister& uiLockRegister) {
    uiLockRegister.RegisterBattle(BattleWindow().MenuButtonLockable(), BattleWindow().AutoButtonLockable(),
                                  _retireButtonLockable);
}
void InGameUIAdventureRootViewController::SetupJoyStick(IVirtualPadSetter& virtualPadSetter) {
    virtualPadSetter.Setup(_layoutBattle->Joystick(), this);
}

void InGameUIAdventureRootViewController::QuitUI() {
    InGameUIRootViewController::QuitUI();
    const auto stick = _layoutBattle->Joystick();
    if (!stick) return;
    // Cancelled before it is hidden, so a stick still held by a finger is let go first.
    stick->Cancel();
    stick->GetSceneObject()->SetActive(false);
}

// Looks for a card or fever button below the joystick and returns whether there is one. Hits that
// don't belong to a button are skipped, and the first match of each kind is kept.
bool InGameUIAdventureRootViewController::OnThroughTapBegin(PointerEvent& eventData) {
    for (const auto& hit : EventSystem::HitsAt(eventData.position)) {
        if (!hit.object || !hit.object->GetComponentInParent<Button>()) continue;
        if (!_underButton) _underButton = hit.object->GetComponentInParent<UIPartsCard>();
        if (!_underFeverButton) _underFeverButton = hit.object->GetComponentInParent<UIPartsFeverButton>();
    }
    // A card wins over the fever button: with both under the finger, the fever button is dropped
    // before it gets any event.
    if (_underButton) _underFeverButton = nullptr;
    if (_underFeverButton) {
        // The fever button is told of the touch at once, while a card hears nothing until the
        // finger is lifted.
        _underFeverButton->OnPointerEnter(eventData);
        _underFeverButton->OnPointerDown(eventData);
    }
    return _underButton || _underFeverButton;
}
void InGameUIAdventureRootViewController::OnThroughTapCancel(PointerEvent& eventData) {
    // Takes back the enter sent at the beginning, so the button doesn't stay highlighted; a card
    // got no event and is just forgotten.
    if (_underFeverButton) _underFeverButton->OnPointerExit(eventData);
    _underButton = nullptr;
    _underFeverButton = nullptr;
}
void InGameUIAdventureRootViewController::OnThroughTapUp(PointerEvent& eventData) {
    // The field is emptied before the tap is acted on. A leftover would be taken for the next
    // touch too, as OnThroughTapBegin fills a field only when it is empty.
    if (const auto card = std::exchange(_underButton, nullptr)) card->TapFromVirtualPad();
    if (const auto fever = std::exchange(_underFeverButton, nullptr)) fever->TapFromVirtualPad(eventData);
}

// Against another player

void InGameUIPvPRootViewController::LoadBattleUI(const Ptr<SceneObject>& parent,
                                                 const Source& globalBattleResourceSource) {
    _layoutPvP = UILayoutPvP::Create(parent, globalBattleResourceSource);
    TakeParts(_layoutPvP);
    // The opponent's cards hang in the upper window, opposite the player's own in the lower one.
    _opponentStatus->Setup(_layoutPvP->UpperWindow()->CharacterStatus());
}
void InGameUIPvPRootViewController::SetOpponentName(const std::string& name) {
    // Rich text for an inline sprite, so the name Rin appears with the icon on its left and right,
    // a space between each.
    const std::string icon = "<sprite name=\"UI_BattleIcon02\">";
    _layoutPvP->UpperWindow()->OpponentName()->SetText(icon + " " + name + " " + icon);
}
void InGameUIPvPRootViewController::PlayStartAnimation(const Source& globalBattleResourceSource) {
    // Created anew for each call and not kept, so this root can't stop it afterwards.
    UILayoutGameStartAnimation::Create(globalBattleResourceSource)->Play();
}

}  // namespace game::screens
