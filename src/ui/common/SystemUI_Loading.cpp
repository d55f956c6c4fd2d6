#include "ui/common/SystemUI_Loading.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/thread/MainThread.h"
#include "platform/ui/Graphic.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::ui {

static void OnMainThread(std::function<void()> call) {
    IsMainThread() ? call() : PostToMain(std::move(call));
}

// A picture that can't be had costs the indicator, and not the work that it stands for.
Task<AutoReleaseHandle> SystemUI_Loading::Play(bool takesTouches) {
    const auto content = co_await assets::ResourceLoader::GetAsset<SceneObject>(
        "Prefabs/UI/OutGame/Loading/UI_Layout_Loading");
    if (!content || !_systemCanvas) co_return OnRelease(nullptr);

    const auto indicator = content->Instantiate(_systemCanvas->GetSceneObject());
    if (!takesTouches) {
        for (const auto& graphic : indicator->GetComponentsInChildren<Graphic>()) graphic->SetTouchable(false);
    }
    co_return OnRelease([indicator]() mutable {
        OnMainThread([indicator = std::move(indicator)] {
            if (indicator) Destroy(indicator);
        });
    });
}

}  // namespace game::ui
