#pragma once

#include "framework/async/AppTask.h"
#include "platform/scene/Component.h"

namespace game {

// The owner of work that belongs to nobody else. A restart cancels its source and later puts a fresh one in
// place; the task context stays.
class GlobalTask {
public:
    static CancellationToken GetCancellationToken();
    static CancellationTokenSource GetCancellationTokenSource();
    static const std::shared_ptr<AppTaskContext>& GetAppTaskContext();
    static AppTask GetAppTask() { return AppTask(GetAppTaskContext(), GetCancellationToken()); }
    static CancellationToken LinkedToken(const CancellationToken& cancellationToken) {
        return CreateOptimizedLinkedToken(GetCancellationToken(), cancellationToken);
    }
    static void ThrowIfCancellationRequested(const CancellationToken& cancellationToken = {}) {
        LinkedToken(cancellationToken).ThrowIfCancellationRequested();
    }

    static void CancelTask();
    static void ResetTask();  // nothing while the source is live
};

// The link of an owner's source with the process-wide one, made anew only after one of them was replaced.
class CancellationTokenCache {
public:
    CancellationToken LinkedTokenWithCache(const CancellationTokenSource& cancellationTokenSource1,
                                           const CancellationTokenSource& cancellationTokenSource2);

private:
    std::mutex _lock;
    std::optional<CancellationToken> _cancellationToken;
    CancellationTokenSource _cancellationTokenSource1{nullptr};
    CancellationTokenSource _cancellationTokenSource2{nullptr};
};

// What the two kinds of owners below share: a token that is cancelled when the owner ends and on a restart.
class CancellationOwner {
public:
    bool IsValidAppTask() const { return _isValidAppTask; }  // false once the owner has ended

    // Cancelled with the owner alone, not by a restart.
    const CancellationTokenSource& GetCancellationTokenSource();
    CancellationToken GetCancellationToken();
    const std::shared_ptr<AppTaskContext>& GetAppTaskContext();
    AppTask GetAppTask() { return AppTask(GetAppTaskContext(), GetCancellationToken()); }
    CancellationToken LinkedToken(const CancellationToken& cancellationToken) {
        return CreateOptimizedLinkedToken(GetCancellationToken(), cancellationToken);
    }
    void ThrowIfCancellationRequested(const CancellationToken& cancellationToken = {}) {
        LinkedToken(cancellationToken).ThrowIfCancellationRequested();
    }
    // Ends the work until now; the owner goes on with a fresh token.
    void CancelAppTask();

protected:
    CancellationOwner() = default;
    ~CancellationOwner();
    void EndAppTask();

private:
    bool _isValidAppTask = true;
    CancellationTokenSource _cancellationTokenSource{nullptr};
    std::unique_ptr<CancellationTokenCache> _cancellationTokenCache;
    std::shared_ptr<AppTaskContext> _appTaskContext;
};

// Base of most of the game's components. Derived classes that override OnDestroyed call this one first.
class CancellationComponent : public Component, public CancellationOwner {
protected:
    void OnDestroyed() override { EndAppTask(); }
};

// The same for plain objects: whoever ends one calls OnDestroyed.
class CancellationObject : public Object, public CancellationOwner {
public:
    virtual void OnDestroyed() { EndAppTask(); }
};

}  // namespace game
