#pragma once

#include "data/master/Mst.h"

// Characters, ornaments, and how they grow.
namespace game::data {

enum class EnumTrainingExpType : int32_t;

class MstCharacterParameters final : public Mst<CharacterParameterMasterData> {};
class MstClientPaths final : public Mst<ClientPathMasterData> {};
class MstDioramas final : public Mst<DioramaMasterData> {};
class MstElementOrnaments final : public Mst<ElementOrnamentMasterData> {};
class MstNormalAttackSkills final : public Mst<NormalAttackSkillMasterData> {};
class MstReactions final : public Mst<ReactionMasterData> {};
class MstRewardReaction final : public Mst<RewardReactionMasterData> {};
class MstTalentRankBonuses final : public Mst<TalentRankBonusMasterData> {};

class MstCharacters final : public Mst<CharacterMasterData> {
public:
    // One for each id.
    Found<Character> GetFilteredByCharacterIds(const std::vector<std::string>& characterIds) const;
};

class MstOrnaments final : public Mst<OrnamentMasterData> {
public:
    Found<Ornament> GetFilteredByOrnamentIds(const std::vector<std::string>& ornamentIds) const;
    int GetRarity(const std::string& ornamentId) const;
};

class MstElementCharacters final : public Mst<ElementCharacterMasterData> {
public:
    const ElementCharacter* GetElement(const std::string& characterId, EnumElementType elementType) const {
        return Master<ElementCharacterMasterData>().GetElement(characterId, elementType);
    }
};

class MstCharacterRankContentReleases final : public Mst<CharacterRankContentReleaseMasterData> {
public:
    std::vector<EnumCharacterRankContent> GetReleasedContents(int rank) const {
        return Master<CharacterRankContentReleaseMasterData>().GetReleasedContents(rank);
    }
};

class MstMaxLevels final : public Mst<MaxLevelMasterData> {  // 1 for what no row names
public:
    int GetMaxRank(EnumVignetteItemType type, int rarity) const;
    int GetMaxLevel(EnumVignetteItemType type, int rarity) const;  // at the highest rank
    int GetMaxLevelWithRank(EnumVignetteItemType type, int rank) const;
    int GetMaxLevel(EnumVignetteItemType type, int rarity, int rank) const;
    bool IsLevelMax(EnumVignetteItemType type, int rank, int rarity, int level) const;
};

class MstTrainingExp final : public Object {
public:
    const TrainingExp* Get(EnumTrainingExpType trainingExpType, int rarity, int rank) const;
};

class MstFriendshipRanks final : public Mst<FriendshipRankMasterData> {
public:
    using Mst::Get;
    const FriendshipRank* Get(int rank) const;
};

class MstLevelGroups final : public Mst<LevelGroupMasterData> {
public:
    int GetNeedExp(DioramaPlacementType type, int level) const {
        return Master<LevelGroupMasterData>().GetNeedExp(type, level);
    }
};

class MstGrowthGroups final : public Mst<GrowthGroupMasterData> {
public:
    GrowthGroupMasterData& Master() const { return data::Master<GrowthGroupMasterData>(); }
};

class MstVignetteCharacterMultiplier final : public Mst<VignetteCharacterMultiplierMasterData> {
public:
    const VignetteCharacterMultiplier* GetByRank(int rank) const {
        return Master<VignetteCharacterMultiplierMasterData>().GetByRank(rank);
    }
};

}  // namespace game::data
