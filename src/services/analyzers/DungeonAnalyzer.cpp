/*
 * Builds and sends the start and result events of dungeons, quests, duels and raids. Each public
 * method picks an event name and hands Send a function that assembles the properties in layers:
 * what was played, how it ended, what dropped and who fought. The layers come from the log helpers
 * and are joined with Union. The analyzer remembers nothing between a start and its result, so the
 * caller has to carry the fixed quest id from one to the other.
 */
#include "services/analyzers/DungeonAnalyzer.h"

#include "data/records/DungeonPlay.h"
#include "data/records/Events.h"
#include "data/records/UserFormation.h"
#include "data/view/SurveyLog.h"
#include "services/analyzers/LogHelpers.h"

namespace game::services {

namespace {

// Properties of the place that is played. Main dungeons have a map of their own, while quests and
// raids share the area properties of AddAreaLog.
struct DungeonLogHelper {
    // Sends ModelName as boss_id, where AddAreaLog sends GetModelLocalizeText under the same key.
    // The values of the two can't be compared directly.
    static PropertyMap MainDungeonLog(const data::UserDungeon& dungeon) {
        const auto position = dungeon.VPosition();
        return {{"dungeon_category", OrNull(dungeon.DungeonType)},
                {"maindungeon_id", dungeon.MainDungeonId},
                {"dungeon_rank", dungeon.Rank},
                {"dungeon_level", dungeon.Level},
                {"dungeon_property", OrNull(dungeon.ElementType)},
                {"area_id", dungeon.WorldMapAreaId},
                {"coordinate_x", position.x},
                {"coordinate_z", position.z},
                {"boss_id", dungeon.ModelName}};
    }

    // The id is an argument because it may be that of a fixed quest and not the dungeon's own;
    // DungeonLog decides which.
    static PropertyMap QuestLog(const data::UserDungeon& dungeon, const std::string& questId) {
        return AddAreaLog({{"dungeon_category", OrNull(dungeon.DungeonType)},
                           {"quest_id", questId},
                           {"dungeon_rank", dungeon.Rank},
                           {"dungeon_level", dungeon.Level},
                           {"dungeon_property", OrNull(dungeon.ElementType)}},
                          dungeon);
    }

