#pragma once

#include <optional>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/math/Color.h"
#include "platform/template/Serialized.h"

namespace platform {
class Image;
}

namespace game::screens {

struct InGameUIHpGaugeHelper {
    static constexpr float HP_GUAGE_VELOCITY = 5;  // a change takes a fifth of a second

    static float Rate(float hp, int64_t maxHP) { return maxHP > 0 ? hp / static_cast<float>(maxHP) : 0; }
    // Runs from the value before to the new one, in real time. The slot's run before ends where it is.
    static void ProgressHpGauge(Ptr<Image> hpGauge, const CancellationToken& token,
                                const AsyncFlow::CancellableTaskTokenSource& tokenSource,
                                std::optional<int64_t>& oldHP, int64_t hp, int64_t totalHP,
                                float animationTime = 1, float velocity = HP_GUAGE_VELOCITY);
};

// The gauge of a card. Behind it lies another one, which shows what was lost or won just now.
class UIPartsHpGauge final : public CancellationComponent {
public:
    void SetupHpGauge(int64_t hp, int64_t maxHP);
    void SetHPGaugeRate(int64_t hp, int64_t maxHP);
    void SetHPGaugeDamageRate(int64_t hp, int64_t maxHP);
    void SetHpGaugeColor(const Color32& color);
    // The next change still runs from the last one.
    void SetHPGaugeRateImmediately(int64_t hp, int64_t maxHP);
    void StopProgress() { _hpGauge_TokenSource.Cancel(); }
    void ProgressHpGaugeWithDamage(int64_t hp, int64_t maxHP);
    void ProgressHpGauge(int64_t hp, int64_t maxHP);

private:
    bool IsChanged(int64_t hp);  // the first value changes nothing
    void Progress(const Ptr<Image>& gauge, int64_t hp, int64_t maxHP);

    Serialized<Image> _hpGauge{"hpGauge"};
    Serialized<Image> _hpGaugeDamage{"hpGaugeDamage", Optional};
    AsyncFlow::CancellableTaskTokenSource _hpGauge_TokenSource;
    std::optional<int64_t> _oldHP;
};

}  // namespace game::screens
