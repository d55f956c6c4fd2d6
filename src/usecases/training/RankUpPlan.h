#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/records/Enumerations.h"
#include "platform/container/Inject.h"

namespace game::data {
class MstLeaderSkills;
struct UIPlacementIconModel;
}  // namespace game::data

// A rise in rank that the player is about to confirm.
namespace game::usecases {

struct TrainingRankUpItem {
    std::string UniqueId;
    DioramaPlacementType Type = DioramaPlacementType::Character;
};

struct TrainingRankUpMaterialSelection {
    TrainingRankUpItem Target;
    std::vector<TrainingRankUpItem> Materials;
    std::string WarningText;  // to be agreed to; empty when there is nothing to say
    bool IsBulkRankUp = false;
    int TargetRank = 0;
    std::vector<int> RankUpCount;  // of a rise by several ranks: how many for each

    data::EnumVignetteItemType VignetteItemType() const {
        return Target.Type == DioramaPlacementType::Character ? data::EnumVignetteItemType::Character
                                                              : data::EnumVignetteItemType::Ornament;
    }
};

struct TrainingRankUpStatus {
    int Rarity = 0;
    int Rank = 0;
    int MaxLevel = 0;
};

// What the next rank does to a character's leader skill.
struct LeaderSkillRankUpText {
    bool HasNextLeaderSkill = false;
    std::string NextLeaderSkillText;
    std::string CannotObtainLeaderSkillText;  // why there is none, or when there will be one
};

struct TrainingRankUpConfirmViewModel {
    DioramaPlacementType Type = DioramaPlacementType::Character;
    int BeforeRank = 0, NextRank = 0;
    int BeforeMaxLevel = 0, NextMaxLevel = 0;
    usecases::LeaderSkillRankUpText LeaderSkillRankUpText;
    std::vector<std::shared_ptr<data::UIPlacementIconModel>> Materials;
};

class LeaderSkillRankUpTextGetter final : public Object {
public:
    LeaderSkillRankUpText Get(int userCharacterRank, const std::string& leaderSkillId) const;

private:
    std::string CannotObtainText(const std::string& leaderSkillId, int rank) const;

    Inject<data::MstLeaderSkills> _mstLeaderSkills;
};

}  // namespace game::usecases
