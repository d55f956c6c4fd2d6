/*
 * Checks which status icons a player would see when several effects ask for icons at once, both in
 * a list with a single place and in a grid with room for eight. Icons are registered and
 * unregistered under an effect's id, frames are run, and then Seen turns the visible images into a
 * string. Nothing is read right after a change: some frames have to pass first.
 */
#include "platform/ui/Image.h"
#include "screens/staging/LoopStatusIconTransition.h"
#include "screens/staging/StatusIconGrid.h"
#include "screens/staging/StatusIconList.h"
#include "tests/screens/hud/HudStage.h"

namespace game::screens {
namespace {

using data::BuffUniqueId;
using Category = data::EnumBuffEffectCategory;
// The four names share their first 20 characters, which Seen cuts away, so c_attack reads as 02 in
// the expected strings.
constexpr const char *c_attack = "UI_IngameStatusIcon_02", *c_defence = "UI_IngameStatusIcon_03",
                     *c_speed = "UI_IngameStatusIcon_04", *c_stun = "UI_IngameStatusIcon_19";

class IconTest : public HudStage {
protected:
    static void Pass(float seconds) { FrameLoop::RunFrames(int(seconds * 20 + 0.5f), 0.05f); }

    // The icons that can be seen now, by their last digits.
    static std::string Seen(const Ptr<SceneObject>& place) {
        std::string seen;
        for (const auto& icon : place->GetComponentsInChildren<UIPartsStatusIcon>()) {
            const auto image = icon->GetSceneObject()->Find("Icon")->GetComponent<Image>();
            // An image counts from more than half its opacity on, so a moment between two icons
            // can give an empty string. A visible path shorter than 20 characters would make
            // substr throw.
            if (image->IsEnabled() && image->Alpha() > 0.5f) seen += icon->IconPath().substr(20) + " ";
        }
        return seen;
    }
};

}  // namespace

TEST_F(IconTest, IconsInOnePlaceTakeTurns) {
    const auto list = ::test::Await(UIPartsStatusIconList::Create());
    list->GetSceneObject()->SetActive(true);
    list->Initialize();
    const auto place = list->GetSceneObject();
    const BuffUniqueId attack("a"), defence("d"), speed("s"), stun("t");
    const auto follow = [&](float seconds) {  // what is seen, each time that it changes
        std::string order;
        for (float time = 0; time < seconds; time += 0.05f) {
            Pass(0.05f);
            const auto seen = Seen(place);
            // Skips moments with nothing in view and repeats of the last icon, so 02 seen over ten
            // frames adds a single "02 ".
            if (!seen.empty() && !order.ends_with(seen)) order += seen;
        }
        return order;
    };
    list->RegisterStatusIcon(attack, c_attack, Category::Buff);
    EXPECT_EQ(follow(3), "02 ");
    list->RegisterStatusIcon(defence, c_defence, Category::Debuff);
    list->RegisterStatusIcon(speed, c_speed, Category::Buff);
    // The turns go in the order of registration, whatever the category, and come back to the first
    // within 4.5 seconds.
    EXPECT_EQ(follow(4.5f), "02 03 04 02 ");
    list->UnregisterStatusIcon(attack, c_attack, Category::Buff);
    // The removed icon still has its current turn and is then left out of the round. An entry
    // takes three characters, so 12 keep the first four and drop a fifth that may follow.
    EXPECT_EQ(follow(4).substr(0, 12), "02 03 04 03 ");
    list->UnregisterStatusIcon(defence, c_defence, Category::Debuff);
    // Lets the turn of the icon just removed run out; what is seen meanwhile doesn't matter.
    follow(2);
    EXPECT_EQ(follow(3), "04 ");
    list->RegisterStatusIcon(stun, c_stun, Category::BadStatus);
    list->UnregisterStatusIcon(speed, c_speed, Category::Buff);
    Pass(1);
    EXPECT_EQ(Seen(place), "19 ");
    list->UnregisterStatusIcon(stun, c_stun, Category::BadStatus);
    Pass(1);
    EXPECT_EQ(Seen(place), "");
}

// Eight signs.
TEST_F(IconTest, ACardShowsAsManyIconsAsItHasRoomFor) {
    const auto grid = Instantiate("Prefabs/UI/InGame/Battle/UI_Parts_StatusIconGrid", canvas);
    const auto icons = grid->GetComponent<battle::ICharacterStatusIconPresenter>();
    ASSERT_TRUE(icons);
    icons->RegisterStatusIcon(BuffUniqueId("first"), c_stun, Category::BadStatus);
    for (int i = 0; i < 7; ++i)
        icons->RegisterStatusIcon(BuffUniqueId("more" + std::to_string(i)), c_attack, Category::Buff);
    // One stun and seven attacks fill the eight places, so this ninth icon has to wait.
    icons->RegisterStatusIcon(BuffUniqueId("waits"), c_speed, Category::Buff);
    icons->RegisterStatusIcon(BuffUniqueId("gone"), c_defence, Category::Buff);
    icons->UnregisterStatusIcon(BuffUniqueId("gone"), c_defence, Category::Buff);
    // An effect without an id gets no icon. It shares c_defence with "gone", so a 03 in the
    // results below would give one of them away.
    icons->RegisterStatusIcon(BuffUniqueId(), c_defence, Category::Buff);
    Pass(0.5f);
    EXPECT_EQ(Seen(grid), "19 02 02 02 02 02 02 02 ");
    icons->UnregisterStatusIcon(BuffUniqueId("first"), c_stun, Category::BadStatus);
    Pass(0.5f);
    // The freed place goes to the one that waited, and it comes in at the end.
    EXPECT_EQ(Seen(grid), "02 02 02 02 02 02 02 04 ");

    // One that is over before it can be seen.
    icons->UnregisterStatusIcon(BuffUniqueId("waits"), c_speed, Category::Buff);
    Pass(0.5f);
    icons->RegisterStatusIcon(BuffUniqueId("short"), c_stun, Category::Buff);
    // No frame runs between the two calls, so the icon must not turn up afterwards.
    icons->UnregisterStatusIcon(BuffUniqueId("short"), c_stun, Category::Buff);
    Pass(0.5f);
    EXPECT_EQ(Seen(grid), "02 02 02 02 02 02 02 ");
    icons->RegisterStatusIcon(BuffUniqueId("unknown"), "UI_IngameStatusIcon_none", Category::Buff);
    Pass(1);
    // The last icon name leaves no child object behind; the seven attacks are what remains.
    EXPECT_EQ(grid->ChildCount(), 7u);
}

}  // namespace game::screens
