#pragma once

#include "data/view/SessionRecords.h"
#include "platform/object/Implements.h"

namespace game::data {

// Hands over what one scene leaves for the next.
class GameSessionStore final : public Object, public Implements<IGameSessionStore> {
public:
    std::shared_ptr<SessionResult> SessionResultInfo() const override { return _slots.result; }
    std::shared_ptr<const data::SessionInGame> SessionInGame() const override { return _slots.inGame; }
    std::shared_ptr<const data::SessionResumeDungeon> SessionResumeDungeon() const override {
        return _slots.resumeDungeon;
    }
    std::shared_ptr<const data::SessionResumeDuelBattle> SessionResumeDuelBattle() const override {
        return _slots.resumeDuelBattle;
    }
    std::shared_ptr<const data::SessionDuelBattleResult> SessionDuelBattleResult() const override {
        return _slots.duelBattleResult;
    }
    std::shared_ptr<const data::SessionRewardScenario> SessionRewardScenario() const override {
        return _slots.rewardScenario;
    }
    void SetSession(SessionResult session) override { Put(_slots.result, std::move(session)); }
    void SetSession(data::SessionInGame session) override { Put(_slots.inGame, std::move(session)); }
    void SetSession(data::SessionResumeDungeon session) override {
        Put(_slots.resumeDungeon, std::move(session));
    }
    void SetSession(data::SessionResumeDuelBattle session) override {
        Put(_slots.resumeDuelBattle, std::move(session));
    }
    void SetSession(data::SessionDuelBattleResult session) override {
        Put(_slots.duelBattleResult, std::move(session));
    }
    void SetSession(data::SessionRewardScenario session) override {
        Put(_slots.rewardScenario, std::move(session));
    }
    void Remove() override { _slots = {}; }

private:
    template <class T, class Session>
    static void Put(std::shared_ptr<T>& slot, Session session) {
        slot = std::make_shared<Session>(std::move(session));
    }

    struct Slots {
        std::shared_ptr<SessionResult> result;
        std::shared_ptr<const data::SessionInGame> inGame;
        std::shared_ptr<const data::SessionResumeDungeon> resumeDungeon;
        std::shared_ptr<const data::SessionResumeDuelBattle> resumeDuelBattle;
        std::shared_ptr<const data::SessionDuelBattleResult> duelBattleResult;
        std::shared_ptr<const data::SessionRewardScenario> rewardScenario;
    };
    Slots _slots;
};

// Which dungeon the last battle has cleared.
class GameResultHolder final : public Object {
public:
    const std::string& CurrentClearedUserDungeonId() const { return _currentClearedUserDungeonId; }
    void SetCurrentClearedUserDungeonId(std::string id) { _currentClearedUserDungeonId = std::move(id); }
    void DataClear() { _currentClearedUserDungeonId.clear(); }

private:
    std::string _currentClearedUserDungeonId;
};

}  // namespace game::data
