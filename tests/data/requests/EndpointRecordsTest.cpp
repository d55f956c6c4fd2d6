#include <gtest/gtest.h>

#include "data/requests/ActionLogRequests.h"
#include "data/requests/DeviceLinkRequests.h"
#include "data/requests/DungeonRequests.h"
#include "data/requests/EventRequests.h"
#include "data/requests/FormationRequests.h"
#include "data/requests/FriendBattleRequests.h"
#include "data/requests/FriendRequests.h"
#include "data/requests/GameRequests.h"
#include "data/requests/MarketplaceRequests.h"
#include "data/requests/MasterdataRequests.h"
#include "data/requests/MissionRequests.h"
#include "data/requests/NoticeRequests.h"
#include "data/requests/PictureBookRequests.h"
#include "data/requests/QuickDigRequests.h"
#include "data/requests/ScenarioRequests.h"
#include "data/requests/UserRequests.h"
#include "data/requests/WorldRequests.h"
#include "net/api/Endpoints.h"
#include "platform/record/Json.h"

namespace game::data {
namespace {

template <class Record>
void ExpectSame(const char* operation) {
    if constexpr (requires { Record::DescribeRecord(); }) {
        const std::string text = WriteJson(ReadJson<Record>(WriteJson(Record())));  // dates are universal now
        EXPECT_EQ(WriteJson(ReadJson<Record>(text)), text) << operation;
    }
}

TEST(EndpointRecords, EveryRequestHasRecordsThatCanBeWrittenAndRead) {
#define CHECK_ENDPOINT(verb, Operation, path, Response) \
    ExpectSame<Operation##Request>(#Operation);         \
    ExpectSame<Response>(#Operation);
    ALL_ENDPOINTS(CHECK_ENDPOINT)
#undef CHECK_ENDPOINT
}

}  // namespace
}  // namespace game::data
