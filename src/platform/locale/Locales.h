#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/object/Event.h"
#include "platform/record/Fields.h"

namespace platform {

struct Locale {
    std::string Code;  // "ja", "zh-hant"
    std::string Name;  // as its speakers call it
    FIELDS(Locale, Code, Name)
};

// The languages that the content offers (strings/locales.json) and the one in use. Main thread only.
class Locales {
public:
    static const std::vector<Locale>& Available();
    static const Locale* Find(std::string_view code);  // none when it isn't available

    // The one selected last, also in an earlier run; at first the system's language, else English.
    static const Locale& Selected();
    static void Select(std::string_view code);  // throws ArgumentException for one that isn't available
    static Event<const Locale&>& SelectedChanged();
};

}  // namespace platform
