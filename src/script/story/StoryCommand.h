#pragma once

#include <any>
#include <functional>
#include <map>
#include <string>

#include "framework/Platform.h"
#include "platform/object/Object.h"
#include "platform/object/Type.h"
#include "platform/record/Enum.h"
#include "platform/task/Task.h"

// What the commands of a story know of the player that runs it.
namespace game::script {

ENUM(StoryRunnerMode, Manual, Auto, Fast);

class CallStack;

// What a scene offers its stories, each thing under its interface. Commands do without what isn't there.
class StoryContext final : public Object {
public:
    template <class T>
    void Bind(Ptr<T> instance) {
        _container[&platform::TypeOf<T>()] = std::move(instance);
    }
    // None when nothing is bound, or it has gone.
    template <class T>
    Ptr<T> Resolve() const {
        const auto found = _container.find(&platform::TypeOf<T>());
        return found == _container.end() ? nullptr : std::any_cast<Ptr<T>>(found->second);
    }

    // How something that the story has changed around it becomes what it was, for a story that is broken off.
    // None when the story has done so itself.
    void SetUndo(const std::string& name, std::function<void()> undo) { _undo[name] = std::move(undo); }
    bool HasUndo(const std::string& name) const { return _undo.contains(name); }
    void UndoAll();

private:
    std::map<const platform::Type*, std::any> _container;
    std::map<std::string, std::function<void()>> _undo;
};

// One step of a story. It is a record too: its class is named like the word in the scenario with "Command"
// behind, and the options of the line are its fields.
struct ICommand {
    virtual ~ICommand() = default;
    // The story goes on when the task ends; true ends the story instead.
    virtual Task<bool> Execute(Ptr<CallStack> callStack, Ptr<StoryContext> context, StoryRunnerMode mode) = 0;
};

// For commands that take a while. With the awaiter mark ":" before it the story waits for them.
struct IAsyncCommand {
    virtual ~IAsyncCommand() = default;
    bool ProceedInSameFrame = true;
};

// What a story needs beside its text, so that all of it can be loaded before.
enum class StoryAssetKind { Actor, Picture, Film };
struct StoryAsset {
    StoryAssetKind kind;
    std::string src;
    bool operator==(const StoryAsset&) const = default;
};
struct IAssetSourceCommand {
    virtual ~IAssetSourceCommand() = default;
    virtual StoryAsset Asset() const = 0;
};
struct ILabelCommand {
    virtual ~ILabelCommand() = default;
    virtual const std::string& Label() const = 0;  // to which others jump
};
struct IScenarioSourceCommand {
    virtual ~IScenarioSourceCommand() = default;
    virtual const std::string& Src() const = 0;  // of another scenario; empty for the own one
};

// A failure is reported, and the story goes on.
Task<> WithWarning(Task<> action);

}  // namespace game::script
