/*
 * Takes a default request and response of each endpoint in ALL_ENDPOINTS through JSON and back,
 * and expects the text to stay the same.
 */
#include <gtest/gtest.h>

#include "data/model/ActionLogRequests.h"
#include "data/model/DeviceLinkRequests.h"
#include "data/model/DungeonRequests.h"
#include "data/model/EventRequests.h"
#include "data/model/FormationRequests.h"
#include "data/model/FriendBattleRequests.h"
#include "data/model/FriendRequests.h"
#include "data/model/GameRequests.h"
#include "data/model/MarketplaceRequests.h"
#include "data/model/MasterdataRequests.h"
#include "data/model/MissionRequests.h"
#include "data/model/NoticeRequests.h"
#include "data/model/PictureBookRequests.h"
#include "data/model/QuickDigRequests.h"
#include "data/model/ScenarioRequests.h"
#include "data/model/UserRequests.h"
#include "data/model/WorldRequests.h"
#include "net/api/Endpoints.h"
#include "platform/record/Json.h"

namespace game::data {
namespace {

template <class Record>
void ExpectSame(const char* operation) {
    // A type without DescribeRecord is skipped at compile time, so such a response needs no
    // special case in the list.
    if constexpr (requires { Record::DescribeRecord(); }) {
        // Only the text after this first round is compared, because reading may already change its
        // form.
        const std::string text = WriteJson(ReadJson<Record>(WriteJson(Record())));  // dates are universal now
        EXPECT_EQ(WriteJson(ReadJson<Record>(text)), text) << operation;
    }
}

TEST(EndpointRecords, EveryRequestHasRecordsThatCanBeWrittenAndRead) {
// Expands once for each endpoint, so a new entry is checked without an edit here, and a missing
// record type stops the build.
#define CHECK_ENDPOINT(verb, Operation, path, Response) \
    ExpectSame<Operation##Request>(#Operation);         \
    ExpectSame<Response>(#Operation);
    ALL_ENDPOINTS(CHECK_ENDPOINT)
#undef CHECK_ENDPOINT
}

}  // namespace
}  // namespace game::data
