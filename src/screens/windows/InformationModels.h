#pragma once

#include <string>
#include <vector>

#include "platform/record/Enum.h"
#include "platform/text/DateTime.h"

// The operator's news as the screens show them.
namespace game::screens {

using namespace platform;

ENUM(InformationCategoryEnum, Gacha, Campaign, Event, Problem, Important, Other, Underway, Notice, Close);

struct UIInformationBannerModel {
    std::string InformationId;
    std::string BannerPath;  // empty: the title stands alone
    std::string Title;
    std::string InformationPath;  // of its page on the web host
    InformationCategoryEnum Category = InformationCategoryEnum::Gacha;
    DateTimeOffset PostDate;
    int Index = 0;  // in its tab
    int Priority = 0;
    std::string BannerSize;  // an EnumBannerSize; empty for the middle one

    bool HasBanner() const { return !BannerPath.empty(); }
    bool IsOperationTab() const {
        return Category == InformationCategoryEnum::Problem || Category == InformationCategoryEnum::Important;
    }
    bool IsEventTab() const { return !IsOperationTab(); }
};

// What several news are about.
struct UIInformationTopicsModel {
    enum class TopicsStatus { OutOfTerm, Notice, Held, End };

    std::string TopicsId;
    std::vector<std::string> InformationIds;
    std::string Title;
    std::string BannerPath;
    DateTimeOffset MainStartDate, MainEndDate;
    TopicsStatus Status = TopicsStatus::OutOfTerm;
};

}  // namespace game::screens
