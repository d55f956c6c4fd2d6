#include "battle/parties/PartyFormationModel.h"

#include "data/master/ConstAccessors.h"
#include "data/records/UserCharacter.h"
#include "data/rows/SkillRows.h"
#include "data/user/UserDataManager.h"

namespace game::battle {

namespace {

// A lost one counts as empty.
template <class Data>
const auto& OwnedCopy(const Data& data, const std::string& uniqueId) {
    const auto copy = data.Get(uniqueId);
    return copy ? *copy : std::decay_t<decltype(*copy)>::Empty;
}

}  // namespace

UserPartyCharacterModel UserPartyCharacterModel::From(const data::UserCharacter& character) {
    UserPartyCharacterModel model;
    model.UniqueId = character.Id;
    model.MasterData = &character.MasterData();
    model.CharacterVariant = character.CharacterVariant();
    model.ElementType = character.ElementType;
    model.Rank = character.Rank;
    model.Level = character.Level;
    model.CharacterRadius = character.CharacterRadius();
    model.SkillMasterData = &character.SkillMasterData();
    model.SpecialSkillMasterData = &character.SpecialSkillMasterData();
    model.ColorFlag = character.ColorFlag;
    model.CalcMaxHP = character.CalcMaxHP();
    model.CalcAttack = character.CalcAttack();
    model.CalcDefense = character.CalcDefense();
    model.CalcWisdom = character.CalcWisdom();
    model.CalcLuck = character.CalcLuck();
    model.CalcSpeed = character.CalcSpeed();
    return model;
}

PlayerPartyFormationModel::PlayerPartyFormationModel(const data::MstConst& mstConst,
                                                     Ref<world::ExplorerPowerBuffs> explorerPowerBuffs,
                                                     float initialSkillCoolDownRate,
                                                     data::UserFormation userFormation,
                                                     Ptr<IDiscoverySkillSearcher> discoverySkillSearcher)
    : _userFormation(std::move(userFormation)),
      _defeatTensionNum(
          mstConst.GetValueFloat(data::MstConstKeyDef::PVP_CHARACTER_DEFEAT_REWARD_TENSION_NUM)),
      _initialSkillCoolDownRate(initialSkillCoolDownRate),
      _explorerPowerBuffs(std::move(explorerPowerBuffs)),
      _discoverySkillSearcher(std::move(discoverySkillSearcher)),
      _leader(CharacterAt(0)) {
    const auto& places = _userFormation.Placements();
    for (size_t i = 0; i < places.size(); ++i) {
        if (places[i].IsCharacter()) _totalRank += CharacterAt(static_cast<int>(i)).Rank;
    }
}

UserPartyCharacterModel PlayerPartyFormationModel::CharacterAt(int index) const {
    const auto& characters = data::UserDataManager::Instance()->UserCharacterData;
    auto model =
        UserPartyCharacterModel::From(OwnedCopy(characters, _userFormation.Get(index).TargetUniqueId));
    model.PlacementIndex = index;
    model.DefeatRewardTensionNum = _defeatTensionNum;
    model.ExplorerPowerBuffs = _explorerPowerBuffs;
    model.InitialSkillCoolDownRate = _initialSkillCoolDownRate;
    return model;
}

const data::Diorama& PlayerPartyFormationModel::Diorama() const {
    const auto& characters = data::UserDataManager::Instance()->UserCharacterData;
    return OwnedCopy(characters, _userFormation.Leader().TargetUniqueId).DioramaMasterData();
}

std::vector<IUserPartyFormationModel::CharacterSpec> PlayerPartyFormationModel::QueryCharacterSpecs(
    const world::IDioramaSetPresenter& dioramaSet) const {
    std::vector<CharacterSpec> specs;
    const auto anchors = dioramaSet.Anchors();
    const auto& places = _userFormation.Placements();
    for (size_t i = 0; i < places.size(); ++i) {
        if (!places[i].IsCharacter()) continue;
        specs.push_back({CharacterAt(static_cast<int>(i)), i == 0 ? PlayerType::Leader : PlayerType::Member,
                         anchors.at(i), dioramaSet.MasterData().EElements().at(i)});
    }
    return specs;
}

std::vector<IUserPartyFormationModel::OrnamentSpec>
PlayerPartyFormationModel::GetOrnamentBuffAndDioramaElements(
    const world::IDioramaSetPresenter& dioramaSet) const {
    std::vector<OrnamentSpec> specs;
    const auto& ornaments = data::UserDataManager::Instance()->UserOrnamentData;
    const auto& places = _userFormation.Placements();
    for (size_t i = 0; i < places.size(); ++i) {
        if (!places[i].IsOrnament()) continue;
        const auto& ornament = OwnedCopy(ornaments, places[i].TargetUniqueId);
        specs.push_back({{data::IUserRawOrnamentBuff(ornament), ornament.Level},
                         dioramaSet.MasterData().EElements().at(i)});
    }
    return specs;
}

std::vector<std::string> PlayerPartyFormationModel::GetDiscoverySkillIds() const {
    std::vector<std::string> ids;
    if (!_discoverySkillSearcher) return ids;
    for (const auto* skill : _discoverySkillSearcher->SearchDiscoverySkill(_userFormation))
        ids.push_back(skill->Id);
    return ids;
}

}  // namespace game::battle
