#pragma once

#include "framework/Platform.h"
#include "platform/object/Event.h"
#include "platform/task/FrameLoop.h"

// How the player's stores tell screens of changes.
namespace game::data {

struct IDataChangeNotifier {
    virtual ~IDataChangeNotifier() = default;
    virtual Subscription Subscribe(std::function<void()> handler) = 0;
    virtual void NotifyChanged() = 0;
    virtual void PauseNotification() = 0;  // changes are held back
    virtual void ResumeAndNotify() = 0;    // and delivered together
};

// Tells at once. It can't be paused.
class DataChangeNotifier final : public IDataChangeNotifier {
public:
    Subscription Subscribe(std::function<void()> handler) override {
        return _onChanged.Subscribe(std::move(handler));
    }
    void NotifyChanged() override { _onChanged.Raise(); }
    void PauseNotification() override {}
    void ResumeAndNotify() override {}

private:
    Event<> _onChanged;
};

// Tells at once, except during a pause. The pause's end always tells.
class PausableDataChangeNotifier : public IDataChangeNotifier {
public:
    Subscription Subscribe(std::function<void()> handler) override {
        return _dataChanged.Subscribe(std::move(handler));
    }
    void NotifyChanged() override {
        if (!_isNotificationPaused) _dataChanged.Raise();
    }
    void PauseNotification() override { _isNotificationPaused = true; }
    void ResumeAndNotify() override {
        _isNotificationPaused = false;
        _dataChanged.Raise();
    }

private:
    Event<> _dataChanged;
    bool _isNotificationPaused = false;
};

// Tells once at the end of a frame, however much has changed in it. What changes while it tells doesn't
// count.
class ThrottledDataChangeNotifier : public IDataChangeNotifier {
public:
    ~ThrottledDataChangeNotifier() override { Dispose(); }

    void Initialize();  // nothing is told before
    void Dispose();     // nor after, nor once a restart has begun

    Subscription Subscribe(std::function<void()> handler) override {
        return _throttledChanged.Subscribe(std::move(handler));
    }
    void NotifyChanged() override { (_pauseNotification ? _pendingNotify : *_hasChangedThisFrame) = true; }
    void PauseNotification() override { _pauseNotification = true; }
    void ResumeAndNotify() override;

private:
    Event<> _throttledChanged;
    int _frameStep = -1;
    std::shared_ptr<bool> _hasChangedThisFrame = std::make_shared<bool>();
    bool _pauseNotification = false;
    bool _pendingNotify = false;
};

}  // namespace game::data
