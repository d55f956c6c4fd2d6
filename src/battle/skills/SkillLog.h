/*
 * Carries the log lines of the skill system from the code that writes them to one sink.
 * SkillSystemLogger is the writer's side: its short methods fix the category and level and pass
 * the text on with the logger's prefix. ISkillManagerLogger is the receiving side, and
 * SkillManagerLogger is a sink that drops everything.
 */
#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/object/Object.h"
#include "platform/record/Enum.h"

namespace game::battle {

ENUM(SkillSystemLogCategoryType, System, MasterData, Context, Other);
ENUM(SkillSystemLogLevelType, Info, Warn, Error);
ENUM(SkillSystemLogLifeCycleType, Start, End, Cancel, Waiting, WaitDone, Event);

// Where all lines of the skill system go.
struct ISkillManagerLogger {
    virtual ~ISkillManagerLogger() = default;
    // The prefix comes apart from the text, so a sink decides itself how to join them.
    virtual void Log(SkillSystemLogCategoryType categoryType, SkillSystemLogLevelType logLevelType,
                     const std::string& prefix, const std::string& log) = 0;
    virtual void LifeCycleLog(SkillSystemLogLifeCycleType lifeCycleType, const std::string& prefix,
                              const std::string& log) = 0;
};

// The battle's: it wants none of them.
class SkillManagerLogger final : public Object, public Implements<ISkillManagerLogger> {
public:
    // The writer tests only whether there is a sink, not whether it wants the line, so the texts
    // dropped here have been built all the same.
    void Log(SkillSystemLogCategoryType, SkillSystemLogLevelType, const std::string&,
             const std::string&) override {}
    void LifeCycleLog(SkillSystemLogLifeCycleType, const std::string&, const std::string&) override {}
};

// Writes with a prefix that tells the way to whoever writes. Without a sink it writes nothing.
class SkillSystemLogger {
public:
    SkillSystemLogger() = default;
    explicit SkillSystemLogger(Ptr<ISkillManagerLogger> skillManagerLogger, std::string prefix = {})
        : _skillManagerLogger(std::move(skillManagerLogger)), _prefix(std::move(prefix)) {}

    // The new logger shares the sink and leaves this one unchanged. Scope "b" under prefix "a"
    // gives "a/b"; under an empty prefix it gives "/b", with the slash in front.
    SkillSystemLogger GetSubScope(const std::string& scope) const {
        return SkillSystemLogger(_skillManagerLogger, _prefix + "/" + scope);
    }

    void LogError(SkillSystemLogCategoryType category, const std::string& log) const {
        Log(category, SkillSystemLogLevelType::Error, log);
    }
    void LogWarn(SkillSystemLogCategoryType category, const std::string& log) const {
        Log(category, SkillSystemLogLevelType::Warn, log);
    }
    void LogInfo(SkillSystemLogCategoryType category, const std::string& log) const {
        Log(category, SkillSystemLogLevelType::Info, log);
    }
    void SystemError(const std::string& log) const { LogError(SkillSystemLogCategoryType::System, log); }
    void SystemInfo(const std::string& log) const { LogInfo(SkillSystemLogCategoryType::System, log); }
    void MasterDataWarn(const std::string& log) const {
        LogWarn(SkillSystemLogCategoryType::MasterData, log);
    }
    void ContextError(const std::string& log) const { LogError(SkillSystemLogCategoryType::Context, log); }
    void ContextWarn(const std::string& log) const { LogWarn(SkillSystemLogCategoryType::Context, log); }
    // Life cycle lines have a way of their own to the sink, with neither category nor level, so
    // they don't pass through Log.
    void LifeCycle(SkillSystemLogLifeCycleType lifeCycleType, const std::string& log) const {
        if (_skillManagerLogger) _skillManagerLogger->LifeCycleLog(lifeCycleType, _prefix, log);
    }

private:
    // The methods for a category or level all end here, so this one test for a missing sink covers
    // them.
    void Log(SkillSystemLogCategoryType category, SkillSystemLogLevelType level,
             const std::string& log) const {
        if (_skillManagerLogger) _skillManagerLogger->Log(category, level, _prefix, log);
    }

    Ptr<ISkillManagerLogger> _skillManagerLogger;
    std::string _prefix;
};

}  // namespace game::battle
