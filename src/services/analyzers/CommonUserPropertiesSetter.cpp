/*
 * Keeps two sets of values in the event agent up to date: super properties, which are attached to
 * later events, and user properties, which describe the player. Super properties, single or in
 * groups, pass through UpdateThinkingEngineSuperProperties, which merges them into what the agent
 * already holds. User properties are written to the agent directly.
 */
#include "services/analyzers/CommonUserPropertiesSetter.h"

#include "data/user/UserDataManager.h"
#include "data/user/UserDungeons.h"
#include "platform/text/Text.h"
#include "services/analytics/ThinkingEngineAgent.h"

namespace game::services {

// Reads the agent's current set, lays param over it and writes the whole set back. A key in param
// replaces the old value and the others stay: env "prod" laid over env "dev" and is_mileage true
// gives env "prod" and is_mileage true.
void CommonUserPropertiesSetter::UpdateThinkingEngineSuperProperties(ThinkingEngineAgent& teAgent,
                                                                     const PropertyMap& param) {
    AnalyticsExceptionExtension::TryCatch([&] {
        auto all = teAgent.GetSuperProperties();
        for (const auto& [key, value] : param) all[key] = value;
        teAgent.SetSuperProperties(all);
    });
}

void CommonUserPropertiesSetter::SetSuperProperty(std::string_view key, Value value) {
    AnalyticsExceptionExtension::TryCatch([&] {
        UpdateThinkingEngineSuperProperties(EventAgent(), {{std::string(key), std::move(value)}});
    });
}

void CommonUserPropertiesSetter::SetEnv(const std::string& env) {
    // The comparison ignores case, so "Production" becomes "prod". Other texts are passed on in
    // their own case: "Staging" stays "Staging".
    const std::string text = ToLower(env) == "production" ? "prod" : env;
    AnalyticsExceptionExtension::TryCatch([&] {
        UpdateThinkingEngineSuperProperties(EventAgent(), {{"env", text}});
        EventAgent().SetEnv(text);
    });
}
void CommonUserPropertiesSetter::SetChannel() { SetSuperProperty("channel", "Google Play Store"); }
void CommonUserPropertiesSetter::SetIsMileage(bool isMileage) { SetSuperProperty("is_mileage", isMileage); }
void CommonUserPropertiesSetter::SetIsRankBonus(bool isRankBonus) {
    SetSuperProperty("is_rank_bonus", isRankBonus);
}
void CommonUserPropertiesSetter::SetIsAdsBlocker(bool isAdsBlocker) {
    SetSuperProperty("is_ads_blocker", isAdsBlocker);
}
void CommonUserPropertiesSetter::SetIsDailyReward(bool isDailyReward) {
    SetSuperProperty("is_daily_reward", isDailyReward);
}

void CommonUserPropertiesSetter::SetUserName(const std::string& userName) {
    AnalyticsExceptionExtension::TryCatch([&] { EventAgent().SetUserProperty("user_name", userName); });
}
void CommonUserPropertiesSetter::SetInvitationCode(const std::string& inviteCode) {
    // The set-once call keeps the first value, so a later code doesn't replace it.
    AnalyticsExceptionExtension::TryCatch(
        [&] { EventAgent().SetUserPropertyOnce("invitation_code", inviteCode); });
}
void CommonUserPropertiesSetter::SetInviterUserId(const std::string& inviterUserId) {
    AnalyticsExceptionExtension::TryCatch(
        [&] { EventAgent().SetUserPropertyOnce("inviter_user_id", inviterUserId); });
}

void CommonUserPropertiesSetter::UpdateMaxMainDungeon(int) {
    AnalyticsExceptionExtension::TryCatch([&] {
        auto& agent = EventAgent();
        // Read once, so that the super property and the user property get the same level.
        const auto level = _userDungeons->GetTrueMaxClearMainDungeonId();
        UpdateThinkingEngineSuperProperties(agent, {{"max_story_level", level}});
        agent.SetUserProperty("max_story_level", level);
    });
}

void CommonUserPropertiesSetter::UpdateAssetsInfo(const data::UserParameter& userParameter) {
    AnalyticsExceptionExtension::TryCatch([&] {
        const auto stores = data::UserDataManager::GetInstance();
        // Characters and ornaments are counted in the data manager's stores, while the other three
        // values come from the argument. Pass parameters of the same moment as the stores, or the
        // event properties mix two states.
        UpdateThinkingEngineSuperProperties(
            EventAgent(), {{"asset_diamond", userParameter.AllDiamond()},
                           {"asset_coin", userParameter.Money},
                           {"asset_chara", static_cast<int>(stores->UserCharacterData.GetAll().size())},
                           {"asset_ornament", static_cast<int>(stores->UserOrnamentData.GetAll().size())},
                           {"dig_power_lv", userParameter.ExplorerPower}});
    });
}

}  // namespace game::services
