#pragma once

#include <algorithm>

#include "framework/settings/AnimationParam.h"
#include "platform/object/Implements.h"
#include "world/models/IMotionPresenter.h"

namespace game::battle {

// Plays nothing.
struct SilentMotions : Object, Implements<world::IMotionPresenter> {
    using IMotionPresenter::PlayMotion;
    using IMotionPresenter::SetMotionTrigger;
    using IMotionPresenter::WaitMotion;
    using IMotionPresenter::WaitPlayMotion;
    world::PlayMotionResult PlayMotion(int, const Condition&, int, Priority) override { return {}; }
    world::PlayMotionResult PlayMotion(const world::PlayMotionInfos&, Priority) override { return {}; }
    Task<> WaitMotion(int, int, float, std::string, Priority) override { return {}; }
    Task<> WaitMotionCompletionWithTimeout(int, float, int, std::string, Priority) override { return {}; }
    Task<> WaitMotion(const world::PlayMotionInfos&, float, std::string, Priority) override { return {}; }
    Task<world::PlayMotionResult> WaitPlayMotion(int, const Condition&, int, float, std::string,
                                                 Priority) override {
        co_return world::PlayMotionResult::Executed;
    }
    Task<> WaitPlayMotion(const world::PlayMotionInfos&, float, std::string, Priority) override { return {}; }
    world::PlayMotionResult SetMotionTrigger(int, const Condition&, Priority) override { return {}; }
    void ResetMotionTrigger(int) override {}
    bool UpdateMotionSpeed(float) override { return true; }
    AutoReleaseHandle AutoReleaseAlwaysAnimate() override { return nullptr; }
    AutoReleaseHandle AutoReleaseLock(Priority) override { return nullptr; }
    bool IsActive() const override { return true; }
    void SetActive(bool) override {}
    AnimatorStateInfo GetCurrentMotionStateInfo(int, int) const override { return {}; }
};

// Knows the names of what it should have played, each with its priority if it had one.
struct MotionRecorder final : SilentMotions {
    std::vector<std::string> played;
    bool HasPlayed(const std::string& name) const { return std::ranges::find(played, name) != played.end(); }

    using SilentMotions::PlayMotion;
    using SilentMotions::WaitPlayMotion;
    world::PlayMotionResult PlayMotion(int hash, const Condition&, int, Priority priority) override {
        Note(hash, priority);
        return world::PlayMotionResult::Executed;
    }
    world::PlayMotionResult PlayMotion(const world::PlayMotionInfos& infos, Priority priority) override {
        for (const auto& info : *infos) Note(info.NameHash, priority);
        return world::PlayMotionResult::Executed;
    }
    Task<world::PlayMotionResult> WaitPlayMotion(int hash, const Condition&, int, float, std::string,
                                                 Priority priority) override {
        Note(hash, priority);
        co_return world::PlayMotionResult::Executed;
    }

private:
    void Note(int hash, Priority priority) {
        using A = AnimationParam;
        static const std::pair<int, const char*> c_names[] = {{A::AnimatorHash_Stun, "Stun"},
                                                              {A::AnimatorHash_DamageL, "DamageL"},
                                                              {A::AnimatorHash_DamageS, "DamageS"},
                                                              {A::AnimatorHash_PlayeDamage, "flash"},
                                                              {A::AnimatorHash_Idle, "Idle"}};
        const auto name = std::ranges::find(c_names, hash, [](const auto& each) { return each.first; });
        played.push_back((name == std::end(c_names) ? "other" : name->second) +
                         (priority ? std::to_string(*priority) : std::string()));
    }
};

}  // namespace game::battle
