/*
 * Keeps one shared set of parameters for each id, with a counter by which a reader notices changes
 * without comparing values.
 */
#include "ui/effects/EffectControlModuleParam.h"

namespace game::ui {

std::shared_ptr<AutoReleaseObject<EffectControlModuleParam::ExParamRef>>
EffectControlModuleParam::AutoReleaseDynamicExParam(const std::string& paramId) {
    auto& provider = _providers[paramId];
    if (!provider) {
        provider = std::make_shared<Provider>();
        // The callback holds its provider weakly: the provider owns the handles, and a strong
        // pointer back would keep both alive for ever.
        provider->handles = std::make_shared<AutoReleaseProvider<ExParamRef>>(
            StaticValidationAdapter(), nullptr, [weak = std::weak_ptr(provider)](const ExParamRef&) {
                if (const auto changed = weak.lock()) ++changed->updateCounter;
            });
    }
    return provider->handles->CreateAutoRelease(provider->exParam);
}

EffectControlModuleParam::ExParamInfo EffectControlModuleParam::GetExParamInfo(
    const std::string& paramId) const {
    const auto provider = _providers.find(paramId);
    // Asking doesn't create an entry, so the counter stays at Module_NotAllocated until someone
    // requests a handle.
    if (provider == _providers.end()) return {};
    return {provider->second->exParam, provider->second->updateCounter};
}

}  // namespace game::ui