    static PropertyMap RaidLog(const data::UserDungeon& dungeon, const data::UserRaidDungeon& raid) {
        // A raid has other keys for the same fields: Rank 3 and Level 40 go out as quest_rank 3
        // and raid_rank 40, where a quest sends dungeon_rank 3 and dungeon_level 40.
        auto log = AddAreaLog({{"dungeon_category", OrNull(dungeon.DungeonType)},
                               {"raid_id", dungeon.ID()},
                               {"quest_rank", dungeon.Rank},
                               {"raid_rank", dungeon.Level},
                               {"dungeon_property", OrNull(dungeon.ElementType)}},
                              dungeon);
        // Taken from the raid record at hand, so start and result each show the boss and the
        // participants as they were in the record given to that call.
        return Union(std::move(log),
                     {{"boss_hp", raid.RemainingHp}, {"number_of_participants", raid.UserCount}});
    }

private:
    // Target is taken by value so that a temporary can be moved in and on to Union. The dungeon
    // type goes out twice in the end, as dungeon_category from the caller and as quest_category
    // from here.
    static PropertyMap AddAreaLog(PropertyMap target, const data::UserDungeon& dungeon) {
        const auto position = dungeon.VPosition();
        return Union(std::move(target), {{"quest_category", OrNull(dungeon.DungeonType)},
                                         {"quest_area", dungeon.GetLocalizeText()},
                                         {"area_id", dungeon.WorldMapAreaId},
                                         {"coordinate_x", position.x},
                                         {"coordinate_z", position.z},
                                         {"is_sharequest", dungeon.IsShareQuest},
                                         {"is_dailyquest", ""},
                                         {"boss_id", dungeon.GetModelLocalizeText()}});
    }
};

// Picks the event name for StartDungeon and DungeonClear. With a fixed id such as "q7" it is false
// for any dungeon, so the event is a dungeon event although DungeonLog fills in the quest
// properties. Without one, main dungeons are dungeon events and the rest are quest events.
bool IsReportedAsQuest(const data::UserDungeon& dungeon, const std::string& fixedQuestId) {
    return fixedQuestId.empty() && !dungeon.IsMainDungeon();
}
// A quest at a fixed place has an id of its own, even where it is a main dungeon.
PropertyMap DungeonLog(const data::UserDungeon& dungeon, const std::string& fixedQuestId) {
    // Has to come before the test for a main dungeon; the other way round, a fixed quest in a main
    // dungeon would lose its quest_id.
    if (!fixedQuestId.empty()) return DungeonLogHelper::QuestLog(dungeon, fixedQuestId);
    if (dungeon.IsMainDungeon()) return DungeonLogHelper::MainDungeonLog(dungeon);
    return DungeonLogHelper::QuestLog(dungeon, dungeon.ID());
}

// Drops of one kind, counted by id in the order in which the ids first came.
template <class Drop>
class DropCounts {
public:
    // A repeated id only raises the count, and the drop stored with it stays the first one. Adding
    // a twice, b once and a three times leaves a with 5 and b with 1, in this order. The search is
    // linear, which suits the short lists of one run.
    void Add(const std::string& id, const Drop& drop, int64_t count) {
        for (auto& entry : _entries) {
            if (entry.id == id) {
                entry.count += count;
                return;
            }
        }
        _entries.push_back({id, drop, count});
    }
    // Turns each entry into a value with describe and stores the list under key.
    template <class Describe>
    void Put(PropertyMap& map, const char* key, Describe describe) const {
        Value::List list;
        for (const auto& [id, drop, count] : _entries) list.push_back(describe(id, drop, count));
        // With no entries the key is left out altogether, so a run without ornaments has no
        // get_ornament_info instead of an empty one.
        if (!list.empty()) map[key] = std::move(list);
    }

private:
    struct Entry {
        std::string id;
        Drop drop;
        int64_t count;
    };
    std::vector<Entry> _entries;
};

struct InGameLogHelper {
    static PropertyMap DropResultLog(const std::vector<data::UserStageDrop>& drops, int coin,
                                     const std::vector<data::SurveyLogModel>& surveyLogModels) {
        // Characters and ornaments are held by plain pointers that own nothing, so they have to be
        // described below while the drops are still alive.
        DropCounts<const data::UserCharacter*> characters;
        DropCounts<const data::UserOrnament*> ornaments;
        DropCounts<data::EnumItemType> items;
        // A character or an ornament counts as one, an item as its ItemNum: two drops of 5 and 3
        // of the same item become one entry with num_item 8.
        for (const auto& drop : drops) {
            if (drop.IsCharacter())
                characters.Add(drop.UserCharacter()->CharacterId, drop.UserCharacter(), 1);
            if (drop.IsOrnament()) ornaments.Add(drop.UserOrnament()->OrnamentId, drop.UserOrnament(), 1);
            // An item drop must have a type, since value() throws on an empty one.
            if (drop.IsItem())
                items.Add(drop.UserItem()->ItemId, drop.UserItem()->ItemType.value(),
                          drop.UserItem()->ItemNum);
        }
        PropertyMap map{{"get_coin", coin}, {"num_achieve", static_cast<int>(surveyLogModels.size())}};
        // Items need only their id, type and count. Characters and ornaments are also described by
        // their log helpers, with the first copy of each id standing for the others.
        items.Put(map, "get_item_info", [](const auto& id, auto type, int64_t count) {
            return PropertyMap{{"item_type", type}, {"item_id", id}, {"num_item", count}};
        });
        characters.Put(map, "get_chara_info", [](const auto& id, const auto* character, int64_t count) {
            return Union(CharacterLogHelper::AddCharacterLog({{"chara_id", id}}, *character),
                         {{"chara_num", count}});
        });
        ornaments.Put(map, "get_ornament_info", [](const auto& id, const auto* ornament, int64_t count) {
            return Union(OrnamentLogHelper::AddOrnamentLog({{"ornament_id", id}}, *ornament),
                         {{"ornament_num", count}});
        });
        Value::List surveys;
        // One point is enough for an achievement: Point 0 gives false and Point 1 gives true.
        for (const auto& survey : surveyLogModels)
            surveys.push_back(PropertyMap{{"survey_id", survey.SourceId}, {"is_achieve", survey.Point > 0}});
        if (!surveys.empty()) map["survey_detail"] = std::move(surveys);
        return map;
    }

