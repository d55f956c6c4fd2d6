#pragma once

#include <string>

#include "platform/object/Event.h"

namespace platform {

// This run of the program, seen from the machine. Main thread only.
class Application {
public:
    static std::string Version();
    static std::string PackageId();

    // Asks for the end of the program: the main loop ends after the frame, and the flag stays set meanwhile.
    static void Quit();
    static void Begin();  // nobody has asked yet
    static bool IsQuitting();

    // Whether the player's input goes to the program; the window tells.
    static bool HasFocus();
    static void SetFocus(bool hasFocus);
    static Event<bool>& FocusChanged();

    // The link by which the program was opened last, at its start or while it ran; empty without one.
    static const std::string& OpenedUrl();
    static void SetOpenedUrl(std::string url);
    static Event<const std::string&>& UrlOpened();

    // Shows a page in the player's browser. Only http and https; anything else is refused with a warning.
    static bool OpenUrl(const std::string& url);
};

}  // namespace platform
