#include "ui/common/SystemUI_Loading.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/ui/Graphic.h"
#include "ui/common/MainThreadRelease.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::ui {

// A picture that can't be had costs the indicator, and not the work that it stands for.
Task<AutoReleaseHandle> SystemUI_Loading::Play(bool takesTouches) {
    const auto content = co_await assets::ResourceLoader::GetAsset<SceneObject>(
        "Prefabs/UI/OutGame/Loading/UI_Layout_Loading");
    if (!content || !_systemCanvas) co_return OnRelease(nullptr);

    const auto indicator = content->Instantiate(_systemCanvas->GetSceneObject());
    if (!takesTouches) {
        for (const auto& graphic : indicator->GetComponentsInChildren<Graphic>()) graphic->SetTouchable(false);
    }
    co_return OnMainThreadRelease([indicator] {
        if (indicator) Destroy(indicator);
    });
}

}  // namespace game::ui
