#pragma once

#include <functional>
#include <optional>
#include <string>

#include "framework/async/Cancellation.h"
#include "framework/settings/GameEnums.h"
#include "platform/object/Event.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Button;
class Image;
class Label;
class Material;
class Rectangle;
}  // namespace platform
namespace game::battle {
struct ICharacterStatusIconPresenter;
}
namespace game::ui {
class IconMaterialOverride;
class UIElement;
struct IBattleResourceSource;
struct IGameResourceSource;
}  // namespace game::ui

namespace game::screens {

class UIPartsHpGauge;

// The card of one character in a battle, which uses the skill when it is tapped. Once he has fallen, it
// stays grey until it is told to come in.
class UIPartsCard final : public CancellationComponent {
public:
    static constexpr int LineLayer = 1;  // of the animator; the frame around the card

    void Setup(bool active, int index, bool showHpGauge);
    void SetActive(bool active);
    void SetSkillButtonInteractable(bool interactable);
    void SetSkillButtonLocked(bool isLocked);  // for a while, whatever else holds
    void SetRankFrame(int rank, const Ptr<ui::IGameResourceSource>& gameResourceSource);
    void SetRankFrameMaterial(const Ptr<Material>& material);
    void SetLoserMarkActive(bool active);
    void SetLevel(int level);
    void SetElement(std::optional<EnumElementType> element);
    void SetIcon(const std::string& iconName, const Ptr<ui::IBattleResourceSource>& battleResourceSource);
    void SetColorDiff(bool isColorDiff);
    void TapFromVirtualPad();

    bool IsEnabledAnimator() const;
    bool IsPlaying(std::string_view state, int layer) const;
    void SetAnimTrigger(std::string_view trigger, std::string_view unlessInState = {});
    void ResetAnimTrigger(std::string_view trigger);
    // A state that plays already goes on, unless it is forced; the zero frame is its end.
    void PlayAnim(std::string_view state, int layer = 0, bool force = false, bool isZeroFrame = false);
    void PlayIn();
    Task<> PlayInAfterDelay();
    void PlayInImmediately(bool isZeroFrame = false);
    void CheckAndSetCardOutTrigger();
    void CoolDownAnm(bool onSkill);

    void SetActiveCoolTime(bool active);
    void SetCoolTimeRate(float rate);  // 1 when the skill was just used, 0 when it is ready
    void SetCoolTimeText(float seconds);

    int Index() const { return _index; }
    bool IsOut() const { return _isOut; }
    bool IsOnSkill() const { return _isOnSkill; }
    Ptr<UIPartsHpGauge> HpGauge() const { return _hpGauge; }
    Ptr<platform::Button> Button() const { return _button; }
    Ptr<Animator> CardAnim() const { return _cardAnim; }
    Ptr<battle::ICharacterStatusIconPresenter> StatusIconPresenter() const;

    std::function<void()> OnClick;

private:
    void UpdateSkillButton();
    void ShowReady();
    Ptr<ui::IconMaterialOverride> RankFrameMaterialOverride() const;

    Serialized<SceneObject> _root{"root"};
    Serialized<Animator> _cardAnim{"cardAnim"};
    Serialized<Image> _cardIcon{"cardIcon"};
    Serialized<Image> _elementLine{"elementLine"}, _elementBG{"elementBG"}, _textBase{"textBase", Optional};
    Serialized<ui::UIElement> _element{"element", Optional};
    Serialized<Image> _coolTimeFade{"coolTimeFade"};          // empties like a clock
    Serialized<Image> _skillCoolingFade{"skillCoolingFade"};  // dark until the skill is ready
    Serialized<Image> _coolTimeIconClockHands{"coolTimeIconClockHands", Optional};
    Serialized<Label> _coolTimeText{"coolTimeText", Optional};
    Serialized<Image> _rarityFrame{"rarityFrame"};
    Serialized<Label> _LVNum{"LVNum"};
    Serialized<UIPartsHpGauge> _hpGauge{"hpGauge"};
    Serialized<SceneObject> _loserMark{"loserMark", Optional};
    Serialized<float> _inDelay{"inDelay"};  // seconds
    Serialized<platform::Button> _button{"button"};
    Serialized<Animator> _skillCoolDownAnim{"skillCoolDownAnim"};
    Serialized<SceneObject> _statusIconList{"statusIconList", Optional};
    Serialized<Image> _colorDiffIcon{"colorDiffIcon", Optional};

    Subscription _tap;
    int _index = -1;
    bool _isSkillButtonInteractable = true, _isSkillButtonLocked = false;
    bool _isOut = false;
    bool _isOnSkill = false, _isReadyShown = false;
    float _lastCoolTimeRate = 0;
    int _shownSeconds = 0;  // until the skill is ready
};

}  // namespace game::screens
