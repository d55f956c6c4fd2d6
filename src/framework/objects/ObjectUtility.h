#pragma once

#include <any>

#include "framework/objects/SceneTarget.h"
#include "framework/objects/Validity.h"
#include "platform/collection/Sort.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game {

// Validity ------------------------------------------------------------------------------------------------

template <class T>
bool IsValidObject_Interface(const T& object) {
    return IsValidObject(object);
}
template <class T>
bool IsValidObject_EngineObject(const T& object) {
    return IsValidObject(object);
}
template <class T>
bool IsNullObject(const T& target) {
    return !IsValidObject(target);
}
inline bool IsValidComponent(const Ptr<Component>& component) {
    return component && component->GetSceneObject();
}
inline bool IsActiveComponent(const Ptr<Component>& behaviour) {
    return IsValidComponent(behaviour) && behaviour->IsActiveAndEnabled();
}
template <class T>
Ptr<T> GetObjectIfValid_EngineObject(const Ptr<T>& object) {
    return GetObjectIfValid(object);
}
template <class T>
Ptr<T> GetComponentIfValid(const Ptr<T>& component) {
    return IsValidComponent(component) ? component : nullptr;
}

// None when it is not alive, or no T.
template <class T, class U>
Ptr<T> CastEngineObject(const Ptr<U>& object) {
    return object ? Cast<T>(object) : nullptr;
}
// As an interface; none for a class. A destroyed object still answers.
template <class T, class U>
Ptr<T> QueryInterface(const Ptr<U>& from) {
    if constexpr (std::is_base_of_v<Object, T>) {
        return nullptr;
    } else {
        return Cast<T>(from);
    }
}
template <class T, class U>
Ptr<T> SafeCast(const Ptr<U>& object) {
    return Cast<T>(object);
}
// The default value for any other type.
template <class T>
T SafeCast(const std::any& value) {
    const auto* held = std::any_cast<T>(&value);
    return held ? *held : T();
}

// Release -------------------------------------------------------------------------------------------------

// The handle's own Dispose, whether it is a value or refers to something that may be missing.
template <class T>
void DisposeHandle(T& handle) {
    if constexpr (requires { handle.Dispose(); }) {
        handle.Dispose();
    } else if (handle) {
        handle->Dispose();
    }
}
// Releases what the field holds, once, and leaves the field empty.
template <class T>
void DisposeAndNull(T& refDisposable) {
    auto held = std::exchange(refDisposable, T());
    DisposeHandle(held);
}
template <class T>
void DisposeAndDefault(T& refDisposable) {
    DisposeAndNull(refDisposable);
}
// Releases what the field holds before it stores the new handle.
template <class T>
void SetDispose(T& refDst, std::type_identity_t<T> src) {
    if constexpr (requires { refDst == src; }) {
        if (refDst == src) return;
    }
    DisposeAndNull(refDst);
    refDst = std::move(src);
}

inline void CancelDispose(CancellationTokenSource tokenSource) {
    if (!tokenSource) return;
    tokenSource.Cancel();
    tokenSource.Dispose();
}
inline void CancelDisposeAndNull(CancellationTokenSource& refTokenSource) {
    CancelDispose(std::exchange(refTokenSource, nullptr));
}

CancellationToken CreateOptimizedLinkedToken(const CancellationToken& a, const CancellationToken& b);
inline CancellationToken CreateOptimizedLinkedTokenSource(const CancellationToken& cancellationToken1,
                                                          const CancellationToken& cancellationToken2) {
    return CreateOptimizedLinkedToken(cancellationToken1, cancellationToken2);
}

// Destruction of scene objects ----------------------------------------------------------------------------

void SafeDestroySceneObject(const SceneTarget& target);  // nothing on any other thread than the main one
// Also runs the hooks of an object that was never active.
void ActivateDestroySceneObject(const SceneTarget& target);
// Leaves one component of its type in the loaded scenes; the others take their scene objects along.
void DestroyDuplicatedBehaviour(const Type& type, const Ptr<Component>& exclusiveBehaviour);
template <class T>
void DestroyDuplicatedBehaviour(const Ptr<Component>& exclusiveBehaviour) {
    DestroyDuplicatedBehaviour(platform::DescribedType<T>(), exclusiveBehaviour);
}

// Copies, order, small things -----------------------------------------------------------------------------

// Records own all that they hold, so their copies share nothing.
template <class T>
T DeepCopy(const T& target) {
    static_assert(
        !requires { target.GetLife(); }, "an object has an identity; copy its record instead");
    return target;
}

// A comparison that fails counts as "equal".
template <class Compare>
auto SafeSortComparison(Compare sortFunc) {
    return [sortFunc](const auto& a, const auto& b) -> int {
        try {
            return sortFunc(a, b);
        } catch (...) {
            return 0;
        }
    };
}
template <class List, class Compare>
void SafeSortList(List& list, Compare sortFunc) {
    Sort(list, SafeSortComparison(std::move(sortFunc)));
}

// Runs the function while the transform stands at the world's origin without a turn, and puts it back.
template <class F>
decltype(auto) LocalBaseFunc(const Ptr<Transform>& transform, F&& func) {
    struct Restore {
        Ptr<Transform> transform;
        Vector3 position = transform->Position();
        Quaternion rotation = transform->Rotation();
        ~Restore() {
            if (transform) transform->SetPositionAndRotation(position, rotation);
        }
    } const restore{transform};
    transform->SetPositionAndRotation(Vector3::Zero, Quaternion::Identity);
    return func();
}
template <class F>
void LocalBaseAction(const Ptr<Transform>& transform, F&& action) {
    LocalBaseFunc(transform, std::forward<F>(action));
}

inline Task<> AsyncNop() { return {}; }
template <class T>
Task<T> AsyncNop(T v) {
    return Task<T>::FromResult(std::move(v));
}

}  // namespace game
