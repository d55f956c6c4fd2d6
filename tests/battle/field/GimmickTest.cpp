/*
 * Sets off gimmicks by moving a hero along the x axis and reads what they reported. Each test
 * writes its own master data row and places the gimmick at the origin; Step then moves the hero,
 * updates the manager once and returns the reports of that single frame as text. Staying, leaving
 * and coming back are thus plain sequences of steps. The points for survey finds are checked apart
 * from this, with plain numbers and no fixture.
 */
#include "battle/field/Gimmick.h"

#include "battle/enemies/EnemyCreation.h"
#include "battle/field/SurveyPointCalculator.h"
#include "battle/flow/BattleMediators.h"
#include "battle/mapgen/MapSceneObjectGenerator.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "tests/battle/ai/ListedTargets.h"
#include "tests/battle/units/TestCharacter.h"
#include "world/events/EventManager.h"

namespace game::battle {
namespace {

using data::GimmickFlag;
using data::GimmickTriggerFlag;

struct Notes final : Object, Implements<IGlobalGimmickNotification> {
    std::string told;
    // Units are written as id@x with x cut to a whole number, as in "Boss Gang E@0 F@7".
    void OnSpawnEnemy(data::SpawnEnemyType type, const std::vector<CreateEnemyUnitParam>& units,
                      const CreateEnemyGroupParam& group) override {
        told += EnumText(type) + " " + group.GroupId;
        for (const auto& unit : units)
            told += " " + unit.EnemyVariant.EnemyId + "@" + std::to_string(static_cast<int>(unit.Position.x));
    }
    void OnBootWithScript(const std::string& name, const data::DynamicId&,
                          const Ptr<world::IEventOwner>& owner) override {
        // The owner is named if it is a character. A script on the gimmick itself gives "Door ",
        // one on the hero "Door:hero ".
        const auto character = Cast<TestCharacter>(owner);
        told += name + (character ? ":" + character->GetSceneObject()->Name() + " " : " ");
    }
};

class Gimmicks : public CharacterFixture {
protected:
    Gimmicks() {
        // The creator captures this fixture, so the destructor has to clear it before the fixture
        // is gone.
        TargetSearchService::SetCreator([this] { return New<ListSearch>(enemies, players); });
        GeneratedInfo info;
        info.BattleField = SceneObject::Create("Field");
        manager->SetInterface(notes);
        manager->Initialize(info).Forget();
        // At x = 10 the hero starts outside the range of 2, so nothing begins before the first
        // step.
        hero = AddCharacter("hero", {10, 0, 0}, TargetType::Player);
    }
    ~Gimmicks() override {
        GimmickManager::Destroy();
        TargetSearchService::Destroy();
        TargetSearchService::SetCreator(nullptr);
        world::EventManager::Destroy();
        data::MasterDataManager::Destroy();
    }

    // The character is also entered in the list for its side, because the search finds targets
    // through these lists. Any type but Player goes to the enemies.
    Ptr<TestCharacter> AddCharacter(const std::string& name, const Vector3& position, TargetType type) {
        const auto character = TestCharacter::Create(position, type);
        character->GetSceneObject()->SetName(name);
        (type == TargetType::Player ? players : enemies)->units.push_back(character);
        return character;
    }
    // At the origin, two units wide.
    Ptr<GimmickController> Add(data::GimmickEventType event, GimmickFlag flags,
                               GimmickTriggerFlag triggers = GimmickTriggerFlag::Player,
                               data::GimmickTriggerType trigger = data::GimmickTriggerType::Range) {
        data::Gimmick row;
        row.GimmickId = "G";
        row.BI = {event, trigger, triggers, data::EnumMapGimmickLayoutType::None, flags};
        row.RangeCreateParam = {"Sphere", 2};
        data::GimmickValue value;
        // The text has to match the event; events other than these two are taken as scripts.
        value.Type = event == data::GimmickEventType::SpawnEnemy     ? "SpawnEnemy"
                     : event == data::GimmickEventType::FieldElement ? "FieldElement"
                                                                     : "Script";
        value.Script_EventName = "Door";
        value.Script_ScriptSourceFlags = "NoScript";
        value.SpawnEnemy_Type = "Boss";
        value.SpawnEnemy_GroupId = "Gang";
        value.SpawnEnemy_Units.resize(2);
        value.SpawnEnemy_Units[0].EnemyVariant.EnemyId = "E";
        value.SpawnEnemy_Units[1].EnemyVariant.EnemyId = "F";
        // The second unit brings its own place, x = 7. The first has none marked valid and appears
        // at the gimmick, x = 0.
        value.SpawnEnemy_Units[1].ValidPosition = true;
        value.SpawnEnemy_Units[1].Position = {7, 0, 0};
        value.FieldElement_ElementType = "Red";
        row.GimmickValue = value;
        // Each call uses the id "G" again, so the row of an earlier call has to go first.
        data::Master<data::GimmickMasterData>().RemoveDynamicAll();
        data::Master<data::GimmickMasterData>().AddDynamic(row);
        return manager->AddGimmickController("G", {0, 0, 0});
    }
    // What happens in the next frame, with the hero there.
    std::string Step(float x) {
        hero->GetTransform()->SetPosition({x, 0, 0});
        // Reports of earlier frames are dropped, so the returned text belongs to this step alone.
        notes->told.clear();
        manager->UpdateScene();
        return notes->told;
    }

