#include <gtest/gtest.h>

#include "framework/Platform.h"
#include "platform/file/Directory.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/look/PlainLook.h"
#include "platform/object/Implements.h"
#include "platform/record/Value.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/text/Text.h"
#include "tests/support/HeardLog.h"

namespace game {
namespace {

// All that the game puts into its scenes; what a file says wrongly gives a warning.
TEST(Content, EveryThingIsMadeWithoutAWarning) {
    std::string warnings;
    PlainLook::Install();
    Log::SetHandler(New<::test::HeardLog>(warnings));
    for (const std::string folder : {"Things", "Prefabs/Characters", "Prefabs/Map", "Prefabs/Objects",
                                     "Prefabs/Items", "Samples/Things"}) {
        for (const auto& file :
             Directory::GetFiles(Path::Combine(Folders::Content(), folder), "*.json", true)) {
            const auto address = file.substr(file.find(folder), file.size() - file.find(folder) - 5);
            EXPECT_TRUE(Instantiate(address)) << address;
            EXPECT_EQ(std::exchange(warnings, {}), "") << address;
            EngineScene::EndAll();
        }
    }
    Log::SetHandler(nullptr);
    SetTemplateDresser(nullptr);
}

// A caption only follows the language when its file says the Japanese text of its entry.
void ExpectCaptionsOfEntries(const Value& node, const PropertyMap& texts, const std::string& file) {
    if (const auto* list = node.As<Value::List>()) {
        for (const auto& each : *list) ExpectCaptionsOfEntries(each, texts, file);
    }
    const auto* map = node.As<PropertyMap>();
    if (!map) return;
    const auto entry = node["values"]["entry"].ToText();
    if (!entry.empty() && !node["text"].ToText().empty()) {
        EXPECT_EQ(Replace(node["text"].ToText(), "\n", ""), Replace(Value(texts)[entry].ToText(), "\n", ""))
            << entry << " in " << file;
    }
    for (const auto& [key, value] : *map) ExpectCaptionsOfEntries(value, texts, file);
}

TEST(Content, CaptionsFollowTheLanguage) {
    const auto texts =
        ReadJsonFile<PropertyMap>(Path::Combine(Folders::Content(), "strings/DebugLocalization/ja.json"));
    for (const std::string folder : {"Prefabs", "Parts"}) {
        for (const auto& file : Directory::GetFiles(Path::Combine(Folders::Content(), folder), "*.json", true))
            ExpectCaptionsOfEntries(ReadJsonFile<Value>(file), texts, file);
    }
}

}  // namespace
}  // namespace game
