#pragma once

#include "framework/async/AsyncFlow.h"
#include "platform/object/Implements.h"
#include "script/story/StoryRunner.h"

// What most commands of a story are made of.
namespace game::script {

// Done at once.
class StoryStep : public Object, public Implements<ICommand> {
public:
    Task<bool> Execute(Ptr<CallStack> callStack, Ptr<StoryContext> context, StoryRunnerMode) override {
        Act(*callStack, *context);
        co_return false;
    }
    virtual void Act(CallStack& story, const StoryContext& context) = 0;
};

// Takes a while, and the story waits for it when the line says so.
template <class Presenter>
class Motion : public Object, public Implements<ICommand>, public IAsyncCommand {
public:
    Task<bool> Execute(Ptr<CallStack> callStack, Ptr<StoryContext> context, StoryRunnerMode) final {
        const auto presenter = context->template Resolve<Presenter>();
        if (!presenter) co_return false;
        Story = callStack;
        Context = context;
        auto motion = Play(*presenter);
        if (ProceedInSameFrame)
            AsyncFlow::Run(WithWarning(std::move(motion)));
        else
            co_await std::move(motion);
        co_return false;
    }

protected:
    virtual Task<> Play(Presenter& presenter) = 0;

    Ptr<CallStack> Story;
    Ptr<StoryContext> Context;
};

inline std::string NameKey(const std::string& id) { return "talk_name_" + id; }  // of an actor's name

}  // namespace game::script
