#include <gtest/gtest.h>

#include "framework/Platform.h"
#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/look/PlainLook.h"
#include "platform/object/Implements.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"

namespace game {
namespace {

class HeardWarnings final : public Object, public Implements<ILogHandler> {
public:
    explicit HeardWarnings(std::string& heard) : _heard(heard) {}
    void Handle(LogEntry entry) override { _heard += entry.Text() + "\n"; }

private:
    std::string& _heard;
};

// All that the game puts into its scenes; what a file says wrongly gives a warning.
TEST(Content, EveryThingIsMadeWithoutAWarning) {
    std::string warnings;
    PlainLook::Install();
    Log::SetHandler(New<HeardWarnings>(warnings));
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

}  // namespace
}  // namespace game
