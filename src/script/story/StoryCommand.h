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

namespace platform {
class Sprite;
}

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

private:
    std::map<const platform::Type*, std::any> _container;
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

// The pictures that lie over a story.
struct IImageContainer {
    virtual ~IImageContainer() = default;
    std::function<void()> OnDestroyAction;
};
struct IImagePresenter {
    virtual ~IImagePresenter() = default;
    // Hidden until it is shown.
    virtual void RegisterNewImage(const std::string& id, Ref<Sprite> image,
                                  std::function<void()> completion) = 0;
    virtual Ptr<IImageContainer> GetImageContainer(const std::string& id) = 0;
};

}  // namespace game::script
