/*
 * Sends the training requests and maps their responses to models. The public methods move ids and
 * material lists into a request, pass the token along and give Ask the mapper for the answer.
 * Single and bulk rank-ups share one mapper, while the super bulk rank-up has its own because it
 * returns lists. Amounts, ids and tutorial flags are forwarded without checks, and no local player
 * data is changed here.
 */
#include "remote/economy/TrainingRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct TrainingMapper {
    static TrainingLevelUpPostDefaultModel MapTrainingLevelUpPostDefaultModel(
        data::TrainingLevelUpPostDefaultResponse from) {
        // The cast changes the enum type but keeps the number and checks nothing. A number without
        // a name in EnumLevelUpBonusType would still be stored, so code that switches on BonusType
        // should have a default branch.
        return {.UserParameter = std::move(from.UserParameter),
                .UserCharacter = std::move(from.UserCharacter),
                .UserOrnament = std::move(from.UserOrnament),
                .AddLevel = from.AddLevel,
                .AddExp = from.AddExp,
                .AddBaseExp = from.AddBaseExp,
                .UseMoney = from.UseMoney,
                .BonusType = static_cast<EnumLevelUpBonusType>(from.BonusType),
                .RemoveMaterialIds = std::move(from.RemoveMaterialIds),
                .UserFormations = std::move(from.UserFormations)};
    }
    static TrainingRankUpPostDefaultModel MapTrainingRankUpPostDefaultModel(
        data::TrainingRankUpPostDefaultResponse from) {
        // Ranking up can affect the picture book, so the model goes through WithPictureBook with
        // the fund pass from the response. The named fields are moved out before the call runs, so
        // WithPictureBook has to work from the remaining ones.
        return WithPictureBook(
            TrainingRankUpPostDefaultModel{.UserParameter = std::move(from.UserParameter),
                                           .UserCharacter = std::move(from.UserCharacter),
                                           .UserOrnament = std::move(from.UserOrnament),
                                           .AddRank = from.AddRank,
                                           .UseMoney = from.UseMoney,
                                           .RemoveMaterialIds = std::move(from.RemoveMaterialIds),
                                           .UserFormations = std::move(from.UserFormations),
                                           .IsOpenedPopArea = from.IsOpenedPopArea},
            from, from.UserFundPass);
    }
    // Returns the model directly, since a skill update has no picture-book base. Inherited and
    // UseMoney are copied; the strings, lists and player data are moved.
    static TrainingUpdateSkillPostDefaultModel MapTrainingUpdateSkillPostDefaultModel(
        data::TrainingUpdateSkillPostDefaultResponse from) {
        return {.UserParameter = std::move(from.UserParameter),
                .UserCharacter = std::move(from.UserCharacter),
                .Inherited = from.Inherited,
                .BaseSkillId = std::move(from.BaseSkillId),
                .UseMoney = from.UseMoney,
                .RemoveMaterialIds = std::move(from.RemoveMaterialIds),
                .UserFormations = std::move(from.UserFormations)};
    }
    static TrainingSuperBulkRankUpPostDefaultModel MapTrainingSuperBulkRankUpPostDefaultModel(
        data::TrainingSuperBulkRankUpPostDefaultResponse from) {
        // Same pattern as the single rank-up, but with lists of characters and ornaments. The
        // response's rank and money figures, if a caller needs them, would have to be added to
        // both the model and this list.
        return WithPictureBook(
            TrainingSuperBulkRankUpPostDefaultModel{.UserParameter = std::move(from.UserParameter),
                                                    .UserCharacters = std::move(from.UserCharacters),
                                                    .UserOrnaments = std::move(from.UserOrnaments),
                                                    .RemoveMaterialIds = std::move(from.RemoveMaterialIds),
                                                    .UserFormations = std::move(from.UserFormations)},
            from, from.UserFundPass);
    }
};

}  // namespace