    // Unlike the lists of drops, an empty list is sent too, so a cleared dungeon without clues
    // still has clue_info.
    static PropertyMap ClueLog(const std::vector<data::UserClue>& clues) {
        Value::List list;
        for (const auto& clue : clues) {
            const auto& row = clue.ClueMasterData();
            list.push_back(PropertyMap{{"clue_id", clue.ClueId},
                                       {"clue_effect_type", row.ClueType},
                                       {"name_textid", row.NameTextId}});
        }
        return {{"clue_info", std::move(list)}};
    }

    // Has the keys of a cleared run's outcome, drops, surveys and clues, with zeros and empty
    // texts for what a lost run doesn't yield. A key added to the winning side needs its empty
    // counterpart here if losses are to have it as well.
    static PropertyMap LoseLog(float endTime, bool isAutoPlay) {
        return {{"is_autoplay", isAutoPlay},
                {"is_win", false},
                {"#duration", endTime},
                {"get_chara_info", ""},
                {"get_ornament_info", ""},
                {"get_item_info", ""},
                {"get_coin", 0},
                {"survey_detail", ""},
                {"num_achieve", 0},
                {"clue_info", ""}};
    }
};

PropertyMap PvpDungeonLog(bool isEvent, const std::string& opponentUserId, int score,
                          std::optional<int> ranking) {
    PropertyMap map{{"enemy_user_id", opponentUserId}, {"is_event", isEvent}, {"league_point", score}};
    // An unknown ranking leaves the key out. PvpClear passes none, so only pvp_start can have it.
    if (ranking) map["ranking"] = *ranking;
    return map;
}

// A reward is one list of one entry, under the key that DropResultLog uses for the same kind.
// Three copies of an ornament are a single entry with ornament_num 3. What is neither ornament nor
// character goes out as an item.
PropertyMap PvpDropLog(const data::FriendBattleChallengerReward& reward) {
    const auto list = [](PropertyMap map) { return Value::List{std::move(map)}; };
    if (reward.ItemType == data::EnumItemType::Ornament)
        return {
            {"get_ornament_info", list({{"ornament_id", reward.ItemId}, {"ornament_num", reward.ItemNum}})}};
    if (reward.ItemType == data::EnumItemType::Character)
        return {{"get_chara_info", list({{"chara_id", reward.ItemId}, {"chara_num", reward.ItemNum}})}};
    return {{"get_item_info", list({{"item_type", OrNull(reward.ItemType)},
                                    {"item_id", reward.ItemId},
                                    {"num_item", reward.ItemNum}})}};
}

}  // namespace

void DungeonAnalyzer::StartDungeon(const data::UserDungeon& dungeon, const data::UserFormation& formation,
                                   const std::string& fixedQuestId) {
    // The function captures its arguments by reference, so it may only run while they are alive.
    // This holds for the other methods here too.
    Send(IsReportedAsQuest(dungeon, fixedQuestId) ? "quest_start" : "dungeon_start",
         [&] { return FormationLogHelper::AddFormationLog(DungeonLog(dungeon, fixedQuestId), formation); });
}

void DungeonAnalyzer::DungeonClear(const std::optional<DungeonEndAnalyzeModel>& analyzeModel,
                                   const data::UserDungeon& dungeon, const data::UserFormation& formation,
                                   const std::vector<data::UserStageDrop>& stageDrops,
                                   const data::InGameLog& inGameEvent,
                                   const std::vector<data::SurveyLogModel>& surveyLogModels,
                                   const std::vector<data::UserClue>& clue, bool isAutoPlay) {
    // Without a model the id is empty and the dungeon alone decides the event name. The id has to
    // be the one given to StartDungeon, or a run begun as dungeon_start could end as quest_result.
    const auto fixedQuestId = analyzeModel ? analyzeModel->FixedQuestId : std::string();
    Send(IsReportedAsQuest(dungeon, fixedQuestId) ? "quest_result" : "dungeon_result", [&] {
        auto map = DungeonLog(dungeon, fixedQuestId);
        map = Union(std::move(map),
                    {{"is_autoplay", isAutoPlay}, {"is_win", true}, {"#duration", inGameEvent.ClearTime}});
        map = Union(std::move(map),
                    InGameLogHelper::DropResultLog(stageDrops, inGameEvent.CoinCount, surveyLogModels));
        map = Union(std::move(map), InGameLogHelper::ClueLog(clue));
        // A result is finished with the in-game log as well as the formation, where a start adds
        // the formation alone.
        return FormationLogHelper::AddTotalResultLog(std::move(map), formation, inGameEvent);
    });
}

void DungeonAnalyzer::GameOver(const data::UserDungeon& dungeon, const data::UserFormation& formation,
                               float endTime, bool isAutoPlay) {
    // There is no fixed id here, so the name is the one that IsReportedAsQuest would lead to for
    // an empty id, and DungeonLog gets an empty id to match.
    Send(dungeon.IsMainDungeon() ? "dungeon_result" : "quest_result", [&] {
        data::InGameLog log;  // nobody has hit points left
        // Gives each placed character an entry with the default value: four placements make four
        // entries. The result log is built from the formation and this log together, so their
        // sizes have to agree.
        log.RemainingMemberHp.resize(formation.CharacterPlacements().size());
        return FormationLogHelper::AddTotalResultLog(
            Union(DungeonLog(dungeon, {}), InGameLogHelper::LoseLog(endTime, isAutoPlay)), formation, log);
    });
}

void DungeonAnalyzer::StartPvp(const data::UserFormation& formation, bool isEvent,
                               const std::string& opponentUserId, int score, std::optional<int> ranking) {
    Send("pvp_start", [&] {
        return FormationLogHelper::AddFormationLog(PvpDungeonLog(isEvent, opponentUserId, score, ranking),
                                                   formation);
    });
}

void DungeonAnalyzer::PvpClear(bool isEvent, bool isWin, const data::UserFormation& formation,
                               const data::InGameLog& inGameLog,
                               const std::optional<data::FriendBattleChallengerReward>& reward,
                               const std::string& opponentUserId, int score, std::optional<int> groupNo) {
    Send("pvp_result", [&] {
        // The group number is sent as text, 3 as "3", and a missing one as empty text, so unlike
        // ranking this key is in each event.
        PropertyMap map{{"is_win", isWin},
                        {"#duration", inGameLog.ClearTime},
                        {"group_id", groupNo ? ToText(*groupNo) : ""}};
        map = Union(std::move(map), PvpDungeonLog(isEvent, opponentUserId, score, std::nullopt));
        map = FormationLogHelper::AddFormationLog(std::move(map), formation);
        // The reward is optional whether the duel was won or lost; without one the map goes out as
        // it is.
        return reward ? Union(std::move(map), PvpDropLog(*reward)) : map;
    });
}

void DungeonAnalyzer::StartRaid(const data::UserDungeon& dungeon, const data::UserRaidDungeon& raid,
                                const data::UserFormation& formation) {
    Send("raid_start", [&] {
        return FormationLogHelper::AddFormationLog(DungeonLogHelper::RaidLog(dungeon, raid), formation);
    });
}

void DungeonAnalyzer::RaidResult(bool isWin, bool isAutoPlay, const data::UserDungeon& dungeon,
                                 const data::UserRaidDungeon& raid,
                                 const std::vector<data::UserStageDrop>& drops,
                                 const data::UserFormation& formation, const data::InGameLog& inGameLog,
                                 const std::vector<data::SurveyLogModel>& surveyLog) {
    // Both outcomes share this event and are told apart by is_win. Drops and surveys are logged
    // for a lost raid as well, where a lost dungeon sends the fixed values of LoseLog.
    Send("raid_result", [&] {
        auto map =
            Union(DungeonLogHelper::RaidLog(dungeon, raid),
                  {{"is_autoplay", isAutoPlay}, {"is_win", isWin}, {"#duration", inGameLog.ClearTime}});
        map = Union(std::move(map), InGameLogHelper::DropResultLog(drops, inGameLog.CoinCount, surveyLog));
        return FormationLogHelper::AddFormationLog(std::move(map), formation);
    });
}

}  // namespace game::services
