#pragma once

#include "data/master/Mst.h"
#include "framework/localization/Localization.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
#include "platform/record/Json.h"

// Constants and texts.
namespace game::data {

struct MstConstKeyDef {
    static constexpr const char* RAID_BATTLE_TIME_LIMIT = "RAID_BATTLE_TIME_LIMIT";
    static constexpr const char* FRIEND_BATTLE_TIME_LIMIT = "FRIEND_BATTLE_TIME_LIMIT";
    static constexpr const char* GENERAL_GACHA_TICKET_ITEM_ID = "GENERAL_GACHA_TICKET_ITEM_ID";
    static constexpr const char* HIDE_TARGET_SEARCH_RANGE = "HIDE_TARGET_SEARCH_RANGE";
    static constexpr const char* SURVEY_POINT_HIDE_BONUS_BREAKABLE = "SURVEY_POINT_HIDE_BONUS_BREAKABLE";
    static constexpr const char* SURVEY_POINT_HIDE_BONUS_COIN = "SURVEY_POINT_HIDE_BONUS_COIN";
    static constexpr const char* SURVEY_POINT_HIDE_BONUS_ENEMY = "SURVEY_POINT_HIDE_BONUS_ENEMY";
    static constexpr const char* SURVEY_POINT_HIDE_BONUS_GIMMICK = "SURVEY_POINT_HIDE_BONUS_GIMMICK";
    static constexpr const char* PVP_CHARACTER_DEFEAT_REWARD_TENSION_NUM =
        "PVP_CHARACTER_DEFEAT_REWARD_TENSION_NUM";
    static constexpr const char* PVP_REWARD_TENSION_RATE = "PVP_REWARD_TENSION_RATE";
    static constexpr const char* PVP_INITIAL_SKILL_COOLDOWN_TIME = "PVP_INITIAL_SKILL_COOLDOWN_TIME";
    static constexpr const char* SURVEY_POINT_COMBO_RATE = "SURVEY_POINT_COMBO_RATE";
    static constexpr const char* HEAVILY_DAMAGE_THRESHOLED = "HEAVILY_DAMAGE_THRESHOLED";
    static constexpr const char* DUEL_BATTLE_TIME_LIMIT = "DUEL_BATTLE_TIME_LIMIT";
    static constexpr const char* DUEL_BATTLE_OPPONENT_UPDATE_COST_DIA_NUM_2 =
        "DUEL_BATTLE_OPPONENT_UPDATE_COST_DIA_NUM_2";
    static constexpr const char* DUEL_BATTLE_OPPONENT_UPDATE_COST_DIA_NUM_3 =
        "DUEL_BATTLE_OPPONENT_UPDATE_COST_DIA_NUM_3";
    static constexpr const char* DUEL_BATTLE_TICKET_COST_DIA_NUM_FORMAT =
        "DUEL_BATTLE_TICKET_COST_DIA_NUM_{0}";
    static constexpr const char* DUEL_BATTLE_TICKET_COST_RECOVERY_MAX =
        "DUEL_BATTLE_TICKET_COST_RECOVERY_MAX";
    static constexpr const char* DEFAULT_DIORAMA_ID = "DEFAULT_DIORAMA_ID";
    static constexpr const char* DUEL_BATTLE_TICKET_RECOVERY_NUM = "DUEL_BATTLE_TICKET_RECOVERY_NUM";
    static constexpr const char* EVENT_AREA_TRIGGER_MAINDUNGEON_ID = "NEW_EVENT_AREA_TRIGGER_MAINDUNGEON_ID";
    static constexpr const char* TRAINING_ELEMENT_MATCH_BONUS = "TRAINING_ELEMENT_MATCH_BONUS";
    static constexpr const char* RANKUP_EXP_RATE = "RANKUP_EXP_RATE";
    static constexpr const char* TUTORIAL_TAP_INTERRUPTER_DURATION = "TUTORIAL_TAP_INTERRUPTER_DURATION";
    static constexpr const char* TUTORIAL_TAP_SKILL_TARGET_INTERRUPTER_DURATION =
        "TUTORIAL_TAP_SKILL_TARGET_INTERRUPTER_DURATION";
    static constexpr const char* PICTURE_BOOK_SURVEY_RANK_UP_THRESHOLD =
        "PICTURE_BOOK_SURVEY_RANK_UP_THRESHOLD";
    static constexpr const char* PICTURE_BOOK_SURVEY_RANK_REWARD_DIAMOND_NUM =
        "PICTURE_BOOK_SURVEY_RANK_REWARD_DIAMOND_NUM";
    static constexpr const char* SET_DUNGEON_INFOS_PARTITION = "SET_DUNGEON_INFOS_PARTITION";
    static constexpr const char* SURVEY_POINT_RATE_STRONG_ENEMY = "SURVEY_POINT_RATE_STRONG_ENEMY";
    static constexpr const char* SURVEY_POINT_RATE_ENCLOSE_ENEMY = "SURVEY_POINT_RATE_ENCLOSE_ENEMY";
    static constexpr const char* SURVEY_POINT_RATE_ESCAPE_ENEMY = "SURVEY_POINT_RATE_ESCAPE_ENEMY";
    static constexpr const char* REMOVE_QUEST_ADD_ITEM_ID = "REMOVE_QUEST_ADD_ITEM_ID";
    static constexpr const char* REMOVE_QUEST_ADD_ITEM_COUNT = "REMOVE_QUEST_ADD_ITEM_COUNT";
    static constexpr const char* TUTORIAL_CLOUD_POSITION = "TUTORIAL_CLOUD_POSITION";
    static constexpr const char* QUICK_DIG_PASS_ICON_ID = "QUICK_DIG_PASS_ICON_ID";
    static constexpr const char* NEW_RELIC_MAX_EVENT_POOL_SIZE = "NEW_RELIC_MAX_EVENT_POOL_SIZE";
    static constexpr const char* PAYMENT_DISABLE_DATE = "PAYMENT_DISABLE_DATE";
    static constexpr const char* DIG_MILEAGE_DISABLE_DATE = "DIG_MILEAGE_DISABLE_DATE";
};

// Constants are texts. One that is missing or can't be read as the type gives the default.
class MstConst final : public Mst<ConstMasterData> {
public:
    int GetValue(const std::string& key, int def = 0) const;
    int64_t GetValueLong(const std::string& key, int64_t def = 0) const;
    float GetValueFloat(const std::string& key, float def = 0) const;
    std::string GetValueString(const std::string& key, const std::string& def = {}) const;
    Vector3 GetLtoV3(const std::string& key) const;  // zero unless there are three numbers
    // From JSON, which may be escaped and in quotes.
    template <class T>
    std::optional<T> GetList(const std::string& key) const {
        T value{};
        return ReadValue(key, ValueTypeOf<T>(), &value) ? std::optional(std::move(value)) : std::nullopt;
    }
    template <class T>
    T GetValueConvertedJson(const std::string& key, T def = {}) const {
        return GetList<T>(key).value_or(std::move(def));
    }

private:
    bool ReadValue(const std::string& key, const ValueType& type, void* value) const;
};

class MstTexts final : public Mst<TextMasterData>, public ITextMaster {
public:
    const std::string* FindText(std::string_view key) const override;
};

}  // namespace game::data
