/*
 * Sends the dungeon requests and turns their answers into models. Each method packs its arguments
 * into a request, starts the matching DungeonApi call with a flag and the caller's token, and
 * gives the pending call to Ask together with the DungeonMapper function for the answer. The three
 * end calls use the flag MustArrive, opening a popup quest uses IgnoreQueueing, and the rest pass
 * an empty flag. The play token in a start or resume model is what the end, retire and continue
 * calls take as their first argument.
 */
#include "remote/dungeon/DungeonRemoteLogic.h"

#include "remote/dungeon/DungeonMapper.h"
#include "remote/frame/Ask.h"

namespace game::remote {

// Starts a dungeon that already has an id. existsCloud and useStamina stand side by side, and bool
// and int convert into each other silently, so a swapped pair would compile and send a wrong
// stamina value.
Task<DungeonStartPostDefaultModel> DungeonRemoteLogic::DungeonStartPost(
    std::string userDungeonId, data::EnumDungeonType dungeonType, std::string userFormationId,
    std::vector<float> position, bool existsCloud, int useStamina,
    std::vector<data::PositionSamplingResult> positionSamplingResults, std::string surveyLog,
    CancellationToken token) {
    // The arguments arrive by value and are moved into the request, so it owns its strings and
    // lists and the caller's originals needn't outlive the call. Designated initializers tie each
    // value to a name, but they must keep the order in which the request type declares its
    // members.
    return Ask(
        net::DungeonApi().DungeonStartPost({.Id = std::move(userDungeonId),
                                            .DungeonType = dungeonType,
                                            .UserFormationId = std::move(userFormationId),
                                            .Position = std::move(position),
                                            .ExistsCloud = existsCloud,
                                            .UseStamina = useStamina,
                                            .PositionSamplingResults = std::move(positionSamplingResults),
                                            .SurveyLog = std::move(surveyLog)},
                                           {}, token),
        DungeonMapper::MapDungeonStartPostDefaultModel);
}
// Starts without a dungeon id or type; the place is described by areaId, biomeName, sectionId and
// position instead, and difficultyLevel is added. With five string parameters, a wrong order goes
// unnoticed by the compiler, so check the names in the request when changing a call.
Task<DungeonFreeStartPostDefaultModel> DungeonRemoteLogic::DungeonFreeStartPost(
    std::string areaId, std::vector<float> position, std::string biomeName, std::string userFormationId,
    bool existsCloud, int useStamina, std::string sectionId,
    std::vector<data::PositionSamplingResult> positionSamplingResults, std::string surveyLog,
    int difficultyLevel, CancellationToken token) {
    return Ask(
        net::DungeonApi().DungeonFreeStartPost({.AreaId = std::move(areaId),
                                                .Position = std::move(position),
                                                .BiomeName = std::move(biomeName),
                                                .UserFormationId = std::move(userFormationId),
                                                .ExistsCloud = existsCloud,
                                                .UseStamina = useStamina,
                                                .SectionId = std::move(sectionId),
                                                .PositionSamplingResults = std::move(positionSamplingResults),
                                                .SurveyLog = std::move(surveyLog),
                                                .DifficultyLevel = difficultyLevel},
                                               {}, token),
        DungeonMapper::MapDungeonFreeStartPostDefaultModel);
}
// Reports the finished run under its playToken: coins, drops, survey data, logs, clouds and
// discovered skills. Nothing is computed or checked here; the values go out as the caller gives
// them, and an empty optional is sent on as empty.
Task<DungeonEndPostDefaultModel> DungeonRemoteLogic::DungeonMainEndPost(
    std::string playToken, int coin, std::optional<data::SurveyPoint> surveyPoint,
    std::vector<std::string> dropIds, std::optional<data::InGameLog> inGameLog, std::string surveyLog,
    std::vector<data::UserCloud> userClouds, std::optional<data::BattleLog> battleLog,
    std::vector<std::string> discoverySkillIds, CancellationToken token) {
    // Ending a run is sent with MustArrive, as are the quest and raid ends, while starting,
    // resuming and retiring use the empty flag. Keep the three ends alike when changing this.
    return Ask(net::DungeonApi().DungeonMainEndPost({.PlayToken = std::move(playToken),
                                                     .Coin = coin,
                                                     .SurveyPoint = std::move(surveyPoint),
                                                     .DropIds = std::move(dropIds),
                                                     .InGameLog = std::move(inGameLog),
                                                     .SurveyLog = std::move(surveyLog),
                                                     .UserClouds = std::move(userClouds),
                                                     .BattleLog = std::move(battleLog),
                                                     .DiscoverySkillIds = std::move(discoverySkillIds)},
                                                    APIRequestFlag::MustArrive, token),
               DungeonMapper::MapDungeonEndPostDefaultModel);
}
// Takes the same data as the main end except userClouds, and returns the same model. It uses the
// same mapper, so its answer must fit the response type of the main end.
Task<DungeonEndPostDefaultModel> DungeonRemoteLogic::DungeonQuestEndPost(
    std::string playToken, int coin, std::optional<data::SurveyPoint> surveyPoint,
    std::vector<std::string> dropIds, std::optional<data::InGameLog> inGameLog, std::string surveyLog,
    std::optional<data::BattleLog> battleLog, std::vector<std::string> discoverySkillIds,
    CancellationToken token) {
    return Ask(net::DungeonApi().DungeonQuestEndPost({.PlayToken = std::move(playToken),
                                                      .Coin = coin,
                                                      .SurveyPoint = std::move(surveyPoint),
                                                      .DropIds = std::move(dropIds),
                                                      .InGameLog = std::move(inGameLog),
                                                      .SurveyLog = std::move(surveyLog),
                                                      .BattleLog = std::move(battleLog),
                                                      .DiscoverySkillIds = std::move(discoverySkillIds)},
                                                     APIRequestFlag::MustArrive, token),
               DungeonMapper::MapDungeonEndPostDefaultModel);
}
// Gives up a main dungeon and returns that single dungeon as the server now has it. The quest
// variant below takes and returns the same types, so the caller has to pick the one that fits the
// running dungeon; the compiler won't notice a mix-up.
Task<DungeonSetDungeonInfoPostDefaultModel> DungeonRemoteLogic::DungeonMainRetirePost(
    std::string playToken, CancellationToken token) {
    return Ask(net::DungeonApi().DungeonMainRetirePost({.PlayToken = std::move(playToken)}, {}, token),
               DungeonMapper::MapDungeonSetDungeonInfoPostDefaultModel);
}
Task<DungeonSetDungeonInfoPostDefaultModel> DungeonRemoteLogic::DungeonQuestRetirePost(
    std::string playToken, CancellationToken token) {
    return Ask(net::DungeonApi().DungeonQuestRetirePost({.PlayToken = std::move(playToken)}, {}, token),
               DungeonMapper::MapDungeonSetDungeonInfoPostDefaultModel);
}
// Needs only the playToken of the earlier start; the rest of what is needed to go on, such as
// SurveyLog and FormationId, comes back in the model.
Task<DungeonResumePostDefaultModel> DungeonRemoteLogic::DungeonResumePost(std::string playToken,
                                                                          CancellationToken token) {
    return Ask(net::DungeonApi().DungeonResumePost({.PlayToken = std::move(playToken)}, {}, token),
               DungeonMapper::MapDungeonResumePostDefaultModel);
}
// Identifies the raid by its dungeon id, sent as Id, and not by a playToken, so it doesn't depend
// on a run having been started.
Task<DungeonRaidInfoPostDefaultModel> DungeonRemoteLogic::DungeonRaidInfoPost(std::string userDungeonId,
                                                                              CancellationToken token) {
    return Ask(net::DungeonApi().DungeonRaidInfoPost({.Id = std::move(userDungeonId)}, {}, token),
               DungeonMapper::MapDungeonRaidInfoPostDefaultModel);
}
// Adds damage to what the other ends report, but takes neither userClouds nor discovered skills.
// coin and damage are both int and adjacent, so swapping them compiles.
Task<DungeonRaidEndPostDefaultModel> DungeonRemoteLogic::DungeonRaidEndPost(
    std::string playToken, int coin, int damage, std::optional<data::SurveyPoint> surveyPoint,
    std::vector<std::string> dropIds, std::optional<data::InGameLog> inGameLog,
    std::optional<data::BattleLog> battleLog, std::string surveyLog, CancellationToken token) {
    // BattleLog comes before SurveyPoint here although the parameters are ordered otherwise,
    // because this list follows the request type and not the signature.
    return Ask(net::DungeonApi().DungeonRaidEndPost({.PlayToken = std::move(playToken),
                                                     .Coin = coin,
                                                     .Damage = damage,
                                                     .BattleLog = std::move(battleLog),
                                                     .SurveyPoint = std::move(surveyPoint),
                                                     .DropIds = std::move(dropIds),
                                                     .InGameLog = std::move(inGameLog),
                                                     .SurveyLog = std::move(surveyLog)},
                                                    APIRequestFlag::MustArrive, token),
               DungeonMapper::MapDungeonRaidEndPostDefaultModel);
}
// Sends the chosen clue along with userClouds. The answer replaces no single object but brings
// lists of dungeons, fixed location quests and items.
Task<DungeonSelectCluePostDefaultModel> DungeonRemoteLogic::DungeonSelectCluePost(
    std::string userClueId, std::vector<data::UserCloud> userClouds, CancellationToken token) {
    return Ask(net::DungeonApi().DungeonSelectCluePost(
                   {.UserClueId = std::move(userClueId), .UserClouds = std::move(userClouds)}, {}, token),
               DungeonMapper::MapDungeonSelectCluePostDefaultModel);
}
// Passes the id and digest of the verification on unchanged, along with adSkipped, which tells the
// server whether the ad was skipped. The answer contains only the list of available clues.
Task<DungeonClueReDrawAdPostDefaultModel> DungeonRemoteLogic::DungeonClueReDrawAdPost(
    std::string verificationId, std::string verificationDigest, bool adSkipped, CancellationToken token) {
    return Ask(net::DungeonApi().DungeonClueReDrawAdPost({.VerificationId = std::move(verificationId),
                                                          .VerificationDigest = std::move(verificationDigest),
                                                          .AdSkipped = adSkipped},
                                                         {}, token),
               DungeonMapper::MapDungeonClueReDrawAdPostDefaultModel);
}
// The model returns items next to the removed dungeon, so a caller has both to take over after a
// removal.
Task<DungeonRemovePostDefaultModel> DungeonRemoteLogic::DungeonRemovePost(std::string userDungeonId,
                                                                          CancellationToken token) {
    return Ask(net::DungeonApi().DungeonRemovePost({.Id = std::move(userDungeonId)}, {}, token),
               DungeonMapper::MapDungeonRemovePostDefaultModel);
}
// friendId and friendUserId are two separate values, both strings, so mind their order.
// autoShareableId is sent under the shorter name ShareableId.
Task<DungeonAutoSharePostDefaultModel> DungeonRemoteLogic::DungeonAutoSharePost(std::string friendId,
                                                                                std::string friendUserId,
                                                                                std::string autoShareableId,
                                                                                bool byNonPlayableUser,
                                                                                CancellationToken token) {
    return Ask(net::DungeonApi().DungeonAutoSharePost({.FriendId = std::move(friendId),
                                                       .FriendUserId = std::move(friendUserId),
                                                       .ShareableId = std::move(autoShareableId),
                                                       .ByNonPlayableUser = byNonPlayableUser},
                                                      {}, token),
               DungeonMapper::MapDungeonAutoSharePostDefaultModel);
}
// Returns the same model as automatic sharing, through the same mapper. It is the one call here
// with IgnoreQueueing, so don't replace the flag with the empty one used by its neighbors.
Task<DungeonAutoSharePostDefaultModel> DungeonRemoteLogic::DungeonOpenPopupQuestPost(
    std::string userDungeonId, std::vector<float> position, CancellationToken token) {
    return Ask(net::DungeonApi().DungeonOpenPopupQuestPost(
                   {.Id = std::move(userDungeonId), .Position = std::move(position)},
                   APIRequestFlag::IgnoreQueueing, token),
               DungeonMapper::MapDungeonAutoSharePostDefaultModel);
}
// Takes the whole dungeon but sends just six of its values; changes to its other members never
// reach the server through this call.
Task<DungeonSetDungeonInfoPostDefaultModel> DungeonRemoteLogic::DungeonSetPopQuestInfoPost(
    data::UserDungeon userDungeon, CancellationToken token) {
    // Some names differ between dungeon and request: UserDungeonId goes out as Id,
    // WorldMapSectionId as SectionId and WorldMapAreaId as AreaId. A dungeon with WorldMapAreaId
    // "a7" is thus sent with AreaId "a7". The values are copied, not moved.
    return Ask(net::DungeonApi().DungeonSetPopQuestInfoPost({.Id = userDungeon.UserDungeonId,
                                                             .Position = userDungeon.Position,
                                                             .SectionId = userDungeon.WorldMapSectionId,
                                                             .WorldMapTagName = userDungeon.WorldMapTagName,
                                                             .AreaId = userDungeon.WorldMapAreaId,
                                                             .BiomeName = userDungeon.BiomeName},
                                                            {}, token),
               DungeonMapper::MapDungeonSetDungeonInfoPostDefaultModel);
}
// Reports several dungeons at once, sent as UserQuestDungeonIds. No mapper goes to Ask, so the
// Task tells the caller when the call is done but yields no model.
Task<> DungeonRemoteLogic::DungeonDisappearEndPost(std::vector<std::string> userDungeonIds,
                                                   CancellationToken token) {
    return Ask(net::DungeonApi().DungeonDisapperEndPost({.UserQuestDungeonIds = std::move(userDungeonIds)},
                                                        {}, token));
}
// Belongs to ContinueRemoteLogic, a separate class from the calls above, yet uses the same API and
// mapper. The answer brings only a new play status and the user parameter, no new playToken.
Task<DungeonContinuePostDefaultModel> ContinueRemoteLogic::DungeonMainContinuePost(std::string playToken,
                                                                                   CancellationToken token) {
    return Ask(net::DungeonApi().DungeonMainContinuePost({.PlayToken = std::move(playToken)}, {}, token),
               DungeonMapper::MapDungeonContinuePostDefaultModel);
}
// Same signature and model as the main variant; just the endpoint differs, so the caller must know
// which kind of dungeon is being played.
Task<DungeonContinuePostDefaultModel> ContinueRemoteLogic::DungeonQuestContinuePost(std::string playToken,
                                                                                    CancellationToken token) {
    return Ask(net::DungeonApi().DungeonQuestContinuePost({.PlayToken = std::move(playToken)}, {}, token),
               DungeonMapper::MapDungeonContinuePostDefaultModel);
}

}  // namespace game::remote
