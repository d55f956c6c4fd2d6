#pragma once

#include <string>

namespace game::ui {

// Whether materials would raise members of the player's teams by a level.
struct ILevelUpChecker {
    virtual ~ILevelUpChecker() = default;
    virtual void UpdateTotalExp() = 0;  // before the questions about one unit
    virtual bool IsShowBadge() = 0;
    virtual bool IsShowLevelBadgeUpAnyCharacter() = 0;
    virtual bool IsShowLevelBadgeUpAnyOrnament() = 0;
    virtual bool IsShowCharacterLevelUpBadge(const std::string& uniqueId) = 0;
    virtual bool IsShowOrnamentLevelUpBadge(const std::string& uniqueId) = 0;
};

}  // namespace game::ui
