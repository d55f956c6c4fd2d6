/*
 * Declares the requests that take a dungeon play from its start to its end, together with those
 * for raids, clues and dungeons that come to or leave the world map, and a small class for going
 * on after a defeat. A play runs from one of the two start calls to an end, retire or raid end
 * call, with resume and continue in between. Neither class has fields, so the caller has to keep
 * the play token and to pick the main or the quest variant itself. Results come back through
 * tasks, as models that several calls share.
 */
#pragma once

#include "remote/dungeon/DungeonModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {

// The methods are virtual, so a derived class can replace single requests. C++ takes default
// arguments from the static type at the call and not from the override, so an override should
// repeat the empty token default.
class DungeonRemoteLogic : public Object {
public:
    // Playing. A start gives the token of the play, which everything up to its end names. The server keeps
    // main dungeons apart from quests: UserDungeon::IsMainDungeon says which operation is meant.
    virtual Task<DungeonStartPostDefaultModel> DungeonStartPost(
        std::string userDungeonId, data::EnumDungeonType dungeonType, std::string userFormationId,
        std::vector<float> position, bool existsCloud, int useStamina,
        std::vector<data::PositionSamplingResult> positionSamplingResults, std::string surveyLog,
        CancellationToken token = {});
    // Names a place and a difficulty level where DungeonStartPost names an existing dungeon and
    // its type. The area, biome, formation and section are plain strings, so the compiler does not
    // notice when two of them are swapped.
    virtual Task<DungeonFreeStartPostDefaultModel> DungeonFreeStartPost(
        std::string areaId, std::vector<float> position, std::string biomeName, std::string userFormationId,
        bool existsCloud, int useStamina, std::string sectionId,
        std::vector<data::PositionSamplingResult> positionSamplingResults, std::string surveyLog,
        int difficultyLevel, CancellationToken token = {});
    // Takes userClouds between surveyLog and battleLog, which the quest variant does not; the
    // other parameters are the same and in the same order.
    virtual Task<DungeonEndPostDefaultModel> DungeonMainEndPost(
        std::string playToken, int coin, std::optional<data::SurveyPoint> surveyPoint,
        std::vector<std::string> dropIds, std::optional<data::InGameLog> inGameLog, std::string surveyLog,
        std::vector<data::UserCloud> userClouds, std::optional<data::BattleLog> battleLog,
        std::vector<std::string> discoverySkillIds, CancellationToken token = {});
    // The survey point and the two optional logs can be left out with nullopt, while surveyLog is
    // a plain string and can at most be empty.
    virtual Task<DungeonEndPostDefaultModel> DungeonQuestEndPost(
        std::string playToken, int coin, std::optional<data::SurveyPoint> surveyPoint,
        std::vector<std::string> dropIds, std::optional<data::InGameLog> inGameLog, std::string surveyLog,
        std::optional<data::BattleLog> battleLog, std::vector<std::string> discoverySkillIds,
        CancellationToken token = {});
    // Answers with the model that placing a single dungeon also gives, so a change to that model
    // reaches the retire calls too.
    virtual Task<DungeonSetDungeonInfoPostDefaultModel> DungeonMainRetirePost(std::string playToken,
                                                                              CancellationToken token = {});
    virtual Task<DungeonSetDungeonInfoPostDefaultModel> DungeonQuestRetirePost(std::string playToken,
                                                                               CancellationToken token = {});
    virtual Task<DungeonResumePostDefaultModel> DungeonResumePost(std::string playToken,
                                                                  CancellationToken token = {});

    // Raids.
    virtual Task<DungeonRaidInfoPostDefaultModel> DungeonRaidInfoPost(std::string userDungeonId,
                                                                      CancellationToken token = {});
    // Differs from the other end calls in more than the damage: surveyLog comes after both
    // optional logs, and there are no discovery skills or clouds. coin and damage are neighbouring
    // ints, so swapping them still compiles.
    virtual Task<DungeonRaidEndPostDefaultModel> DungeonRaidEndPost(
        std::string playToken, int coin, int damage, std::optional<data::SurveyPoint> surveyPoint,
        std::vector<std::string> dropIds, std::optional<data::InGameLog> inGameLog,
        std::optional<data::BattleLog> battleLog, std::string surveyLog, CancellationToken token = {});

    // Clues after a survey.
    virtual Task<DungeonSelectCluePostDefaultModel> DungeonSelectCluePost(
        std::string userClueId, std::vector<data::UserCloud> userClouds, CancellationToken token = {});
    // The id comes before the digest, and both are strings, so a swap goes unnoticed.
    // GachaRemoteLogic::GachaDrawByAd sends the same pair with its own skip flag.
    virtual Task<DungeonClueReDrawAdPostDefaultModel> DungeonClueReDrawAdPost(std::string verificationId,
                                                                              std::string verificationDigest,
                                                                              bool adSkipped,
                                                                              CancellationToken token = {});

    // Dungeons that come to the world map or leave it.
    virtual Task<DungeonRemovePostDefaultModel> DungeonRemovePost(std::string userDungeonId,
                                                                  CancellationToken token = {});
    // friendId and friendUserId are two different values of one type; passing one for the other
    // compiles.
    virtual Task<DungeonAutoSharePostDefaultModel> DungeonAutoSharePost(std::string friendId,
                                                                        std::string friendUserId,
                                                                        std::string autoShareableId,
                                                                        bool byNonPlayableUser,
                                                                        CancellationToken token = {});
    virtual Task<DungeonAutoSharePostDefaultModel> DungeonOpenPopupQuestPost(std::string userDungeonId,
                                                                             std::vector<float> position,
                                                                             CancellationToken token = {});
    virtual Task<DungeonSetDungeonInfoPostDefaultModel> DungeonSetPopQuestInfoPost(
        data::UserDungeon userDungeon, CancellationToken token = {});
    // Takes a list, so several dungeons fit in one request. The task carries no value: the caller
    // learns when it has finished, but gets no updated dungeons.
    virtual Task<> DungeonDisappearEndPost(std::vector<std::string> userDungeonIds,
                                           CancellationToken token = {});
};

// Goes on with a play after a defeat.
class ContinueRemoteLogic : public Object {
public:
    virtual Task<DungeonContinuePostDefaultModel> DungeonMainContinuePost(std::string playToken,
                                                                          CancellationToken token = {});
    virtual Task<DungeonContinuePostDefaultModel> DungeonQuestContinuePost(std::string playToken,
                                                                           CancellationToken token = {});
};

}  // namespace game::remote
