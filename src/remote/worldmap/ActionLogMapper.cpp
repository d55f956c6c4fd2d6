#include "remote/worldmap/ActionLogMapper.h"

#include "data/master/CharacterAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/requests/MissionRequests.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EventRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/localization/Localization.h"
#include "platform/log/Log.h"
#include "remote/worldmap/LogAdventureModels.h"

namespace game::remote {

namespace {

using data::EnumActionLogType;

// A line with what its roles hold, in the order in which its class names them.
template <class Model, class... Roles>
std::shared_ptr<Model> NewLine(const Roles&... roles) {
    auto line = std::make_shared<Model>();
    ((static_cast<Roles&>(*line) = roles), ...);
    return line;
}

ILogAdventureAreaInfoModel InfoOf(const data::WorldMapArea* area) {
    if (!area) return {};
    return {.AreaNo = static_cast<int>(area->AreaNo), .AreaName = area->LocalizeName()};
}

// The row may be missing.
template <class Model, class Row>
std::shared_ptr<Model> NewVignetteLine(const data::LoggedVignette& logged, const Row* row,
                                       std::string Row::*id, int difficultyLevel) {
    auto line = std::make_shared<Model>();
    if (row && !row->IsEmpty()) {
        line->UniqueId = row->*id;
        line->Name = row->LocalizeName();
        line->Rarity = row->Rarity;
    }
    line->Rank = logged.rank;
    line->ElementType = static_cast<data::EnumElementType>(logged.element_type);
    line->ColorFlag = logged.color_flag;
    line->DifficultyLevel = difficultyLevel;
    return line;
}

}  // namespace

ActionLogGetActionLogPostDefaultModel ActionLogMapper::MapActionLogGetActionLogPostDefaultModel(
    const data::ActionLogGetActionLogPostDefaultResponse& from) const {
    ActionLogGetActionLogPostDefaultModel model{.IsLast = from.IsLast};
    for (const auto& log : from.UserActionLogs) {
        if (log.LogType == EnumActionLogType::None) continue;
        const auto line = MapLine(log);
        if (!line) {
            const auto kind = log.LogType ? std::string(EnumText(*log.LogType)) : std::string();
            Log::Warning(kind + "は存在しないようです");
            continue;
        }
        line->ActionId = log.ActionId;
        line->CreateSeverAt = log.CreateAtOffset();
        model.UserActionLogs.push_back(line);
    }
    return model;
}

ActionLogMapper::Line ActionLogMapper::MapLine(const data::UserActionLog& log) const {
    const ILogAdventureFriendModel friendName{log.FriendName};
    const int difficultyLevel = log.QuestData ? log.QuestData->DifficultyLevel : 1;
    switch (log.LogType.value_or(EnumActionLogType::None)) {
        case EnumActionLogType::Login:
            return NewLine<LoginAdventureModel>();
        case EnumActionLogType::DiscoverArea:
            return NewLine<LogAdventureAreaInfoModel>(InfoOf(FindArea(log.WorldMapAreaId)));
        case EnumActionLogType::ClearArea:
            return NewLine<ClearAreaLogAdventureModel>(InfoOf(FindArea(log.WorldMapAreaId)));
        case EnumActionLogType::ClearDungeon: {
            const auto* dungeon = _mainDungeons->Get(log.DungeonId);
            if (!dungeon || dungeon->Id.empty())
                return NewLine<ClearDungeonLogAdventureModel>(InfoOf(FindArea(log.WorldMapAreaId)));
            return NewLine<ClearDungeonLogAdventureModel>(
                InfoOf(FindArea(dungeon->AreaId)),
                ILogAdventureDungeonModel{static_cast<int>(dungeon->MainDungeonNo)});
        }
        case EnumActionLogType::FriendshipPoint:
            return NewLine<FriendshipPointLogAdventureModel>(
                ILogAdventureFriendshipPointModel{log.FriendshipPoint}, friendName);
        case EnumActionLogType::FriendBattlePlayed:
            return NewLine<FriendBattleAdventureModel>(friendName);
        case EnumActionLogType::DuelBattlePlayed:
            return NewLine<DuelBattleAdventureModel>(friendName);
        case EnumActionLogType::MaxCharacterRank: {
            const auto logged = data::LoggedVignette::Read(log.CharacterData);
            return NewVignetteLine<MaxCharacterRankLogAdventureModel>(
                logged, _characters->Get(logged.character_id), &data::Character::CharacterId,
                difficultyLevel);
        }
        case EnumActionLogType::MaxOrnamentRank: {
            const auto logged = data::LoggedVignette::Read(log.OrnamentData);
            return NewVignetteLine<MaxOrnamentRankLogAdventureModel>(
                logged, _ornaments->Get(logged.ornament_id), &data::Ornament::OrnamentId, difficultyLevel);
        }
        default:
            return log.QuestData ? MapQuest(log) : nullptr;
    }
}

ActionLogMapper::Line ActionLogMapper::MapQuest(const data::UserActionLog& log) const {
    const auto withTarget = [&log](auto line, auto target) {
        (*line).*target = log.QuestData->TargetId;
        return line;
    };
    switch (log.LogType.value_or(EnumActionLogType::None)) {
        case EnumActionLogType::ClearBossQuest:
            return withTarget(NewLine<ClearBossQuestLogAdventureModel>(
                                  QuestOf(log, Localization::Get("quest_category_boss"))),
                              &ClearBossQuestLogAdventureModel::BossUniqueId);
        case EnumActionLogType::ClearLotEnemyQuest:
            return withTarget(NewLine<ClearLotEnemyQuestLogAdventureModel>(
                                  QuestOf(log, Localization::Get("quest_category_lot_enemy"))),
                              &ClearLotEnemyQuestLogAdventureModel::EnemyUniqueId);
        case EnumActionLogType::ClearLotBreakableQuest:
            return withTarget(NewLine<ClearLotBreakableQuestLogAdventureModel>(
                                  QuestOf(log, Localization::Get("quest_category_lot_breakable"))),
                              &ClearLotBreakableQuestLogAdventureModel::OrnamentUniqueId);
        case EnumActionLogType::ClearTreasureQuest:
            return withTarget(NewLine<ClearTreasureQuestLogAdventureModel>(
                                  QuestOf(log, Localization::Get("quest_category_treasure"))),
                              &ClearTreasureQuestLogAdventureModel::OrnamentUniqueId);
        case EnumActionLogType::ClearRaidQuest:  // its text has a key that begins with a blank
            return withTarget(NewLine<ClearRaidQuestLogAdventureModel>(
                                  QuestOf(log, Localization::Get(" quest_category_raid"))),
                              &ClearRaidQuestLogAdventureModel::BossUniqueId);
        case EnumActionLogType::ClearLotCoinQuest: {
            const auto itemId = FindEventItem(log);
            if (itemId.empty())
                return NewLine<ClearLotCoinQuestLogAdventureModel>(
                    QuestOf(log, Localization::Get("quest_category_lot_coin")));
            auto line = NewLine<ClearLotEventItemQuestLogAdventureModel>(
                QuestOf(log, _harvestFestival->GetReplaceText(itemId, "quest_category_lot_event_item")));
            line->ItemId = itemId;
            return line;
        }
        default:
            return nullptr;
    }
}

ILogAdventureSharableRewardQuestModel ActionLogMapper::QuestOf(const data::UserActionLog& log,
                                                               std::string categoryName) const {
    const auto& quest = *log.QuestData;
    auto area = InfoOf(FindArea(quest.WorldMapAreaId));
    return {
        .AreaElementType = quest.ElementType.value_or(data::EnumElementType::Unknown),
        .AreaRank = quest.Rank,
        .AreaNo = area.AreaNo,
        .AreaName = std::move(area.AreaName),
        .UserDungeonId = quest.DungeonId,
        .QuestCategoryName = std::move(categoryName),
        .ShareableId = quest.ShareableId,
        .ShareQuestButtonType = log.ShareQuestButtonType.value_or(data::EnumShareQuestButtonType::disable),
        .AvailableAt = data::Utc(quest.AvailableAt),
        .DifficultyLevel = quest.DifficultyLevel};
}

std::string ActionLogMapper::FindEventItem(const data::UserActionLog& log) const {
    const auto position = log.VPosition();
    if (!position || !_sections || !_harvestFestival) return {};
    const auto sectionId = _sections->FindSectionId(position->x, position->z);
    const auto* event = _eventSummaries->Get(log.CreateAtOffset(), data::EnumEventSummaryType::Harvest);
    if (sectionId.empty() || !event) return {};
    const auto itemId =
        _harvestFestivalItemDrops->GetDropItemId(event->Id, log.QuestData->WorldMapAreaId, sectionId);
    const auto* item = itemId.empty() ? nullptr : _items->Get(itemId);
    return item && !item->IsEmpty() ? itemId : std::string();
}

const data::WorldMapArea* ActionLogMapper::FindArea(const std::string& areaId) const {
    const auto* area = areaId.empty() ? nullptr : _areas->Get(areaId);
    return area && !area->IsEmpty() ? area : nullptr;
}

}  // namespace game::remote
