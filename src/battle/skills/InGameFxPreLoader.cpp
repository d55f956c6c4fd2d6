/*
 * Loads the effects and icons that a skill's sequences and their buffs show, one after another,
 * each awaited before the next. A sequence leads to effect names and buff ids, and a buff leads
 * through its visual row to further effects and an icon. What is loaded is noted in two lists, and
 * Dispose works from them: effects leave the shared manager's cache by path, icons are let go by
 * dropping the references held here.
 */
#include "battle/skills/InGameFxPreLoader.h"

#include "assets/loader/ResourceLoader.h"
#include "battle/skills/ObjectAction.h"
#include "data/rows/BuffRows.h"
#include "framework/settings/UIResources.h"
#include "platform/draw/Sprite.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

Task<> InGameFxPreLoader::PreLoad(RegisteredSkillData data, CancellationToken token) {
    for (const auto& sequence : data.Sequences) {
        co_await CacheSequence(sequence.SequenceData, token);
        co_await CacheSequence(sequence.JustSequenceData, token);
    }
}

Task<> InGameFxPreLoader::CacheSequence(SequenceData sequence, CancellationToken token) {
    if (!sequence) co_return;
    for (const auto& name : sequence->EffectNames) {
        const auto count = sequence->PreloadCountDic.find(name);
        // A name without an entry in the map is still loaded, with a count of 0.
        co_await PreLoadCommonFx(name, count == sequence->PreloadCountDic.end() ? 0 : count->second, token);
    }
    for (const auto& buffId : sequence->BuffIds) co_await PreLoadBuffFx(buffId, BuffLoadCount, token);
}

Task<> InGameFxPreLoader::PreLoadBuffFx(std::string buffId, int loadCount, CancellationToken token) {
    const auto* buff = _buffs->Get(buffId);
    const auto* vfx = buff && !buff->IsEmpty() ? _buffVfxes->Get(buff->VfxId) : nullptr;
    if (!vfx || vfx->IsEmpty()) co_return;
    // The paths are copied out of the row before the first await, so nothing after it depends on
    // the row.
    const std::string effects[]{vfx->VFXEffect.Path, vfx->EndVFXEffect.Path};
    const auto iconPath = vfx->UiIconPath;
    for (const auto& effect : effects) {
        if (!effect.empty()) co_await PreLoadCommonFx(effect, loadCount, token);
    }
    if (!iconPath.empty()) co_await PreloadIcon(iconPath, token);
}

Task<> InGameFxPreLoader::PreLoadCommonFx(std::string fxName, int preloadCount, CancellationToken token) {
    const auto effects = ui::EffectManager::GetInstance();
    if (!effects) co_return;
    // Noted before the await, so Dispose also removes an effect whose loading was cancelled or
    // failed midway.
    _preloadedFxPathList.push_back(effects->CreateFxPath(fxName));
    co_await effects->PreloadEffect(fxName, {}, {}, token, preloadCount);
}

Task<> InGameFxPreLoader::PreloadIcon(std::string iconPath, CancellationToken token) {
    auto icon = co_await assets::ResourceLoader::GetAsset<Sprite>(
        UIResources::IconHelper::GetInGameStatusIconPath(iconPath), token);
    if (icon) _preloadedAssetList.push_back(std::move(icon));
}

void InGameFxPreLoader::Dispose() {
    if (const auto effects = ui::EffectManager::Instance()) {
        for (const auto& path : _preloadedFxPathList) effects->RemoveCache(path);
    }
    _preloadedFxPathList.clear();
    _preloadedAssetList.clear();
}

}  // namespace game::battle
