/*
 * Holds the results of levelling, ranking up and skill training, filled by the mapper in
 * TrainingRemoteLogic.cpp in declaration order. Single requests carry one optional character or
 * ornament, while the super bulk one carries lists. They also list the ids of removed materials
 * and the formations that came with the response.
 */
#pragma once

#include "data/requests/FormationRequests.h"
#include "remote/frame/PictureBookResponse.h"

// What training does to characters and ornaments.
namespace game::remote {

// Values arrive from the response by a cast on the number, so the order of these names must match
// the server's enum. Inserting a name in the middle would shift the meaning of those after it.
ENUM(EnumLevelUpBonusType, None, Bonus, SuperBonus);

struct TrainingLevelUpPostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserCharacter> UserCharacter;
    std::optional<data::UserOrnament> UserOrnament;
    int AddLevel = 0;
    int AddExp = 0;
    int AddBaseExp = 0;
    int UseMoney = 0;
    EnumLevelUpBonusType BonusType{};
    std::vector<std::string> RemoveMaterialIds;
    std::vector<data::UserFormation> UserFormations;
};

struct TrainingRankUpPostDefaultModel : IPictureBookResponseModel {
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserCharacter> UserCharacter;
    std::optional<data::UserOrnament> UserOrnament;
    int AddRank = 0;
    int UseMoney = 0;
    std::vector<std::string> RemoveMaterialIds;
    std::vector<data::UserFormation> UserFormations;
    bool IsOpenedPopArea = false;
};

struct TrainingUpdateSkillPostDefaultModel {
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserCharacter> UserCharacter;
    bool Inherited = false;
    std::string BaseSkillId;
    int UseMoney = 0;
    std::vector<std::string> RemoveMaterialIds;
    std::vector<data::UserFormation> UserFormations;
};

struct TrainingSuperBulkRankUpPostDefaultModel : IPictureBookResponseModel {
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<std::string> RemoveMaterialIds;
    std::vector<data::UserFormation> UserFormations;
};

}  // namespace game::remote
