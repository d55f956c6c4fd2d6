/*
 * Fetches the news from their own host and the in-game notices from the game server, and turns
 * both into the game's models. News requests go through InformationRequester, are read into the
 * records of the news namespace and are then mapped here. Notices take the usual way through Ask,
 * which also makes player names plain; the news don't pass through that step. An optional time
 * becomes a query parameter of the news paths.
 */
#include "remote/home/InformationRemoteLogic.h"

#include "data/requests/NoticeRequests.h"
#include "framework/localization/Localization.h"
#include "platform/record/Records.h"
#include "platform/text/Text.h"
#include "remote/frame/Ask.h"
#include "remote/home/InformationRequester.h"

namespace game::remote {

// The news as their host sends them.
namespace news {

struct Information {
    std::string informationId;
    DateTimeOffset lastUpdatedAt;
    DateTimeOffset createdAt;
    std::string contentsUrl;
    std::string title;
    std::string bannerUrl;
    std::string category;
    DateTimeOffset startAt;
    DateTimeOffset endAt;
    int priority = 0;
    std::string bannerSize;
    FIELDS(Information, informationId, lastUpdatedAt, createdAt, contentsUrl, title, bannerUrl, category,
           startAt, endAt, priority, bannerSize)
};

struct Topic {
    std::string topicsId;
    std::string title;
    std::string bannerUrl;
    int status = 0;
    DateTimeOffset preNoticeStartAt;
    DateTimeOffset preNoticeEndAt;
    DateTimeOffset mainNoticeStartAt;
    DateTimeOffset mainNoticeEndAt;
    DateTimeOffset postNoticeStartAt;
    DateTimeOffset postNoticeEndAt;
    std::vector<std::string> informationIds;
    FIELDS(Topic, topicsId, title, bannerUrl, status, preNoticeStartAt, preNoticeEndAt, mainNoticeStartAt,
           mainNoticeEndAt, postNoticeStartAt, postNoticeEndAt, informationIds)
};

struct InformationListGetDefaultResponse {
    std::vector<Information> informations;
    FIELDS(InformationListGetDefaultResponse, informations)
};

// Times come as text, so that a missing or odd one can be told apart while mapping instead of
// failing the whole answer.
struct InformationLastUpdateGetDefaultResponse {
    std::string containts;
    std::string topics;
    std::string operation;
    FIELDS(InformationLastUpdateGetDefaultResponse, containts, topics, operation)
};

RECORDS(Information, Topic, InformationListGetDefaultResponse, InformationLastUpdateGetDefaultResponse)

}  // namespace news

namespace {

// Gives the query that asks for the news at a certain time, or nothing when no time is set, which
// leaves the path as it is. The plus of a time zone must be escaped, because a bare plus in a
// query is commonly read as a space: an offset of +09:00 is sent as %2B09:00.
std::string GetDateTimeOffsetUrl(const std::optional<DateTimeOffset>& currentTime) {
    if (!currentTime) return {};
    return "?now=" + Replace(ToText(*currentTime, "yyyy-MM-ddTHH:mm:sszzz"), "+", "%2B");
}

// Takes the record by value so that its texts can be moved out. ContentsUrl is the one field that
// changes on the way: it gets the language suffix for localeCode, while the banner's address stays
// as the host sent it.
Information MapInformation(news::Information from, const std::string& localeCode) {
    return {.InformationId = std::move(from.informationId),
            .LastUpdatedAt = from.lastUpdatedAt,
            .CreatedAt = from.createdAt,
            .ContentsUrl = LocalizeUtility::CreateFilePathWithLanguageSuffix(from.contentsUrl, localeCode),
            .Title = std::move(from.title),
            .BannerUrl = std::move(from.bannerUrl),
            .Category = std::move(from.category),
            .StartAt = from.startAt,
            .EndAt = from.endAt,
            .Priority = from.priority,
            .BannerSize = std::move(from.bannerSize)};
}

struct InGameNoticeMapper {
    static InGameNoticeListGetDefaultModel MapInGameNoticeListGetDefaultModel(
        data::IgnListGetDefaultResponse from) {
        return {.InGameNotices = std::move(from.InGameNotices)};
    }
};

}  // namespace

Task<InformationListGetDefaultModel> InformationRemoteLogic::InformationListGet(
    CancellationToken token, std::optional<DateTimeOffset> currentTime) {
    auto response = co_await _informationRequester->Request<news::InformationListGetDefaultResponse>(
        "/information/index" + GetDateTimeOffsetUrl(currentTime), std::move(token), {});
    // Read once, after the answer has come, so that all the pages of one list get the same
    // language suffix.
    const auto localeCode = Localization::GetCurrentLocaleCode();
    InformationListGetDefaultModel model;
    for (auto& information : response.informations)
        model.Informations.push_back(MapInformation(std::move(information), localeCode));
    co_return model;
}

// A call from the title passes IgnoreError with the request; other calls pass no flag. The flag
// concerns the request's error handling, so a caller must still expect an exception.
Task<InformationLastUpdateGetDefaultModel> InformationRemoteLogic::InformationLastUpdateGet(
    CancellationToken token, std::optional<DateTimeOffset> currentTime, bool fromTitle) {
    const auto response =
        co_await _informationRequester->Request<news::InformationLastUpdateGetDefaultResponse>(
            "/information/last-updated" + GetDateTimeOffsetUrl(currentTime), std::move(token),
            fromTitle ? APIRequestFlag::IgnoreError : APIRequestFlag::None);
    // The texts are matched by meaning, not by name: containts fills LastUpdateEvent. TryParse
    // leaves a field without a value when its text is no time, so one unreadable text doesn't cost
    // the caller the other two.
    co_return InformationLastUpdateGetDefaultModel{
        .LastUpdateTopics = TryParse<DateTimeOffset>(response.topics),
        .LastUpdateEvent = TryParse<DateTimeOffset>(response.containts),
        .LastUpdateOperation = TryParse<DateTimeOffset>(response.operation)};
}

Task<InGameNoticeListGetDefaultModel> InGameNoticeRemoteLogic::InGameNoticeListGet(CancellationToken token) {
    return Ask(net::IgnApi().IgnListGet({}, {}, token),
               InGameNoticeMapper::MapInGameNoticeListGetDefaultModel);
}
// The answer carries no data, so this picks the Ask that gives no model. The end of the task
// without an exception is the caller's sign that the ids were accepted.
Task<> InGameNoticeRemoteLogic::InGameNoticeReadPost(std::vector<std::string> postedIgnIds,
                                                     CancellationToken token) {
    return Ask(net::IgnApi().IgnReadPost({.InGameNoticeIds = std::move(postedIgnIds)}, {}, token));
}

}  // namespace game::remote
