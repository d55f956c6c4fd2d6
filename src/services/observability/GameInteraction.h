/*
 * Holds a plain frame counter and the pair that measures frame rates: an interaction with its
 * results, and the kernel component that drives it. The two point at each other, the interaction
 * to register and unregister itself, the kernel to update it.
 */
#pragma once

#include <map>
#include <vector>

#include "framework/Platform.h"
#include "platform/scene/Component.h"

namespace game::services {

// Counts frames since the last look.
class UpdateCounter final : public Component {
public:
    // Reading sets the count back to zero, so two readers of one counter would split the frames
    // between them.
    int PeekCounter() { return std::exchange(_updateCount, 0); }

protected:
    void OnUpdate() override { ++_updateCount; }

private:
    int _updateCount = 0;
};

// Declared ahead because GameInteraction points to the kernel, whose own class comes after it.
class GameInteractionMeasurementKernel;

// The frame rate while the player does one thing, measured in windows of equal length.
class GameInteraction final : public Object {
public:
    GameInteraction(std::string name, float windowSize, Ptr<GameInteractionMeasurementKernel> kernel);
    // Disposes here too, so that the kernel's list doesn't keep an entry for an interaction that
    // is gone.
    ~GameInteraction() override { Dispose(); }

    void Update();
    void Dispose();

    const std::string& Name() const { return _name; }
    int TotalWindowCount() const { return _totalWindowCount; }
    float MinFrameRate() const { return _minFrameRate; }
    float MaxFrameRate() const { return _maxFrameRate; }
    const std::map<int, int>& Histogram() const { return _histogram; }  // windows by whole frame rate

private:
    void CloseWindow(double elapsed);

    std::string _name;
    float _windowSize;  // seconds
    Ptr<GameInteractionMeasurementKernel> _kernel;
    double _windowBeginTime;
    int64_t _windowBeginFrame;
    int _totalWindowCount = 0;
    // Zero stands for no window yet, so the first one sets it.
    float _minFrameRate = 0;
    float _maxFrameRate = 0;
    std::map<int, int> _histogram;
    bool _isDisposed = false;
};

// Keeps the interactions going.
class GameInteractionMeasurementKernel final : public Component {
public:
    static Ptr<GameInteractionMeasurementKernel> Create();
    void Register(Ptr<GameInteraction> interaction);
    void Unregister(const GameInteraction& interaction);

protected:
    void OnUpdate() override;

private:
    std::vector<Ptr<GameInteraction>> _interactions;
};

}  // namespace game::services
