#pragma once

#include <functional>
#include <vector>

#include "framework/Platform.h"
#include "framework/async/AppTask.h"
#include "platform/content/DataAsset.h"

// What the bridges to outside services have in common: a centre owns an agent for each service and calls them
// in the order in which it got them.
namespace game::services {

EXCEPTION(AgentNotFoundException, Exception);
EXCEPTION(AgentProfileNotFoundException, Exception);

template <class Agent>
class AgentTable {
public:
    // One agent a class; another one of the same throws ArgumentException.
    explicit AgentTable(std::vector<Ref<Agent>> agents) {
        for (auto& agent : agents) {
            if (!agent) throw ArgumentNullException("An agent is missing");
            if (Find(ClassOf(agent)))
                throw ArgumentException("There are two agents " + std::string(ClassOf(agent)->FullName()));
            _agents.push_back(std::move(agent));
        }
    }

    template <class T>
    Ptr<T> Get() const {
        const Ref<Agent>* agent = Find(&TypeOf<T>());
        if (!agent) throw AgentNotFoundException("T does not exists");
        return Ptr<T>(static_cast<T*>(dynamic_cast<T*>(agent->Get())));
    }

    template <class Call>
    void Each(Call call) const {
        const auto agents = _agents;
        for (const auto& agent : agents) call(*agent);
    }

    // Each begins when the one before has ended. The first failure ends the rest.
    using Step = std::function<Task<>(Agent&, CancellationToken)>;
    Task<> EachInTurn(Step step, CancellationToken cancellationToken) const {
        return Run(_agents, std::move(step), LinkedToken(cancellationToken));
    }

    // Cancelled with the given token and when the table is disposed.
    CancellationToken LinkedToken(const CancellationToken& cancellationToken) const {
        if (_isDisposed) throw ObjectDisposedException("The agents are gone");
        return CreateOptimizedLinkedToken(cancellationToken, _disposed.Token());
    }

    void Dispose() {
        if (std::exchange(_isDisposed, true)) return;
        Each([](Agent& agent) { agent.Dispose(); });
        _agents.clear();
        _disposed.Cancel();
    }

private:
    static const Type* ClassOf(const Ref<Agent>& agent) { return agent.GetLife()->type; }

    const Ref<Agent>* Find(const Type* type) const {
        for (const auto& agent : _agents) {
            if (ClassOf(agent) == type) return &agent;
        }
        return nullptr;
    }

    static Task<> Run(std::vector<Ref<Agent>> agents, Step step, CancellationToken token) {
        for (const auto& agent : agents) co_await step(*agent, token);
    }

    std::vector<Ref<Agent>> _agents;
    CancellationTokenSource _disposed;
    bool _isDisposed = false;
};

// The settings of one agent.
struct AgentProfileAsset : DataAsset {};

// The settings of a bridge's agents, one profile a class.
struct ProfileAsset : DataAsset {
    std::vector<Ref<AgentProfileAsset>> AgentProfiles;

    // None without one.
    template <class T>
    Ptr<T> GetAgentProfile() const {
        for (const auto& profile : AgentProfiles) {
            if (auto* found = dynamic_cast<T*>(profile.Get())) return Ptr<T>(found);
        }
        return nullptr;
    }
};

// Comes with the next frame; throws when there is none.
Task<Ref<Object>> LoadProfile(std::string path, const Type& type, CancellationToken cancellationToken);

}  // namespace game::services
