/*
 * Runs the device helpers against a fake plugin that writes its calls into a string, so a test can
 * check both results and what reached the device. Plugin, scene objects and frame loop are shared
 * by the whole process, so the DeviceUtility fixture installs the fake first and clears all three
 * afterwards. Tests that wait for work drive the frame loop by hand. The weight drawing and angle
 * tests at the end are pure calculations and use no fixture.
 */
#include <gtest/gtest.h>

#include "framework/core/ApplicationUtility.h"
#include "framework/device/PluginInterface.h"
#include "framework/math/Lottery.h"
#include "framework/math/VectorExtension.h"
#include "framework/memory/MemoryUtility.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/camera/Camera.h"
#include "platform/crypto/Deflate.h"
#include "platform/event/EventSystem.h"
#include "platform/file/Stream.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/window/Screen.h"

namespace game {
namespace {

// Overrides just the calls these tests watch; the rest fall through to PluginEditor. It writes
// into a string owned by the fixture, so it must not outlive that fixture.
struct RecordedPlugin final : PluginEditor {
    explicit RecordedPlugin(std::string& log) : log(log) {}
    void IdleTimerDisabled(bool disabled) override { log += disabled ? "off " : "on "; }
    Rect GetSafeArea() override { return {0, 10, 1080, 1900}; }
    Vector2Int GetNativeResolution() override {
        log += "resolution ";
        return {1, 2};
    }
    std::string& log;
};

class DeviceUtility : public testing::Test {
protected:
    DeviceUtility() { PluginInterface::SetPlugin(std::make_unique<RecordedPlugin>(log)); }
    // This body runs before the log member is destroyed, so the plugin that refers to the log is
    // taken out while the string still exists.
    ~DeviceUtility() override {
        PluginInterface::SetPlugin(nullptr);
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
    std::string log;
};

TEST_F(DeviceUtility, UnpacksNoMoreThanAllowed) {
    const Bytes data(10, 'a');
    const auto packed = *PluginInterface::GZDeflate(data, 100);
    EXPECT_EQ(packed, Deflate(data, DeflateFormat::Zlib, 8));
    EXPECT_EQ(PluginInterface::GZInflate(packed, 10), data);
    // The limit is exact: ten unpacked bytes fit a limit of 10, while 9 gives no result at all
    // instead of a shortened one.
    EXPECT_FALSE(PluginInterface::GZInflate(packed, 9));
    EXPECT_FALSE(PluginInterface::GZInflate(packed, 0));
    // Raw data lacks the zlib framing and is refused unless the last argument announces it.
    EXPECT_FALSE(PluginInterface::GZInflate(Deflate(data, DeflateFormat::Raw), 10));
    EXPECT_EQ(PluginInterface::GZInflate(Deflate(data, DeflateFormat::Raw), 10, true), data);

    Bytes buffer(16, 'z');
    // This overload fills the caller's buffer and returns the byte count. Ten bytes replace the
    // first ten z's and the other six stay untouched; a view of 8 bytes is too small and yields
    // -1.
    EXPECT_EQ(PluginInterface::GZInflate(buffer, 10, packed), 10);
    EXPECT_EQ(buffer,
              (Bytes{'a', 'a', 'a', 'a', 'a', 'a', 'a', 'a', 'a', 'a', 'z', 'z', 'z', 'z', 'z', 'z'}));
    EXPECT_EQ(PluginInterface::GZInflate(std::span(buffer).first(8), 10, packed), -1);
    // The length argument counts: the digest is that of "abc", without the fourth letter.
    EXPECT_EQ(PluginInterface::CalcMD5(BytesOf("abcd"), 3), "900150983cd24fb0d6963f7d28e17f72");
}

TEST_F(DeviceUtility, StreamsTellWhenTheyEndTooEarly) {
    Bytes data(5000);
    // The cast keeps the low eight bits, so index 17 stores 289 - 256 = 33. The varied bytes would
    // show up pieces that are lost or swapped.
    for (size_t i = 0; i < data.size(); ++i) data[i] = static_cast<uint8_t>(i * i);
    MemoryStream source(data), packed, unpacked;
    auto& plugin = PluginInterface::Plugin();
    EXPECT_TRUE(plugin.GZDeflate(packed, source, 5000, 6));
    // Packing leaves the stream at its end, so it must be rewound before it can be read.
    packed.SetPosition(0);
    const int size = static_cast<int>(packed.Length());
    int seen = 0;
    // The callback gets the offset at which a piece begins, so it must equal the sum of the sizes
    // of the pieces before it.
    EXPECT_TRUE(plugin.GZInflate(unpacked, packed, size, false, [&](ByteView piece, int position) {
        EXPECT_EQ(position, seen);
        seen += static_cast<int>(piece.size());
    }));
    EXPECT_EQ(unpacked.Content(), data);
    packed.SetPosition(0);
    MemoryStream more;
    // Promising one byte more than the stream holds makes the call fail, even though the packed
    // data itself is complete.
    EXPECT_FALSE(plugin.GZInflate(more, packed, size + 1, false));
}

TEST_F(DeviceUtility, TheSafeAreaStaysOnTheScreen) {
    Screen::SetSize(1080, 1920);
    PluginInterface::SetOverwirteSafeArea({-10, 20, 5000, 100});
    // An empty rectangle does not replace the one set before. Of that one, the left edge -10 moves
    // to 0 and the right edge 4990 is cut to 1080, while 20 and 100 already fit the height.
    PluginInterface::SetOverwirteSafeArea({});
    EXPECT_EQ(PluginInterface::GetSafeArea(), (Rect{0, 20, 1080, 100}));
    EXPECT_EQ(PluginInterface::GetSafeArea(SafeAreaFlag::IgnoreClip), (Rect{-10, 20, 5000, 100}));
    EXPECT_EQ(PluginInterface::GetSafeArea(SafeAreaFlag::IgnoreOverwrite), (Rect{0, 10, 1080, 1900}));
    PluginInterface::GetNativeResolution();
    PluginInterface::GetNativeResolution();
    // Three requests leave two log entries: the repeated one is answered from the kept value, and
    // true asks the plugin again.
    PluginInterface::GetNativeResolution(true);
    EXPECT_EQ(log, "resolution resolution ");
}

TEST_F(DeviceUtility, TheScreenStaysOnWhileSomebodyAsks) {
    IdleTimerDisabledWithId("a", true);
    // Requests are kept per id and not counted, so one release of "a" undoes both. The plugin
    // hears about the first holder arriving and the last one leaving, and the surplus release at
    // the end does nothing.
    IdleTimerDisabledWithId("a", true);
    IdleTimerDisabledWithId("b", true);
    IdleTimerDisabledWithId("b", false);
    IdleTimerDisabledWithId("a", false);
    IdleTimerDisabledWithId("a", false);
    EXPECT_EQ(log, "off on ");

    auto old = AutoReleaseScreenNeverSleep();
    ResetScreenNeverSleep();
    EXPECT_FALSE(AwakeScreen::IsHeld());
    const auto current = AutoReleaseScreenNeverSleep();
    // This handle dates from before the reset, so disposing it must not take away the hold of the
    // newer handle.
    old->Dispose();
    EXPECT_TRUE(AwakeScreen::IsHeld());
    current->Dispose();
    EXPECT_FALSE(AwakeScreen::IsHeld());
}

TEST_F(DeviceUtility, NothingCanBeTouchedWhileAHandleLives) {
    const auto system = SceneObject::Create("EventSystem")->AddComponent<EventSystem>();
    auto first = AutoReleaseDisableEventSystem();
    const auto second = AutoReleaseDisableEventSystem();
    // Disposing one of two handles is not enough; input returns when the last one is gone,
    // whatever the order.
    first->Dispose();
    EXPECT_FALSE(system->IsEnabled());
    second->Dispose();
    EXPECT_TRUE(system->IsEnabled());
}

TEST_F(DeviceUtility, OneCameraClearsTheScreenBetweenScenes) {
    CreateClearCamera();
    const auto camera = ClearCamera();
    // A second call keeps the existing camera. Its culling mask of 0 draws no layer, so it does
    // nothing but clear.
    CreateClearCamera();
    EXPECT_EQ(FindAll<Camera>().size(), 1u);
    EXPECT_EQ(camera->CullingMask(), 0);
    DestroyClearCamera();
    EXPECT_EQ(ClearCamera(), nullptr);
    SetApplicationQuit();
    CreateClearCamera();
    CreateBlackoutCamera();
    EXPECT_EQ(ClearCamera(), nullptr);
    // The quit flag is global and would keep later tests from creating cameras.
    SetApplicationQuit(false);
}

TEST_F(DeviceUtility, EveryTenthCompactionUnloadsAssets) {
    std::string steps;
    SetCustomUUA([&] { steps += "custom "; });
    SetUnloadUnusedAssets([&]() -> Task<> {
        EXPECT_TRUE(IsUnloadUnusedAssetsProcessing());
        steps += "unload ";
        return {};
    });
    // A run with this flag does the full work at once, so the nine plain calls after it finish
    // immediately without adding a step, and the tenth runs both hooks again.
    MemoryCompaction(MemoryCompactionFlag::UUA).Forget();  // begins the count anew
    FrameLoop::RunFrame(0.1f);
    for (int i = 1; i < 10; ++i) EXPECT_TRUE(MemoryCompaction().IsCompleted());
    EXPECT_EQ(steps, "custom unload ");
    const auto tenth = MemoryCompaction_Loading();
    EXPECT_FALSE(tenth.IsCompleted());
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(tenth.IsSucceeded());
    EXPECT_EQ(steps, "custom unload custom unload ");
    EXPECT_FALSE(IsUnloadUnusedAssetsProcessing());
    // Both hooks capture the local string by reference and must be removed before it goes out of
    // scope.
    SetCustomUUA(nullptr);
    SetUnloadUnusedAssets(nullptr);
}

TEST_F(DeviceUtility, MakesOnlyWhatAPathLacks) {
    const auto b = SceneObject::Create("B", SceneObject::Create("A"));
    std::vector<Ptr<SceneObject>> made;
    // A and B already exist, so the list receives C alone and no second root appears.
    const auto c = GetCreateSceneObjectPath("A.B.C", ".", &made);
    EXPECT_EQ(c->Parent(), b);
    EXPECT_EQ(made, std::vector<Ptr<SceneObject>>{c});
    EXPECT_EQ(FindRootObject().size(), 1u);
}

TEST(Lottery, DrawsByWeight) {
    const std::vector<float> weights{1, 2, 3};
    // The weights add up to 6. A draw of 0.4 gives 2.4, which lies between 1 and 3 and picks index
    // 1; 0.5 gives 3, exactly on a border, and goes to the next entry. A draw of 1 stays on the
    // last index instead of running past it.
    const std::pair<float, int> cases[] = {{0, 0}, {0.4f, 1}, {0.5f, 2}, {1, 2}};
    for (const auto& [random, index] : cases) EXPECT_EQ(LotteryWeight(weights, random), index) << random;
    EXPECT_EQ(LotteryWeight(std::vector<float>{0, 0}, 0.3f), -1);
    EXPECT_EQ(LotteryWeight({}, 0.3f), -1);
    // With the total given as 2, a draw of 0.5 gives 1, the border after the first weight, hence
    // index 1.
    EXPECT_EQ(LotteryWeight(weights, 0.5f, 2.0f), 1) << "a known total is not summed again";
}

TEST(VectorExtension, DirectionsTurnFromUp) {
    // Angles grow counter-clockwise from up, so left is 90 and right is 270. A very short vector
    // still has a direction.
    const std::pair<Vector2, float> cases[] = {{{0, 1}, 0},   {{-1, 0}, 90}, {{0, -1}, 180},
                                               {{1, 0}, 270}, {{1, 1}, 315}, {{0, 1e-6f}, 0}};
    for (const auto& [direction, angle] : cases)
        EXPECT_NEAR(GetVector2RotationEulerZ(direction), angle, 1e-3f);
    EXPECT_EQ(Repeat360(-90), 270);
    EXPECT_EQ(Repeat360(720), 0);
}

}  // namespace
}  // namespace game
