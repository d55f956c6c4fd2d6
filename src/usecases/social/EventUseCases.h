#pragma once

#include "platform/container/Inject.h"
#include "remote/social/EventRemoteLogic.h"

namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ITutorialFreeTrigger;
}
namespace game::world {
class RotationDuelBattleHeldInfo;
struct IRotationDuelBattleHeldInfoGetter;
}  // namespace game::world

// The portals of events, their rankings and rewards. What waits for a handler gives none when the token was
// cancelled just as the answer came.
namespace game::usecases {

template <class Model>
Task<std::optional<Model>> Fetched(Ptr<remote::PrefetchHandler<Model>> handler, CancellationToken token) {
    auto model = co_await handler->Get(token);
    co_return token.IsCancellationRequested() ? std::nullopt : std::optional(std::move(model));
}

class RankingUseCase final : public Object {
public:
    Task<remote::RankingPostDefaultModel> Fetch(std::string eventSummaryId, CancellationToken token);
    Task<remote::RankingPostDefaultModel> FetchRotationDuelBattle(std::string autoNumberingEventId,
                                                                  CancellationToken token);
    Task<std::optional<remote::RankingPostDefaultModel>> Fetch(Ptr<remote::IRankingListHandler> handler,
                                                               CancellationToken token) {
        return Fetched(std::move(handler), std::move(token));
    }

private:
    Inject<remote::EventRemoteLogic> _remoteLogic;
};

class RaidPortalUseCase final : public Object {
public:
    Task<std::optional<remote::RaidEventPostDefaultModel>> Fetch(Ptr<remote::IRaidPortalHandler> handler,
                                                                 CancellationToken token) {
        return Fetched(std::move(handler), std::move(token));
    }
};

class DuelBattlePortalUseCase final : public Object {
public:
    Task<std::optional<remote::DuelBattlePostDefaultModel>> Fetch(
        Ptr<remote::IDuelBattlePortalHandler> handler, CancellationToken token) {
        return Fetched(std::move(handler), std::move(token));
    }
};

class HarvestFestivalPortalUseCase final : public Object {
public:
    Task<remote::HarvestFestivalEventPostDefaultModel> Fetch(std::string eventSummaryId,
                                                             CancellationToken token);

private:
    Inject<remote::EventRemoteLogic> _remoteLogic;
};

class EventRewardDialogUseCase final : public Object {
public:
    Task<remote::EventRewardDialogDefaultModel> EventReceiveSeasonRewardPost(std::string autoNumberingEventId,
                                                                             CancellationToken token);

private:
    Inject<remote::EventRemoteLogic> _remoteLogic;
};

class EventRewardListUseCase final : public Object {};

// Asks for the duel's portal and ranking ahead of time. A request that fails never answers: don't let a start
// wait for the setup.
class DuelBattleHandlerCache final : public Object {
public:
    // None before the first setup. Before duels are open to the player they ask nothing and never answer.
    Ptr<remote::IDuelBattlePortalHandler> DuelBattlePortalHandler() const { return _duelBattlePortalHandler; }
    Ptr<remote::IRankingListHandler> RankingListHandler() const { return _rankingListHandler; }

    Task<> SetupHandler(CancellationToken token);
    // Also when duels have opened meanwhile, and each day: it sells tickets anew.
    Task<> SetupHandlerIfNecessary(CancellationToken token);

private:
    bool HasAskedToday() const;

    Inject<world::IRotationDuelBattleHeldInfoGetter> _heldInfo;
    Inject<world::RotationDuelBattleHeldInfo> _season{Optional};
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<net::ITimeProvider> _timeProvider;
    Ref<remote::DuelBattlePortalHandler> _duelBattlePortalHandler;
    Ref<remote::RotationDuelBattleListHandler> _rankingListHandler;
    bool _hasAsked = false;
    DateTimeOffset _askedAt;
};

}  // namespace game::usecases
