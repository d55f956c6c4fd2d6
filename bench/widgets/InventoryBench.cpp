#include <benchmark/benchmark.h>

#include "platform/log/Log.h"
#include "platform/look/PlainLook.h"
#include "platform/object/Implements.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "ui/widgets/UISnapScrollViewForInventory.h"

namespace game::ui {
namespace {

class NoLog final : public Object, public Implements<ILogHandler> {
public:
    void Handle(LogEntry) override {}
};

// Turns a page of an inventory until the next one is complete. However many icons there are, it takes within
// 1.2 times of the time with three full pages.
void TurnInventoryPage(benchmark::State& state) {
    PlainLook::Install();
    Log::SetHandler(New<NoLog>());  // there are no pictures
    GameUIManager::SetCreator<GameUIManager>();
    const auto canvas = Canvas::Create("Canvas");
    const auto list = Instantiate<UIPlacementIconList>("Prefabs/UI/Common/UI_Parts_PlacementIconList",
                                                       canvas->GetSceneObject());
    PlacementIcons icons;
    for (int i = 0; i < state.range(0); ++i) {
        icons.push_back(std::make_shared<data::UIPlacementIconModel>("", UIIconType::Character, "", 1, 1, i));
        icons.back()->UniqueId = std::to_string(i);
    }
    list->Setup(false);
    list->SetData(std::move(icons), 0);
    const auto pages = list->GetSceneObject()->GetComponentInChildren<UISnapScrollRect>();
    const auto show = [&](int page) {
        pages->ChangePage(page);
        do FrameLoop::RunFrame(1.0f / 60);
        while (list->IsUISetting());
    };
    for (int i = 0; i < 10; ++i) show(i % 2);
    int page = 0;
    for (auto _ : state) show(++page % 2);
    EngineScene::EndAll();
    GameUIManager::Destroy();
    FrameLoop::EndAllWaits();
    Log::SetHandler(nullptr);
}
BENCHMARK(TurnInventoryPage)->Arg(60)->Arg(5000);

}  // namespace
}  // namespace game::ui
