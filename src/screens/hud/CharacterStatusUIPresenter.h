/*
 * Puts the behaviour of a health bar into one base class and lets three final kinds supply its
 * width, colour and the side to which it yields. Create reads these from the kind as static
 * members, so another kind has to offer the same three. The battle drives a bar through the
 * overridden methods, while the private fields keep what must outlast a call, such as the last HP
 * and the last request to be seen.
 */
#pragma once

#include "battle/flow/HudPorts.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/math/Rect.h"
#include "platform/scene/SceneObject.h"

namespace platform {
class Image;
class Rectangle;
}  // namespace platform
namespace game::ui {
struct IGlobalBattleResourceSource;
}

namespace game::screens {

// The small bar that follows somebody over the screen. What it shows while it is hidden doesn't count.
class CharacterStatusUIPresenter : public CancellationComponent,
                                   public Implements<battle::ICharacterStatusUIPresenter> {
public:
    // One of the kinds below, hidden. It needs its camera before anything else.
    template <class T>
    static Ptr<T> Create(const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource) {
        const auto bar = CreateObject(globalBattleResourceSource)->GetOrAddComponent<T>();
        bar->SetWidth(T::AnimPosWidth);
        // The base isn't a template and can't reach the static members of T later, so GiveWay
        // needs its own copy.
        bar->_givesWayUpwards = T::GivesWayUpwards;
        bar->SetGaugeColor(T::GuageMeterColor());
        return bar;
    }

    void SetInterface(Ptr<battle::IBattleCameraMediator> battleCameraMediator) override;
    void DispHPGuage(int64_t hp, int64_t maxHP, const Vector3& position,
                     const Vector2& anchorOffset) override;
    void UpdateHPGuage(int64_t hp, int64_t maxHP, std::optional<float> hideInterval, bool farce) override;
    void SetHPGuagePosition(const Vector3& position, const Vector2& anchorOffset) override;
    void HideHPGauge() override;
    void Destroy() override;
    AutoReleaseHandle GetSuspendDisplayHpGaugeObject() override;

    void SetWidth(float width);
    void SetGaugeColor(const Color& color);

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    // Each run gets its own copy, so a later update can't alter one under way.
    struct Change {
        // The gauge that runs; the other one already has its final value. It may be null, and the
        // hiding still takes place.
        Ptr<Image> gauge;
        int64_t from = 0, to = 0, maxHP = 0;
        std::optional<float> hideTime;  // on the game's clock
    };

    static Ptr<SceneObject> CreateObject(
        const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource);
    Ptr<Image> Gauge(std::string_view name) const;
    Task<> Show(Change change, CancellationToken token);
    void SetStatusUIActive(bool isActive);
    void GiveWay(const Vector2& point);

    // Written by GiveWay and read by the bars that came later. It counts only while the bar is
    // active.
    Rect _room;  // on the canvas
    bool _givesWayUpwards = false;
    Ptr<battle::IBattleCameraMediator> _battleCameraMediator;
    // Empty until the first visible update, which then counts from the maximum. Afterwards it is
    // the target of the latest change, even while the gauge is still on its way there.
    std::optional<int64_t> _oldHP;
    // One slot for the run and the hiding after it, so cancelling ends both.
    AsyncFlow::CancellableTaskTokenSource _tokenSource;
    bool _lastActiveRequest = false;
    std::shared_ptr<AutoReleaseProvider<>> _suspension;
};

class EnemyStatusUIPresenter final : public CharacterStatusUIPresenter {
public:
    static constexpr float AnimPosWidth = 77;
    static constexpr bool GivesWayUpwards = true;
    static Color GuageMeterColor() { return UIParam::EnemyHpColor; }
};
class BigEnemyStatusUIPresenter final : public CharacterStatusUIPresenter {
public:
    static constexpr float AnimPosWidth = 266;
    static constexpr bool GivesWayUpwards = true;
    static Color GuageMeterColor() { return UIParam::EnemyHpColor; }
};
class PlayerStatusUIPresenter final : public CharacterStatusUIPresenter {
public:
    static constexpr float AnimPosWidth = 96;
    static constexpr bool GivesWayUpwards = false;
    static Color GuageMeterColor() { return UIParam::PlayerHpColor; }
    // Replaces only the colour; width and side remain those of this kind.
    static Ptr<PlayerStatusUIPresenter> CreateWithColor(
        const Color32& gaugeColor, const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource);
};

}  // namespace game::screens
