#pragma once

#include <span>

#include "data/records/UserStageDrop.h"

namespace game::data {

// Survey points from one source.
struct SurveyLogModel {
    DropItemType Type = DropItemType::SurveyPoint;
    int Point = 0;
    SurveyPointSourceType SourceType = SurveyPointSourceType::None;
    std::string SourceId;
    FIELDS(SurveyLogModel, Type, Point, SourceType, SourceId)
};

struct SurveyLogModelCreator {
    // The most points first.
    static std::vector<SurveyLogModel> CreateSurveyLogModels(std::span<const UserStageDrop> userStageDrops);
};

// The log travels to the server and back as a text.
struct SurveyLogModelSerializer {
    struct Log {
        std::vector<SurveyLogModel> surveyLogModels;
        std::vector<std::vector<float>> cloudPosition;
        FIELDS(Log, surveyLogModels, cloudPosition)
    };

    static std::string Serialize(std::vector<SurveyLogModel> surveyLogModels,
                                 std::vector<std::vector<float>> cloudPos = {});
    static std::string Serialize(std::vector<std::vector<float>> cloudPos) {
        return Serialize({}, std::move(cloudPos));
    }
    // Also of a text that came escaped and in quotes. Empty for one that can't be read.
    static Log Deserialize(const std::string& json);
};

}  // namespace game::data
