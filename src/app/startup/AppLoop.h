#pragma once

#include "framework/core/Singleton.h"

namespace game::app {

// Drives once a frame what belongs to the whole game: work for the main thread, the scenes, the pace of the
// requests, and the restart after a failure.
class AppLoop final : public Singleton<AppLoop> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    void StartLoop(LoopTiming updateTiming, LoopTiming lateUpdateTiming);  // in place of one that runs
    void EndLoop();
    void OnDestroyed() override;

private:
    using Step = void (*)();
    static Task<> Run(Step step, LoopTiming timing, CancellationToken token);
    static void UpdateLoopInternal();
    static void LateUpdateLoopInternal();

    CancellationTokenSource _cancellationTokenSource{nullptr};
};

}  // namespace game::app
