/*
 * Gives the game's constants the parts that need code: values fetched from the settings,
 * translations between option values and toggle names, and lists of names for look-ups. The
 * getters backed by the settings ask Settings anew on each call and keep nothing. The name lists
 * are fixed tables, which All hands out as spans and HasName searches through Holds.
 */
#include "framework/settings/GameConstants.h"

#include <algorithm>

#include "platform/device/Application.h"
#include "platform/settings/Settings.h"
#include "platform/text/Number.h"

namespace game {

namespace {

// Spelled out again instead of using the header's constants, so a changed name has to be changed
// in both places.
constexpr std::string_view c_agentTypes[] = {"FreeShip", "InGameCharacter", "InGameParty", "LandShip",
                                             "Quest",    "SeaShip",         "Ship"};
constexpr std::string_view c_sortingLayers[] = {SortingLayerName::DEFAULT};
// Kept by hand, apart from the constants: a new tag needs an entry here before HasName accepts it.
constexpr std::string_view c_tags[] = {
    TagName::BLUE,        TagName::BREAKABLE,    TagName::BROWN,         TagName::CLOUD,
    TagName::EDITOR_ONLY, TagName::EVENT_OBJECT, TagName::FINISH,        TagName::GAME_CONTROLLER,
    TagName::GREEN,       TagName::IGNORE_DRAG,  TagName::IGNORE_TAP_UI, TagName::INVALID_GROUND,
    TagName::LAND,        TagName::MAIN_CAMERA,  TagName::PLAYER,        TagName::PURPLE,
    TagName::RED,         TagName::RESPAWN,      TagName::SEA,           TagName::UNTAGGED,
    TagName::YELLOW,
};

// A linear search for the exact text, upper and lower case included; a name that differs in one
// letter is not found.
bool Holds(std::span<const std::string_view> names, std::string_view name) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

}  // namespace

std::string ConstWebUrl::STORE_URL() {
    // The path brings its own leading slash, so the setting has to end without one.
    return Settings::Get("hosts.store") + "/store/apps/details?id=" + Application::PackageId();
}

std::string GameSettingsConstants::GraphicsQualityToToggleName(GraphicsQuality graphicsQuality) {
    switch (graphicsQuality) {
        case GraphicsQuality::Middle:
            return GraphicsToggleName::Middle;
        case GraphicsQuality::High:
            return GraphicsToggleName::High;
        case GraphicsQuality::Maximum:
            return GraphicsToggleName::Maximum;
        default:
            return GraphicsToggleName::Low;
    }
}

GameSettingsConstants::GraphicsQuality GameSettingsConstants::ToggleNameToGraphicsQuality(
    std::string_view toggleName) {
    // Low is not tried, because the last line returns it anyway: "low_graphic" and an unknown text
    // end up alike.
    for (const auto quality : {GraphicsQuality::Middle, GraphicsQuality::High, GraphicsQuality::Maximum}) {
        if (GraphicsQualityToToggleName(quality) == toggleName) return quality;
    }
    return GraphicsQuality::Low;
}

std::string GameSettingsConstants::FpsToToggleName(int fps) {
    return fps == 60 ? FpsToggleName::Fps60 : FpsToggleName::Fps30;
}
int GameSettingsConstants::ToggleNameToFps(std::string_view toggleName) {
    // Compares the characters, not the pointers, since one side is a string_view.
    return toggleName == FpsToggleName::Fps60 ? 60 : 30;
}

std::span<const std::string_view> NavMeshAgentTypeName::All() { return c_agentTypes; }
bool NavMeshAgentTypeName::HasName(std::string_view name) { return Holds(All(), name); }
std::span<const std::string_view> SortingLayerName::All() { return c_sortingLayers; }
bool SortingLayerName::HasName(std::string_view name) { return Holds(All(), name); }
std::span<const std::string_view> TagName::All() { return c_tags; }
bool TagName::HasName(std::string_view name) { return Holds(All(), name); }

std::string GlobalParam::AndroidPaymentSecureKey() { return Settings::Get("keys.AndroidPaymentSecureKey"); }
std::string GlobalParam::AndroidSSLSecureKey() { return Settings::Get("keys.AndroidSSLSecureKey"); }
uint32_t GlobalParam::MasterDataCryptKey() {
    // The setting is text, so it has to hold a number that fits into 32 unsigned bits.
    return Parse<uint32_t>(Settings::Get("keys.MasterDataCryptKey"));
}

}  // namespace game
