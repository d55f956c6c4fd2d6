/*
 * Declares four pairs of an interface and a final class, which report menu actions, missions,
 * seven-day missions and the picture book. Callers can depend on the interfaces alone, while the
 * classes share the Analyzer base. The mission classes are given ids and find the missions in
 * injected player data, whereas the other calls bring their record or values along.
 */
#pragma once

#include <vector>

#include "data/records/Enumerations.h"
#include "services/analyzers/Analyzer.h"

namespace game::data {
class UserMissionGroups;
class UserSevenDaysMissions;
struct UserLoginBonus;
struct UserPictureBook;
}  // namespace game::data

// What the player does in the menus and at home.
namespace game::services {

struct IMenuAnalyzer {
    virtual ~IMenuAnalyzer() = default;
    // The message is sent whether or not the transfer succeeded, so the caller decides what it
    // holds after a success.
    virtual void SendTransferData(data::EnumDeviceLinkAuthType type, bool isSuccess,
                                  const std::string& errorMessage) = 0;
    virtual void SendDeleteData() = 0;
    virtual void SendCheckInformation(const std::string& category, const std::string& id) = 0;
    // Reads the received flag of each day, so a day counts only once its flag is set.
    virtual void SendLoginBonus(const data::UserLoginBonus& receivedLoginBonus) = 0;
};

class MenuAnalyzer final : public Implements<Analyzer, IMenuAnalyzer> {
public:
    void SendTransferData(data::EnumDeviceLinkAuthType type, bool isSuccess,
                          const std::string& errorMessage) override;
    void SendDeleteData() override;
    void SendCheckInformation(const std::string& category, const std::string& id) override;
    void SendLoginBonus(const data::UserLoginBonus& receivedLoginBonus) override;
};

struct IMissionAnalyzer {
    virtual ~IMissionAnalyzer() = default;
    // Ids that aren't among the player's missions are passed over, and an empty list sends
    // nothing.
    virtual void SendMissionComplete(const std::vector<std::string>& missionIds) = 0;
};

class MissionAnalyzer final : public Implements<Analyzer, IMissionAnalyzer> {
public:
    void SendMissionComplete(const std::vector<std::string>& missionIds) override;

private:
    // Holds the missions that the given ids are matched against.
    Inject<data::UserMissionGroups> _userMissionGroups;
};

struct ISevenDaysMissionAnalyzer {
    virtual ~ISevenDaysMissionAnalyzer() = default;
    virtual void SendSevenDayMissionComplete(const std::vector<std::string>& missionIds,
                                             const std::string& sevenDaysMissionGroupId) = 0;
};

class SevenDaysMissionAnalyzer final : public Implements<Analyzer, ISevenDaysMissionAnalyzer> {
public:
    void SendSevenDayMissionComplete(const std::vector<std::string>& missionIds,
                                     const std::string& sevenDaysMissionGroupId) override;

private:
    Inject<data::UserSevenDaysMissions> _userSevenDaysMissions;
};

struct IPictureBookAnalyzer {
    virtual ~IPictureBookAnalyzer() = default;
    // The record must already have its rate after the survey, which is sent as complete_rate.
    virtual void RequestPictureBookUpdateArea(const data::UserPictureBook& pictureBook) = 0;
};

class PictureBookAnalyzer final : public Implements<Analyzer, IPictureBookAnalyzer> {
public:
    void RequestPictureBookUpdateArea(const data::UserPictureBook& pictureBook) override;
};

}  // namespace game::services
