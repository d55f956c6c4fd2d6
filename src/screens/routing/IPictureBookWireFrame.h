#pragma once

#include <functional>
#include <string>
#include <vector>

#include "screens/routing/TabWireFrames.h"

namespace game::screens {

struct UIPictureBookAreaBonusViewModel;
struct UIPictureBookRewardItemViewModel;

// How many an area has of what, and how many of them the player.
struct PictureBookSurveyStatus {
    std::string AreaName;
    int StartCount = 0;  // stars
    int CharaCount = 0;
    int MaxCharaCount = 0;
    int OrnamentCount = 0;
    int MaxOrnamentCount = 0;
};

// The stars of an area that were counted before, and those that are new. Five make a rank.
struct PictureBookNewStars {
    int Before = 0;
    int Acquired = 0;
};

// Moves within the picture book. Pages are pushed onto those of its scene; a window's move ends when the
// window has gone.
struct IPictureBookWireFrame : virtual ITabWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;

    // As the first page it takes the place of all others.
    virtual Task<> ToCharacterList(std::string pictureBookId, bool asFirstPage = false) = 0;
    virtual Task<> ToAreaList() = 0;
    virtual Task<> ToPictureBookVignetteList(std::string pictureBookId) = 0;

    virtual Task<> ToCharacterDetail(Parent parent, std::string targetId, std::string areaId) = 0;
    virtual Task<> ToOrnamentDetail(Parent parent, std::string targetId, std::string areaId) = 0;
    virtual Task<> ToSurveyRate(Parent parent, std::string pictureBookId) = 0;
    virtual Task<> ToPictureBookVignetteComplete(Parent parent, std::string vignetteId) = 0;
    virtual Task<> ToPictureBookRankUp(Parent parent, PictureBookNewStars stars,
                                       std::function<void()> onEnd = nullptr) = 0;
    virtual Task<> ToPictureBookComplete(Parent parent, std::string pictureBookId) = 0;
    virtual Task<> ToBonus(Parent parent, std::vector<UIPictureBookAreaBonusViewModel> bonusModels,
                           std::vector<UIPictureBookRewardItemViewModel> itemModels, bool isSwitchWindow) = 0;
    virtual Task<> ToSurveyStatusPage(Parent parent, PictureBookSurveyStatus status) = 0;

    // One button each.
    virtual Task<> ToRegistrationStart(Parent parent) = 0;
    virtual Task<> ToDifficultVignetteOpen(Parent parent) = 0;
    virtual Task<> ToVignetteCompleteRewardDescription(Parent parent) = 0;

    virtual void ToHome() = 0;
};

}  // namespace game::screens
