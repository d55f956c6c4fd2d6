/*
 * Gives a party in a battle between players its own rules, and turns the opponent's saved
 * formation into what the battle works with. On each update the party checks whether all its
 * members are dead and marks the last to fall. FriendFormationModel reads its constants, leader
 * and total rank when it is built, and makes the character and ornament specs when asked. ModelOf
 * is the one place where a saved character becomes a battle model, for the leader as for the rest.
 */
#include "battle/parties/PvpParty.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/user/StatusCalculators.h"

namespace game::battle {

void PvpPartyController::UpdateScene() {
    const auto members = GetControllers();
    // A party without members also counts as over, since all_of is true for an empty range, but
    // then the search below finds nobody to mark.
    const bool isOver = std::ranges::all_of(members, [](const Member& member) {
        return member->IsCharacterStateFlag(CharacterStateFlag::_DeadAll);
    });
    if (isOver && _inGameLogger) {
        const auto last = Cast<PvpCharacterController>(_inGameLogger->GetLastDeadUserCharacter());
        // The last character to die may belong to the other party, so the mark is given only to a
        // member of this one. It is set again on each update while the party is dead, and before
        // the base class updates.
        if (last && std::ranges::find(members, Member(last)) != members.end())
            last->SetIsPartyEliminated(true);
    }
    PartyBaseController::UpdateScene();
}

void PvpPartyController::OnBattleSynchronization(UserCharacterController& controller,
                                                 const Ptr<UserCharacterController>& battleController) {
    // A member whose target is no character is left out, so the base class does not synchronize a
    // fight without a foe.
    if (GetCharacterController(controller.CurrentTarget()))
        PartyBaseController::OnBattleSynchronization(controller, battleController);
}

Ref<AutoSkillSelectSetting> PvpPartyController::AutoSkillSelectSetting() const {
    // Written with battle:: because the method hides the type of the same name.
    return New<battle::AutoSkillSelectSetting>(1.0f, 1.0f, false);
}

FriendFormationModel::FriendFormationModel(data::UserFriendFormation userFriendFormation,
                                           Ref<world::ExplorerPowerBuffs> explorerPowerBuffs,
                                           const data::MstConst& mstConst)
    : _userFriendFormation(std::move(userFriendFormation)),
      _explorerPowerBuffs(std::move(explorerPowerBuffs)),
      _defeatTensionNum(
          mstConst.GetValueFloat(data::MstConstKeyDef::PVP_CHARACTER_DEFEAT_REWARD_TENSION_NUM)),
      _initialSkillCoolDownRate(
          mstConst.GetValueFloat(data::MstConstKeyDef::PVP_INITIAL_SKILL_COOLDOWN_TIME)) {
    // Done in the body because ModelOf reads the members set in the list above. Without a leader,
    // _leader is left as it was.
    if (const auto* leader = _userFriendFormation.Leader()) _leader = ModelOf(*leader, 0);
    for (const auto& character : _userFriendFormation.UserCharacters) {
        // Empty places add nothing: ranks 3, none and 5 add 8.
        if (character) _totalRank += character->Rank;
    }
}

UserPartyCharacterModel FriendFormationModel::ModelOf(const data::UserFriendCharacter& character,
                                                      int index) const {
    // Shared by all models and raised with each one, so ids differ even for the same character.
    // The leader gets one id here from the constructor and another from QueryCharacterSpecs, such
    // as endings 0 and 1, so ids cannot show that two models are the same character.
    static int s_uuidNum = 0;
    const auto& row = character.MasterData();
    const auto& skills = data::Master<data::SkillMasterData>();
    const auto status = character.CharacterStatusCalculator();
    UserPartyCharacterModel model;
    model.UniqueId = row.CharacterId + "_unique_id_" + std::to_string(s_uuidNum++);
    model.MasterData = &row;
    model.CharacterVariant = character.CharacterVariant();
    model.ElementType = character.ElementType;
    model.Rank = character.Rank;
    model.Level = character.Level;
    model.CharacterRadius = row.CharacterRadius;
    model.SkillMasterData = skills.Get(character.SkillId);
    model.SpecialSkillMasterData = skills.Get(row.SpecialSkillId());
    model.ColorFlag = character.ColorFlag;
    model.PlacementIndex = index;
    model.CharacterGroupFlag = CharacterGroupFlag::Friend;
    model.DefeatRewardTensionNum = _defeatTensionNum;
    model.ExplorerPowerBuffs = _explorerPowerBuffs;
    model.InitialSkillCoolDownRate = _initialSkillCoolDownRate;
    model.CalcMaxHP = status.CalcMaxHP();
    model.CalcAttack = status.CalcAttack();
    model.CalcDefense = status.CalcDefense();
    model.CalcWisdom = status.CalcWisdom();
    model.CalcLuck = status.CalcLuck();
    model.CalcSpeed = status.CalcSpeed();
    return model;
}

const data::Diorama& FriendFormationModel::Diorama() const {
    const auto* leader = _userFriendFormation.Leader();
    // Without a leader the shared empty diorama is returned, so callers need no test for null.
    return leader ? leader->DioramaMasterData() : data::Diorama::Empty;
}

std::vector<IUserPartyFormationModel::CharacterSpec> FriendFormationModel::QueryCharacterSpecs(
    const world::IDioramaSetPresenter& dioramaSet) const {
    std::vector<CharacterSpec> specs;
    const auto anchors = dioramaSet.Anchors();
    const auto& places = _userFriendFormation.UserCharacters;
    for (size_t i = 0; i < places.size(); ++i) {
        // Empty places are skipped but keep their number, because anchors and elements are looked
        // up by place. With places 0 and 2 filled there are two specs, and the second uses anchor
        // 2, element 2 and PlacementIndex 2. Only place 0 makes a leader, so if it is empty all
        // specs are plain members.
        if (!places[i]) continue;
        specs.push_back({ModelOf(*places[i], static_cast<int>(i)),
                         i == 0 ? PlayerType::Leader : PlayerType::Member, anchors.at(i),
                         dioramaSet.MasterData().EElements().at(i)});
    }
    return specs;
}

std::vector<IUserPartyFormationModel::OrnamentSpec> FriendFormationModel::GetOrnamentBuffAndDioramaElements(
    const world::IDioramaSetPresenter& dioramaSet) const {
    std::vector<OrnamentSpec> specs;
    const auto& places = _userFriendFormation.UserOrnaments;
    for (size_t i = 0; i < places.size(); ++i) {
        // As with the characters, a gap gives no spec, and the ornaments after it still take the
        // element of their own place.
        if (!places[i]) continue;
        specs.push_back({{data::IUserRawOrnamentBuff(*places[i]), places[i]->Level},
                         dioramaSet.MasterData().EElements().at(i)});
    }
    return specs;
}

}  // namespace game::battle
