#include <gtest/gtest.h>

#include "framework/Platform.h"
#include "net/api/EndpointTable.h"
#include "platform/record/Json.h"
#include "platform/record/RecordList.h"

namespace game::data {
namespace {

std::string WriteAnew(const RecordType& type, const std::string* json = nullptr) {
    RecordList record(type);
    record.Add();
    if (json) ReadJson(record.Form(), &record, *json, {});
    return WriteJson(record.Form(), &record, {});
}

TEST(EndpointRecords, EveryRequestHasRecordsThatCanBeWrittenAndRead) {
#define RECORD_NAMES(verb, Operation, path, Response) #Operation "Request", #Response,
    for (const std::string name : {ALL_ENDPOINTS(RECORD_NAMES)}) {
        if (name == "EmptyResponse") continue;
        SCOPED_TRACE(name);
        const auto* type = FindRecord("game::data::" + name);
        ASSERT_TRUE(type);
        const auto first = WriteAnew(*type);
        const auto text = WriteAnew(*type, &first);  // dates are universal now
        EXPECT_EQ(WriteAnew(*type, &text), text);
    }
}

}  // namespace
}  // namespace game::data
