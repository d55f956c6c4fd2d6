/*
 * Holds the parts of the display that lies over a battle and hands them out to whoever drives the
 * fight. The base keeps what all battles share; the adventure branch adds a layout, a cloud and
 * the touches that come through the virtual pad, and the raid changes only how that branch is
 * loaded. PvP derives from the base directly and adds a status for the opponent. The window and
 * combo accessors dereference pointers that start out empty, so these must be filled before the
 * first call.
 */
#pragma once

#include "screens/hud/BattleWindows.h"
#include "screens/hud/UserCharacterStatusViewController.h"
#include "screens/hud/VirtualPad.h"

namespace game::ui {
struct IUILockRegister;
}

// Who lays the display over a battle. It stays until the battle's scene ends.
namespace game::screens {

class UIPartsFeverButton;

class InGameUIRootViewController : public Object {
public:
    using Source = Ptr<ui::IGlobalBattleResourceSource>;

    BattleUpperWindow& UpperWindow() const { return *_upperWindow; }
    UILayoutBattleUnderWindow& UnderWindow() const { return *_underWindow; }
    UIPartsCombo& Combo() const { return *_combo; }
    UserCharacterStatusViewController& PlayerStatus() const { return *_playerStatus; }
    // Virtual, so that a caller who knows only the base still reaches the override of the
    // adventure branch.
    virtual void QuitUI();  // all slides away

protected:
    // A layout with windows, a frame and a combo, which all battles have.
    template <class Layout>
    void TakeParts(const Ptr<Layout>& layout);

private:
    Ptr<BattleUpperWindow> _upperWindow;
    Ptr<UILayoutBattleUnderWindow> _underWindow;
    Ptr<UIPartsCombo> _combo;
    // Made together with the controller, so PlayerStatus() has an object to return even before
    // there is a layout.
    Ref<UserCharacterStatusViewController> _playerStatus = New<UserCharacterStatusViewController>();
};

class InGameUIAdventureRootViewController : public InGameUIRootViewController,
                                            public Implements<IVirtualPadThroughButtonInputter> {
public:
    virtual void LoadBattleUI(const Ptr<SceneObject>& parent, const Source& globalBattleResourceSource);
    void Cover(const Ptr<ui::IUILayerSafeAreaRoot>& layerSafeAreaRoot,
               const Source& globalBattleResourceSource);  // with a cloud, as soon as it is enabled
    void Register(ui::IUILockRegister& uiLockRegister);    // what the tutorials can lock
    void SetupJoyStick(IVirtualPadSetter& virtualPadSetter);

    // Goes through _layoutBattle, which must be set by then; UpperWindow() of the base reads a
    // pointer of its own.
    UILayoutBattleUpperWindow& BattleWindow() const { return *_layoutBattle->UpperWindow(); }
    void QuitUI() override;
    bool IsLockRetireButton() const { return _retireButtonLockable->IsLock(); }
    void EnableCloud(bool enable);

    bool OnThroughTapBegin(PointerEvent& eventData) override;
    void OnThroughTapCancel(PointerEvent& eventData) override;
    void OnThroughTapUp(PointerEvent& eventData) override;

protected:
    void SetupLayout(Ptr<UILayoutBattle> layout);

private:
    Ptr<UILayoutBattle> _layoutBattle;
    Ptr<UILayoutInGameCloud> _uiLayoutInGameCloud;
    // Exists from the start, so IsLockRetireButton() can be asked before a layout is there.
    Ref<RetireButtonLockable> _retireButtonLockable = New<RetireButtonLockable>();
    Ptr<UIPartsCard> _underButton;  // where a touch on the pad began
    Ptr<UIPartsFeverButton> _underFeverButton;
};

class InGameUIRaidRootViewController final : public InGameUIAdventureRootViewController {
public:
    void LoadBattleUI(const Ptr<SceneObject>& parent, const Source& globalBattleResourceSource) override;
};

class InGameUIPvPRootViewController final : public InGameUIRootViewController {
public:
    // The base declares no LoadBattleUI, so this one overrides nothing and has to be called
    // through the PvP type.
    void LoadBattleUI(const Ptr<SceneObject>& parent, const Source& globalBattleResourceSource);
    void SetOpponentName(const std::string& name);
    void PlayStartAnimation(const Source& globalBattleResourceSource);
    UserCharacterStatusViewController& OpponentStatus() const { return *_opponentStatus; }

private:
    Ptr<UILayoutPvP> _layoutPvP;
    Ref<UserCharacterStatusViewController> _opponentStatus = New<UserCharacterStatusViewController>();
};

}  // namespace game::screens
