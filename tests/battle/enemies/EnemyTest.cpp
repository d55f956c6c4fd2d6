#include "battle/units/BuffHooks.h"
#include "tests/battle/enemies/EnemyStage.h"

namespace game::battle {
namespace {

class EnemyTest : public EnemyStage {};

TEST_F(EnemyTest, AGroupHasItsPlaceInTheBattleAndItsMembersTheirsInTheGroup) {
    auto group = CreateEnemyGroupParam::Create_GroupId("Normal", 90, data::ObjectLabelParam("Guards", true));
    // The group's turn and the member's own add up: 90 + 30 gives the 120 degrees expected below.
    auto turned = Unit("EN_MossHare", {10, 0, 5}, 1);
    turned.Rotation = Quaternion::Euler(0, 30, 0);
    turned.ObjectLabelParam.emplace("First", true);
    // The result keeps one slot for each unit asked for. "nobody" leaves an empty one in the
    // middle, so the third unit is still found at index 2.
    const auto enemies = ::test::Await(
        manager->CreateEnemy({turned, Unit("nobody"), Unit("EN_MossHare", {12, 0, 5}, 20)}, group, {}));
    ASSERT_EQ(enemies.size(), 3u);
    EXPECT_FALSE(enemies[1]);
    const auto& hare = *enemies[0];
    EXPECT_NEAR(hare.GetTransform()->Rotation().EulerAngles().y, 120, 0.1f);
    EXPECT_LT((hare.GetTransform()->Position() - Vector3{10, 0, 5}).Magnitude(), 0.3f);
    EXPECT_TRUE(hare.ObjectLabelIfCreated()->HasLabel("First"));
    EXPECT_TRUE(hare.GetGroup()->GroupLabel().HasLabel("Normal_1"));
    EXPECT_GT(hare.EnemyStatus().MaxHP(), 0);
    EXPECT_GT(enemies[2]->EnemyStatus().MaxHP(), hare.EnemyStatus().MaxHP()) << "its level is higher";

    // Who carries the label takes those who come later, whatever group they ask for.
    const auto later = Create(Unit("EN_TideCub"), CreateEnemyGroupParam::Create_GroupId(
                                                      "Boss", 0, data::ObjectLabelParam("Guards", true)));
    EXPECT_EQ(later->EnemyGroupController(), hare.EnemyGroupController());

    // An unknown group id yields no enemy at all, while "@Script" is accepted though it differs
    // from the ids used above.
    EXPECT_FALSE(Create(Unit("EN_TideCub"), CreateEnemyGroupParam::Create_GroupId("Unknown")));
    EXPECT_TRUE(Create(Unit("EN_TideCub"), CreateEnemyGroupParam::Create_GroupId("@Script")));
    EXPECT_FALSE(Create("EN_MossHare", {0, 0, 40})) << "there is no ground";
}

// Builds a floor by hand, a terrain with two planned groups, and lets the manager create the
// enemies from it instead of asking for them one by one.
TEST_F(EnemyTest, TheFloorsPlanBringsItsGroups) {
    const auto terrain = std::make_shared<Terrain>();
    TerrainParam param;
    param.MapWidth = 10;
    param.TerrainScale = {1, 1, 1};
    terrain->Create(param, 20);
    const auto installations = std::make_shared<Installations>();
    const auto install = [&](const char* groupId, std::vector<const char*> enemyIds) {
        InstallationEnemy group;
        mapgen::MGEnemyGroupParam plan;
        plan.GroupId = groupId;
        group.EnemyGroupParam = std::make_shared<const mapgen::MGEnemyGroupParam>(plan);
        group.ObjectGroupLabel = groupId;
        // Only the spawn parameters of Unit are used. The place comes from the cell {5, 5}, which
        // is why the position is later compared with the terrain's own conversion and not with
        // Unit's default.
        for (const auto* id : enemyIds) group.Spawns.push_back({Unit(id).SpawnParam, {5, 5}, 0, {}});
        installations->AddEnemy(std::move(group));
    };
    install("Normal", {"EN_MossHare", "EN_SunPuff"});
    install("Boss", {"EN_LampWhale"});
    GeneratedInfo floor;
    floor.DesignInfo = GeneratedDesignInfo(terrain, installations, nullptr);
    ::test::Await(manager->Initialize(floor, 3, false, nullptr, {}));
    ::test::Await(manager->PostInitialize());
    EXPECT_TRUE(manager->IsInitialized());
    const auto& groups = manager->EnumerateEnemyGroup();
    // An assertion, because the lines below index into the groups. They are expected in the order
    // in which they were installed: first Normal, then Boss.
    ASSERT_EQ(groups.size(), 2u);
    EXPECT_EQ(manager->EnumerateEnemy().size(), 3u);
    EXPECT_EQ(
        manager->GetGroupMatchLabelFirst(data::ObjectLabelParam("Boss", false))->GetLeader()->CharacterId(),
        "CH_LampWhale");
    const auto place = terrain->MapPositionToWorld({5, 5});
    EXPECT_LT((groups[0]->Controllers[0]->GetTransform()->Position() - place).Magnitude(), 1);
    // Spares the boss group, so one call must leave the first group's enemy dead and the second's
    // alive.
    manager->KillAllNormal();
    EXPECT_TRUE(groups[0]->Controllers[0]->IsDead());
    EXPECT_FALSE(groups[1]->Controllers[0]->IsDead());
}

TEST_F(EnemyTest, WhatItIsAndWhatItsFloorSaysMakeItsNumbers) {
    // The callback runs for each row, and the early return leaves the others as they were, so the
    // hares created below keep their usual numbers.
    data::LoadWorldRows<data::EnemyMasterData>("enemies", [](data::Enemy& row) {
        if (row.EnemyId != "EN_SunPuff") return;
        row._Flags = "InorganicMatter";
        row.OrnamentId = "OR_PaperLantern";
        row.HpMultiplier = 2.5f;
        row.DefenseMultiplier = 1.25f;
    });
    using Flag = mapgen::MGEnemySpawnFlag;
    const auto born = [&](const char* id, Flag flags, std::optional<int> maxHp = {},
                          std::optional<int> hp = {}) {
        // Level 0 is asked for on purpose: the status is expected to report level 1.
        auto unit = Unit(id, {3, 0, 3}, 0);
        // The shared parameters are const, so a copy is changed and put in their place.
        auto spawn = *unit.SpawnParam;
        spawn.Flags = flags;
        spawn.OverrideMaxHp = maxHp;
        spawn.OverrideHp = hp;
        unit.SpawnParam = std::make_shared<const mapgen::MGEnemySpawnParam>(spawn);
        return Create(unit);
    };
    const auto lantern = born("EN_SunPuff", Flag::None);
    EXPECT_EQ(lantern->EnemyStatus().MaxHP(), 750);
    EXPECT_EQ(lantern->EnemyStatus().HP(), 750);
    EXPECT_EQ(lantern->EnemyStatus().Defense(), 12);
    EXPECT_EQ(lantern->EnemyStatus().Level(), 1);
    EXPECT_FALSE(lantern->IsValidBuffCreateId(world::BuffCreateId("Assemble")));

    // Flags may be combined, and one of them decides the type: Escape wins over Enclose, and
    // Summon over Escape. Overriding HP alone leaves the maximum untouched, so this hare starts
    // wounded with 7.
    const auto fleeing = born("EN_MossHare", WithFlags(Flag::Escape, Flag::Enclose), {}, 7);
    EXPECT_EQ(fleeing->EnemySpawnType(), EnemySpawnType::Escape);
    EXPECT_EQ(fleeing->EnemyStatus().HP(), 7);
    EXPECT_GT(fleeing->EnemyStatus().MaxHP(), 7);
    // With only the maximum overridden, HP follows it, and both start at 40.
    const auto called = born("EN_MossHare", WithFlags(Flag::Escape, Flag::Summon), 40);
    EXPECT_EQ(called->EnemySpawnType(), EnemySpawnType::Summon);
    EXPECT_EQ(called->EnemyStatus().HP(), 40);
}

TEST_F(EnemyTest, WhoSeesThePlayerChasesHimAndTakesTheOthersAlong) {
    // A reach of 1 forces the hare to walk up from 5 metres away before it can strike, so the
    // chase shows in its position.
    data::LoadWorldRows<data::CharacterParameterMasterData>("character_parameters",
                                                            [](auto& row) { row.AttackDistance = 1; });
    const auto near = Create("EN_MossHare", {5, 0, 0});
    // At 40 it is eight times as far from the player as its companion. It joins the fight as a
    // member of the group, a few frames after the first.
    const auto far = Create(Unit("EN_MossHare", {40, 0, 0}), Into(near));
    Pass(0.2f);
    EXPECT_TRUE(near->IsInBattle());
    EXPECT_EQ(near->CurrentTarget(), Ptr<ITarget>(player));
    Pass(0.2f);
    EXPECT_TRUE(far->IsInBattle());
    EXPECT_EQ(manager->LastInBattleGroup(), near->EnemyGroupController());
    // Four seconds are enough for the far one to come more than 10 closer, and for an attack to
    // reach the recorder.
    Pass(4);
    EXPECT_LT(near->GetTransform()->Position().Magnitude(), 4);
    EXPECT_LT(far->GetTransform()->Position().x, 30);
    EXPECT_NE(std::ranges::find(recorder->told, "attack"), recorder->told.end());
}

// With the enemy at 99.5, the player's places give distances of 99.5, 119.5 and 39.5 along x. The
// first and the last keep it awake, the middle one puts it to sleep.
TEST_F(EnemyTest, AGroupSleepsWhileTheCameraIsFarAway) {
    const auto enemy = Create("EN_MossHare", {99.5f, 0, 0});
    const auto group = enemy->EnemyGroupController();
    const auto isAwake = [&] {
        // Distance is judged in the manager's update, so one frame has to pass before the answer
        // counts.
        Pass(0.05f);
        return enemy->IsActiveAndEnabled();
    };
    const auto goTo = [&](float x) { player->GetTransform()->SetPosition({x, 0, 0}); };
    EXPECT_TRUE(isAwake());
    goTo(-20);
    EXPECT_FALSE(isAwake());
    goTo(60);
    EXPECT_TRUE(isAwake());
    // Switching off works at once and holds although the camera is near; switching on only allows
    // the next update to wake the group.
    group->ChangeActive(false);
    EXPECT_FALSE(enemy->IsActiveAndEnabled());
    EXPECT_FALSE(isAwake());
    group->ChangeActive(true);
    EXPECT_FALSE(enemy->IsActiveAndEnabled()) << "the next frame wakes it";
    EXPECT_TRUE(isAwake());
}

TEST_F(EnemyTest, ABossCallsItsChildrenAndTakesThemDown) {
    const auto boss = Create("EN_LampWhale", {10, 0, 0});
    const auto group = boss->EnemyGroupController();
    EXPECT_TRUE(group->IsBossGroup());
    // While this flag is set the boss counts as not yet appeared, and the six seconds spent so
    // must not count towards its first summoning.
    boss->SetAutoReleaseBossHiddenFlag();
    Pass(6);
    EXPECT_EQ(boss->GetSummonedNumber(), 0) << "it hasn't appeared yet";
    boss->DisposeAutoReleaseBossHiddenFlag();
    // Nothing after 4.5 seconds and one child after 5.5: the first summoning falls between the
    // two, counted from the release of the flag.
    Pass(4.5f);
    EXPECT_EQ(boss->GetSummonedNumber(), 0);
    Pass(1);
    EXPECT_EQ(boss->GetSummonedNumber(), 1);
    // Brings a second child on request, without waiting for the next turn. With the boss that
    // makes three controllers, the boss at index 0 and the children after it.
    group->BossAppearanceSummon(boss);
    Pass(1);
    EXPECT_EQ(boss->GetSummonedNumber(), 2);
    ASSERT_EQ(group->Controllers.size(), 3u);
    const auto child = group->Controllers[1];
    // The child's id is the boss's UID "E" with a number added, starting at 0.
    EXPECT_EQ(child->UniqueCharacterId(), "E_0");
    EXPECT_TRUE(child->IsSummonedSpawnEnemy());
    EXPECT_EQ(group->GetLeader(), boss);
    EXPECT_EQ(group->EnemyGroupStatusInfo().TotalMaxHP, boss->EnemyStatus().MaxHP())
        << "only the boss counts";

    manager->KillAllNormal();
    EXPECT_FALSE(child->IsDead()) << "it belongs to a boss";
    // The children die within this very call; the empty group leaves the manager's list only in
    // the frames that follow.
    boss->DeadEnd();
    EXPECT_TRUE(child->IsDead());
    Pass(0.1f);
    EXPECT_TRUE(manager->EnumerateEnemyGroup().empty());
}

// Who falls is missing from the sum, not from the whole.
TEST_F(EnemyTest, TheGaugeOfAGroupEmptiesWithItsMembers) {
    const auto first = Create("EN_MossHare", {30, 0, 0});
    const auto group = first->EnemyGroupController();
    const auto second = Create(Unit("EN_MossHare", {34, 0, 0}), Into(first));
    // Both members have the same id and level, so this one number stands for each of them.
    const auto one = first->EnemyStatus().MaxHP();
    Pass(0.1f);
    EXPECT_EQ(group->EnemyGroupStatusInfo().TotalHP, 2 * one);
    // The gauge hangs midway between the members: (30 + 34) / 2 = 32.
    EXPECT_NEAR(group->HpGuagePosition().x, 32, 1);
    second->DeadEnd();
    Pass(0.1f);
    EXPECT_EQ(group->Controllers.size(), 1u);
    EXPECT_EQ(group->EnemyGroupStatusInfo().TotalHP, one);
    // One member's HP out of a whole that still counts two gives one half.
    EXPECT_FLOAT_EQ(group->EnemyGroupStatusInfo().FillAmount(), 0.5f);
    // A newcomer adds to both numbers. The whole now covers three, the fallen one included, while
    // the sum covers the two alive.
    Create(Unit("EN_MossHare", {34, 0, 0}), Into(first));
    Pass(0.1f);
    EXPECT_EQ(group->EnemyGroupStatusInfo().TotalHP, 2 * one);
    EXPECT_EQ(group->EnemyGroupStatusInfo().TotalMaxHP, 3 * one);
}

// ---- Skills

struct PlayerGroup final : Object, Implements<ISkillOwnerGroup> {
    data::ObjectLabel label{"@Player"};
    std::vector<Ptr<ISkillOwner>> Members() const override { return {}; }
    const data::ObjectLabel& GroupLabel() const override { return label; }
    const data::IBaseObjectStatus* Status() const override { return nullptr; }
    bool IsGroupMovable() const override { return false; }
    int MaxMemberCount() const override { return 1; }
};
struct PlayerOwner final : Object, Implements<IReadOnlySkillOwner> {
    Ref<PlayerGroup> group = New<PlayerGroup>();
    Ptr<ISkillOwnerGroup> GetGroup() const override { return group; }
    Vector3 GetPosition() const override { return {}; }
    float GetDirection() const override { return 0; }
    Vector3 GetSize() const override { return {}; }
    // Throws instead of inventing numbers, so a check of who is reached fails loudly if it ever
    // reads the owner's status.
    const data::IBaseObjectStatus& Status() const override { throw InvalidOperationException("none"); }
    bool IsInSkillExecuting() const override { return false; }
    bool IsInSkillFollowing() const override { return false; }
    bool IsSkillMoveReady() const override { return false; }
    bool IsDead() const override { return false; }
    std::string DebugName() const override { return {}; }
    Ptr<ISkillOwnerBuff> SkillOwnerBuff() const override { return nullptr; }
};

TEST_F(EnemyTest, SkillsReachThoseWhoAreMeant) {
    using Flag = data::SkillObjectActionEffectTargetFlag;
    const auto mob = Create("EN_MossHare"), strong = Create("EN_RootBoar"), boss = Create("EN_LampWhale");
    const auto ally = Create(Unit("EN_TideCub"), Into(mob));
    const auto stranger = New<PlayerOwner>();
    // Each flag reaches one kind: Enemy does not include strong enemies or bosses, which have
    // flags of their own. Party means the others of the owner's group and leaves out the owner. In
    // the last row, enemies of different groups are no foes to each other.
    const struct {
        Ptr<IReadOnlySkillOwner> owner;
        Ptr<EnemyController> target;
        Flag flags;
        bool isReached;
    } cases[] = {
        {stranger, mob, Flag::Enemy, true},
        {stranger, strong, Flag::Enemy, false},
        {stranger, boss, Flag::Enemy, false},
        {stranger, strong, Flag::StrongEnemy, true},
        {stranger, boss, Flag::LeaderEnemy, true},
        {stranger, mob, Flag::Party, false},
        {mob, mob, Flag::Self, true},
        {mob, ally, Flag::Self, false},
        {mob, ally, Flag::Party, true},
        {mob, mob, Flag::Party, false},
        {strong, mob, Flag::Enemy, false},
    };
    // The index of the case is printed on failure, since the values alone would not tell which row
    // it was.
    for (const auto& each : cases) {
        data::SkillObjectActionEffect effect;
        effect.TargetFlag = each.flags;
        EXPECT_EQ(each.target->IsApplicable(each.owner, {effect, {}}), each.isReached) << &each - cases;
    }
    // Repeats the first row of the table, which was reached, with hiding as the only difference.
    mob->SetHideState(true);
    data::SkillObjectActionEffect effect;
    effect.TargetFlag = Flag::Enemy;
    EXPECT_FALSE(mob->IsApplicable(stranger, {effect, {}}));
}

TEST_F(EnemyTest, AScriptUsesASkillAndLearnsWhetherItHit) {
    using Result = EnemyController::SkillFromScriptResultType;
    const auto enemy = Create("EN_MossHare", {20, 0, 0});
    const auto id = enemy->Skill().SkillId;
    // An empty id means the enemy's own skill further down, so that skill must have a real id for
    // the comparison to prove anything.
    ASSERT_FALSE(id.empty());
    std::vector<bool> completed;
    const auto use = [&](const std::string& skill, const Vector3& at) {
        auto task = enemy->UseCharacterSkillFromScript(
            skill, at, 1, [&](bool done) { completed.push_back(done); }, 0);
        Pass(0.1f);
        EXPECT_TRUE(task.IsCompleted());
        // Hands over the answers of this call and empties the list, so the next call starts
        // afresh.
        return std::exchange(completed, {});
    };
    EXPECT_EQ(enemy->GetSkillFromScriptResult({}), Result::NoHit);
    EXPECT_EQ(use("unknown", {21, 0, 0}), std::vector{false});
    EXPECT_EQ(use({}, {21, 0, 400}), std::vector{false}) << "out of reach";
    // True arrives although the recorder has not called its completion yet: it tells that the
    // skill was started, not that it has ended.
    EXPECT_EQ(use({}, {21, 0, 0}), std::vector{true});
    EXPECT_EQ(recorder->told.back(), "use " + id);
    // Neither callback has been fired, so the result is open, and meanwhile the enemy refuses to
    // be drawn together by Assemble.
    EXPECT_EQ(enemy->GetSkillFromScriptResult(id), Result::Waiting);
    EXPECT_FALSE(enemy->IsValidBuffCreateId(world::BuffCreateId("Assemble")));
    recorder->onHit(true);
    EXPECT_EQ(enemy->GetSkillFromScriptResult({}), Result::Hit);
    recorder->onCompleted(false);
    EXPECT_EQ(enemy->GetSkillFromScriptResult({}), Result::Hit) << "it had hit before it was broken off";
    use({}, {21, 0, 0});
    recorder->onCompleted(false);
    EXPECT_EQ(enemy->GetSkillFromScriptResult({}), Result::NoHit) << "it never began, so nobody waits for it";
    EXPECT_EQ(enemy->GetSkillCoolTimeScript(), enemy->EnemyMaster().SkillCoolTime);
}

TEST_F(EnemyTest, BadStatusesOfTheContentActOnIt) {
    const auto enemy = Create("EN_RootBoar", {20, 0, 0});
    const auto buffs = enemy->BuffModule();
    // Registering a status can fail by chance, so it is tried up to 100 times and stops as soon as
    // the status is there.
    const auto suffer = [&](const char* id) {  // sooner or later it takes hold
        for (int i = 0; i < 100 && !buffs->IsBuffExists(world::BuffId(id)); ++i)
            buffs->RegisterCreateBuff(world::BuffId(id));
        return buffs->GetBuffContainerFirst(world::BuffId(id));
    };
    Cast<IDamageOverTimeBuff>(suffer("BF_Burn"))->SetupFromSkill(player->QueryAttacker());
    Pass(1.2f);
    // In 1.2 seconds the burn strikes exactly once, for 3 percent of the maximum HP, give or take
    // 1.
    ASSERT_EQ(recorder->attacks.size(), 1u);
    EXPECT_NEAR(recorder->attacks[0].second.Value.DoubleValue, enemy->EnemyStatus().MaxHP() * 0.03, 1);
    ASSERT_TRUE(suffer("BF_Stun"));
    EXPECT_FALSE(enemy->IsSkillAvailable());
    // Pulls towards x = 30, and the enemy has to gain more than 2 in a second.
    Cast<IAssembleBuff>(suffer("BF_Undertow"))->SetupAssemble(1, {30, 0, 0}, -1);
    const float before = enemy->GetTransform()->Position().x;  // it has wandered about
    Pass(1);
    EXPECT_GT(enemy->GetTransform()->Position().x, before + 2);
    enemy->DeadEnd();
}

// ---- Hidden and fleeing

struct Wisdom final : Object, Implements<IHideStatusChecker> {
    float wisdom = 0;
    HideStatus CheckHideStatus(const HideValueObject& value) override {
        if (!value.IsHideTarget) return HideStatus::NotHide;
        // The limit itself is enough: a wisdom of 40 discovers a hide value of 40.
        return wisdom >= value.HideValue ? HideStatus::DiscoverableHide : HideStatus::UndiscoverableHide;
    }
};

TEST_F(EnemyTest, AHiddenEnemyWaitsForAWisePlayer) {
    const auto wisdom = New<Wisdom>();
    const auto neighbour = Create("EN_MossHare", {8, 0, 2});
    const auto group = neighbour->EnemyGroupController();
    auto unit = Unit("EN_TideCub", {8, 0, 0});
    unit.HideValueObject = {true, 40};
    // Created through the group and not the manager, because this call takes the checker that
    // decides on hiding. PostInitialize follows by hand for the same group.
    const auto enemy = ::test::Await(group->CreateEnemy(unit, {}, {}, wisdom));
    ::test::Await(group->PostInitialize());
    EXPECT_TRUE(enemy->IsHidden());
    EXPECT_FALSE(enemy->Model()->IsActiveSelf());
    std::vector<Ptr<IHideObjectController>> hidden;
    manager->GetHideObjects(hidden);
    ASSERT_EQ(hidden.size(), 1u);
    Pass(1);
    EXPECT_LT((enemy->GetTransform()->Position() - Vector3{8, 0, 0}).Magnitude(), 0.3f);
    // Wisdom is still 0, so the attempt must change nothing.
    hidden[0]->Discover();
    EXPECT_FALSE(hidden[0]->IsDiscovered());
    // Searches from the origin within 100, which takes in both enemies; a hidden one is left out
    // of the count.
    const auto countFoes = [&] {
        std::vector<TargetSearchResultInfo> foes;
        TargetSearchParam param;
        param.SearchDistance = 100;
        manager->Search(foes, TargetSeachOwnInfo::FromPosition({}), param, 0);
        return foes.size();
    };
    EXPECT_EQ(countFoes(), 1u) << "a crew would wait before him for ever";

    wisdom->wisdom = 40;
    std::vector<Ptr<ITarget>> targets;
    manager->SearchAutoModeTargets(targets, {});
    EXPECT_EQ(targets.size(), 1u);
    // The same call as before now succeeds, since only the wisdom has changed. Half a second later
    // the enemy is visible, counted as a foe and gone from the group's hidden ones.
    hidden[0]->Discover();
    Pass(0.5f);
    EXPECT_FALSE(enemy->IsHidden());
    EXPECT_TRUE(enemy->Model()->IsActiveSelf());
    EXPECT_EQ(countFoes(), 2u);
    EXPECT_TRUE(group->HideEnemies().empty());
    Pass(1);
    EXPECT_GT((enemy->GetTransform()->Position() - Vector3{8, 0, 0}).Magnitude(), 1);
}

TEST_F(EnemyTest, ChildrenFleeToTheSideAndAreGone) {
    const auto boss = Create("EN_LampWhale", {10, 0, 10});
    boss->EnemyGroupController()->BossAppearanceSummon(boss);
    Pass(1);
    ASSERT_EQ(boss->GetSummonedNumber(), 2);
    const auto child = boss->EnemyGroupController()->Controllers[1];
    const float start = child->GetTransform()->Position().x;
    ::test::Await(Create("EN_MossHare")->ChildrenEscapeFromMap({0, 0, 10}));
    EXPECT_FALSE(child->IsDead());
    auto flight = boss->ChildrenEscapeFromMap({0, 0, 10}, 20, 0.5f);
    FrameLoop::RunFrame(0.05f);
    // One child is destroyed in mid-flight, and the flight must still come to its end for the
    // other. Taking the last one keeps index 1 valid.
    DestroyNow(boss->EnemyGroupController()->Controllers[2]->GetSceneObject());
    while (!flight.IsCompleted()) FrameLoop::RunFrame(0.05f);
    EXPECT_NEAR(child->GetTransform()->Position().x, start + 20, 1);
    EXPECT_TRUE(child->IsDead());
}

TEST_F(EnemyTest, AnEscapeEndsAtANewHome) {
    const auto enemy = Create("EN_MossHare", {60, 0, 11});
    enemy->SetEscapePosition(Vector3{66, 0, 17});  // beside the floor
    Pass(5);
    // On arrival the goal is cleared, and both home and spawn position move there. Only x is
    // compared, because z = 17 lies off the floor and cannot be reached exactly.
    EXPECT_FALSE(enemy->EnemyAIController()->EscapePosition());
    EXPECT_NEAR(enemy->EnemyAIController()->HomePosition()->x, 66, 1);
    EXPECT_NEAR(enemy->SpawnPosition().x, 66, 1);
}

// ---- The whole battle

TEST_F(EnemyTest, TheBossHasTheStageForItself) {
    const auto mob = Create("EN_MossHare", {20, 0, 0}), boss = Create("EN_LampWhale", {30, 0, 0});
    std::vector<Ptr<ITarget>> targets;
    manager->SearchAutoModeTargets(targets, AutoModeFlag::BossMode);
    EXPECT_EQ(targets, std::vector{Ptr<ITarget>(boss)});
    manager->OnStartBossBattleDemo(boss, boss->EnemyGroupController());
    // Four frames make 0.2 seconds and eight make 0.4, so the others fall between the two and not
    // at the moment the demo starts.
    FrameLoop::RunFrames(4, 0.05f);
    EXPECT_FALSE(mob->IsDead());
    FrameLoop::RunFrames(4, 0.05f);
    EXPECT_TRUE(mob->IsDead());
    EXPECT_FALSE(boss->IsDead());
}

TEST_F(EnemyTest, TheSkillOfAHardBossDecidesWhatSteersIt) {
    const struct {
        const char* kind;
        const char* ai;
    } cases[] = {
        {"FastMove", "AI/Boss_000_004_01"}, {"MoveAndBuff", "AI/Boss_Skill90"}, {"", "AI/Boss_Skill90"}};
    data::HardBossQuest quest;
    quest.Id = "Q";
    // Copies the row on each call, so the checks do not hold on to a pointer into the table.
    const auto bossRow = [] { return *data::Master<data::EnemyMasterData>().Get("EN_LampWhale"); };
    const auto own = world::EventEntryParam::FromMaster(bossRow().BI.EventParam).EventName;
    // Without a hard quest the boss keeps the event named in its own row; the quest is given to
    // the manager only afterwards.
    EXPECT_EQ(manager->CreateOverrideBossAIParam(bossRow()).EventName, own);
    ::test::Await(manager->Initialize({}, 3, false, &quest, {}));
    for (const auto& each : cases) {
        // Sets the kind on all skills at once, so it does not matter which of them the boss uses.
        data::LoadWorldRows<data::SkillMasterData>(
            "skills", [&](data::Skill& row) { row.SkillKindString = each.kind; });
        EXPECT_EQ(manager->CreateOverrideBossAIParam(bossRow()).EventName, each.ai);
    }
    // The quest is still in force, yet an ordinary enemy keeps its own event.
    const auto& mob = *data::Master<data::EnemyMasterData>().Get("EN_MossHare");
    EXPECT_EQ(manager->CreateOverrideBossAIParam(mob).EventName,
              world::EventEntryParam::FromMaster(mob.BI.EventParam).EventName);
}

}  // namespace
}  // namespace game::battle
