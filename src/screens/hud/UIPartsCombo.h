#pragma once

#include <optional>
#include <string>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Label;
}  // namespace platform

namespace game::screens {

// What a whole combo has dealt. It leaves by itself, or a little sooner when somebody needs the place.
class UIPartsTotalDamage final : public CancellationComponent {
public:
    bool IsDisplayed() const;
    void Show(int64_t totalDamage);
    void Hide() { _isRequestHide = true; }

private:
    static constexpr float LeastIdleTime = 1;  // seconds

    Task<> LeaveWhenAsked(CancellationToken token);

    Serialized<Label> _totalDamageNum{"totalDamageNum"};
    Serialized<Animator> _animator{"animator"};
    AsyncFlow::CancellableTaskTokenSource _showCanceller;
    bool _isRequestHide = false;
};

// Counts the hits of a combo up to the latest, one by one, with a badge for each grade and the damage that
// the combo adds. When the combo has broken, it makes room for the total.
class UIPartsCombo final : public CancellationComponent {
public:
    using ComboEvalulationType = GameConfigParam::ComboEvalulationType;
    enum class TextMode { Normal, Rainbow };
    static constexpr int RainbowCount = 10;

    static Task<Ptr<UIPartsCombo>> Create();

    bool IsCountingUp() const { return _countingUpCounter > 0; }
    void CountUp(int comboNum, bool isForceShowDamageRate, ComboEvalulationType type);
    void Hide(float delaySec);  // with a delay, only after all has been counted
    void SetTotalDamage(int64_t totalDamage) { _totalDamage = totalDamage; }

    void OnUpdate() override;

private:
    Task<> CountToTarget(bool isForceShowDamageRate, ComboEvalulationType type, CancellationToken token);
    void Step(bool isForceShowDamageRate, ComboEvalulationType type);
    void ShowDamageRate(bool isForced);
    void ShowTotalDamage();
    void StartHide();
    Task<> HideAfterDelay(CancellationToken token);
    void SetTextMode(TextMode mode);
    void ChangeActive(ComboEvalulationType type);

    Serialized<Animator> _rootAnimator{"rootAnimator"};
    Serialized<std::vector<Animator>> _evalulationAnims{"evalulationAnims"};  // a badge for each grade
    Serialized<Animator> _damageAnimator{"damageAnimator"};
    Serialized<Label> _comboNum{"comboNum"}, _comboNumRainbow{"comboNumRainbow"};
    Serialized<SceneObject> _comboText{"comboText"}, _comboTextRainbow{"comboTextRainbow"};
    Serialized<Label> _damageText{"damageText"};
    Serialized<UIPartsTotalDamage> _uiPartsTotalDamage{"uiPartsTotalDamage"};
    Serialized<float> RainbowComboTime{"rainbowComboTime", 1.0f};  // seconds for which the count stays at ten

    AsyncFlow::CancellableTaskTokenSource _countCanceller, _hideCanceller;
    int _currentComboCount = 0;
    int _targetComboCount = 0;
    std::optional<float> _lastStep;  // in game time
    float _delaySec = 0;
    bool _isDisplayed = false;
    bool _kickHide = false;
    ComboEvalulationType _currentEvalulationType = ComboEvalulationType::None;
    std::string _currentDamageRateText;
    std::optional<int64_t> _totalDamage;  // waits to be shown
    bool _isShowMaxComboCount = false;
    int _countingUpCounter = 0;
};

}  // namespace game::screens
