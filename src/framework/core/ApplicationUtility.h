#pragma once

#include <exception>
#include <string>

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/math/Vector2Int.h"

namespace platform {
class Camera;
}

namespace game {

// From the moment when the program begins to end: whatever would make new objects then doesn't.
bool IsApplicationQuit();
void SetApplicationQuit(bool isQuitting = true);

// The screen neither dims nor sleeps, or nothing can be touched, while one of the handles lives.
[[nodiscard]] AutoReleaseHandle AutoReleaseScreenNeverSleep();
void ResetScreenNeverSleep();  // handles from before no longer count
[[nodiscard]] AutoReleaseHandle AutoReleaseDisableEventSystem();

// The same for the device's own timer, by name: a name counts once, however often it is set.
void IdleTimerDisabledWithId(const std::string& id, bool disabled);
void ClearAllIdleTimerDisabled();

// Draws black behind everything while there is no scene; one at most.
Ptr<platform::Camera> ClearCamera();
void CreateClearCamera();
void DestroyClearCamera();
void CreateBlackoutCamera();  // covers everything until its scene is gone

Vector2Int GetDeviceScreenSize();  // as it was at the first call
Vector2Int GetScreenSize();
std::string GetPlatformName();

bool IsUnableWriteDataException(const std::exception_ptr& e);

}  // namespace game
