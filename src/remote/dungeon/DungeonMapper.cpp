/*
 * Converts server responses about dungeons into models, field by field. Each Map function takes
 * its response by value and moves strings, lists and optionals out of it, so a caller that hands
 * over a temporary pays for no deep copy. The ends of a dungeon and of a raid also send their
 * model through WithPictureBook, and the former turns its notices into another type with
 * ConvertInGameNotices. No function here keeps state, so none depends on an earlier call.
 */
#include "remote/dungeon/DungeonMapper.h"

namespace game::remote {

DungeonStartPostDefaultModel DungeonMapper::MapDungeonStartPostDefaultModel(
    data::DungeonStartPostDefaultResponse from) {
    // The names have to follow the order in which the model declares its members, because C++
    // rejects designated initializers that are out of order. A member left out here still compiles
    // and just keeps its default, so a field added to the model has to be added to this list by
    // hand.
    return {.PlayToken = std::move(from.PlayToken),
            .StartDungeon = std::move(from.StartDungeon),
            .PlayStatus = std::move(from.PlayStatus),
            .ShareTicket = std::move(from.ShareTicket),
            .UserParameter = std::move(from.UserParameter),
            .UserFundPasses = std::move(from.UserFundPasses),
            .MasterFixedLocationQuestId = std::move(from.MasterFixedLocationQuestId),
            .TutorialStatus = std::move(from.TutorialStatus),
            .LastPlayAreaId = std::move(from.LastPlayAreaId)};
}
// Fills no ShareTicket, MasterFixedLocationQuestId or TutorialStatus, unlike the ordinary start,
// so code that handles both kinds of start can't count on those three.
DungeonFreeStartPostDefaultModel DungeonMapper::MapDungeonFreeStartPostDefaultModel(
    data::DungeonFreeStartPostDefaultResponse from) {
    return {.PlayToken = std::move(from.PlayToken),
            .StartDungeon = std::move(from.StartDungeon),
            .PlayStatus = std::move(from.PlayStatus),
            .UserParameter = std::move(from.UserParameter),
            .UserFundPasses = std::move(from.UserFundPasses),
            .LastPlayAreaId = std::move(from.LastPlayAreaId)};
}
// Brings back PositionLotteryParameter, SurveyLog and FormationId, which neither start model has,
// but no UserFundPasses, TutorialStatus or LastPlayAreaId.
DungeonResumePostDefaultModel DungeonMapper::MapDungeonResumePostDefaultModel(
    data::DungeonResumePostDefaultResponse from) {
    return {.PlayToken = std::move(from.PlayToken),
            .StartDungeon = std::move(from.StartDungeon),
            .PlayStatus = std::move(from.PlayStatus),
            .ShareTicket = std::move(from.ShareTicket),
            .PositionLotteryParameter = std::move(from.PositionLotteryParameter),
            .UserParameter = std::move(from.UserParameter),
            .SurveyLog = std::move(from.SurveyLog),
            .FormationId = std::move(from.FormationId),
            .MasterFixedLocationQuestId = std::move(from.MasterFixedLocationQuestId)};
}
// Serves both the main and the quest continue call, so a change here affects both.
DungeonContinuePostDefaultModel DungeonMapper::MapDungeonContinuePostDefaultModel(
    data::DungeonContinuePostDefaultResponse from) {
    return {.PlayStatus = std::move(from.PlayStatus), .UserParameter = std::move(from.UserParameter)};
}
// Maps the answer of the main end as well as the quest end. Three fields change their name on the
// way: ExistsNext becomes ExistsNextMainDungeon, RemoveUserDungeons becomes
// ResponseRemoveUserDungeons, and FixedInGameNotices becomes InGameNotices, the last with a new
// element type too.
DungeonEndPostDefaultModel DungeonMapper::MapDungeonEndPostDefaultModel(
    data::DungeonMainEndPostDefaultResponse from) {
    // The list names only the model's own members, so the IPictureBookResponseModel base gets
    // nothing from it. C++ doesn't fix the order in which the arguments are evaluated, so a field
    // that is moved into the model must not be read by another argument. ExplorerPowerFundPass
    // keeps to this: it goes in separately and is not moved into the model.
    return WithPictureBook(
        DungeonEndPostDefaultModel{.EndDungeon = std::move(from.EndDungeon),
                                   .DiscoveryDungeons = std::move(from.DiscoveryDungeons),
                                   .UserParameter = std::move(from.UserParameter),
                                   .AddUserCharacters = std::move(from.AddUserCharacters),
                                   .AddUserOrnaments = std::move(from.AddUserOrnaments),
                                   .ScreenshotUploadUrl = std::move(from.ScreenshotUploadUrl),
                                   .ExistsNextMainDungeon = from.ExistsNext,
                                   .UserItems = std::move(from.UserItems),
                                   .ResponseRemoveUserDungeons = std::move(from.RemoveUserDungeons),
                                   .AvailableClues = std::move(from.AvailableClues),
                                   .ClueHistories = std::move(from.ClueHistories),
                                   .DisplayObtainInfos = std::move(from.DisplayObtainInfos),
                                   .InGameNotices = ConvertInGameNotices(from.FixedInGameNotices),
                                   .HiddenAddUserCharacters = std::move(from.HiddenAddUserCharacters),
                                   .TutorialStatus = std::move(from.TutorialStatus),
                                   .UserFixedLocationQuests = std::move(from.UserFixedLocationQuests),
                                   .IsAddShop = from.IsAddShop,
                                   .EventItemBaseCount = from.EventItemBaseCount,
                                   .EventItemObtainCount = from.EventItemObtainCount,
                                   .EventRanking = std::move(from.EventRanking),
                                   .AddFormationUserCharacterId = std::move(from.AddFormationUserCharacterId),
                                   .SevenDaysMissionParameter = std::move(from.SevenDaysMissionParameter)},
        from, from.ExplorerPowerFundPass);
}
// Characters and ornaments come as UserCharacters and UserOrnaments here, not as the Add lists of
// the ordinary end, and there are no clues or notices to convert. Scores and item counts are
// copied, since a move gains nothing for small numbers.
DungeonRaidEndPostDefaultModel DungeonMapper::MapDungeonRaidEndPostDefaultModel(
    data::DungeonRaidEndPostDefaultResponse from) {
    return WithPictureBook(
        DungeonRaidEndPostDefaultModel{.UserDungeon = std::move(from.UserDungeon),
                                       .UserRaidDungeon = std::move(from.UserRaidDungeon),
                                       .UserParameter = std::move(from.UserParameter),
                                       .UserCharacters = std::move(from.UserCharacters),
                                       .UserOrnaments = std::move(from.UserOrnaments),
                                       .UserItems = std::move(from.UserItems),
                                       .DisplayObtainInfos = std::move(from.DisplayObtainInfos),
                                       .BeforeEventRaidScore = from.BeforeEventRaidScore,
                                       .AfterEventRaidScore = from.AfterEventRaidScore,
                                       .NextGoalScore = from.NextGoalScore,
                                       .BeforeLeagueId = std::move(from.BeforeLeagueId),
                                       .AfterLeagueId = std::move(from.AfterLeagueId),
                                       .EventItemBaseCount = from.EventItemBaseCount,
                                       .EventItemObtainCount = from.EventItemObtainCount},
        from, from.ExplorerPowerFundPass);
}
// Shared by both retire calls and by DungeonSetPopQuestInfoPost, which all answer with a single
// dungeon.
DungeonSetDungeonInfoPostDefaultModel DungeonMapper::MapDungeonSetDungeonInfoPostDefaultModel(
    data::DungeonSetDungeonInfoPostDefaultResponse from) {
    return {.UserDungeon = std::move(from.UserDungeon)};
}
DungeonSetDungeonInfosPostDefaultModel DungeonMapper::MapDungeonSetDungeonInfosPostDefaultModel(
    data::DungeonSetDungeonInfosPostDefaultResponse from) {
    return {.UserDungeons = std::move(from.UserDungeons)};
}
// Holds the same list as the model above, but as a type of its own, so neither can be assigned to
// the other by mistake.
DungeonSetDungeonPositionPostDefaultModel DungeonMapper::MapDungeonSetDungeonPositionPostDefaultModel(
    data::DungeonSetDungeonPositionPostDefaultResponse from) {
    return {.UserDungeons = std::move(from.UserDungeons)};
}
DungeonSelectCluePostDefaultModel DungeonMapper::MapDungeonSelectCluePostDefaultModel(
    data::DungeonSelectCluePostDefaultResponse from) {
    return {.UserDungeons = std::move(from.UserDungeons),
            .UserFixedLocationQuests = std::move(from.UserFixedLocationQuests),
            .UserItems = std::move(from.UserItems)};
}
DungeonClueReDrawAdPostDefaultModel DungeonMapper::MapDungeonClueReDrawAdPostDefaultModel(
    data::DungeonClueReDrawAdPostDefaultResponse from) {
    return {.AvailableClues = std::move(from.AvailableClues)};
}
DungeonRaidInfoPostDefaultModel DungeonMapper::MapDungeonRaidInfoPostDefaultModel(
    data::DungeonRaidInfoPostDefaultResponse from) {
    return {.UserRaidDungeon = std::move(from.UserRaidDungeon)};
}
// RemoveUserDungeon becomes RemovedUserDungeon in the model.
DungeonRemovePostDefaultModel DungeonMapper::MapDungeonRemovePostDefaultModel(
    data::DungeonRemovePostDefaultResponse from) {
    return {.UserItems = std::move(from.UserItems), .RemovedUserDungeon = std::move(from.RemoveUserDungeon)};
}
// Also maps the answer of DungeonOpenPopupQuestPost.
DungeonAutoSharePostDefaultModel DungeonMapper::MapDungeonAutoSharePostDefaultModel(
    data::DungeonAutoSharePostDefaultResponse from) {
    return {.UserDungeon = std::move(from.UserDungeon),
            .RemoveUserDungeons = std::move(from.RemoveUserDungeons),
            .AutoShareableDungeon = std::move(from.AutoShareableDungeon),
            .ShareableDungeonInfo = std::move(from.ShareableDungeonInfo)};
}

// Builds one InGameNotice for each FixedInGameNotice, in the same order: three entries give three
// notices, and an empty list gives an empty one. The source is const, so its values are copied and
// the response's own list stays as it was.
std::vector<data::InGameNotice> DungeonMapper::ConvertInGameNotices(
    const std::vector<data::FixedInGameNotice>& fixedInGameNotices) {
    std::vector<data::InGameNotice> notices;
    for (const auto& from : fixedInGameNotices) {
        // This reference holds only until the next emplace_back, which may move the elements to
        // new memory. It is therefore taken afresh in each round and not kept.
        auto& notice = notices.emplace_back();
        notice.Id = from.Id;
        notice.BannerUrl = from.BannerUrl;
        notice.BannerSize = from.BannerSize;
        notice.ClientPathId = from.ClientPathId;
        // The title is read and written through methods, while the other four values are assigned
        // as members.
        notice.SetTitle(from.Title());
    }
    return notices;
}

}  // namespace game::remote