    Ref<ListedTargets> players = New<ListedTargets>(), enemies = New<ListedTargets>();
    Ref<Notes> notes = New<Notes>();
    Ptr<GimmickManager> manager = GimmickManager::GetInstance();
    Ptr<TestCharacter> hero;
};

}  // namespace

TEST_F(Gimmicks, BeginWhenSomebodyComesOrGoesAsTheirFlagsSay) {
    using enum data::GimmickEventType;
    // The texts expected when the hero enters, stays one more frame and leaves.
    struct Case {
        data::GimmickEventType event;
        GimmickFlag flags;
        const char* in;
        const char* stays;
        const char* out;
    };
    // Without a flag a gimmick begins on entering, once. ContinuousBoot repeats it in each frame
    // inside, and ExitBoot moves it to the moment of leaving.
    for (const auto& c : {Case{ScriptSelf, {}, "Door ", "", ""},
                          Case{ScriptTarget, GimmickFlag::ContinuousBoot, "Door:hero ", "Door:hero ", ""},
                          Case{ScriptTarget, GimmickFlag::ExitBoot, "", "", "Door:hero "},
                          Case{SpawnEnemy, {}, "Boss Gang E@0 F@7", "", ""}}) {
        const auto gimmick = Add(c.event, c.flags);
        const auto name = EnumText(c.event) + std::to_string(static_cast<int>(c.flags));
        EXPECT_EQ(Step(10), "") << name;
        EXPECT_EQ(Step(1), c.in) << name;
        EXPECT_EQ(Step(1), c.stays) << name;
        EXPECT_EQ(Step(10), c.out) << name;
        // Leaving makes the gimmick ready again, so coming back gives the same report as the first
        // time.
        EXPECT_EQ(Step(1), c.in) << name << ", again";
        // The gimmick goes and the hero steps out, so that the next case starts from outside.
        DestroyNow(gimmick->GetSceneObject());
        Step(10);
    }
}

TEST_F(Gimmicks, OneThatIsDestroyedWhenItBeginsLivesUntilThen) {
    for (const auto flags :
         {GimmickFlag::DestroyOnBoot, WithFlags(GimmickFlag::DestroyOnBoot, GimmickFlag::ExitBoot)}) {
        const auto gimmick = Add(data::GimmickEventType::ScriptSelf, flags);
        // With ExitBoot, entering does not begin the gimmick, so it must outlive the first step
        // and go after the second. Without it, it is gone before the hero leaves, and that step
        // reports nothing.
        const bool isExit = HasAny(flags, GimmickFlag::ExitBoot);
        EXPECT_EQ(Step(1), isExit ? "" : "Door ");
        // The destruction is checked after some frames, not right after the step that causes it.
        Run(0.1f);
        EXPECT_EQ(static_cast<bool>(gimmick), isExit);
        EXPECT_EQ(Step(10), isExit ? "Door " : "");
        Run(0.1f);
        EXPECT_FALSE(gimmick);
    }
}

TEST_F(Gimmicks, AnElementHoldsForThoseWhoStandInIt) {
    Add(data::GimmickEventType::FieldElement, {},
        WithFlags(GimmickTriggerFlag::Player, GimmickTriggerFlag::Enemy));
    const auto enemy = AddCharacter("enemy", {1, 0, 0}, TargetType::Enemy);
    Step(1);
    EXPECT_EQ(hero->FieldElement(), EnumElementType::Red);
    EXPECT_EQ(enemy->FieldElement(), EnumElementType::Red);
    // Only the hero leaves; the enemy at x = 1 stays inside and keeps the element, so the effect
    // ends for each character by itself.
    Step(10);
    EXPECT_NE(hero->FieldElement(), EnumElementType::Red);
    EXPECT_EQ(enemy->FieldElement(), EnumElementType::Red);
}

TEST_F(Gimmicks, AnObjectHandsItsEndOnToItsGimmick) {
    const auto gimmick = Add(data::GimmickEventType::ScriptTarget, {}, GimmickTriggerFlag::Player,
                             data::GimmickTriggerType::FieldObjectTarget);
    const auto object = SceneObject::Create("pot");
    gimmick->GetSceneObject()->SetParent(object);
    const auto pot = object->AddComponent<FieldObjectController>();
    const auto enemy = AddCharacter("enemy", {1, 0, 0}, TargetType::Enemy);
    pot->EnterGimmickTrigger(enemy);
    // The gimmick is meant for players, so an enemy does not set it off.
    EXPECT_FALSE(gimmick->IsValidBootingTrigger());
    // The deletion is not awaited: it finishes after the gimmick has begun, and that takes the
    // update in Step below.
    pot->DeleteObject(hero).Forget();
    Run(0.2f);
    EXPECT_TRUE(pot) << "until the gimmick has begun";
    // The hero stands at x = 10, outside the range, and is still the target, because the object
    // handed him on.
    EXPECT_EQ(Step(10), "Door:hero ");
    Run(0.2f);
    EXPECT_FALSE(pot);
}

TEST(SurveyPointCalculator, PointsFollowWisdomAndTheLeadersElement) {
    // Lets each check choose whether the leader has the element, without a party.
    struct Calculator final : SurveyPointCalculator {
        bool isOfElement = true;
        bool IsLeaderOfElement() const override { return isOfElement; }
    };
    const auto calculator = New<Calculator>();
    // Pairs of combo and rate. The default combo of 1 has the rate 1.0, so it leaves the points of
    // the other checks unchanged.
    const ISurveyPointCalculator::ComboRates rates{{0, 0.0}, {1, 1.0}};
    const auto points = [&](bool isOfElement, const SurveyPointSource& source, int combo = 1) {
        calculator->isOfElement = isOfElement;
        return calculator->LotteryAndCalcSurveyPoint(nullptr, &rates, combo, source);
    };
    // A lead of the first number over the second raises 10 to 15; the other way round the 10
    // stays.
    EXPECT_EQ(points(true, {300, 100, 10}), 15);
    EXPECT_EQ(points(true, {100, 300, 10}), 10) << "no penalty";
    // Without the leader's element the points are halved, then rounded to the nearest whole
    // number: 10 gives 5, 1.2 gives 0.6 and so 1, 0.4 gives 0.2 and so 0. A half goes up, as 2.5
    // to 3 shows.
    EXPECT_EQ(points(false, {0, 0, 10}), 5);
    EXPECT_EQ(points(false, {0, 0, 1.2}), 1);
    EXPECT_EQ(points(false, {0, 0, 0.4}), 0);
    EXPECT_EQ(points(true, {0, 0, 2.5}), 3);
    EXPECT_EQ(points(true, {0, 0, 10, 2, 1.5, 0.5}), 17);
    EXPECT_EQ(points(true, {0, 0, 10}, 7), 10) << "the last rate counts for more";
    // A combo below the first entry has no rate and gives no points, and the same holds when there
    // is no table.
    EXPECT_EQ(points(true, {0, 0, 10}, -1), 0);
    EXPECT_EQ(calculator->LotteryAndCalcSurveyPoint(nullptr, nullptr, 1, {0, 0, 10}), 0);
}

}  // namespace game::battle
