#pragma once

#include "assets/loader/ResourceContent.h"
#include "battle/skills/Skill.h"
#include "data/master/SkillAccessors.h"
#include "platform/container/Inject.h"
#include "ui/effects/EffectAssets.h"

namespace platform {
class Sprite;
}

namespace game::battle {

// Loads effects and icons before the battle needs them, and keeps them until Dispose.
struct IInGameFxPreLoader : Implements<IDisposable> {
    // The effects of a skill, and those of the buffs that it gives.
    virtual Task<> PreLoad(RegisteredSkillData data, CancellationToken token) = 0;
    virtual Task<> PreLoadBuffFx(std::string buffId, int loadCount, CancellationToken token) = 0;
    virtual Task<> PreLoadCommonFx(std::string fxName, int preloadCount, CancellationToken token) = 0;
};

class InGameFxPreLoader final : public Object, public Implements<IInGameFxPreLoader> {
public:
    static constexpr int BuffLoadCount = 5;  // copies of each effect of a buff

    Task<> PreLoad(RegisteredSkillData data, CancellationToken token) override;
    Task<> PreLoadBuffFx(std::string buffId, int loadCount, CancellationToken token) override;
    Task<> PreLoadCommonFx(std::string fxName, int preloadCount, CancellationToken token) override;
    void Dispose() override;

private:
    using SequenceData = std::shared_ptr<const RegisteredSkillSequenceData>;
    Task<> CacheSequence(SequenceData sequence, CancellationToken token);
    Task<> PreloadIcon(std::string iconPath, CancellationToken token);

    Inject<data::MstBuffs> _buffs;
    Inject<data::MstBuffVfxes> _buffVfxes;
    std::vector<std::string> _preloadedFxPathList;
    std::vector<assets::ResourceContentRef<Sprite>> _preloadedAssetList;
};

}  // namespace game::battle
