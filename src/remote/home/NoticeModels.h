#pragma once

#include "data/records/Notices.h"
#include "data/records/Times.h"

// News from the information host, and notices inside the game.
namespace game::remote {

struct InGameNoticeListGetDefaultModel {
    std::vector<data::InGameNotice> InGameNotices;
};

struct Information {
    std::string InformationId;
    DateTimeOffset LastUpdatedAt;
    DateTimeOffset CreatedAt;
    std::string ContentsUrl;  // of the page in the current language
    std::string Title;
    std::string BannerUrl;
    std::string Category;
    DateTimeOffset StartAt;
    DateTimeOffset EndAt;
    int Priority = 0;
    std::string BannerSize;
};

// What several news are about.
struct Topic {
    std::string TopicsId;
    std::string Title;
    std::string BannerUrl;
    int Status = 0;
    DateTimeOffset MainNoticeStartAt;
    DateTimeOffset MainNoticeEndAt;
    std::vector<std::string> InformationIds;
};

struct InformationListGetDefaultModel {
    std::vector<Information> Informations;
};

// When the news of each kind changed last; none when the host doesn't say.
struct InformationLastUpdateGetDefaultModel {
    std::optional<DateTimeOffset> LastUpdateTopics;
    std::optional<DateTimeOffset> LastUpdateEvent;
    std::optional<DateTimeOffset> LastUpdateOperation;
};

}  // namespace game::remote
