#include <gtest/gtest.h>

#include <algorithm>
#include <regex>
#include <set>

#include "framework/Platform.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/look/PlainLook.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"

namespace game {
namespace {

// What is played for a moment, each alone on the ground.
class Effects : public testing::Test {
protected:
    Effects() { PlainLook::Install(); }
    ~Effects() override {
        EngineScene::EndAll();
        SetTemplateDresser(nullptr);
    }

    // Those of the folder, but for the shapes by which a skill is aimed, and those that states name.
    static std::set<std::string> Addresses() {
        std::set<std::string> all;
        for (const auto& file :
             Directory::GetFiles(Path::Combine(Folders::Content(), "Prefabs/Effects"), "*.json", true)) {
            const auto start = file.find("Prefabs/Effects");
            if (file.find("/InGame/") == file.npos) all.insert(file.substr(start, file.size() - start - 5));
        }
        const auto states =
            File::ReadAllText(Path::Combine(Folders::Content(), "master/master_buff_vfxes.json"));
        const std::regex address(R"(\$(Things/Effects/\w+))");
        for (std::sregex_iterator found(states.begin(), states.end(), address), end; found != end; ++found)
            all.insert((*found)[1]);
        return all;
    }
    template <class Look>
    static void LookAtEach(Look&& look) {
        for (const auto& address : Addresses()) {
            SCOPED_TRACE(address);
            const auto effect = Instantiate(address);
            look(*effect, effect->GetComponentsInChildren<ParticleSystem>());
            EngineScene::EndAll();
        }
    }
};

// A circle stands upright until it is laid down, and a ball that lies on the ground is half under it.
TEST_F(Effects, ThrowTheirDotsWhereTheyAreSeen) {
    constexpr float c_deep = -0.3f;
    LookAtEach([](const SceneObject&, const auto& systems) {
        if (systems.empty()) return;
        systems.front()->Play();  // as the game does, which plays those below it, but none beside it
        for (const auto& system : systems) EXPECT_TRUE(system->IsPlaying()) << system->Name();
        int all = 0, buried = 0;
        for (int frame = 0; frame < 30; ++frame) {
            FrameLoop::RunFrame(1.0f / 30);
            for (const auto& system : systems) {
                for (const auto& dot : system->Particles()) {
                    ++all;
                    buried += system->GetTransform()->TransformPoint(dot.position).y < c_deep;
                }
            }
        }
        EXPECT_LE(buried * 5, all);
    });
}

// An effect goes with its last dot, and whatever else is seen of it then is gone at once.
TEST_F(Effects, FadeBeforeTheyGo) {
    constexpr int c_longest = 6 * 30;
    LookAtEach([](const SceneObject& effect, const auto& systems) {
        EXPECT_TRUE(!systems.empty() || effect.GetComponentInChildren<Animator>())
            << "what has neither is never played";
        const auto isOver = [&] {
            return std::ranges::none_of(systems, [](const auto& each) { return each->IsAlive(false); });
        };
        if (systems.empty()) return;
        systems.front()->Play();
        for (int frame = 0; frame < c_longest && !isOver(); ++frame) FrameLoop::RunFrame(1.0f / 30);
        if (!isOver()) return;  // it lasts until somebody ends it
        for (const auto& part : effect.GetComponentsInChildren<Renderer>()) {
            const auto bounds = part->WorldBounds();
            const auto size = bounds.extents;
            const bool isUnderground = bounds.center.y + size.y < 0;
            EXPECT_TRUE(part->GetColor().a < 0.15f || std::max({size.x, size.y, size.z}) < 0.05f ||
                        isUnderground)
                << part->Name();
        }
    });
}

// It is spread over all whom the skill reaches, and balls as large as a house would hide them.
TEST_F(Effects, OfSkillsHaveDotsOfOneSizeHoweverFarTheyReach) {
    const auto visuals =
        File::ReadAllText(Path::Combine(Folders::Content(), "master/master_skill_behavior_visuals.json"));
    const std::regex spread(R"~(EffectName": "(\w+)",[^}]*"VisualizerType": "Default")~");
    for (std::sregex_iterator found(visuals.begin(), visuals.end(), spread), end; found != end; ++found) {
        const auto effect = Instantiate("Prefabs/Effects/" + (*found)[1].str());
        for (const auto& system : effect->GetComponentsInChildren<ParticleSystem>())
            EXPECT_TRUE(system->KeepsSize()) << (*found)[1] << ", " << system->Name();
    }
}

// It has edges, and a star that rises too high is cut in two.
TEST_F(Effects, OfATrainingStayOnItsStage) {
    for (const std::string grade : {"Normal", "Great", "Super"}) {
        const auto stage = Instantiate("Prefabs/Training/DirectionStage");
        const auto effect =
            Instantiate("Prefabs/Effects/DirectionStage_Success_" + grade, stage->Find("Success"));
        const auto camera = stage->Find("Camera")->GetComponent<Camera>();
        float highest = 0;
        for (int frame = 0; frame < 4 * 30; ++frame) {
            FrameLoop::RunFrame(1.0f / 30);
            for (const auto& part : effect->GetComponentsInChildren<Renderer>()) {
                const auto bounds = part->WorldBounds();
                const auto top = bounds.center + Vector3::Up * bounds.extents.y;
                if (bounds.extents.y > 0.05f)
                    highest = std::max(highest, camera->WorldToViewportPoint(top).y);
            }
        }
        EXPECT_LT(highest, 1) << grade;
        EngineScene::EndAll();
    }
}

}  // namespace
}  // namespace game
