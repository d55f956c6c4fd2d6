/*
 * Holds the application's global switches and helper cameras in variables of this unit. Keeping
 * the screen awake and blocking touches work through handles from a shared provider, which runs
 * one function to switch on and another to switch off. The idle timer goes by a set of names
 * instead, and the plugin hears of it when the set starts or stops being empty. Cameras are not
 * made once the application is quitting.
 */
#include "framework/core/ApplicationUtility.h"

#include <optional>
#include <set>

#include "framework/device/PluginInterface.h"
#include "platform/camera/Camera.h"
#include "platform/device/Device.h"
#include "platform/event/EventSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/SceneLoop.h"
#include "platform/text/Text.h"
#include "platform/window/Screen.h"

namespace game {

namespace {

// Cameras with a depth between these two lie above the clear camera and below the blackout camera.
constexpr float DEPTH_CLEAR_CAMERA = -10000;
constexpr float DEPTH_BLACKOUT_CAMERA = 100000;

bool s_isApplicationQuit = false;
std::optional<AwakeScreen> s_screenNeverSleep;
Ptr<EventSystem> s_disableEventSystem;
std::set<std::string> s_idleTimerDisabled;
Ptr<Camera> s_clearCamera;

// Handles and ResetScreenNeverSleep must use the same provider, so both get it here; it is made at
// the first call.
const std::shared_ptr<AutoReleaseProvider<>>& NeverSleepProvider() {
    static const auto provider = std::make_shared<AutoReleaseProvider<>>(
        StaticValidationAdapter(), [] { s_screenNeverSleep.emplace(); }, [] { s_screenNeverSleep.reset(); });
    return provider;
}

// Remembers which event system was turned off, so that the same one is turned on again even if
// Current() gives another by then. With none there, EnableEventSystem has nothing to do.
void DisableEventSystem() {
    s_disableEventSystem = EventSystem::Current();
    if (s_disableEventSystem) s_disableEventSystem->SetEnabled(false);
}

void EnableEventSystem() {
    const auto disabled = std::exchange(s_disableEventSystem, nullptr);
    if (disabled) disabled->SetEnabled(true);
}

Ptr<Camera> CreateBlackCamera(const char* name, float depth) {
    const auto camera = SceneObject::Create(name)->AddComponent<Camera>();
    camera->SetDepth(depth);
    camera->SetClear(CameraClear::Color);
    camera->SetBackgroundColor(Color::Black);
    // With no layer to draw, the camera gives nothing but its black background.
    camera->SetCullingMask(0);
    return camera;
}

}  // namespace

// SetApplicationQuit(false) takes back only the flag; the answer stays true while the scene loop
// is quitting.
bool IsApplicationQuit() { return s_isApplicationQuit || SceneLoop::IsQuitting(); }
void SetApplicationQuit(bool isQuitting) { s_isApplicationQuit = isQuitting; }

AutoReleaseHandle AutoReleaseScreenNeverSleep() { return NeverSleepProvider()->CreateAutoRelease(); }

void ResetScreenNeverSleep() { NeverSleepProvider()->IncrementGeneration(true); }

AutoReleaseHandle AutoReleaseDisableEventSystem() {
    static const auto provider = std::make_shared<AutoReleaseProvider<>>(
        StaticValidationAdapter(), &DisableEventSystem, &EnableEventSystem);
    return provider->CreateAutoRelease();
}

void IdleTimerDisabledWithId(const std::string& id, bool disabled) {
    const bool wasEmpty = s_idleTimerDisabled.empty();
    if (disabled) {
        s_idleTimerDisabled.insert(id);
    } else {
        s_idleTimerDisabled.erase(id);
    }
    // Only a change between empty and not empty counts. Adding "a" to the empty set sends true,
    // adding "b" sends nothing, removing "a" sends nothing, and removing "b" sends false.
    if (wasEmpty != s_idleTimerDisabled.empty()) PluginInterface::Plugin().IdleTimerDisabled(wasEmpty);
}

// Sends false even when no name was set.
void ClearAllIdleTimerDisabled() {
    s_idleTimerDisabled.clear();
    PluginInterface::Plugin().IdleTimerDisabled(false);
}

Ptr<Camera> ClearCamera() { return s_clearCamera; }

void CreateClearCamera() {
    if (IsApplicationQuit() || s_clearCamera) return;
    s_clearCamera = CreateBlackCamera("ClearCamera", DEPTH_CLEAR_CAMERA);
    CameraData::Of(s_clearCamera);
    // Without this the camera would go with the scene it was made in, yet it is needed between
    // scenes. DestroyClearCamera ends it.
    EngineScene::KeepAcrossLoads(*s_clearCamera->GetSceneObject());
}

void DestroyClearCamera() {
    const auto camera = std::exchange(s_clearCamera, nullptr);
    if (camera) Destroy(camera->GetSceneObject());
}

// No reference is kept, so each call makes another camera and there is no function here to remove
// it.
void CreateBlackoutCamera() {
    if (!IsApplicationQuit()) CreateBlackCamera("BlackoutCamera", DEPTH_BLACKOUT_CAMERA);
}

Vector2Int GetDeviceScreenSize() {
    // Worked out once: if the screen has no size at the first call, 1920 x 1080 stays the answer
    // from then on.
    static const auto size = Screen::Width() > 0 && Screen::Height() > 0
                                 ? Vector2Int{Screen::Width(), Screen::Height()}
                                 : Vector2Int{1920, 1080};
    return size;
}

Vector2Int GetScreenSize() {
    const Vector2Int size{Screen::Width(), Screen::Height()};
    return size.x > 0 && size.y > 0 ? size : GetDeviceScreenSize();
}

std::string GetPlatformName() { return "Android"; }  // content is kept under this name

// Goes by the message text alone; a null exception gives false.
bool IsUnableWriteDataException(const std::exception_ptr& e) {
    return e && Contains(MessageOf(e), "Unable to write data");
}

}  // namespace game
