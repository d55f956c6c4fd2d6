#pragma once

#include <optional>

#include "framework/core/CodeBlockObserver.h"
#include "platform/object/Implements.h"

namespace game::services {

// Times a long way through the game, over several scenes.
struct IProcessMeasurementModule {
    virtual ~IProcessMeasurementModule() = default;
    virtual void Start() = 0;  // ends and reports a block that still runs
    virtual void Lap(const std::string& lapName) = 0;
    virtual void Stop() = 0;
    virtual void Reset() = 0;
    virtual void Invalidate() = 0;  // the block that runs doesn't count
};

class ProcessMeasurementModule final : public Object, public Implements<IProcessMeasurementModule> {
public:
    ProcessMeasurementModule(std::string name, ObserverDisplayProperty displayProperty)
        : _name(std::move(name)), _displayProperty(displayProperty) {}

    void Start() override {
        Reset();
        _observer.emplace(_name, _displayProperty);
        _observer->AddData("Valid", true);
    }
    void Lap(const std::string& lapName) override {
        if (_observer) _observer->AddMarker(lapName, false);
    }
    void Stop() override { Reset(); }
    void Reset() override { _observer.reset(); }
    void Invalidate() override {
        if (_observer) _observer->AddData("Valid", false);
    }

private:
    std::optional<CodeBlockObserver> _observer;  // none while nothing runs
    const std::string _name;
    const ObserverDisplayProperty _displayProperty;
};

}  // namespace game::services
