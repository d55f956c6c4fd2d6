#include "ui/audio/AtlasManager.h"

#include "tests/ui/ContentStage.h"

namespace game::ui {
namespace {

class Atlases : public ContentStage {
protected:
    Atlases() {
        Write("UIExternal/UI/Atlas/Items.json", R"({"sprites": {}})");
        AtlasManager::GetInstance();
        FrameLoop::RunFrames(2);
    }
    ~Atlases() override { AtlasManager::Destroy(); }

    static Ptr<SpriteAtlas> Ask(const std::string& name) {
        Ptr<SpriteAtlas> given;
        SpriteAtlas::Requested().Raise(name, [&](Ptr<SpriteAtlas> atlas) { given = atlas; });
        FrameLoop::RunFrames(10);
        return given;
    }
};

TEST_F(Atlases, AreLoadedOnceForAllWhoAsk) {
    Ptr<SpriteAtlas> both[2];  // in one frame
    for (auto& each : both)
        SpriteAtlas::Requested().Raise("Items", [&](Ptr<SpriteAtlas> atlas) { each = atlas; });
    FrameLoop::RunFrames(10);
    ASSERT_TRUE(both[0]);
    EXPECT_EQ(both[0], both[1]);
    EXPECT_EQ(Ask("Items"), both[0]);
    EXPECT_FALSE(AtlasManager::GetInstance()->GetSprite("Items", "Gold"));
    EXPECT_FALSE(Ask("Unknown"));

    SingletonHelper::CallEvent_DestroyAndReset("Reboot");
    FrameLoop::RunFrames(3);
    EXPECT_FALSE(both[0]) << "nobody holds it any more";
}

}  // namespace
}  // namespace game::ui
