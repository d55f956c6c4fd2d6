/*
 * A stage for playing skills with a real manager and resolver, while the rows come from maps in
 * memory. A test adds nodes and rows, lets the hero use the skill, and runs frames by hand. The
 * callbacks write into `told`, warnings gather in the rows, and `ExpectAtRest` looks for anything
 * the skill has left behind. The destructor disposes of the manager first and then runs a few
 * frames, so that its remains can go while the scene still stands.
 */
#pragma once

#include <map>

#include "battle/skills/SkillBehaviorResolver.h"
#include "battle/skills/SkillManager.h"
#include "data/rows/SkillBehaviorRows.h"
#include "data/rows/SkillRows.h"
#include "platform/scene/EngineScene.h"
#include "tests/battle/units/TestCharacter.h"

namespace game::battle {

// Skills of real characters on a small floor, by rows that a test writes.
class FieldStage : public CharacterFixture {
protected:
    // `Add` is static and touches no member, so it can be called while the members are still being
    // built.
    FieldStage() : hero(Add({0, 0, 0}, TargetType::Player)) {
        // The same rows are passed three times: as the sequences, as the behaviours and as the
        // logger.
        manager = New<SkillManager>(AppTask({}, battle.Token()), rows, rows, resolver, nullptr, rows);
    }
    ~FieldStage() override {
        manager->Dispose();
        RunFrames(3);
    }

    // With a body.
    static Ptr<TestCharacter> Add(const Vector3& position, TargetType type = TargetType::Enemy) {
        const auto character = TestCharacter::Create(position, type);
        character->GetSceneObject()->SetLayer(Layers::Character);
        // The model is a child at the local origin, the state that `ExpectAtRest` wants to find
        // again.
        character->SetModel(SceneObject::Create("Model", character->GetSceneObject()));
        return character;
    }
    // Thirty frames make one second. The characters are updated first and the frame loop runs
    // after them.
    void RunFrames(int count) {
        for (; count > 0; --count) {
            for (const auto& character : characters) {
                if (character) character->UpdateScene();
                // Asked again, because a character can be gone after its own update.
                if (character) character->PostUpdateScene();
            }
            FrameLoop::RunFrame(1.0f / 30);
        }
    }

    // Answers lookups from what the test has written and keeps what is logged, so a test can read
    // both sides in one place.
    class Rows final
        : public Object,
          public Implements<ISkillSequenceMasterManager, ISkillBehaviorMasterManager, ISkillManagerLogger> {
    public:
        std::vector<data::SkillSequenceGroup> groups;
        std::map<std::string, data::SkillObjectActionBehavior> actions;
        std::map<std::string, data::SkillCharacterMoveBehavior> moves;
        std::map<std::string, data::SkillAdditionalVisualBehavior> visuals;
        std::map<std::string, data::SkillBehaviorVisual> looks;
        // Every action from `AddAction` uses this effect. A test that wants damage sets its power
        // first.
        std::map<std::string, data::SkillObjectActionEffect> effects{{"hit", {.ActionEffectId = "hit"}}};
        std::vector<std::string> warnings;

        const data::SkillSequence* GetSkillSequence(const std::string&) override { return &_sequence; }
        // The id is ignored, so all nodes belong to the one sequence. The pointers lead into the
        // vector and become invalid when it grows, so nodes are to be added before the skill is
        // used.
        std::vector<const data::SkillSequenceGroup*> GetSkillSequenceGroups(const std::string&) override {
            std::vector<const data::SkillSequenceGroup*> all;
            for (const auto& group : groups) all.push_back(&group);
            return all;
        }
        const data::SkillCharacterMoveBehavior* GetCharacterMoveBehavior(const std::string& id) override {
            return Find(moves, id);
        }
        const data::SkillObjectActionBehavior* GetSkillObjectActionBehavior(const std::string& id) override {
            return Find(actions, id);
        }
        const data::SkillObjectActionEffect* GetSkillObjectActionEffect(const std::string& id) override {
            return Find(effects, id);
        }
        std::vector<data::SkillObjectActionEffectFilter> GetSkillObjectObjectActionEffectFilters(
            const std::string&) override {
            return {};
        }
        const data::SkillAdditionalVisualBehavior* GetSkillAdditionalVisualBehavior(
            const std::string& id) override {
            return Find(visuals, id);
        }
        const data::SkillBehaviorVisual* GetSkillBehaviorVisual(const std::string& id) override {
            return Find(looks, id);
        }
        void Log(SkillSystemLogCategoryType, SkillSystemLogLevelType, const std::string&,
                 const std::string& log) override {
            // Category and level are dropped, so any logged line counts as a warning here,
            // whatever its level.
            warnings.push_back(log);
        }
        void LifeCycleLog(SkillSystemLogLifeCycleType, const std::string&, const std::string&) override {}

    private:
        template <class Row>
        static const Row* Find(const std::map<std::string, Row>& all, const std::string& id) {
            // An unknown id gives null, as for a missing row. Entries of a map do not move when
            // others are added, so a pointer to a row stays good until that row is erased.
            const auto found = all.find(id);
            return found == all.end() ? nullptr : &found->second;
        }
        data::SkillSequence _sequence{"S", 0, 0};
    };

