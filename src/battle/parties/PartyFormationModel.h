#pragma once

#include <optional>
#include <vector>

#include "battle/ai/CharacterAIControllers.h"
#include "battle/parties/CharacterGroup.h"
#include "battle/units/FormationBonuses.h"
#include "data/master/OrnamentBuffs.h"
#include "data/records/UserFormation.h"
#include "data/rows/CharacterRows.h"
#include "world/common/ExplorerPowerBuffs.h"
#include "world/models/IDioramaSetPresenter.h"

namespace game::data {
class MstConst;
struct UserCharacter;
struct UserFriendCharacter;
}  // namespace game::data

// A team as a battle needs it.
namespace game::battle {

// What a party member is made from, of the player's own or of an opponent's character.
struct UserPartyCharacterModel {
    std::string UniqueId;
    const data::Character* MasterData = &data::Character::Empty;
    data::CharacterVariant CharacterVariant;
    std::optional<EnumElementType> ElementType;
    int Rank = 0;
    int Level = 0;
    float CharacterRadius = 0;
    const data::Skill* SkillMasterData = nullptr;
    const data::Skill* SpecialSkillMasterData = nullptr;
    bool ColorFlag = false;
    int PlacementIndex = 0;
    battle::CharacterGroupFlag CharacterGroupFlag = battle::CharacterGroupFlag::Player;
    float DefeatRewardTensionNum = 0;                    // for whoever defeats it
    Ptr<world::IExplorerPowerBuffs> ExplorerPowerBuffs;  // may be none
    float InitialSkillCoolDownRate = 0;

    int64_t CalcMaxHP = 0;
    int CalcAttack = 0;
    int CalcDefense = 0;
    int CalcWisdom = 0;
    int CalcLuck = 0;
    int CalcSpeed = 0;

    EnumElementType GetElementType() const { return ElementType.value_or(EnumElementType::Unknown); }
    static UserPartyCharacterModel From(const data::UserCharacter& character);
};

struct UserPartyOrnamentModel {
    data::IUserRawOrnamentBuff OrnamentBuff;
    int Level = 0;
};

struct IUserPartyFormationModel {
    struct CharacterSpec {
        UserPartyCharacterModel Character;
        battle::PlayerType PlayerType = battle::PlayerType::Member;
        Ptr<world::IDioramaAnchorPresenter> Anchor;
        EnumElementType Element = EnumElementType::Unknown;  // of the place
    };
    struct OrnamentSpec {
        UserPartyOrnamentModel Ornament;
        EnumElementType Element = EnumElementType::Unknown;
    };

    virtual ~IUserPartyFormationModel() = default;
    virtual const data::Diorama& Diorama() const = 0;
    virtual const UserPartyCharacterModel& Leader() const = 0;
    virtual int TotalRank() const = 0;
    virtual std::vector<CharacterSpec> QueryCharacterSpecs(
        const world::IDioramaSetPresenter& dioramaSet) const = 0;
    virtual std::vector<OrnamentSpec> GetOrnamentBuffAndDioramaElements(
        const world::IDioramaSetPresenter& dioramaSet) const = 0;
    virtual Vector3 Forward() const = 0;
    virtual std::vector<std::string> GetDiscoverySkillIds() const = 0;
};

// The player's own team.
class PlayerPartyFormationModel final : public Object, public Implements<IUserPartyFormationModel> {
public:
    // The searcher may be none.
    PlayerPartyFormationModel(const data::MstConst& mstConst,
                              Ref<world::ExplorerPowerBuffs> explorerPowerBuffs,
                              float initialSkillCoolDownRate, data::UserFormation userFormation,
                              Ptr<IDiscoverySkillSearcher> discoverySkillSearcher);

    const data::Diorama& Diorama() const override;
    const UserPartyCharacterModel& Leader() const override { return _leader; }
    int TotalRank() const override { return _totalRank; }
    std::vector<CharacterSpec> QueryCharacterSpecs(
        const world::IDioramaSetPresenter& dioramaSet) const override;
    std::vector<OrnamentSpec> GetOrnamentBuffAndDioramaElements(
        const world::IDioramaSetPresenter& dioramaSet) const override;
    Vector3 Forward() const override { return Vector3::Forward; }
    std::vector<std::string> GetDiscoverySkillIds() const override;

private:
    UserPartyCharacterModel CharacterAt(int index) const;

    data::UserFormation _userFormation;
    float _defeatTensionNum;
    float _initialSkillCoolDownRate;
    Ref<world::ExplorerPowerBuffs> _explorerPowerBuffs;
    Ptr<IDiscoverySkillSearcher> _discoverySkillSearcher;
    UserPartyCharacterModel _leader;
    int _totalRank = 0;
};

}  // namespace game::battle
