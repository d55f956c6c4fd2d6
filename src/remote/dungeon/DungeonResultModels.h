/*
 * Plain data for result and raid screens, filled elsewhere and passed on as a whole. The structs
 * compute nothing and check nothing, so whoever fills them has to keep related fields in step,
 * such as the scores and leagues before and after a raid.
 */
#pragma once

#include <map>

#include "data/records/DungeonPlay.h"
#include "data/records/Events.h"
#include "data/records/PictureBook.h"
#include "data/records/UserCharacter.h"
#include "data/records/UserDungeon.h"
#include "platform/object/Object.h"

namespace platform {
// A declaration is enough for the Ref below; code that uses the texture itself has to include its
// header.
class Texture;
}

// What the screens after a battle show, and the one before a raid.
namespace game::remote {

struct InGameResultModel {
    std::vector<data::UserCharacter> AddUserCharacters;
    std::vector<data::UserOrnament> AddUserOrnaments;
    std::vector<data::UserClue> AvailableClues;
    std::vector<data::UserClue> ClueHistories;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    // Unset is different from 0 here: nullopt means that there is no count at all.
    std::optional<int> EventItemBaseCount;
    std::optional<int> EventItemObtainCount;
    std::optional<data::EventRanking> EventRanking;
    bool IsAddShop = false;
    bool ObtainSurveyMedal = false;
    std::string AddFormationUserCharacterId;
    // Keyed by id, so an id appears once even if it is entered twice.
    std::map<std::string, int> RankUpCharacterUserIds;  // with the highest rank before, 0 for new ones
    std::map<std::string, int> RankUpOrnamentUserIds;
    bool IsUpperSeaDifficultyLevel = false;
};

struct InGameRaidEndResultModel {
    std::optional<data::UserDungeon> UserDungeon;
    std::optional<data::UserRaidDungeon> UserRaidDungeon;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    // The three scores are set independently, so test each one before taking a difference.
    std::optional<int> BeforeScore;
    std::optional<int> AfterScore;
    std::optional<int> NextGoalScore;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    std::optional<int> EventItemBaseCount;
    std::optional<int> EventItemObtainCount;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
};

struct UIWorldMapRaidSurveyPlanViewModel {
    std::string Title;
    data::EnumElementType ElementType{};
    int Rank = 0;
    int Level = 0;
    int UserCount = 0;
    std::string RemoveAt;  // the time that is left
    float HpRate = 0;
    std::string DiscoveryUserName;
    int FormationCount = 0;
    Ref<platform::Texture> CaptureTexture;
    bool IsFriendShare = false;
    bool IsDefeat = false;
};

}  // namespace game::remote
