/*
 * Declares the setter for the values that describe the player to the event agent. Other analyzers
 * can depend on the interface alone, while code that has an agent at hand can use the static merge
 * of the concrete class.
 */
#pragma once

#include "services/analyzers/Analyzer.h"

namespace game::data {
// Names are enough here. A source file that uses members of these types has to include their
// definitions.
class UserDungeons;
struct UserParameter;
}  // namespace game::data

namespace game::services {

struct ICommonUserPropertiesSetter {
    virtual ~ICommonUserPropertiesSetter() = default;
    virtual void SetEnv(const std::string& env) = 0;
    virtual void SetChannel() = 0;
    virtual void SetUserName(const std::string& userName) = 0;
    virtual void UpdateMaxMainDungeon(int difficultyLevel) = 0;
    virtual void SetInvitationCode(const std::string& inviteCode) = 0;
    virtual void SetInviterUserId(const std::string& inviterUserId) = 0;
    virtual void SetIsMileage(bool isMileage) = 0;
    virtual void SetIsRankBonus(bool isRankBonus) = 0;
    virtual void SetIsAdsBlocker(bool isAdsBlocker) = 0;
    virtual void UpdateAssetsInfo(const data::UserParameter& userParameter) = 0;
    virtual void SetIsDailyReward(bool isDailyReward) = 0;
};

// What the analytics service knows of the player, and what it adds to each of his events.
class CommonUserPropertiesSetter final : public Implements<Analyzer, ICommonUserPropertiesSetter> {
public:
    void SetEnv(const std::string& env) override;
    void SetChannel() override;
    void SetUserName(const std::string& userName) override;
    void UpdateMaxMainDungeon(int difficultyLevel) override;
    void SetInvitationCode(const std::string& inviteCode) override;
    void SetInviterUserId(const std::string& inviterUserId) override;
    void SetIsMileage(bool isMileage) override;
    void SetIsRankBonus(bool isRankBonus) override;
    void SetIsAdsBlocker(bool isAdsBlocker) override;
    void UpdateAssetsInfo(const data::UserParameter& userParameter) override;
    void SetIsDailyReward(bool isDailyReward) override;

    // Static, so it needs no instance. Properties that param doesn't name keep their values.
    static void UpdateThinkingEngineSuperProperties(ThinkingEngineAgent& teAgent, const PropertyMap& param);

private:
    // The path for a single property: wraps key and value in a map of one entry and merges it into
    // the event agent's set.
    void SetSuperProperty(std::string_view key, Value value);

    // Tells UpdateMaxMainDungeon the highest main dungeon cleared.
    Inject<data::UserDungeons> _userDungeons;
};

}  // namespace game::services
