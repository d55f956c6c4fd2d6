/*
 * Measures frame rates in time windows and keeps the lowest, the highest and a histogram of them.
 * An interaction registers with its kernel when constructed; the kernel is a scene component that
 * updates the registered ones on its own update. An update closes the window once enough time has
 * passed and opens the next. Disposal takes the interaction off the kernel's list.
 */
#include "services/observability/GameInteraction.h"

#include "platform/scene/EngineScene.h"
#include "platform/task/Time.h"

namespace game::services {

GameInteraction::GameInteraction(std::string name, float windowSize,
                                 Ptr<GameInteractionMeasurementKernel> kernel)
    : _name(std::move(name)),
      _windowSize(windowSize),
      _kernel(std::move(kernel)),
      _windowBeginTime(Time::SinceStart()),
      _windowBeginFrame(Time::FrameCount()) {
    // Comes last, when the window's start is already set. Without a kernel, someone else has to
    // call Update.
    if (_kernel) _kernel->Register(Ptr<GameInteraction>(this));
}

void GameInteraction::Update() {
    if (_isDisposed) return;
    const double elapsed = Time::SinceStart() - _windowBeginTime;
    // The second test keeps a window size of zero from leading to a division by zero.
    if (elapsed >= _windowSize && elapsed > 0) CloseWindow(elapsed);
}

void GameInteraction::CloseWindow(double elapsed) {
    // Divides by the time that really passed, not by the window size: 60 frames in 1.02 seconds
    // give about 58.8, which the histogram counts under 58.
    const auto rate =
        static_cast<float>(static_cast<double>(Time::FrameCount() - _windowBeginFrame) / elapsed);
    ++_histogram[static_cast<int>(rate)];
    if (_minFrameRate == 0 || rate < _minFrameRate) _minFrameRate = rate;
    if (rate > _maxFrameRate) _maxFrameRate = rate;
    ++_totalWindowCount;
    _windowBeginTime = Time::SinceStart();
    _windowBeginFrame = Time::FrameCount();
}

void GameInteraction::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    if (_kernel) _kernel->Unregister(*this);
    // The histogram has to be read before this, while the lowest and highest rates and the window
    // count stay.
    _histogram.clear();
}

Ptr<GameInteractionMeasurementKernel> GameInteractionMeasurementKernel::Create() {
    const auto place = SceneObject::Create("[ObservabilityKit] GameInteractionMeasurementKernel");
    EngineScene::KeepAcrossLoads(*place);
    return place->AddComponent<GameInteractionMeasurementKernel>();
}

void GameInteractionMeasurementKernel::Register(Ptr<GameInteraction> interaction) {
    // Drops an earlier entry first, so registering twice doesn't update an interaction twice per
    // frame.
    Unregister(*interaction);
    _interactions.push_back(std::move(interaction));
}
void GameInteractionMeasurementKernel::Unregister(const GameInteraction& interaction) {
    std::erase_if(_interactions, [&](const auto& known) { return known.Get() == &interaction; });
}

void GameInteractionMeasurementKernel::OnUpdate() {
    const auto interactions = _interactions;  // one may end another
    for (const auto& interaction : interactions) {
        // An interaction disposed earlier in this loop is still in the copy; its own Update then
        // returns at once.
        if (interaction) interaction->Update();
    }
}

}  // namespace game::services
