#pragma once

#include <functional>

#include "platform/object/Implements.h"

namespace platform {

// A social network that counts the program's starts.
class ISocialNetwork {
public:
    static Ref<ISocialNetwork> StandIn();
    virtual ~ISocialNetwork() = default;
    virtual bool IsInitialized() const = 0;
    // The second function is told when the service hides the game behind a window of its own, and shows it
    // again.
    virtual void Initialize(std::function<void()> onInitialized, std::function<void(bool)> onVisibility) = 0;
    virtual void ActivateApp() = 0;
};

class LocalSocialNetwork final : public Object, public Implements<ISocialNetwork> {
public:
    bool IsInitialized() const override { return _isInitialized; }
    void Initialize(std::function<void()> onInitialized, std::function<void(bool)>) override {
        _isInitialized = true;
        onInitialized();
    }
    void ActivateApp() override { ++activations; }

    int activations = 0;

private:
    bool _isInitialized = false;
};

inline Ref<ISocialNetwork> ISocialNetwork::StandIn() { return New<LocalSocialNetwork>(); }

}  // namespace platform
