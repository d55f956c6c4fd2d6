#include "ui/common/SystemUI_Loading.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/task/Waits.h"
#include "platform/ui/Graphic.h"
#include "ui/common/MainThreadRelease.h"
#include "ui/viewkit/BackKeyCover.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::ui {

// A picture that can't be had costs the indicator, and not the work that it stands for.
Task<AutoReleaseHandle> SystemUI_Loading::Play(bool takesTouches) {
    const auto content = co_await assets::ResourceLoader::GetAsset<SceneObject>(
        "Prefabs/UI/OutGame/Loading/UI_Layout_Loading");
    if (!content || !_systemCanvas) co_return OnRelease(nullptr);

    const auto indicator = content->Instantiate(_systemCanvas->GetSceneObject());
    if (takesTouches) {  // and the back key, from all that lies below
        BackKeyCover::Prepare(*indicator);
        BackKeyCover::Put(indicator);
    } else {
        for (const auto& graphic : indicator->GetComponentsInChildren<Graphic>())
            graphic->SetTouchable(false);
    }
    co_return OnMainThreadRelease([indicator] {
        if (indicator) Destroy(indicator);
    });
}

Task<> ShowLoadingDuring(Ptr<IUILoading> loading, Task<> work) {
    constexpr float aMoment = 2;  // seconds
    const auto end = wait::WithoutResult(wait::Outcome(std::move(work)));
    if (!loading || co_await wait::AtMost(end, aMoment)) co_return;
    const auto sign = co_await loading->PlayLoading();
    co_await end;
}

}  // namespace game::ui
