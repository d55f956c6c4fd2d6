#include "platform/locale/Locales.h"

#include "platform/device/Device.h"
#include "platform/file/Directory.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/file/Preferences.h"
#include "platform/record/Records.h"

namespace platform {

RECORDS(Locale)

namespace {

constexpr auto c_selectedLocaleKey = "Locales/Selected";

struct LocaleState {
    std::vector<Locale> available;
    const Locale* selected = nullptr;
    Event<const Locale&> selectedChanged;
};
LocaleState& TheLocales() {
    static auto* state = [] {
        auto* locales = new LocaleState;
        const auto path = Path::Combine(Folders::Content(), "strings/locales.json");
        locales->available = ReadJsonFile<std::vector<Locale>>(path);
        if (locales->available.empty()) throw FormatException("The content offers no language: " + path);
        return locales;
    }();
    return *state;
}

// Without a data folder there is none, and whoever tells that needs letters as well.
std::string RememberedCode() {
    try {
        return Preferences::Get(c_selectedLocaleKey);
    } catch (const Exception&) {
        return {};
    }
}

// Whoever reads one script of a language makes out the other, too: "zh-hans" and "zh" find "zh-hant".
const Locale* FindRelated(std::string_view code) {
    const auto language = code.substr(0, code.find('-'));
    for (const auto& locale : Locales::Available()) {
        if (locale.Code.substr(0, locale.Code.find('-')) == language) return &locale;
    }
    return nullptr;
}

const Locale* FirstChoice() {
    const auto system = CodeOf(Device::Language());
    for (const auto* locale :
         {Locales::Find(RememberedCode()), Locales::Find(system), FindRelated(system), Locales::Find("en")}) {
        if (locale) return locale;
    }
    return &Locales::Available().front();
}

}  // namespace

const std::vector<Locale>& Locales::Available() { return TheLocales().available; }

const Locale* Locales::Find(std::string_view code) {
    for (const auto& locale : Available()) {
        if (locale.Code == code) return &locale;
    }
    return nullptr;
}

const Locale& Locales::Selected() {
    auto& locales = TheLocales();
    if (!locales.selected) locales.selected = FirstChoice();
    return *locales.selected;
}

void Locales::Select(std::string_view code) {
    const auto* locale = Find(code);
    if (!locale) throw ArgumentException("There is no such language: " + std::string(code));
    if (locale == &Selected()) return;
    Preferences::Set(c_selectedLocaleKey, code);
    TheLocales().selected = locale;
    SelectedChanged().Raise(*locale);
}

Event<const Locale&>& Locales::SelectedChanged() { return TheLocales().selectedChanged; }

}  // namespace platform