// currentMoney is 64 bits wide and useMoney is an int. A balance of 3,000,000,000 fits the first
// but not a 32-bit int, so do not narrow the balance on the way here.
Task<TrainingLevelUpPostDefaultModel> TrainingRemoteLogic::TrainingLevelUpPost(
    data::EnumVignetteItemType vignetteItemType, std::string baseId, std::vector<std::string> materialList,
    int64_t currentMoney, int useMoney, bool isTutorial, CancellationToken token) {
    // baseId and materialList are empty or unspecified once moved, so any logging or checking of
    // them has to come before this statement.
    return Ask(net::TrainingApi().TrainingLevelUpPost({.Type = vignetteItemType,
                                                       .BaseId = std::move(baseId),
                                                       .MaterialIds = std::move(materialList),
                                                       .CurrentMoney = currentMoney,
                                                       .UseMoney = useMoney,
                                                       .IsTutorial = isTutorial},
                                                      {}, token),
               TrainingMapper::MapTrainingLevelUpPostDefaultModel);
}
// No money is sent, unlike for a level-up; the amount used comes back in the result's UseMoney.
Task<TrainingRankUpPostDefaultModel> TrainingRemoteLogic::TrainingRankUpPost(
    data::EnumVignetteItemType vignetteItemType, std::string baseId, std::vector<std::string> materialList,
    bool isTutorialRankUp, CancellationToken token) {
    return Ask(net::TrainingApi().TrainingRankUpPost({.Type = vignetteItemType,
                                                      .BaseId = std::move(baseId),
                                                      .MaterialIds = std::move(materialList),
                                                      .IsTutorial = isTutorialRankUp},
                                                     {}, token),
               TrainingMapper::MapTrainingRankUpPostDefaultModel);
}
// Differs from the single rank-up in sending countByRank and no tutorial flag.
Task<TrainingRankUpPostDefaultModel> TrainingRemoteLogic::TrainingBulkRankUpPost(
    data::EnumVignetteItemType vignetteItemType, std::string baseId, std::vector<std::string> materialList,
    std::vector<int> countByRank, CancellationToken token) {
    // Reuses the single rank-up mapper, which works only while this endpoint answers with the same
    // response type. If the two responses ever diverge, this call needs a mapper of its own.
    return Ask(net::TrainingApi().TrainingBulkRankUpPost({.Type = vignetteItemType,
                                                          .BaseId = std::move(baseId),
                                                          .MaterialIds = std::move(materialList),
                                                          .CountByRank = std::move(countByRank)},
                                                         {}, token),
               TrainingMapper::MapTrainingRankUpPostDefaultModel);
}
// Takes a list of rank-up items in place of one base id, so a single request can cover several
// characters and ornaments.
Task<TrainingSuperBulkRankUpPostDefaultModel> TrainingRemoteLogic::TrainingSuperBulkRankUpPost(
    std::vector<data::BulkRankUpItem> rankUpItems, bool isCalculateExplorerPower, CancellationToken token) {
    // The request declares the flag before the items, so the initializers are in the opposite
    // order to the parameters. Swapping them to match the signature would not be valid C++.
    return Ask(
        net::TrainingApi().TrainingSuperBulkRankUpPost(
            {.IsCalculateExplorerPower = isCalculateExplorerPower, .RankUpItems = std::move(rankUpItems)}, {},
            token),
        TrainingMapper::MapTrainingSuperBulkRankUpPostDefaultModel);
}
// Has no item type parameter, unlike the level-up, and its result holds a character but no
// ornament. The balance and the cost are both sent, in the same widths as for a level-up.
Task<TrainingUpdateSkillPostDefaultModel> TrainingRemoteLogic::TrainingUpdateSkillPost(
    std::string baseId, std::vector<std::string> materialList, int64_t currentMoney, int useMoney,
    CancellationToken token) {
    return Ask(net::TrainingApi().TrainingUpdateSkillPost({.BaseId = std::move(baseId),
                                                           .MaterialIds = std::move(materialList),
                                                           .CurrentMoney = currentMoney,
                                                           .UseMoney = useMoney},
                                                          {}, token),
               TrainingMapper::MapTrainingUpdateSkillPostDefaultModel);
}

}  // namespace game::remote
