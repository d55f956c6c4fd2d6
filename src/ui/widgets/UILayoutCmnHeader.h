#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/GlobalUIPresenters.h"

namespace platform {
class Animator;
class Label;
class Timeline;
}  // namespace platform

namespace game::ui {

class UIButton;
class UICoinSet;
class UIStamina;

class HeaderLockable final : public Object, public Implements<ILockable> {
public:
    bool IsLock() const override { return _isLock; }
    void SetIsLock(bool isLock) override { _isLock = isLock; }

private:
    bool _isLock = false;
};

// Coins, diamonds and stamina along the top of the screens.
class UILayoutCmnHeader final : public CancellationComponent,
                                public Implements<ICmnHeaderUIPresenter, IDisposable> {
public:
    static Task<Ptr<UILayoutCmnHeader>> Create(int64_t money, int64_t limitCoin, Ptr<SceneObject> parent);
    void Setup(int64_t money, int64_t limitCoin);

    void Show() override;
    Task<> Hide(bool immediate = false) override;
    bool IsHide() const override;
    Task<> PlayAppear() override;
    void ToLastSibling() override { GetSceneObject()->SetAsLastSibling(); }
    void UpdateStamina(const StaminaViewModel& stamina) override;
    void UpdateCoin(int64_t coin, int64_t limit) override;
    void UpdateDia(int64_t paidDiamond, int64_t freeDiamond, int64_t limitDiamond) override;
    // Locked as a whole it hides, and stays hidden until somebody shows its object again.
    Ptr<ILockable> WholeHeaderLockable() const override { return _headerLockable; }
    Ptr<ILockable> HeaderPlusButtonLockable() const override { return _headerPlusButtonLockable; }
    void Dispose() override;

    std::function<void()> OnShop;
    std::function<void()> OnStaminaRecover;

protected:
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    // An amount that runs up to its value when the player has gained something.
    struct Counter {
        static constexpr int64_t c_unknown = -1;
        static constexpr float c_runTime = 0.6f;
        int64_t amount = c_unknown, shown = c_unknown, from = c_unknown, limit = 0;
        float time = c_runTime;

        bool Set(int64_t newAmount, int64_t newLimit);  // false when nothing has changed
        bool IsRunning() const { return time < c_runTime; }
        int64_t Next(const Ptr<Timeline>& light);
    };

    void ShowDiamonds(int64_t diamonds);
    Ptr<Animator> GetAnimator() const;

    Serialized<std::vector<UIButton>> _diamond{"diamond"};
    Serialized<UICoinSet> _coin{"coin"};
    Serialized<UIStamina> _stamina{"stamina"};
    Serialized<Label> _dia{"dia"};
    Serialized<Timeline> _appearTimeline{"appearTimeline"};
    Serialized<Timeline> _coinGain{"coinGain", Optional}, _diaGain{"diaGain", Optional};
    Counter _coins, _diamonds;
    Ref<HeaderLockable> _headerLockable = New<HeaderLockable>();
    Ref<HeaderLockable> _headerPlusButtonLockable = New<HeaderLockable>();
};

}  // namespace game::ui
