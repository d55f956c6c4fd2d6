#pragma once

#include <functional>
#include <string>

#include "ui/effects/EffectSetup.h"
#include "world/buffs/BuffTypes.h"

namespace game::data {
struct BuffVfx;
struct VFXEffect;
}  // namespace game::data

namespace game::world {

// Plays effects and sounds of buffs, and shows their icons.
struct IBuffVFXPresenter {
    virtual ~IBuffVFXPresenter() = default;
    virtual bool IsValid() const = 0;
    // Perhaps later; hands over the effect when it exists.
    virtual void Play(ui::EffectType effectType, const data::VFXEffect& effect,
                      const ui::EffectTarget& target, std::function<void(ui::EffectInfoRef)> postFunc,
                      EnumBuffEffectCategory effectCategory, CancellationToken cancellationToken) = 0;
    virtual void PlaySE(const std::string& clipName) = 0;
    virtual void OnRegister(BuffUniqueId uniqueId, const data::BuffVfx& buffVFX,
                            const ui::EffectTarget& target, EnumBuffEffectCategory effectCategory) = 0;
    virtual void OnUnregister(BuffUniqueId uniqueId, const data::BuffVfx& buffVFX,
                              const ui::EffectTarget& target, EnumBuffEffectCategory effectCategory) = 0;
};

}  // namespace game::world
