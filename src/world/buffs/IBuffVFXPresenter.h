#pragma once

#include <functional>
#include <string>

#include "data/definition/BuffDefinitions.h"
#include "data/definition/BuffIds.h"
#include "ui/effects/EffectSetup.h"

namespace game::data {
struct BuffVfx;
struct VFXEffect;
}  // namespace game::data

namespace game::world {

// Shows and sounds a buff on its owner.
struct IBuffVFXPresenter {
    virtual ~IBuffVFXPresenter() = default;
    virtual bool IsValid() const = 0;
    // Perhaps later; the function gets the effect when there is one.
    virtual void Play(ui::EffectType effectType, const data::VFXEffect& effect,
                      const ui::EffectTarget& target, std::function<void(const ui::EffectInfoRef&)> postFunc,
                      data::EnumBuffEffectCategory effectCategory, CancellationToken cancellationToken) = 0;
    virtual void PlaySE(const std::string& clipName) = 0;
    virtual void OnRegister(const data::BuffUniqueId& uniqueId, const data::BuffVfx& buffVFX,
                            const ui::EffectTarget& target,
                            data::EnumBuffEffectCategory buffEffectCategory) = 0;
    virtual void OnUnregister(const data::BuffUniqueId& uniqueId, const data::BuffVfx& buffVFX,
                              const ui::EffectTarget& target,
                              data::EnumBuffEffectCategory buffEffectCategory) = 0;
};

inline bool IsNullOrInvalid(const Ptr<IBuffVFXPresenter>& presenter) {
    return !presenter || !presenter->IsValid();
}

}  // namespace game::world
