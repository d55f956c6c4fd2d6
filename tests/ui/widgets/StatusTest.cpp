/*
 * Builds the status widgets from their prefabs on a canvas and reads back what a player would see:
 * label text with its colour markup, sprite names, bar rates and which objects are on. Each test
 * makes a part, feeds it a model, lets frames pass where the part animates or loads, and compares.
 * Several tests feed the same part again, because a value, callback or picture from the earlier
 * call must not linger. The sort settings and the UI manager are global, so what a test puts there
 * reaches beyond its own widgets.
 */
#include <gmock/gmock.h>

#include "data/rows/BuffRows.h"
#include "data/rows/ProgressionRows.h"
#include "platform/camera/Material.h"
#include "platform/camera/ScenePicture.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/window/Screen.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/StarStampEffects.h"
#include "ui/widgets/StatusPictures.h"
#include "ui/widgets/UIDialogPartsCmnSort.h"
#include "ui/widgets/UIPartsStatusCmn.h"
#include "ui/widgets/UIStatus.h"
#include "ui/widgets/UIStatusLevel.h"

namespace game::ui {
namespace {

using testing::ElementsAre;

class Statuses : public IconStage {
protected:
    // The name completes the prefab path, so "StatusLevel" loads
    // Prefabs/UI/Common/UI_Parts_StatusLevel.
    template <class T>
    Ptr<T> Make(const std::string& name, Vector2 place = {40, 100}, Vector2 size = {900, 600}) {
        const auto part = Instantiate<T>("Prefabs/UI/Common/UI_Parts_" + name, canvas);
        Put(part->GetSceneObject(), place, size);
        return part;
    }
    static std::string TextOn(const Ptr<Component>& part, std::string_view name) {
        return part->GetSceneObject()->FindDeep(name)->GetComponent<Label>()->Text();
    }
    // A hidden image and one without a sprite both give an empty string. The name has to exist
    // under the part, since the result of the search is used unchecked.
    static std::string PictureOn(const Ptr<Component>& part, std::string_view name) {
        const auto image = part->GetSceneObject()->FindDeep(name)->GetComponent<Image>();
        const bool isSeen = image->IsActiveAndEnabled() && image->GetSprite();
        return isSeen ? image->GetSprite()->name : "";
    }
    // A fresh copy for each caller, so tests change single fields freely. Expected texts elsewhere
    // are worked out from these numbers, such as HP 4120 and Attack 540.
    static data::UIStatusModel Knight() {
        data::UIStatusModel knight;
        knight.Rarity = 2;
        knight.Rank = 3;
        knight.Level = 3;
        knight.MaxLevel = 20;
        knight.LevelUpExp = 100;
        knight.Exp = 50;
        knight.Name = "Kiln Knight";
        knight.HP = 4120;
        knight.Attack = 540;
        return knight;
    }
};

TEST_F(Statuses, ALevelRunsToItsGoalStepByStep) {
    const auto level = Make<UIStatusLevel>("StatusLevel");
    const auto bar = level->GetSceneObject()->GetComponentInChildren<UIStatusBar>(true);
    const auto light = [&] { return IsOn(level->GetSceneObject(), "tipLight"); };
    std::vector<std::string> steps;
    // Notes the label at the moment of each change, so skipped levels, repeated ones and wrong
    // colours all show up in the list.
    level->OnChangeLevel = [&] { steps.push_back(TextOn(level, "current")); };
    // Level 3 of 20 with 50 of 100 experience, which makes the bar's rate 50 / 100 = 0.5.
    const data::UIStatusLevelModel stored{3, 20, 50, 100};
    level->Setup(stored);
    EXPECT_FALSE(light());

    level->Overwrite({5, 20, 25, 100});
    EXPECT_TRUE(level->IsMoving() && light());
    // Read before a frame has passed: the front bar still stands at the stored 0.5 while the run
    // to level 5 begins.
    EXPECT_EQ(bar->FrontRate(), 0.5f);
    player.WaitFor("the goal", [&] { return !level->IsMoving(); });
    EXPECT_THAT(steps, ElementsAre("<color=#54D460>4</color>", "<color=#54D460>5</color>"));
    // Level 5 is past the stored level 3, so the front bar has nothing left to fill and the back
    // bar alone carries 25 / 100 = 0.25.
    EXPECT_EQ(bar->FrontRate(), 0);
    EXPECT_EQ(bar->BackRate(), 0.25f);
    EXPECT_TRUE(light()) << "it differs from what is stored";

    steps.clear();
    level->Overwrite(stored);
    player.WaitFor("the way back", [&] { return !level->IsMoving(); });
    // On the way from 5 to 3, level 4 is still above the stored level and keeps the colour of a
    // gain; 3 equals it and gets the plain colour, and the light goes out.
    EXPECT_THAT(steps, ElementsAre("<color=#54D460>4</color>", "<color=#E0F7F9>3</color>"));
    EXPECT_EQ(bar->FrontRate(), 0.5f);
    EXPECT_FALSE(light());

    level->Overwrite({20, 20, 0, 100});
    player.Wait(0.1f);
    // The wait leaves the run underway, so Skip has to end it and put the final level on the label
    // at once, without another frame.
    level->Skip();
    EXPECT_FALSE(level->IsMoving());
    EXPECT_EQ(TextOn(level, "current"), "<color=#54D460>20</color>");
    // Experience is 0 of 100 here, yet the bar is full instead of empty because level 20 is the
    // maximum.
    EXPECT_EQ(bar->BackRate(), 1) << "nothing is above the highest level";

    level->Setup({});
    EXPECT_EQ(TextOn(level, "current") + TextOn(level, "max"), "--");
    EXPECT_EQ(bar->BackRate(), 0);
}

TEST_F(Statuses, FriendshipGoesFromRankToRank) {
    const data::FriendshipRank low{"a", 1, 100}, high{"b", 2, 300}, top{"c", 3, 1000};
    using To = FriendshipRateTranslator;
    // The rate is the way made between two ranks: (150 - 100) / (300 - 100) = 0.25. At 50 the
    // value lies below the lower rank and the rate stops at 0.
    EXPECT_EQ(To::CalcFriendshipRate(150, &low, &high), 0.25f);
    EXPECT_EQ(To::CalcFriendshipRate(50, &low, &high), 0);
    // Without a next rank the rate is measured from zero to the rank's own value: 800 / 1000 =
    // 0.8, and 1200 is held at 1.
    EXPECT_EQ(To::CalcFriendshipRate(800, &top, nullptr), 0.8f);
    EXPECT_EQ(To::CalcFriendshipRate(1200, &top, nullptr), 1);
    // Three cases that give 0, added up: no friendship yet, no current rank, and the same rank on
    // both sides, whose span of 100 - 100 = 0 can't be a divisor.
    EXPECT_EQ(To::CalcFriendshipRate(0, &low, &high) + To::CalcFriendshipRate(9, nullptr, &high) +
                  To::CalcFriendshipRate(150, &low, &low),
              0);
}

TEST_F(Statuses, APanelTellsWhatWouldChange) {
    const auto panel = Make<UIStatus>("Status");
    panel->Setup(Knight());
    data::StatusParamSet after;
    // Against the knight's 4120 and 540 these make 4155 - 4120 = +35 and 520 - 540 = -20. Defense
    // is set on neither side, so its text has no bracket.
    after.HP = 4155;
    after.Attack = 520;
    panel->SetChangeParam(after);
    EXPECT_EQ(TextOn(panel, "hp"), "4,155(<color=#54D460>+35</color>)");
    EXPECT_EQ(TextOn(panel, "attack"), "520(<color=#F54646>-20</color>)");
    EXPECT_EQ(TextOn(panel, "defense"), "0");
    // An empty set ends the comparison; it isn't read as a fall to zero.
    panel->SetChangeParam({});
    EXPECT_EQ(TextOn(panel, "hp"), "4,120");

    int ends = 0;
    // With an empty model the numbers become dashes, and the callback has already run once when
    // Setup returns, as no frame passes before the check.
    panel->Setup({}, [&] { ++ends; });
    EXPECT_EQ(TextOn(panel, "hp"), "-");
    EXPECT_EQ(ends, 1);
}

TEST_F(Statuses, StarsAboveFiveAreOfAnotherKind) {
    const auto stars = Make<UIStatusRankDungeon>("StatusRankDungeon");
    // Each rank above five turns one more star into the other kind, from the left: 7 gives 7 - 5 =
    // 2 of them and three plain ones. 99 stops at five, and 0 shows none.
    for (const auto& [rank, seen] : std::vector<std::pair<int, std::string>>{
             {3, "***  "}, {5, "*****"}, {7, "++***"}, {99, "+++++"}, {0, "     "}}) {
        stars->Setup(rank);
        std::string row;
        for (int i = 1; i <= 5; ++i) {
            const auto picture = PictureOn(stars, "Star" + std::to_string(i));
            row += picture.empty() ? ' ' : picture == "star_over" ? '+' : '*';
        }
        EXPECT_EQ(row, seen) << rank;
    }
    stars->SetUpInvestigation(2);
    EXPECT_TRUE(IsOn(stars->GetSceneObject(), "Star2"));
    EXPECT_FALSE(IsOn(stars->GetSceneObject(), "Star3"));
}

TEST_F(Statuses, AnOrnamentTellsWhatItsBuffsDo) {
    data::Buff buff;
    buff.BuffId = "b";
    // One value for each level, starting at level 1: 10, then 14, then 8.
    buff.EffectValues = {10, 14, 8};
    auto vane = Knight();
    vane.Type = DioramaPlacementType::Ornament;
    vane.Level = 1;
    vane.Buffs = {buff};
    const auto panel = Make<UIStatusOrnament>("StatusOrnament");
    const auto text = [&](int row) {
        const auto object = panel->GetSceneObject()->FindDeep("Effect" + std::to_string(row));
        return object->FindDeep("text")->GetComponent<Label>()->Text();
    };
    panel->SetData(vane);
    EXPECT_EQ(text(1), "10");
    EXPECT_EQ(text(2), "");
    // The difference is taken from the level given to SetData, not from the last overwrite. Level
    // 2 gives 14 - 10 = +4, and level 3 then gives 8 - 10 = -2 rather than 8 - 14 = -6.
    panel->OverWriteLevel({2, 20, 0, 100});
    EXPECT_EQ(text(1), "14(<color=#54D460>+4</color>)");
    panel->OverWriteLevel({3, 20, 0, 100});
    EXPECT_EQ(text(1), "8(<color=#F54646>-2</color>)");
}

TEST_F(Statuses, ThePictureHasItsElementAndLeadsBackOnlyWhenItIsSpecial) {
    const auto picture = Make<UIPartsUsuallySet>("UsuallySet");
    int back = 0, other = 0;
    // Registered before the picture, this handler counts the presses of back that the picture
    // doesn't take.
    GameUIManager::GetInstance()->SetButtonEventWithCancel(
        MakePlace("Other")->AddComponent<ExButton>(), [&] { ++other; }, "Other");
    // Each call presses back once, so it raises one of the two counters, and returns the names of
    // the lit flares joined together.
    const auto show = [&](bool isSpecial, EnumElementType element, int rank, bool isOrnament) {
        test::Await(picture->SetUp(isSpecial, element, rank, isOrnament, [&] { ++back; }));
        player.Wait(0.2f);
        player.PressBack();
        std::string flares;
        for (const auto* name : {"Green", "Blue", "Brown", "Red", "Yellow", "Purple"}) {
            if (IsOn(picture->GetSceneObject(), name)) flares += name;
        }
        return flares;
    };
    EXPECT_EQ(show(false, EnumElementType::Green, 3, false), "");
    // The flare starts between rank 3 and rank 4, and the ornament below has none even at rank 7.
    EXPECT_EQ(show(false, EnumElementType::Green, 4, false), "Green");
    EXPECT_EQ(PictureOn(picture, "usuallyBG"), "Status_CommonBG_Green_00");
    EXPECT_EQ(show(false, EnumElementType::Green, 7, true), "");
    // All three calls so far were ordinary, so the three presses went to the other button.
    EXPECT_EQ(std::pair(back, other), std::pair(0, 3));
    show(true, EnumElementType::Blue, 7, false);
    EXPECT_EQ(std::pair(back, other), std::pair(1, 3));
    show(false, EnumElementType::Blue, 7, false);
    EXPECT_EQ(std::pair(back, other), std::pair(1, 4)) << "an ordinary one takes it back";
    show(true, EnumElementType::Blue, 7, false);
    // The special picture has just taken its press, which makes back 2. After Clear the next press
    // must reach the other button and raise it from 4 to 5.
    picture->Clear();
    player.Wait(0.2f);
    player.PressBack();
    EXPECT_EQ(std::pair(back, other), std::pair(2, 5)) << "one that has gone leaves the key to the screen";
    EXPECT_EQ(PictureOn(picture, "usuallyBG"), "");
}

TEST_F(Statuses, EveryCardHasAMaterialOfItsOwn) {
    test::Await(GameUIManager::GetInstance()->LoadSrFrameMaterial());
    const auto one = Make<UIPartsSRSet>("SRSet"), other = Make<UIPartsSRSet>("SRSet");
    one->SetUp();
    other->SetUp();
    const auto materialOf = [](const Ptr<UIPartsSRSet>& set) {
        return set->GetSceneObject()->FindDeep("SRImage")->GetComponent<Image>()->GetMaterial();
    };
    // Started without waiting, so that the second request overtakes it; the card must end with the
    // second picture.
    AsyncFlow::Run(one->ChangeSRImage("character_BellCaptain"));
    test::Await(one->ChangeSRImage("character_PearlWitch"));
    EXPECT_EQ(PictureOn(one, "SRBG"), "character_PearlWitch_BG");
    EXPECT_TRUE(materialOf(one)->GetTexture("_BaseMap") && materialOf(one)->GetTexture("_MaskMap"));
    EXPECT_FALSE(materialOf(other)->GetTexture("_BaseMap"));
    // The other card has its reflection value but no texture, so a change to the first card's
    // material didn't reach it.
    EXPECT_GT(materialOf(other)->GetFloat("_MaskReflectionIntensity"), 0);
    test::Await(one->ChangeSRImage("nobody"));
    EXPECT_EQ(PictureOn(one, "SRBG"), "character_PearlWitch_BG") << "what is missing leaves the one before";

    // Pairs of the value given and the value kept: the intensity is held between 0 and 1, so 1.7
    // becomes 1, -0.2 becomes 0 and 0.5 passes unchanged.
    for (const auto& [given, kept] : {std::pair{1.7f, 1.0f}, {-0.2f, 0.0f}, {0.5f, 0.5f}}) {
        one->ChangeSRImageMterialParams(given);
        EXPECT_EQ(materialOf(one)->GetFloat("_MaskReflectionIntensity"), kept);
    }
}

TEST_F(Statuses, TheHeadOfAWindowNamesRarityRankAndKind) {
    const auto head = Make<UIPartsStatusCmn>("StatusCmn");
    const auto root = head->GetSceneObject();
    auto model = Knight();
    model.MaterialType = data::EnumTrainingType::RankUp;
    int taps = 0;
    // Set twice with a counting callback, then tapped once: a handler that was added instead of
    // replaced would make taps 2.
    for (int i = 0; i < 2; ++i) test::Await(head->SetData(model, true, [&] { ++taps; }));
    player.Tap("Model/button");
    EXPECT_EQ(taps, 1) << "the one before doesn't count";
    EXPECT_EQ(PictureOn(head, "rarity") + PictureOn(head, "nameBG"), "UI_RarityIconRUI_StatusNameBaseR");
    EXPECT_TRUE(IsOn(root, "rankUpLabel") && IsOn(root, "Rank3"));
    EXPECT_FALSE(IsOn(root, "levelUpLabel") || IsOn(root, "differentColor"));

    model.Rarity = 1;
    model.Rank = 0;
    test::Await(head->SetData(model, false));
    // Rarity 1 has no icon, so the first name is empty and only the name plate's remains of the
    // joined text.
    EXPECT_EQ(PictureOn(head, "rarity") + PictureOn(head, "nameBG"), "UI_StatusNameBaseC");
    EXPECT_FALSE(IsOn(root, "modelPoint") || IsOn(root, "Rank3"));
}

TEST_F(Statuses, ATouchOfASortButtonIsATapOrALongPress) {
    // A reference to the one global setting. It is reset here and again at the end, so that the
    // order chosen below doesn't leak into another test.
    auto& setting = VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    setting = {};
    setting.PrimarySortCondition = SortType::Level;
    setting.IsPrimarySortAscending = false;
    setting.SecondarySortCondition = SortType::Rarity;
    FilterUtility::SetFilter(true, FilterType::Element, EnumElementType::Red);
    const auto parts = test::Await(UIDialogPartsCmnSort::Create());
    parts->GetSceneObject()->SetParent(canvas, false);
    std::string told;
    // A tap is noted as "Attack " and a long press as "Speed! ". Filters add the element's number,
    // and a plus if the button is switched on at that moment.
    parts->OnSelectedSort = [&](SortType type, const Ptr<UISortButton>&, bool isLongPress) {
        told += std::string(EnumText(type)) + (isLongPress ? "! " : " ");
    };
    parts->OnSelectedFilter = [&](FilterType type, EnumElementType element,
                                  const Ptr<ExSwitchButton>& button) {
        told += std::string(EnumText(type)) + std::to_string(int(element)) +
                (button->IsExSwitchButtonEnable() ? "+ " : " ");
    };
    // Puts a button's look into one word: "on1v" is switched on, numbered 1 and pointing down.
    const auto marks = [&](SortType type) {
        const auto button = parts->GetButton(type)->GetSceneObject();
        std::string seen = button->GetComponent<ExSwitchButton>()->IsExSwitchButtonEnable() ? "on" : "off";
        if (IsOn(button, "numberObj")) seen += TextOn(parts->GetButton(type), "numberText");
        if (IsOn(button, "upArrow")) seen += "^";
        if (IsOn(button, "downArrow")) seen += "v";
        return seen;
    };
    // Level is the first condition and descending. Rarity is the second, and as no direction was
    // set for it after the reset, it points up.
    EXPECT_EQ(marks(SortType::Level) + " " + marks(SortType::Rarity) + " " + marks(SortType::HP),
              "on1v on2^ off");
    player.Wait(0.3f);
    player.TakePicture("build/pictures/sort.png");

    player.Tap("Orders/Attack");
    player.Hold("Orders/Speed", 0.6f);
    player.Tap("Elements/Red");
    player.Tap("Reach/Near");
    // Red was filtered before the tap and is told with a plus, Near is told without one: the
    // callback sees the button as it was before the touch changed anything.
    EXPECT_EQ(told, "Attack Speed! Element4+ ShortAttackRange0 ");
    parts->Clear();
    EXPECT_EQ(marks(SortType::Level) + marks(SortType::Rarity), "offoff");
    // The two ends of the enumeration are no sort orders and have no button.
    EXPECT_FALSE(parts->GetButton(SortType::None) || parts->GetButton(SortType::_Max));
    setting = {};
}

// The dark line around a star.
static bool IsStarSeen() {
    // The bitmap starts white, so a pixel with red below 0.4 must have been drawn. Only red is
    // compared, and the first such pixel ends the search.
    Bitmap picture(Screen::Width(), Screen::Height(), Color::White);
    ScenePicture::Draw(picture);
    for (int y = 0; y < picture.Height(); ++y) {
        for (int x = 0; x < picture.Width(); ++x) {
            if (picture.At(x, y).r < 0.4f) return true;
        }
    }
    return false;
}

TEST_F(Statuses, StarsFlyAndTheScreenGoesOnBeforeTheyAreGone) {
    const auto stars = test::Await(UIGetStarStampCharacterEffect::Create(canvas, 5, {}));
    bool isEarly = false;
    stars->OnEarlyComplete = [&] { isEarly = true; };
    // Kept instead of awaited, so the test can look at the stars in flight and see which of the
    // two ends comes first.
    const auto ended = stars->Appear(canvas->GetTransform()->Position(), {});
    player.Wait(0.25f);
    player.TakePicture("build/pictures/stars.png");
    EXPECT_TRUE(IsStarSeen()) << "no plain dots";
    // One particle for each star asked for in Create.
    EXPECT_EQ(stars->GetSceneObject()->GetComponentInChildren<ParticleSystem>()->Particles().size(), 5u);
    player.WaitFor("the early end", [&] { return isEarly; });
    // The early callback has run while the task is still open: a screen may go on from the
    // callback, but the effect is still playing.
    EXPECT_FALSE(ended.IsCompleted());
    player.WaitFor("the end", [&] { return ended.IsCompleted(); });

    const auto late = test::Await(UIGetStarStampIconEffect::Create(canvas, 1, {}));
    const CancellationTokenSource over;
    // Canceled before Appear is called. The task must still end, or the wait below would hang, and
    // must leave the root hidden.
    over.Cancel();
    test::Await(late->Appear({}, over.Token()));
    EXPECT_FALSE(IsOn(late->GetSceneObject(), "baseRoot"));
    late->Dispose();

    const auto stamp = test::Await(UIGetStarStampEffect::Create(canvas, 12, {}));
    EXPECT_EQ(TextOn(stamp, "countText"), "+12");
    const auto shown = stamp->Appear({});
    player.Wait(0.25f);
    player.TakePicture("build/pictures/stamp.png");
    // Waits for the effect to finish after the picture was taken midway, so it isn't still running
    // when the test leaves.
    test::Await(shown);
}

}  // namespace
}  // namespace game::ui
