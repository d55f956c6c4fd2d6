#pragma once

#include "net/storage/LocalDataSaveAndLoader.h"
#include "remote/frame/RemoteLogic.h"
#include "remote/home/NoticeModels.h"

namespace game::remote {
class InGameNoticeRemoteLogic;
class InformationRemoteLogic;
}  // namespace game::remote

// The operator's news.
namespace game::usecases {

struct InformationReadDateTimeData {
    DateTimeOffset LastReadTopics;
    DateTimeOffset LastReadEvent;
    DateTimeOffset LastReadOperation;
    DateTimeOffset LastOpenWindow;
    DateTimeOffset LastUpdateTopics;
    DateTimeOffset LastUpdateEvent;
    DateTimeOffset LastUpdateOperation;

    bool HasUnread() const {
        return LastReadTopics < LastUpdateTopics || LastReadEvent < LastUpdateEvent ||
               LastReadOperation < LastUpdateOperation;
    }
    FIELDS(InformationReadDateTimeData, LastReadTopics, LastReadEvent, LastReadOperation, LastOpenWindow,
           LastUpdateTopics, LastUpdateEvent, LastUpdateOperation)
};

class InformationReadDateTimeStorage final : public net::LocalDataSaveAndLoader<InformationReadDateTimeData> {
public:
    using Data = InformationReadDateTimeData;
    void SaveTopics(const DateTimeOffset& lastRead) { Put(&Data::LastReadTopics, lastRead); }
    void SaveEvent(const DateTimeOffset& lastRead) { Put(&Data::LastReadEvent, lastRead); }
    void SaveOperation(const DateTimeOffset& lastRead) { Put(&Data::LastReadOperation, lastRead); }
    void SaveOpenWindow(const DateTimeOffset& lastRead) { Put(&Data::LastOpenWindow, lastRead); }
    void SaveLastUpdateTopics(const DateTimeOffset& lastUpdate) { Put(&Data::LastUpdateTopics, lastUpdate); }
    void SaveLastUpdateEvent(const DateTimeOffset& lastUpdate) { Put(&Data::LastUpdateEvent, lastUpdate); }
    void SaveLastUpdateOperation(const DateTimeOffset& lastUpdate) {
        Put(&Data::LastUpdateOperation, lastUpdate);
    }

private:
    void Put(DateTimeOffset Data::*field, const DateTimeOffset& time) {
        Edit([&](Data& data) { data.*field = time; });
    }
};

class InformationWindowUseCase final : public Object {
public:
    // None when the token was cancelled meanwhile.
    Task<std::optional<remote::InformationListGetDefaultModel>> InformationListGet(
        CancellationToken token, std::optional<DateTimeOffset> currentTime = {});
    Task<std::optional<remote::InformationLastUpdateGetDefaultModel>> InformationLastUpdateGet(
        CancellationToken token, std::optional<DateTimeOffset> currentTime, bool fromTitle);

private:
    Inject<remote::InformationRemoteLogic> _informationRemoteLogic;
};

class InGameNoticeUseCase final : public Object {
public:
    Task<> PostInGameNoticeRead(std::vector<std::string> postedIgnIds);

private:
    Inject<remote::InGameNoticeRemoteLogic> _inGameNoticeRemoteLogic;
};

}  // namespace game::usecases