    // Each behaviour is a node of its own name, and begins with the skill unless it watches another.
    void AddNode(const std::string& id, data::SkillBehaviorType type,
                 data::SkillSequenceStartConditionTriggerType trigger = {}, const std::string& watched = {},
                 const std::string& endWatched = {}) {
        auto& group = rows->groups.emplace_back();
        // The id serves as the name of the node and as the id of the behaviour it fires, which is
        // why an action can be watched by the name of its row.
        group.StartCondition = {id, trigger, watched, 0, 0, type, id, 0, 0};
        group.EndCondition = {endWatched};
    }
    data::SkillObjectActionBehavior& AddAction(const std::string& id,
                                               data::SkillSequenceStartConditionTriggerType trigger = {},
                                               const std::string& watched = {}) {
        AddNode(id, data::SkillBehaviorType::ObjectAction, trigger, watched);
        // Using an id twice adds a second node, but both share this one row.
        auto& action = rows->actions[id];
        action.ObjectActionId = id;
        action.ActionEffectIds = {"hit"};
        action.Shape.ShapeType = data::SkillObjectActionShapeType::Circle;
        action.Shape.ShapeValues.Value = {0.5f};
        return action;
    }
    data::SkillBehaviorVisual& AddLook(const std::string& id, data::SkillBehaviorVisualizerType type,
                                       data::SkillValues values) {
        // Writes a row and no node: a look is shown when a behaviour names it by `VisualId`. The
        // same id again overwrites its visualizer and values.
        auto& look = rows->looks[id];
        look.VisualId = id;
        look.Visual.Effect.VisualizerType = type;
        look.Visual.Effect.VisualizerValues = std::move(values);
        return look;
    }

    // Towards +z, 10 away. False when it did not start.
    bool Use(const SkillRangeResult& range = {Vector3(), Vector3(0, 0, 10)}) {
        // Each use starts a fresh report, so `told` never mixes two of them.
        told.clear();
        data::Skill skill;
        skill.SkillId = "Skill";
        skill.Sequences.push_back({data::SelectSequenceType::None, "S", "", "", ""});
        // The first callback adds the result and a space, the second the number of targets. A use
        // that goes well with two targets therefore reads "Completed ", and later "Completed hits
        // 2".
        manager->Execute(
            hero, skill, range, [this](const auto& result) { told += EnumText(result.ResultType) + " "; },
            [this](const auto& result) { told += "hits " + std::to_string(result.HitTargets.size()); }, 0);
        // Goes by what was reported inside `Execute`. A skill that has started and is not over yet
        // has told nothing so far and counts as true.
        return !told.starts_with("Failed");
    }
    // Nothing of the skill is left, on the hero or in the scene.
    void ExpectAtRest(const std::string& what) {
        EXPECT_FALSE(hero->IsInSkill()) << what;
        EXPECT_FALSE(hero->IsInvincible()) << what;
        // A look may take the model away from its character or shift it, so parent and place are
        // both checked.
        EXPECT_EQ(hero->Model()->Parent(), hero->GetSceneObject()) << what;
        EXPECT_EQ(hero->Model()->GetTransform()->LocalPosition(), Vector3()) << what;
        EXPECT_FALSE(hero->BaseAIController()->IsStopDefaultMove()) << what;
        EXPECT_FALSE(hero->BaseAIController()->HasPriorityMoveStrategy()) << what;
        EXPECT_FALSE(FindFirst<ISkillBehaviorExecutor>(true)) << what;
    }

    CancellationTokenSource battle;
    Ref<Rows> rows = New<Rows>();
    Ref<SkillBehaviorResolver> resolver = New<SkillBehaviorResolver>();
    Ref<SkillManager> manager;
    Ptr<TestCharacter> hero;
    // Declared after `hero`, from which it is filled. `Add` does not enter anybody here, so
    // targets are not updated by `RunFrames` and stay where a test puts them.
    std::vector<Ptr<TestCharacter>> characters{hero};
    std::string told;
};

}  // namespace game::battle
