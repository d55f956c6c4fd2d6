/*
 * Logs a finished training as one lesson event. The placement type picks the character or the
 * ornament pair of the model, and one template builds the same keys for both.
 */
#include "services/analyzers/TrainingAnalyzer.h"

#include "data/view/TrainingLogDefaultModel.h"
#include "services/analyzers/LogHelpers.h"

namespace game::services {

namespace {

template <class Helper, class Copy>
PropertyMap GetTrainigLog(const data::TrainingLogDefaultModel& model, const std::optional<Copy>& trained,
                          const std::optional<Copy>& result) {
    // Both states must be present for the chosen kind: value() throws std::bad_optional_access on
    // an empty one.
    const Copy& before = trained.value();
    const Copy& after = result.value();
    return {{"lesson_type", model.PlacementType},
            {"chara_id", after.GetMasterId()},
            {"consume_coin", model.ConsumeCoin},
            {"chara_level_before", before.Level},
            {"chara_level_after", after.Level},
            {"chara_exp_before", before.Exp},
            {"chara_exp_after", after.Exp},
            {"chara_rank_before", before.Rank},
            {"chara_rank_after", after.Rank},
            {"consume_num_chara", model.ConsumeCharacterCount},
            {"before_lesson", Helper::AddParameterLog({}, before)},
            {"after_lesson", Helper::AddParameterLog({}, after)}};
}

}  // namespace

void TrainingAnalyzer::RequestLevelUp(const data::TrainingLogDefaultModel& model) {
    // Send gets a callable instead of a ready map, so the log is built, and can throw, only when
    // Send calls it.
    Send("lesson", [&] {
        return model.PlacementType == DioramaPlacementType::Character
                   ? GetTrainigLog<CharacterLogHelper>(model, model.BeforeCharacter, model.AfterCharacter)
                   : GetTrainigLog<OrnamentLogHelper>(model, model.BeforeOrnament, model.AfterOrnament);
    });
}

}  // namespace game::services
