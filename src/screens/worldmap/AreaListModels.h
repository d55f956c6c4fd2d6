#pragma once

#include "data/rows/WorldMapRows.h"
#include "platform/container/Inject.h"

namespace game::data {
class MstAreaList;
class MstCampaign;
class MstConst;
class MstPictureBookContents;
class MstPictureBooks;
class MstWorldMapAreas;
class UserDungeons;
class UserPictureBookCharacters;
class UserPictureBookOrnaments;
struct UserArea;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::world {
class WorldMapManager;
}

namespace game::screens {

// One sea in the list of them.
struct UIWorldMapAreaModel {
    std::string AreaId;
    data::EnumAreaListCategory Category = data::EnumAreaListCategory::Main;
    bool IsCurrentArea = false;  // the map shows it now
    std::string AreaIconId;
    std::string AreaDescription;
    std::vector<std::string> CampaignTextList;
    bool IsEventRelease = false;  // of all seas of events alike
    int64_t StarCount = 0;        // of all that was met there
};

class WorldMapAreaViewModelCreator final : public Object {
public:
    using Models = std::vector<UIWorldMapAreaModel>;

    Models CreateViewModelMapping(const std::vector<data::UserArea>& userAreas) const;  // the known ones
    Models CreateViewModelMappingTutorial(const std::vector<data::UserArea>& userAreas) const;  // plain seas
    int CalcAreaPictureBookStarCount(const data::UserArea& userArea) const;
    std::vector<std::string> GetCampaigns(const std::string& areaId, const DateTimeOffset& now) const;

private:
    std::string CurrentAreaId() const;
    bool IsEventRelease() const;

    Inject<world::WorldMapManager> _worldMapManager;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
    Inject<data::MstAreaList> _mstAreaList;
    Inject<data::MstCampaign> _mstCampaign;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstPictureBooks> _mstPictureBooks;
    Inject<data::MstPictureBookContents> _mstPictureBookContents;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::UserPictureBookCharacters> _userPictureBookCharacters;
    Inject<data::UserPictureBookOrnaments> _userPictureBookOrnaments;
};

}  // namespace game::screens
