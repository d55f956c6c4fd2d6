#pragma once

#include "net/api/NetworkEvents.h"
#include "services/analyzers/Analyzer.h"

namespace game::services {

struct ITimezoneGetter {
    virtual ~ITimezoneGetter() = default;
    virtual float TimezoneOffset() const = 0;  // of the device, in hours
    virtual void SetOnTimezoneChanged(std::function<void(float)> onTimezoneChanged) = 0;
};

// Describes device and program in the headers of every request to the game's server.
class ApiHeaderGetterFromThinkingEngine final
    : public Implements<Analyzer, net::IApiHeaderGetter, ITimezoneGetter> {
public:
    std::vector<std::string> AddKeySet() const override { return _addKeySet; }  // all names ever given
    Headers GetAdditionalRequestHeaders() override;  // none before the analytics have started
    float TimezoneOffset() const override { return _timezoneOffset.value_or(0); }
    void SetOnTimezoneChanged(std::function<void(float)> onTimezoneChanged) override {
        _onTimezoneChanged = std::move(onTimezoneChanged);
    }

private:
    void UpdateTimezoneOffset(const std::string& text);

    std::vector<std::string> _addKeySet;
    std::optional<float> _timezoneOffset;  // none until it was read
    std::function<void(float)> _onTimezoneChanged;
};

}  // namespace game::services
