#include "data/view/SurveyLog.h"

#include "platform/collection/HashMap.h"
#include "platform/collection/Sort.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/text/Text.h"

namespace game::data {

RECORDS(SurveyLogModel, SurveyLogModelSerializer::Log)

std::vector<SurveyLogModel> SurveyLogModelCreator::CreateSurveyLogModels(
    std::span<const UserStageDrop> userStageDrops) {
    std::vector<SurveyLogModel> models;
    HashMap<std::pair<EnumSurveyKind, std::string>, size_t> places;
    for (const auto& drop : userStageDrops) {
        if (!drop.IsSurveyPoint()) continue;
        const auto& found = *drop.UserSurveyPoint();
        const std::pair source(found.Kind, found.SourceId);
        if (const size_t* place = places.Find(source)) {
            models[*place].Point += found.Point();
            continue;
        }
        places.Set(source, models.size());
        models.push_back({drop.ItemType, found.Point(), found.SourceType, found.SourceId});
    }
    StableSort(models, By([](const SurveyLogModel& model) { return -model.Point; }));
    return models;
}

std::string SurveyLogModelSerializer::Serialize(std::vector<SurveyLogModel> surveyLogModels,
                                                std::vector<std::vector<float>> cloudPos) {
    return WriteJson(Log{std::move(surveyLogModels), std::move(cloudPos)});
}

static std::optional<SurveyLogModelSerializer::Log> ReadLog(const std::string& text) {
    try {
        return ReadJson<SurveyLogModelSerializer::Log>(text);
    } catch (const std::exception&) {
        return std::nullopt;
    }
}
static std::string WithoutEscapes(const std::string& json) {
    try {
        std::string text = Unescape(json);
        text.erase(text.find_last_not_of('"') + 1);
        text.erase(0, text.find_first_not_of('"'));
        return text;
    } catch (const ArgumentException&) {
        return {};
    }
}
SurveyLogModelSerializer::Log SurveyLogModelSerializer::Deserialize(const std::string& json) {
    auto log = ReadLog(json);
    if (!log) log = ReadLog(WithoutEscapes(json));
    return std::move(log).value_or(Log());
}

}  // namespace game::data
