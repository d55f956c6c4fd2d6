#include "screens/home/ShipStories.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/ActionLog.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/PlayerGetters.h"
#include "framework/localization/Localization.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/text/Format.h"
#include "remote/social/ScenarioConductors.h"
#include "screens/home/HomeViewController.h"
#include "screens/worldmap/WorldActors.h"
#include "world/map/IShip.h"
#include "world/map/OtherShipTracker.h"
#include "world/map/UserShipPosition.h"

namespace game::screens {

using data::EnumDungeonType;

template <class Kind>
static void WarnOfMissingStory(std::optional<Kind> kind) {
    Log::Warning(
        Format("ReactionType：{0}に対応するシナリオが存在しませんでした。¥nシナリオを再生せずに進行します。",
               kind ? std::string(EnumText(*kind)) : std::string()));
}

// Lines of the log

Task<> ShipStories::PlayFriendScenarioByActionLog(Ship ship, data::UserActionLog log) {
    const auto id = _friendScenarioConductor->GetFriendScenarioId(log, _account->GetUserAccount().UserId);
    if (id.empty()) {
        WarnOfMissingStory(log.LogType);
        return {};
    }
    return PlayFriendScenarioInternal(std::move(ship), id, CreateScenarioVariablesByActionLog(log));
}
Task<> ShipStories::PlayFriendScenarioInternal(Ship ship, std::string scenarioId, StoryVariables variables) {
    return Play(std::move(ship), "StoryTellerScenario/Friend/" + scenarioId, std::move(variables));
}

StoryVariables ShipStories::CreateScenarioVariablesByActionLog(const data::UserActionLog& log) const {
    StoryVariables variables{{"FriendPoint", Format("{0:N0}", log.FriendshipPoint)}};
    NameQuest(log, variables);
    NameArea(log, variables);
    NameVignette(log, variables);
    return variables;
}

template <class Row>
static std::string NameOf(const Row* row) {
    return row && !row->IsEmpty() ? row->LocalizeName() : std::string();
}

void ShipStories::NameQuest(const data::UserActionLog& log, StoryVariables& variables) const {
    const auto type = log.QuestData ? log.QuestData->TargetType : std::nullopt;
    const auto title = log.QuestData && !log.QuestData->LocalizeID.empty()
                           ? Localization::Get(log.QuestData->LocalizeID)
                           : std::string();
    auto& dungeonName = variables["DungeonName"];
    if (type == EnumDungeonType::BossQuest || type == EnumDungeonType::LotEnemyQuest) {
        const auto name = NameOf(_mstCharacters->Get(log.QuestData->TargetId));
        dungeonName = FormatLeniently(title, name);
        variables["CharacterName"] = name;
    } else if (type == EnumDungeonType::LotBreakableQuest || type == EnumDungeonType::TreasureQuest) {
        const auto name = NameOf(_mstOrnaments->Get(log.QuestData->TargetId));
        dungeonName = FormatLeniently(title, name);
        variables["OrnamentName"] = name;
    } else if (log.LogType == data::EnumActionLogType::ClearDungeon) {
        dungeonName = NameOf(_mstMainDungeons->Get(log.DungeonId));
    } else {
        dungeonName = title;
    }
}

void ShipStories::NameArea(const data::UserActionLog& log, StoryVariables& variables) const {
    const bool isOfQuest = log.QuestData && !log.QuestData->WorldMapAreaId.empty();
    const auto& areaId = isOfQuest ? log.QuestData->WorldMapAreaId : log.WorldMapAreaId;
    if (!areaId.empty()) variables["AreaName"] = NameOf(_mstWorldMapAreas->Get(areaId));
}

// Whom he has brought to the highest rank.
void ShipStories::NameVignette(const data::UserActionLog& log, StoryVariables& variables) const {
    const auto name = [&variables](const char* variable, const auto* row) {
        if (row && !row->IsEmpty()) variables[variable] = row->LocalizeName();
    };
    if (!log.CharacterData.empty())
        name("CharacterName",
             _mstCharacters->Get(data::LoggedVignette::Read(log.CharacterData).character_id));
    if (!log.OrnamentData.empty())
        name("OrnamentName", _mstOrnaments->Get(data::LoggedVignette::Read(log.OrnamentData).ornament_id));
}

// Quests

Task<> ShipStories::PlayShipScenario(Ship ship, std::optional<EnumDungeonType> dungeonType,
                                     std::string modelName, std::string dungeonName) {
    constexpr auto c_reaction = data::EnumReactionType::AutoShare;
    const auto id = _reactionScenarioConductor->LotteryReactionScenarioId(c_reaction, dungeonType, modelName);
    if (id.empty()) {
        WarnOfMissingStory(std::optional(c_reaction));
        co_return;
    }
    const auto ownShip = _userShipStopper->StopUserShip();
    co_await Play(std::move(ship), "StoryTellerScenario/Reaction/" + id,
                  {{"DungeonName", std::move(dungeonName)}});
}

Task<> ShipStories::Play(Ship ship, std::string address, StoryVariables variables) {
    const auto stop = ship->StopBySequenceOperation();
    const auto place = ship->FixPosition();
    const auto others = _otherShips->FixedOtherShipPositionAll();
    co_await ship->SetNavMeshObstacle(true);
    if (const auto* owner = ship->OtherShip()) variables["ShipName"] = owner->Name;  // who speaks
    const auto actor = New<ShipActorPresenter>(ship);
    _worldActorPresenter->Add(actor);
    const auto failure = co_await wait::Outcome(_worldStoryPlayer->PlayAsync(
        std::move(address), std::move(variables), nullptr, false, _viewController->ViewToken()));
    _worldActorPresenter->Delete(actor->ActorId());
    if (ship) co_await ship->SetNavMeshObstacle(false);
    if (failure) std::rethrow_exception(failure);
}

}  // namespace game::screens
