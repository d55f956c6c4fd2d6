#pragma once

#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {

class RecordingView final : public RZUIView {};

// Writes down what happens to it, and can be told to go wrong at any step.
class RecordingPage : public RZUIViewControllerOf<RecordingView> {
public:
    using Log = std::vector<std::string>;
    enum class Mishap { None, Failure, Cancellation, Destruction };

    RecordingPage(std::string name, Log& log) : name(std::move(name)), _log(log) {}

    using RZUIViewController::AddChild;
    using RZUIViewController::ChildViewControllers;

    const std::string name;
    std::string mishapAt;
    Mishap mishap = Mishap::None;
    int unloads = 0;
    int taps = 0;

protected:
    Task<> ViewDidLoad() override {
        OnUnLoad(this, [this] {
            ++unloads;
            _log.push_back(name + " unload");
        });
        // Something to touch over the whole page.
        const auto button = SceneObject::Create(name + "Button", View()->GetSceneObject());
        button->AddComponent<Image>();
        button->AddComponent<Button>()->Clicked().Subscribe(this, [this] { ++taps; });
        RectangleOf(*button)->Stretch();
        return Step("load");
    }
    Task<> ViewWillAppear(bool) override { return Step("will appear"); }
    Task<> ViewDidAppear() override { return Step("did appear"); }
    Task<> ViewWillDisappear(bool) override { return Step("will disappear"); }
    Task<> ViewDidDisappear() override { return Step("did disappear"); }

private:
    Task<> Step(std::string step) {
        _log.push_back(name + " " + step);
        const auto view = View();
        co_await wait::Yield();
        if (step != mishapAt) co_return;
        if (mishap == Mishap::Failure) throw InvalidOperationException("It went wrong");
        if (mishap == Mishap::Cancellation) throw OperationCanceledException();
        if (mishap == Mishap::Destruction) DestroyNow(view->GetSceneObject());
    }

    Log& _log;
};

}  // namespace game::ui
