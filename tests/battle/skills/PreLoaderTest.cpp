/*
 * Checks what the preloader asks of the effect manager for a list of skill sequences, and what it
 * gives back when it is disposed. NotedEffects takes the manager's place and writes down the
 * requests, while SequenceOf builds the data that the loader reads. The buff rows have to be in
 * the master tables before PreLoad runs, since they lead from a buff id to its effects.
 */
#include <gtest/gtest.h>

#include "battle/skills/InGameFxPreLoader.h"
#include "battle/skills/ObjectAction.h"
#include "data/master/MasterAccessorInstaller.h"
#include "data/master/MasterTables.h"
#include "data/rows/BuffRows.h"
#include "platform/container/Container.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {
namespace {

class NotedEffects final : public ui::EffectManager {
public:
    std::string loaded, removed;
    Task<ui::EffectCacheReleaserRef> PreloadEffect(std::string effectName, ui::EffectProviderParam,
                                                   std::optional<ui::EffectSetupParam>, CancellationToken,
                                                   int preloadCount) override {
        loaded += effectName + ":" + std::to_string(preloadCount) + " ";
        // No releaser is handed out, so giving back shows up through RemoveCache alone.
        co_return nullptr;
    }
    void RemoveCache(const std::string& assetPath) override { removed += assetPath + " "; }

protected:
    EffectParts AttachController(const Ptr<SceneObject>&, const std::string&, const std::string&,
                                 const Target&, const ui::EffectProviderParam&) override {
        return {};
    }
};
const ComponentType<NotedEffects> s_notedEffects;

std::shared_ptr<RegisteredSkillSequenceData> SequenceOf(const std::string& effect, int count,
                                                        const std::string& buffId) {
    auto data = std::make_shared<RegisteredSkillSequenceData>();
    // The second name has no entry in the counts; the loader is expected to ask for it with 0, not
    // to leave it out.
    data->EffectNames = {effect, "uncounted"};
    data->PreloadCountDic = {{effect, count}};
    data->BuffIds = {buffId};
    return data;
}

}  // namespace

TEST(InGameFxPreLoader, LoadsWhatASkillAndItsBuffsShowAndGivesItBack) {
    SingletonHelper::SetupDerivedGO<NotedEffects, ui::EffectManager>();
    const auto effects = ui::EffectManager::GetCastInstance<NotedEffects>();
    data::Buff buff{.BuffId = "poison"};
    buff.VfxId = "green";
    data::BuffVfx vfx{.VfxId = "green"};
    vfx.VFXEffect.Path = "bubbles";
    vfx.EndVFXEffect.Path = "puff";
    data::Master<data::BuffMasterData>().SetAll({buff});
    data::Master<data::BuffVFXMasterData>().SetAll({vfx});
    {
        const auto container = New<Container>("Test");
        container->Install<data::MasterAccessorInstaller>();
        container->BindWithInterfaces<InGameFxPreLoader>().Single();
        const auto loader = container->Resolve<IInGameFxPreLoader>();

        const auto loading =
            loader->PreLoad({{{SequenceOf("fire", 3, "poison"), SequenceOf("just", 1, "unknown")}}}, {});
        EXPECT_TRUE(loading.IsSucceeded());
        // Poison leads to green and so to bubbles and puff, at five each. The second buff has no
        // row and adds nothing, and a name shared by two skills is asked for twice.
        EXPECT_EQ(effects->loaded, "fire:3 uncounted:0 bubbles:5 puff:5 just:1 uncounted:0 ");
        loader->Dispose();
        // Each path noted ends in a space, so the spaces count the removals; a second Dispose must
        // add none.
        EXPECT_EQ(std::ranges::count(effects->removed, ' '), 6);
        loader->Dispose();
        EXPECT_EQ(std::ranges::count(effects->removed, ' '), 6);
    }
    ui::EffectManager::Destroy();
    EngineScene::EndAll();
    data::MasterDataManager::Destroy();
}

}  // namespace game::battle
