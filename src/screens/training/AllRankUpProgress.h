#pragma once

#include <atomic>
#include <memory>
#include "screens/routing/Windows.h"
#include "screens/windows/CommonWindow.h"

namespace platform {
template <class T>
class IFactory;
}

namespace game::screens {

// How far long work is, from 0 to 1. Whoever does it may set it from any thread.
using WorkProgress = std::shared_ptr<std::atomic<float>>;
constexpr float c_failedWork = -1;  // closes the window at once

enum class CompletionBehavior { ShowButtonAndWait, AutoCloseAfterAnimation };

struct UILayoutAllRankUpProgress;

// A gauge that follows long work. When that has ended, the window goes by itself or waits for the player.
class AllRankUpProgressViewController final : public CommonWindow {
public:
    struct Args {
        WorkProgress Progress;
        std::string Title, LoadingText;
        screens::CompletionBehavior CompletionBehavior{};
    };
    explicit AllRankUpProgressViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    void Follow();  // in each frame
    Task<> Complete();

    const Args _args;
    Ptr<UILayoutAllRankUpProgress> _layout;
    bool _isComplete = false;
};

class AllRankUpProgressViewOpener final : public Object {
public:
    // Ends when the window has gone.
    Task<> Open(Parent parent, WorkProgress progress, std::string title, std::string loadingText,
                CompletionBehavior completionBehavior);

private:
    Inject<IFactory<AllRankUpProgressViewController>> _factory;
    Windows _windows;
};
using IAllRankUpProgressViewOpener = AllRankUpProgressViewOpener;

}  // namespace game::screens
