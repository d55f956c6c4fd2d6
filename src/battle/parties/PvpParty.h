/*
 * Gives a duel its own party controller and makes another player's formation readable through the
 * interface used for user party formations. The controller replaces the frame step, the auto-skill
 * setting and the battle synchronisation of PartyBaseController, and keeps the logger handed to it
 * through SetInGameLogger. The model answers leader and total rank from stored fields, while specs
 * and ornament buffs are asked for with a diorama set.
 */
#pragma once

#include "battle/flow/InGameLogger.h"
#include "battle/parties/Party.h"

namespace game::battle {

// One side of a duel. Nobody stages the death of whoever falls last.
class PvpPartyController final : public PartyBaseController {
public:
    void SetInGameLogger(Ptr<IReadOnlyInGameLogger> inGameLogger) { _inGameLogger = std::move(inGameLogger); }
    void UpdateScene() override;
    Ref<battle::AutoSkillSelectSetting> AutoSkillSelectSetting() const override;

protected:
    void OnBattleSynchronization(UserCharacterController& controller,
                                 const Ptr<UserCharacterController>& battleController) override;

private:
    Ptr<IReadOnlyInGameLogger> _inGameLogger;
};

// Another player's team.
class FriendFormationModel final : public Object, public Implements<IUserPartyFormationModel> {
public:
    FriendFormationModel(data::UserFriendFormation userFriendFormation,
                         Ref<world::ExplorerPowerBuffs> explorerPowerBuffs, const data::MstConst& mstConst);

    const data::Diorama& Diorama() const override;
    // The reference points into this model, so it must not be kept longer than the model itself.
    const UserPartyCharacterModel& Leader() const override { return _leader; }
    int TotalRank() const override { return _totalRank; }
    std::vector<CharacterSpec> QueryCharacterSpecs(
        const world::IDioramaSetPresenter& dioramaSet) const override;
    std::vector<OrnamentSpec> GetOrnamentBuffAndDioramaElements(
        const world::IDioramaSetPresenter& dioramaSet) const override;
    Vector3 Forward() const override { return {0, 0, -1}; }  // towards the player
    std::vector<std::string> GetDiscoverySkillIds() const override { return {}; }

private:
    UserPartyCharacterModel ModelOf(const data::UserFriendCharacter& character, int index) const;

    data::UserFriendFormation _userFriendFormation;
    Ref<world::ExplorerPowerBuffs> _explorerPowerBuffs;
    float _defeatTensionNum;
    float _initialSkillCoolDownRate;
    // Members are initialised in the order they are declared, so this one can be built from the
    // four above it, but not from _totalRank below.
    UserPartyCharacterModel _leader;
    int _totalRank = 0;
};

}  // namespace game::battle
