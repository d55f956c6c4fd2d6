#include "platform/scene/SceneLoop.h"

#include <cstring>

#include "platform/log/Log.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Hook.h"
#include "platform/task/Waits.h"

namespace platform {

namespace {

// Components in the order in which they were enabled. One that leaves during a pass only empties its slot.
struct UpdateList {
    std::vector<Component*> slots;
    int empty = 0;

    void Add(Component* component, int& slot) {
        slot = static_cast<int>(slots.size());
        slots.push_back(component);
    }
    void Remove(int& slot) {
        if (slot < 0) return;
        slots[slot] = nullptr;
        slot = -1;
        ++empty;
    }
    template <class SlotOf>
    void Compact(SlotOf slotOf) {
        if (empty * 4 < static_cast<int>(slots.size()) + 4) return;
        int next = 0;
        for (auto* component : slots) {
            if (!component) continue;
            slotOf(*component) = next;
            slots[next++] = component;
        }
        slots.resize(next);
        empty = 0;
    }
    // What is added during the pass waits for the next one.
    template <class Call>
    void Run(Call call) {
        const HookScope scope;
        const size_t count = slots.size();
        for (size_t i = 0; i < count;) {
            try {
                for (; i < count; ++i) {
                    if (auto* component = slots[i]) call(*component);
                }
            } catch (...) {
                Log::Exception(std::current_exception());
                ++i;
            }
        }
    }
};

UpdateList s_updates;
UpdateList s_lateUpdates;
std::vector<Ptr<Component>> s_starting;
std::vector<Ptr<Object>> s_destroyed;
std::vector<Ref<Object>> s_ended;  // stay in memory until the frame ends: one of their hooks may be running
constexpr int c_mostRounds = 100;  // in one frame, while objects that end let others end
bool s_installed = false;
bool s_quitting = false;

// The function that a component has for a hook. Its class says so in its table of virtual functions; a
// pointer to such a member is its place there, in bytes, plus one.
template <class Hook>
const void* FunctionFor(Hook hook, const Component& component) {
    ptrdiff_t place = 0;
    std::memcpy(&place, &hook, sizeof(place));
    const char* table = nullptr;
    std::memcpy(&table, static_cast<const void*>(&component), sizeof(table));
    const void* function = nullptr;
    std::memcpy(&function, table + place - 1, sizeof(function));
    return function;
}

template <class Call>
void EachComponent(Call call) {
    for (const auto& component : FindAll<Component>()) {
        if (component) RunHook([&] { call(*component); });
    }
}

}  // namespace

void SceneLoop::Install() {
    if (std::exchange(s_installed, true)) return;
    FrameLoop::AddStep(LoopTiming::Update, c_updateOrder, &SceneLoop::Update);
    FrameLoop::AddStep(LoopTiming::PreLateUpdate, c_lateUpdateOrder, &SceneLoop::LateUpdate);
    FrameLoop::AddStep(LoopTiming::PostLateUpdateEnd, c_destroyOrder, &SceneLoop::DestroyDue);
}

void SceneLoop::Enter(Component& component) {
    if (!component._started) s_starting.emplace_back(&component);
    if (!component._updating) return;
    // A component without an update of its own costs nothing in a frame.
    static const Component s_plain;
    static const auto* const s_noUpdate = FunctionFor(&Component::OnUpdate, s_plain);
    static const auto* const s_noLateUpdate = FunctionFor(&Component::OnLateUpdate, s_plain);
    if (FunctionFor(&Component::OnUpdate, component) != s_noUpdate)
        s_updates.Add(&component, component._updateSlot);
    if (FunctionFor(&Component::OnLateUpdate, component) != s_noLateUpdate)
        s_lateUpdates.Add(&component, component._lateUpdateSlot);
}

void SceneLoop::Leave(Component& component) {
    s_updates.Remove(component._updateSlot);
    s_lateUpdates.Remove(component._lateUpdateSlot);
}

void SceneLoop::StartNew() {
    for (size_t i = 0; i < s_starting.size(); ++i) {
        const auto component = s_starting[i];
        if (!component || !component->_running || std::exchange(component->_started, true)) continue;
        RunHook([&] { component->OnStarted(); });
    }
    s_starting.clear();
}

void SceneLoop::Update() {
    StartNew();
    s_updates.Compact([](Component& component) -> int& { return component._updateSlot; });
    s_updates.Run([](Component& component) { component.OnUpdate(); });
}

void SceneLoop::LateUpdate() {
    StartNew();
    s_lateUpdates.Compact([](Component& component) -> int& { return component._lateUpdateSlot; });
    s_lateUpdates.Run([](Component& component) { component.OnLateUpdate(); });
}

void SceneLoop::DestroyDue() {
    for (int i = 0; i < c_mostRounds && !s_destroyed.empty(); ++i) {  // the rest waits for the next frame
        const auto due = std::move(s_destroyed);
        s_destroyed.clear();
        for (const auto& object : due) RunHook([&] { DestroyNow(object); });
    }
    while (!s_ended.empty()) {
        const auto ended = std::exchange(s_ended, {});  // their destructors may end others
    }
}

void SceneLoop::KeepUntilFrameEnds(Ref<Object> ended) {
    if (ended.Get()) s_ended.push_back(std::move(ended));
}

void Destroy(const Ptr<Object>& object) {
    if (object) s_destroyed.push_back(object);
}

void Destroy(const Ptr<Object>& object, float seconds) {
    static auto later = [](Ptr<Object> object, float seconds) -> Task<> {
        co_await wait::Seconds(seconds);
        Destroy(object);
    };
    later(object, seconds).Forget();
}

void SceneLoop::ApplicationPaused(bool paused) {
    EachComponent([&](Component& component) { component.OnApplicationPaused(paused); });
}
void SceneLoop::ApplicationFocused(bool focused) {
    EachComponent([&](Component& component) { component.OnApplicationFocused(focused); });
}
void SceneLoop::ApplicationQuit() {
    s_quitting = true;
    EachComponent([](Component& component) { component.OnApplicationQuit(); });
}
void SceneLoop::ApplicationEnded() { s_quitting = false; }
bool SceneLoop::IsQuitting() { return s_quitting; }

}  // namespace platform
